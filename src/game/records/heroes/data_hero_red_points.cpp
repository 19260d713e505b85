/*
 * Answers whether a dot is lit for a hero, a friendship, a model's skins, the handbook or the HUD
 * button, working it out from the roster, the bag, the resources and the config tables at the time
 * of the call. The level, stage and star dots pass the same gates in turn: the hero stands in a
 * camp, the player has not looked at the dot, and the raise can be paid for. The marks of what was
 * looked at are the one state kept here; setting one pushes the event on which screens ask again.
 */
#include "records/heroes/data_hero_red_points.h"
#include "core/events.h"
#include "core/text/stringutils.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_item.h"

namespace game {
namespace {

constexpr int64_t maxStageMaterialStar = 5;

/// The heroes whose dots the player has looked at.
struct ReadDots {
  // One set for each kind of dot, so that looking at a hero's level does not put out its stage or
  // star dot.
  std::set<int64_t> level, stage, star;
};
ReadDots& gReadDots = NewRecord<ReadDots>(Owner::Login);

bool IsInCamp(const Hero& hero) { return CheckHeroIsGarrisonInCamp(hero.heroId) != CampRole::None; }

bool IsRead(const std::set<int64_t>& marks, const Hero& hero, bool hideRead) {
  return hideRead && marks.contains(hero.heroId);
}

// Hero id 0 stands for no hero and is ignored. No code here takes a mark out again, so a marked
// dot stays hidden even when the hero could be raised once more.
void MarkRead(std::set<int64_t>& marks, int64_t heroId) {
  if (heroId == 0) return;
  marks.insert(heroId);
  PushEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade);
}

// An empty cost counts as payable.
bool CanPay(const std::vector<Amount>& cost) {
  return std::ranges::all_of(cost, [](const Amount& amount) { return GetPlayerResource(amount.id) >= amount.count; });
}

/// Whether `count` of the candidates can be consumed for the hero. It stops at the last one that is needed.
bool HasMaterial(const Hero& hero, HeroRoster::Selection candidates, int64_t star, int64_t count) {
  for (const Hero* other : candidates) {
    // A count of zero or less is met without looking at a candidate. HasCards relies on this when
    // star items cover the whole need.
    if (count <= 0) break;
    // The hero cannot consume itself, and locked heroes and those in a camp are spared.
    if (other->heroId != hero.heroId && other->star == star && !other->isLock && !IsInCamp(*other)) --count;
  }
  return count <= 0;
}

// Level, stage and star, whether or not the hero stands in a camp

int64_t GetExpInBag() {
  // Three items worth 100 and two worth 1000 make 2300.
  int64_t exp = 0;
  for (const int64_t itemId : heroExpItems) {
    if (const ct_item* item = Table<ct_item>().row(itemId)) exp += GetItemNum(itemId) * item->item_para1;
  }
  return exp;
}

bool CanRaiseLevel(const Hero& hero) {
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  if (hero.symbiosis || !model) return false;
  const ct_hero_star* star = Table<ct_hero_star>().row(model->quality, hero.star);
  const ct_hero_level* next = Table<ct_hero_level>().row(model->quality, hero.level + 1);
  if (!star || !next || hero.level >= GetHeroMaxLevel(*star)) return false;
  // hero.exp is the progress within the current level: if the next level takes 500 and the hero
  // has 120, the bag must hold 380. The dot is lit if the bag can fill the level completely, and
  // stays off if nothing is missing.
  const int64_t missingExp = next->exp - hero.exp;
  return missingExp > 0 && GetExpInBag() >= missingExp;
}

// One piece of material is enough: an item for the hero's stage, a star item, or another hero that
// may be consumed, of a star from 0 to maxStageMaterialStar. Items are tried first, as this saves
// a walk through the roster.
bool HasStageMaterial(const Hero& hero) {
  const auto isOwned = [](int64_t itemId) { return GetItemNum(itemId) > 0; };
  if (std::ranges::any_of(GetHeroStageItem(hero.stage), isOwned)) return true;
  for (int64_t star = 0; star <= maxStageMaterialStar; ++star) {
    if (isOwned(GetHeroStarItem(star)) || HasMaterial(hero, gHeroData.heroes.UnlockedOfStar(star), star, 1))
      return true;
  }
  return false;
}

bool CanRaiseStage(const Hero& hero) {
  if (hero.symbiosis || !IsStageUpOpen()) return false;
  const ct_hero_stage* next = FindNextStage(ToHeroState(hero));
  return next && CanPay(SplitItemRewards(next->cost_res)) && HasStageMaterial(hero);
}

bool HasCards(const Hero& hero, const HeroNeededCard& need) {
  // Cards of the same model must be heroes; star items do not replace them. For other cards they
  // do: if 3 are needed and 1 item is owned, 2 heroes have to be found.
  if (need.isSameModel) return HasMaterial(hero, gHeroData.heroes.OfModel(hero.modelId), need.cardStar, need.cardNum);
  const int64_t starItems = GetItemNum(GetHeroStarItem(need.cardStar));
  return HasMaterial(hero, gHeroData.heroes.UnlockedOfStar(need.cardStar), need.cardStar, need.cardNum - starItems);
}

bool CanRaiseStar(const Hero& hero) {
  const ct_hero_star* next = FindNextStar(ToHeroState(hero));
  if (!next || LacksHeadquarters(*next) || !CanPay(SplitItemRewards(next->res))) return false;
  return std::ranges::all_of(GetHeroNeededCards(*next),
                             [&](const HeroNeededCard& need) { return HasCards(hero, need); });
}

/// All of a hero's dots but that of its model's skins. Most heroes stand in no camp, which settles it at once.
bool HasGrowthDot(const Hero& hero, bool hideRead) {
  // This test also limits the friendship dot to heroes in a camp, since
  // IsShowHeroFriendshipRedPoint is called below without asking for that.
  if (!IsInCamp(hero)) return false;
  return IsShowHeroUpgradeRedPoint(hero, hideRead) || IsShowHeroStageRedPoint(hero, hideRead) ||
         IsShowHeroStarRedPoint(hero, hideRead) || IsShowHeroFriendshipRedPoint(hero);
}

bool IsOwned(const HeroFriend& needed) {
  // A model that the player does not own counts as star 0.
  const Hero* best = GetMaxStarHeroData(needed.modelId);
  return (best ? best->star : 0) >= needed.star;
}

bool HasClaim(const HandbookRecord& book) {
  const ct_hero* model = Table<ct_hero>().row(book.modelId);
  if (!model || book.states.empty()) return false;
  const HandbookStar& last = book.states.back();
  // With the last star claimed and none to follow, the awakening is all that can still be claimed.
  // Otherwise the first and the last entry of the states decide.
  if (last.state == HandbookStarState::Claimed && (model->up_star == 0 || last.star == GetHeroMaxStar())) {
    return model->is_awake == 1 && book.awakenState == HandbookAwakenState::Claimable;
  }
  return book.states.front().state == HandbookStarState::Claimable || last.state == HandbookStarState::Claimable;
}

/// Whether a skin of any model in the roster can be raised. Each model is looked at once, however many heroes it has.
bool HasAnySkinDot() {
  return std::ranges::any_of(gHeroData.heroSkins, [](const auto& owned) {
    const ct_hero_skin* skin = GetHeroSkinCfgById(owned.first);
    // Skins of models without a hero in the roster do not light the HUD button.
    return skin && !gHeroData.heroes.OfModel(skin->hero_id).empty() && ToHeroSkin(*skin).isUp;
  });
}

}  // namespace

