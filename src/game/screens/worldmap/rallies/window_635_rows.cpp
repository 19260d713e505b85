/*
 * Draws one row of the war intelligence from one entry: a boss with the rallies against it, a
 * rally, or a single march. ShowSLGMilitaryRow picks the kind, and DrawBoss, DrawRally or
 * DrawMarch then sets the skin, heads, texts, buttons and gauge. A gauge follows a Clock, a
 * function that returns the text and the filled share whenever it is called; RunGauge calls it at
 * once and then every second. Buttons and clocks are used after the drawing is over, so they hold
 * copies of marches, ids and tiles instead of pointers into the entry.
 */
#include "screens/worldmap/rallies/window_635_rows.h"
#include <cmath>
#include <utility>
#include "core/enums.h"
#include "core/own_player.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/window_631_slg_march_speed.h"
#include "screens/worldmap/rallies/slg_members.h"
#include "screens/worldmap/rallies/window_636_slg_military_details.h"
#include "screens/worldmap/view/slg_march_route.h"
#include "shared/players/player_icons.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_slg_monster_assemble.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr std::string_view content = "res_anim";  // all that a row shows; its buttons may lie beside it

bool GoesToOwnCity(const SLGMarchRecord& march) { return IsOwnPlayer(march.city->pid); }

// Countdowns

struct Gauge {
  const char* label;
  const char* yellowBar;
  const char* redBar;
  // The width of the yellow bar at a share of 1. A share of 0.5 makes the bar of a rally 145 wide
  // and that of a march 197.
  double width;
};
constexpr Gauge rallyGauge{"initiate_time_label", "initiate_bar_yellow", "initiate_bar_red", 290};
constexpr Gauge marchGauge{"join_time_label", "join_bar_yellow", "join_bar_red", 394};

struct Reading {
  std::string text;
  double share = 0;  // of the bar, from 0 to 1
};
using Clock = std::function<Reading()>;

// The bar stays empty, as the share keeps its default of 0.
Clock Stopped(std::string text) {
  return [text = std::move(text)] { return Reading{text}; };
}

/// `key` is of a text that takes the time left.
Clock Waiting(const TimingRecord& timing, const char* key) {
  return [timing, key] {
    const seconds left = timeutils::GetTimeLeft(timeutils::GetEndTime(timing));
    // With a duration of 100 seconds and 25 left, 75 have passed and the share is 0.75. If more is
    // left than the whole duration, the time waited is held at zero. Counting in double keeps the
    // division below from dropping the fraction.
    const std::chrono::duration<double> waited = std::max(timing.duration - left, 0s);
    // A duration of zero cannot be divided by, so its bar counts as full.
    return Reading{tr(key, timeutils::FormatTimePeriod(left)), timing.duration > 0s ? waited / timing.duration : 1};
  };
}

Clock Walking(const SLGMarchRecord& march) {
  // The progress lives in the function itself and carries over from one reading to the next, hence
  // mutable. The march is a copy, so the clock can go on after the entry has been replaced.
  return [march, progress = SLGMarchProgress()]() mutable {
    const seconds left = timeutils::GetTimeLeft(timeutils::GetEndTime(*march.walking->timing));
    return Reading{timeutils::FormatTimePeriod(left), progress.Advance(march)};
  };
}

/// Lets the gauge follow this clock, and no longer that of the entry which the row showed before.
void RunGauge(Screen& screen, const View& line, const Gauge& gauge, Clock clock) {
  constexpr double barHeight = 13;
  line.Show(gauge.yellowBar, true);
  line.Show(gauge.redBar, false);
  line.Height(gauge.yellowBar, barHeight);
  std::function<bool(const View&)> draw = [gauge, clock = std::move(clock)](const View& node) {
    const Reading reading = clock();
    node.Text(gauge.label, reading.text);
    node.Width(gauge.yellowBar, std::floor(reading.share * gauge.width));
    return true;
  };
  // Drawn at once, or the row would show the text of its former entry until the first tick. The
  // same function is then handed on, together with the progress that its clock has stored.
  draw(line);
  screen.EverySecond(line, std::move(draw));
}

Clock ClockOfRally(const SLGMarchRecord& rally) {
  // The time of assembling comes before that of the way. A rally that neither assembles nor walks
  // shows a time of zero over an empty bar.
  if (rally.assembling) return Waiting(*rally.assembling->timing, "loc_slg_march_tips_2");
  return rally.walking ? Walking(rally) : Stopped(timeutils::FormatTimePeriod(0s));
}

