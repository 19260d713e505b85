/*
 * Checks the pictures, skin and text of player heads and alliance emblems. Ids are looked up in
 * small tables of heads, frames and emblem parts, and a head or frame that is missing or unknown
 * gets a default picture. The node is reused within a case, so a value left over from the previous
 * player or alliance would be caught.
 */
#include "shared/players/player_icons.h"
#include "host/anim_node.h"
#include "tables/ct_corps.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tests/support/screens.h"

namespace game {
namespace {

struct Icons : Game {
  Icons() {
    GivenRows<ct_player_head>({{.id = 101, .icon = "face.png"}});
    // Frame 2 has no hanging, to tell a known frame without one from an unknown frame, which gets
    // the default.
    GivenRows<ct_player_frame>({{.id = 1, .icon = "gold.png", .hanging = "wings.png"}, {.id = 2, .icon = "plain.png"}});
    GivenRows<ct_corps>({{.SWF = "shield.png", .ID = 1}, {.SWF = "lion.png", .ID = 2}});
  }
  Texts Head() const {
    return {seen.Skin(), seen.Picture("player_head"), seen.Picture("frame_below"), seen.Picture("frame_upper")};
  }

  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("icon.ani");
  const View view{*node};
  const Seen seen{view};
  const PlayerSummary player{.level = 12, .headIcon = CosmeticRecord{101}, .headFrame = CosmeticRecord{1}};
};

TEST_CASE_FIXTURE(Icons, "a head falls back to the default frame, and to the empty look") {
  const std::string below = "player_head_frame/frame_10000.png", upper = "player_head_frame/hanging_10000.png";
  UpdatePlayerHeadAndFrame(view, player, "corps_chat");
  CHECK(Head() == Texts{"corps_chat", "face.png", "gold.png", "wings.png"});
  CHECK_FALSE(seen.Shows("reddot"));
  UpdatePlayerHeadAndFrame(view, HeadAndFrame{.headId = 101});
  CHECK(Head() == Texts{"ordinary", "face.png", below, upper});
  // A summary without a head icon gives the skin "empty", whereas the unknown head id further down
  // keeps "ordinary" and gets just the empty picture.
  UpdatePlayerHeadAndFrame(view, PlayerSummary{});
  CHECK(Head() == Texts{"empty", "player_head_icons/head_empty.png", below, upper});
  UpdatePlayerHeadIcon(view, 0);
  CHECK(seen.Skin() == "ordinary");
  UpdatePlayerHeadAndFrame(view, HeadAndFrame{.headId = 999, .frameId = 999});
  const Texts unknown{"ordinary", "player_head_icons/head_empty.png", below, upper};
  CHECK_MESSAGE(Head() == unknown, "the tables lack both");
}

TEST_CASE_FIXTURE(Icons, "a head with a level keeps nothing of the player before") {
  UpdatePlayerHead(view, player);
  // The second player has no head icon and a frame without a hanging, so the face and the wings of
  // the first must both be cleared.
  UpdatePlayerHead(view, {.level = 13, .headFrame = CosmeticRecord{2}});
  CHECK(Head() == Texts{"world_chat", "player_head_icons/head_empty.png", "plain.png", ""});
  CHECK(seen.Text("lv_label") == "loc_hero_level(13)");
}

TEST_CASE_FIXTURE(Icons, "an emblem shows its alliance, a long name smaller, or that there is none") {
  const View label = view.At("name");
  // Forty wide letters bring the font down to 9; the short name below must bring it back to 11.
  AllianceSummary alliance{.alliId = 5, .name = PlayerText(std::string(40, 'W')), .flagBack = 1, .flagFront = 2};
  UpdateAllianceIconAndName(view, &alliance, &label);
  CHECK(label.Node().getFontSize() == 9);

  const AllianceSummary empty;
  // A summary left at its defaults and a null pointer both mean no alliance. The cast gives the
  // two list elements one type, without which the loop's range could not be deduced.
  for (const AllianceSummary* none : {&empty, static_cast<const AllianceSummary*>(nullptr)}) {
    // Drawn anew in each pass, so that the emblem without an alliance has something to clear and
    // the real one has to show its front again.
    alliance.name = "Owls";
    UpdateAllianceIconAndName(view, &alliance, &label);
    CHECK(label.Node().getFontSize() == 11);
    CHECK(seen.Text("name") == "Owls");
    CHECK(seen.Picture("emblem_mid") == "shield.png");
    CHECK(seen.Picture("emblem_front") == "lion.png");
    CHECK(seen.Shows("emblem_front"));

    UpdateAllianceIconAndName(view, none, &label);
    CHECK(seen.Text("name") == "loc_guild_none");
    CHECK(seen.Picture("emblem_mid") == "ui_personrank/ui_paihangbang_wugonghui.png");
    CHECK_FALSE(seen.Shows("emblem_front"));
  }
}

}  // namespace
}  // namespace game