bool IsShowHeroRedPoint(const Hero& hero, bool hideRead) {
  // The skin dot needs no camp and has no read mark, so it shows for heroes outside a camp and
  // regardless of hideRead.
  return HasGrowthDot(hero, hideRead) || IsShowHeroSkinRed(hero.modelId);
}

bool IsShowHeroUpgradeRedPoint(const Hero& hero, bool hideRead) {
  return IsInCamp(hero) && !IsRead(gReadDots.level, hero, hideRead) && CanRaiseLevel(hero);
}

bool IsShowHeroStageRedPoint(const Hero& hero, bool hideRead) {
  return IsInCamp(hero) && !IsRead(gReadDots.stage, hero, hideRead) && CanRaiseStage(hero);
}

bool IsShowHeroStarRedPoint(const Hero& hero, bool hideRead) {
  return IsInCamp(hero) && !IsRead(gReadDots.star, hero, hideRead) && CanRaiseStar(hero);
}

bool IsShowHeroFriendshipRedPoint(const Hero& hero, bool onlyInCamp) {
  if (onlyInCamp && !IsInCamp(hero)) return false;
  const ct_hero* model = Table<ct_hero>().row(hero.modelId);
  return model && std::ranges::any_of(GetHeroFriendshipIds(*model), [&](int64_t friendshipId) {
           return friendshipId > 0 && IsShowFriendshipRedPoint(hero, friendshipId);
         });
}

bool IsShowFriendshipRedPoint(const Hero& hero, int64_t friendshipId) {
  const FriendshipLevel* next = GetFriendshipLevel(friendshipId, hero.friendships.get(friendshipId) + 1);
  // The next level is missing once the friendship is at its highest, and then there is no dot.
  // Otherwise the hero's own star, the cost and the star of each friend must all suffice.
  return next && next->star <= hero.star && CanPay(next->cost) && std::ranges::all_of(next->friends, IsOwned);
}

bool IsShowHeroSkinRed(int64_t modelId) {
  return std::ranges::any_of(Table<ct_hero_skin>().rows(&ct_hero_skin::hero_id, modelId),
                             [](const ct_hero_skin* skin) { return ToHeroSkin(*skin).isUp; });
}

void ReadHeroUpgradeRedPointRead(int64_t heroId) { MarkRead(gReadDots.level, heroId); }
void ReadHeroStageRedPointRead(int64_t heroId) { MarkRead(gReadDots.stage, heroId); }
void ReadHeroStarRedPointRead(int64_t heroId) { MarkRead(gReadDots.star, heroId); }

bool IsShowCollectionRedPoint() {
  if (!gHeroData.getNewHeroModelIdList.empty()) return true;
  return std::ranges::any_of(GetHeroCollectionList(), [](const ct_hero_collection* page) {
    // Pages for which no handbook record exists are skipped.
    const HandbookRecord* book = GetOneCollectionDataByModelId(page->hero_id);
    return book && HasClaim(*book);
  });
}

bool IsShowHudHeroRedPoint() {
  // Read marks are respected here, so the button goes dark once the player has looked at the
  // level, stage and star dots. Friendship dots have no mark and keep it lit until they are dealt
  // with.
  return std::ranges::any_of(gHeroData.heroes, [](const Hero& hero) { return HasGrowthDot(hero, true); }) ||
         HasAnySkinDot() || IsShowCollectionRedPoint() || CanComposeHero();
}

}  // namespace game
