/*
 * Checks file access and settings, mostly on a real temporary directory. A file is looked for
 * among the written ones, then among those a test has put, then among the application's own, while
 * writing and removing are confined to the writable directory. Settings are held in memory and
 * saved to that directory, so a restart shows what has truly reached the disk.
 */
#include "host/small/files.h"
#include <sys/resource.h>
#include <csignal>
#include <fstream>
#include "host/small/log.h"
#include "tests/support/temporary_directory.h"

namespace host {
namespace {
using namespace engine;
using namespace std::string_literals;

struct OnDisk {
  OnDisk() { Restart(); }
  ~OnDisk() { small::Reset(); }
  // Reset drops what is in memory, the chosen directory included, so the directory has to be set
  // after it.
  void Restart() const {
    small::Reset();
    small::SetWritableDirectory(writable);
  }
  // Declared before writable, whose initial value is built from it.
  TemporaryDirectory root;
  std::filesystem::path writable = root.path() / "data";
};

/// While it lives, writing fails in the middle of a file.
struct FullDisk {
  // The hard limit is kept, so the soft one can be raised again later. The limit holds for the
  // whole process and for any file written meanwhile.
  explicit FullDisk(rlim_t room) {
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit limit{room, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  // The limit goes first: with the old handler back and the limit still low, a long write could
  // end the process.
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);
  }
  rlimit before{};
  // Initialized before the constructor's body lowers the limit. By default this signal ends the
  // process; when it is ignored, the write just fails.
  void (*handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

TEST_CASE("a written file hides one that a test has put, and that one the application's own") {
  small::Reset();
  const std::string name = "pb/common.proto.pb";
  CHECK(Files::fullPath(name) == (small::ResourceDirectory() / name).string());
  CHECK(Files::read(name).size() == std::filesystem::file_size(Files::fullPath(name)));
  small::PutFile(name, "put");
  CHECK(Files::read(name) == "put");
  Files::write(name, "written");
  CHECK(Files::read(name) == "written");
  CHECK(Files::read(Files::writablePath() + name) == "written");
  // Without a writable directory the written files stay in memory, and nothing appears on the
  // disk.
  CHECK_FALSE(std::filesystem::exists(Files::writablePath()));

  CHECK_FALSE(Files::exists("pb"));
  CHECK(Files::fullPath("none.bin") == "");
  CHECK_THROWS_WITH(Files::read("none.bin"), "there is no file none.bin");
}

TEST_CASE_FIXTURE(OnDisk, "files are kept in the writable directory and nowhere else") {
  Files::write(Files::writablePath() + "replays/1.bin", "a\0b"s);
  Files::write("empty", "");
  Restart();
  CHECK(Files::read("replays/1.bin") == "a\0b"s);
  CHECK(Files::read("empty") == "");

  // The last two are the subtle ones. A sibling directory whose name begins with that of the
  // writable one would pass a plain comparison of prefixes, and a name with a null byte would be
  // cut short by C functions.
  for (const std::string& path : {"../out"s, "replays/../../out"s, (root.path() / "out").string(), ".."s, "replays/"s,
                                  writable.string() + "2/out", "out\0.png"s}) {
    CAPTURE(path);
    CHECK_THROWS_AS(Files::write(path, "x"), std::invalid_argument);
  }
}

TEST_CASE_FIXTURE(OnDisk, "only files of the writable directory can be removed") {
  Files::write("reports/1.bin", "a");
  Files::remove("reports/1.bin");
  CHECK_FALSE(Files::exists("reports/1.bin"));
  // Removing a file that is no longer there is not an error.
  CHECK_NOTHROW(Files::remove("reports/1.bin"));

  std::ofstream(root.path() / "out") << "kept";
  CHECK_THROWS(Files::remove((root.path() / "out").string()));
  CHECK(std::filesystem::exists(root.path() / "out"));
}

TEST_CASE_FIXTURE(OnDisk, "settings outlast a restart, each with its kind") {
  Settings::setBool("music7", false);
  // This number does not fit into 32 bits.
  Settings::setInteger("silenced", 1'767'614'400'000);
  Settings::setString("name", "指挥官 \"one\"\n");
  Restart();
  CHECK_FALSE(Settings::getBool("music7", true));
  CHECK(Settings::getInteger("silenced") == 1'767'614'400'000);
  CHECK(Settings::getString("name") == "指挥官 \"one\"\n");
  // A value of another kind counts as absent, so the default comes back.
  CHECK(Settings::getInteger("name", 5) == 5);
  CHECK(Settings::getString("absent", "none") == "none");

  small::Reset();  // without a directory
  CHECK(Settings::getBool("music7", true));
}

TEST_CASE_FIXTURE(OnDisk, "a write that breaks off leaves the earlier settings whole") {
  Settings::setInteger("kept", 1);
  {
    // 20 bytes are fewer than the 100 of the value alone, so saving breaks off partway. The
    // failure is logged and not thrown, and the new value stays readable until the restart.
    const FullDisk full(20);
    Settings::setString("lost", std::string(100, 'x'));
  }
  CHECK(small::log.Contains("saving the settings"));
  CHECK(Settings::getString("lost").size() == 100);

  Restart();
  CHECK(Settings::getInteger("kept") == 1);
  CHECK(Settings::getString("lost") == "");
  Settings::setInteger("kept", 2);  // over the draft that was left
  Restart();
  CHECK(Settings::getInteger("kept") == 2);
}

TEST_CASE_FIXTURE(OnDisk, "a damaged settings file is set aside and does not stop the start") {
  // In turn: cut off, empty, not an object, not text, and nested too deeply.
  for (const std::string& damaged : {R"({"a": 1, "b)"s, ""s, "[1]"s, "\xff\0\xfe"s, std::string(1000, '[')}) {
    std::ofstream(writable / "settings.json") << damaged;
    Restart();
    CHECK(Settings::getInteger("a", 9) == 9);
    // The damaged bytes are kept under another name, which frees settings.json for the next save.
    // Each round replaces the copy from the one before.
    CHECK(Files::read("settings.json.damaged") == damaged);
    Settings::setInteger("a", 2);
    Restart();
    CHECK(Settings::getInteger("a") == 2);
  }
}

}  // namespace
}  // namespace host
