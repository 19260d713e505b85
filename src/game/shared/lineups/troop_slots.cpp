/*
 * Draws the camps, the elite building and the barracks as slots, with their taps and running
 * timers. Each redraw empties the list of countdowns and calls the page's DrawSlots, which is to
 * go through DrawCamp, DrawElite and DrawBarracks; these set skin and tap, and DrawWork enters a
 * countdown for work in progress. OnUpdate then runs the countdowns frame by frame and asks for a
 * new drawing when one ends. The Draw functions register a tap themselves, so a page sets its own
 * after them. The functions at the end put a hero or a troop into a slot.
 */
#include "shared/lineups/troop_slots.h"
#include <utility>
#include "core/config_model_group.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/anim_node.h"
#include "host/data_player.h"
#include "host/scene_game.h"
#include "protocol/game_data.h"
#include "records/army/data_army.h"
#include "records/army/data_elite_army.h"
#include "records/city/speedup.h"
#include "records/city/window_301_item_speedup.h"
#include "records/heroes/data_hero_skin.h"
#include "shared/guide/guide_focus.h"
#include "shared/icons/config_show_model.h"
#include "tables/ct_new_elite_army.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;
using host::DataPlayer::GetNationType;

// Taps

/// Leads to the building list of the city, from whichever scene.
void GoToBuild(int64_t modelId) {
  constexpr auto city = host::SCENE_TYPE::SCENE_MAIN_CITY;
  const ShowEmbattleWindow onArrival{.newBuildingModelId = modelId};
  const auto game = GetSceneGame();
  if (!game) {
    // Without a game scene the switch goes through a window whose callback replaces the scene, so
    // the callback carries its own copy of onArrival and does not lean on this call's locals.
    OpenWindow(SwitchSceneCloudParams{.callBack = [onArrival] {
      host::SceneManager::ReplaceSceneNotLoading(city, MakeEvent(onArrival));
      PushEvent(EVENT_TYPE::e_event_up_history_num);
    }});
  } else if (game->GetGameType() == host::ENUM_GAME_DEF::GAME_CITY) {
    GuideToBuild(modelId);
    CloseAllWindows();
  } else {
    ReplaceScene(city, onArrival);
  }
}

// The text is fixed when the slot is drawn, and the action owns it, as the tap may come after the
// caller's string is gone.
Action Refuses(std::string reason) {
  return [reason = std::move(reason)] { WarnText(reason); };
}

/// What a tap does on a slot that cannot take anybody yet; nothing on any other.
template <class Slot> Action TapOnUnfinished(const Slot& slot, int64_t modelId, const char* nameKey) {
  switch (slot.state) {
    case Slot::State::Locked: return Refuses(tr("loc_instance_warlord_mission_unlock", slot.unlockLevel));
    case Slot::State::CanBuild: return [modelId] { GoToBuild(modelId); };
    case Slot::State::InConstruction: return Refuses(tr("loc_troops_setting_in_build_tips", tr(nameKey)));
    default: return [] {};
  }
}

template <class State> const char* SkinOfEmpty(State state) {
  switch (state) {
    case State::Locked: return "unlocked";  // the layout's name for it
    case State::CanBuild: return "build";
    // Slots under construction and built ones get this too; DrawWork then puts "under_build" over
    // it.
    default: return "activation";
  }
}

// Figures

void ShowTroopFigure(const View& figure, int64_t modelId, std::string_view outfit) {
  const ShowModel* model = GetEntityShowModel(modelId);
  const AnimationSet* animations = model ? GetAnimationSet(*model, outfit) : nullptr;
  // A model that is unknown, or has no animations for this outfit, hides the node instead of
  // leaving a former figure in view.
  figure.Show("", animations != nullptr);
  if (!animations) return;

  figure.Load("", animations->fileBaseName + ".ani");
  const auto body = figure.Node("body").sharedData();
  if (body.hasAnimationNamed("aim")) {
    figure.KeepPlaying("body", "aim");
    figure.Skin("body", "F4");
    return;
  }
  constexpr int64_t skinsBeforeF8 = 8;  // they count from "F0"
  figure.Hold("", "idle", 0);           // what loops inside it goes on
  // With 9 skins the last is "F8", which is used; with 8 the last is "F7", so "F4" is taken.
  figure.Skin("body", body.getSkinCount() > skinsBeforeF8 ? "F8" : "F4");
  if (figure.Has("turret")) figure.Skin("turret", "F8");
}

}  // namespace

