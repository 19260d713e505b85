/// The player's heroes: the roster with its wounded, rebirth and symbiosis, and the requests that change them.
/// data_hero_attributes.h says what a hero is worth, data_hero_growth.h what raising it costs, hero_icon.h how it is
/// drawn; the handbook and the skins have headers of their own.
#pragma once
#include <set>
#include "core/enums.h"
#include "protocol/module_15_battle.h"
#include "protocol/module_34_hero.h"
#include "records/heroes/hero_bonus.h"
#include "records/heroes/hero_roster.h"

namespace game {

struct ct_hero_collection;

inline constexpr int64_t heroEquipSlots = 6;

/// Who stands in the hero camps, for one side of one kind of formation: camp building to hero, 0 for none.
using HeroFormationMap = decltype(BossFormation::hero);

/// The new hero of a rebirth, and the one that it would replace.
struct RebornResult {
  int64_t oldHeroId;
  HeroRecord hero;
  bool isAnswered = false;  // the player has chosen between them, and is held no longer
};

struct HeroStore {
  int64_t capacity = 0;  // places in the roster
  HeroRoster heroes;
  std::vector<WoundedHeroRecord> woundHeroes;  // some may be healed by now: see DropHealedWounds

  std::optional<Protocol3414Reply> symbiosisInfo;  // absent until it was requested
  std::optional<Protocol3407Reply> rebornInfo;     // the same
  std::optional<RebornResult> rebornResult;        // waits for the player to save or drop it

  std::map<int64_t, HandbookRecord> books;  // by hero model
  std::set<int64_t> getNewHeroModelIdList;  // models got since the handbook was loaded that it lacks
  double booksAddHpPro = 0;                 // what the handbook gives every hero, in percent
  double booksAddAtkPro = 0;

  std::map<int64_t, HeroSkinRecord> heroSkins;  // the owned ones by row of ct_hero_skin, default skins too
  std::map<std::pair<int64_t, int64_t>, double> heroSkinsAttr;  // what they give, by hero model and attribute

