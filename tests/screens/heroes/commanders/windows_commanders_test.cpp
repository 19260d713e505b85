/*
 * Checks how commanders are fed, unlocked, raised a stage and stationed in the garrison. The
 * fixture builds small tables with round numbers and gives the player commander 1, so each test
 * only adds the items, commanders or places it needs. Requests wait until the test answers or
 * refuses them, which lets it look at the bag and the windows before and after the server's word.
 * The garrison tests go on from one window to the next: the growth window, the garrison, then the
 * picker.
 */
#include "records/heroes/data_commander_growth.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_item.h"
#include "screens/heroes/commanders/window_400_hero_growth.h"
#include "screens/heroes/commanders/window_401_commander_garrison.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_commander_garrison.h"
#include "tables/ct_commander_level.h"
#include "tables/ct_commander_skill.h"
#include "tables/ct_commander_stage.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_new_commander.h"
#include "tests/support/screens.h"

namespace game {
namespace {

/// Commanders 1 to 3 attack, 4 defends; the quality is the number. A level takes 1,000 experience, up to level 9.
/// Ten shards unlock one, and five more bring his only stage.
struct CommanderWindowsGame : Game {
  static constexpr int64_t small = heroExpItems[0], medium = heroExpItems[1], large = heroExpItems[2];
  static constexpr int64_t shard = 900;  // plus the commander's number
  using Amounts = std::vector<Amount>;

