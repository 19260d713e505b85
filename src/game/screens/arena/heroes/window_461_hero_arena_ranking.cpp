/*
 * Draws the ranking of the player's group. UpdateUI numbers the rows in the order of the record
 * and splits them between the podium and the list. Both are drawn with the help of DrawPlayer, and
 * a tap on either leads to ShowChoices. The podium's entries are kept in a member because its
 * buttons are set up once, in the constructor, and look the player up when tapped.
 */
#include "core/own_player.h"
#include "host/globle_func.h"
#include "records/arena/data_hero_arena.h"
#include "records/player/data_visit.h"
#include "records/social/data_chat.h"
#include "screens/arena/heroes/arena_rank.h"
#include "screens/arena/heroes/window_461_hero_arena.h"
#include "shared/players/profile_openers.h"
#include "shared/players/window_707_corps_info.h"
#include "shared/rankings/rank_row.h"
#include "shared/tips/choice_bubble.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t podiumPlaces = 3;

struct RankedPlayer : HeroArenaPlayerRow {
  int64_t place = 0;
  bool IsOwn() const { return IsOwnPlayer(player->playerId); }
  std::string PowerText() const { return tr("loc_player_ce", host::GlobleFunc::FormatThousand(player->power)); }
};

void ShowChoices(const RankedPlayer& entry, const View& head) {
  // There is nothing to offer for the player's own entry.
  if (entry.IsOwn()) return;
  const PlayerSummary& player = *entry.player;
  // The choices run after this function has returned, so they capture copies and not the reference
  // `player`.
  const int64_t id = player.playerId;
  std::vector<BubbleChoice> choices = {
      {tr("loc_1v1_chat"), [entry] { PrivateChatTarget(*entry.player, *entry.alliance); }, "green_xc1"},
      {tr("loc_chat_more_info"), [id] { OpenOtherPlayerInfoWindow(id); }},
      {tr("loc_chat_visit"), [id] { RequestVisitOtherCity(id, WindowId::HeroArena); }}};
  // Players without an alliance get three choices, the others a fourth.
  if (player.alliId > 0)
    choices.push_back({tr("loc_guild_check_guild"), [alliId = player.alliId] { OpenAllianceInfo(alliId); }});
  // Asked for at the tap and not when the row is drawn, so the bubble appears where the head is
  // after scrolling.
  const Offset point = head.OnScreen();
  ShowChoiceBubble({.anchor = {point.x + 20, point.y}, .margins = 14, .staysWhenTouched = true}, choices);
}

void DrawPlayer(const RankedPlayer& entry, const View& view) {
  UpdatePlayerHead(view.At("player_anim"), *entry.player);
  view.Text("name_label", entry.player->name);
  view.Text("zone_label", tr("loc_commander_battle_server2", entry.player->serverId));
}

void DrawListed(const RankedPlayer& entry, const Row& row) {
  row.Hold("", "Animation", 0);
  row.Skin("", entry.IsOwn() ? "own" : "other");
  DrawPlayer(entry, row);
  row.Text("rank_label", entry.place);
  row.Text("fight_label", entry.PowerText());
  row.Text("integral_label", entry.score);
  row.OnButton("info", [entry, head = View(row.At("player_anim"))] { ShowChoices(entry, head); });
}

void DrawOnPodium(const RankedPlayer& entry, const View& step) {
  step.Skin("", GetMedalSkin(entry.place));
  DrawPlayer(entry, step);
  // Must follow DrawPlayer, which writes the plain name into the same label.
  if (entry.IsOwn()) step.Text("name_label", TextOf(entry.player->name) + " " + tr("loc_commander_battle_me_2"));
  step.Text("integral_label", tr("loc_commander_battle_score_icon", entry.score));
  // The label's node carries the place in its name: the second step has "fighting_label2".
  step.At("fighting_label", entry.place).Text("", entry.PowerText());
}

void DrawEmptyStep(int64_t place, const View& step) {
  step.Skin("", fmt::format("{}_empty", GetMedalSkin(place)));
  step.Text("empty", tr("loc_commander_battle_nobody"));
  ShowNobodysHead(step.At("player_anim"));
}

/// The middle column: the first three of the group on a podium, and the others in a list.
class ArenaRanking final : public Screen {
 public:
  explicit ArenaRanking(WindowBase& window) : Screen(window) {
    Text("empty_label", tr("loc_commander_battle_nobody"));
    Text("challenge_label", tr("loc_commander_battle_ranking_tips"));
    OnButton("paiming", {.count = podiumPlaces, .node = "ranking_"}, [this](const Button& step) {
      // Ids count from 1. With two players in the group, a tap on the third step has id 3, finds
      // no entry and does nothing.
      if (step.id <= std::ssize(podium_)) ShowChoices(podium_[step.id - 1], At("ranking_", step.id).At("player_anim"));
    });
  }

 private:
  void UpdateUI() override {
    std::vector<RankedPlayer> others;
    podium_.clear();
    int64_t count = 0;
    for (const HeroArenaPlayerRow& row : gHeroArenaData.groupInfo.rank) {
      const RankedPlayer entry{row, ++count};
      (entry.place <= podiumPlaces ? podium_ : others).push_back(entry);
    }

    // Read before the next line moves the entries out of `others`.
    Skin("", others.empty() ? "empty" : "ordinary");
    list_.Show(std::move(others));
    list_.ScrollToTop();
    for (int64_t place = 1; place <= podiumPlaces; ++place) {
      const View step = At("ranking_", place);
      // `count` is now the number of all players, and the podium holds the first three at most.
      // With two players, steps 1 and 2 draw entries 0 and 1, and step 3 is drawn empty.
      place <= count ? DrawOnPodium(podium_[place - 1], step) : DrawEmptyStep(place, step);
    }
  }

  std::vector<RankedPlayer> podium_;  // as it is shown: the record may be fetched anew meanwhile
  List<RankedPlayer> list_{
      *this, "slider", {.row = "ranking_integral_other_arena_ui.ani", .rowHeight = 46}, DrawListed};
};

}  // namespace

std::shared_ptr<Screen> MakeArenaRanking(WindowBase& window) { return std::make_shared<ArenaRanking>(window); }

}  // namespace game
