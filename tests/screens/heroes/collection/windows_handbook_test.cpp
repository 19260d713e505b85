/*
 * Checks the handbook of heroes and the windows it leads to: the list of cards, the overview of
 * bonuses, the list of stars and the claim popup. Each test writes books straight into gHeroData
 * before it opens a window, because the windows draw from there. Presses then leave requests
 * waiting, and the test plays the server by answering or refusing them. What it checks afterwards
 * is the redrawn window.
 */
#include "host/small/sound.h"
#include "records/heroes/data_hero_handbook.h"
#include "screens/heroes/collection/window_418_hero_collection_upgrade.h"
#include "tables/ct_hero_handbook.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

/// Twelve models of one quality, of which four fit on the screen. Model 1 cannot rise; model 2 can be awakened.
struct HandbookWindowsGame : HeroGame {
  static constexpr int64_t claimed = HandbookStarState::Claimed, claimable = HandbookStarState::Claimable;

  HandbookWindowsGame() {
    std::vector<ct_hero> models;
    std::vector<ct_hero_collection> pages;
    for (int64_t id = 1; id <= 12; ++id) {
      ct_hero& model = models.emplace_back(ct_hero{.hero_id = id});
      // The types go round by id: models 3, 6, 9 and 12 get type 1. These are the four rows, model
      // 3 first, that the claim test expects behind its filter.
      model.type = id % 3 + 1, model.quality = 1, model.init_star = 4, model.up_star = id != 1,
      model.is_awake = id == 2;
      pages.push_back({.star = 4, .hero_id = id});
    }
    GivenRows<ct_hero>(models);
    GivenRows<ct_hero_collection>(pages);
    // The first number is the star, the second the bonus that the claim popup shows as a
    // percentage. The zero in the row of star 5 leaves a line out of the overview.
    GivenRows<ct_hero_handbook>({{4, 1, 0.5, 1}, {5, 2.5, 0, 2}, {6, 3, 1, 3}});
  }
};

TEST_CASE_FIXTURE(HandbookWindowsGame, "a handbook card's button says what a press on it does") {
  // An empty toast marks the cases in which a press sends a request; in the others it only
  // explains itself.
  const struct {
    HandbookRecord book;
    std::string skin, caption, toast;
  } cases[] = {
      {{3}, "grey", "loc_collection_activate", "loc_collection_activate_tips(loc_hero_name_3)"},
      {{3, {{4, claimable}, {5, claimable}}}, "blue", "loc_collection_activate", ""},
      {{3, {{4, claimed}, {5, claimable}}}, "blue", "loc_collection_levelup", ""},
      {{3, {{4, claimed}}}, "grey", "loc_collection_levelup", "loc_collection_levelup_tips(loc_hero_name_3"},
      {{1, {{4, claimed}}}, "max", "loc_collection_level_max", "loc_collection_level_max"},
      {{2, {{6, claimed}}, 0}, "grey", "loc_hero_waken", "loc_collection_awaken_tips"},
      {{2, {{6, claimed}}, 1}, "blue", "loc_hero_waken", ""},
      {{2, {{6, claimed}}, 2}, "max", "loc_hero_awakened", "loc_collection_level_max"},
  };
  for (const auto& [book, skin, caption, toast] : cases) {
    // The whole map is replaced, so no book of an earlier case is left to change the next one.
    gHeroData.books = {{book.modelId, book}};
    const Seen card = Open(WindowId::HeroCollection).Row(book.modelId - 1);
    CHECK(card.Skin("btn") == skin);
    CHECK(card.Text(skin == "max" ? "btn/max_label" : "btn/btn/btn_label") == caption);
    card.Press("queren");
    // The refusal also takes the request out of the queue, which has to be empty at the end of
    // each case.
    if (toast.empty()) CHECK(Refuse<Protocol3413>().modelId == book.modelId);
    // A prefix is compared, so a toast may have more arguments than the table names. An empty
    // prefix fits whatever toast came last.
    CHECK(LastToast().starts_with(toast));
    CHECK(WaitingRequests().empty());
  }
}

