/*
 * Opens the introduction to the map, turns to its third page and closes it, then opens it again,
 * so that a page left over from the last opening would show; the close button and a touch outside
 * must each push the close event, hence two.
 */
#include "tables/ct_slg_map_intro.h"
#include "tests/support/screens.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the map's introduction begins at its first page, and tells the tutorial of every closing") {
  GivenRows<ct_slg_map_intro>(
      {{1, "a", "1.png", "one"}, {2, "b", "2.png", "two"}, {3, "c", "3.png", "three"}, {4, "d", "4.png", "four"}});
  const Seen guide = Open(WindowId::SLGRuleGuide);
  guide.Press("yeqian", {.at = "tag_btn3"});
  CHECK(guide.Picture("pic") == "3.png");
  CHECK(guide.Says("three"));
  CHECK_FALSE(guide.Says("one"));
  CHECK(guide.Skin("tag_btn3/tag_anim") == "select");
  CHECK(guide.Skin("tag_btn1/tag_anim") == "ordinary");
  guide.Press("guanbi");

  OpenWindow(WindowId::SLGRuleGuide);
  CHECK(guide.Says("one"));
  TouchOutside();
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_close_slg_intro_ui) == 2);
}

}  // namespace
}  // namespace game
