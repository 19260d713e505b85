/*
 * Opens the healing window over a mine battle and checks who is listed, what healing costs and
 * when the window closes by itself. The fixture writes the wounds into the shared records first.
 * The window then lets them run out with the clock, or sends one healing request whose answer
 * settles the price.
 */
#include "screens/army/formation/window_897_hero_heal.h"
#include "records/army/data_elite_army.h"
#include "records/modes/data_ore.h"
#include "records/player/data_item.h"
#include "tests/screens/army/army_game.h"

namespace game {
namespace {

using host::small::player;

/// Two heroes of the mine battle are wounded, and the elite troop.
struct Hospital : ArmyGame {
  Hospital() {
    // Hero 3 is unhurt, and hero 4 below is wounded without being in the mine battle, so neither
    // of them may get a row.
    gOreData.attackList = {{10, 1}, {20, 2}, {30, 3}};
    gEliteArmyData.eliteGarrison.atkEliteId = elite;
    UpdateWoundHeroList({Wound(1, 5s), Wound(2, 20s), Wound(4, 1h)});
    UpdateWoundedEliteArmy({Wound(elite, 10s)});
  }
  static Seen Open() {
    OpenWindow(HeroHealParams{.emBattleType = EmBattleType::Ore});
    return Seen(WindowId::HeroHeal);
  }
};

TEST_CASE_FIXTURE(Hospital, "whoever recovers by himself leaves the healing window, and the last one closes it") {
  const Seen seen = Open();
  CHECK(seen.RowCount() == 3);
  CHECK(seen.Row(2).Text("name_label") == "name510");
  CHECK(seen.Text("btn1/btn_label").ends_with("{C=#ec5555}15"));
  UpdateWoundHeroList({Wound(1, 1h)});  // he has defended the mine again
  // Six seconds outlast the 5s hero 1 had at the opening, so he leaves although his new wound
  // lasts an hour. Hero 2 and the elite troop remain, hence two medkits.
  Wait(6s);
  CHECK(CheckIsWoundHero(1));
  CHECK(seen.RowCount() == 0);
  CHECK(seen.Says("name510"));
  CHECK(seen.Text("btn2/btn_label").ends_with("}2"));
  Wait(5s);
  CHECK(seen.Text("tips_label") == "loc_troops_setting_hero_hurt");
  Wait(10s);
  CHECK_FALSE(IsWindowShow(WindowId::HeroHeal));
  CHECK_FALSE(CheckIsWoundHero(2));
}

TEST_CASE_FIXTURE(Hospital, "a healing is paid once, in medkits or in diamonds") {
  // One short of either price: healing all three takes 15 diamonds or 3 medkits.
  player.diamond = 14;
  ModifyItemNum(medkit, 2);
  const Seen seen = Open();
  seen.Press("yiliaobao");
  seen.Press("zuanshi");
  CHECK(WaitingRequests().empty());

  player.diamond = 15;
  ModifyItemNum(medkit, 1);
  for (const bool withMedkits : {true, false}) {
    CAPTURE(withMedkits);
    if (!withMedkits) {
      UpdateWoundHeroList({Wound(1, 5s), Wound(2, 20s)});
      UpdateWoundedEliteArmy({Wound(elite, 10s)});
      ModifyItemNum(medkit, 3);
      Open();
    }
    seen.Press(withMedkits ? "yiliaobao" : "zuanshi");
    // This press comes before the answer, so it must not add a second request or a second price.
    seen.Press(withMedkits ? "zuanshi" : "yiliaobao");
    CHECK(Answer<Protocol3421>({.heroId = {1, 2}, .eliteId = {elite}}) ==
          Protocol3421{.heroId = {1, 2}, .eliteId = {elite}, .diamond = withMedkits ? 0 : 15});
    CHECK(WaitingRequests().empty());
    CHECK(GetItemNum(medkit) == (withMedkits ? 0 : 3));
    CHECK(player.diamond == (withMedkits ? 15 : 0));
    CHECK_FALSE(IsWindowShow(WindowId::HeroHeal));
  }
}

}  // namespace
}  // namespace game
