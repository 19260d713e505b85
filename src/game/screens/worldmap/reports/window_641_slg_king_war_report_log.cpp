/*
 * Builds the page that tells a battle as text: a title, a table of losses for each side, then the
 * rounds. The constructor resolves troop ids to names and sides once, and the rows and sentences
 * that name a troop look it up through FighterOf. UpdateUI rebuilds the whole list; the button of
 * a round changes the set of open rounds and asks for a redraw, which then adds or drops its
 * blows. That set and the report details belong to the caller and must outlive the page.
 */
#include <cmath>
#include <utility>
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "shared/worldmap/window_641_slg_king_war_report.h"
#include "ui/lists/mixed_list.h"
#include "ui/placed.h"
#include "ui/window.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

constexpr const char* rowLayout = "event_building_fortrees_popup_muster_details_log.ani";
constexpr const char* textLabel = "log_desc_label";

/// A troop as the log names it. What the file lacks of it is empty.
struct Fighter {
  PlayerText alliance;
  PlayerText player;
  std::string commander;
  bool isOwn = false;  // on the player's side
};

/// By troop id.
std::map<int64_t, Fighter> NameFighters(const ZULMapPvpProfile& profile, bool hasPlayerAttacked) {
  std::map<int64_t, Fighter> fighters;
  for (const ZULMapPvpTroop& troop : profile.troop) {
    Fighter& fighter = fighters[troop.troopId];
    fighter.isOwn = troop.atkSide == hasPlayerAttacked;
    if (!troop.hero.empty()) fighter.commander = Local::GetCommanderName(troop.hero.front().modelId);
    const auto player = std::ranges::find(profile.player, troop.playerId, &ZULMapPvpPlayer::playerId);
    // A troop whose player is not in the profile keeps its side and commander, and one whose
    // alliance is missing keeps the player's name as well, so the log still tells what is known.
    if (player == profile.player.end()) continue;
    fighter.player = player->name;
    const auto alliance = std::ranges::find(profile.alliance, player->alliId, &ZULMapPvpAlliance::alliId);
    if (alliance != profile.alliance.end()) fighter.alliance = alliance->name;
  }
  return fighters;
}

/// All rows have one layout, and an animation for each kind.
MixedRow LogRow(const char* animation, double height, std::vector<std::pair<const char*, std::string>> labels = {}) {
  return {rowLayout, height, [animation, labels = std::move(labels)](const Row& row) {
            row.Play("", animation);
            for (const auto& [label, text] : labels) row.Text(label, text);
          }};
}

// 900 before and 40 lost reads "900(-40)".
std::string FormatLoss(int64_t before, int64_t lost) {
  return fmt::format("{}(-{})", FormatThousand(before), FormatThousand(lost));
}

/// What each side has lost, and then the rounds. A round tells its blows only once the player has unfolded it.
class LogPage final : public Screen {
 public:
  LogPage(WindowBase& window, const SLGKingWarReportParams& battle, std::set<int64_t>& openRounds)
      : Screen(window),
        details_(battle.reportDetails),
        fighters_(NameFighters(*details_.profile, battle.report.selfAtkSide)),
        openRounds_(openRounds) {
    // The ruler plays the same animation as the text rows, so that a text measured in its label
    // has the size it will have in theirs.
    ruler_.Show("", false);
    ruler_.Play("", "log2");
  }

 private:
  using Rows = std::vector<MixedRow>;

  // An unknown id gives an empty fighter with isOwn false, so such a troop in a round is drawn and
  // worded as one of the other side.
  Fighter FighterOf(int64_t troopId) const {
    const Fighter* fighter = FindOrNull(fighters_, troopId);
    return fighter ? *fighter : Fighter();
  }

  void UpdateUI() override {
    Rows rows = {LogRow("log1", 17, {{"log_name_label1", tr("loc_activity_slg_king_war_battle_log_title")}})};
    AddSide(rows, /*isOwn=*/true);
    AddSide(rows, /*isOwn=*/false);
    for (const ZULMapPvpRound& round : details_.round) AddRound(rows, round);
    Skin("", "log");
    Show("slider_log", true);
    list_.Show(std::move(rows));
  }

  void AddSide(Rows& rows, bool isOwn) const {
    const char* name =
        isOwn ? "loc_activity_slg_king_war_battle_log_alias" : "loc_activity_slg_king_war_battle_log_enemy";
    rows.push_back(LogRow(isOwn ? "log3a" : "log3b", 19,
                          {{"army_name_label1", tr(name)},
                           {"army_hp_label1", tr("loc_hp_no_pic")},
                           {"army_minor_wound1", tr("loc_slg_monster_report_3")},
                           {"army_serious_wound1", tr("loc_slg_monster_report_4")},
                           {"army_residue_label1", tr("loc_slg_monster_report_5")}}));
    for (const ZULMapPvpTroop& troop : details_.profile->troop) {
      const Fighter fighter = FighterOf(troop.troopId);
      if (fighter.isOwn != isOwn) continue;
      // What remains is the initial hp less lostHp; hurtHp is shown but not subtracted, so 900
      // with 100 hurt and 300 lost leaves 600.
      rows.push_back(LogRow("log3c", 22,
                            {{"army_name_label2", TextOf(fighter.player)},
                             {"army_hp_label2", FormatThousand(troop.initHp)},
                             {"army_minor_wound2", FormatThousand(troop.hurtHp)},
                             {"army_serious_wound2", FormatThousand(troop.lostHp)},
                             {"army_residue_label2", FormatThousand(troop.initHp - troop.lostHp)}}));
    }
    rows.push_back(LogRow("log3d", 12));
  }

