/*
 * Checks how stars claimed for hero models become handbook pages, a bonus and follow-up requests.
 * The fixture loads two tables and answers the list request 3412, so each case starts from a
 * claimed sum of 5. A case then replaces the list or claims through 3413, and reads the getters,
 * the event count and the waiting requests.
 */
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_login.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using namespace HandbookStarState;
using HandbookAwakenState::Awakened;

struct Handbook : HeroGame {
  Handbook() {
    // Model 20 has rows for stars 4 and 2 and gets its page from 2; model 40 has a row for star 6
    // alone and gets no page.
    GivenTable("ct_hero_collection", "hero_id,star\n30,3\n20,4\n20,2\n40,6\n10,2");
    GivenTable("ct_hero_handbook", "id,star_level,hp_addition,atk_addition\n1,5,1.5,0.5\n2,6,2,1");
    RequestHeroCollection();
    Answer<Protocol3412>({.books = {{.modelId = 10, .states = {{2, Claimed}}},
                                    {.modelId = 20, .states = {{2, Claimed}, {3, Claimed}, {4, Claimable}}},
                                    {.modelId = 30, .states = {{3, Claimable}}},
                                    {.modelId = 40, .states = {{6, Claimed}}, .awakenState = Awakened}}});
  }
};

TEST_CASE_FIXTURE(Handbook, "each model has one page, by its lowest star from two to five") {
  std::vector<Numbers> pages;
  for (const ct_hero_collection* page : GetHeroCollectionList()) pages.push_back({page->hero_id, page->star});
  CHECK(pages == std::vector<Numbers>{{20, 2}, {10, 2}, {30, 3}});
}

TEST_CASE_FIXTURE(
    Handbook, "the bonus follows the last claimed stars of the pages, and a model without one counts for the caps") {
  // Model 20 counts 3, because its star 4 is claimable but not yet claimed; the sum of 5 reaches
  // the first bonus row.
  CHECK(GetCurHeroCollectionStarNum() == 2 + 3);
  CHECK(GetHeroCollectionAddHpPro() == 1.5);
  CHECK(GetHeroCollectionAddAtkPro() == 0.5);
  CHECK(GetHeroCollectionAwakeCount() == 0);
  CHECK(GetHeroesAwakeCount() == 1);

  RequestHeroCollection();
  Answer<Protocol3412>();
  CHECK(GetOneCollectionDataByModelId(10) == nullptr);
  CHECK(GetHeroCollectionAddHpPro() == 0);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_update_hero_collection_data) == 2);
}

TEST_CASE_FIXTURE(Handbook, "a claim raises the bonus, and only an awakening fetches the roster again") {
  HandbookRecord book{.modelId = 20, .states = {{2, Claimed}, {3, Claimed}, {4, Claimed}}};
  RequestUpgradeCollection(20);
  CHECK(Answer<Protocol3413>({.book = book}).modelId == 20);
  // The sum is now 2 + 4 = 6, which reaches the second row.
  CHECK(GetHeroCollectionAddHpPro() == 2);
  CHECK(gLoginData.isShowCollectionTotalRedPoint);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_collection_upgrade_success) == 1);
  CHECK(WaitingRequests().empty());

  book.awakenState = Awakened;
  // Stays unset unless the continuation runs, so the comparison with an empty list proves both
  // that it ran and that 3400 was not yet sent.
  std::optional<Numbers> sentBeforeContinuation;
  RequestUpgradeCollection(20, [&] { sentBeforeContinuation = WaitingRequests(); });
  Answer<Protocol3413>({.book = book});
  CHECK(GetHeroCollectionAwakeCount() == 1);
  CHECK(sentBeforeContinuation == Numbers{});
  CHECK(WaitingRequests() == Numbers{3400});
}

}  // namespace
}  // namespace game
