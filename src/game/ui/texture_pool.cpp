#include "ui/texture_pool.h"
#include "core/among.h"
#include "core/logger.h"
#include "host/anim_node.h"

namespace game {

namespace {

/// For a reload of the game, which would empty the pools and leave the host every file that they have in use.
/// Registered before the pools, as resets run in that order.
void GiveFilesBack() {
  for (TexturePool* pool : {&CommanderTexPool, &EverydayTexPool, &CommanderBGTexPool, &RecruitTexPool}) pool->clean();
}
[[maybe_unused]] const bool areGivenBackFirst = (AddRecordReset(Owner::Device, GiveFilesBack), true);

}  // namespace

TexturePool& CommanderTexPool = NewRecord<TexturePoolOf<10>>(Owner::Device);
TexturePool& EverydayTexPool = NewRecord<TexturePoolOf<40>>(Owner::Device);
TexturePool& CommanderBGTexPool = NewRecord<TexturePoolOf<4>>(Owner::Device);
TexturePool& RecruitTexPool = NewRecord<TexturePoolOf<5>>(Owner::Device);

namespace {

bool IsWordCharacter(char character) {
  return character == '_' || (character >= '0' && character <= '9') || (character >= 'a' && character <= 'z') ||
         (character >= 'A' && character <= 'Z');
}

std::string_view FirstWord(std::string_view text) {
  const auto start = std::ranges::find_if(text, IsWordCharacter);
  return {start, std::find_if_not(start, text.end(), IsWordCharacter)};
}

}  // namespace

void TexturePool::LoadTextureFromFrame(std::string_view picture) { LoadTextureFile(FirstWord(picture)); }

void TexturePool::LoadTextureFile(std::string_view file) {
  if (file.empty() || IsAmong(file, files_)) return;
  logger::debug("texture:: file {}", file);
  host::NEAnimManager::useSpriteframesFromPath(file);
  files_.emplace_back(file);
  KeepNewest(poolSize_);
}

void TexturePool::setPoolSize(size_t poolSize) {
  poolSize_ = poolSize;
  KeepNewest(poolSize_);
}

void TexturePool::KeepNewest(size_t count) {
  for (; files_.size() > count; files_.pop_front()) host::NEAnimManager::unuseSpriteframesFromPath(files_.front());
}

}  // namespace game
