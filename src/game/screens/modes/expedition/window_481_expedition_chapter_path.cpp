/*
 * Draws the sideways path of a land's levels as a list of pages of up to five. UpdateUI reads how
 * many levels are passed, cuts the visible ones into pages and hands them to the list, which calls
 * back for each page's width and drawing. Lines, skins and buttons all depend on that passed
 * count, so it is set before the list is filled. A tap on a level that has been reached opens a
 * small tip, from which the player attacks or asks for a record.
 */
#include <algorithm>
#include <cmath>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/modes/data_expedition.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_item.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t levelsOnPage = 5, mostStars = 3;
constexpr double pageWidth = 669, levelWidth = 133.8;

// At least one page, and one level more for each begun 183.8 of width beyond it. A screen 669 wide
// or narrower gives 5, one of 769 gives 6, and one of 900 has 231 to spare and gives 7.
int64_t CountLevelsThatFit() {
  constexpr double widthOfOneMore = 183.8;
  const double spare = std::max(GetScreenSize().width - pageWidth, 0.0);
  return levelsOnPage + static_cast<int64_t>(std::ceil(spare / widthOfOneMore));
}

void ShowLevelActions(Screen& path, const View& anchor, const ExpeditionAttackParams& level) {
  const bool isMastered = GetExpeditionLevelStars(level.expeditionType, level.levelId) == mostStars;
  const Tip tip("expedition_barrier_build_btn_push.ani");
  tip.Play("", "out");
  tip.Skin("", isMastered ? "btn1" : "btn2");
  tip.Text("record_anim/btn_label", tr("loc_expedition_record"));
  tip.Text("attack_anim/btn_label", tr("loc_expedition_button_attack"));
  // The handler is tied to the path and not to the tip, because the tip closes as soon as the
  // request has been sent, before the reply is there.
  const auto showRecord =
      path.WhileOpen([](const Protocol4510Reply& reply) { OpenWindow(ExpeditionRecordParams{reply.record}); });
  tip.OnButton("jilu", [level, showRecord] {
    RequestExpeditionRecord(level.levelId, showRecord);
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
  });
  tip.OnButton("jingong", [level] {
    OpenWindow(level);
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
  });
  tip.ShowAt(anchor.OnScreen(), {.levels = 1});
}

/// What waits for the first victory there.
void DrawPrize(const ct_expedition_information& level, int64_t stars, const Row& place) {
  const View icon = place.At("item_anim");
  const int64_t itemId = ToNumber(level.show_reward);
  // The prize goes once the level has a star, and an id that the item table lacks shows nothing.
  // The button is connected for a visible prize alone.
  const bool isShown = stars <= 0 && Table<ct_item>().row(itemId);
  icon.Show("", isShown);
  if (!isShown) return;
  UpdateItemIcon(icon, {.itemId = itemId, .skin = "reward"});
  place.OnButton("item", [icon, itemId] { ShowItemTips(icon, itemId); });
}

/// The levels that the player has passed and the next two, or as many as fill the screen. A page has five.
class ExpeditionPath final : public Screen {
 public:
  ExpeditionPath(WindowBase& window, const ExpeditionChapterParams& params) : Screen(window), params_(params) {}

 private:
  // Twelve visible levels give pages with 0, 5 and 10 before them and 5, 5 and 2 levels on them;
  // the third is the last.
  struct Page {
    int64_t before;  // levels on the pages before it
    std::vector<int64_t> levelIds = {};
    bool isLast = false;
    int64_t Count() const { return std::ssize(levelIds); }
  };

  int64_t Type() const { return params_.expeditionType; }

  void UpdateUI() override {
    // Set before the list is filled, as DrawLines and DrawLevel compare with it.
    passed_ = GetPassedExpeditionLevels(Type());
    const auto levels = GetExpeditionLevels(Type());
    // If 6 levels fit, a player who has passed 2 sees 6, and one who has passed 8 sees 10. The
    // land's own number of levels is the upper limit.
    const int64_t shown = std::min<int64_t>(std::max(CountLevelsThatFit(), passed_ + 2), std::ssize(levels));
    std::vector<Page> pages;
    for (int64_t index = 0; index < shown; ++index) {
      if (index % levelsOnPage == 0) pages.push_back({.before = index, .isLast = index + levelsOnPage >= shown});
      pages.back().levelIds.push_back(levels[index]->id);
    }
    // Worked out before `pages` is moved into the list. With fewer than five levels passed the
    // list starts at the first page, otherwise at the last one.
    const size_t first = passed_ < levelsOnPage || pages.empty() ? 0 : pages.size() - 1;
    list_.Show(std::move(pages));
    // The pointer has expired on the first draw of an opening, so the list scrolls then. Later
    // draws in the same opening leave it where the player has moved it.
    if (scrolledIn_.expired()) list_.ScrollTo(first);
    scrolledIn_ = Opening();
  }

