/*
 * Draws the fights on the world map: attacking bodies, explosions, heads with bars, damage numbers
 * and the final mark. ShowFight starts a fight for a march, and ShowReturn and UpdateUnit end it
 * for the march and for the unit it fought. Heads are kept in two maps, by march and by unit, and
 * live from the start of a fight to its end, while the events with blows only change their bars.
 * Damage waits in a list of its own until the view level allows it to be shown.
 */
#include "screens/worldmap/view/window_620_battles.h"
#include <cmath>
#include <utility>
#include "core/guard.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "records/worldmap/slg_warning.h"
#include "screens/worldmap/view/slg_directions.h"
#include "screens/worldmap/view/window_620_camera.h"
#include "screens/worldmap/view/window_620_marches.h"
#include "screens/worldmap/view/window_620_units.h"
#include "shared/worldmap/slg_map_icons.h"
#include "ui/motion.h"

namespace game {
namespace {

constexpr std::string_view armyHead = "slg_army_hpbar_battle.ani", monsterHead = "slg_npc_hpbar_battle.ani";
constexpr double headDistance = 80;  // from the opponent, towards its own fighter
constexpr double headAboveUnit = 60;
constexpr int64_t fullEnergy = 1000;

constexpr std::string_view explosionName = "bombEff", attackKey = "attack";

void DrawBar(const View& head, std::string_view path, int64_t value, int64_t maximum) {
  constexpr int64_t fullWidth = 46, height = 10;
  // 300 of 1000 gives 13 of the 46 units of width. A maximum of 0 gives an empty bar instead of a
  // division by zero, and a value above the maximum a full one.
  const int64_t width = maximum > 0 ? std::clamp<int64_t>(FloorDiv(value * fullWidth, maximum), 0, fullWidth) : 0;
  head.Node(path).setContentSize(static_cast<double>(width), height);
}

void DrawArmyHead(const View& head, const SLGMarchRecord& march, const SLGBattling& fight) {
  // Uses the health at the start of the fight, so it suits only a new head; later values come
  // through ShowBars.
  DrawBar(head, "army_hpbar/hp_bar", fight.initHp, fight.maxHp);
  head.Skin("", "energy_green");
  head.Skin("army_hpbar/army_head", "shield");
  if (!march.hero.empty()) UpdateHeroHead(head.At("army_hpbar/army_head"), march.hero.front());
}

void AddExplosion(const View& holder, Offset place) {
  constexpr int64_t zOrder = 10;
  // One explosion for each holder, so that repeated calls for the same fight add nothing.
  if (holder.FindAdded(explosionName)) return;
  holder.Add("", "slg_tank_skill_explode_eff1.ani", zOrder, explosionName).Place("", place);
}

// Does nothing for a holder that has not got its explosion yet.
void Explode(const View& holder) {
  if (const auto explosion = holder.FindAdded(explosionName)) explosion->Play("", "4x4");
}

/// A city or a front is defended by a march that is stationed there. All other units fight for themselves.
bool IsDefended(const SLGUnitRecord& unit) {
  return unit.type == SLGObjectType::city || unit.type == SLGObjectType::front;
}

/// The unit whose bars these are; null for those of an attacker. A city or a front has those of its defender.
const SLGUnitRecord* FindUnitWith(const SLGBattleEntry<SLGBattleObj>& bars) {
  const SLGUnitRecord* attacked = GetSLGUnitById(bars.tgtUnitId);
  // The bars name the defender, but the head belongs to the place he defends, so the attacked unit
  // is returned if he is the one fighting there. Otherwise the id is tried as that of a unit,
  // which suits a monster with bars of its own.
  const bool isDefender = attacked && attacked->battling && attacked->battling->objId == bars.objId;
  return isDefender ? attacked : GetSLGUnitById(bars.objId);
}

void RemoveExplosion(const View& holder) {
  if (const auto explosion = holder.FindAdded(explosionName)) explosion->Remove();
}

}  // namespace

SLGMapBattles::SLGMapBattles(SLGMapView& view) : Screen(view.window), view_(view) {
  OnEvent<SlgBlows>([this](const auto& blows) { UpdateBattleEvents(blows); });
  OnEvent(EVENT_TYPE::e_event_type_slg_battle_result, [this] { UpdateMarchResult(); });
}

// The fighters

void SLGMapBattles::ShowFight(const SLGMarchRecord& march) {
  const SLGUnitRecord* unit = GetSLGUnitById(march.battling->tgtId);
  SLGUnitFigure* target = unit ? view_.units->FindFigure(unit->id) : nullptr;
  if (!target) return;
  const SLGMarchFigure* attacker = view_.marches->FindFigure(march.id);
  // A figure that is hidden counts as no attacker, so no heads are drawn for it.
  if (attacker && !attacker->IsShown()) attacker = nullptr;
  // Comes before the check of the attacker, because an assemble monster also fights while no
  // attacker can be seen.
  if (unit->type == SLGObjectType::assembleMonster) ShowRallyMonsterFight(*target, attacker != nullptr);
  if (!attacker) return;

  const Offset from = attacker->Model().PositionOf(), to = target->Model().PositionOf();
  for (const Kept& body : attacker->Bodies()) Attack(body);
  ShowMonsterFight(*target, from);
  // Each head stands 80 from the opponent: with fighters at 0 and 100, the attacker's is at 20 and
  // the target's at 80.
  AddMarchBattleHead(march, GetTwoPointDisPos(to, from, headDistance));
  // A city or a front keeps its name and has its head above it rather than on the line between the
  // fighters.
  if (IsDefended(*unit)) return AddUnitBattleHead(*unit);
  target->HideName(true);
  // Only the first attacker places the monster's head; later calls leave it where it is.
  if (!unitHeads_.contains(unit->id))
    AddHead(unitHeads_, unit->id, monsterHead, GetTwoPointDisPos(from, to, headDistance));
}

void SLGMapBattles::ShowReturn(const SLGMarchRecord& march) {
  // Done before the figure is looked up, so the head also goes if the march has no figure any
  // more.
  ClearMarchHead(march.id);
  const SLGMarchFigure* figure = view_.marches->FindFigure(march.id);
  if (!figure) return;
  for (const Kept& body : figure->Bodies()) {
    body.Node().unschedule(attackKey);  // or a late blow would be what it plays all the way
    body.Play("", march.result == "loser" ? "fail" : "move");
  }
}

/// The wait is the body's own, and ends with it.
void SLGMapBattles::Attack(const View& body) {
  // Between 0 and 1 second in steps of 0.1, so that the bodies of one group don't strike in
  // unison. The key lets ShowReturn and EndFight cancel a blow that is still waiting.
  const double delay = 0.1 * std::uniform_int_distribution(0, 10)(random_);
  body.Node().scheduleOnce([body] { body.Play("", "attack"); }, delay, attackKey);
}

void SLGMapBattles::ShowMonsterFight(const SLGUnitFigure& monster, Offset attacker) {
  const std::vector<Placed>& bodies = monster.Bodies();
  // Without bodies, the upper limit of the random choice below would wrap around to a huge number.
  if (bodies.empty()) return;
  // Picks one body at random. It comes before the explosions are added, so on the first call
  // nothing explodes yet.
  Explode(bodies[std::uniform_int_distribution<size_t>(0, bodies.size() - 1)(random_)]);
  const double angle = GetBearing(monster.Model().PositionOf(), attacker);
  for (const Placed& body : bodies) {
    TurnFigure(body, angle);
    AddExplosion(body, {});
    Attack(body);
  }
}

void SLGMapBattles::ShowRallyMonsterFight(const SLGUnitFigure& monster, bool isAttackerShown) const {
  const View& model = monster.Model();
  // A model without this node gets neither the explosion nor the attack.
  if (!model.Has("boom")) return;
  if (isAttackerShown) Explode(model.At("boom"));
  AddExplosion(model.At("boom"), {-10, 0});
  model.Play("", "attack");
}

void SLGMapBattles::UpdateUnit(const SLGUnitRecord& unit) {
  if (IsSLGUnitBattling(unit)) {
    if (IsDefended(unit)) AddUnitBattleHead(unit);
    return;
  }
  // The erase runs first in any case, and tells whether the unit had a head. An assemble monster
  // is ended even without one, since it may have fought with no attacker in sight.
  if (unitHeads_.erase(unit.id) > 0 || unit.type == SLGObjectType::assembleMonster) EndFight(unit);
}

void SLGMapBattles::EndFight(const SLGUnitRecord& unit) {
  SLGUnitFigure* figure = view_.units->FindFigure(unit.id);
  if (!figure) return;
  figure->HideName(false);
  for (const Placed& body : figure->Bodies()) {
    // A blow still waiting would otherwise replace the idle animation set below.
    body.Node().unschedule(attackKey);
    body.Skin("", "F10");
    body.Play("", "idle");
    RemoveExplosion(body);
  }
  const View& model = figure->Model();
  if (unit.type != SLGObjectType::assembleMonster || !model.Has("boom")) return;
  RemoveExplosion(model.At("boom"));
  model.KeepPlaying("", "idle");
}

// Their heads

const Placed& SLGMapBattles::AddHead(Heads& heads, int64_t id, std::string_view layout, Offset place) {
  const Placement placement{.zOrder = SLGZOrder::battleMark, .position = place};
  // Builds the view only for a new id; for a known one the existing head comes back and is merely
  // moved.
  const auto [entry, isNew] = heads.try_emplace(id, view_.tiles.map, layout, placement);
  const Placed& head = entry->second;
  if (isNew) DrawBar(head, "army_hpbar/energy_bar", 0, fullEnergy);
  head.Place("", place);
  head.Show("", view_.camera->ViewLevel().head_show == 1);
  return head;
}

void SLGMapBattles::AddMarchBattleHead(const SLGMarchRecord& march, Offset place) {
  // A head that is already there keeps its place and its bars, or each call would set the health
  // back to that of the start.
  if (!HasMarchHead(march.id)) DrawArmyHead(AddHead(marchHeads_, march.id, armyHead, place), march, *march.battling);
}

/// Shows the head of the defender over a city or a front, if the map knows him.
void SLGMapBattles::AddUnitBattleHead(const SLGUnitRecord& unit) {
  const SLGMarchRecord* defender = unit.battling ? view_.marches->FindMarch(unit.battling->objId) : nullptr;
  if (!defender) return ClearUnitHead(unit.id);
  const SLGUnitFigure* figure = view_.units->FindFigure(unit.id);
  if (!figure) return;
  // A change of defender removes the old head, so that the next one is drawn with the new hero and
  // his health.
  if (std::exchange(defenders_[unit.id], defender->id) != defender->id) ClearUnitHead(unit.id);
  // Has to be asked before AddHead, after which the unit always has a head.
  const bool isNew = !unitHeads_.contains(unit.id);
  const Offset place = figure->Model().PositionOf();
  const Placed& head = AddHead(unitHeads_, unit.id, armyHead, {place.x, place.y + headAboveUnit});
  if (isNew) DrawArmyHead(head, *defender, *unit.battling);  // from then on its bar follows the blows
}

void SLGMapBattles::UpdateHeadVisible() const {
  for (const Heads* heads : {&marchHeads_, &unitHeads_}) {
    // Hidden heads stay in their maps and still follow the blows, so they are up to date when
    // shown again.
    for (const auto& [id, head] : *heads) head.Show("", view_.camera->ViewLevel().head_show == 1);
  }
}

// The blows

void SLGMapBattles::UpdateBattleEvents(const SlgBlows& blows) {
  constexpr milliseconds longestWait = 3s;  // an older one says nothing any more, and a long fight has thousands
  const milliseconds now = timeutils::ServerTime();
  for (const auto& hurt : blows.damage) damage_.push_back({hurt, now});
  std::erase_if(damage_, [&](const Blow& blow) { return now - blow.time > longestWait; });
  // While the view level hides damage, the blows stay in the list. If it allows them again within
  // the 3 seconds, the next event shows them.
  if (view_.camera->ViewLevel().harm_show != 0) {
    // The list is emptied in the same step, so no blow is shown twice.
    for (const Blow& blow : std::exchange(damage_, {})) ShowDamage(blow.hurt);
  }
  // The bars are updated at every view level, as they hold the state and not a passing effect.
  for (const auto& bars : blows.bars) ShowBars(bars);
}

void SLGMapBattles::ShowDamage(const SLGBattleEntry<SLGBattleHurt>& hurt) {
  const SLGMarchFigure* march = view_.marches->FindFigure(hurt.objId);
  const SLGUnitFigure* unit = view_.units->FindFigure(hurt.objId);
  // The one who is hurt may be neither a march nor a unit with a figure, such as the defender of a
  // city; the number then rises over the place under attack.
  if (!unit) unit = view_.units->FindFigure(hurt.tgtUnitId);
  if (!march && !unit) return;

  milliseconds delay{0};
  for (int64_t kind = 0; const int64_t amount : {hurt.atkHp, hurt.csHp, hurt.atkDef, hurt.csDef}) {
    ++kind;
    if (amount == 0) continue;
    // The kind keeps two equal amounts of one blow apart, so that each has its own key.
    const std::string key = fmt::format("popHurt{}_{}_{}", hurt.objId, kind, amount);
    // Only amounts other than 0 take up time: with atkHp 5 and atkDef 7, the 5 comes after 100 ms
    // as kind 1 and the 7 after 200 ms as kind 3.
    AddDpsTxt(march ? march->Model() : unit->Model(), amount, key, delay += 100ms);
  }
}

/// The last blow still shows where a fighter stood who has left the map meanwhile.
void SLGMapBattles::AddDpsTxt(const View& fighter, int64_t amount, const std::string& key, milliseconds delay) {
  const auto show = WhileOpen([this, fighter = Kept(fighter), amount] {
    const View number = view_.tiles.map.Add("", "slg_battle_word_damage.ani", SLGZOrder::battleMark);
    // Read when the number appears, not when the blow came in, so it follows a fighter that has
    // moved in between.
    number.Place("", fighter.PositionOf());
    number.Text("number_label", amount);
    number.Skin("", "white");
    PlayAndRemove(number, "Animation");
  });
  // Scheduled on the map and not on the fighter, whose removal would otherwise take the waiting
  // number with it. The delay is handed over in seconds, so 100 ms become 0.1.
  view_.tiles.map.Node().scheduleOnce(Guarded("damage on the map", show), std::chrono::duration<double>(delay).count(),
                                      key);
}

void SLGMapBattles::ShowBars(const SLGBattleEntry<SLGBattleObj>& bars) const {
  // The march counts only while it has a head of its own; if not, the bars are looked for among
  // the units, where a defender's are.
  const SLGMarchRecord* attacker = HasMarchHead(bars.objId) ? view_.marches->FindMarch(bars.objId) : nullptr;
  const SLGUnitRecord* unit = attacker ? nullptr : FindUnitWith(bars);
  if (!attacker && !unit) return;
  const Placed* head = attacker ? FindOrNull(marchHeads_, attacker->id) : FindOrNull(unitHeads_, unit->id);
  if (!head) return;
  // Energy needs no data of the fight, unlike the health and the shield, whose maximum comes from
  // there.
  DrawBar(*head, "army_hpbar/energy_bar", bars.xp, fullEnergy);
  const std::optional<SLGBattling>& fight = attacker ? attacker->battling : unit->battling;
  if (!fight) return;
  DrawBar(*head, "army_hpbar/hp_bar", bars.hp, fight->maxHp);
  constexpr std::string_view shield = "army_hpbar/army_head/slider_shield";
  // Not every head layout needs to have a shield bar, so it is looked for first.
  if (head->Has(shield)) DrawBar(*head, shield, bars.def, fight->initDef);
}

void SLGMapBattles::UpdateMarchResult() const {
  const SLGBattleResult end = gSLGData.battleResult;
  // A retreat brings neither a warning nor a mark.
  if (end.result == "retreat") return;
  const bool isLost = end.result == "loser";
  // Comes before the figure is looked up, so the player hears of a loss even if the march is not
  // drawn on the map.
  if (isLost) OpenWarningTipsView(SLGWarning::LostBattle);
  const SLGMarchFigure* march = view_.marches->FindFigure(end.marchId);
  if (!march) return;
  constexpr int64_t zOrder = 100;
  // Added to the march's own model, so the mark moves along with it. It plays either "fail" or
  // "win", and the label of the same name is filled in below.
  const View mark =
      PlayAndRemove(march->Model().Add("", "slg_battle_settle_accounts.ani", zOrder), isLost ? "fail" : "win");
  if (isLost) return mark.Text("fail_label", tr("loc_corps_war_result_lose_no_rich"));
  mark.Text("win_label", tr("loc_corps_war_result_win_no_rich"));
}

}  // namespace game