// Ways to the map

/// The alliance's window may have led here, and would cover the map.
void CloseWithAlliance(WindowBase& window) {
  CloseWindow(WindowId::CorpsMain);
  window.GoBack();
}

void OfferWayTo(WindowBase& window, const Row& row, MapTile tile) {
  row.OnButton("zuobiao", [&window, tile] {
    MoveSLGCameraToTile({.tile = tile});
    CloseWithAlliance(window);
  });
}

void SpeedUp(WindowBase& window, const SLGMarchRecord& march) {
  // The march is captured by value, since the callback may run when the row and its entry are
  // gone.
  RunOnSLGMap([march] {
    PushEvent(SlgSelectMarch{.marchId = march.id});
    OpenWindow(SLGMarchSpeedParams{.selectMarch = march});
  });
  CloseWithAlliance(window);
}

// Rallies

/// Null leaves the picture out.
void DrawMonster(const View& line, const ct_slg_monster_assemble* monster) {
  line.Show("initiate_res_anim/npc_icon", monster != nullptr);
  // The level is blanked too, or a row that showed a monster before would keep the old one.
  line.Text("initiate_res_anim/lv_label", monster ? tr("loc_hero_level", monster->level) : "");
  if (monster) line.Picture("initiate_res_anim/npc_icon", monster->ui_model);
}

void DrawHeads(const View& line, const std::vector<const SLGMarchRecord*>& members, const SLGPlayerMap& players) {
  // All six places are drawn each time, those without a member as vacant, and members past the
  // sixth are left out. Places count from 0 and nodes from 1, so members[0] goes to the first
  // node.
  for (size_t place = 0; place < slgRallyPlaces; ++place) {
    const View head = line.At("initiate_player", static_cast<int64_t>(place) + 1);
    if (place < members.size())
      UpdatePlayerHeadAndFrame(head, GetNamedPlayer(players, members[place]->senderId));
    else
      ShowVacantHead(head);
  }
}

void DrawAction(const Row& row, const char* key, Action run) {
  const View line = row.At(content);
  // An empty action hides the button, and nothing is bound to it.
  line.Show("initiate_btn_anim", run != nullptr);
  line.Text("initiate_btn_anim/btn_label", tr(key));
  if (run) row.OnButton("initiate", std::move(run));
}

void DrawBoss(WindowBase& window, const Row& row, const SLGBossMilitaryEntry& boss) {
  const View line = row.At(content);
  const ct_slg_monster_assemble* monster = GetAssembleMonsterById(boss.cfgId);
  std::vector<const SLGMarchRecord*> rallies;
  // These pointers into the entry are used only while this call lasts; they give DrawHeads the
  // same kind of list as ListRallyMembers does for a rally.
  for (const SLGMarchRecord& march : boss.rally) rallies.push_back(&march);

  line.Skin("", "boss");
  DrawMonster(line, monster);
  line.Text("initiate_name", monster ? tr(monster->name, monster->level) : "");
  line.Text("initiate_res_coordinate", GetSLGTileText(*boss.point));
  DrawHeads(line, rallies, boss.player);
  DrawAction(row, "loc_slg_map_intro_label_3", [&window, tile = *boss.point] {
    MoveSLGCameraToTile({.tile = tile});
    window.GoBack();
  });
  RunGauge(window, line, rallyGauge, Waiting(*boss.timing, "loc_badarmy_time_left"));
}

void DrawRallyTarget(const View& line, const SLGMilitaryEntry& rally) {
  const SLGMarchRecord& march = *rally.march;
  // The tile stays for a monster. For a rally against a player, the name of the city's owner may
  // replace it below.
  line.Text("initiate_res_coordinate", GetSLGTileText(TargetOf(march)));
  if (rally.target != "pid") {
    const auto& monster = rally.target == SLGObjectType::placementBoss ? rally.placementBoss : rally.assembleMonster;
    line.Skin("", "initiate");
    return DrawMonster(line, GetAssembleMonsterById(monster->cfgId));
  }
  line.Skin("", GoesToOwnCity(march) ? "city2" : "city1");
  if (march.city) line.Text("initiate_res_coordinate", GetSLGNameWithServer(rally.player.find(march.city->pid)));
}

