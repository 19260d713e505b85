/*
 * Holds what the battle HUDs share: placing node groups, following the recorder and the guide,
 * reading the countdown, showing stars and reporting to the crash reporter. The game's init event
 * fetches the battle and builds the parts for it; closing the window drops both. The free
 * functions below keep no state and write straight to the view they are given.
 */
#include "screens/battle/hud/battle_hud.h"
#include <cmath>
#include "core/crash_report.h"
#include "core/logger.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/event_classes.h"
#include "host/platform.h"
#include "host/sound.h"
#include "records/battle/data_battle_finish.h"
#include "records/modes/data_expedition.h"
#include "tables/ct_expedition_information.h"

namespace game {

// BattleHud

BattleHud::BattleHud(const char* layout, std::span<const HudGroup> groups) : WindowBase(layout), groups_(groups) {
  using enum host::EVENT_TYPE;
  LetTouchesThrough();
  Play("", "enter");
  const Size safeArea = GetSafeAreaSize();
  for (const HudGroup& group : groups) {
    // Column and line are -1, 0 or 1, so the offsets count from the centre: a safe area 1280 wide
    // puts the columns at -640, 0 and 640.
    Place(group.name, {safeArea.width / 2 * static_cast<int>(group.column),
                       safeArea.height / 2 * static_cast<int>(group.line) + group.lift});
  }
  Show("id_anim", true);
  Text("id_anim/di_label", "");

  OnEvent(e_event_game_init, [this] { InitGameData(); });
  OnEvent(e_event_switch_recorder_mode, [this] { UpdateUIByRecorder(); });
  OnEvent(e_event_trigger_action_show_battle_ui, [this] { Show("", true); });
  OnEvent(e_event_trigger_action_hide_battle_ui, [this] { Show("", false); });
  OnEvent(e_event_trigger_action_set_battle_to_guide_mode, [this] { Show("right_top", false); });
  // Only stored here; whoever gives skill orders has to ask AllowsSkillOrders().
  OnEvent<host::event_trigger_action_set_battle_ui_skill_can_use>(
      [this](const auto& order) { playCanPressUseSkill_ = order.m_bCanUse; });
}

void BattleHud::OnOpen() {
  ReleaseGuideFocus(/*locksScreen=*/false);  // on a card of the last battle, which nobody has tapped
  playCanPressUseSkill_ = true;
  Show("", true);  // both of which the guide may have hidden
  Show("right_top", true);
  UpdateUIByRecorder();
}

void BattleHud::OnClose() {
  // The parts hold references to the battle, so they go before the pointer to it.
  parts.clear();
  battle_ = nullptr;
}

void BattleHud::OnUpdate(double) {
  if (battle_) SetCrashReportValue("last_battle_frame", std::to_string(battle_->GetWorld().elapsed()));
}

void BattleHud::InitGameData() {
  // Cleared before the new battle is looked up, so that parts of the old one are gone even if
  // there is none now.
  parts.clear();
  battle_ = GetGameBattle();
  if (!battle_) return;
  // A missing mapRegion is only logged, and the parts are made all the same.
  if (!battle_->initConfig.mapRegion) logger::debug("the battle has no configuration for its HUD");
  parts = MakeParts(*battle_);
}

void BattleHud::UpdateUIByRecorder() {
  constexpr double shrunk = 0.5;  // the cards stay, as the battle is played with them
  if (!host::GameConfig::IsForRecorder()) return;
  const bool isShown = host::GameConfig::IsShowRecorderUI();
  for (const HudGroup& group : groups_) {
    if (group.line == HudGroup::Bottom)
      Scale(group.name, isShown ? 1 : shrunk);
    else
      Show(group.name, isShown);
  }
}

void BattleHudPart::ForwardInputs() {
  // The record id is copied now, so each input is sent under the id this battle had when the
  // forwarding began.
  world.attachInputHandler(Listener([recordId = battle.initConfig.recordId](const BattleOperation& operation) {
    RequestBattleOperationSync(recordId, operation);
  }));
}

bool IsFoughtByPlayer(const GameBattle& battle) { return battle.initConfig.mapRegion.has_value(); }

// BattleCountdown

std::optional<std::string> BattleCountdown::Poll() {
  // lastUpdateTime_ is renewed by Read(), so a direct Read() also puts off the next text from here
  // by a second.
  if (!isRunning_ || timeutils::ServerTime() - lastUpdateTime_ < 1s) return std::nullopt;
  return Read();
}

std::string BattleCountdown::Read() {
  constexpr int64_t minute = 60;
  lastUpdateTime_ = timeutils::ServerTime();
  // Despite their names, the elapsed calls are taken as the time left. A value below zero counts
  // as 0.
  left_ = std::max(TicksToSeconds(isFighting_ ? world_.elapsed_battle_phase() : world_.elapsed_prepare_phase()), 0s);
  // The text "0:00" is still returned this once; after that Poll() answers nothing until
  // BeginFight() sets the countdown running again.
  if (left_ == 0s) Stop();
  // Seconds are padded to two digits and minutes are not: 125 seconds read "2:05".
  return fmt::format("{}:{:02}", left_.count() / minute, left_.count() % minute);
}

// Stars

void CleanStar(const View& hud) {
  // Holds the animation that LightStar plays at its start, which takes back stars lit earlier.
  for (int64_t star = 1; star <= mostBattleStars; ++star) hud.At("countdow/star", star).Hold("", "star1_2", 0);
}

void LightStar(const View& hud, int64_t star) {
  const View node = hud.At("countdow/star", star);
  node.Play("", "star1_2");
  node.Text("desc_label", tr(fmt::format("loc_battle_star_{}", star)));
  host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_battle_get_star);
}

std::optional<std::vector<Amount>> GetExpeditionStarGoals() {
  const auto* level = Table<ct_expedition_information>().row(gExpeditionData.curAttackLevelId);
  return level ? std::optional(SplitItemRewards(level->star)) : std::nullopt;
}

// Others

void ShowRecordLabel(const View& hud, std::string_view text) {
  constexpr int64_t fontSize = 8;
  // Both conditions are needed: an overseas build with publish version 0 still shows the text.
  const bool isHidden = host::ClientVersion::getIsOverSeas() && host::ClientVersion::getPublishVersion() > 0;
  const View label = hud.At("id_anim/di_label");
  label.Node().setFontSize(fontSize);
  label.Text("", isHidden ? "" : text);
}

void ReportBattleInput(const host::BattleWorld& world, std::string_view input) {
  SetCrashReportValue("last_trigger_data", fmt::format("{} frame {}", input, world.elapsed()));
}

int64_t ToWhole(double rounded) {
  constexpr auto bound = static_cast<double>(codec::largestQuantity);
  // NaN is tested first because clamp would let it through and the cast would then be undefined.
  // The cast cuts toward zero, so 2.7 gives 2, and infinities end at the bound.
  return std::isnan(rounded) ? 0 : static_cast<int64_t>(std::clamp(rounded, -bound, bound));
}

}  // namespace game