TEST_CASE_FIXTURE(HandbookWindowsGame, "a claim lights the overview's dot until that is opened") {
  gHeroData.books[3] = {3, {{4, claimable}}};
  const Seen handbook = Open(WindowId::HeroCollection);
  handbook.Press("tga", {.id = 2});
  CHECK(handbook.RowCount() == 4);
  handbook.Row(0).Press("queren");
  Answer<Protocol3413>({.book = HandbookRecord{3, {{4, claimed}}}});
  CHECK(host::small::sounds.HasPlayed(8028));
  CHECK(handbook.Row(0).Skin("btn") == "grey");
  CHECK(handbook.Shows("add_btn/reddot"));
  Refuse<Protocol3412>();
  handbook.Press("yulan");
  CHECK_FALSE(handbook.Shows("add_btn/reddot"));
  CHECK(Seen(WindowId::HeroCollectionAttribute).RowCount() == 5);  // the next step gives no attack
}

TEST_CASE_FIXTURE(HandbookWindowsGame, "the handbook's arrows lead to stars that can be claimed, not to awakenings") {
  // Book 2 has an awakening to claim and book 8 a star. Only the star may draw the arrow and its
  // dot.
  gHeroData.books = {{2, {2, {{6, claimed}}, 1}}, {8, {8, {{4, claimable}}}}};
  const Seen handbook = Open(WindowId::HeroCollection);
  // A row is 126 high, so the quotient is the index of the topmost row.
  const auto firstShown = [&] { return GetScrollOffset(View(handbook.Node("slider"))) / 126; };
  // At the top of the list "page_down" is hidden: that node belongs to the way back, and "page_up"
  // to the rows further on.
  CHECK_FALSE(handbook.Shows("page_down"));
  CHECK(handbook.Shows("page_up/reddot"));
  handbook.Press("xia");
  // Model 8 is on row 7, and the jump stops one row before it. With no star left to lead to, the
  // press on "shang" moves a single row, from 6 to 5.
  CHECK(firstShown() == 6);
  CHECK(handbook.Shows("page_down"));
  CHECK_FALSE(handbook.Shows("page_down/reddot"));
  CHECK_FALSE(handbook.Shows("page_up/reddot"));
  handbook.Press("shang");
  CHECK(firstShown() == 5);
}

TEST_CASE_FIXTURE(HandbookWindowsGame, "the handbook's overview has awakenings only from the first to the last") {
  GivenSettings({{17, "1006,1.5"}, {18, "1007,1"}, {19, "1008,1"}, {20, "1009,1"}, {21, "1030,1"}, {22, "1031,1"}});
  gHeroData.books[2] = {2, {{6, claimed}}, HandbookAwakenState::Awakened};
  const Seen overview = Open(WindowId::HeroCollectionAttribute);
  CHECK(overview.RowCount() == 3 + 9);
  CHECK(overview.Row(4).Text("attribute_label") == "5");
  // The 1.5 of setting 17, with two decimals.
  CHECK(overview.Row(6).Text("attribute_label") == "1.50%");
  overview.Press("xiangqing");
  const Seen stars(WindowId::HeroCollectionStar);
  CHECK(stars.Row(0).Text("star_number_label") == "0");
  CHECK(stars.Row(1).Text("awaken_label") == "loc_hero_awakened");
}

TEST_CASE_FIXTURE(HandbookWindowsGame, "the claim popup shows the bonus before and after the next star") {
  gHeroData.books[3] = {3, {{4, claimed}, {5, claimable}}};
  const Seen popup = Open(HeroCollectionUpgradeParams{3});
  CHECK(popup.Text("fighting_number_label") == "1.00%");
  // Star 4 gives 1 and star 5 gives 2.5. Once 5 is claimed, the next value is the 3 of star 6,
  // which cannot be claimed yet, hence the grey button.
  CHECK(popup.Text("fighting_add_label") == "2.50%");
  popup.Press("queren");
  Answer<Protocol3413>({.book = HandbookRecord{3, {{4, claimed}, {5, claimed}}}});
  CHECK(popup.Text("fighting_add_label") == "3.00%");
  CHECK(popup.Skin("btn_anim") == "grey_kc1");
}

}  // namespace
}  // namespace game
