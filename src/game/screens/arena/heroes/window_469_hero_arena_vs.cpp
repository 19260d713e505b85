/*
 * Shows the player and the challenged rival face to face, with score and power, while their battle
 * loads. It reads both from records filled earlier, plays its sound on opening, and closes with
 * the loading window.
 */
#include "host/sound.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/player/data_player_profile.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

/// The two rivals, over the loading screen of their battle.
class WindowHeroArenaVS final : public WindowBase {
 public:
  WindowHeroArenaVS() : WindowBase("vs_arena_ui.ani") {
    SetCloseableMask(true);
    ClosesOn(host::EVENT_TYPE::e_event_loading_window_close);
  }

 private:
  void OnOpen() override {
    Play("", "Push");
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_arena_vs);
  }

  void UpdateUI() override {
    const HeroArenaRival& rival = gHeroArenaData.challengedRival;
    // The player's power is worked out from his attack line-up, the rival's is taken from his
    // summary.
    DrawSide(1, GetOwnSummary(), gHeroArenaData.selfInfo.score, GetLineupFight(gEmbattleData.attackList));
    DrawSide(2, *rival.player, rival.score, rival.player->power);
  }

  // The side is also the number of the nodes: 1 for the player, 2 for the rival.
  void DrawSide(int64_t side, const PlayerSummary& player, int64_t score, int64_t power) {
    UpdatePlayerHead(At("player_head", side), player);
    At("integral_label", side).Text("", tr("loc_commander_battle_score_icon", score));
    At("name_label", side).Text("", player.name);
    At("fighting_label", side).Text("", tr("loc_player_ce", power));
  }
};

}  // namespace
REGISTER_WINDOW(HeroArenaVS, WindowHeroArenaVS);

}  // namespace game
