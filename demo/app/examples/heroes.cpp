// The hero list, a hero's detail and the dialogs of its growth, with Alice's heroes.
#include "demo/app/examples.h"
#include "records/heroes/data_hero.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "screens/heroes/detail/window_420_hero_reset.h"
#include "screens/heroes/growth/window_412_hero_star_select_card.h"
#include "screens/heroes/growth/window_414_hero_stage.h"
#include "screens/heroes/growth/window_423_hero_friendship.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "screens/heroes/roster/window_410_hero_list.h"
#include "screens/heroes/roster/window_416_hero_compose_select_card.h"
#include "screens/heroes/roster/window_421_hero_reborn_select_hero.h"
#include "screens/heroes/roster/window_425_hero_symbiosis_select_card.h"
#include "screens/heroes/roster/window_426_hero_symbiosis_remove.h"
#include "screens/heroes/roster/window_427_hero_symbiosis_success.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"

namespace demo {
namespace {

using namespace game;

// Pairs the id of a hero the player owns with the id of its model. Windows differ in which one
// they take, and both are plain integers, so the compiler will not notice a mix-up.
struct Known {
  int64_t heroId;
  int64_t modelId;
};
// A model does not identify a hero: whitlock and recruitWhitlock are heroes 3 and 7 but share
// model 403.
constexpr Known reyes{1, 401}, varga{2, 501}, whitlock{3, 403}, zhou{4, 402}, kovac{5, 301}, imai{6, 302},
    recruitWhitlock{7, 403};
constexpr int64_t winterCoat = 4011, heroCamp = 4;

// The page is captured by value, since the action runs long after this function has returned.
Example ListOn(std::string name, HeroListPage page) {
  return {WindowId::HeroList, std::move(name), [page] { OpenWindow(HeroListParams{.pageType = page}); }};
}

// Both ids come from the same Known, so the model shown always belongs to the hero: imai gives
// modelId 302 with heroId 6.
Example DetailOf(std::string name, Known hero, HeroDetailTab tab) {
  return {WindowId::HeroDetail, std::move(name),
          [=] { OpenWindow(HeroDetailParams{.modelId = hero.modelId, .heroId = hero.heroId, .pageType = tab}); }};
}

// Opens the detail by model alone, without a heroId, as the handbook lists models and not owned
// heroes. reyes is the third of the four models in the list, so there are neighbours on both
// sides.
void BrowseHandbook() {
  OpenWindow(HeroDetailParams{.modelId = reyes.modelId,
                              .sourceType = HeroDetailParams::Source::CollectionList,
                              .heroDataList = {101, imai.modelId, reyes.modelId, varga.modelId}});
}

// Two windows share this parameter type, so the type alone cannot tell which to open and the
// WindowId is passed to OpenWindow as well. Unlike in Showing, the parameters are made once, when
// the table is built.
Example PickerIn(WindowId window) {
  const HeroStarSelectCardParams params{
      .heroId = imai.heroId, .cardInfo = {.cardStar = 4, .cardNum = 4}, .callback = Says("picked")};
  return {window, [=] { OpenWindow(params, window); }};
}

// Puts hero 7 into slot 1 for real and then shows the success window. The info is requested first,
// the slot is filled in its callback, and the window opens on the second reply.
void EnterSymbiosis() {
  // Being constexpr, both can be used in the lambdas below without being captured.
  constexpr int64_t slot = 1, heroId = recruitWhitlock.heroId;
  RequestHeroSymbiosisInfo(
      [] { RequestHeroSymbiosisSlotUp(slot, heroId, [] { OpenWindow(HeroSymbiosisSuccessParams{heroId}); }); });
}

// The same sample award serves the star and the stage success windows: 12 of one item.
Award Returned() { return {.items = {{.itemId = 130120001, .count = 12}}}; }

/// The parameters are made when it is opened.
template <class Make> Example Showing(Make make, std::string name = "") {
  // decltype only looks at the type that make would return, so the WindowId is known without
  // calling it. make itself runs anew at each opening, which gives every opening fresh parameters
  // and callbacks.
  return {decltype(make())::window, std::move(name), [make] { OpenWindow(make()); }};
}

// Some windows take the hero's id, some the model's and HeroFriendshipParams both, model first.
// Its "model" example passes 0 as the hero's id, which leaves just the model, 501. The two
// HeroStage examples differ only in the hero, zhou or kovac.
const Examples examples = {
    ListOn("", HeroListPage::HeroList),
    ListOn("symbiosis", HeroListPage::HeroSymbiosis),
    ListOn("compose", HeroListPage::HeroCompose),
    ListOn("decompose", HeroListPage::HeroDecompose),
    ListOn("reborn", HeroListPage::HeroReborn),
    Showing([] { return HeroComposeSelectCardParams{.selectCards = {13, 14}, .callback = Says("picked")}; }),
    Showing([] { return HeroRebornSelectHeroParams{varga.modelId}; }),
    Showing([] { return HeroSymbiosisSelectCardParams{Says("picked")}; }),
    Showing([] { return HeroSymbiosisRemoveParams{zhou.heroId, Says("agreed")}; }),
    {WindowId::HeroSymbiosisSuccess, EnterSymbiosis},
    Showing([] { return HeroGarrisonListParams{.buildId = heroCamp}; }),
    Showing([] { return HeroGarrisonListParams{.buildId = heroCamp, .onlyShowDefend = true}; }, "defence"),
    Showing([] { return HeroGarrisonListParams{.buildId = heroCamp, .emBattleType = EmBattleType::Expedition}; },
            "expedition"),

    DetailOf("", whitlock, HeroDetailTab::Attribute),
    DetailOf("star", imai, HeroDetailTab::UpgradeStar),
    DetailOf("friendship", zhou, HeroDetailTab::Friendship),
    DetailOf("awake", reyes, HeroDetailTab::Awake),
    DetailOf("equipment", varga, HeroDetailTab::HeroEquip),
    DetailOf("skin", reyes, HeroDetailTab::HeroSkin),
    {WindowId::HeroDetail, "handbook", BrowseHandbook},
    Showing([] { return HeroResetParams{whitlock.heroId}; }),

    PickerIn(WindowId::HeroStarSelectCard),
    PickerIn(WindowId::HeroAwakeSelectCard),
    Showing([] { return HeroStageParams{zhou.heroId}; }),
    Showing([] { return HeroStageParams{kovac.heroId}; }, "unlucky"),
    Showing([] { return HeroFriendshipParams{zhou.modelId, zhou.heroId, /*friendshipIdx=*/1}; }),
    Showing([] { return HeroFriendshipParams{varga.modelId, /*heroId=*/0, /*friendshipIdx=*/1}; }, "model"),
    Showing([] { return HeroStarSuccessParams{reyes.heroId, Returned()}; }),
    Showing([] { return HeroStageSuccessParams{whitlock.heroId, Returned()}; }),
    Showing(
        [] { return HeroSkillUpgradeParams{reyes.heroId, {.skillIdx = 1, .oldSkillLevel = 3, .newSkillLevel = 4}}; }),
    Showing([] { return HeroFriendshipUpgradeParams{reyes.heroId, /*friendshipIdx=*/1}; }),
    Showing([] { return HeroAwakeTalentSuccessParams{reyes.heroId, 1, 3, {{HeroAttribute::Hp, 12'000}}}; }),
    Showing([] { return HeroAwakeSkillSuccessParams{reyes.heroId}; }),
    Showing([] { return HeroSkinActiveParams{winterCoat}; }),
    Showing([] { return HeroSkinUpParams{winterCoat, /*skinLevel=*/2}; }),
};

}  // namespace
}  // namespace demo
