/*
 * Draws up to three bonds of the hero, each with its addition, its stars and the heroes it joins,
 * and opens the bond's own window from its button. UpdateUI works everything out anew from the
 * window's choice at each redraw, and hides the places that have no bond.
 */
#include "host/node.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_red_points.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "screens/heroes/growth/hero_friendship.h"
#include "screens/heroes/growth/window_423_hero_friendship.h"

namespace game {
namespace {

constexpr int64_t bondPlaces = 3, starPlaces = 5, friendPlaces = 3;

void DrawAddition(const View& view, const HeroBond& bond, int64_t level) {
  constexpr uint32_t green = 0x71ED2DFF;
  const BondAddition addition = GetBondAddition(bond.At(level));
  const char* key = addition.isHp ? "loc_friendship_hp_addition_star" : "loc_friendship_atk_addition_star";
  view.Text("addition_label", tr(key, level, addition.value));
  // An inactive bond still shows what it would give, but in white on the grey background.
  view.Color("addition_label", bond.IsActive() ? green : host::engine::white);
  view.Skin("addition_bg", bond.IsActive() ? "blue" : "grey");
}

void DrawStars(const View& view, const HeroBond& bond) {
  view.Show("not_activation", !bond.IsActive());
  for (int64_t place = 1; place <= starPlaces; ++place) {
    const View star = view.At("stars", place);
    // A bond with maxLevel 4 at level 2 shows "star" at places 1 and 2, "star_di" at 3 and 4, and
    // hides the fifth. An inactive one hides them all in favour of "not_activation".
    star.Show("", bond.IsActive() && place <= bond.maxLevel);
    star.KeepPlaying("", place <= bond.level ? "star" : "star_di");
  }
}

/// The hero itself comes first.
void DrawMembers(const View& view, const HeroState& hero, const std::vector<HeroFriend>& friends) {
  ShowHeroHeadIcon(view.At("card_anim1"),
                   {.heroModelId = hero.heroConfig->hero_id, .level = hero.level, .star = hero.star});
  for (int64_t index = 0; index < friendPlaces; ++index) {
    // Card 1 belongs to the hero, so friend 0 goes to card 2. Cards without a friend are hidden
    // and then skipped, as reading friends there would run past its end.
    const View head = view.At("card_anim", index + 2);
    head.Show("", index < std::ssize(friends));
    if (index >= std::ssize(friends)) continue;
    HeroIcon icon = GetFriendIcon(hero, friends[index], GetHeroMaxStar());
    icon.level = 1;
    ShowHeroHeadIcon(head, icon);
    head.Show("number_label", false);
  }
}

/// The bonds of the hero, each with the way to its own window.
class FriendshipPage final : public Screen {
 public:
  FriendshipPage(WindowBase& window, const HeroDetailChoice& choice) : Screen(window), choice_(choice) {
    At(HeroDetailNode::Friendship).Text("title_label", tr("loc_friendship_list"));
    OnButton("chakan", {bondPlaces, fmt::format("{}/bond", HeroDetailNode::Friendship)}, [this](const Button& bond) {
      OpenWindow(HeroFriendshipParams{.modelId = choice_.modelId, .heroId = choice_.heroId, .friendshipIdx = bond.id});
    });
  }

 private:
  void UpdateUI() override {
    const HeroState hero = choice_.State();
    const Hero* owned = choice_.Owned();
    for (int64_t place = 1; place <= bondPlaces; ++place) {
      const View view = At(HeroDetailNode::Friendship).At("bond", place);
      const std::optional<HeroBond> bond = GetHeroBond(hero, place);
      view.Show("", bond.has_value());
      if (!bond) continue;
      // A bond at level 0 is drawn with the addition and friends of level 1. DrawStars gets the
      // bond itself and so still sees the real level.
      const int64_t shownLevel = std::max<int64_t>(bond->level, 1);
      DrawAddition(view, *bond, shownLevel);
      DrawStars(view, *bond);
      DrawMembers(view, hero, bond->At(shownLevel).friends);
      // The check for the red dot needs a hero of the player's, so a model that is merely shown
      // gets none.
      view.Show("look_btn/red_dot", owned && IsShowFriendshipRedPoint(*owned, bond->id));
    }
  }

  // Refers to the window's own choice, which must outlive the page.
  const HeroDetailChoice& choice_;
};

}  // namespace

std::shared_ptr<Screen> MakeHeroFriendshipPage(WindowBase& window, const HeroDetailChoice& choice) {
  return std::make_shared<FriendshipPage>(window, choice);
}

}  // namespace game
