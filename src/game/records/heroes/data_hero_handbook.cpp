/*
 * Keeps the player's handbook of heroes and derives from it the attack and health bonuses and the
 * count of awakened models. Server replies write the records into gHeroData.books, the bonus is
 * then recomputed from the claimed stars, and events tell the screens. The bonus is stored, not
 * computed on reading, so code that changes the records has to refresh it before it announces the
 * change.
 */
#include "records/heroes/data_hero_handbook.h"
#include "core/among.h"
#include "core/events.h"
#include "core/network.h"
#include "core/tables.h"
#include "records/player/data_login.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_handbook.h"

namespace game {
namespace {

// Goes through the stars upwards and keeps the first row seen for a model: one with rows for stars
// 3 and 4 is represented by its row for star 3. Rows with a star outside 2 to 5 yield no page.
std::vector<const ct_hero_collection*> ReadPages() {
  constexpr int64_t firstStar = 2, lastStar = 5;
  std::vector<const ct_hero_collection*> pages;
  std::set<int64_t> models;
  for (int64_t star = firstStar; star <= lastStar; ++star) {
    for (const ct_hero_collection* row : Table<ct_hero_collection>().rows(&ct_hero_collection::star, star)) {
      if (models.insert(row->hero_id).second) pages.push_back(row);
    }
  }
  return pages;
}

bool IsAwakened(const HandbookRecord& book) { return book.awakenState == HandbookAwakenState::Awakened; }

// Must run after a change to gHeroData.books, or the stored percentages would still reflect the
// old sum of stars.
void UpdateHeroCollectionAddAttr() {
  const HandbookBonus bonus = GetCollectionAttrByStar(GetCurHeroCollectionStarNum());
  gHeroData.booksAddHpPro = bonus.hp;
  gHeroData.booksAddAtkPro = bonus.atk;
}

}  // namespace

const std::vector<const ct_hero_collection*>& GetHeroCollectionList() {
  return gHeroData.booksConfigList.Get(ReadPages);
}

std::vector<const ct_hero_collection*> GetHeroCollectionByQuality() {
  // A copy, because the shared list is handed out by reference and must keep its own order and
  // content.
  std::vector<const ct_hero_collection*> pages = GetHeroCollectionList();
  // Has to come before the sort, whose key looks up the hero row of each page.
  std::erase_if(pages, [](const ct_hero_collection* page) { return !Table<ct_hero>().row(page->hero_id); });
  std::ranges::sort(pages, {}, [](const ct_hero_collection* page) {
    // The negated quality puts higher ones first in an ascending sort: -4 comes before -3. Equal
    // qualities fall back to the model id.
    return std::pair(-Table<ct_hero>().at(page->hero_id).quality, page->hero_id);
  });
  return pages;
}

const HandbookRecord* GetOneCollectionDataByModelId(int64_t modelId) { return FindOrNull(gHeroData.books, modelId); }

bool IsNewGetHero(int64_t modelId) { return gHeroData.getNewHeroModelIdList.contains(modelId); }

int64_t GetClaimedStar(int64_t modelId) {
  const HandbookRecord* book = GetOneCollectionDataByModelId(modelId);
  if (!book) return 0;
  int64_t claimed = 0;
  for (const HandbookStar& entry : book->states) {
    // Later entries overwrite earlier ones, so the result is the highest claimed star as long as
    // the states are listed in ascending order.
    if (entry.state == HandbookStarState::Claimed) claimed = entry.star;
  }
  return claimed;
}

bool HasClaimableStar(int64_t modelId) {
  const HandbookRecord* book = GetOneCollectionDataByModelId(modelId);
  return book && IsAmong(HandbookStarState::Claimable, book->states, &HandbookStar::state);
}

// Sums over the pages, not over the records, so a record whose model has no page adds nothing.
int64_t GetCurHeroCollectionStarNum() {
  int64_t stars = 0;
  for (const ct_hero_collection* page : GetHeroCollectionList()) stars += GetClaimedStar(page->hero_id);
  return stars;
}

// The sum must match a row's star_level exactly; there is no fallback to the next lower row.
HandbookBonus GetCollectionAttrByStar(int64_t starNum) {
  const RowList<ct_hero_handbook> rows = Table<ct_hero_handbook>().rows(&ct_hero_handbook::star_level, starNum);
  return rows.empty() ? HandbookBonus() : HandbookBonus{rows.front()->hp_addition, rows.front()->atk_addition};
}

double GetHeroCollectionAddHpPro() { return gHeroData.booksAddHpPro; }
double GetHeroCollectionAddAtkPro() { return gHeroData.booksAddAtkPro; }

int64_t GetHeroCollectionAwakeCount() {
  return std::ranges::count_if(GetHeroCollectionList(), [](const ct_hero_collection* page) {
    const HandbookRecord* book = GetOneCollectionDataByModelId(page->hero_id);
    return book && IsAwakened(*book);
  });
}

// Unlike GetHeroCollectionAwakeCount, this goes through the records themselves, so awakened models
// without a page count as well.
int64_t GetHeroesAwakeCount() {
  return std::ranges::count_if(gHeroData.books, [](const auto& entry) { return IsAwakened(entry.second); });
}

void RequestHeroCollection(Action onDone) {
  SendRequest(Protocol3412{}, [=](const Protocol3412Reply& reply) {
    // The reply replaces the whole handbook; without clearing, records that it no longer holds
    // would linger.
    gHeroData.books.clear();
    for (const HandbookRecord& book : reply.books) gHeroData.books[book.modelId] = book;
    gHeroData.getNewHeroModelIdList.clear();
    UpdateHeroCollectionAddAttr();
    PushEvent(EVENT_TYPE::e_event_type_update_hero_collection_data);
    if (onDone) onDone();
  });
}

void RequestUpgradeCollection(int64_t modelId, Action onDone) {
  // Not SendOnce: each claim of a model takes its next star, and the developer menu sends many at a time.
  SendRequest(Protocol3413{.modelId = modelId}, [=](const Protocol3413Reply& reply) {
    // Counted before the record is overwritten, as the comparison below needs the old number.
    const int64_t awakenedBefore = GetHeroesAwakeCount();
    if (reply.book) gHeroData.books[reply.book->modelId] = *reply.book;
    UpdateHeroCollectionAddAttr();
    gLoginData.isShowCollectionTotalRedPoint = true;
    const bool haveCapsRisen = GetHeroesAwakeCount() > awakenedBefore;
    PushEvent(EVENT_TYPE::e_event_type_hero_collection_upgrade_success);
    PushEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade);
    if (onDone) onDone();
    // An awakening raises the level and stage caps of other heroes too, so the hero data is
    // fetched again. A claim that awakened nothing skips that request.
    if (haveCapsRisen) RequestHeroData();
  });
}

}  // namespace game
