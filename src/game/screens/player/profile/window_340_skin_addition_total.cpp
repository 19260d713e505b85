/*
 * Lists the stars of the player's cosmetics by kind and in total, followed by the bonuses for the
 * present total and for one star more. UpdateUI builds the rows afresh each time and hands them to
 * the mixed list. Each row carries its height and a function that draws it, and picks its look by
 * the animation it plays.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "shared/players/cosmetic_catalogue.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

/// All rows have this layout; their animation says what they are.
constexpr const char* rowLayout = "popup_popup_player_skin_add_attribute_res.ani";

/// A whole number keeps one decimal: "5.0%", "2.25%".
std::string FormatPercent(double percent) {
  // Up to 14 significant digits are kept, which hides rounding noise such as 0.30000000000000004.
  // 5 prints as 5 and gains .0, while 2.25 already has a point. The search for e leaves a number
  // in exponent form without the added decimal.
  const std::string number = fmt::format("{:.14g}", percent);
  return number + (number.find_first_of(".e") == std::string::npos ? ".0%" : "%");
}

void DrawTotals(const Row& row) {
  const auto drawPair = [&](std::string_view place, const char* name, const std::string& value) {
    row.Text(fmt::format("skin_name_label{}", place), tr(name));
    row.Text(fmt::format("star_number_label{}", place), value);
  };
  row.Play("", "res1");
  drawPair("1", "loc_player_skin_buff_tips_1", tr("loc_player_skin_buff_tips_2"));
  drawPair("2", "loc_player_frame", TextOf(GetSkinTotalStar(CosmeticKind::Frame)));
  drawPair("3", "loc_player_skin_castle", TextOf(GetSkinTotalStar(CosmeticKind::CastleSkin)));
  drawPair("4", "loc_player_skin_name_frame", TextOf(GetSkinTotalStar(CosmeticKind::NameBoardSkin)));
  drawPair("5", "loc_player_skin_march", TextOf(GetSkinTotalStar(CosmeticKind::MarchSkin)));
  // Called without a kind, GetSkinTotalStar gives the total that also selects the bonuses below.
  drawPair("1_1", "loc_player_skin_buff_tips_3", TextOf(GetSkinTotalStar()));
}

/// Nothing for a number of stars that the table lacks, such as the one after the last.
void AddBonuses(std::vector<MixedRow>& rows, int64_t stars, const char* when) {
  // The row number is one above the number of stars, so that no stars at all has row 1. With 7
  // stars the present bonuses come from row 8, and the call for the next star reads row 9.
  const ct_skin_buff* bonuses = Table<ct_skin_buff>().row(stars + 1);
  if (!bonuses) return;
  rows.push_back({rowLayout, 24, [stars, when](const Row& row) {
                    row.Play("", "res2");
                    row.Text("add_name_label1", tr("loc_collection_addition_effect", stars));
                    row.Text("attribute_name_label1", tr(when));
                  }});
  for (const auto& line : skinBonusLines) {
    // The name and the percentage are captured by value, because the function that draws the row
    // may run after this one has returned.
    rows.push_back({rowLayout, 18, [name = line.first, percent = bonuses->*line.second](const Row& row) {
                      row.Play("", "res3");
                      row.Text("add_name_label2", tr(name));
                      row.Text("attribute_name_label2", FormatPercent(percent));
                    }});
  }
}

/// The stars of the player's cosmetics, and what they give now and with one more.
class WindowSkinAdditionTotal final : public WindowBase {
 public:
  WindowSkinAdditionTotal() : WindowBase("popup_popup_player_skin_add_attribute.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_collection_addition_overview");
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    std::vector<MixedRow> rows = {{rowLayout, 130, DrawTotals}};
    AddBonuses(rows, GetSkinTotalStar(), "loc_collection_addition_now");
    AddBonuses(rows, GetSkinTotalStar() + 1, "loc_collection_addition_next");
    list_.Show(std::move(rows));
  }

  MixedList list_{*this, "slider"};
};

}  // namespace
REGISTER_WINDOW(SkinAdditionTotal, WindowSkinAdditionTotal);

}  // namespace game
