/*
 * Shows a building of the player's nation outside the city. ShowBuildingPicture chooses between
 * two sources: an alliance building takes a file by its shape, any other one a model by its
 * outfit. ChangeBuildingAnim adds to that picture the population number and the flag, and hides
 * the parts that belong to the city.
 */
#include "shared/icons/building_icon.h"
#include "core/config_model_group.h"
#include "host/anim_node.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "records/city/data_building.h"
#include "shared/icons/config_show_model.h"

namespace game {
namespace {

constexpr const char* standing = "ui_build_ui1";

bool IsAllianceBuilding(const ZULBuilding& building) {
  return building.modelId == host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ArmyGroup;
}

// Layouts differ in the nodes they have, so each path is asked for before it is hidden.
void HideIfThere(const View& view, std::initializer_list<std::string_view> paths) {
  for (const std::string_view path : paths) {
    if (view.Has(path)) view.Show(path, false);
  }
}

void ShowAllianceBuilding(const View& view, int64_t shape, int64_t nation) {
  view.Node().changeFile(host::DataArmyGroup::GetShapeAnimName(shape, nation));
  view.Play("", standing);
  if (view.Has("pBody")) view.Skin("pBody", "F8");
  if (shape == 0) HideIfThere(view, {"body/jiqiangta", "body/yinying"});  // the first shape has no gun tower
}

/// The tens are an animation of the number's node, the units a skin.
void UpdatePopNum(const View& view, const ZULBuilding& building, int64_t nation) {
  // The number is left as it is when the layout has no node for it or the building no row.
  if (!view.Has("num")) return;
  const auto row = host::DataBuilding::GetBuildingDataByGroupID(building.modelId, nation, building.level);
  if (!row) return;
  const int64_t population = row->intValue("population");
  // A population of 37 plays "Animation_3" with the skin "F8", and 40 plays "Animation_4" with
  // "F1": the skins count from 1, so the units are raised by one.
  view.Play("num", fmt::format("Animation_{}", population / 10));
  view.Skin("num", fmt::format("F{}", population % 10 + 1));
}

}  // namespace

void ShowNationFlag(const View& flag) {
  const std::string_view nation = GetNationName(host::DataPlayer::GetNationType());
  // Read before the file changes, so that a flag which stood still is paused again afterwards and
  // a moving one goes on.
  const bool wasPaused = flag.Node().isPaused();
  flag.Node().changeFile(fmt::format("bu_flag_{}.ani", nation));
  flag.Skin("", nation);
  if (wasPaused) flag.Node().pause();
}

void ShowBuildingPicture(const View& view, const ZULBuilding& building) {
  const int64_t nation = host::DataPlayer::GetNationType();
  // Alliance buildings return here, before the lookup of an outfit by nation and level.
  if (IsAllianceBuilding(building)) return ShowAllianceBuilding(view, GetArmyGroupShape(building), nation);
  ShowEntity(view, building.modelId, GetBuildingOutfit({building.modelId, nation, building.level}));
  // Comes after ShowEntity, which starts the animation named in the model's own set; this one
  // replaces it.
  view.Play("", standing);
}

void ChangeBuildingAnim(const View& view, const ZULBuilding& building) {
  const int64_t nation = host::DataPlayer::GetNationType();
  // The picture has to come first: it changes the file of the node, and the questions below about
  // "num", "qizi" and "body" are meant for the new layout.
  ShowBuildingPicture(view, building);
  if (!IsAllianceBuilding(building)) UpdatePopNum(view, building, nation);
  if (view.Has("qizi")) ShowNationFlag(view.At("qizi"));
  // The two nodes are looked for under "body" where there is one, and otherwise directly under the
  // view.
  HideIfThere(view.Has("body") ? view.At("body") : view, {"notice_arrow", "tile"});  // they belong to the city
}

}  // namespace game