void TroopSlotsPage::UpdateUI() {
  // DrawSlots enters the countdowns anew; without this, those of the last drawing would run beside
  // them and draw outdated waits.
  countdowns_.clear();
  DrawSlots();
}

void TroopSlotsPage::DrawUntil(milliseconds end, Action draw, bool changesDots) {
  draw();
  // An end that has passed is drawn once but not entered. Otherwise OnUpdate would drop it in the
  // next frame and redraw, and the redraw would enter it again, without end.
  if (end > timeutils::ServerTime()) countdowns_.push_back({end, std::move(draw), changesDots});
}

void TroopSlotsPage::OnUpdate(double /*elapsed*/) {
  // One reading of the clock serves both passes, so the entries whose dots are noted are just
  // those erased below.
  const milliseconds now = timeutils::ServerTime();
  bool haveDotsChanged = false;
  for (const Countdown& countdown : countdowns_) {
    countdown.draw();
    if (countdown.end <= now) haveDotsChanged |= countdown.changesDots;
  }
  // This waits until the loop is over, because a new drawing clears the list that the loop walks
  // through.
  if (std::erase_if(countdowns_, [now](const Countdown& countdown) { return countdown.end <= now; }) > 0) Redraw();
  if (haveDotsChanged) PushEvent(EVENT_TYPE::e_event_type_embattle_red_point_refresh);
}

void TroopSlotsPage::DrawWork(const Row& slot, std::string_view timerPath, const ZULBuilding& building) {
  constexpr double barWidth = 70;
  slot.Skin("", "under_build");
  if (building.state == kBuildingState_Build) slot.Text("desc_label", tr("loc_troops_setting_in_build"));
  if (building.state == kBuildingState_Levelup) slot.Text("desc_label", tr("loc_troops_setting_in_levelup"));

  const Row timer = slot.At(timerPath);
  timer.OnButton("jiasu", [id = building.id] { OpenWindow(ItemSpeedupParams{.id = id}); });
  // The wait is looked up once and kept by the action, so a changed wait shows only after the next
  // drawing. At a progress of 0.5 the bar is 35 wide.
  const auto draw = [this, timer, wait = FindBuildingWait(building.id).value_or(SpeedupWait{})] {
    timer.Text("time_label", format_(timeutils::GetTimeLeft(wait.finish)));
    timer.Node("exp_progress").setContentSize(barWidth * wait.Progress(), barHeight);
  };
  DrawUntil(building.completeTime, draw, /*changesDots=*/true);
}

Row TroopSlotsPage::ResetSlot(std::string_view name, int64_t number) {
  const Row slot(At(name, number), *this);
  // An earlier drawing may have left it visible; DrawBarracks shows it again where it holds the
  // timer.
  slot.Show("healing", false);
  return slot;
}

void TroopSlotsPage::OnCampTap(int64_t number, Action run) {
  Row(At("hero_base_btn", number), *this).OnButton("hero", std::move(run));
}

/// Handled at the root, as the area that takes the tap may lie beside the slot. Those of the camps do.
void TroopSlotsPage::OnEliteTap(Action run) { Row(*this).OnButton("elite", std::move(run)); }

void TroopSlotsPage::OnBarracksTap(int64_t number, Action run) {
  Row(At("army_base_btn", number), *this).OnButton("army", std::move(run));
}

std::optional<Row> TroopSlotsPage::DrawCamp(int64_t number, const HeroCampSlot& slot) {
  using enum HeroCampSlot::State;
  // A layout may have fewer camps than the page goes through; the missing ones are passed over.
  if (!Has(fmt::format("hero{}", number))) return std::nullopt;
  const Row camp = ResetSlot("hero", number);
  camp.Skin("", SkinOfEmpty(slot.state));
  OnCampTap(number, TapOnUnfinished(slot, BUILDING_MODEL_ID_MarshalCenter, "loc_herobase"));
  if (!slot.building || slot.state == Locked || slot.state == CanBuild) return std::nullopt;
  // Only a camp that is neither locked, nor still to be built, nor under construction goes back to
  // the page to be filled.
  if (slot.state != InConstruction) return camp;
  DrawWork(camp, "speed_anim", *slot.building);
  return std::nullopt;
}

