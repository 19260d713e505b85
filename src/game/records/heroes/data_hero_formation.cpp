#include "records/heroes/data_hero_formation.h"
#include "core/events.h"
#include "core/network.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/army/data_embattle.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"

namespace game {
namespace {

using enum EVENT_TYPE;

/// A formation with changes on their way to the server.
struct UnsavedFormation {
  HeroFormationMap taken;   // by the server, so far
  HeroFormationMap wanted;  // by the player, who may have tapped again since
  int64_t requests = 0;
};
struct UnsavedFormations {
  std::map<std::pair<EmBattleType, FormationSide>, UnsavedFormation> formations;
};
UnsavedFormations& gUnsaved = NewRecord<UnsavedFormations>();

/// `refreshed` tells the screens that the formation has gone back.
void EndSaving(const HeroFormation& formation, EventId refreshed) {
  const auto unsaved = gUnsaved.formations.find({formation.type, formation.side});
  if (unsaved == gUnsaved.formations.end() || --unsaved->second.requests > 0) return;
  const HeroFormationMap taken = unsaved->second.taken;
  gUnsaved.formations.erase(unsaved);
  if (taken == formation.Heroes()) return;
  SetCampFormation(formation.type, formation.side, taken);
  PushEvent(refreshed);
}

/// The formation has changed already: the player's next tap builds on it, and may come before the reply.
void Save(const HeroFormation& formation, const HeroFormationMap& heroes, EventId refreshed,
          void (*request)(const HeroFormationMap& heroes, FormationSide side, Action onDone), Action onTaken = {}) {
  const std::pair key(formation.type, formation.side);
  UnsavedFormation& unsaved =
      gUnsaved.formations.try_emplace(key, UnsavedFormation{.taken = formation.Heroes()}).first->second;
  unsaved.wanted = heroes;
  ++unsaved.requests;
  SetCampFormation(formation.type, formation.side, heroes);
  const Action keep = [=] {
    const auto unsaved = gUnsaved.formations.find(key);
    if (unsaved != gUnsaved.formations.end()) {
      unsaved->second.taken = heroes;
      SetCampFormation(formation.type, formation.side, unsaved->second.wanted);  // the reply has stored its own
    }
    if (onTaken) onTaken();
  };
  AfterRequestsOf(
      "saving a formation", [&] { request(heroes, formation.side, keep); }, [=] { EndSaving(formation, refreshed); });
}

}  // namespace

HeroFormationMap HeroFormation::Heroes() const { return GetCampFormation(type, side); }

void PlaceCampHero(const HeroFormation& formation, int64_t buildingId, int64_t heroId) {
  const auto [type, side] = formation;
  HeroFormationMap heroes = formation.Heroes();
  heroes[buildingId] = heroId;

  switch (type) {
    case EmBattleType::Camp: break;
    case EmBattleType::CorpsBattle:
      return Save(formation, heroes, e_event_type_corps_battle_formation_refresh, RequestSaveCorpsBattleFormation,
                  [] { PushEvent(e_event_type_corps_battle_red_point_refresh); });
    case EmBattleType::Ore:
      return Save(formation, heroes, e_event_type_ore_formation_refresh, RequestSaveOreBattleFormation,
                  [] { PushEvent(e_event_type_ore_red_point_refresh); });
    case EmBattleType::EventBoss:
      SetCampFormation(type, side, heroes);
      return PushEvent(e_event_type_boss_hero_refresh);
    case EmBattleType::Expedition:
      SetCampFormation(type, side, heroes);
      return PushEvent(e_event_type_expedition_hero_formation_refresh);
    case EmBattleType::CorpsCard:
      if (side == FormationSide::Defend) break;  // the city's defenders are those of the card war, too
      SetCampFormation(type, side, heroes);
      return PushEvent(e_event_type_corps_card_update_hero);
    case EmBattleType::CorpsBattle4:
      Save(formation, heroes, e_event_type_corps_card_update_hero, SaveScuffleFormation);
      return PushEvent(e_event_type_corps_card_update_hero);
  }
  RequestSaveCampFormation(buildingId, side, heroId);
}

void StoreFetchedFormation(const HeroFormation& formation, const HeroFormationMap& heroes) {
  const auto unsaved = gUnsaved.formations.find({formation.type, formation.side});
  if (unsaved == gUnsaved.formations.end()) return SetCampFormation(formation.type, formation.side, heroes);
  unsaved->second.taken = heroes;
}

}  // namespace game