  void AddRound(Rows& rows, const ZULMapPvpRound& round) {
    rows.push_back(RoundHeading(round.tick));
    for (const ZULMapPvpRoundTroop& troop : round.troop) {
      const Fighter fighter = FighterOf(troop.troopId);
      rows.push_back(LogRow(fighter.isOwn ? "log4b" : "log4c", 22,
                            {{"name_label2", TextOf(fighter.player)},
                             {"army_label2", fighter.commander},
                             {"hp_label2", FormatLoss(troop.initHp, troop.lostHp)},
                             {"shield_label2", FormatLoss(troop.initDef, troop.lostDef)}}));
    }
    rows.push_back(LogRow("log4d", 12));
    // A folded round ends after its table of troops. An unfolded one adds a row for each blow and
    // one for each of its hits, so a blow with two targets takes three rows.
    if (!openRounds_.contains(round.tick)) return;
    for (const ZULMapPvpEvent& blow : round.event) {
      rows.push_back(TextRow(DescribeBlow(blow)));
      for (const ZULMapPvpEventTarget& hit : blow.target) rows.push_back(TextRow(DescribeHit(hit)));
    }
  }

  MixedRow RoundHeading(int64_t tick) {
    MixedRow heading = LogRow("log4a", 19,
                              {{"name_label1", tr("loc_activity_slg_king_war_battle_log_round", FormatThousand(tick))},
                               {"army_label1", tr("loc_slg_monster_report_2")},
                               {"hp_label1", tr("loc_slg_hp")},
                               {"shield_label1", tr("loc_slg_sheild")}});
    // Wraps the drawing of the labels instead of dropping it: the old function is copied into the
    // capture before the new one is assigned.
    heading.draw = [this, tick, drawTexts = heading.draw](const Row& row) {
      drawTexts(row);
      row.OnButton("chakan", [this, tick] {
        // erase returns 0 when the round was folded, and only then is it inserted, so each press
        // flips the state.
        if (!openRounds_.erase(tick)) openRounds_.insert(tick);
        Redraw();
      });
    };
    return heading;
  }

  // A row needs its height when it is built, so the text is first written into the hidden ruler
  // and measured there. A height of 31.6 plus the margin of 10 is rounded down to 41.
  MixedRow TextRow(const std::string& text) const {
    constexpr double margin = 10;
    ruler_.Text(textLabel, text);
    return LogRow("log2", std::floor(ruler_.TextSize(textLabel).height + margin), {{textLabel, text}});
  }

  // A strike back names only the one who strikes. Any other blow also names its first target;
  // further ones appear only in the hits below it, and a blow without targets leaves those names
  // empty.
  std::string DescribeBlow(const ZULMapPvpEvent& blow) const {
    const Fighter by = FighterOf(blow.atkTroopId);
    if (blow.strike) {
      return tr(by.isOwn ? "loc_activity_slg_king_war_battle_log_blue_fightback"
                         : "loc_activity_slg_king_war_battle_log_red_fightback",
                by.alliance, by.player, by.commander);
    }
    const Fighter at = blow.target.empty() ? Fighter() : FighterOf(blow.target.front().defTroopId);
    return tr(
        by.isOwn ? "loc_activity_slg_king_war_battle_log_blue_atk" : "loc_activity_slg_king_war_battle_log_red_atk",
        by.alliance, by.player, by.commander, at.alliance, at.player, at.commander);
  }

  std::string DescribeHit(const ZULMapPvpEventTarget& hit) const {
    const Fighter at = FighterOf(hit.defTroopId);
    // The losses are shown without their sign, so -120 and 120 both read 120.
    return tr(
        at.isOwn ? "loc_activity_slg_king_war_battle_log_blue_dmg" : "loc_activity_slg_king_war_battle_log_red_dmg",
        at.alliance, at.player, at.commander, FormatThousand(std::abs(hit.hpLost)),
        FormatThousand(std::abs(hit.defLost)));
  }

  // Has to stand before fighters_, whose initializer reads the profile through it: members are
  // built in the order of declaration.
  const ZULMapPvpReportDetail& details_;
  const std::map<int64_t, Fighter> fighters_;
  std::set<int64_t>& openRounds_;
  const Placed ruler_{*this, rowLayout};  // hidden; it tells how high a text is
  MixedList list_{*this, "slider_log"};
};

}  // namespace

std::shared_ptr<Screen> MakeSLGBattleLogPage(WindowBase& window, const SLGKingWarReportParams& battle,
                                             std::set<int64_t>& openRounds) {
  return std::make_shared<LogPage>(window, battle, openRounds);
}

}  // namespace game
