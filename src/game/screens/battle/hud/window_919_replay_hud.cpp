#include <utility>
#include "core/enums.h"
#include "core/scenes.h"
#include "screens/battle/hud/battle_hud.h"

namespace game {
namespace {

/// Changes to the scene that the replay was started from. In the city, the HUD then opens the season, the arena
/// or the mine again with its reports, or the alliance war.
void ReturnFromReplay(int64_t pvpType) {
  const host::SCENE_TYPE scene = host::LoadingScene::GetLastSceneID();
  switch (pvpType) {
    case BattlePvpType::Match: return ReplaceScene(scene, ShowSeasonWindow{.isReplayBack = true});
    case BattlePvpType::Arena: return ReplaceScene(scene, HeroArenaBattleBack{.isReplayBack = true});
    case BattlePvpType::CorpsWar: return ReplaceScene(scene, EVENT_TYPE::e_event_type_show_corps_battle_main_window);
    case BattlePvpType::Ore: return ReplaceScene(scene, OreMainWindow{.isReplayBack = true});
    default: return ReplaceScene(scene);
  }
}

/// Pauses a replay, speeds it up and leaves it. The next one begins as this one was left.
class WindowReplayHud final : public WindowBase {
 public:
  WindowReplayHud() : WindowBase("playback_hud_ui.ani") {
    LetTouchesThrough();
    Text("back_anim/btn_label", tr("loc_back"));
    Show("id_anim", true);
    OnButton("fanhui", [this] { QuitReplayBattle(); });
    OnButton("bofang", [this] { TogglePause(); });
    OnButton("beisu", [this] { ChangeSpeed(); });
    OnEvent(host::EVENT_TYPE::e_event_game_init, [this] { BindBattle(); });
  }

 private:
  void OnClose() override { battle_ = nullptr; }

  void UpdateUI() override {
    Skin("btn_anim1", paused_ ? "pause" : "play");
    Text("btn_anim2/desc_label", fmt::format("{}x", playSpeed_));
    if (!battle_) return;
    ShowRecordLabel(*this, fmt::format("{}\n{}", battle_->initConfig.replayId, battle_->initConfig.levelName));
  }

  /// The recording ends with the retreat.
  void OnUpdate(double) override {
    if (battle_ && battle_->GetWorld().isRetreating()) battle_->GetWorld().pause(true);
  }

  void BindBattle() {
    battle_ = GetGameBattle();
    if (battle_) ApplyPlayback();
  }

  void ApplyPlayback() {
    battle_->GetWorld().pause(paused_);
    battle_->PlaySpeed(playSpeed_);
    Redraw();
  }

  void TogglePause() {
    if (!battle_) return;
    paused_ = !paused_;
    ApplyPlayback();
  }

  void ChangeSpeed() {
    constexpr int64_t highestSpeed = 4;
    if (!battle_) return;
    playSpeed_ = playSpeed_ % highestSpeed + 1;
    battle_->PlaySpeed(playSpeed_);
    Redraw();
  }

  void QuitReplayBattle() {
    GameBattle* battle = std::exchange(battle_, nullptr);
    if (!battle) return;
    battle->GetWorld().pause(true);
    ReturnFromReplay(battle->initConfig.pvpType.value_or(BattlePvpType::Match));
  }

  GameBattle* battle_ = nullptr;  // from its initialisation until the player leaves
  int64_t playSpeed_ = 1;
  bool paused_ = false;
};

}  // namespace
REGISTER_WINDOW(ReplayHud, WindowReplayHud);

}  // namespace game
