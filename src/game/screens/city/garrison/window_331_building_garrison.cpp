/*
 * Lets the player choose the hero who garrisons one building, from cards that can be filtered by
 * quality. ReadBuilding copies the building into building_ and redraws, and the drawing as well as
 * the choice work on that copy. Choose only sends a request; the garrison update event then reads
 * the building again, which brings the new state to the screen.
 */
#include "screens/city/garrison/window_331_building_garrison.h"
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "records/city/config_building.h"
#include "records/city/data_building.h"
#include "records/city/data_building_garrison.h"
#include "records/heroes/data_hero.h"
#include "screens/city/garrison/garrison_card.h"
#include "screens/city/garrison/window_333_building_garrison_rule.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/building_icon.h"
#include "tables/ct_hero.h"
#include "ui/controls/drop_down.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout cardLayout{.row = "hero_small_card_1_4line_left.ani", .rowHeight = 55, .cells = 4, .cell = "card"};
constexpr int64_t allQualities = 1;  // of the filter, whose other choices are each one below their quality

// The place of a key, counted from 1, is the choice that ListCards receives. Moving a key here
// would therefore make it filter by another quality.
DropDownLayout GetFilterLayout() {
  return {.list = "ui_build_info_hero_arraying_sort_pulldown.ani",
          .keys = {"loc_building_garrison_filter", "{T=rich/level_label_hero_a_11.png}",
                   "{T=rich/level_label_hero_s_11.png}", "{T=rich/level_label_hero_ss_11.png}",
                   "{T=rich/level_label_hero_sss_11.png}"}};
}

/// In the order of the list.
enum class Post { Here, Free, Elsewhere };

// The post is the sort key of the list, and the icon is made ready here so that DrawCard only has
// to show it.
struct Card {
  int64_t heroId;
  Post post;
  HeroIcon icon;
};

// The hero of this very building is tested for first: he garrisons a building too, so the second
// test would file him under Elsewhere.
Card MakeCard(const Hero& hero, const ZULBuilding& building) {
  if (hero.heroId == building.garrisonHero->heroId)
    return {hero.heroId, Post::Here, ToHeroIcon(hero, "ordinary_select")};
  if (FindGarrisonedBuilding(hero)) return {hero.heroId, Post::Elsewhere, ToHeroIcon(hero, "arraying_build")};
  return {hero.heroId, Post::Free, ToHeroIcon(hero)};
}

std::vector<Card> ListCards(const ZULBuilding& building, int64_t filter) {
  std::vector<Card> cards;
  for (const GarrisonCandidate& candidate : GetGarrisonCandidates(building.modelId)) {
    // Choice 1 lets everyone through. Otherwise a candidate of quality 5 appears under choice 4,
    // and one of quality 3 under choice 2, the first after "all".
    if (filter == allQualities || candidate.quality - 1 == filter) cards.push_back(MakeCard(*candidate.hero, building));
  }
  // The sort has to be stable, so that within each post the candidates keep the order in which
  // GetGarrisonCandidates returned them.
  std::ranges::stable_sort(cards, {}, &Card::post);
  return cards;
}

