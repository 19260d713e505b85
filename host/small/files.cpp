#include "host/small/files.h"
#include <fcntl.h>
#include <unistd.h>
#include <fstream>
#include <system_error>
#include "host/small/settings.h"

namespace host {
namespace {
namespace fs = std::filesystem;

/// Stands for the writable directory while there is none. Nothing below it is on a disk.
constexpr std::string_view memoryDirectory = "/(memory)/";

struct Storage {
  std::string writable{memoryDirectory};
  std::map<std::string, std::string> inMemory;  // by full path
};
Storage& storage = small::NewState<Storage>();

/// Without "." and "..". A path that is absolute by itself leaves the directory out.
std::string Join(const fs::path& directory, std::string_view path) { return (directory / path).lexically_normal(); }

bool IsFile(const std::string& path) {
  std::error_code unreadable;
  return storage.inMemory.contains(path) || fs::is_regular_file(path, unreadable);
}

/// An open file or directory. What fails raises an error with its name and the system's reason.
class Descriptor {
 public:
  Descriptor(const fs::path& path, int flags) : path_(path), number_(open(path.c_str(), flags | O_CLOEXEC, ownerOnly)) {
    Require(number_ >= 0);
  }
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;
  ~Descriptor() { close(number_); }

  void Write(std::string_view data) const {
    while (!data.empty()) {
      const ssize_t written = write(number_, data.data(), data.size());
      if (written < 0) Require(errno == EINTR);
      if (written > 0) data.remove_prefix(static_cast<size_t>(written));
    }
  }
  void Sync() const { Require(fsync(number_) == 0); }

 private:
  static constexpr mode_t ownerOnly = S_IRUSR | S_IWUSR;
  void Require(bool isDone) const {
    const int reason = errno;
    if (!isDone) throw std::system_error(reason, std::generic_category(), "cannot write " + path_.string());
  }
  fs::path path_;
  int number_;
};

/// The new content reaches the disk under another name first, so that a crash leaves the old file or the new one.
void Replace(const fs::path& path, std::string_view data) {
  fs::create_directories(path.parent_path());
  const fs::path draft = path.string() + ".draft";
  const Descriptor file(draft, O_WRONLY | O_CREAT | O_TRUNC);
  file.Write(data);
  file.Sync();
  fs::rename(draft, path);
  Descriptor(path.parent_path(), O_RDONLY | O_DIRECTORY).Sync();
}

}  // namespace

namespace engine {

bool Files::exists(std::string_view path) { return !fullPath(path).empty(); }

std::string Files::fullPath(std::string_view name) {
  if (std::string written = Join(storage.writable, name); IsFile(written)) return written;
  if (std::string shipped = Join(small::ResourceDirectory(), name); IsFile(shipped)) return shipped;
  return "";
}

std::string Files::writablePath() { return storage.writable; }

std::string Files::read(std::string_view path) {
  const std::string found = fullPath(path);
  if (found.empty()) throw std::runtime_error(fmt::format("there is no file {}", path));
  if (const auto held = storage.inMemory.find(found); held != storage.inMemory.end()) return held->second;

  std::string data(fs::file_size(found), '\0');
  if (!std::ifstream(found, std::ios::binary).read(data.data(), std::ssize(data))) {
    throw std::runtime_error("cannot read " + found);
  }
  return data;
}

void Files::write(std::string_view path, std::string_view data) {
  if (!small::IsWritable(path)) throw std::invalid_argument(fmt::format("{} is not in the writable directory", path));
  const std::string target = Join(storage.writable, path);
  if (storage.writable == memoryDirectory) {
    storage.inMemory[target] = data;
  } else {
    Replace(target, data);
  }
}

void Files::remove(std::string_view path) {
  if (!small::IsWritable(path)) throw std::invalid_argument(fmt::format("{} is not in the writable directory", path));
  const std::string target = Join(storage.writable, path);
  if (storage.writable == memoryDirectory) {
    storage.inMemory.erase(target);
  } else {
    fs::remove(target);
  }
}

}  // namespace engine

void small::SetWritableDirectory(const fs::path& directory) {
  fs::create_directories(directory);
  storage.writable = fs::canonical(directory) / "";
  LoadSettings();
}

void small::PutFile(std::string_view name, std::string data) {
  storage.inMemory[Join(ResourceDirectory(), name)] = std::move(data);
}

bool small::IsWritable(std::string_view path) {
  const std::string target = Join(storage.writable, path);
  // The system would take a path to end at its first zero byte.
  return path.find('\0') == path.npos && target.starts_with(storage.writable) && !target.ends_with('/');
}

}  // namespace host
