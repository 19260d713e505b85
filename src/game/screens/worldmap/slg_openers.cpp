/*
 * Gathers what a window of the world map needs before it opens: several openers send a request and
 * open the window from the reply, with the data in its params. Their closures copy the units they
 * were given, since the reply comes after the call has returned. The card of a tapped target takes
 * one of three ways: for an ally's city the player's march is looked up first, for a target with
 * an event that event is requested, and others open at once. The search bar and the HUD windows
 * replace each other through one shared list.
 */
#include "screens/worldmap/slg_openers.h"
#include "core/events.h"
#include "core/own_player.h"
#include "core/scenes.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/events/data_activity.h"
#include "records/player/data_function_unlock.h"
#include "records/worldmap/data_slg_report.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/king_war/window_643_slg_build_occupy_time.h"
#include "screens/worldmap/rallies/window_642_slg_support.h"
#include "screens/worldmap/targets/window_621_slg_union_map_tip.h"
#include "screens/worldmap/targets/window_638_slg_search_hud.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_slg_monster_assemble.h"
#include "ui/tip.h"

namespace game {
namespace {

/// What the search bar takes the place of.
constexpr WindowId hudWindows[] = {WindowId::HUD, WindowId::TaskPreview, WindowId::PlayerInfoHud, WindowId::ChatPreview,
                                   WindowId::EmbattleEntrance};

// The card of a target

struct AwaitedCard {
  int64_t cityId = 0;  // of the ally's city that was tapped last
};
AwaitedCard& gAwaitedCard = NewRecord<AwaitedCard>();

void OpenCard(const SLGUnitRecord& unit, Offset position, int64_t marchId = 0) {
  OpenWindow(SLGUnionMapTipParams{.unit = unit, .worldPos = position, .marchId = marchId});
  PushEvent(EVENT_TYPE::e_event_type_slg_close_select_pos_effect);
  PushEvent(EVENT_TYPE::e_event_type_slg_hide_move_city_anim);
}

/// The open event whose details the unit's card shows, or null.
const Activity* FindEventOf(const SLGUnitRecord& unit) {
  if (unit.type == SLGObjectType::front) return GetActivityByModuleId(ActivityType::kingWar);
  if (unit.type != SLGObjectType::placementBoss) return nullptr;
  const ct_slg_monster_assemble* boss = GetAssembleMonsterById(unit.placementBoss->cfgId);
  switch (boss ? boss->type : 0) {
    case SLGBossType::Alliance: return GetActivityByModuleId(ActivityType::eventArtillery);
    case SLGBossType::Upgrade: return GetActivityByModuleId(ActivityType::northBattlefield);
    default: return nullptr;
  }
}

bool IsCityOfAlly(const SLGUnitRecord& unit) {
  return unit.type == SLGObjectType::city && GetTargetState(GetSLGPlayerById(unit.city->pid)) == SLGTargetState::Ally;
}

/// The player's own march that stands in the city or the front, or is on its way there; 0 for none.
int64_t FindReinforcement(const SLGUnitRecord& place) {
  // Goes through the player's troops and skips marches that are out of sight, do not reinforce or
  // are on their way back. Cities are matched by the owner's id and fronts by cfgId, and the first
  // match is taken.
  for (const auto& [troopId, troop] : gSLGData.troop) {
    const SLGMarchRecord* march = GetSLGMarchById(troop.marchId);
    if (!march || march->action != SLGAtkType::reinforce || march->state == SLGTroopState::backing) continue;
    if (place.city ? march->city->pid == place.city->pid : march->front->cfgId == place.front->cfgId) return march->id;
  }
  return 0;
}

/// The record knows only the marches in sight; for the others the server has to be asked.
void OpenCardOfAlly(const SLGUnitRecord& city, Offset position) {
  if (const int64_t marchId = FindReinforcement(city)) return OpenCard(city, position, marchId);
  // Set before the request, so that a reply for a city asked about earlier finds another id here
  // and is dropped.
  gAwaitedCard.cityId = city.id;
  RequestGetSupportList(city, [city, position, place = GetPlayerPlace()](const Protocol6035Reply& support) {
    if (gAwaitedCard.cityId != city.id || place != GetPlayerPlace()) return;  // he has tapped another one, or gone on
    // Stays 0 if the player has no march among the reinforcements; with several, the last one in
    // the reply is taken.
    int64_t ownMarchId = 0;
    for (const SLGMarchRecord& march : support.march) {
      if (IsOwnPlayer(march.senderId)) ownMarchId = march.id;
    }
    OpenCard(city, position, ownMarchId);
  });
}

// Fronts

/// The server counts only the occupations that have ended.
void AddRunningOccupation(std::vector<SLGOccupyTime>& times, const AllianceSummary& occupier, seconds held) {
  // An alliance with 100 s of ended occupations that has now held the front for 40 s gets 140 s
  // and occupyNow. One without an entry gets a new one of 40 s.
  bool isListed = false;
  for (SLGOccupyTime& time : times) {
    if (time.alliance->alliId != occupier.alliId) continue;
    time.duration += held;
    time.occupyNow = isListed = true;
  }
  if (!isListed) times.push_back({{.alliance = occupier, .duration = held}, /*occupyNow=*/true});
}

// The player's city

void MoveCityToShadow(const SLGPayment& payment) {
  if (CheckSLGPayment(payment)) RequestSLGMoveCity(std::nullopt, payment, ShowSLGTileFromNear);
}

// The window opens only from the reply, once the state of the automatic joining has been fetched;
// a map that is still closed ends it before the request.
void OpenWithAutoJoin(WindowId window) {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap, /*showTip=*/true)) return;
  RequestSLGAutoJoinInfo([window] { OpenWindow(window); });
}

}  // namespace

