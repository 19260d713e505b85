/// The places for the heroes that a star-up or an awakening consumes, and the road from them to the request.
#pragma once
#include <array>
#include "screens/heroes/growth/window_412_hero_star_select_card.h"
#include "ui/view.h"

namespace game {

/// A star, a talent or the awakening skill, with what it takes.
struct HeroGrowthStep {
  int64_t heroId;
  int64_t number;  // the star, or the talent's place on its road
  std::vector<HeroNeededCard> cards;
  std::vector<Amount> cost;
  bool operator==(const HeroGrowthStep&) const = default;
};

/// A member of its screen. It remembers what was picked for each of the two places, until another step is drawn.
class HeroMaterialSlots {
 public:
  static constexpr int64_t count = 2;
  using Send = std::function<void(const HeroMaterials& materials)>;

  HeroMaterialSlots(Screen& screen, WindowId picker) : screen_(screen), picker_(picker) {}
  HeroMaterialSlots(const HeroMaterialSlots&) = delete;

  void Clear() { picks_ = {}; }
  /// The places "material1" and "material2" under their heading.
  void Draw(const View& panel, int64_t modelId, const HeroGrowthStep& step);
  /// Lets the player pick for a place, from 1, and redraws the screen after that.
  void Pick(const HeroGrowthStep& step, int64_t place);
  /// Tells the player what is missing, asks him before valuable heroes go, and at last runs `send`.
  void Spend(const HeroGrowthStep& step, Send send);

 private:
  bool CheckFilled(const HeroGrowthStep& step);
  HeroMaterials Gather(const HeroGrowthStep& step) const;
  void Confirm(const HeroMaterials& materials, Action send);

  Screen& screen_;
  const WindowId picker_;
  HeroGrowthStep step_{};  // that was drawn last
  std::array<HeroPickedCards, count> picks_;
};

/// Each part with its icon, in red when the player has less.
std::string GetGrowthCostText(const std::vector<Amount>& cost);

}  // namespace game
