/*
 * Lets the player arrange his attack line-up against gHeroArenaData.challengedRival, which must be
 * set before the window opens. OnOpen copies the saved line-up into lineup_ for the page to work
 * on. Starting the fight and confirming the way back both go through SaveThen, which stores a
 * changed line-up first.
 */
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "records/arena/data_hero_arena.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/lineups/hero_lineup.h"
#include "ui/window.h"

namespace game {
namespace {

/// The attack line-up against the rival who was challenged. It is saved on the way out, into the fight or back.
class WindowHeroArenaBattleReady final : public WindowBase {
 public:
  WindowHeroArenaBattleReady() : WindowBase("ui_fight_preparation_arraying_arena.ani") {
    constexpr double besideTheList = 164;
    DrawHeroLineupTexts(*this);
    // The list takes what the safe area leaves: a width of 964 gives it 800.
    Width("slider", GetSafeAreaSize().width - besideTheList);
    OnButton("back", [this] { ConfirmLeaving(); });
    OnButton("xinxi", ShowsRules("loc_commander_battle_hero_setting_rules"));
  }

 private:
  void OnOpen() override {
    const HeroArenaRival& rival = gHeroArenaData.challengedRival;
    HeroLineupBattle battle{.enemyHeroes = {}, .enemyFight = rival.player->power, .onStart = [this] {
                              SaveThen(RequestHeroArenaStartFight);
                            }};
    for (const CampHero& hero : rival.heroes) battle.enemyHeroes.push_back(ToHeroRecord(hero));
    // A new value at each opening, so changes from an earlier visit that were not saved are gone.
    lineup_ = {.heroes = gEmbattleData.attackList};
    page = MakeHeroLineupPage(*this, battle, lineup_);
    Play("", "idle");
  }

  void ConfirmLeaving() {
    OpenWindow(ConfirmDialogParams{.content = tr("loc_commander_battle_quit_warning1"),
                                   .onOK = WhileOpen([this] { SaveThen([this] { GoBack(); }); }),
                                   .title = tr("loc_title_tips")});
  }

  void SaveThen(const Action& next) {
    // An unchanged line-up needs no request, so the next step runs at once. A changed one is sent
    // first, and the step waits for the answer.
    if (!lineup_.isChangeFormation) return next();
    RequestSaveFormation(lineup_.heroes, FormationSide::Attack, WhileOpen(next));
  }

  HeroLineup lineup_;
};

}  // namespace

REGISTER_WINDOW(HeroArenaBattleReady, WindowHeroArenaBattleReady);

}  // namespace game
