#include "screens/alliance/war/window_753_corps_battle_hud.h"
#include <algorithm>
#include <utility>
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle_field.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/heroes/data_hero.h"
#include "screens/alliance/war_task_strip.h"
#include "screens/social/chat/window_321_chat_preview.h"
#include "shared/alliance/corps_battle_drawing.h"
#include "shared/hud/window_204_resources_bar.h"
#include "shared/tips/tips.h"
#include "tables/ct_corps_war_task.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

using enum EVENT_TYPE;

/// The faces of the buttons to the formation and to the report.
class EntryPanel final : public CorpsBattlePanel {
 public:
  explicit EntryPanel(WindowBase& hud) : CorpsBattlePanel(hud) {
    RedrawOn({e_event_type_corps_battle_red_point_refresh});
  }

 private:
  void OnOpen() override { DropHealedWounds(); }

  void OnTick() override {
    DropHealedWounds();
    Redraw();
  }

  void DrawPanel() override {
    const seconds healing = timeutils::GetTimeLeftRoundedUp(GetHealingEnd(EmBattleType::CorpsBattle));
    Text("arraying_anim/name_label2",
         healing > 0s && IsTicking() ? timeutils::FormatDaysAndTime(healing) : tr("loc_troops_setting"));
    Show("arraying_anim/reddot",
         healing > 0s || CheckEmbattleHeroRedState(EmBattleType::CorpsBattle) || CheckEmbattleBarrackRedState());
    Text("fight_log_anim/name_label2", tr("loc_corps_war_record"));
    Show("fight_log_anim/reddot", false);
  }
};

void CancelMarch() {
  const AvaMarch* march = GetOwnMarch();
  if (!march || march->state == ZULAvaMarchState::march_battling) return;
  RequestCancelMarch(/*back=*/march->state == ZULAvaMarchState::march_staying);
}

/// The controls over the battlefield. It also leads the player through the stages of the war.
class WindowCorpsBattleHud final : public WindowBase {
 public:
  WindowCorpsBattleHud() : WindowBase("ui_hud_corps_battle.ani") {
    LetTouchesThrough();
    FitToScreen();
    ShowCorpsBattleBackButton(*this);
    parts = {MakeCorpsBattleTroopPanel(*this), MakeCorpsBattleMatchPanel(*this), MakeCorpsBattlePointPanel(*this),
             std::make_shared<EntryPanel>(*this), tasks_};
    ListenToButtons();

    RedrawOn({e_event_type_corps_battle_point_refresh});
    OnEvent(host::EVENT_TYPE::e_event_corps_battle_scene_switch_head, [this] { ReceiveCombatant(); });
    OnEvent(e_event_type_replay_finish_openlog, [this] { OpenIntelligence(); });
    OnEvent<CorpsBattleStageRefresh>([this](const auto& next) {
      if (next.stage > 0) FetchStage();
    });
  }

 private:
  void FitToScreen() {
    CoverScreen(At("mask/mask_camera"));
    Width("mask/blueBoard", GetScreenSize().width);
    PlaceAtEdges(*this, {"right_bottom", "left_top", "center_top", "left_center", "right_center"});
  }

  void ListenToButtons() {
    OnButton("fanhui", Interrupting([this] { GobackCorpsBattleMain(); }));
    OnButton("xinxi", Interrupting([] { OpenWindow(WindowId::CorpsBattleRule); }));
    OnButton("xingjun", Interrupting(CancelMarch));
    OnButton("dingwei", Interrupting([] { PushEvent(CorpsBattlePointFocus{}); }));
    OnButton("jingjichang", Interrupting([this] { OpenFormation(); }));
    OnButton("zhanbao", Interrupting([this] { OpenIntelligence(); }));
    OnButton("task", Interrupting([] { OpenWindow(WindowId::CorpsBattleTask); }));
    OnButton("zhankai", Interrupting([this] { tasks_->Toggle(); }));
    OnButton("btn", InterruptCamera);
    OnButton("shuxing", [](const Button& bonus) {
      InterruptCamera();
      ShowBenefitsTips(bonus.view.Parent());
    });
    OnButton("juntuan", {.count = 2}, [](const Button& alliance) {
      InterruptCamera();
      ShowCorpsBattleScoreInfo(alliance.view.Parent(), alliance.id);
    });
  }

