/// Heroes that are consumed to raise another one.
#pragma once
#include "records/heroes/data_hero_growth.h"
#include "ui/window.h"

namespace game {

/// False also for a hero that has left the roster.
bool CanConsumeHero(int64_t heroId);
/// Marks the card or head of a hero that cannot be consumed, and no other.
void ShowHeroDisabledCorner(const View& card, std::optional<Hero_Disabled_Type> reason);
/// The toast for a tap on such a hero.
std::string GetHeroDisabledTips(Hero_Disabled_Type reason);

/// Whether the player is to be asked before these go: one is of quality S or better, or has been raised.
bool HasRareHero(const std::vector<int64_t>& heroIds);
bool HasGrownHero(const std::vector<int64_t>& heroIds);
/// Runs `onOK` once the player has agreed to the text of the key or, when there is nothing to ask, at once.
void ConfirmIf(bool isAsked, const char* key, Action onOK);

/// What consumes heroes, step by step.
struct HeroSpending {
  std::function<bool()> check;  // tells the player what is missing; asked again at the end, as a hero may have left
  std::vector<Amount> cost;
  std::function<void(Action onOK)> ask;  // whether he is sure
  std::function<void(int64_t diamonds)> send;
};
void SpendHeroes(Screen& screen, const HeroSpending& spending);

/// Tells the player what has come back of the growth of consumed heroes, if anything has.
void ShowReturnedGoods(const Award& returned);

}  // namespace game
