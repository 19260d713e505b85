/*
 * Fills the hero cards of a profile and answers taps on the own ones. For the player himself a
 * slot leads to a camp, the camp's buildId to its garrison record, and the record together with
 * the side to one hero. Drawing and opening share these lookups, so a tap leads to the hero that
 * the records name at that moment. Another player's heroes come as a plain list and need no camps.
 */
#include "screens/player/profile/window_901_player_info_main_camps.h"
#include "core/text/localization.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/enums.h"
#include "records/player/data_hero_camp.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "shared/heroes/hero_icon.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;

// Slots count from 1 and the list from 0, so slot 1 is camps[0]. With three camps, slot 4 gives
// nothing.
std::optional<CampData> FindOwnCamp(int64_t slot) {
  const std::vector<CampData> camps = GetCamps();
  return slot <= std::ssize(camps) ? std::optional(camps[slot - 1]) : std::nullopt;
}

// Gives nothing when the camp has no garrison record yet, which OpenCampUI has to tell apart from
// a side without a hero.
std::optional<CampHeroDisplay> GetHeroOfCamp(const CampData& camp, FormationSide side) {
  const CampRecord* garrison = FindOrNull(gHeroCampData.garrisonListCache, camp.buildId);
  if (!garrison) return std::nullopt;
  return GetGarrisonHeroData(side == FormationSide::Attack ? garrison->attackHeroId : garrison->defenseHeroId);
}

void DrawWithoutHero(const View& card, bool hasCamp) {
  card.Skin("", hasCamp ? "to_activated" : "unlocked");
  card.Skin("card_bottom", "grey");
}

void DrawHero(const View& card, const CampHero& hero) {
  ShowHeroCardIcon(card, {.heroModelId = hero.modelId,
                          .level = hero.level,
                          .star = hero.star,
                          .isAwake = hero.awaken,
                          .skinName = "activate"});
  // The doubled braces are fmt escapes. Stage 3 gives the name followed by "+{C=#83F735}3", which
  // colours the number.
  card.Text("name_label", fmt::format("{}+{{C=#83F735}}{}", Local::GetCommanderName(hero.modelId), hero.stage));
}

}  // namespace

void DrawOwnCamps(const View& cards, FormationSide side) {
  for (int64_t slot = 1; slot <= profileCampCount; ++slot) {
    const View card = cards.At("hero_anim", slot);
    const std::optional<CampData> camp = FindOwnCamp(slot);
    const bool isReady = camp && camp->state == kBuildingState_Normal;
    // The empty look comes first on every draw, so a card whose hero has left does not keep his
    // picture's skin.
    DrawWithoutHero(card, isReady);
    const std::optional<CampHeroDisplay> hero = isReady ? GetHeroOfCamp(*camp, side) : std::nullopt;
    if (!hero) continue;
    DrawHero(card, {.modelId = hero->heroDataId,
                    .level = hero->heroLv,
                    .star = hero->heroStar,
                    .stage = hero->heroStage,
                    .awaken = hero->isAwake});
  }
}

void DrawOthersCamps(const View& cards, std::vector<CampHero> heroes) {
  // The list was taken by value, so sorting leaves the caller's order alone. Two heroes fill cards
  // 1 and 2, and cards 3 to 5 stay empty.
  std::ranges::stable_sort(heroes, {}, &CampHero::bid);
  for (int64_t slot = 1; slot <= profileCampCount; ++slot) {
    const View card = cards.At("hero_anim", slot);
    DrawWithoutHero(card, /*hasCamp=*/true);
    if (slot <= std::ssize(heroes)) DrawHero(card, heroes[slot - 1]);
  }
}

void OpenCampUI(int64_t slot, FormationSide side) {
  const std::optional<CampData> camp = FindOwnCamp(slot);
  if (!camp || camp->state == kBuildingState_Select_Place) return Warn("loc_click_unlock_hero_base_tips");
  if (camp->state == kBuildingState_Build) return Warn("loc_troops_setting_in_build_tips", tr("loc_herobase"));
  // Past this line the record exists, so an empty result below no longer means a missing one, and
  // the list of heroes to choose from is opened.
  if (!gHeroCampData.garrisonListCache.contains(camp->buildId)) return;
  if (const std::optional<CampHeroDisplay> hero = GetHeroOfCamp(*camp, side))
    return OpenWindow(HeroDetailParams{.modelId = hero->heroDataId, .heroId = hero->heroId});
  OpenWindow(HeroGarrisonListParams{.buildId = camp->buildId, .selectTabIndex = side});
}

}  // namespace game
