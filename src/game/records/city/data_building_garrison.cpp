/*
 * Works out which heroes may garrison a building and what they add to it, and takes over the
 * server's changes. A bonus is the ct_garrison row for the model and the hero's star, multiplied
 * by a factor for his quality; candidates and standing garrisons both get it from
 * GetGarrisonAttrAdd. Replies and pushed messages both end in ApplyGarrisons, which writes
 * buildings and heroes before it raises the events.
 */
#include "records/city/data_building_garrison.h"
#include <set>
#include "core/events.h"
#include "core/network.h"
#include "core/tables.h"
#include "records/city/config_building.h"
#include "records/city/data_building.h"
#include "records/heroes/data_hero.h"
#include "records/heroes/data_hero_attributes.h"
#include "tables/ct_garrison.h"

namespace game {
namespace {

constexpr int64_t garrisonsChanged = 21283;
constexpr int64_t classA = 3, classS = 4, classSS = 5, classSSS = 6;  // qualities of heroes
constexpr int64_t lowestGarrisonStar = 6;

double QualityFactor(const ct_garrison& bonus, int64_t quality) {
  switch (quality) {
    case classA: return bonus.a_class_para;
    case classS: return bonus.s_class_para;
    case classSS: return bonus.ss_class_para;
    case classSSS: return bonus.sss_class_para;
    // Other qualities take the row's values unchanged.
    default: return 1;
  }
}

bool HasBuildingThatTakesGarrison(int64_t modelId) {
  return std::ranges::any_of(GetBuildingsByModelID(modelId), IsGarrisonUnlocked);
}

void ApplyGarrisons(const std::vector<ZULBuilding>& buildings, const std::vector<HeroRecord>& heroes) {
  for (const ZULBuilding& building : buildings) UpdateBuilding(building);
  // The heroes are updated quietly, and one red-point event then stands for all of them. Both
  // loops come before the events, because a garrison is recorded on the building and on the hero,
  // and a listener may read either.
  for (const HeroRecord& hero : heroes) UpdateOneHeroData(hero, /*isQuiet=*/true);
  if (!heroes.empty()) PushEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade);
  PushEvent(EVENT_TYPE::e_event_type_building_garrison_update);
}

}  // namespace

bool IsGarrisonUnlocked(const ZULBuilding& building) {
  const int64_t firstLevel = GetGarrisonLevel(building.modelId);
  // The first test keeps out models that never take a hero: their level is 0, which any building
  // would reach. With a first level of 10, a building of level 9 is refused and one of level 10
  // accepted.
  return firstLevel > 0 && building.level >= firstLevel;
}

const Hero* FindGarrisonHero(const ZULBuilding& building) {
  const int64_t heroId = building.garrisonHero->heroId;
  return heroId > 0 ? GetHeroDataByHeroId(heroId) : nullptr;
}

std::optional<ZULBuilding> FindGarrisonedBuilding(const Hero& hero) {
  return hero.bid > 0 ? GetBuildingDataByBuildingId(hero.bid) : std::nullopt;
}

const ct_garrison* GetGarrisonCfgByStar(int64_t modelId, int64_t star, bool isAwake) {
  constexpr int64_t starOfAwakened = -1;
  // The rows for awakened heroes are kept under star -1, so the star passed in is ignored for
  // them.
  return Table<ct_garrison>().row(modelId, isAwake ? starOfAwakened : star);
}

GarrisonAttrAdd GetGarrisonAttrAdd(int64_t modelId, const GarrisonHero& hero) {
  const ct_garrison* bonus = GetGarrisonCfgByStar(modelId, hero.star, hero.awake);
  if (!bonus) return {};
  const double factor = QualityFactor(*bonus, hero.quality);
  // Values of 2 and 4 with a factor of 1.5 give 3 percent hit points and 6 percent damage.
  return {.hp = bonus->addition_para_1 * factor, .damage = bonus->addition_para_2 * factor};
}

GarrisonAttrAdd GetGarrisonBonus(const ZULBuilding& building) {
  const Hero* hero = FindGarrisonHero(building);
  if (!hero) return {};
  // Star and awakening come from the hero's own record, so later progress counts at once; the
  // quality is the one noted in the building.
  return GetGarrisonAttrAdd(
      building.modelId,
      {.star = hero->star, .awake = GetHeroIsAwakeByHeroData(*hero), .quality = building.garrisonHero->quality});
}

std::string GarrisonAttrText(double percent) { return fmt::format("+{:.2f}%", percent); }

std::vector<GarrisonCandidate> GetGarrisonCandidates(int64_t modelId) {
  std::vector<GarrisonCandidate> candidates;
  for (const Hero& hero : gHeroData.heroes) {
    const ct_hero* model = Table<ct_hero>().row(hero.modelId);
    // Leaves out heroes whose model is not in the table, those below class A and those under six
    // stars. Heroes who already garrison a building stay in the list.
    if (!model || model->quality < classA || hero.star < lowestGarrisonStar) continue;
    const GarrisonHero asGarrison{
        .star = hero.star, .awake = GetHeroIsAwakeByHeroData(hero), .quality = model->quality};
    candidates.push_back({.hero = &hero,
                          .quality = model->quality,
                          .power = GetHeroFightValue(hero),
                          .add = GetGarrisonAttrAdd(modelId, asGarrison)});
  }
  // The tuple is compared from left to right: at equal hit points a hero of quality 5 precedes one
  // of quality 4, even if the latter has more power.
  std::ranges::stable_sort(candidates, std::greater{}, [](const GarrisonCandidate& candidate) {
    return std::tuple(candidate.add.hp, candidate.quality, candidate.power, candidate.hero->modelId);
  });
  return candidates;
}

bool GetIsShowGarrisonTotal() {
  // A model can have many rows, one for each star, so the set makes sure that the host is asked
  // only once for each model.
  std::set<int64_t> models;
  for (const ct_garrison& bonus : Table<ct_garrison>()) models.insert(bonus.model_id);
  return std::ranges::any_of(models, HasBuildingThatTakesGarrison);
}

void RequestBuildingGarrison(GarrisonChange change, const std::map<int64_t, int64_t>& heroes, Action onDone) {
  Protocol1225 request{.type = static_cast<int64_t>(change)};
  for (const auto& [buildingId, heroId] : heroes) request.details[buildingId] = heroId;
  // Nothing changes locally until the reply comes, and onDone runs after its changes are in place.
  SendOnceQuietly(request, [=](const Protocol1225Reply& reply) {
    ApplyGarrisons(reply.buildings, reply.heroes);
    if (onDone) onDone();
  });
}

void BuildingPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess() || message.id != garrisonsChanged) return;
  const auto change = message.As<Message21283>();
  ApplyGarrisons(change.buildings, change.heroes);
}

}  // namespace game
