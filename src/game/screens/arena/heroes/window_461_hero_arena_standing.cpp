/*
 * Shows the player's own standing and his server's, and leads to the arena's popups and to a
 * challenge. UpdateUI rewrites the column from the arena's and the lineups' records whenever one
 * of the events named in the constructor arrives. Taps go to Open, Explain or Challenge. The
 * reports and the rivals are requested first, and their windows open in the reply's callback.
 */
#include "core/window_201_confirm_dialog.h"
#include "host/globle_func.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/player/data_player_profile.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/arena/heroes/window_461_hero_arena.h"
#include "screens/arena/heroes/window_466_hero_arena_report.h"
#include "screens/arena/season/season_openers.h"
#include "shared/players/player_icons.h"
#include "shared/tips/tips.h"
#include "ui/controls/countdown.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

/// The ids of the buttons "anniu".
enum MenuButton : int64_t { RankRewards = 1, Reports, Defence, ServerRanking };

// Reached both from the menu and from the dialog that Challenge shows when no defence is set.
void OpenDefenceLineup() { OpenEmbattleWindow({.curSelectTab = EmbattleTab::ArenaDefense}); }

std::string GetPlaceText(const char* key, int64_t place) {
  // A place of 0 means unranked and gives the text for no rank instead of a number.
  return tr(key) + (place > 0 ? TextOf(place) : tr("loc_commander_battle_no_rank"));
}

std::string GetChallengeText() {
  const int64_t left = gHeroArenaData.challengeFree;
  // Free attempts are named first: with 2 left, the text gives 2 and the limit. Only at 0 does it
  // turn to the tickets.
  return left > 0 ? tr("loc_commander_battle_free_times", left, GetFreeArenaAttemptLimit()) : GetTicketChallengeText();
}

/// The right column: where the player and his server stand, the way to the popups, and the challenge.
class ArenaOwnStanding final : public Screen {
 public:
  explicit ArenaOwnStanding(WindowBase& window) : Screen(window) {
    // The enum's values are also the numbers in the node names: Defence is 3 and labels
    // "btn_arena_anim3". Reordering the enum would move labels and actions to other buttons.
    MenuNode(RankRewards).Text("btn_label", tr("loc_commander_battle_reward"));
    MenuNode(Reports).Text("btn_label", tr("loc_seasons_battle_log"));
    MenuNode(Defence).Text("btn_label", tr("loc_commander_battle_def_setting"));
    MenuNode(ServerRanking).Text("btn_label", tr("loc_commander_battle_server_rank_button"));
    OnButton("anniu", {.count = 4, .node = "btn_arena_anim"}, [this](const Button& button) { Open(button.id); });
    OnButton("jifen", {.count = 2, .node = "integral_anim"}, [this](const Button& score) { Explain(score.id); });
    OnButton("tiaozhan", [this] { Challenge(); });
    // Goes the same way as the Reports button, so the list is requested again and the tab chosen
    // anew.
    OnEvent(EVENT_TYPE::e_event_type_replay_finish_openlog, [this] { OpenReports(); });
    // Each event touches something that UpdateUI reads: the lineup's power, the free attempts, the
    // badge of the reports, and the tickets, which are an item.
    RedrawOn({EVENT_TYPE::e_event_type_hero_arena_formation_change,
              EVENT_TYPE::e_event_type_hero_arena_free_challenge_times_update,
              EVENT_TYPE::e_event_type_hero_arena_red_point_update, EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  View MenuNode(MenuButton button) const { return At("btn_arena_anim", button); }

  void UpdateUI() override {
    const HeroArenaStore& arena = gHeroArenaData;
    const HeroArenaSelfInfo& self = arena.selfInfo;
    const PlayerSummary own = GetOwnSummary();
    UpdatePlayerHead(At("player_anim"), own);
    Text("player_name_label", own.name);
    Text("player_zone_label", tr("loc_commander_battle_server1", self.player->serverId));
    // This is the strength of the attack lineup, not the power in the player's summary.
    Text("player_fighting_label", tr("loc_player_ce", FormatThousand(GetLineupFight(gEmbattleData.attackList))));
    Text("ranking_own_label", GetPlaceText("loc_commander_battle_person_rank", self.selfRank));
    Text("integral_anim1/integral_label", FormatThousand(self.score));
    Text("ranking_zone_label", GetPlaceText("loc_commander_battle_server_rank", self.serverRank));
    Text("integral_anim2/integral_label", FormatThousand(self.serverScore));

    DrawBadge(MenuNode(Reports), arena.notReadDefendReport);
    MenuNode(ServerRanking).Show("", !IsHeroArenaOfOneServer());
    Text("challenge_anim/btn_label", GetChallengeText());
    // Counts down to the same end at which the main window fetches the next period.
    ShowTimeLeft(*this, At("time_label"), {.end = arena.groupInfo.endAt, .key = "loc_commander_battle_countdown"});
  }

  void Open(int64_t button) {
    switch (button) {
      case RankRewards: return OpenWindow(WindowId::HeroArenaReward);
      case Reports: return OpenReports();
      case Defence: return OpenDefenceLineup();
      case ServerRanking: return OpenWindow(WindowId::HeroArenaAreaRank);
    }
  }

  void OpenReports() {
    RequestHeroArenaReportList(WhileOpen([] {
      // Read in the callback, so the choice rests on the count after the reply. Unread defences
      // open that tab first, and otherwise the attacks come up.
      const bool hasUnread = gHeroArenaData.notReadDefendReport > 0;
      OpenWindow(HeroArenaReportParams{.reportType = hasUnread ? PvpReportTab::Defences : PvpReportTab::Attacks});
    }));
  }

  void Explain(int64_t score) const {
    const char* key = score == 1 ? "loc_commander_battle_person_score" : "loc_commander_battle_server_score";
    ShowDescTips(At("integral_anim", score), {.desc = tr(key), .bgWidth = 208});
  }

  void Challenge() {
    // The order of the checks decides what the player sees: a missing defence comes before a
    // missing attempt, and rivals are requested only when both are there. Neither the dialog nor
    // the purchase goes on to the challenge by itself, so the player has to tap again.
    if (gEmbattleData.defendList.empty()) {
      return OpenWindow(ConfirmDialogParams{
          .content = tr("loc_commander_battle_no_def"), .onOK = OpenDefenceLineup, .title = tr("loc_title_tips")});
    }
    if (!HasHeroArenaAttempt()) return OpenBuyChallengeWindow();
    RequestHeroArenaRefreshRival(WhileOpen([] { OpenWindow(WindowId::HeroArenaSelectRival); }));
  }
};

}  // namespace

std::shared_ptr<Screen> MakeArenaOwnStanding(WindowBase& window) { return std::make_shared<ArenaOwnStanding>(window); }

}  // namespace game
