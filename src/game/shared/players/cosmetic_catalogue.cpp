/*
 * Reads the cosmetics of five differently shaped tables into one struct, and shows one of them in
 * a window. ListCosmetics and GetCosmetic both go through ReadCosmetics, which reads the table of
 * the kind afresh on each call, so nothing is cached here. The kind stored in a cosmetic later
 * tells ShowCosmeticPreview which node and which way of drawing to use. The tip on star bonuses
 * stands apart from this and works on the table of bonuses by star count.
 */
#include "shared/players/cosmetic_catalogue.h"
#include <stdexcept>
#include <utility>
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/enums.h"
#include "records/city/data_building.h"
#include "shared/icons/building_icon.h"
#include "shared/players/player_icons.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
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
    // The kind is tested at run time, so every row type needs a star column to compile, the heads'
    // too, though theirs is ignored. The fields not named here stay empty unless `member` fills
    // one.
    all.push_back({kind, row.id, row.name, row.icon, kind == CosmeticKind::Head ? 0 : row.star});
    // The two pointers go together: whoever passes `member` must pass `column`.
    if (member) all.back().*member = row.*column;
  }
  return all;
}

std::vector<Cosmetic> ReadCosmetics(CosmeticKind kind) {
  switch (kind) {
    case CosmeticKind::Head: return ReadTable<ct_player_head>(kind);
    case CosmeticKind::Frame: return ReadTable(kind, &Cosmetic::hanging, &ct_player_frame::hanging);
    case CosmeticKind::CastleSkin: return ReadTable(kind, &Cosmetic::preview, &ct_skin_castle::res_city);
    case CosmeticKind::NameBoardSkin: return ReadTable(kind, &Cosmetic::preview, &ct_skin_name_board::res);
    case CosmeticKind::MarchSkin: return ReadTable(kind, &Cosmetic::preview, &ct_skin_march::res_ui);
  }
  return {};
}

/// Shows the head or the frame together with what the player wears of the other kind.
void PreviewHead(const View& head, const Cosmetic& cosmetic) {
  const bool isFrame = cosmetic.kind == CosmeticKind::Frame;
  UpdatePlayerHeadAndFrame(head, {.headId = isFrame ? gCosmeticData.useHead.cfgId : cosmetic.id,
                                  .frameId = isFrame ? cosmetic.id : gCosmeticData.useFrame.cfgId});
  // Tested after the update, which sets this texture: a frame may have no hanging picture, and
  // then the node is hidden.
  head.Show("frame_upper", !head.Node("frame_upper").getTextureName().empty());
}

/// A cosmetic without a layout leaves the node bare: the window may have shown another one there.
bool LoadPreview(const View& node, const Cosmetic& skin) {
  node.Load("", skin.preview);
  return !skin.preview.empty();
}

/// The plain skin shows the player's headquarters as they stand.
void PreviewCastle(const View& castle, const Cosmetic& skin) {
  if (skin.id == defaultSkinId) {
    const std::vector<ZULBuilding> bases = GetBuildingsByModelID(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base);
    // Without a headquarters the node keeps what it shows, and the animation below is still played
    // on it.
    if (!bases.empty()) ChangeBuildingAnim(castle, bases.front());
  } else if (!LoadPreview(castle, skin)) {
    return;
  }
  // The variant with the effect is preferred, but not every layout has it.
  const bool hasEffect = castle.Node().sharedData().hasAnimationNamed("ui_build_ui1_eff");
  castle.Play("", hasEffect ? "ui_build_ui1_eff" : "ui_build_ui1");
}

void PreviewLayout(const View& node, const Cosmetic& skin, std::string_view animation) {
  if (LoadPreview(node, skin)) node.Play("", animation);
}

}  // namespace

std::vector<Cosmetic> ListCosmetics(CosmeticKind kind) {
  std::vector<Cosmetic> all = ReadCosmetics(kind);
  // False sorts before true, so owned ones lead: with 3 and 7 owned and 1 not, the order is 3, 7,
  // 1.
  std::ranges::stable_sort(all, {}, [kind](const Cosmetic& cosmetic) {
    return std::pair(!GetCosmeticData(kind, cosmetic.id), cosmetic.id);
  });
  return all;
}

Cosmetic GetCosmetic(CosmeticKind kind, int64_t id) {
  for (Cosmetic& cosmetic : ReadCosmetics(kind)) {
    // The list is a temporary that lives until the loop is left, so its element can be moved out
    // instead of copied.
    if (cosmetic.id == id) return std::move(cosmetic);
  }
  throw std::out_of_range(fmt::format("there is no cosmetic {} of kind {}", id, static_cast<int>(kind)));
}

void ShowCosmeticPreview(const View& window, const Cosmetic& cosmetic) {
  switch (cosmetic.kind) {
    case CosmeticKind::Head:
    case CosmeticKind::Frame: return PreviewHead(window.At("player_head_anim"), cosmetic);
    case CosmeticKind::CastleSkin: return PreviewCastle(window.At("city_anim"), cosmetic);
    case CosmeticKind::NameBoardSkin: return PreviewLayout(window.At("build_name_frame"), cosmetic, "eff");
    case CosmeticKind::MarchSkin: return PreviewLayout(window.At("march_anim"), cosmetic, "idle");
  }
}

void ShowStarBonusTip(const View& button, int64_t stars) {
  // Rows are counted from 1 for no stars at all. With 4 stars and 2 more to come, rows 5 and 7 are
  // compared, and the table must hold both.
  const int64_t presentRow = GetSkinTotalStar() + 1;
  const ct_skin_buff &present = Table<ct_skin_buff>().at(presentRow),
                     &raised = Table<ct_skin_buff>().at(presentRow + stars);
  const Tip tip("tips_player_head_city_star_add.ani");
  tip.Text("title_label", tr("loc_skin_active_preview", stars));
  tip.Text("desc_label", tr("loc_skin_active_preview_addition_para"));
  int64_t number = 0;
  for (const auto& [caption, column] : skinBonusLines) {
    // The lines are nodes numbered from 1 in the order of skinBonusLines, so the tip's layout
    // needs one for each entry there.
    const View line = tip.At("attribute_anim", ++number);
    line.Text("name_label", tr(caption));
    // The format drops trailing zeros: a rise from 10 to 12.5 reads "2.5%", one from 10 to 13
    // reads "3%".
    line.Text("number_label", fmt::format("{:g}%", raised.*column - present.*column));
  }
  const Size size = tip.SizeOf();
  const Offset corner = button.OnScreen();
  // Moved left where it would pass the right edge: on a screen 480 wide, a tip of 200 for a button
  // at 400 stands at 280, not 408. Its y is never less than its height.
  tip.ShowAt({std::min(corner.x + 8, GetScreenSize().width - size.width), std::max(corner.y - 8, size.height)});
}

}  // namespace game