/// Puts a hero into one building, or takes him out.
class WindowBuildingGarrison final : public Window<BuildingGarrisonParams> {
 public:
  WindowBuildingGarrison() : Window("ui_build_info_hero_arraying.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(522, 326);
    Text("list_label", tr("loc_building_garrison_pick_commander"));
    Text("prompt_label", tr("loc_building_garrison_pick_commander"));
    Text("addition_label", tr("loc_building_garrison_addition"));
    ClosesOn("guanbi");
    OnButton("fanhui", [this] { ReturnToOverview(); });
    OnButton("xinxi", [this] { OpenWindow(BuildingGarrisonRuleParams{.modelId = building_.modelId}); });
    OnButton("hero", [this] { OpenHero(); });
    // A hero who has just been put here sorts to the front of the list, so it goes back to the
    // top, where he can be seen.
    OnEvent(EVENT_TYPE::e_event_type_building_garrison_update, [this] {
      cards_.ScrollToTop();
      ReadBuilding();
    });
    // Only needed while the hero's detail window is open, which OpenHero leads to.
    OnEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade, [this] {
      if (IsWindowShow(WindowId::HeroDetail)) ReadBuilding();
    });
  }

 private:
  void OnOpen() override {
    // The filter is set before ReadBuilding, whose redraw lists the cards by the selected choice.
    Filter(allQualities);
    Play("", "Push");
    ReadBuilding();
  }

  void Fetch() override { ReadBuilding(); }

  // If the building is gone, the window closes and building_ keeps its last copy. Otherwise the
  // copy is replaced before the redraw, since UpdateUI draws from it.
  void ReadBuilding() {
    const std::optional<ZULBuilding> building = GetBuildingDataByBuildingId(params.buildingId);
    if (!building) return GoBack();
    building_ = *building;
    Redraw();
  }

  void Filter(int64_t choice) {
    filter_.Select(choice);
    cards_.ScrollToTop();
  }

  void UpdateUI() override {
    TitleText(GetBuildingName(GetBuildingRow(building_.modelId)));
    ChangeBuildingAnim(At("build_anim"), building_);
    const Hero* hero = FindGarrisonHero(building_);
    Skin("", hero ? "ordinary" : "empty");
    ShowGarrisonHero(At("hero_card"), building_);
    if (hero) DrawBonuses();
    Text("sort_label", filter_.Name());
    cards_.Show(ListCards(building_, filter_.Selected()));
  }

  void DrawBonuses() {
    const GarrisonAttrAdd add = GetGarrisonBonus(building_);
    Skin("addition1", "hp");
    Text("addition1/number_label", GarrisonAttrText(add.hp));
    Skin("addition2", "damage");
    Text("addition2/number_label", GarrisonAttrText(add.damage));
  }

  void DrawCard(const Card& card, const Row& cell) {
    cell.Play("", "Push");
    ShowHeroHeadIcon(cell, card.icon);
    // The id is captured by value, because ListCards makes new cards at each redraw and the click
    // comes later than this call.
    cell.OnButton("hero", [this, heroId = card.heroId] { Choose(heroId); });
  }

  // The hero who is already here is taken out, one without a building is requested at once, and
  // one from another building only after the player confirms. The change maps building to hero, so
  // choosing hero 7 in building 12 sends the pair 12 and 7, for a removal as well.
  void Choose(int64_t heroId) {
    const std::map<int64_t, int64_t> change{{building_.id, heroId}};
    if (heroId == building_.garrisonHero->heroId) return RequestBuildingGarrison(GarrisonChange::Remove, change);

    // Holds its own copy of the change, since the dialog may run it after Choose has returned.
    const Action garrison = [change] { RequestBuildingGarrison(GarrisonChange::Garrison, change); };
    const Hero* hero = GetHeroDataByHeroId(heroId);
    const std::optional<ZULBuilding> other = hero ? FindGarrisonedBuilding(*hero) : std::nullopt;
    if (!other) return garrison();
    const std::string name = GetBuildingName(GetBuildingRow(other->modelId));
    OpenWindow(ConfirmDialogParams{.content = tr("loc_building_garrison_change_tips", other->level, name),
                                   .onOK = garrison,
                                   .title = tr("loc_title_tips")});
  }

  void OpenHero() {
    const Hero* hero = FindGarrisonHero(building_);
    if (hero) OpenWindow(HeroDetailParams{.modelId = hero->modelId, .heroId = hero->heroId});
  }

  // Goes back first and then looks whether the overview is showing. If this window was entered
  // from there, no second overview is opened; if it was entered another way, the overview is
  // opened now.
  void ReturnToOverview() {
    GoBack();
    if (!IsWindowShow(WindowId::BuildingGarrisonTotal)) OpenWindow(WindowId::BuildingGarrisonTotal);
  }

  ZULBuilding building_;
  List<Card> cards_{*this, "slider", cardLayout, &WindowBuildingGarrison::DrawCard};
  DropDown filter_{*this, GetFilterLayout(), [this](int64_t choice) { Filter(choice); }};
};

}  // namespace
REGISTER_WINDOW(BuildingGarrison, WindowBuildingGarrison);

}  // namespace game