  HeroBonusTables bonusTables;
  TableCache<std::vector<const ct_hero_collection*>> booksConfigList;
};
extern HeroStore& gHeroData;

// Heroes. A pointer follows the hero's updates, and is good until it is deleted or the roster is fetched anew.

/// Null for a hero that the player does not own.
const Hero* GetHeroDataByHeroId(int64_t heroId);
/// The hero of that model with the most stars, of equal ones the first in the roster; null without one.
const Hero* GetMaxStarHeroData(int64_t modelId);
/// The most powerful hero of that model; null without one.
const Hero* GetHeroMaxFightByHeroId(int64_t modelId);
/// Whether the hero has gained a level, a stage or a star, so that the player is asked before it is consumed.
bool GetHeroIsNurturance(int64_t heroId);
/// The piece in slot 1 to 6, 0 for none.
int64_t GetHeroEquip(const HeroRecord& hero, int64_t slot);

/// How far the hero has come on an AwakeRoad; 0 for a hero that is not owned.
int64_t GetHeroAwakeLevelByType(int64_t heroId, int64_t road);
/// Whether it has the awakening skill, which icons show.
bool GetHeroIsAwake(int64_t heroId);
bool GetHeroIsAwakeByHeroData(const HeroRecord& hero);  // of any player

/// A hero in another player's camp, in the shape that all operations on heroes take.
HeroRecord ToHeroRecord(const CampHero& hero);
bool CheckIsWoundHero(int64_t heroId);
/// Null for a hero that is not wounded.
const WoundedHeroRecord* GetWoundHeroData(int64_t heroId);

/// Null for a slot that was never open.
const SymbiosisSlotRecord* GetHeroSymbiosisSlotInfoById(int64_t slot);
/// The heroes whose level and stage the slots share.
std::vector<int64_t> GetHeroSymbiosisHeroIdList();

// Requests. `diamonds` is the price of missing resources, as CheckResourceEnough answers it. data_hero_growth.h tells
// what each costs.

/// Fetches roster, wounded heroes and skins anew.
void RequestHeroData(Action onDone = {});
void RequestHeroLock(int64_t heroId, bool lock, Action onDone = {});
/// Buys places in the roster. The reply's award is not applied.
void RequestAddHeroBag(Action onDone = {});

/// Several may be on their way: the player goes on feeding without waiting.
void RequestHeroLevelUp(int64_t heroId, const std::vector<Amount>& items, Action onDone = {});

struct HeroStageUp {
  int64_t heroId;
  int64_t consumeItemId = 0;  // either a stage item
  int64_t consumeHeroId = 0;  // or a hero
  int64_t diamonds = 0;
};
/// The raise may fail, and takes its price then, too.
void RequestHeroStageUp(const HeroStageUp& stageUp, std::function<void(const Protocol3402Reply&)> onReply = {});

/// What a new star or an awakening consumes.
struct HeroMaterials {
  std::vector<int64_t> consumeBaseHeroIds;   // of the same model
  std::vector<int64_t> consumeOtherHeroIds;  // of any model
  Amount consumeItem;                        // star items in place of those of any model
  int64_t diamonds = 0;
};
void RequestHeroStarUp(int64_t heroId, const HeroMaterials& materials,
                       std::function<void(const Protocol3403Reply&)> onReply = {});
/// Gains the next talent of road 1 to 3, or the awakening skill (4).
void RequestHeroAwake(int64_t heroId, int64_t road, const HeroMaterials& materials,
                      std::function<void(const Protocol3422Reply&)> onReply = {});
void RequestUpgradeFriendship(int64_t heroId, int64_t friendshipId, int64_t diamonds, Action onDone = {});

void RequestHeroReset(int64_t heroId, std::function<void(const Protocol3404Reply&)> onReply = {});
void RequestHeroCompose(const std::vector<int64_t>& consumeHeroIds, int64_t diamonds,
                        std::function<void(const Protocol3405Reply&)> onReply = {});

struct HeroDecompose {
  std::vector<int64_t> heroIds;
  bool diamondDouble = false;  // pays in diamonds, for a larger reward
  int64_t diamonds = 0;
};
void RequestHeroDecompose(const HeroDecompose& decompose, std::function<void(const Protocol3406Reply&)> onReply = {});

void RequestHeroRebornInfo();
void RequestSelectRebornTarget(int64_t modelId);
/// Without `result` the new hero waits until RequestAnswerReborn has kept it in place of the old one or dropped it.
void RequestHeroReborn(int64_t heroId, std::function<void(const Protocol3408Reply&)> onReply = {});
void RequestAnswerReborn(bool save, std::function<void(const Protocol3417Reply&)> onReply = {});

void RequestHeroSymbiosisInfo(Action onDone = {});
void RequestUnlockSymbiosisSlot(int64_t slot, Action onDone = {});
/// Puts the hero into the slot.
void RequestHeroSymbiosisSlotUp(int64_t slot, int64_t heroId, Action onDone = {});
/// Takes the hero out of the slot.
void RequestHeroSymbiosisSlotDown(int64_t slot, Action onDone = {});
/// Shortens the slot's cooldown with `items` or, when there are none, ends it for `diamonds`.
void RequestHeroSymbiosisSlotSpeed(int64_t slot, const std::vector<Amount>& items, int64_t diamonds,
                                   Action onDone = {});

/// Heals heroes and elite troops for `diamond` or, when that is 0, for one medkit each.
void RequestHealWoundHero(const Protocol3421& heal, Action onDone = {});

// Changes

void UpdateHeroesData(const Protocol3400Reply& reply);
/// Adds the hero or replaces its record. A quiet change pushes no e_event_type_hero_redpoint_upgrade.
void UpdateOneHeroData(const HeroRecord& hero, bool isQuiet = false);
/// Frees its equipment and its places in the formations, too. Only the line-ups of the hero arena keep its id.
void DeleteOneHero(int64_t heroId);
/// Changes only the hero's side: the piece knows its wearer as well.
void SetHeroEquip(int64_t heroId, int64_t slot, int64_t equipId);

/// Each takes the place of the wound that its hero had. One that is healed by now only ends that.
void UpdateWoundHeroList(std::vector<WoundedHeroRecord> wounded);
/// Takes those out of `woundHeroes` that are healed by now, and raises e_event_type_hero_wound_refresh for each.
void DropHealedWounds();
/// Forgets the wound. The hero stays.
void DeleteWoundHero(int64_t heroId);

/// Stores what the message names, and gives every hero the level and stage that follow from it.
void UpdateHeroSymbiosis(const Message13490& change);
/// The roster does not tell who sits in a slot. Does nothing until the slots are known.
void MarkHeroesInSlots();

void HeroPushHandler(const ServerMessage& message);

}  // namespace game
