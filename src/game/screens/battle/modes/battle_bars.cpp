/*
 * Adds health bars, skill glow, energy gauges and production bars to the nodes of battle entities
 * and keeps them current. Each Add method finds or creates its nodes, prepares them and returns a
 * listener that redraws them from the variables of later events. Production works differently: an
 * event only registers the running bar, and the per-frame update moves it by the ticks of the
 * simulation. The listener of a building writes to the shared production state, so the object has
 * to outlive it.
 */
#include "screens/battle/modes/battle_bars.h"
#include <cmath>
#include "core/among.h"
#include "core/config_model_group.h"
#include "core/settings.h"
#include "core/share.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/data_army.h"
#include "host/data_library.h"
#include "shared/players/player_icons.h"
#include "tables/ct_animation_data.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

using Variables = host::BattleVariables;

constexpr milliseconds productionInterval = 500ms;
constexpr Size productionSize{173, 28};

Offset MiddleOf(const View& entity) { return {entity.SizeOf().width / 2, entity.SizeOf().height / 2}; }

// Looks for a node added earlier under this name and adds one only if there is none, so the layout
// and zOrder count only for a new node. Either way it ends up hidden and placed afresh, and the
// caller decides when to show it.
Kept FindOrAddHidden(const View& entity, std::string_view name, const char* layout, int zOrder, Offset position) {
  const std::optional<View> found = entity.FindAdded(name);
  const View node = found ? *found : entity.Add("", layout, zOrder, name);
  node.Show("", false);
  node.Place("", position);
  return Kept(node);
}

// Heroes

/// Shown while the skill is ready.
std::vector<Kept> AddGlow(const View& hero, const Variables& variables) {
  struct Layouts {
    const char *front, *back, *bottom;
  };
  constexpr Layouts ownArmoured{"eff_tanketexiaofront.ani", "eff_tanketexiaoback.ani", "eff_tanketexiaobottom.ani"};
  // Both kinds of unit on a side share the bottom layer, so only front and back have layouts of
  // their own.
  constexpr Layouts own{"eff_shibingtexiaofront.ani", "eff_shibingtexiaoback.ani", ownArmoured.bottom};
  constexpr Layouts enemyArmoured{"eff_tanketexiaofront_army.ani", "eff_tanketexiaoback_army.ani",
                                  "eff_tanketexiaobottom_army.ani"};
  constexpr Layouts enemy{"eff_shibingtexiaofront_enemy.ani", "eff_shibingtexiaoback_enemy.ani", enemyArmoured.bottom};

  const bool isArmoured = variables.getVarInt("is_armor") == 1;
  const Layouts& layouts =
      IsEnemyEntity(variables) ? (isArmoured ? enemyArmoured : enemy) : (isArmoured ? ownArmoured : own);
  return {FindOrAddHidden(hero, "frontEffect", layouts.front, 1000, MiddleOf(hero)),
          FindOrAddHidden(hero, "backEffect", layouts.back, 0, MiddleOf(hero)),
          FindOrAddHidden(hero, "bottomEffect", layouts.bottom, -1, MiddleOf(hero))};
}

void ShowGlow(const std::vector<Kept>& glow, bool isShown) {
  for (const Kept& layer : glow) layer.Show("", isShown);
}

/// A skill that can be cast only so often needs no energy, except in the arena.
bool ShowsEnergy(const Variables& hero, bool isInArena) { return isInArena || hero.getVarInt("cast_limit") <= 0; }

// Buildings that send out troops

bool ProducesTroops(const Variables& building) {
  // Models 1024 and 1026 always count. Model 1044 counts only if its entity id, joined with its
  // stationArmyIndex, reads "build_1044_401"; with an index of 402 the answer is false.
  constexpr int64_t producers[] = {1024, 1026}, station = 1044;
  const int64_t modelId = building.getVarInt("model_id");
  if (modelId != station) return IsAmong(modelId, producers);
  const std::string entityId = GetEntityId(modelId, building.getVarInt("nation"));
  return fmt::format("{}_{}", entityId, building.getVarInt("stationArmyIndex")) == "build_1044_401";
}

