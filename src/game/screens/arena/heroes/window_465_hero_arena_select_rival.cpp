/*
 * Offers up to three rivals from gHeroArenaData and starts the challenge of the one chosen. Fetch
 * asks the server for rivals without a callback of its own; the redraw comes through the events
 * listed in the constructor. Challenge needs an attempt and a rival in the slot, then sends the
 * request, and its answer closes this window and opens the line-up. Refresh asks for other rivals,
 * held back by a cool-down that the window keeps in nextRefresh_.
 */
#include "core/row_or_blank.h"
#include "core/scenes.h"
#include "core/timeutils.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/player/data_player_profile.h"
#include "screens/arena/heroes/arena_rank.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "tables/ct_wrestle.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t slotCount = 3;

// Slots count from 1 and the list from 0: with two rivals offered, slot 1 gives element 0 and slot
// 3 gives null. The pointer leads into gHeroArenaData, so it must not be kept beyond a change of
// the list.
const HeroArenaRival* FindRival(int64_t slot) {
  return slot <= std::ssize(gHeroArenaData.offeredRivals) ? &gHeroArenaData.offeredRivals[slot - 1] : nullptr;
}

void DrawRival(const HeroArenaRival& rival, const View& slot) {
  UpdatePlayerHead(slot.At("player_anim"), *rival.player);
  slot.Text("name_label", rival.player->name);
  slot.Text("zone_label", tr("loc_commander_battle_server2", rival.player->serverId));
  slot.Text("number_label", rival.score);
  slot.Text("fighting_label", tr("loc_player_ce", rival.player->power));
  // The points for a win come from the rival's row in ct_wrestle, not from his own record.
  slot.Text("integral_label", "+" + TextOf(RowOrBlank<ct_wrestle>(rival.rivalConfigId).attack_win_attacker_score));
}

// The labels are emptied because the slot's nodes outlive a redraw and would go on showing the
// rival who stood there before.
void DrawNoRival(const View& slot) {
  ShowNobodysHead(slot.At("player_anim"));
  for (const char* label : {"name_label", "zone_label", "number_label", "fighting_label", "integral_label"})
    slot.Text(label, "");
}

/// Three rivals to choose from, the strongest first.
class WindowHeroArenaSelectRival final : public WindowBase {
 public:
  WindowHeroArenaSelectRival() : WindowBase("select_rival_arena_ui.ani") {
    PlaceAtEdges(*this, {"left_top"});
    Text("title_label", tr("loc_commander_battle_choose_op"));
    Text("back_anim/btn_label", tr("loc_commander_battle_end"));
    Text("info_label", tr("loc_commander_battle_me"));
    Text("change_anim/btn_label", tr("loc_findnew"));
    ClosesOn("fanhui");
    OnButton("shuaxin", [this] { Refresh(); });
    // The handler keeps the slot number and not the rival, so after a refresh it challenges
    // whoever stands in the slot at the press.
    for (int64_t slot = 1; slot <= slotCount; ++slot)
      Row(At("res_anim", slot).At("challenge_anim"), *this).OnButton("tiaozhan", [this, slot] { Challenge(slot); });
    RedrawOn({EVENT_TYPE::e_event_type_hero_arena_formation_change,
              EVENT_TYPE::e_event_type_hero_arena_free_challenge_times_update,
              EVENT_TYPE::e_event_type_hero_arena_red_point_update, EVENT_TYPE::e_event_type_items_updated,
              heroArenaFetched, heroArenaRivalsOffered});
  }

 private:
  void OnOpen() override {
    // Zero lies before any server time, so the first refresh after each opening is allowed at
    // once.
    nextRefresh_ = {};
    Play("", "Push");
  }

  void Fetch() override { RequestHeroArenaRefreshRival(); }  // the server may have drawn others since

  void UpdateUI() override {
    const std::string challenge =
        gHeroArenaData.challengeFree > 0 ? tr("loc_button_challenge") : GetTicketChallengeText();
    for (int64_t number = 1; number <= slotCount; ++number) {
      const View slot = At("res_anim", number);
      const HeroArenaRival* rival = FindRival(number);
      rival ? DrawRival(*rival, slot) : DrawNoRival(slot);
      slot.Text("challenge_anim/btn_label", challenge);
    }
    const PlayerSummary own = GetOwnSummary();
    UpdatePlayerHead(At("player_anim"), own);
    Text("own_name_label", own.name);
    // The power shown is that of the attack line-up, which is what the player would fight with
    // here.
    Text("own_fighting_label", tr("loc_player_ce", GetLineupFight(gEmbattleData.attackList)));
    Text("own_number_label", gHeroArenaData.selfInfo.score);
  }

  void Challenge(int64_t slot) {
    // Attempts are checked before the slot, so without one even an empty slot leads to the window
    // for buying them.
    if (!HasHeroArenaAttempt()) return OpenBuyChallengeWindow();
    const HeroArenaRival* rival = FindRival(slot);
    if (!rival) return;
    // The attempt is spent, so the line-up opens also for a player who has gone back meanwhile.
    RequestHeroArenaChallengeRival(*rival, GoesOnInScene([close = WhileOpen([this] { GoBack(); })] {
      // Going back comes first, while this window is still the one to leave; the line-up opens
      // after it.
      close();
      OpenWindow(WindowId::HeroArenaBattleReady);
    }));
  }

  void Refresh() {
    // With a cool-down of 5 s, an answer at 100 s sets nextRefresh_ to 105 s: a press at 104 s
    // only warns, one at 105 s asks again.
    if (timeutils::ServerTime() < nextRefresh_) return Warn("loc_commander_battle_change_too_more_tips");
    RequestHeroArenaRefreshRival(WhileOpen([this] { BeginCoolDown(); }));
  }

  // Runs on the answer and not on the press, so a request that brings no answer starts no
  // cool-down.
  void BeginCoolDown() {
    nextRefresh_ = timeutils::ServerTime() + GetHeroArenaRefreshCoolDown();
    Play("", "cut");
  }

  milliseconds nextRefresh_{};  // of server time
};

}  // namespace
REGISTER_WINDOW(HeroArenaSelectRival, WindowHeroArenaSelectRival);

}  // namespace game
