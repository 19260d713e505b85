// The four windows of the air command.
#include "host/event_classes.h"
#include "host/small/world/world_map.h"
#include "records/player/data_item.h"
#include "screens/army/air_command/air_part.h"
#include "tables/ct_air_command.h"
#include "tests/screens/army/army_game.h"

namespace game {
namespace {

/// Three chapters, of which the second is one of fuel. Every part costs 2, and the last one gives the weapon.
struct AirCommand : ArmyGame {
  AirCommand() { GivenWeaponAt(3, 5); }

  // Writes fifteen rows, with the weapon as the award of the given part and a medkit elsewhere. A
  // test that moves the weapon calls this again and counts on the new rows replacing the
  // constructor's.
  static void GivenWeaponAt(int64_t weaponChapter, int64_t weaponPart) {
    std::vector<ct_air_command> rows;
    for (int64_t chapter = 1; chapter <= 3; ++chapter) {
      for (int64_t part = 1; part <= 5; ++part) {
        const bool isWeapon = chapter == weaponChapter && part == weaponPart;
        const std::string cost = fmt::format("{},2", chapter == 2 ? Air_Command_Oil_ItemId : blueprint);
        rows.push_back({chapter, part, cost, fmt::format("{},1", isWeapon ? weapon : medkit), isWeapon ? 1 : 2});
      }
    }
    GivenRows<ct_air_command>(rows);
  }

  /// A task's id is its part.
  static void GivenProgress(int64_t chapter, const Numbers& states) {
    // Starts from a fresh record, so tasks of an earlier call are gone. State 0 is a part not
    // built, 1 one that waits to be claimed and 2 a claimed one.
    gAirCommandData = {.chapterId = chapter};
    for (const int64_t state : states) gAirCommandData.tasks.push_back({std::ssize(gAirCommandData.tasks) + 1, state});
  }
};

TEST_CASE_FIXTURE(AirCommand, "the next weapon is announced until its own chapter is at hand") {
  GivenProgress(1, {2, 1, 0, 0, 0});
  // Three parts of chapter 1 are not built and chapter 2 has five, which makes 8; those of the
  // weapon's own chapter do not count.
  CHECK(GetNextAirWeapon().value().partsLeft == 8);
  CHECK(GetAircraftLevel() == 2);
  GivenProgress(2, {0, 0, 0, 0, 0});
  // No part of the fuel chapter is done yet, but the aircraft keeps the five parts of chapter 1.
  CHECK(GetAircraftLevel() == 5);
  GivenProgress(2, {2, 2, 2, 2, 1});
  CHECK_FALSE(GetNextAirWeapon());
  GivenProgress(3, {});
  CHECK_FALSE(GetNextAirWeapon());
}

TEST_CASE_FIXTURE(AirCommand, "a weapon in the middle of the current chapter is not announced") {
  GivenWeaponAt(1, 3);
  CHECK_FALSE(Open(WindowId::AirCommand).Shows("unlock"));
}

TEST_CASE_FIXTURE(AirCommand, "the parts of an aircraft are built in their order") {
  GivenProgress(1, {0, 0, 0, 0, 0});
  // Enough for one part at 2 each. The label then reads 1/2 with no item update from the server in
  // between, so the client takes the cost off itself, and part 2 is refused without a request.
  ModifyItemNum(blueprint, 3);
  const Seen seen = Open(WindowId::AirCommand);
  CHECK_FALSE(seen.Shows("right_anim/use_anim2"));
  CHECK_FALSE(seen.Shows("right_anim/onekey_anim"));
  seen.Press("shiyong", {.id = 1});
  Answer<Protocol3611>({.task = AirTask{1, AirPartState::Claimable}});
  CHECK(seen.Text("right_anim/part2/number_label") == "1/2");
  CHECK(seen.Animation("airplane") == "lv1");
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_air_command_fix_success) == 1);

  seen.Press("shiyong", {.id = 2});
  CHECK(LastToast().starts_with("loc_hero_reborn_item_not_enough"));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(AirCommand, "the one key works on the first part that is not claimed") {
  GivenProgress(2, {2, 0, 0, 0, 0});
  Open(WindowId::AirCommand).Press("yijian");
  CHECK(WaitingRequests().empty());
  ModifyItemNum(Air_Command_Oil_ItemId, 2);
  const Seen seen = Open(WindowId::AirCommand);
  CHECK(seen.Skin("right_anim/onekey_anim") == "cruise1");
  seen.Press("yijian");
  Answer<Protocol3613>({.chapterId = 3, .award = Award{.items = {{medkit, 4}}}});
  CHECK(seen.Skin("right_anim/onekey_anim") == "repair2");
  CHECK(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(AirCommand, "the last claim presents the weapon and ends the air command") {
  GivenProgress(3, {2, 2, 2, 2, 1});
  Open(WindowId::AirCommand).Press("daoju", {.id = 5});
  Answer<Protocol3612>({.award = Award{.items = {{medkit, 1}}}});
  CHECK(Seen(WindowId::SupportWeaponUnlock).Picture("skill_icon/super_weapon_icon") == "model_bg.png");
  // The weapon's window comes instead of the usual reward window, though the answer carries an
  // award as well.
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
  TouchOutside();
  CHECK(LastEvent<host::event_trigger_event_support_weapon_unlock_close>().value().m_newUnlockSupportWeaponId ==
        weapon);

  // The claim of the last part has also asked for the next chapter; isPass in the answer swaps the
  // window for the final one.
  Answer<Protocol3610>({.chapterId = 3, .isPass = true});
  CHECK_FALSE(IsWindowShow(WindowId::AirCommand));
  CHECK(IsWindowShow(WindowId::AirCommandMax));
}

TEST_CASE_FIXTURE(AirCommand, "a chapter that did not come is asked for when the window opens") {
  // doctest runs the case once per subcase; the empty one stands for a player whose chapter has
  // not come yet.
  SUBCASE("at the login") {}
  SUBCASE("after the last claim") {
    GivenProgress(1, {2, 2, 2, 2, 1});
    Open(WindowId::AirCommand).Press("daoju", {.id = 5});
    Answer<Protocol3612>();
    Refuse<Protocol3610>();
  }
  const Seen seen = Open(WindowId::AirCommand);
  // The ids run on over the chapters, so 6 is part 1 of chapter 2, and its button has to show.
  Answer<Protocol3610>({.chapterId = 2, .tasks = {{6}, {7}, {8}, {9}, {10}}});
  CHECK(seen.Shows("right_anim/use_anim1"));
  Open(WindowId::AirCommand);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(AirCommand, "the air command's entrance previews the next part") {
  // Chapter 1 is all claimed, so the preview is of the first part of chapter 2, which costs fuel.
  GivenProgress(1, {2, 2, 2, 2, 2});
  CHECK_FALSE(Open(WindowId::AirCommandEntrance).Node().isVisible());
  host::small::worldMap.unlockedAreas.insert(29);
  const Seen seen = Open(WindowId::AirCommandEntrance);
  CHECK(seen.Text("airport/desc_label") == "loc_air_command_oil_preview");
  CHECK_FALSE(seen.Shows("airport/reddot"));
  ModifyItemNum(Air_Command_Oil_ItemId, 2);
  Wait();
  CHECK(seen.Shows("airport/reddot"));

  GivenProgress(3, {2, 2, 2, 2, 1});
  Open(WindowId::AirCommandEntrance);
  CHECK(seen.Skin("airport") == "max");
  // Here the dot comes from the fifth part, which waits to be claimed.
  CHECK(seen.Shows("airport/reddot"));
}

}  // namespace
}  // namespace game
