/*
 * Shows one bond of a hero and lets the player raise it. Shown and GetHeroBond are asked anew for
 * each draw and click, so nothing about the bond is stored in the window. GetCards arranges hero
 * and friends by place, and both the drawing and the tips use that map. Raise checks stars first,
 * then resources, and sends the request last; the celebration opens from the request's callback.
 */
#include "screens/heroes/growth/window_423_hero_friendship.h"
#include "core/row_or_blank.h"
#include "host/globle_func.h"
#include "host/node.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/player/data_resource.h"
#include "screens/heroes/growth/hero_friendship.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "screens/heroes/hero_card.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/cost_text.h"
#include "ui/window.h"

namespace game {
namespace {

// Places 1 to 3 belong to friends and place 4 to the hero. One friend takes place 2, two take 1
// and 3, three take 1, 2 and 3.
constexpr int64_t friendPlaces = 3, ownPlace = 4, levelRows = 5, starsInRow = 5;

/// One friend stands in the middle, two at the sides.
int64_t PlaceOfFriend(int64_t index, int64_t count) { return count == 1 ? 2 : count == 2 ? 1 + 2 * index : 1 + index; }

/// The level whose conditions are shown: the next one, or the last.
const FriendshipLevel& TargetOf(const HeroBond& bond) { return bond.At(std::min(bond.level + 1, bond.maxLevel)); }

/// The first who has too few stars for the level, the hero before his friends.
std::optional<HeroFriend> FindLackingStars(const HeroState& hero, const FriendshipLevel& target) {
  // The result carries the stars that are needed, not those that are there, because the warning
  // prints them.
  if (hero.star < target.star) return HeroFriend{hero.heroConfig->hero_id, target.star};
  for (const HeroFriend& needed : target.friends) {
    // A friend is judged by the best star the player has of him, so one good enough copy will do.
    if (GetBestStarOf(needed) < needed.star) return needed;
  }
  return std::nullopt;
}

void DrawLevel(const View& row, const HeroBond& bond, int64_t level) {
  constexpr uint32_t green = 0x71ED2DFF;
  row.Skin("", level == bond.level ? "select" : "ordinary");
  // The row of level 3 lights the first three of five stars.
  for (int64_t star = 1; star <= starsInRow; ++star) row.At("stars", star).Show("", star <= level);
  const BondAddition addition = GetBondAddition(bond.At(level));
  // The cast drops any fraction before the thousands are separated.
  const std::string value = host::GlobleFunc::FormatThousand(static_cast<int64_t>(addition.value));
  row.Skin("hp_dps_anim", addition.isHp ? "hp" : "dps");
  row.Text("hp_dps_anim/addition_label", GetBondAdditionText(addition.isHp, value));
  // Levels already reached are green and those still ahead white.
  row.Color("hp_dps_anim/addition_label", level <= bond.level ? green : host::engine::white);
}

/// One bond of a hero: the friends that its next level needs, what each level gives, and the button that raises it.
class WindowHeroFriendship final : public Window<HeroFriendshipParams> {
 public:
  WindowHeroFriendship() : Window("popup_fetters_hero.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_friendship_info");
    Text("fetters_name", tr("loc_friendship_addition"));
    ClosesOn("guanbi");
    ClosesOn(EVENT_TYPE::e_event_type_resource_not_enough_close);
    OnButton("queren", [this] { Raise(); });
    // The buttons are numbered as the places are, so the id of a clicked card is its place.
    OnButton("tips", {.count = ownPlace, .node = "hero_card"}, [this](const Button& card) { ShowTipOf(card.id); });
    RedrawOn({EVENT_TYPE::e_event_type_hero_redpoint_upgrade, EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  HeroState Shown() const {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    // A hero who is not owned is shown from his table row, so his bonds can be looked at too.
    return hero ? ToHeroState(*hero) : ToHeroState(RowOrBlank<ct_hero>(params.modelId));
  }

  /// By their places.
  std::map<int64_t, HeroIcon> GetCards() const {
    constexpr int64_t topStar = 15;
    const HeroState hero = Shown();
    std::map<int64_t, HeroIcon> cards{
        {ownPlace, {.heroModelId = params.modelId, .level = hero.level, .stage = hero.stage, .star = hero.star}}};
    const std::optional<HeroBond> bond = GetHeroBond(hero, params.friendshipIdx);
    // Without a bond the hero's own card is the whole map; the callers count on that one being
    // there.
    if (!bond) return cards;
    const std::vector<HeroFriend>& friends = TargetOf(*bond).friends;
    for (int64_t index = 0; index < std::ssize(friends); ++index) {
      // The icon is put into the map first and then changed through the reference, so the grey
      // skin below ends up in the stored card.
      HeroIcon& card = cards[PlaceOfFriend(index, std::ssize(friends))] = GetFriendIcon(hero, friends[index], topStar);
      if (card.isGrey) card.skinName = "grey_appoint";
    }
    return cards;
  }

  void UpdateUI() override {
    const HeroState hero = Shown();
    const std::optional<HeroBond> bond = GetHeroBond(hero, params.friendshipIdx);
    DrawCards(hero, GetCards());
    Text("tips_label", bond ? GetConditionText(*bond) : "");
    for (int64_t level = 1; level <= levelRows; ++level) {
      // A bond with a maxLevel of 3 shows rows 1 to 3 and hides 4 and 5.
      const bool isListed = bond && level <= bond->maxLevel;
      At("star_rating", level).Show("", isListed);
      if (isListed) DrawLevel(At("star_rating", level), *bond, level);
    }
    // Three cases follow: a complete bond shows the maximum, one that can still rise shows the
    // button, and a missing one shows neither.
    const bool isComplete = bond && bond->IsComplete();
    Show("max", isComplete);
    Text("max_label", isComplete ? tr("loc_friendship_star_max") : "");
    Show("btn_anim", bond && !isComplete);
    if (bond && !isComplete) DrawButton(hero, *bond);
  }

  void DrawCards(const HeroState& hero, const std::map<int64_t, HeroIcon>& cards) {
    // Leaves out the hero's own card, which GetCards puts in every time. Two friends choose the
    // skin card2.
    const size_t friendCount = cards.size() - 1;
    if (friendCount > 0) Skin("", fmt::format("card{}", friendCount));
    ShowPlainHeroCard(At("hero_card", ownPlace), cards.at(ownPlace), hero.heroData && hero.heroData->isLock);
    // Goes over all three places and not just the filled ones, so that cards and lines without a
    // friend are switched off.
    for (int64_t place = 1; place <= friendPlaces; ++place) {
      const HeroIcon* card = FindOrNull(cards, place);
      At("hero_card", place).Show("", card != nullptr);  // no skin hides them all
      At("line", place).Show("", card != nullptr);
      if (!card) continue;
      ShowPlainHeroCard(At("hero_card", place), *card);
      At("line", place).Skin("", card->isGrey ? "ordinary" : "activation");
    }
  }

  static std::string GetConditionText(const HeroBond& bond) {
    const std::vector<HeroFriend>& friends = TargetOf(bond).friends;
    // Needed before back() below, which must not be called on an empty list.
    if (friends.empty()) return "";
    // The number in the text is taken from the last friend of the target level.
    return tr(bond.IsActive() ? "loc_friendship_levelup_tips" : "loc_friendship_active_tips", friends.back().star);
  }

  void DrawButton(const HeroState& hero, const HeroBond& bond) {
    const FriendshipLevel& target = TargetOf(bond);
    // Readiness decides the skin alone. A grey button can still be pressed, and Raise then tells
    // what is lacking.
    const bool isReady = !FindLackingStars(hero, target) && std::ranges::all_of(target.cost, HasEnough);
    std::string caption = tr(bond.IsActive() ? "loc_collection_levelup" : "loc_collection_activate");
    for (const Amount& part : target.cost) caption += "{N}" + GetPriceText(part, {.hasSeparators = true});
    Skin("btn_anim", isReady ? "blue_kc1" : "grey_kc1");
    Text("btn_anim/btn_label", caption);
    // The red dot needs a real record, so a hero shown from the table alone has none.
    const Hero* owned = GetHeroDataByHeroId(params.heroId);
    Show("btn_anim/reddot", owned && IsShowFriendshipRedPoint(*owned, bond.id));
  }

  void ShowTipOf(int64_t place) {
    // Built anew at the click, so the tip matches the present records. A place without a card does
    // nothing.
    const std::map<int64_t, HeroIcon> cards = GetCards();
    if (const HeroIcon* card = FindOrNull(cards, place)) {
      ShowHeroTips(At("hero_card", place), card->heroModelId,
                   {.star = card->star, .offsetPos = {50, 62}, .bgAnchorPoint = Offset{0, 1}});
    }
  }

  void Raise() {
    const HeroState hero = Shown();
    const std::optional<HeroBond> bond = GetHeroBond(hero, params.friendshipIdx);
    if (!bond || bond->IsComplete()) return;
    const FriendshipLevel& target = TargetOf(*bond);
    // Stars come before the cost: a player who lacks both hears of the stars and is not asked to
    // pay.
    if (const std::optional<HeroFriend> lacking = FindLackingStars(hero, target)) {
      return Warn("loc_friendship_star_not_enough", Local::GetCommanderName(lacking->modelId), lacking->star);
    }
    // Captures copies of the two ids and not the window, so the celebration can open after this
    // window has closed.
    const Action celebrate =
        [raised = HeroFriendshipUpgradeParams{.heroId = params.heroId, .friendshipIdx = params.friendshipIdx}] {
          OpenWindow(raised);
        };
    // The bond is copied as it stands now. If its level was 2 here and is 3 when the payment is
    // settled, the request is dropped, since the cost agreed to was for another level.
    CheckResourceEnough(target.cost, WhileOpen([this, asked = *bond, celebrate](int64_t diamonds) {
                          // A late reply may have raised the bond while he was asked to pay for this level.
                          if (GetHeroBond(Shown(), params.friendshipIdx)->level != asked.level) return;
                          RequestUpgradeFriendship(params.heroId, asked.id, diamonds, celebrate);
                        }));
  }
};

}  // namespace
REGISTER_WINDOW(HeroFriendship, WindowHeroFriendship);

}  // namespace game
