/*
 * Dresses a city on the map in the castle skin its owner wears or, without one, in the plain
 * castle of his nation at the stage his headquarters has reached. It then sets the pose: standing,
 * or landing for the player's own city while a move is flagged.
 */
#include "screens/worldmap/view/window_620_city_skin.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player_profile.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_skin_castle.h"

namespace game {
namespace {

/// Null for the plain castle.
const ct_skin_castle* FindCastleSkin(const PlayerSummary* owner) {
  if (!owner) return nullptr;
  const int64_t skinId = GetWornSkin(*owner->curSkins, CosmeticKind::CastleSkin).cfgId;
  return skinId == defaultSkinId ? nullptr : Table<ct_skin_castle>().row(skinId);
}

/// A city has a few looks as it grows. The second half of its headquarters' `outfit_rule` names them.
std::string GetCityStage(int64_t nation, int64_t level) {
  const ct_new_buildings* headquarters = GetBuildingEntityDataModel(
      GetEntityDataModelId(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, nation, level));
  // A rule such as "a_3" gives stage 3. With "a_x", no headquarters row, or anything but two
  // parts, the stage is 1.
  const std::vector<std::string> parts = split(headquarters ? headquarters->outfit_rule : "", "_");
  return parts.size() == 2 && parts[1] != "x" ? parts[1] : "1";
}

void DrawNationCity(const View& city, const PlayerSummary* owner) {
  // An unknown owner, or a nation without a name, falls back to nation 1, because the name becomes
  // part of the layout's file name.
  const int64_t nation = owner && !GetNationName(owner->nation).empty() ? owner->nation : 1;
  const std::string_view name = GetNationName(nation);
  city.Load("body", fmt::format("slg_map_city_{}{}.ani", name, GetCityStage(nation, owner ? owner->baseLevel : 1)));
  if (owner && city.Has("body/qizi")) city.Load("body/qizi", fmt::format("bu_flag_{}.ani", name)).Skin("", name);
}

}  // namespace

void UpdateCitySkin(const View& city, const SLGUnitRecord& unit) {
  const int64_t ownerId = unit.city ? unit.city->pid : unit.shadowCity->pid;
  // If the worn skin's row names no map layout, nothing is loaded and the body stays as it was.
  const PlayerSummary* owner = GetSLGPlayerById(ownerId);
  if (const ct_skin_castle* skin = FindCastleSkin(owner); !skin)
    DrawNationCity(city, owner);
  else if (!skin->res_slg.empty())
    city.Load("body", skin->res_slg);

  const bool isShadow = unit.type == SLGObjectType::shadowCity;
  // The flag alone is not enough: other players' cities are dressed here too and must keep
  // standing.
  if (gSLGData.isSelfMoveCity && IsOwnPlayer(ownerId))
    city.Play("", isShadow ? "placeholder" : "ui_build_down");
  else
    city.Hold("", isShadow ? "placeholder" : "ui_build_yuandi");
  city.Show("body_btn", false);
}

}  // namespace game
