/// The cards of the player's heroes in both HUDs, with the skills that are ordered through them.
#pragma once
#include "screens/battle/hud/battle_hud.h"
#include "ui/placed.h"

namespace game {

/// A member of a part of the HUD. Cards count from 1; one that is not in use raises an error.
class HeroCards {
 public:
  static constexpr int64_t most = 5;
  enum class Look { Normal, Selected, Spent, EnergyFull, Dead };
  enum class Banners { OneForEachSide, OneForEachHero };

  HeroCards(Screen& part, const BattleHud& hud, GameBattle& battle, Banners banners);

  /// Fills the card. Heroes beyond the last card get none.
  void Add(int64_t card, const BattleEntityVars& hero);
  int64_t Count() const { return std::ssize(cards_); }
  bool Has(int64_t card) const { return cards_.contains(card); }
  /// The card of the hero whom an event of an entity is about.
  std::optional<int64_t> Find(int64_t buildingId) const;
  View ButtonOf(int64_t card) const;

  void SetLook(int64_t card, Look look);
  /// The host keeps the energy bar right from now on.
  void ConnectEnergy(int64_t card, const host::BattleEntity& hero);
  void ShowEnergy(int64_t card, bool isFull);
  /// Shows the energy as full, on its bar and in the card's look.
  void ShowEnergyFull(int64_t card);
  void ShowHp(int64_t card, const host::BattleVariables& hero);
  void ShowDeath(int64_t card);
  /// The card's animation and the banner, whoever has ordered it.
  void ShowSkill(int64_t card, const host::BattleVariables& hero);

  /// Not while the guide forbids it, nor while the last one still plays.
  bool MayOrderSkill() const { return hud_.AllowsSkillOrders() && !skillIsPlaying_; }
  /// `isListedAsAttacker` says in which of the world's two lists of heroes the card's hero stands.
  void OrderSkill(int64_t card, bool isListedAsAttacker);

 private:
  struct Card {
    Kept view, hpBar, energyBar;
    int64_t buildingId, modelId;
    bool isOrdered = false;  // his skill, which has not ended yet
  };

  void EndSkill(int64_t card);
  /// Shows the banner with the hero and the name of his skill.
  void PlaySKillEffect(bool isOwnSide, int64_t heroModelId);

  Screen& part_;
  const BattleHud& hud_;
  GameBattle& battle_;
  const Banners banners_;
  std::map<int64_t, Card> cards_;
  bool skillIsPlaying_ = false;                             // from an order until anybody's skill ends
  std::map<std::pair<bool, int64_t>, Placed> effectCache_;  // by side and model
};

/// Holds the card of a hero or a squad still, in the skin of that look.
void RestCard(const View& card, HeroCards::Look look);
/// Tells the guide of a tap on the card of a hero or a squad, which share their numbers.
void AnnounceCardPressed(int64_t card);

}  // namespace game
