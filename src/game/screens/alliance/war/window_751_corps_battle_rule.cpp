/*
 * Shows the rules as tabs, one for each row of ct_corps_war_intro. Choosing a tab or turning a
 * sheet only changes tab_ and sheet_ and asks for a redraw, and UpdateUI then rebuilds the content
 * from these two. A row's type, split at "|", gives the kind of each sheet, and the same index
 * picks that sheet's text and picture out of the other columns. TurnSheet takes the number of
 * sheets from dots_, so it depends on what DrawDots has drawn last.
 */
#include <numeric>
#include <utility>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "tables/ct_corps_war_intro.h"
#include "ui/controls/tabs.h"
#include "ui/lists/scroll_page.h"
#include "ui/placed.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* contentLayout = "popup_info_corps_battle_res.ani";
constexpr std::string_view textKind = "1", pictureKind = "2", buildingsKind = "3";

/// The sheet's entry in a column that has one for each.
std::string EntryOf(std::string_view column, size_t sheet) {
  // A column with fewer entries than there are sheets gives an empty string instead of a read past
  // the end: sheet 2 of "a|b" is "".
  const std::vector<std::string> entries = split(column, "|");
  return sheet < entries.size() ? entries[sheet] : "";
}

/// A row of the list of buildings. The first has none, and introduces the others.
struct BuildingLine {
  // Refers to string literals in DrawBuildings, which live as long as the program, so the view
  // stays valid while the lines are moved into the list.
  std::string_view building;
  std::string text;
};

/// The rules of the alliance war. A tab is one text, or sheets that the player turns.
class WindowCorpsBattleRule final : public WindowBase {
 public:
  WindowCorpsBattleRule() : WindowBase("popup_info_corps_battle.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 326);
    Title("loc_corps_war");
    ClosesOn("guanbi");
    OnButton("shang", [this] { TurnSheet(-1); });
    OnButton("xia", [this] { TurnSheet(+1); });
  }

 private:
  void OnOpen() override {
    tab_ = 0;
    sheet_ = 0;
    tabs_.ScrollToTop();
    Play("", "Push");
  }

  void Select(int64_t tab) {
    // The exchange stores the new tab and yields the old one. A touch on the current tab redraws
    // the tabs alone and keeps the sheet; another tab starts at sheet 0, as it may have fewer
    // sheets than the last.
    if (std::exchange(tab_, tab) == tab) return tabs_.Redraw();
    sheet_ = 0;
    Redraw();
  }

  void TurnSheet(int64_t step) {
    const int64_t count = std::ssize(dots_);
    // A tab without dots has nothing to turn, and the remainder below would divide by zero.
    if (count == 0) return;
    // Adding count keeps the left side from going negative, for which % would give a negative
    // sheet. With three sheets, back from 0 is (0 - 1 + 3) % 3 = 2, and on from 2 is (2 + 1 + 3) %
    // 3 = 0.
    sheet_ = (sheet_ + step + count) % count;
    Redraw();
  }

  void UpdateUI() override {
    DrawTabs();
    // Both are dropped before anything is drawn, since the next sheet may be of the other kind and
    // would share the node with what is left of this one.
    picture_.reset();
    buildings_.reset();
    const ct_corps_war_intro* rule = Table<ct_corps_war_intro>().rowAt(tab_);
    const std::vector<std::string> kinds = rule ? split(rule->type, "|") : std::vector<std::string>();
    DrawDots(std::ssize(kinds));
    // The whole column is compared, so only a row with the single kind "1" becomes a scrolling
    // text.
    const bool isText = rule && rule->type == textKind;
    Show("slider", isText);
    Skin("", isText ? "word" : "pic");
    if (isText) return DrawText(tr(rule->content));
    // Also guards the uses of rule below: without a row, kinds is empty, and sheet_ is never
    // negative.
    if (sheet_ >= std::ssize(kinds)) return;

    const auto sheet = static_cast<size_t>(sheet_);
    const std::string text = tr(EntryOf(rule->content, sheet));
    if (kinds[sheet] == pictureKind) DrawPicture(EntryOf(rule->pic, sheet), text);
    if (kinds[sheet] == buildingsKind) DrawBuildings(text);
  }