void DrawRally(WindowBase& window, const Row& row, const SLGMilitaryEntry& rally) {
  const View line = row.At(content);
  const SLGMarchRecord& march = *rally.march;
  std::vector<const SLGMarchRecord*> members = ListRallyMembers(rally);
  // Cut before the sum, so the power shown is that of the marches whose heads are shown: with
  // members of 300 and 200 it is 500.
  members.resize(std::min(members.size(), slgRallyPlaces));
  int64_t power = 0;
  // The player cannot join a rally against his own city, nor one in which a march of his is found
  // below.
  bool canJoin = !GoesToOwnCity(march);
  for (const SLGMarchRecord* member : members) {
    power += member->power;
    if (IsOwnMarch(*member)) canJoin = false;
  }

  DrawRallyTarget(line, rally);
  line.Text("initiate_name", GetSLGNameWithServer(rally.player.find(march.senderId)));
  line.Text("initiate_fighting", slgPowerIcon + TextOf(power));
  DrawHeads(line, members, rally.player);
  const Action join = [&window, march] {
    JoinSLGRally(march);
    window.GoBack();
  };
  DrawAction(row, "loc_guild_join_button", canJoin ? join : Action());
  RunGauge(window, line, rallyGauge, ClockOfRally(march));
}

// Single marches

/// `end` is 1 for the sender and 2 for whom he marches to.
void DrawEnd(const View& line, int64_t end, const PlayerSummary* player, int64_t power, const MapTile& tile) {
  // Without a player an empty summary is drawn, which replaces the head that the row showed
  // before.
  UpdatePlayerHeadAndFrame(line.At("join_player", end).At("player_head_anim"), player ? *player : PlayerSummary());
  line.At("join_name", end).Text("", GetSLGNameWithServer(player));
  line.At("join_fighting", end).Text("", TextOf(power) + slgPowerIcon);
  line.At("join_coordinate", end).Text("", GetSLGTileText(tile));
}

void DrawPurpose(const View& line, const SLGMarchRecord& march) {
  const auto draw = [&](std::string_view skin, std::string_view text) {
    line.Skin("", skin);
    line.Text("join_label", text);
  };
  // ShowSLGMilitaryRow lets only join, reinforce and attack through to here, so whatever passes
  // these two lines is an attack.
  if (march.action == SLGAtkType::join) return draw("join", tr("loc_guild_join_button"));
  if (march.action == SLGAtkType::reinforce) return draw("join2", "增援");
  draw(GoesToOwnCity(march) ? "attack2" : "attack1", tr("loc_slg_energy_desc_2"));
}

void DrawMarch(WindowBase& window, const Row& row, const SLGMilitaryEntry& entry) {
  const View line = row.At(content);
  const SLGMarchRecord& march = *entry.march;
  const PlayerSummary* target = entry.player.find(entry.pid.value_or(0));
  DrawPurpose(line, march);
  DrawEnd(line, 1, entry.player.find(march.senderId), march.power, StartOf(march));
  // When the target is not among the entry's players, this end gets an empty summary and a power
  // of 0, but still its tile.
  DrawEnd(line, 2, target, target ? target->power : 0, TargetOf(march));
  line.Show("join_btn_anim", IsOwnMarch(march));
  line.Text("join_btn_anim/btn_label", tr("loc_speedup_title"));
  if (IsOwnMarch(march)) row.OnButton("jiasu", [&window, march] { SpeedUp(window, march); });
  RunGauge(window, line, marchGauge, march.walking ? Walking(march) : Stopped(""));
}

}  // namespace

void ShowSLGMilitaryRow(WindowBase& window, const Row& row, const SLGMilitaryRow& entry) {
  using namespace SLGAtkType;
  // Undoes the hiding further down, as the row may have been used for an entry that is not shown.
  row.Show(content, true);
  if (const auto* boss = std::get_if<SLGBossMilitaryEntry>(&entry)) {
    OfferWayTo(window, row, *boss->point);
    return DrawBoss(window, row, *boss);
  }

  const auto& military = std::get<SLGMilitaryEntry>(entry);
  const SLGMarchRecord& march = *military.march;
  if (march.action == rally) {
    // Only the id is passed on; the details window looks the rally up itself each time it draws.
    row.OnButton("res", [marchId = march.id] { OpenWindow(SLGMilitaryDetailsParams{.marchId = marchId}); });
    DrawRally(window, row, military);
  } else if (march.action == join || march.action == attack || march.action == reinforce) {
    DrawMarch(window, row, military);
  } else {
    // Returning here also skips OfferWayTo, so a hidden row is given no way to the map.
    return row.Show(content, false);
  }
  OfferWayTo(window, row, TargetOf(march));
}

}  // namespace game