void DrawProduction(const View& bar, double share) {
  // Rounded down to whole units: a share of 0.5 gives 86 of the 173.
  bar.Width("progressBar_1", std::floor(productionSize.width * share));
  bar.Height("progressBar_1", productionSize.height);
}

Kept AddProductionBar(const View& building, const Variables& variables) {
  const Kept bar = FindOrAddHidden(building, "progressNode", "ui_jianzhujiesuan.ani", 1000, {MiddleOf(building).x, 0});
  bar.Play("", "jianzaoshengji1");
  bar.Skin("", "F1");
  // Empties the bar, as a node that is used again may still be partly filled.
  DrawProduction(bar, 0);
  const auto troop =
      host::DataArmy::GetArmyCountryData(variables.getVarInt("call_model"), variables.getVarInt("nation"));
  // Without army data for this model and nation the bar is still returned, with its icon left as
  // it was. The texture is loaded before the icon is switched to it.
  if (troop) {
    const std::string icon = troop->strValue("icon");
    CommanderTexPool.LoadTextureFromFrame(icon);
    host::DataLibrary::changeModelSkin(bar.Node("icon/tex"), icon);
  }
  return bar;
}

// Creation counts as a change, so that a bar gets its first drawing from the same path as later
// ones.
bool ChangesHealth(std::string_view event) { return event == "on_create" || event == "on_hp_changed"; }

}  // namespace

bool IsEnemyEntity(const Variables& variables) {
  return variables.getVarInt("team_id") == host::GAME_ENTITY_TEAM::GAME_ENTITY_TEAM_ENEMY;
}

BattleBars::Listener BattleBars::AddToBuilding(const View& building, const Variables& variables) {
  const HealthBar health = AddHealthBar(building, "build", "hpbar_build");
  const bool isOwn = variables.getVarInt("team_id") == host::GAME_ENTITY_TEAM::GAME_ENTITY_TEAM_PLAYER;
  health.bar.Skin("", isOwn ? "green" : "red");
  std::optional<Kept> production;
  if (ProducesTroops(variables)) production = AddProductionBar(building, variables);

  // The bars are captured by value, but `this` is captured as well for the production state.
  return [this, health, production](std::string_view event, const Variables& now) {
    if (ChangesHealth(event)) {
      health.Redraw(now);
    } else if (event == "on_dead") {
      health.bar.Show("", false);
      isProducing_ = false;
      if (production) production->Show("", false);
    } else if (event == "show_progress") {
      // Set even by a building without a bar of its own, which lets registered bars move on after
      // a fall has stopped them.
      isProducing_ = true;
      if (!production) return;
      production->Show("", true);
      // Replaces an earlier entry of the building. The new one has no startTicks, so its period
      // begins with the next drawing in UpdateProduction.
      productions_.insert_or_assign(now.getVarInt("build_id"), Production{*production, now.getVarFloat("cast_time")});
    }
  };
}

BattleBars::Listener BattleBars::AddToHero(const View& hero, const Variables& variables, bool isInArena,
                                           const std::function<void(const View&)>& driveEnergy) {
  const HealthBar health = AddHealthBar(hero, "hero_battle", "hpbar_hero_battle");
  const std::vector<Kept> glow = AddGlow(hero, variables);
  const View head = health.bar.At("hero_head");
  head.Text("lv_label", tr("loc_hero_level", variables.getVarInt("level")));
  UpdatePlayerHeadAndFrame(head, {.headId = variables.getVarInt("model_id"), .skin = "world_chat"});
  // A hero's bar is visible from the start, whereas those of buildings and soldiers stay hidden
  // until Redraw finds them damaged.
  health.bar.Show("", true);
  const Gauge energy = MakeGauge(health.bar, "energy_progress_bar");
  driveEnergy(energy.part);

  return [health, energy, glow, isInArena](std::string_view event, const Variables& now) {
    if (ChangesHealth(event)) health.Redraw(now);
    if (event == "on_create") {
      if (ShowsEnergy(now, isInArena)) energy.Show(now.getVarFloat("cur_energy"), now.getVarFloat("max_energy"));
    } else if (event == "on_dead") {
      health.bar.Show("", false);
      ShowGlow(glow, false);
    } else if (event == "on_energy_full") {
      if (ShowsEnergy(now, isInArena)) ShowGlow(glow, true);
    } else if (event == "on_use_primary_skill") {
      if (now.getVarInt("cast_limit") >= now.getVarInt("cast_count")) energy.part.Width("", 0);
      ShowGlow(glow, false);
    }
  };
}

