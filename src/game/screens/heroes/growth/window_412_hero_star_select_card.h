#pragma once
#include "records/heroes/data_hero_growth.h"

namespace game {

/// What was picked for one slot of a star-up or an awakening.
struct HeroPickedCards {
  int64_t selectItemNum = 0;         // star items, each in place of a hero
  std::vector<int64_t> selectCards;  // heroes, in the order picked

  int64_t Count() const { return selectItemNum + std::ssize(selectCards); }
};

/// The item that may stand in for the heroes of a slot; 0 for none.
inline int64_t GetStarItemFor(const HeroNeededCard& card) {
  return card.isSameModel ? 0 : GetHeroStarItem(card.cardStar);
}

/// Picks the heroes that a star-up consumes. Window 428 is the same for an awakening:
/// `OpenWindow(params, WindowId::HeroAwakeSelectCard)`.
struct HeroStarSelectCardParams {
  static constexpr WindowId window = WindowId::HeroStarSelectCard;
  int64_t heroId;  // that is to grow
  HeroNeededCard cardInfo;
  std::vector<int64_t> excludeHeroIds;                          // picked for the other slot
  HeroPickedCards picked;                                       // to start with
  std::function<void(const HeroPickedCards& picked)> callback;  // when the player confirms
};

}  // namespace game
