/*
 * Works out how heroes, commanders and recruitment pools change, starting from the client's
 * present records. There are two ways in: AnswerAboutHeroes makes a whole reply by itself from a
 * changed copy of a record, and ContinueAboutHeroes takes a reply written in the files and brings
 * it up to date. The client's data is only read, so a change counts for later requests once the
 * client has taken in the reply. Where a record or table row is lacking, the first gives nothing
 * and the second mostly leaves the written reply as it is.
 */
#include "codec/type_info.h"
#include "core/tables.h"
#include "core/timeutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "protocol/module_33_bag.h"
#include "records/heroes/data_hero.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_commander.h"
#include "records/player/data_recruit.h"
#include "tables/ct_commander_level.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_item.h"
#include "tables/ct_new_commander.h"

namespace demo {
namespace {

using namespace game;

/// What was claimed stays claimed.
std::optional<Protocol3412Reply> Answer(const Protocol3412&) {
  // No books means that the client has not been told of them yet.
  if (gHeroData.books.empty()) return std::nullopt;
  Protocol3412Reply reply;
  for (const auto& [modelId, book] : gHeroData.books) reply.books.push_back(book);
  return reply;
}

// Growing. A hero who is unknown here, or whom a made-up message has named and no table, is left to the files, which
// refuse.

std::optional<Protocol3401Reply> Feed(HeroRecord hero, const std::vector<ItemRecord>& items) {
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  if (!model) return std::nullopt;
  for (const ItemRecord& item : items) hero.exp += Table<ct_item>().at(item.itemId).item_para1 * item.count;
  // The cap is worked out once, from the hero as he was before the meal.
  for (const int64_t cap = GetLevelCap(ToHeroState(hero)); hero.level < cap; ++hero.level) {
    // The price of a level stands in the row of the level to be reached.
    const ct_hero_level* next = Table<ct_hero_level>().row(model->quality, hero.level + 1);
    if (!next) return std::nullopt;
    if (hero.exp < next->exp) return Protocol3401Reply{.hero = hero};
    hero.exp -= next->exp;
  }
  // At the cap whatever experience is left over is lost.
  hero.exp = 0;
  return Protocol3401Reply{.hero = hero};
}

std::optional<Protocol3401Reply> Answer(const Protocol3401& request) {
  // The same number may be that of a hero or of a commander; heroes are looked up first.
  if (const Hero* hero = GetHeroDataByHeroId(request.heroId)) return Feed(*hero, request.items);
  const CommanderRecord* owned = GetCommander(request.heroId);
  if (!owned) return std::nullopt;
  CommanderRecord commander = *owned;
  for (const ItemRecord& item : request.items)
    commander.exp += Table<ct_item>().at(item.itemId).item_para1 * item.count;
  const ct_new_commander* model = Table<ct_new_commander>().row(commander.heroId);
  if (!model) return std::nullopt;
  for (; commander.level < model->level; ++commander.level) {
    // Unlike a hero's, a commander's price stands in the row of the level he leaves. At the
    // highest level he also keeps what is left over.
    const ct_commander_level* level = Table<ct_commander_level>().row(commander.heroId, commander.level);
    if (!level) return std::nullopt;
    if (commander.exp < level->levelup_exp) break;
    commander.exp -= level->levelup_exp;
  }
  return Protocol3401Reply{.heroInfo = commander};
}

/// Sergeant Kovac fails once, and then has a better chance.
std::optional<Protocol3402Reply> Answer(const Protocol3402& request) {
  constexpr int64_t unluckyModel = 301, betterChance = 10;
  if (const Hero* owned = GetHeroDataByHeroId(request.upHeroId)) {
    HeroRecord hero = *owned;
    // The raised chance doubles as the memory of the failure. The first try finds 0, fails and
    // stores 10; the second finds 10, succeeds and clears it, so the next stage begins with a
    // failure again.
    const bool succeeds = hero.modelId != unluckyModel || hero.upStageRate > 0;
    hero.upStageRate = succeeds ? 0 : betterChance;
    if (succeeds) ++hero.stage;
    return Protocol3402Reply{.hero = hero, .result = succeeds};
  }
  // Heroes are named by upHeroId and commanders by heroId. A commander's promotion does not fail.
  const CommanderRecord* owned = GetCommander(request.heroId);
  if (!owned) return std::nullopt;
  CommanderRecord commander = *owned;
  ++commander.stage;
  return Protocol3402Reply{.heroInfo = commander};
}

std::optional<Protocol3403Reply> Answer(const Protocol3403& request) {
  if (const Hero* owned = GetHeroDataByHeroId(request.upHeroId)) {
    HeroRecord hero = *owned;
    ++hero.star;
    return Protocol3403Reply{.hero = hero};
  }
  // Without a hero, a heroId other than zero brings a new commander at level 1.
  if (request.heroId == 0) return std::nullopt;
  return Protocol3403Reply{.heroInfo = CommanderRecord{.heroId = request.heroId, .level = 1}};
}

std::optional<Protocol3404Reply> Answer(const Protocol3404& request) {
  const Hero* owned = GetHeroDataByHeroId(request.heroId);
  if (!owned) return std::nullopt;
  // Whatever is not named here, such as experience, stage and friendships, falls back to its
  // default. Stars return to those he came with, while equipment and skin stay.
  const HeroRecord fresh{.heroId = owned->heroId,
                         .modelId = owned->modelId,
                         .level = 1,
                         .star = owned->initStar,
                         .initStar = owned->initStar,
                         .equips = owned->equips,
                         .skinId = owned->skinId};
  return Protocol3404Reply{.hero = fresh, .award = ToAward(GetResetHeroReward(owned->heroId))};
}

std::optional<Protocol3406Reply> Answer(const Protocol3406& request) {
  std::vector<Amount> due;
  for (const int64_t heroId : request.heroIds) {
    // One unknown hero stops the whole request, so no part of the award is paid.
    if (!GetHeroDataByHeroId(heroId)) return std::nullopt;
    for (const Amount& item : GetHeroDecomposeRewards(heroId, request.diamondDouble).items) AddAmount(due, item);
    // What was spent on raising a hero is returned on top of what he is worth himself.
    for (const Amount& returned : GetResetHeroReward(heroId)) AddAmount(due, returned);
  }
  return Protocol3406Reply{.award = ToAward(due)};
}

std::optional<Protocol3411Reply> Answer(const Protocol3411& request) {
  const Hero* owned = GetHeroDataByHeroId(request.heroId);
  if (!owned) return std::nullopt;
  HeroRecord hero = *owned;
  ++hero.friendships[request.friendshipId];
  return Protocol3411Reply{.hero = hero};
}

std::optional<Protocol3422Reply> Answer(const Protocol3422& request) {
  const Hero* owned = GetHeroDataByHeroId(request.awakeHeroId);
  if (!owned) return std::nullopt;
  HeroRecord hero = *owned;
  ++hero.awakes[request.type];
  return Protocol3422Reply{.hero = hero};
}

// What goes on from where it was

/// A file always names the same new heroes. A second one of a number gets the next that is free. The random player also
/// forges the highest number that there is, which has no next.
void Renumber(std::vector<HeroRecord>& heroes) {
  int64_t highest = 0;
  for (const Hero& hero : gHeroData.heroes) {
    // The highest possible number is passed over, since counting on from it would leave the valid
    // range.
    if (hero.heroId < codec::largestQuantity) highest = std::max(highest, hero.heroId);
  }
  for (HeroRecord& hero : heroes) {
    // Only numbers already taken are changed. If the client has 5 and 9, new heroes 5 and 6 become
    // 10 and 6; a further clash would get 11.
    if (GetHeroDataByHeroId(hero.heroId)) hero.heroId = ++highest;
  }
}

Award WithNewHeroes(Award award) {
  Renumber(award.heroes);
  return award;
}

Protocol3301Reply Continue(Deeds&, const Protocol3301&, Protocol3301Reply reply) {
  if (reply.award) reply.award = WithNewHeroes(*reply.award);
  return reply;
}

/// Whoever was raised, locked or dismissed stays so.
Protocol3400Reply Continue(Deeds&, const Protocol3400&, Protocol3400Reply reply) {
  // An empty list means the login, when only the file knows the heroes. Afterwards nothing of the
  // written reply is used.
  if (gHeroData.heroes.empty()) return reply;
  reply = {.capacity = gHeroData.capacity, .wounded = gHeroData.woundHeroes};
  for (const Hero& hero : gHeroData.heroes) reply.heroes.push_back(hero);
  for (const auto& [skinId, skin] : gHeroData.heroSkins) reply.skins.push_back(skin);
  return reply;
}

Protocol3407Reply Continue(Deeds&, const Protocol3407&, const Protocol3407Reply& reply) {
  // The file's reply serves only until the client has information of its own.
  return gHeroData.rebornInfo.value_or(reply);
}

Protocol3414Reply Continue(Deeds&, const Protocol3414&, const Protocol3414Reply& reply) {
  return gHeroData.symbiosisInfo.value_or(reply);
}

Protocol3405Reply Continue(Deeds&, const Protocol3405&, Protocol3405Reply reply) {
  // Renumber works on a list, so the single hero is passed through one.
  std::vector<HeroRecord> heroes;
  if (reply.hero) heroes.push_back(*reply.hero);
  Renumber(heroes);
  if (!heroes.empty()) reply.hero = heroes.front();
  return reply;
}

SpecialRecruitPoolState AsItIs(SpecialRecruitPoolState pool) {
  // The time left is a span that shrinks by itself, so it is asked for anew instead of being
  // repeated from the record.
  pool.nextFreeCd = GetSRecruitCooldown(pool.id);
  return pool;
}

/// The pools as they are. A new round, and a new wish list, are as in the files; so is all at the login. Each day
/// begins without draws.
Protocol3500Reply Continue(Deeds& deeds, const Protocol3500&, Protocol3500Reply reply) {
  const milliseconds now = timeutils::ServerTime();
  // Called once for the whole answer, because the call also stores the present moment and a second
  // one would find the same day.
  const bool isNewDay = IsNewDay(deeds.recruitsToldAt);
  for (RecruitPoolState& pool : reply.recruitInfo) {
    const RecruitPoolState* known = GetRecruitInfo(pool.id);
    // A pool whose wish list has run out keeps the file's state, which brings the new list.
    if (known && (!known->wish || known->wish->expireTime > now)) pool = *known;
    // Must follow the line above, which would bring back yesterday's count. At the login no pool
    // is known, and the file's count stays.
    if (known && isNewDay) pool.todayRecruitTimes = 0;
  }
  for (SpecialRecruitPoolState& pool : reply.sRecruitInfo) {
    const SpecialRecruitPoolState* known = GetSRecruitInfo(pool.id);
    // Once a round has ended, the file's state begins the next.
    if (known && known->endTime > now) pool = AsItIs(*known);
  }
  if (gRecruitData.scoreInfo) reply.scoreInfo = *gRecruitData.scoreInfo;
  return reply;
}

/// The files name what is claimed then.
Protocol3506Reply Continue(Deeds&, const Protocol3506& request, Protocol3506Reply reply) {
  const SpecialRecruitPoolState* known = GetSRecruitInfo(request.id);
  if (!known || !reply.recruit) return reply;
  // Counts and waiting time stay those of the client; a file cannot know them.
  SpecialRecruitPoolState pool = AsItIs(*known);
  pool.claimed = reply.recruit->claimed;
  reply.recruit = pool;
  return reply;
}

RecruitPoolState AfterDraws(RecruitPoolState pool, int64_t draws, const RecruitPoolState* written) {
  // The price is asked for by kind of draw and from the client's state, which does not include
  // this draw yet. Only a free draw sets a new refreshTime.
  if (GetRecruitPrice(pool.id, draws > 1 ? RecruitType::Multi : RecruitType::Single).isFree) {
    pool.freeTimes = 0;
    pool.refreshTime = written ? written->refreshTime : 0ms;
  }
  pool.totalTimes += draws;
  pool.todayRecruitTimes += draws;
  // Counted only while the pool has a wish list.
  if (pool.wish) pool.specialTimes += draws;
  return pool;
}

SpecialRecruitPoolState AfterDraws(SpecialRecruitPoolState pool, int64_t draws,
                                   const SpecialRecruitPoolState* written) {
  const bool usesFreeDraw = pool.isFree && draws == 1;
  // A paid draw, or several at once, leaves the waiting time running; a free one starts the time
  // that the file names.
  pool.nextFreeCd = usesFreeDraw && written ? written->nextFreeCd : GetSRecruitCooldown(pool.id);
  if (usesFreeDraw) pool.isFree = false;
  pool.progress += draws;
  pool.totalProgress += draws;
  pool.floorTimes += draws;
  return pool;
}

/// The files name what is drawn, and when the next draw is free after a free one.
Protocol3501Reply Continue(Deeds&, const Protocol3501& request, Protocol3501Reply reply) {
  constexpr int64_t scoreOfDraw = 10;
  if (!reply.award) return reply;
  // New heroes must get free numbers before the reply goes out, or the client would have two of
  // one number.
  reply.award = WithNewHeroes(*reply.award);
  // Each item or hero is one draw: 7 items and 3 heroes make 10 draws and bring a score of 100.
  const int64_t draws = std::ssize(reply.award->items) + std::ssize(reply.award->heroes);
  // The two kinds of pool are looked up separately by the same number. A pool the client does not
  // know keeps what the file says.
  if (const RecruitPoolState* pool = GetRecruitInfo(request.id))
    reply.recruitInfo = AfterDraws(*pool, draws, reply.recruitInfo ? &*reply.recruitInfo : nullptr);
  if (const SpecialRecruitPoolState* pool = GetSRecruitInfo(request.id))
    reply.sRecruitInfo = AfterDraws(*pool, draws, reply.sRecruitInfo ? &*reply.sRecruitInfo : nullptr);
  // The total goes on from the client's, and only if the written reply tells a score at all.
  if (reply.scoreInfo && gRecruitData.scoreInfo) {
    RecruitScore score = *gRecruitData.scoreInfo;
    score.score += scoreOfDraw * draws;
    reply.scoreInfo = score;
  }
  return reply;
}

}  // namespace

std::optional<Told> AnswerAboutHeroes(Deeds&, const std::string& request) {
  // These replies need nothing from the files. A type listed here needs an overload of Answer that
  // takes the request alone.
  return AnswerOneOf<Protocol3412, Protocol3401, Protocol3402, Protocol3403, Protocol3404, Protocol3406, Protocol3411,
                     Protocol3422>(request, [](const auto& asked, News&) { return Answer(asked); });
}

std::optional<std::string> ContinueAboutHeroes(Deeds& deeds, const std::string& request, const std::string& reply) {
  // Types whose replies start from a file, each with its overload of Continue. The deeds are
  // passed on because Protocol3500 keeps the day of its last answer in them.
  return ContinueOneOf<Protocol3301, Protocol3400, Protocol3405, Protocol3407, Protocol3414, Protocol3500, Protocol3501,
                       Protocol3506>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

}  // namespace demo
