/*
 * Covers three separate helpers: a popup about an account, the centring of an icon with its
 * number, and a check of the client's version.
 */
#include "ui/share_helper.h"
#include "host/small/library.h"
#include "tests/support/screens.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the popup about a bound account closes by its button") {
  ShowBindAccountSuccessView();
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_account_bind_succ_content"));
  Seen(WindowId::FloatingLayer).Press("guanbi");
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
  CHECK_MESSAGE(CountEvents(EVENT_TYPE::e_event_type_show_hud_ui) == 0, "a tip has not hidden the HUD");
}

TEST_CASE_FIXTURE(Game, "an icon and its number are centred together") {
  const auto node = host::NEAnimNode::createNodeFromFile("price.ani");
  const View price(*node);
  // The width is that of resIcon, but the node that gets moved is resNode.
  price.Width("resIcon", 18);
  price.Width("numberLabel", 40);
  AlignIconLabel(price);
  CHECK(price.Node("numberLabel").getPosition().x == 20);
  CHECK(price.Node("resNode").getPosition().x == -30);
}

TEST_CASE_FIXTURE(Game, "a client is newer by the second number of its version, if it has one") {
  host::small::library.clientVersionNumber = {1, 20};
  // The second number, 20, has to be greater than the argument, so 19 passes and 20 does not. A
  // version of one number fails even when that number, 30, is greater.
  CHECK(CheckUpVersion(19));
  CHECK_FALSE(CheckUpVersion(20));
  host::small::library.clientVersionNumber = {30};
  CHECK_FALSE(CheckUpVersion(19));
}

}  // namespace
}  // namespace game