  void DrawTabs() {
    constexpr size_t mostInSight = 4;
    std::vector<int64_t> tabs(Table<ct_corps_war_intro>().size());
    // The list's items are the row positions 0, 1, 2 and so on, the same numbers that tab_ holds
    // and rowAt takes.
    std::iota(tabs.begin(), tabs.end(), 0);
    tabs_.SetCanScroll(tabs.size() > mostInSight);
    tabs_.Show(std::move(tabs));
  }

  void DrawTabButton(const int64_t& tab, const Row& row) {
    const ct_corps_war_intro* rule = Table<ct_corps_war_intro>().rowAt(tab);
    DrawTab(row.At("tag_anim"), tab == tab_);
    row.Text("tag_anim/tag_label", rule ? tr(rule->label_key) : "");
    row.OnButton("yeqian", [this, tab] { Select(tab); });
  }

  /// Draws a dot for each sheet, and the arrows. A single sheet has neither.
  void DrawDots(int64_t sheets) {
    constexpr double distance = 20;
    dots_.clear();
    Show("up_anim", sheets > 1);
    Show("next_anim", sheets > 1);
    // A single sheet leaves dots_ empty, and that is what stops TurnSheet there.
    for (int64_t sheet = 0; sheets > 1 && sheet < sheets; ++sheet) {
      // Centres the row of dots on 0: three sheets give -20, 0 and 20, two give -10 and 10.
      const double x = (static_cast<double>(sheet) - static_cast<double>(sheets - 1) / 2) * distance;
      dots_.emplace_back(At("slider_pic_dot"), "popup_info_corps_battle_pic_dot.ani", Placement{.position = {x, 0}});
      DrawTab(dots_.back(), sheet == sheet_);
    }
  }

  void DrawText(std::string_view text) {
    constexpr double margin = 10;
    ScrollPage scroll(At("slider"));
    scroll.AddSpace(margin);
    scroll.AddText(contentLayout, "info_label", text).Hold("", "word", 0);
    scroll.AddSpace(margin);
  }

  void DrawPicture(std::string_view picture, std::string_view text) {
    const Size area = SizeOf("slider_pic");
    picture_.emplace(At("slider_pic"), contentLayout, Placement{.position = {area.width / 2, area.height / 2}});
    picture_->Hold("", "pic", 0);
    picture_->Picture("info_pic", picture);
    ShowScrollText(picture_->At("slider_pic_word"), "popup_info_corps_battle_pic_word.ani", "pic_word", text);
  }

  void DrawBuildings(std::string introduction) {
    std::vector<BuildingLine> lines{{"", std::move(introduction)}};
    // The text's number is the count of lines before the new one is added. The introduction is
    // already there, so "camp" gets 1 and "castlecity" gets 4.
    for (const std::string_view building : {"camp", "city1", "city2", "castlecity"})
      lines.push_back({building, tr(fmt::format("loc_corps_war_battle_intro_page2_2_{}", lines.size()))});
    buildings_.emplace(*this, "slider_pic", ListLayout{.row = contentLayout}, &WindowCorpsBattleRule::DrawBuilding,
                       &WindowCorpsBattleRule::HeightOf);
    buildings_->Show(std::move(lines));
  }

  // Has to tell the two kinds of line apart by the same test as DrawBuilding, or a row's height
  // would not fit its content.
  double HeightOf(const BuildingLine& line) const { return line.building.empty() ? 26 : 72; }

  void DrawBuilding(const BuildingLine& line, const Row& row) {
    row.Hold("", line.building.empty() ? "word" : "build", 0);
    if (line.building.empty()) {
      row.Place("info_label", {row.PositionOf("info_label").x, 6.5});
      return row.Text("info_label", line.text);
    }
    row.Skin("build_icon", line.building);
    row.Text("build_build_icon", line.text);
  }

  List<int64_t> tabs_{
      *this,
      "slider_tag",
      {.row = "tag_btn_popup_info_corps_battle.ani", .rowHeight = 105, .isSideways = true, .offset = {0, -14}},
      &WindowCorpsBattleRule::DrawTabButton};
  int64_t tab_ = 0, sheet_ = 0;  // from 0
  std::vector<Placed> dots_;
  // These two share "slider_pic".
  std::optional<Placed> picture_;
  std::optional<List<BuildingLine>> buildings_;
};

}  // namespace
REGISTER_WINDOW(CorpsBattleRule, WindowCorpsBattleRule);

}  // namespace game