  // A page that is not full is narrower: two levels take floor(267.6) + 50 = 317, against 669 for
  // five.
  double WidthOf(const Page& page) const {
    constexpr double margins = 50;
    if (page.Count() == levelsOnPage) return pageWidth;
    return std::floor(static_cast<double>(page.Count()) * levelWidth) + margins;
  }

  void DrawPage(const Page& page, const Row& row) {
    const Row map = row.At("map");
    // Shifts the map by half the width of the levels that are missing: a page of two moves it by 3
    // * 133.8 / 2 = 200.7, a full page by 0.
    map.Place("", {static_cast<double>(levelsOnPage - page.Count()) * levelWidth / 2, map.PositionOf().y});
    DrawLines(page, map);
    for (int64_t place = 1; place <= levelsOnPage; ++place) {
      const Row node = map.At("barrier_anim", place);
      node.Show("", place <= page.Count());
      // The check also keeps the index within levelIds, which has no entries for the hidden nodes.
      if (place <= page.Count()) DrawLevel(page.levelIds[place - 1], page.before + place, node);
    }
  }

  /// Each leads to the level of its number, and the sixth to the next page. It is green once the level that it leaves
  /// is passed.
  void DrawLines(const Page& page, const View& map) const {
    for (int64_t number = 1; number <= levelsOnPage + 1; ++number) {
      const int64_t from = page.before + number - 1;
      const bool isBeyondEnd = page.isLast && (number == page.Count() + 1 || number > levelsOnPage);
      const View line = map.At("line", number);
      line.Show("", from > 0 && !isBeyondEnd);
      line.Hold("", fmt::format("{}{}", from <= passed_ ? "green" : "white", number), 0);
    }
  }

  /// `number` counts from 1 along the land.
  void DrawLevel(int64_t levelId, int64_t number, const Row& place) {
    const ct_expedition_information& level = Table<ct_expedition_information>().at(levelId);
    const int64_t stars = GetExpeditionLevelStars(Type(), level.id);
    const bool hasStars = stars >= 1 && stars <= mostStars;
    place.Skin("", stars == mostStars ? level.skin + "_grey" : level.skin);
    place.Play("name_anim", hasStars ? "star" : "name");
    if (hasStars) place.Skin("name_anim", fmt::format("star{}", stars));
    place.Text("name_anim/name_label", tr(level.level_name, number));
    DrawPrize(level, stars, place);
    // The level after the last passed one is open too: with 8 passed, a tap on level 9 shows the
    // actions and one on level 10 warns. The handler keeps copies, as the row and the table
    // reference are local to this draw.
    place.OnButton("barrier", [this, isReached = number <= passed_ + 1, anchor = View(place.At("btn_push")),
                               attack = ExpeditionAttackParams{level.id, Type()}] {
      isReached ? ShowLevelActions(*this, anchor, attack) : Warn("loc_expedition_previous_complete_tips");
    });
  }

  const ExpeditionChapterParams& params_;  // the window's
  int64_t passed_ = 0;
  std::weak_ptr<const void> scrolledIn_;  // the opening in which the list went to the current page
  // Pages differ in width, so the list asks WidthOf for each page besides drawing it with
  // DrawPage.
  List<Page> list_{*this,
                   "slider",
                   {.row = "expedition_barrier_map_circulate.ani", .isSideways = true},
                   &ExpeditionPath::DrawPage,
                   &ExpeditionPath::WidthOf};
};

}  // namespace

std::shared_ptr<Screen> MakeExpeditionPath(WindowBase& window, const ExpeditionChapterParams& params) {
  constexpr double height = 306;
  window.Width("slider", GetScreenSize().width);  // first, as a list takes the size that its node has when it is made
  window.Height("slider", height);
  return std::make_shared<ExpeditionPath>(window, params);
}

}  // namespace game
