/*
 * Holds the state of the screen and the textures, and answers the engine's calls from it. The
 * texture calls load and free nothing here: they only keep counts, names and switches that can be
 * read afterwards.
 */
#include "host/small/screen/display.h"

namespace host::small {

Display& display = NewState<Display>();
Textures& textures = NewState<Textures>();

void TellLayoutUse(const engine::Node& node, std::string_view use, std::string_view name) {
  if (!display.onLayoutUse || !IsInTurn()) return;
  if (const auto* layoutNode = dynamic_cast<const NEAnimNode*>(&node)) display.onLayoutUse(*layoutNode, use, name);
}

}  // namespace host::small

namespace host {

using small::display;
using small::textures;

small::LayoutNodeFacts& small::LayoutNode(std::string_view file, std::string_view path) {
  // The first request creates an entry with the defaults. The reference stays good while others
  // are added, as a std::map does not move its elements.
  return display.layoutNodes[{std::string(file), std::string(path)}];
}

Size engine::Screen::visibleSize() { return display.visibleSize; }

void engine::TextureCache::removeTexture(std::string_view key) {
  // Noted even if the key was not in the cache.
  textures.removed.emplace_back(key);
  textures.cached.erase(textures.removed.back());
}

void NEAnimManager::removeUnusedTextures() { ++textures.unusedRemovals; }
void NEAnimManager::setAutoRemoveTexture(bool isAutomatic) { textures.autoRemovesTextures = isAutomatic; }
void NEAnimManager::setAutoRemoveSharedAnimData(bool isAutomatic) { textures.autoRemovesAnimData = isAutomatic; }

void NEAnimManager::useSpriteframesFromPath(std::string_view path) { ++textures.spriteFrames[std::string(path)]; }

void NEAnimManager::unuseSpriteframesFromPath(std::string_view path) {
  const auto found = textures.spriteFrames.find(path);
  // A set used twice has to be given back twice; one that nobody uses is ignored, so no count
  // falls below 1 and stays.
  if (found != textures.spriteFrames.end() && --found->second == 0) textures.spriteFrames.erase(found);
}

void NEParticleManager::setNodeSpaceTarget(engine::Node& node) { display.particleTarget = node.weak_from_this(); }

}  // namespace host
