/*
 * Checks which files the texture pools keep loaded, through the host's own count of users for each
 * file. Load fills a pool with files of one letter, and FilesInUse turns the counts into a string
 * to compare.
 */
#include "ui/texture_pool.h"
#include "host/small/screen/display.h"
#include "tests/support/game.h"

namespace game {
namespace {

/// The files that the host has in use, each as often as it has users.
std::string FilesInUse() {
  std::string files;
  for (const auto& [file, users] : host::small::textures.spriteFrames) {
    for (int64_t user = 0; user < users; ++user) files += file;
  }
  return files;
}

// Each letter becomes the folder of a path, so "AB" loads A/icon.png and B/icon.png, whose files
// are A and B.
void Load(TexturePool& pool, std::string_view files) {
  for (const char file : files) pool.LoadTextureFromFrame(fmt::format("{}/icon.png", file));
}

TEST_CASE_FIXTURE(Game, "a full pool lets go of the file that it has loaded first, not of the one used least") {
  // The second A adds no user and does not make A any younger, so E pushes out A, and the next A
  // pushes out B.
  Load(CommanderBGTexPool, "ABCDA");
  CHECK(FilesInUse() == "ABCD");
  Load(CommanderBGTexPool, "E");
  CHECK(FilesInUse() == "BCDE");
  Load(CommanderBGTexPool, "A");
  CHECK(FilesInUse() == "ACDE");
}

TEST_CASE_FIXTURE(Game, "each pool uses and releases its files by itself") {
  Load(CommanderTexPool, "AB");
  Load(RecruitTexPool, "ABCDE");
  CHECK(FilesInUse() == "AABBCDE");
  // Shrinking drops the oldest three, A, B and C, at once; the A and B of the other pool stay.
  RecruitTexPool.setPoolSize(2);
  CHECK(FilesInUse() == "ABDE");
  CommanderTexPool.clean();
  CHECK(FilesInUse() == "DE");
}

TEST_CASE_FIXTURE(Game, "a reload of the game gives the host all files back") {
  Load(CommanderTexPool, "AB");
  Load(RecruitTexPool, "B");
  ResetAll();
  CHECK(FilesInUse() == "");
}

TEST_CASE_FIXTURE(Game, "the file of a picture is the first word of its path, if it has one") {
  // The first two paths hold no word and load nothing; the third loses its leading # and all from
  // the slash on.
  for (const char* picture : {"", "/.", "#commander_bg_2/usa.png"}) CommanderTexPool.LoadTextureFromFrame(picture);
  CHECK(host::small::textures.spriteFrames.size() == 1);
  CHECK(FilesInUse() == "commander_bg_2");
}

}  // namespace
}  // namespace game
