/*
 * These tests draw equipment icons into views and read back the pictures, skins, texts and visible
 * parts. One view is drawn several times in a row, because each drawing has to undo whatever the
 * previous one left. Table rows are set up first, as the icon's picture and corner come from the
 * row of the piece.
 */
#include "shared/equipment/equip_icon.h"
#include "shared/rankings/rank_row.h"
#include "tables/ct_hero_equipment.h"
#include "tests/records/equipment/equipment.h"
#include "tests/support/screens.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the icon of a piece keeps nothing of the one that it has shown before") {
  // No row is given for the last id, so it stands for a piece that the tables lack.
  constexpr int64_t rifle = 1, vest = 2, unknown = 3;
  GivenRows<ct_hero_equipment>(
      {{.id = rifle, .type = 1, .icon = "rifle.png"}, {.id = vest, .type = 2, .icon = "vest.png", .advanced = 1}});
  const auto node = host::NEAnimNode::createNodeFromFile("ui_package_prop_equip.ani");
  const View view(*node);
  const Seen icon(view);

  // Sets every optional part, so that the later calls have something to remove.
  ShowEquipIcon(view, {.equipModelId = rifle, .quality = 4, .level = 7, .isForge = true, .showType = true});
  CHECK(icon.Node("base_icon").getTextureIndex() == 104);
  CHECK(icon.Skin("res_icon/base_icon") == "skin4");
  CHECK(icon.Text("amount") == "loc_hero_level(7)");
  CHECK(icon.Shows("res_icon/awaken_anim"));
  CHECK(icon.Shows("icon_corner"));

  // Without a row the picture must be emptied, or the rifle would remain. The quality that is left
  // out gives skin0.
  ShowEquipIcon(view, {.equipModelId = unknown});
  CHECK(icon.Picture("res_icon/icon") == "");
  CHECK(icon.Skin("res_icon/base_icon") == "skin0");

  ShowEquipIcon(view, {.equipModelId = vest, .isCanMake = true});
  CHECK(icon.Picture("base_icon") == "ui_package/pack_dikuang_equip_rare.png");
  CHECK(icon.Skin("res_icon/frame_icon") == "skin2");
  CHECK(icon.Text("amount") == "");
  CHECK(icon.Shows("corner_forge"));
  // The first two parts were visible after the first call and are not asked for in this one.
  for (const char* part : {"res_icon/awaken_anim", "icon_corner", "hero_corner"}) CHECK_FALSE(icon.Shows(part));
}

TEST_CASE_FIXTURE(EquipmentGame, "a piece in a leaderboard has the corner of its type, and one without a row no icon") {
  // A copy of an existing row, changed only in its type, which the corner depends on.
  ct_hero_equipment model = Table<ct_hero_equipment>().at(1);
  model.type = 1;
  GivenRows<ct_hero_equipment>({model});
  const auto node = host::NEAnimNode::createNodeFromFile("ranking_list_popup_common1_res.ani");
  const View view(*node);
  view.Skin("", "equip");
  ShowRankEquip(view, Piece(1));
  CHECK(Seen(view).Shows("equip_icon/icon_corner"));
  EquipRecord unknown = Piece(2);
  unknown.cfgId = 99;
  ShowRankEquip(view, unknown);
  CHECK_FALSE(Seen(view).Shows("equip_icon"));
  // The icon hidden by the unknown piece must come back when the same row is used for a known one.
  ShowRankEquip(view, Piece(1));
  CHECK(Seen(view).Shows("equip_icon"));
}

}  // namespace
}  // namespace game