  CommanderWindowsGame() {
    for (int64_t id = 1; id <= 4; ++id) {
      AddRows<ct_new_commander>({{.commander_id = id, .type = id == 4 ? 2 : 1, .quality = id, .level = 9, .stage = 1}});
      for (int64_t level = 1; level <= 9; ++level) AddRows<ct_commander_level>({{id, level, 1000}});
      // Stage 0 is the unlocking, for 10 shards, and stage 1 takes 5. The last column raises skill
      // 72 from 0 to 1, which is why the celebration of stage 1 names that skill.
      for (const int64_t stage : {0, 1})
        AddRows<ct_commander_stage>({{stage, shard + id, stage == 0 ? 10 : 5, id, 1, 71, 1, 72, stage}});
      AddRows<ct_item>({{.ID = shard + id}});
    }
    // The experience of an item is in item_para1: 100, 500 and 5,000, against the 1,000 that a
    // level takes.
    AddRows<ct_item>(
        {{.ID = small, .item_para1 = 100}, {.ID = medium, .item_para1 = 500}, {.ID = large, .item_para1 = 5000}});
    GivenRows<ct_commander_skill>({{71}, {72}});
    // The columns are the place, its group, the kind of its condition and the value asked for.
    // Places 1 and 2 are open from the start, while 3 and 4 ask for 99, by different kinds.
    GivenRows<ct_commander_garrison>({{1, 1, 1, 0}, {2, 1, 1, 0}, {3, 1, 1, 99}, {4, 2, 5, 99}});
    GivenRows<ct_battle_config>({{.id = 218, .value = "99"}});
    GivenRows<ct_hero>({{.hero_id = 999}});
    UpdateCommanders({{.heroId = 1, .level = 1}});
  }
  static Seen OpenGrowth(int64_t commanderId = 0) { return Open(HeroGrowthParams{commanderId}); }
};

TEST_CASE_FIXTURE(CommanderWindowsGame, "a commander is fed the smallest items first, and what is over is carried") {
  UpdatePlayerItems({{small, 3}, {medium, 5}}, {});
  // One level needs 1,000. Three small items give 300, and the other 700 take two medium ones,
  // with 300 to spare.
  CHECK(CalcItemUsed(1, false) == Amounts{{small, 3}, {medium, 2}});
  // From level 1 to 9 it is 8,000. The whole bag gives only 2,800, so all of it goes.
  CHECK(CalcItemUsed(1, true) == Amounts{{small, 3}, {medium, 5}});
  UpdatePlayerItems({{large, 9}}, {});
  // The new list replaces the bag, so the smaller items are gone. Two large ones cover the 8,000.
  CHECK(CalcItemUsed(1, true) == Amounts{{large, 2}});
  UpdateCommanders({{.heroId = 1, .level = 1, .exp = 4000}});
  // The 4,000 at hand already exceed the level's 1,000. The item is still listed, with a count of
  // 0.
  CHECK(CalcItemUsed(1, false) == Amounts{{large, 0}});
}

TEST_CASE_FIXTURE(CommanderWindowsGame, "a commander's levels are paid with the reply, and the last ends their view") {
  UpdatePlayerItems({{large, 9}}, {});
  const Seen window = OpenGrowth();
  window.Press("shengji");
  window.Press("shengji");
  Refuse<Protocol3401>();
  // Nothing is taken at the press, so a refusal has nothing to give back.
  CHECK(GetItemNum(large) == 9);
  window.Press("shengji");
  Answer<Protocol3401>({.heroInfo = CommanderRecord{.heroId = 1, .level = 2}});
  CHECK(window.Text("rightAnim/ExpAnim3/amount").ends_with("}8"));  // the record is stored before the items go
  window.Press("zidongshengji");
  Answer<Protocol3401>({.heroInfo = CommanderRecord{.heroId = 1, .level = 9}});
  // The first level took one item. From level 2 to 9 it is 7,000, which takes two more: 9 - 1 - 2
  // = 6.
  CHECK(GetItemNum(large) == 6);
  CHECK(window.Animation("rightAnim") == "details");
  CHECK_FALSE(window.Shows("rightAnim/btnAnim1"));
}

TEST_CASE_FIXTURE(CommanderWindowsGame,
                  "commanders are listed by how near they are, and unlocked and raised for shards") {
  UpdatePlayerItems({{shard + 2, 9}}, {});
  const Seen window = OpenGrowth(3);
  // The amount is added to the 9 shards while the window is open, and the row has to follow with
  // 16.
  ModifyItemNum(shard + 2, 7);
  CHECK(window.RowCount("slider") == 5);
  CHECK(window.Row(2, "slider").Text("head1/number_shard") == "16/10");
  CHECK(window.Animation("rightAnim") == "not_recruitable");
  // The window was opened on commander 3, who has no shards, so this press may send nothing.
  window.Press("zhaomu");
  CHECK(WaitingRequests().empty());

  window.Row(2, "slider").Press("marshal", {.id = 1});
  window.Press("zhaomu");
  CHECK(Answer<Protocol3403>({.heroInfo = CommanderRecord{.heroId = 2, .level = 1}}).heroId == 2);
  CHECK(window.Text("numberLabel") == "2");
  window.Press("shengjie");
  // Unlocking took 10 of the 16 shards. The stage takes 5 of these 6 and leaves 1.
  CHECK(window.Text("rightAnim/numberLabel_shard") == "6/5");
  window.Press("jinjie");
  Answer<Protocol3402>({.heroInfo = CommanderRecord{.heroId = 2, .level = 1, .stage = 1}});
  CHECK(GetItemNum(shard + 2) == 1);
  CHECK_FALSE(window.Shows("rightAnim/btnAnim2"));
  CHECK(Seen(WindowId::HeroesStageUp).Text("desc_label") == "loc_hero_skill_name_72");
}

TEST_CASE_FIXTURE(CommanderWindowsGame, "a place takes an idle commander of its group, once the server agrees") {
  UpdateCommanders({{1, 1}, {2, 1}, {3, 1}, {4, 1}});
  UpdatePlayerGarrisonInfo({.attackGroup = {{.index = 1, .heroId = 2}}});
  const Seen garrison = Open(WindowId::CommanderGarrison);
  garrison.Row(0).Press("confirm");
  const Seen picker(WindowId::CommanderGarrisonSelect);
  // Commanders 1 and 3 are offered: 2 already holds a place, and 4 belongs to the other group.
  CHECK(picker.RowCount() == 2);
  picker.Row(0).Press("shangzhen");
  Refuse<Protocol3407>();
  CHECK(GetStationedCommander(1) == 2);
  picker.Row(0).Press("shangzhen");
  // The new commander replaces the old one in the place's entry; a second entry for place 1 would
  // make the size 2.
  CHECK(Answer<Protocol3407>().garrisonInfo->attackGroup.size() == 1);
  CHECK(garrison.Row(0).Says("loc_hero_name_3+0"));
  UpdateCommander({.heroId = 3, .level = 1, .stage = 1});
  CHECK(garrison.Row(0).Says("loc_hero_name_3+1"));

  // Commander 2 is idle again after the exchange, and so can take the second place.
  garrison.Row(1).Press("zhushou");
  picker.Row(0).Press("confirm");
  Answer<Protocol3407>();
  CHECK(GetStationedCommander(1) == 3);
  CHECK(GetStationedCommander(2) == 2);
}

TEST_CASE_FIXTURE(CommanderWindowsGame, "the place of a commander whom the tables lack can be given to another") {
  // There is no table row for 99, yet his place must open the picker, with commander 1 as its only
  // choice.
  UpdateCommanders({{1, 1}, {99, 1}});
  UpdatePlayerGarrisonInfo({.attackGroup = {{.index = 1, .heroId = 99}}});
  OpenWindow(WindowId::CommanderGarrison);
  Seen(WindowId::CommanderGarrison).Row(0).Press("zhushou");
  CHECK(Seen(WindowId::CommanderGarrisonSelect).RowCount() == 1);
}

TEST_CASE_FIXTURE(CommanderWindowsGame, "a locked place leads out of both windows, unless it asks for medals") {
  OpenGrowth().Press("zhushou");
  const Seen garrison(WindowId::CommanderGarrison);
  // The second tab has only place 4, whose condition of kind 5 is answered with a toast, and the
  // window stays.
  garrison.Press("2");
  garrison.Row(0).Press("jiesuo");
  CHECK(LastToast() == "loc_commander_garrison_unlock_5(99)");
  garrison.Press("1");
  // Place 3 has a condition of kind 1, which sends the player off to a task and closes both
  // windows on the way.
  garrison.Row(2).Press("jiesuo");
  CHECK(CountEvents(EVENT_TYPE::e_event_type_garrison_guide_task) == 1);
  CHECK_FALSE(IsWindowShow(WindowId::CommanderGarrison));
  CHECK_FALSE(IsWindowShow(WindowId::HeroGrowth));
}

TEST_CASE_FIXTURE(CommanderWindowsGame, "the garrison stands in the middle of the screen's lower edge") {
  const Seen window = Open(CommanderGarrisonParams{});
  const Offset root = View(window.Node()).OnScreen();
  const View cards(window.Node("slider"));
  CHECK(root.x == GetScreenSize().width / 2);
  CHECK(root.y == 0);
  // Equal margins on both sides: the screen's width less that of the cards, halved.
  CHECK(cards.OnScreen().x == (GetScreenSize().width - cards.SizeOf().width) / 2);
}

}  // namespace
}  // namespace game
