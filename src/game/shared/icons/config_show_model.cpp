/*
 * Finds the animation for a model and puts it on a node. An outfit name is made from a table row's
 * rule, the nation and a suffix; ShowEntity looks the model up in the library by its group and
 * picks the animation set of that outfit. LoadGameLibrary must have filled the library before, or
 * no model is found and the node gets an empty file.
 */
#include "shared/icons/config_show_model.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/logger.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "host/files.h"
#include "host/pb.h"
#include "protocol/game_data.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_new_elite_army.h"

namespace game {
namespace {

struct GameLibrary : ZULDLibrary {};
GameLibrary& gGameLibrary = NewRecord<GameLibrary>(Owner::Device);

// The three kinds of entity keep their rows in different tables but share the key made of group,
// nation and level, so the caller passes just the function that finds the row. An entity without a
// row gets the outfit "common_x".
template <class Row> std::string GetOutfit(const EntityLook& look, const Row* (*findRow)(int64_t dataId)) {
  const Row* row = findRow(GetEntityDataModelId(look.groupId, look.nation, look.level));
  return row ? GetOutfitByRule(row->outfit_rule, look.nation, look.suffix) : "common_x";
}

}  // namespace

std::string GetOutfitByRule(std::string_view rule, int64_t nation, std::string_view suffix) {
  // The nation's name takes the place of each "*". With a nation named "xx", the rule "a_*_b"
  // becomes "a_xx_b", and a suffix "2" makes it "a_xx_b_2". A rule without "*" stays as it is.
  const std::vector<std::string> pieces = split(rule, "*");
  const std::string_view nationName = GetNationName(nation);
  // An unknown nation matters only when the rule has a place for its name, and even then a name is
  // returned, with a gap at that place.
  if (pieces.size() > 1 && nationName.empty()) logger::error("there is no nation {} for the outfit {}", nation, rule);
  return fmt::format("{}{}{}", fmt::join(pieces, nationName), suffix.empty() ? "" : "_", suffix);
}

std::string GetBuildingOutfit(const EntityLook& look) { return GetOutfit(look, GetBuildingEntityDataModel); }
std::string GetArmyOutfit(const EntityLook& look) { return GetOutfit(look, GetArmyEntityDataModel); }
std::string GetEliteArmyOutfit(const EntityLook& look) { return GetOutfit(look, GetEliteArmyEntityDataModel); }

void LoadGameLibrary() {
  constexpr const char* path = "client.sd";
  if (host::engine::Files::exists(path)) {
    gGameLibrary = {host::pb::decode<ZULDLibrary>(host::engine::Files::read(path))};
  } else {
    logger::warn("there is no game library {}: no model will be shown", path);
    // Empties the library, so that models from an earlier load do not remain.
    gGameLibrary = {};
  }
}

// The pointer leads into the library, which LoadGameLibrary replaces as a whole, so it should not
// be kept across a load.
const ShowModel* GetEntityShowModel(int64_t groupId) { return gGameLibrary.models.find(groupId); }

const AnimationSet* GetAnimationSet(const ShowModel& model, std::string_view outfit) {
  if (const AnimationSet* animations = model.anims.find(std::string(outfit))) return animations;
  // An outfit that the model lacks falls back to its first set, so some picture appears. There is
  // no set at all only when the model has none.
  return model.anims.empty() ? nullptr : &model.anims.begin()->second;
}

void ApplyAnimationSet(const View& view, const AnimationSet& animations) {
  host::NEAnimNode& node = view.Node();
  node.changeFile(animations.fileBaseName + ".ani");
  node.playAnimation(animations.animationName);
  // Without a skin name the node keeps the skin that it has after the change of file.
  if (!animations.skinName.empty()) node.useSkin(animations.skinName);
}

void ShowEntity(const View& view, int64_t groupId, std::string_view outfit) {
  const ShowModel* model = GetEntityShowModel(groupId);
  const AnimationSet* animations = model ? GetAnimationSet(*model, outfit) : nullptr;
  animations ? ApplyAnimationSet(view, *animations) : view.Node().changeFile("");
}

}  // namespace game
