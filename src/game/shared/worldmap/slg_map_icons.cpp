#include "shared/worldmap/slg_map_icons.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg_server.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_slg_map_building.h"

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
  const std::vector<std::string> parts = split(headquarters ? headquarters->outfit_rule : "", "_");
  return parts.size() == 2 && parts[1] != "x" ? parts[1] : "1";
}

void DrawNationCity(const View& city, const PlayerSummary* owner) {
  const int64_t nation = owner && !GetNationName(owner->nation).empty() ? owner->nation : 1;
  const std::string_view name = GetNationName(nation);
  city.Load("body", fmt::format("slg_map_city_{}{}.ani", name, GetCityStage(nation, owner ? owner->baseLevel : 1)));
  if (owner && city.Has("body/qizi")) city.Load("body/qizi", fmt::format("bu_flag_{}.ani", name)).Skin("", name);
}

}  // namespace

void UpdateCitySkin(const View& city, const SLGUnitRecord& unit) {
  const int64_t ownerId = unit.city ? unit.city->pid : unit.shadowCity->pid;
  const PlayerSummary* owner = GetSLGPlayerById(ownerId);
  if (const ct_skin_castle* skin = FindCastleSkin(owner); !skin)
    DrawNationCity(city, owner);
  else if (!skin->res_slg.empty())
    city.Load("body", skin->res_slg);

  const bool isShadow = unit.type == SLGObjectType::shadowCity;
  if (gSLGData.isSelfMoveCity && IsOwnPlayer(ownerId))
    city.Play("", isShadow ? "placeholder" : "ui_build_down");
  else
    city.Hold("", isShadow ? "placeholder" : "ui_build_yuandi");
  city.Show("body_btn", false);
}

std::string GetRelocationButtonText() {
  if (GetItemNum(SLGItem::Relocation) > 0) {
    return tr("loc_slg_map_button_relocation") + "{N}{T= rich/btn_consume_12_relocation_alliance.png} 1";
  }
  return GetResShowTxt2({ResourceIcon::Diamond, Table<ct_item>().at(SLGItem::Relocation).item_price});
}

void UpdateHeroHead(const View& head, const SLGMarchHero& hero) {
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  if (!model) return;
  head.Picture("head_card_icon", fmt::format("hero_head_icon_square/{}.png", hero.modelId));
  const std::string frame = GetHeroCardFrameSkinName(model->quality, hero.star, GetHeroIsAwake(hero.heroId));
  head.Skin("frame_bottom", frame);
  head.Skin("quality_frame_anim", frame);
  if (head.Has("troops_number_label")) head.Show("troops_number_label", false);
}

void PlaceBoardAtPoint(const View& board, Offset position) {
  constexpr double gap = 35, spareHeight = 60;
  const Size size = board.SizeOf(), screen = GetScreenSize();
  const bool isNearTop = position.y + size.height + spareHeight > screen.height;
  const bool isNearBottom = position.y - size.height - spareHeight < 0;

  Offset place = board.Parent().FromScreen("", position), anchor{0.5, 0.5};
  place.x += gap;
  if (isNearTop && isNearBottom) {
    anchor.x = 0;
  } else if (isNearTop || isNearBottom) {
    place.y += isNearTop ? -gap : gap;
    anchor.y = isNearTop ? 1 : 0;
  }
  if (position.x + size.width / 2 > screen.width)
    anchor = {1, 0.5};
  else if (position.x - size.width / 2 < 0)
    anchor = {0, 0.5};
  board.Anchor("", anchor);
  board.Place("", place);
}

std::string GetSLGPlayerName(int64_t playerId) {
  const PlayerSummary* player = GetSLGPlayerById(playerId);
  return player ? player->name : "";
}

std::string GetSLGNameWithServer(const PlayerSummary* player) {
  return player ? GetNameAddServerID(player->serverId, player->name) : "";
}

std::string GetSLGTileText(const MapTile& tile) { return fmt::format("x:{} y:{}", tile.x, tile.y); }

bool WriteBossTimeLeft(const View& label, std::string_view owner, const TimingRecord& lifetime) {
  const milliseconds end = lifetime.startTime + lifetime.duration;
  if (end <= timeutils::ServerTime()) return false;
  const seconds left = timeutils::GetTimeLeft(timeutils::GetEndTime(lifetime));
  label.Text("", tr("loc_activity_slg_boss_belong", owner, timeutils::FormatTimePeriod2(left)));
  return true;
}

SLGOccupation::SLGOccupation(const SLGUnitFront& front, const ct_slg_map_building& building)
    : start_(front.occupiedStartAt), duration_(seconds(building.time) + 2s) {}

seconds SLGOccupation::Held() const { return std::max(timeutils::Now() - start_, 0s); }
double SLGOccupation::Share() const { return IsOver() ? 1 : std::chrono::duration<double>(Held()) / duration_; }

std::string SLGOccupation::Text() const {
  return tr("loc_activity_slg_king_war_sheet1_tips_4", timeutils::FormatTimePeriod2(Held()));
}

}  // namespace game
