/*
 * Plays the building and claiming of air command parts against a scripted server, and checks item
 * counts, part states and events. The fixture fetches a chapter of two parts; a request then waits
 * until Answer or Refuse settles it, so a check placed before the answer would still see the old
 * state.
 */
#include "records/army/data_air_command.h"
#include "records/player/data_item.h"
#include "tables/ct_air_command.h"
#include "tables/ct_item.h"
#include "tests/support/game.h"

namespace game {
namespace {

constexpr int64_t fuel = 1001, prize = 1002;

struct AirCommand : Game {
  const Award award{.items = {{.itemId = prize, .count = 3}}};

  AirCommand() {
    GivenRows<ct_item>({{.ID = fuel}, {.ID = prize}});
    GivenRows<ct_air_command>(
        {{.id = 2, .stage_id = 1, .item_cost = "1001,5"}, {.id = 2, .stage_id = 2, .item_cost = "1001,8"}});
    ModifyItemNum(fuel, 20);
    RequestAirCommandInfo();
    // Task 72 stands second in the list, so its price is that of stage 2: 8 fuel, which leaves 12
    // of the 20.
    Answer<Protocol3610>({.chapterId = 2, .tasks = {{.taskId = 71, .state = 2}, {.taskId = 72}}});
  }
};

TEST_CASE_FIXTURE(AirCommand, "a part is paid once when it is built, and rewarded when it is claimed") {
  RequestBuildAirPart(72, {});
  Refuse<Protocol3611>();
  CHECK(GetItemNum(fuel) == 20);

  RequestBuildAirPart(72, {});
  RequestBuildAirPart(72, {});
  Answer<Protocol3611>({.task = AirTask{.taskId = 72, .state = 1}});
  CHECK(WaitingRequests().empty());
  CHECK(GetItemNum(fuel) == 12);
  CHECK(gAirCommandData.tasks[1].state == AirPartState::Claimable);

  Award shown;
  RequestDrawAirPartReward(72, [&](const Award& given) { shown = given; });
  Answer<Protocol3612>({.award = award});
  CHECK(shown == award);
  CHECK(GetItemNum(prize) == 3);
  CHECK(gAirCommandData.tasks[1].state == AirPartState::Claimed);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_air_command_update) == 2);  // the fetch and the build
}

TEST_CASE_FIXTURE(AirCommand, "the one-key action costs what the server says, and no more than is there") {
  RequestBuildAirParts({});
  Answer<Protocol3613>({.chapterId = 3, .isPass = true, .award = award, .costItems = {{fuel, 25}, {prize, 1}}});
  // The price of 25 is cut to the 20 held. The award is booked before the costs: 0 + 3 - 1 = 2
  // prizes, where the other order would leave 3.
  CHECK(GetItemNum(fuel) == 0);
  CHECK(GetItemNum(prize) == 2);
  CHECK(gAirCommandData.isPass);
  CHECK(gAirCommandData.tasks.empty());
}

}  // namespace
}  // namespace game
