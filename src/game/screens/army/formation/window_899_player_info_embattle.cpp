/*
 * Frames the troop setting: it chooses which tabs a battle offers, builds the page of the selected
 * one and starts the battle. The pages draw the troops themselves, while this window keeps the
 * tabs, the start button and the events. A change of troops redraws it and is passed on to the red
 * dots elsewhere. Starting with wounded attackers asks for confirmation first. Two jump targets
 * open the window from outside, by tab or by battle type.
 */
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "records/alliance/data_corps_battle.h"
#include "records/army/data_elite_army.h"
#include "records/army/data_embattle.h"
#include "records/heroes/data_hero.h"
#include "records/modes/data_ore.h"
#include "records/player/data_function_unlock.h"
#include "screens/army/formation/embattle_pages.h"
#include "shared/lineups/troop_slots.h"
#include "ui/buttons.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

using enum EVENT_TYPE;

/// What changes who fights, or his health.
constexpr EventId formationEvents[] = {e_event_type_player_garrison_update,
                                       e_event_type_corps_battle_formation_refresh,
                                       e_event_type_ore_formation_refresh,
                                       e_event_type_hero_wound_refresh,
                                       e_event_type_elite_army_heal_success,
                                       e_event_type_elite_army_wound_refresh,
                                       host::EVENT_TYPE::e_event_type_sync_elite_data_to_c};

// The city's setting offers the arena once it is unlocked, and the three corps types never do. A
// type that is not named here gets the arena's tabs.
bool OffersArena(EmBattleType type) {
  switch (type) {
    case EmBattleType::Camp: return IsFuncOpen(FUNC_UNLOCK_TYPE::heroArena);
    case EmBattleType::CorpsBattle:
    case EmBattleType::CorpsCard:
    case EmBattleType::CorpsBattle4: return false;
    default: return true;
  }
}

// The order must follow the values of EmbattleTab, since a tapped tab's number is cast to it. The
// city has two tabs while the arena is locked and four afterwards; a boss battle has just the
// attack.
std::vector<std::string> GetTabNames(const PlayerInfoEmbattleParams& battle) {
  std::vector names{tr("loc_troops_setting_atk")};
  if (battle.isBossBattle) return names;
  names.push_back(tr("loc_troops_setting_def"));
  if (OffersArena(battle.emBattleType))
    names.insert(names.end(), {tr("loc_troops_setting_arena_atk"), tr("loc_troops_setting_arena_def")});
  return names;
}

/// The troop setting: its tabs, and the start of the battle for which it was opened.
class WindowPlayerInfoEmbattle final : public Window<PlayerInfoEmbattleParams> {
 public:
  WindowPlayerInfoEmbattle() : Window("popup_899.ani") {
    Title("loc_troops_setting_title");
    Text("hero_healing_anim/btn_label", tr("loc_troops_setting_heal_hero_all"));
    Text("speed_up_anim/btn_label", tr("loc_troops_setting_speedup_soldier_all"));
    Text("supplement_anim/btn_label", tr("loc_troops_setting_train_soldier_all"));
    Text("fight_anim/btn_label", tr("loc_hero_injure_start_battle_title"));
    Text("battle_desc_label", tr("loc_troops_setting_set_tips"));
    Text("position_label", tr("loc_arena_deploy_front"));
    // Hidden at first; the camp page shows it when an attacker is wounded.
    Show("hero_healing_anim", false);

    ClosesOn("guanbi");
    OnButtonShownBy(*this, "fight_anim", "chuzhan", [this] { ConfirmStart(); });
    for (const EventId event : formationEvents) OnEvent(event, [this] { OnTroopsChanged(); });
    for (const EventId event : cityTroopEvents) OnEvent(event, [this] { OnTroopsChanged(); });
  }

 private:
  void OnOpen() override {
    // Done before the first page is built, so that it does not draw wounds that have already
    // ended.
    DropHealedWounds();
    ShowTab(params.curSelectTab);
  }
  void OnSecond() override { DropHealedWounds(); }

  // Tells the entrances' red dots as well, because they depend on the same troops. None of the
  // three events is in formationEvents, so pushing them does not lead back here from that list.
  void OnTroopsChanged() {
    Redraw();
    PushEvent(e_event_type_embattle_red_point_refresh);
    PushEvent(e_event_type_corps_battle_red_point_refresh);
    PushEvent(e_event_type_ore_red_point_refresh);
  }

  void ShowTab(EmbattleTab tab) {
    using enum EmbattleTab;
    const FormationSide side = tab == CampAttack || tab == ArenaAttack ? FormationSide::Attack : FormationSide::Defend;
    // The comparison relies on the order of EmbattleTab, where both camp tabs come before those of
    // the arena. The new page replaces the one shown before.
    page = tab <= CampDefense ? MakeEmbattleCampPage(*this, params, side) : MakeEmbattleArenaPage(*this, side);
    tabs_.Select(static_cast<int64_t>(tab));
  }

  void UpdateUI() override { tabs_.Draw(GetTabNames(params)); }

  void ConfirmStart() {
    // Starts at once when nobody is wounded, or when the battle does not mind wounds.
    if (!HasWoundedAttacker(params)) return Start();
    OpenWindow(ConfirmDialogParams{.content = tr("loc_hero_injure_start_battle_confirm"),
                                   .onOK = WhileOpen([this] { Start(); }),
                                   .title = tr("loc_hero_injure_start_battle_title")});
  }

  void Start() {
    // The setting can be opened with no battle waiting. It then has no callback, and starting does
    // nothing.
    if (params.callback) CloseAfter(params.callback);
  }

  // Four places are enough for the longest list that GetTabNames gives.
  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label", .places = 4}, [this](int64_t tab) {
               ShowTab(static_cast<EmbattleTab>(tab));
             }};
};

// The variable exists for its initializer, which registers both targets at program start. The
// second is registered only if the first call returned true.
[[maybe_unused]] const bool isJumpTarget =
    RegisterJumpTarget(
        WindowId::PlayerInfoEmbattle, "curSelectTab",
        [](int64_t tab) { OpenWindow(PlayerInfoEmbattleParams{.curSelectTab = static_cast<EmbattleTab>(tab)}); }) &&
    RegisterJumpTarget(WindowId::PlayerInfoEmbattle, "emBattleType", [](int64_t kind) {
      const auto type = static_cast<EmBattleType>(kind);
      // Holds the type by value, as it may run when the server answers, after this function has
      // returned.
      const auto open = [type] { OpenWindow(PlayerInfoEmbattleParams{.emBattleType = type}); };
      // No login brings these two line-ups: they would look empty, and the first hero chosen would replace them.
      if (type == EmBattleType::Ore) return RequestOreBattleFormation(open);
      if (type == EmBattleType::CorpsBattle) return RequestCorpsBattleFormation(open);
      open();
    });

}  // namespace

REGISTER_WINDOW(PlayerInfoEmbattle, WindowPlayerInfoEmbattle);

// The window asks this before a start and the camp page for its healing button, so both agree on
// who counts as wounded.
bool HasWoundedAttacker(const PlayerInfoEmbattleParams& battle) {
  return battle.wounds == Wounds::Matter &&
         (CheckCampHeroIsWound(battle.emBattleType) || CheckEliteArmyAttackIsWound());
}

}  // namespace game