BattleBars::Listener BattleBars::AddToSoldier(const View& soldier) {
  return [health = AddHealthBar(soldier, "soldier", "hpbar_soldier")](std::string_view event, const Variables& now) {
    if (ChangesHealth(event)) health.Redraw(now);
    // Has to follow Redraw, which shows the bar of a wounded soldier; with the setting turned off
    // this hides it again. The setting defaults to on.
    const bool isUnwanted = event == "on_hp_changed" && !Settings::getBool(PlayerKey("soldierBlood"), true);
    if (isUnwanted || event == "on_dead") health.bar.Show("", false);
  };
}

void BattleBars::UpdateProduction(const host::BattleWorld& world) {
  if (!isProducing_) return;
  const milliseconds now = timeutils::ServerTime();
  // Server time only limits how often the bars are drawn. Their length comes from the world's
  // elapsed ticks.
  if (now - lastUpdateTime_ < productionInterval) return;
  lastUpdateTime_ = now;

  const int64_t ticks = world.elapsed();
  for (auto& [buildingId, production] : productions_) {
    const auto ticksRun = [&] { return static_cast<double>(ticks - *production.startTicks); };
    // A period starts at the first drawing and again once it is over. With cdTicks of 120 and a
    // start at 1000, tick 1060 shows half, and tick 1130 makes 1130 the new start and shows an
    // empty bar. The null check must come first, because ticksRun reads startTicks.
    if (!production.startTicks || ticksRun() > production.cdTicks) production.startTicks = ticks;
    DrawProduction(production.bar, ShareOf(ticksRun(), production.cdTicks));
  }
}

BattleBars::HealthBar BattleBars::AddHealthBar(const View& entity, std::string_view animation, const char* healthPart) {
  Offset top = MiddleOf(entity);
  // Raises the bar from the middle of the entity by the height listed for its animation file.
  // Without a row for that file it stays in the middle.
  if (const auto* shape = Table<ct_animation_data>().row(entity.Node().getFile())) top.y += shape->top_point_y;
  const Kept bar = FindOrAddHidden(entity, "barNode", "ui_unit_hpbar@1.ani", 100, top);
  bar.Play("", animation);
  return {bar, MakeGauge(bar, healthPart)};
}

BattleBars::Gauge BattleBars::MakeGauge(const View& bar, const char* part) {
  // Only the first width measured for a part is kept. If it was 80 at first and a used bar now
  // measures 20, this still gives 80, and the next line restores it. The map's keys are views, so
  // `part` has to be a literal or outlive this object.
  const double fullWidth = fullWidths_.try_emplace(part, bar.SizeOf(part).width).first->second;
  bar.Width(part, fullWidth);
  return {Kept(bar.At(part)), fullWidth};
}

void BattleBars::Gauge::Show(double amount, double most) const { part.Width("", fullWidth * ShareOf(amount, most)); }

void BattleBars::HealthBar::Redraw(const Variables& variables) const {
  const double current = variables.getVarFloat("cur_hp"), most = variables.getVarFloat("max_hp");
  // Shows the bar once health is below the maximum. Nothing here hides it again, so it stays
  // visible after healing to full.
  if (current < most) bar.Show("", true);
  bar.Skin("", IsEnemyEntity(variables) ? "red" : "green");
  health.Show(current, most);
}

}  // namespace game
