/*
 * Follows a community channel from the first visit to the claimed reward, and then the cases
 * without a channel. Visiting and claiming use the same button and request, told apart by their
 * type, while the opened links are counted on the simulated device.
 */
#include "host/small/platform.h"
#include "protocol/module_11_player.h"
#include "records/player/data_item.h"
#include "tables/ct_activity_community.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

using host::small::device;

struct CommunityGame : PageGame {
  CommunityGame() : PageGame(WindowId::WelfareMain, "community", {.module_id = ActivityType::community}) {
    // Only the row of the build's own publisher is offered. It fills the first button but keeps
    // its id, so button 1 reports channel 3.
    host::small::build.isOverSeas = true;
    host::small::build.publisherName = "ours";
    GivenRows<ct_activity_community>({{.id = 1, .publisher = "theirs", .link = "https://example.com/theirs"},
                                      {.id = 3, .publisher = "ours", .link = "https://example.com/ours"}});
  }
};

TEST_CASE_FIXTURE(CommunityGame, "a channel is visited, then rewarded, and from then on only opened") {
  const Seen page = OpenPage({.community = CommunityDetail{}});
  // The link opens with the press and does not wait for the server. The refused visit therefore
  // counts too, which makes two opened links after two presses.
  page.Press("community", {.id = 1});
  Refuse<Protocol1129>();
  page.Press("community", {.id = 1});
  const Protocol1129 visit = Answer<Protocol1129>();
  CHECK(visit.type == 1);
  CHECK(visit.channelId == 3);
  CHECK(device.openedUrls == Texts(2, "https://example.com/ours"));
  CHECK(page.Skin("btn_anim3/reward_anim") == "effect");
  CHECK(IsLit());

  page.Press("community", {.id = 1});
  // This press claims with type 2 and opens nothing, so the count stays at two.
  CHECK(Answer<Protocol1129>({.shareAward = Tickets(2)}).type == 2);
  CHECK(device.openedUrls.size() == 2);
  CHECK(GetItemNum(ticket) == 2);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK_FALSE(page.Shows("btn_anim3/reward_anim"));
  CHECK_FALSE(IsLit());

  CloseWindow(WindowId::CustomReward);
  page.Press("community", {.id = 1});
  CHECK(device.openedUrls.size() == 3);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(CommunityGame, "there is no channel to open") {
  SUBCASE("without the event's details") {
    OpenPage().Press("community", {.id = 1});
    CHECK(device.openedUrls.empty());
  }
  SUBCASE("in a build for the home market") {
    host::small::build.isOverSeas = false;
    CHECK_FALSE(OpenPage({.community = CommunityDetail{}}).HasButton("community"));
  }
}

}  // namespace
}  // namespace game