  /// The point to which the camera is on its way would open on top of whatever the button opens.
  static void InterruptCamera() { PushEvent(e_event_corps_battle_map_cancel_camera_move); }
  static Action Interrupting(Action run) {
    return [run = std::move(run)] {
      InterruptCamera();
      run();
    };
  }

  void OnOpen() override {
    nextFetch_ = 0s;
    Play("", "Push");
    OpenHudParts(parts);
  }

  void Fetch() override {  // the loading queue has fetched the stage
    ForgetCorpsBattleMarches();
    if (CanFightInCorpsBattle()) RequestCorpsBattleFormation(ThenRedraw());
    EnterStage();
  }

  void OnSecond() override {
    if (CorpsBattlePanel::IsTicking()) UpdatePlayerMobility();
    const bool isBehind = HasCorpsBattleStageEnded() || (CanFightInCorpsBattle() && !gCorpsBattleData.isFieldFetched);
    if (isBehind && timeutils::Now() >= nextFetch_) FetchStage();
  }

  void UpdateUI() override { Skin("", CorpsBattlePanel::AreShown() ? "ordinary" : "view"); }

  void ReceiveCombatant() {
    if (!CanFightInCorpsBattle()) return;
    OpenWindow(ResourcesBarParams{.skinName = "corps"});
    OpenWindow(ChatPreviewParams{.offsetX = 0});
    // Otherwise only its button fetches the formation, and until then the dot would say that nobody attacks.
    if (gCorpsBattleData.attackList.empty()) RequestCorpsBattleFormation(ThenRedraw());
  }

  void OpenFormation() {
    RequestCorpsBattleFormation(WhileOpen([] { OpenEmbattleWindow({.emBattleType = EmBattleType::CorpsBattle}); }));
  }

  void OpenIntelligence() {
    RequestCorpsBattleIntelligence(CorpsBattleInfo::Overview,
                                   WhileOpen([] { OpenWindow(WindowId::CorpsBattleReport); }));
  }

  /// The server tells of a new stage once, perhaps while the loading scene is up, and either reply can fail to come. So
  /// the HUD goes on asking until it has caught up. Whatever the player reads meanwhile, the stage concerns him here.
  void FetchStage() {
    constexpr seconds patience = 10s;
    nextFetch_ = timeutils::Now() + patience;
    RequestCorpsBattleData(GoesOnInScene(WhileOpen([this] { EnterStage(); })));
  }

  void EnterStage() {
    const int64_t stage = gCorpsBattleData.stage;
    // Who comes back to the field after the settlement, as the connection was lost, finds no war there any more.
    const bool isWarOver = stage < CorpsBattleStage::Prepare && IsWindowShow(WindowId::ResourcesBar);
    if (isWarOver || stage == CorpsBattleStage::Settle) return GobackCorpsBattleMain();
    if (stage < CorpsBattleStage::Battle && !CanFightInCorpsBattle()) return Redraw();
    RequestEnterCorpsBattle(GoesOnInScene(WhileOpen([this] {
      if (!IsWindowShow(WindowId::ResourcesBar)) ReceiveCombatant();  // he has only looked at the field until now
      Redraw();
      PushEvent(e_event_type_corps_battle_map_refresh);
    })));
  }

  void GobackCorpsBattleMain() {
    GoBack();
    ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY, e_event_type_show_corps_battle_main_window);
  }

  seconds nextFetch_{};  // of the war, while it is due
  const std::shared_ptr<WarTaskStrip> tasks_ = std::make_shared<WarTaskStrip>(
      *this, WarTaskStrip::Source{.tasks = [] { return ToHudTasks(GetCorpsBattleTaskShow()); },
                                  .claim = [](int64_t taskId) { RequestCorpsBattleTaskReward(taskId); },
                                  .changedOn = e_event_type_task_updated});
};

}  // namespace
REGISTER_WINDOW(CorpsBattleHud, WindowCorpsBattleHud);

bool CorpsBattlePanel::AreShown() {
  return gCorpsBattleData.isCombatant && gCorpsBattleData.stage >= CorpsBattleStage::Prepare;
}

bool CorpsBattlePanel::IsTicking() {
  return AreShown() && timeutils::ServerTime() <= timeutils::GetExactEnd(gCorpsBattleData.stageTiming);
}

void CorpsBattlePanel::UpdateUI() {
  if (AreShown()) DrawPanel();
}

void CorpsBattlePanel::OnSecond() {
  if (IsTicking()) OnTick();
}

}  // namespace game
