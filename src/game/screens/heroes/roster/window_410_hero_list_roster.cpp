/*
 * Runs the page that lists the player's heroes and supplies SortHeroData, the order that the
 * window also uses to find the first hero. Each card shows the hero with his lock, red dot and
 * camp role or, for an idle hero, a sign of the growth open to him. A tap opens his detail over
 * the list, together with the ids listed so that the detail knows his neighbours.
 */
#include "records/heroes/data_hero_red_points.h"
#include "records/player/data_hero_camp.h"
#include "screens/heroes/roster/window_410_hero_list_tab.h"
#include "shared/heroes/hero_icon.h"

namespace game {
namespace {

constexpr ListLayout listLayout{.row = "popup_410_row.ani", .cells = 5, .cell = "card_anim", .keepsPlace = true};

struct GrowthSign {
  const char* look;  // its skin and its animation
  const char* key;
};

/// Unlike the dot, it stays when the player has looked.
std::optional<GrowthSign> FindGrowthSign(const Hero& hero) {
  constexpr bool hideRead = false;
  if (IsShowHeroFriendshipRedPoint(hero)) return GrowthSign{"fetters", "loc_hero_short_friendship"};
  if (IsShowHeroStarRedPoint(hero, hideRead)) return GrowthSign{"ascending_star", "loc_hero_short_star"};
  if (IsShowHeroStageRedPoint(hero, hideRead)) return GrowthSign{"advance", "loc_hero_short_stage"};
  if (IsShowHeroUpgradeRedPoint(hero, hideRead)) return GrowthSign{"upgrade", "loc_hero_short_level"};
  return std::nullopt;
}

void DrawGrowthSign(const View& view, const std::optional<GrowthSign>& sign) {
  // A card can be redrawn for a hero in another state, so the view is switched on as well as off.
  view.Show("", sign.has_value());
  if (!sign) return;
  view.Skin("", sign->look);
  view.KeepPlaying("", sign->look);
  view.Text("name_label", tr(sign->key));
}

// No role gives an empty text, which also clears what the label showed before.
std::string DescribeRole(CampRole role) {
  switch (role) {
    case CampRole::None: break;
    case CampRole::Attack: return tr("loc_hero_in_atk");
    case CampRole::Defense: return tr("loc_hero_in_def");
    case CampRole::Both: return tr("loc_hero_in_both");
  }
  return "";
}

/// All heroes, each with the way to its detail.
class RosterPage final : public HeroListTab {
 public:
  RosterPage(WindowBase& window, const DropDown& filter) : HeroListTab(window, "list_page"), filter_(filter) {}
  void OnFilterChosen() override { heroes_.ScrollToTop(); }

 private:
  void UpdateUI() override { heroes_.Show(SortHeroData(filter_)); }

  void DrawHero(int64_t heroId, const Row& card) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (!hero) return card.Show("", false);
    const CampRole role = CheckHeroIsGarrisonInCamp(heroId);
    ShowHeroCardIcon(card, ToHeroIcon(*hero));
    card.Show("red_dot", IsShowHeroRedPoint(*hero));
    card.Show("lock", hero->isLock);
    card.Text("desc_label", DescribeRole(role));
    // The growth sign is for idle heroes; one in a camp shows his role instead, and the growth
    // checks are not even made for him.
    DrawGrowthSign(card.At("attribute_anim"), role == CampRole::None ? std::nullopt : FindGrowthSign(*hero));
    // The ids are captured by value, as the hero's record may be gone at the tap. The neighbours
    // are read from the list at that moment, not when the card was drawn.
    card.OnButton("card", [this, heroId, modelId = hero->modelId] {
      OpenDetailOverList(OwnWindow(), {.modelId = modelId,
                                       .heroId = heroId,
                                       .sourceType = HeroDetailParams::Source::HeroList,
                                       .heroDataList = heroes_.Items()});
    });
  }

  const DropDown& filter_;
  List<int64_t> heroes_{*this, "slider", listLayout, &RosterPage::DrawHero};
};

}  // namespace

// Used for the cards and by the window for the first hero, so both follow the same order and
// filter.
std::vector<int64_t> SortHeroData(const DropDown& filter) {
  return ListHeroes([&](const Hero&, const ct_hero& model) { return PassesTypeFilter(model, filter); },
                    [](const Hero& hero, const ct_hero& model) {
                      const bool isIdle = CheckHeroIsGarrisonInCamp(hero.heroId) == CampRole::None;
                      // Being idle is compared first, which keeps the heroes in camps apart from
                      // the rest whatever their stars. The minus signs turn star, level and
                      // quality against the direction of the model id: an idle hero of 5 stars,
                      // level 80, quality 4 and model 12 has the key 1, -5, -80, -4, 12.
                      return HeroSortKey{isIdle, -hero.star, -hero.level, -model.quality, hero.modelId};
                    });
}

std::shared_ptr<HeroListTab> MakeHeroListPage(WindowBase& window, const DropDown& filter) {
  return std::make_shared<RosterPage>(window, filter);
}

}  // namespace game
