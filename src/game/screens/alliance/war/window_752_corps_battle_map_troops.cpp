/*
 * Keeps a vehicle on the battlefield for each player whose troop has been shown, and moves it
 * along its route. Open and the server's events decide what a troop does: PlayerMarch gives it a
 * walk and a line, while PlayerStay and UpdateGarrisonPoint stand it at a point. OnUpdate then
 * moves the troops that have a walk, and redraws the labels at longer intervals. A label is drawn
 * again only if its time differs from timeOnLabel, so whatever changes a troop in another way has
 * to reset that field.
 */
#include "screens/alliance/war/window_752_corps_battle_map_troops.h"
#include <algorithm>
#include <utility>
#include "core/config_model_group.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_752_corps_battle_map_route.h"
#include "shared/worldmap/march_line.h"
#include "tables/ct_corps_config.h"
#include "tables/ct_corps_war_point.h"
#include "ui/controls/progress_bar.h"

namespace game {
namespace {

using enum ZULAvaMarchState;

bool IsAllied(const AvaMarch& march) { return march.player->alliId == gCorpsData.corpsId; }
bool IsOnMap(int64_t pointId) { return Table<ct_corps_war_point>().row(pointId) != nullptr; }

// The later steps read the last entry and the position of each, so a march with no entries or with
// a point outside the table is left out.
bool HasRoute(const AvaMarch& march) {
  return !march.point.empty() && std::ranges::all_of(march.point, IsOnMap, &AvaRouteStep::id);
}

MarchLineColor GetLineColor(int64_t playerId, const AvaMarch& march) {
  // Tested first, as the player's own march may also belong to his alliance.
  return IsOwnPlayer(playerId) ? MarchLineColor::Own
         : IsAllied(march)     ? MarchLineColor::Alliance
                               : MarchLineColor::Other;
}

View ShowLabel(const View& troop, std::string_view skin) {
  const View label = troop.At("march_time");
  label.Show("", true);
  label.KeepPlaying("", "attack");
  label.Skin("", skin);
  return label;
}

/// The troop looks towards the enemy's side, under the player's name.
void ShowAtRest(const View& troop, const PlayerText& playerName) {
  // The two skins are 8 of 16 apart, which is half a turn.
  troop.Skin("", gCorpsBattleData.IsLeftSide() ? "F2" : "F10");
  ShowLabel(troop, "name").Text("player_name", playerName);
}

/// On its plain way home the own troop has no clock.
std::string_view GetOwnLabelSkin(const AvaMarch& march) {
  const bool walksToArrival = march.state == march_walking && march.point.size() > 1 && IsEndAnchored(march);
  return GetMarchDestination(march) != gCorpsBattleData.selfHQId || walksToArrival ? "own" : "name";
}

}  // namespace

// Ends the movement but leaves the vehicle visible where it is. Without the reset of timeOnLabel,
// the next label could be taken for one already drawn.
void CorpsBattleTroops::Troop::Halt() {
  walk.reset();
  line.clear();
  timeOnLabel.reset();
}

CorpsBattleTroops::CorpsBattleTroops(WindowBase& map, std::string_view picture) : Screen(map, picture) {
  using enum EVENT_TYPE;
  OnEvent(e_event_type_corps_battle_march_refresh, [this] { UpdatePlayerMarch(gCorpsBattleData.refreshMarchMap); });
  OnEvent(e_event_type_corps_battle_march_delete, [this] { DeletePlayerMarch(gCorpsBattleData.deletedMarches); });
  OnEvent(e_event_type_corps_battle_garrison_point_refresh, [this] { UpdateGarrisonPoint(); });
}

void CorpsBattleTroops::Open() {
  constexpr int64_t labelIntervalRow = 60;
  const ct_corps_config* interval = Table<ct_corps_config>().row(labelIntervalRow);
  // Without the row, the labels are due in every update.
  framesBetweenLabels_ = interval ? ToNumber(interval->value) : 1;
  frame_ = 0;
  // The troops are built anew from all known marches. The garrison comes after them, and it places
  // the player's troop only if he has no march.
  troops_.clear();
  UpdatePlayerMarch(gCorpsBattleData.playerMarchMap);
  UpdateGarrisonPoint();
}

std::optional<Offset> CorpsBattleTroops::FindOwnTroop() const {
  // A hidden troop is found too, since Hide keeps its entry.
  const Troop* own = FindOrNull(troops_, host::DataPlayer::GetPlayerID().value_or(0));
  return own ? std::optional(OnScreen("car", own->node.PositionOf())) : std::nullopt;
}

// What the server tells

void CorpsBattleTroops::UpdatePlayerMarch(const std::map<int64_t, AvaMarch>& marches) {
  if (!gCorpsBattleData.isCombatant) return;
  for (const auto& [playerId, march] : marches) {
    // The march may have changed its state while its time stayed the same, and the label would
    // then not be redrawn.
    if (Troop* troop = FindOrNull(troops_, playerId)) troop->timeOnLabel.reset();
    // Stands before the test of the route, so that a fighting troop disappears even if its route
    // cannot be drawn.
    if (march.state == march_battling) Hide(playerId);  // its point shows the fight
    if (!HasRoute(march)) continue;
    if (march.state == march_walking) PlayerMarch(playerId, march);
    if (march.state == march_staying) PlayerStay(playerId, march);
  }
}

void CorpsBattleTroops::PlayerMarch(int64_t playerId, const AvaMarch& march) {
  constexpr milliseconds clockTolerance = 2s;
  const milliseconds now = timeutils::ServerTime();
  // During the preparation the marches of others than the own alliance are not drawn.
  if (gCorpsBattleData.stage == CorpsBattleStage::Prepare && !IsAllied(march)) return;
  // A start up to 2 seconds ahead is accepted. The first leg then takes its own time plus what is
  // missing until the start.
  if (now < march.timing->startTime - clockTolerance) return;
  // A march counted from its start that is already over is shown as standing at its last point.
  // One counted from the arrival gets no legs in that case, and the troop stays as it is.
  if (!IsEndAnchored(march) && timeutils::GetExactEnd(*march.timing) <= now) return PlayerStay(playerId, march);
  std::vector<Leg> legs = GetLegsAhead(march, now);
  if (legs.empty()) return;

  Troop& troop = FindOrAdd(playerId, march.player->nation);
  // Drawn before the legs are moved into the walk, after which the vector must no longer be read.
  troop.line = DrawMarchLine(At("line"), legs, GetLineColor(playerId, march));
  troop.walk.emplace(now, std::move(legs));
  troop.node.Show("", true);
  // Puts the vehicle in its place at once instead of leaving it there until the next update.
  Advance(troop, now);
  DrawLabel(playerId, troop);
}

void CorpsBattleTroops::PlayerStay(int64_t playerId, const AvaMarch& march) {
  // Only the player's own troop is seen standing; those of others vanish into their point.
  if (!IsOwnPlayer(playerId)) return Hide(playerId);
  const std::vector<AvaRouteStep>& route = march.point;
  Troop& troop = FindOrAdd(playerId, march.player->nation);
  Stand(troop, route.back().id);
  // The single entry is tested first, because the line below reads the last but one.
  if (route.size() == 1 || gCorpsBattleData.IsHeadquarters(route.back().id))
    return ShowAtRest(troop.node, march.player->name);
  // The vehicle keeps looking along the last step, from the last point but one to where it stands
  // now.
  troop.node.Skin("", GetVehicleSkin({GetCorpsPointPos(route[route.size() - 2].id), troop.node.PositionOf()}));
}

void CorpsBattleTroops::Hide(int64_t playerId) {
  Troop* troop = FindOrNull(troops_, playerId);
  if (!troop) return;
  // Stops the walk and the line as well, but the entry stays in troops_, so that FindOrAdd can use
  // the same vehicle again.
  troop->Halt();
  troop->node.Show("", false);
}

void CorpsBattleTroops::DeletePlayerMarch(const std::vector<int64_t>& playerIds) {
  // The player's own troop is not hidden. It goes back to his garrison point, provided that no
  // other march of his remains.
  for (const int64_t playerId : playerIds) IsOwnPlayer(playerId) ? UpdateGarrisonPoint() : Hide(playerId);
}

void CorpsBattleTroops::UpdateGarrisonPoint() {
  const CorpsBattleStore& war = gCorpsBattleData;
  // A march of his own comes first, as it already says where the troop is.
  if (war.stage < CorpsBattleStage::Prepare || !war.isCombatant || GetOwnMarch()) return;
  if (!IsOnMap(war.garrisonPointId)) return;
  Troop& troop = FindOrAdd(host::DataPlayer::GetPlayerID().value_or(0), host::DataPlayer::GetNationType());
  Stand(troop, war.garrisonPointId);
  ShowAtRest(troop.node, GetOwnName());
}

CorpsBattleTroops::Troop& CorpsBattleTroops::FindOrAdd(int64_t playerId, int64_t nation) {
  if (Troop* troop = FindOrNull(troops_, playerId)) return *troop;
  Placed node(At("car"), "march_vehicle_corps_battle.ani");
  node.Skin("", GetNationName(nation));
  node.Show("march_time", false);
  return troops_.emplace(playerId, Troop{std::move(node)}).first->second;
}

void CorpsBattleTroops::Stand(Troop& troop, int64_t pointId) {
  // Without this a walk still running would carry the vehicle off again in the next update.
  troop.Halt();
  troop.node.Show("", true);
  troop.node.Place("", GetCorpsPointPos(pointId));
}

// What time does

void CorpsBattleTroops::OnUpdate(double /*elapsed*/) {
  const milliseconds now = timeutils::ServerTime();
  // With an interval of 3, frame_ goes 0, 1, 2 and back to 0, so the labels are due in every third
  // update. An interval of 1 or less makes them due in each.
  const bool areLabelsDue = frame_ == 0 && gCorpsBattleData.isCombatant;
  if (++frame_ >= framesBetweenLabels_) frame_ = 0;
  for (auto& [playerId, troop] : troops_) {
    if (troop.walk) Advance(troop, now);
    if (areLabelsDue) DrawLabel(playerId, troop);
  }
}

void CorpsBattleTroops::Advance(Troop& troop, milliseconds now) {
  const Walk::Step step = troop.walk->Advance(now);
  troop.node.Place("", step.position);
  // The skin depends on the direction alone, so it changes only where a new leg begins.
  if (step.isNewLeg) troop.node.Skin("", GetVehicleSkin(step.leg));
  // Comes last because it destroys the walk, after the vehicle has been put at the end of its way.
  if (step.hasArrived) troop.Halt();
}

void CorpsBattleTroops::DrawLabel(int64_t playerId, Troop& troop) {
  constexpr double barWidth = 90;
  const AvaMarch* march = FindOrNull(gCorpsBattleData.playerMarchMap, playerId);
  // A troop that stands in garrison without a march keeps the label that ShowAtRest gave it.
  if (!march) return;
  const seconds left = timeutils::GetTimeLeftRoundedUp(timeutils::GetExactEnd(*march->timing));
  // The time is in whole seconds, so several calls within the same second draw the label once. The
  // new time is stored before the tests below, which means that a hidden label is not handled
  // again until the time changes or is reset.
  if (std::exchange(troop.timeOnLabel, left) == left) return;

  const bool isOwn = IsOwnPlayer(playerId);
  // The player's own label disappears only during a fight, while those of others are shown only on
  // the walk.
  if (isOwn ? march->state == march_battling : march->state != march_walking)
    return troop.node.Show("march_time", false);
  const View label = ShowLabel(troop.node, isOwn ? GetOwnLabelSkin(*march) : "other");
  if (isOwn) label.Text("player_name", march->player->name);
  label.Text("march_time", timeutils::FormatDaysAndTime(left));
  DrawProgressBar(label.At("exp_progress_bar_bg"), barWidth, left.count(), march->timing->duration.count());
}

}  // namespace game