std::optional<Row> TroopSlotsPage::DrawElite(const EliteSlot& slot) {
  const Row elite = ResetSlot("elite", 1);
  elite.Skin("", SkinOfEmpty(slot.state));
  // Days still to wait go before the state: with 3 days left, even a slot that could be built only
  // answers with the refusal.
  OnEliteTap(slot.daysLeft > 0 ? Refuses(tr("loc_elite_unlock", slot.daysLeft))
                               : TapOnUnfinished(slot, BUILDING_MODEL_ID_ELITE_ARMY, "loc_herobase"));
  if (slot.state == EliteSlot::State::InConstruction) DrawWork(elite, "speed_anim", *slot.building);
  return slot.state == EliteSlot::State::Built ? std::optional(elite) : std::nullopt;
}

Row TroopSlotsPage::DrawBarracks(int64_t number, const BarrackSlot& slot) {
  using enum BarrackSlot::State;
  const Row barracks = ResetSlot("army", number);
  barracks.Skin("", SkinOfEmpty(slot.state));
  barracks.Show("speed", slot.state == InConstruction || slot.state == Upgrading);
  OnBarracksTap(number, slot.state == Upgrading
                            ? Refuses(tr("loc_troops_setting_in_levelup_tips", tr("loc_staging_area")))
                            : TapOnUnfinished(slot, BUILDING_MODEL_ID_AttackArmy, "loc_staging_area"));
  // Training has the timer as well, but neither the "speed" node nor a tap of its own.
  // "under_build" stays until ShowBarracksTroop puts "ordinary" over it.
  if (slot.state == InConstruction || slot.state == Upgrading || slot.state == Training) {
    barracks.Show("healing", true);  // here that node holds the timer
    DrawWork(barracks, "healing", *slot.building);
  }
  return barracks;
}

void TroopSlotsPage::DrawBannedCamp(int64_t number, std::string reason) {
  // A default slot gives the look, and the row is dropped so that nobody is placed in it. The
  // refusal must come second, since DrawCamp sets a tap too.
  DrawCamp(number, {});
  OnCampTap(number, Refuses(std::move(reason)));
}

void TroopSlotsPage::DrawBannedElite(std::string reason) {
  DrawElite({});
  OnEliteTap(Refuses(std::move(reason)));
}

// Who stands in a slot

void ShowCampHeroFigure(const View& slot, const HeroRecord& hero) {
  slot.Skin("", "ordinary");
  const std::string layout = GetHeroSkinAni(hero);
  // Loaded even when the layout is empty, so that the hero shown before does not stay in the slot.
  const View figure = slot.Load("hero_icon", layout);
  if (layout.empty()) return;  // the tables lack what he wears
  const bool canRest = figure.Node().sharedData().hasAnimationNamed("zhuchengidle");
  canRest ? figure.Hold("", "zhuchengidle", 0) : figure.KeepPlaying("", "aim");
  figure.Skin("body", canRest ? "F8" : "F4");
  if (canRest && figure.Has("turret")) figure.Skin("turret", "F8");
}

void ShowEliteTroop(const View& slot, int64_t eliteId) {
  slot.Skin("", "ordinary");
  ShowTroopFigure(slot.At("elite_icon"), eliteId, GetEliteArmyOutfit({eliteId, GetNationType()}));

  const View panel = slot.At("hp_elite");
  const int64_t level = GetEliteArmyDataById(eliteId).level;
  // Null when the table has no row for this level; the icon is then cleared.
  const ct_new_elite_army* row = GetEliteArmyCfg(eliteId, level);
  panel.Picture("elite_army_icon", row ? row->icon + ".png" : "");
  panel.Text("name_label", GetModelLook(eliteId).name);
  panel.Text("lv_label", tr("loc_hero_level", level));
  ShowHealthBars(panel, 1);
}

void ShowBarracksTroop(const View& slot, int64_t armyId) {
  slot.Skin("", "ordinary");
  ShowTroopFigure(slot.At("army_icon"), armyId, GetArmyOutfit({armyId, GetNationType()}));
  slot.Text("name_label", GetModelLook(armyId).name);
}

// Expects a share from 0 to 1, as the width is not clamped. Exactly 0.5 still counts as good and
// gives a green bar 29 wide; 0.25 gives a red one of 14.5.
void ShowHealthBars(const View& panel, double health) {
  panel.Show("hp_bar_green", health >= lowestGoodHealth);
  panel.Show("hp_bar_red", health < lowestGoodHealth);
  for (const char* bar : {"hp_bar_green", "hp_bar_red"})
    panel.Node(bar).setContentSize(healthBarWidth * health, barHeight);
}

std::string FormatTroopStrength(int64_t armyId, int64_t units, int64_t capacity) {
  return fmt::format("Lv:{} ({}/{})", GetArmyLevel(armyId), units, capacity);
}

}  // namespace game