void OpenSLGMapTip(const SLGUnitRecord& unit, Offset position) {
  if (IsCityOfAlly(unit)) return OpenCardOfAlly(unit, position);
  // The search for the march runs inside the closure, so after a request for the event it sees the
  // marches as they are then. A unit that is not a front gets the id 0.
  const Action open = [unit, position] { OpenCard(unit, position, unit.front ? FindReinforcement(unit) : 0); };
  const Activity* event = FindEventOf(unit);
  event ? RequestActivityById(event->activityId, open) : open();
}

void OpenSLGSupportView(const SLGUnitRecord& place) {
  RequestGetSupportList(place, [place](const Protocol6035Reply& support) {
    OpenWindow(SLGSupportParams{.unit = place, .supportData = support});
  });
}

void OpenSLGBuildOccupyTimeView(const SLGUnitRecord& front) {
  RequestGetBuildOccupyTime(front, [front](const Protocol6037Reply& reply) {
    std::vector<SLGOccupyTime> times;
    for (const SLGOccupyLine& line : reply.line) times.push_back({line});
    const SLGUnitRecord* known = GetSLGUnitById(front.id);
    const SLGUnitRecord& now = known ? *known : front;  // it may have changed hands since the tap
    if (const AllianceSummary* occupier = GetSLGUnionById(now.alliId)) {
      AddRunningOccupation(times, *occupier, timeutils::Now() - now.front->occupiedStartAt);
    }
    // Longest first, and equal durations keep their order. The running occupation has to be added
    // before this, or the present holder would be placed by its ended ones alone.
    std::ranges::stable_sort(times, std::greater{}, &SLGOccupyTime::duration);
    OpenWindow(SLGBuildOccupyTimeParams{.occupyTime = std::move(times), .cfgId = front.front->cfgId});
  });
}

void OpenMilitaryView() { OpenWithAutoJoin(WindowId::SLGMapMilitary); }
void OpenAutoMilitaryView() { OpenWithAutoJoin(WindowId::SLGAutoAssemble); }

void OpenSLGSearchView(int64_t searchType) {
  if (CheckKingWarMap()) return Warn("loc_activity_slg_king_war_tips_2");
  OpenWindow(SLGSearchHudParams{.searchType = searchType});
  for (const WindowId window : hudWindows) CloseWindow(window);
}

void CloseSLGSearchView() {
  // The same list that OpenSLGSearchView closes, so a window added to it is both hidden and
  // brought back.
  for (const WindowId window : hudWindows) OpenWindow(window);
  CloseWindow(WindowId::SLGSearchHud);
  CloseWindow(WindowId::SLGSearchDetail);
}

void ReplaySLGBattleRecord(SLGReportTab tab, const SLGPvpReport& report) {
  std::optional<ZULMapPvpReportDetail> details = FetchSLGPvpReportDetail(report);
  if (!details) return;
  // From here on the window's params own the details, and its log page refers to them there.
  OpenWindow(SLGKingWarReportParams{.tabIndex = tab, .reportDetails = std::move(*details), .report = report});
}

void SLGReturnShadow() {
  const SLGUnitRecord* own = GetSLGUnitById(gSLGData.selfUnitId);
  if (!own || !own->city->shadowPoint) return;
  const MapTile& shadow = *own->city->shadowPoint;
  OpenWindow(ConfirmDialogParams{.content = tr("loc_slg_go_back_to_shadow_confirm", shadow.x, shadow.y),
                                 .onOK = [payment = GetSLGPayment(SLGItem::Relocation)] { MoveCityToShadow(payment); },
                                 .title = tr("loc_slg_go_back_to_shadow"),
                                 .buttons = {GetRelocationButtonText(), tr("loc_pop_button_cancel")},
                                 .buttonSkins = {"blue_kc1"}});
}

void ShowSLGDefTips(const View& anchor) {
  const Tip tip("tips_skill_energy_corps_scuffle.ani");
  tip.Text("desc_label", tr("loc_slg_king_war_hp_tips"));
  const Size board = tip.SizeOf("board");
  Offset point = anchor.OnScreen();
  // Too close to the left edge, the point moves right by the width of the board: with a board of
  // 200 and a margin of 40, an x of 100 lies below 240 and becomes 300, while 250 stays.
  if (point.x < board.width + GetUnsafeMargins().width) point.x += board.width;
  tip.ShowAt(KeepOnScreen(point, {.above = board.height}), {.levels = 1});
}

}  // namespace game
