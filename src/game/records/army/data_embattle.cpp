/*
 * Gives the game modes one way to read and write their hero formations. GetCampFormation and
 * SetCampFormation pick the record by mode and side, and the checks for wounds and for a hero to
 * attack with read through the former, always on the attacking side. The hero arena is separate:
 * its two line-ups live in gEmbattleData as maps from slot to hero id. They are filled by
 * RequestArenaList and replaced by RequestSaveFormation when the reply comes, and both announce
 * the change before running the callback.
 */
#include "records/army/data_embattle.h"
#include "core/events.h"
#include "core/network.h"
#include "core/windows.h"
#include "protocol/module_40_wrestle.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/events/data_activity.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"

namespace game {

EmbattleStore& gEmbattleData = NewRecord<EmbattleStore>();

namespace {

ArenaLineup ToLineup(const codec::Map<int64_t, int64_t>& slots) {
  ArenaLineup lineup;
  for (const auto& [slot, heroId] : slots) {
    // Empty slots are left out: slot 1 with hero 7 and slot 2 with 0 become a line-up of slot 1
    // alone. Code that walks a line-up therefore need not skip zeros.
    if (heroId > 0) lineup[slot] = heroId;
  }
  return lineup;
}

}  // namespace

// The result is a copy, so changing it does not change the mode's record; that takes
// SetCampFormation.
HeroFormationMap GetCampFormation(EmBattleType type, FormationSide side) {
  const bool attacks = side == FormationSide::Attack;
  switch (type) {
    case EmBattleType::Camp: return GetCampHeroes(side);
    case EmBattleType::CorpsBattle: return attacks ? gCorpsBattleData.attackList : gCorpsBattleData.defendList;
    case EmBattleType::Ore: return attacks ? gOreData.attackList : gOreData.defendList;
    // This mode has a single list, which serves for both sides.
    case EmBattleType::EventBoss: return gActivityData.bossHeroFormationList;
    case EmBattleType::Expedition:
      return attacks ? gExpeditionData.formData.soldier->hero : gExpeditionData.formData.defend->hero;
    // The card war has its own attackers but shares the city's defenders.
    case EmBattleType::CorpsCard: return attacks ? gCorpsCard.joinHeroes : GetCampHeroes(side);
    case EmBattleType::CorpsBattle4: return attacks ? gCorpsBattle4Data.attackList : gCorpsBattle4Data.defendList;
  }
  return {};
}

milliseconds GetHealingEnd(EmBattleType type) {
  // Stays zero if nobody in the formation is wounded.
  milliseconds end{};
  for (const auto& [campId, heroId] : GetCampFormation(type, FormationSide::Attack)) {
    const WoundedHeroRecord* wound = heroId > 0 ? GetWoundHeroData(heroId) : nullptr;
    // The latest end counts, since the formation is whole again when its last hero has healed:
    // ends at 5000 and 8000 give 8000.
    if (wound) end = std::max<milliseconds>(end, wound->startAt + wound->duration);
  }
  return end;
}

bool HasHeroToAttack(EmBattleType type, Wounds wounds) {
  return std::ranges::any_of(GetCampFormation(type, FormationSide::Attack), [=](const auto& slot) {
    // One hero who can fight is enough, even if others are wounded. An id of 0 marks an empty
    // place.
    return slot.second > 0 && (wounds == Wounds::Ignored || !CheckIsWoundHero(slot.second));
  });
}

bool CheckCampHeroIsWound(EmBattleType type) {
  // The other modes report no wounds here, whatever the state of their heroes.
  if (type != EmBattleType::Camp && type != EmBattleType::CorpsBattle && type != EmBattleType::Ore) return false;
  // One wounded hero is enough for true, so this and HasHeroToAttack can both hold for the same
  // formation.
  return std::ranges::any_of(GetCampFormation(type, FormationSide::Attack),
                             [](const auto& slot) { return slot.second > 0 && CheckIsWoundHero(slot.second); });
}

void SetCampFormation(EmBattleType type, FormationSide side, const HeroFormationMap& heroes) {
  const bool attacks = side == FormationSide::Attack;
  switch (type) {
    // The camp's own heroes are not written from here; the call has no effect.
    case EmBattleType::Camp: return;
    case EmBattleType::CorpsBattle:
      (attacks ? gCorpsBattleData.attackList : gCorpsBattleData.defendList) = heroes;
      return;
    case EmBattleType::Ore: (attacks ? gOreData.attackList : gOreData.defendList) = heroes; return;
    // The side is ignored, as in reading: setting either one replaces the same list.
    case EmBattleType::EventBoss: gActivityData.bossHeroFormationList = heroes; return;
    case EmBattleType::Expedition:
      (attacks ? gExpeditionData.formData.soldier.edit().hero : gExpeditionData.formData.defend.edit().hero) = heroes;
      return;
    case EmBattleType::CorpsCard:
      if (attacks) gCorpsCard.joinHeroes = heroes;  // the city's defenders are those of the card war, too
      return;
    case EmBattleType::CorpsBattle4:
      (attacks ? gCorpsBattle4Data.attackList : gCorpsBattle4Data.defendList) = heroes;
      return;
  }
}

void OpenEmbattleWindow(const PlayerInfoEmbattleParams& params) { OpenWindow(params); }

// Hero arena

int64_t GetArenaSlotOf(const ArenaLineup& lineup, int64_t heroId) {
  const auto found = std::ranges::find(lineup, heroId, &ArenaLineup::value_type::second);
  // 0 means that the hero is not in the line-up, which works as long as no slot is numbered 0. An
  // id of 0 or less is never found.
  return heroId > 0 && found != lineup.end() ? found->first : 0;
}

bool HeroIsOnHeroArenaDefend(int64_t heroId) { return GetArenaSlotOf(gEmbattleData.defendList, heroId) != 0; }

bool CheckIsFormationSameHero(const ArenaLineup& lineup, int64_t modelId) {
  return std::ranges::any_of(lineup, [modelId](const auto& slot) {
    const Hero* hero = GetHeroDataByHeroId(slot.second);
    // Compares models, not hero ids, so a second hero of the same model counts as the same. Ids
    // that are not in the roster are passed over.
    return hero && hero->modelId == modelId;
  });
}

int64_t GetLineupFight(const ArenaLineup& lineup) {
  int64_t power = 0;
  for (const auto& [slot, heroId] : lineup) {
    // A hero who is no longer in the roster adds nothing to the sum.
    if (const Hero* hero = GetHeroDataByHeroId(heroId)) power += GetHeroFightValue(*hero);
  }
  return power;
}

void RequestArenaList(Action onDone) {
  SendRequest(Protocol4000{}, [onDone](const Protocol4000Reply& reply) {
    gEmbattleData.attackList = ToLineup(reply.attack);
    gEmbattleData.defendList = ToLineup(reply.defend);
    // Set when the reply has arrived, not when the request goes out, so it tells that both
    // line-ups have been filled.
    gEmbattleData.isRequestHeroArenaFormation = true;
    PushEvent(EVENT_TYPE::e_event_type_hero_arena_formation_change);
    if (onDone) onDone();
  });
}

// `heroes` is taken by value because it is filtered here; the caller's line-up keeps its entries.
void RequestSaveFormation(ArenaLineup heroes, FormationSide side, Action onDone) {
  // A stored line-up still names those who were consumed. Without a roster nobody can tell who was.
  if (!gHeroData.heroes.empty())
    std::erase_if(heroes, [](const auto& entry) { return !GetHeroDataByHeroId(entry.second); });
  Protocol4004 request{.attack = side == FormationSide::Attack};
  for (const auto& [slot, heroId] : heroes) request.heroes[slot] = heroId;
  // The handler holds the filtered line-up, so the record ends up with exactly what was sent.
  // Until the reply it keeps the old one.
  SendRequest(request, [heroes, side, onDone] {
    (side == FormationSide::Attack ? gEmbattleData.attackList : gEmbattleData.defendList) = heroes;
    PushEvent(EVENT_TYPE::e_event_type_hero_arena_formation_change);
    if (onDone) onDone();
  });
}

}  // namespace game
