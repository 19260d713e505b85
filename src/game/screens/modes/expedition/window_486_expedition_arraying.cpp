/*
 * Prepares the player's forces for an expedition level and requests the battle. OnOpen picks the
 * page by expedition type: a line-up page that works with lineup_, or the page of the city's
 * troops. Formation and city troop events lead to Refresh, which stores the player's current
 * strength in gExpeditionData before redrawing. Start refreshes once more and sends only the level
 * id, so the choices have to be in place by then.
 */
#include "screens/modes/expedition/window_486_expedition_arraying.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/battle/config_battle_levels.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_expedition_troops.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/lineups/hero_lineup.h"
#include "shared/lineups/troop_slots.h"
#include "tables/ct_expedition_information.h"
#include "ui/buttons.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

using enum EVENT_TYPE;

constexpr EventId formationEvents[] = {e_event_type_expedition_hero_formation_refresh,
                                       e_event_type_expedition_elite_formation_refresh,
                                       e_event_type_expedition_army_formation_refresh};

HeroLineupBattle ReadHeroBattle(const ct_expedition_information& level) {
  // onStart stays empty here; MakeHeroPage fills it in, because it needs the window.
  HeroLineupBattle battle{.enemyHeroes = {}, .showEnemyFight = true, .heroLimit = level.hero_limit, .onStart = {}};
  for (const CampHeroDisplay& enemy : ReadLevelHeroes(level.hero)) {
    battle.enemyHeroes.push_back(ToHeroRecord({.modelId = enemy.heroDataId,
                                               .level = enemy.heroLv,
                                               .star = enemy.heroStar,
                                               .stage = enemy.heroStage,
                                               .awaken = enemy.isAwake}));
    // Each enemy is used twice: as a record for the page to draw, and as a state whose strength is
    // added to enemyFight.
    battle.enemyFight += GetHeroFightValue(HeroState{.heroConfig = &Table<ct_hero>().at(enemy.heroDataId),
                                                     .level = enemy.heroLv,
                                                     .star = enemy.heroStar,
                                                     .stage = enemy.heroStage});
  }
  return battle;
}

/// The stored line-up without the heroes who have left the roster: they would take up room, and could not fight.
ArenaLineup ReadStoredLineup() {
  ArenaLineup lineup;
  for (const auto& [slot, heroId] : gExpeditionData.formData.hero) {
    // The remaining heroes keep their slots: if the hero of slot 2 is gone, those of slots 1 and 3
    // do not move up.
    if (GetHeroDataByHeroId(heroId)) lineup[slot] = heroId;
  }
  return lineup;
}

/// Stands between a level and its battle: a line-up of heroes in the first land, the city's forces in the others.
class WindowExpeditionArraying final : public Window<ExpeditionArrayingParams> {
 public:
  WindowExpeditionArraying() : Window("expedition_fight_preparation_arraying_ui.ani") {
    CoverScreen(At("mask"));
    PlaceAtEdges(*this, {"left_top", "right_top", "left_bottom", "right_bottom"});
    DrawHeroLineupTexts(*this);
    Text("fight_anim/btn_label", tr("loc_commander_battle_start"));
    ClosesOn("back");
    // ShowsRules returns an action, hence the second pair of brackets. It is made at the tap, when
    // the expedition type picks the text.
    OnButton("xinxi",
             [this] { ShowsRules(IsOfHeroes() ? "loc_expedition_hero_rules" : "loc_expedition_army_rules")(); });
    OnButtonShownBy(*this, "fight_anim", "zhandou", [this] { Start(); });
    for (const EventId event : formationEvents) OnEvent(event, [this] { Refresh(); });
    for (const EventId event : cityTroopEvents) OnEvent(event, [this] { Refresh(); });
  }

 private:
  bool IsOfHeroes() const { return params.expeditionType == ExpeditionType::Hero; }
  const ct_expedition_information& Level() const { return Table<ct_expedition_information>().at(params.levelId); }

  void OnOpen() override {
    // Types other than Hero name their animation by number: type 2 plays "arraying2".
    Play("", IsOfHeroes() ? "idle" : fmt::format("arraying{}", params.expeditionType));
    // The line-up is filled before the hero page receives it, and before Refresh measures its
    // strength.
    lineup_ = {.heroes = ReadStoredLineup()};
    page = IsOfHeroes() ? MakeHeroPage() : MakeExpeditionTroopPage(*this, params);
    Refresh();
  }

  std::shared_ptr<Screen> MakeHeroPage() {
    HeroLineupBattle battle = ReadHeroBattle(Level());
    battle.onStart = [this] {
      // Clearing first matters: a slot emptied on the page would otherwise keep its old hero in
      // the stored formation.
      gExpeditionData.formData.hero.clear();
      for (const auto& [slot, heroId] : lineup_.heroes) gExpeditionData.formData.hero[slot] = heroId;
      Start();
    };
    return MakeHeroLineupPage(*this, battle, lineup_);
  }

  void Refresh() {
    // The troops are fitted to the level before their power is read, so the stored value belongs
    // to the fitted troops.
    if (!IsOfHeroes()) FitExpeditionTroopsToLevel(Level(), params.expeditionType);
    gExpeditionData.ownHeroAttackFight =
        IsOfHeroes() ? GetLineupFight(lineup_.heroes) : GetExpeditionTroopPower(Level(), params.expeditionType);
    Redraw();
  }

  void UpdateUI() override {
    Text(IsOfHeroes() ? "condition_label" : "hero_condition_label", GetExpeditionHeroCondition(Level()));
  }

  void Start() {
    Refresh();
    RequestExpeditionStartBattle(params.levelId);
  }

  // The line-up that the hero page works with. gExpeditionData receives it only when the page's
  // onStart runs.
  HeroLineup lineup_;
};

}  // namespace

REGISTER_WINDOW(ExpeditionArraying, WindowExpeditionArraying);

}  // namespace game
