/*
 * Brings the config tables of heads, frames and skins into one common record, so that a screen can
 * list any kind in the same way. ListCosmetics reads the table of a kind and then orders it by
 * what the player owns. ShowStarBonusTip works on its own: it compares two rows of the star bonus
 * table and shows the differences next to a button.
 */
#include "player/profile/cosmetic_catalogue.h"
#include <utility>
#include "core/localization.h"
#include "core/tables.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tables/ct_skin_buff.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_skin_march.h"
#include "tables/ct_skin_name_board.h"
#include "ui/tip.h"

namespace game {
namespace {

/// `column` of the table becomes that `member`.
template <class Row> std::vector<Cosmetic> ReadTable(CosmeticKind kind, std::string Cosmetic::* member = nullptr,
                                                     std::string Row::* column = nullptr) {
  std::vector<Cosmetic> all;
  for (const Row& row : Table<Row>()) {
    // Both branches are compiled for each table, so a row type needs a `star` field even where the
    // kind leaves it at 0.
    all.push_back({kind, row.id, row.name, row.icon, kind == CosmeticKind::Head ? 0 : row.star});
    // Member and column are given together or not at all; testing one of them is enough.
    if (member) all.back().*member = row.*column;
  }
  return all;
}

std::vector<Cosmetic> ReadCosmetics(CosmeticKind kind) {
  switch (kind) {
    // The row type is spelled out here because there is no column to deduce it from.
    case CosmeticKind::Head: return ReadTable<ct_player_head>(kind);
    case CosmeticKind::Frame: return ReadTable(kind, &Cosmetic::hanging, &ct_player_frame::hanging);
    case CosmeticKind::CastleSkin: return ReadTable(kind, &Cosmetic::preview, &ct_skin_castle::res_city);
    case CosmeticKind::NameBoardSkin: return ReadTable(kind, &Cosmetic::preview, &ct_skin_name_board::res);
    case CosmeticKind::MarchSkin: return ReadTable(kind, &Cosmetic::preview, &ct_skin_march::res_ui);
  }
  return {};
}

constexpr std::pair<const char*, double ct_skin_buff::*> bonusLines[] = {
    {"loc_collection_all_hero_hp_addition", &ct_skin_buff::hero_hp},
    {"loc_collection_all_hero_dps_addition", &ct_skin_buff::hero_atk},
    {"loc_guild_tech_building_hp", &ct_skin_buff::building_hp},
    {"loc_guild_tech_building_atk", &ct_skin_buff::building_atk},
    {"loc_guild_tech_army_hp", &ct_skin_buff::troop_hp},
    {"loc_guild_tech_army_atk", &ct_skin_buff::troop_atk},
    {"loc_elite_equip_1031", &ct_skin_buff::elite_hp},
    {"loc_elite_equip_1030", &ct_skin_buff::elite_atk},
};

}  // namespace

std::vector<Cosmetic> ListCosmetics(CosmeticKind kind) {
  std::vector<Cosmetic> all = ReadCosmetics(kind);
  std::ranges::stable_sort(all, {}, [kind](const Cosmetic& cosmetic) {
    // False sorts before true, so owned ones lead. If 2 and 3 are owned and 1 is not, the order is
    // 2, 3, 1.
    return std::pair(!GetCosmeticData(kind, cosmetic.id), cosmetic.id);
  });
  return all;
}

void ShowStarBonusTip(const View& button, int64_t stars) {
  // Row 1 stands for no stars. With 4 stars and 2 more, rows 5 and 7 are compared, and both have
  // to exist.
  const int64_t presentRow = GetSkinTotalStar() + 1;
  const ct_skin_buff &present = Table<ct_skin_buff>().at(presentRow),
                     &raised = Table<ct_skin_buff>().at(presentRow + stars);
  const Tip tip("tips_player_head_city_star_add.ani");
  tip.Text("title_label", tr("loc_skin_active_preview", stars));
  tip.Text("desc_label", tr("loc_skin_active_preview_addition_para"));
  int64_t number = 0;
  for (const auto& [caption, column] : bonusLines) {
    const View line = tip.At("attribute_anim", ++number);
    line.Text("name_label", tr(caption));
    // The format drops trailing zeros: a difference of 2.5 reads "2.5%" and one of 3.0 reads "3%".
    line.Text("number_label", fmt::format("{:g}%", raised.*column - present.*column));
  }
  const Size size = tip.SizeOf();
  const Offset corner = button.OnScreen();
  // Keeps the tip on the screen. On a screen 1000 wide, a tip 300 wide beside a button at 800
  // moves from 808 to 700; its y is at least its own height.
  tip.ShowAt({std::min(corner.x + 8, GetScreenSize().width - size.width), std::max(corner.y - 8, size.height)});
}

}  // namespace game
