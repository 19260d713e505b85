/*
 * Shows one model's last reached star, the bonus before and after its next one, and a button to
 * claim it. UpdateUI looks up the record and derives card, bonus and prompt from it; Claim looks
 * it up again when pressed and makes its own checks before sending. A null record stands for a
 * model with no star reached and leads to the activation hint.
 */
#include "screens/heroes/collection/window_418_hero_collection_upgrade.h"
#include <cmath>
#include "core/text/localization.h"
#include "screens/heroes/collection/handbook_claim.h"
#include "shared/heroes/hero_icon.h"
#include "ui/window.h"

namespace game {
namespace {

// Caps the star previewed after the last one, and is the limit given to HasClaimedLastStar.
constexpr int64_t highestStar = 15;

/// The lowest star at which the model can be collected.
int64_t GetFirstStar(int64_t modelId) {
  for (const ct_hero_collection* page : GetHeroCollectionList()) {
    if (page->hero_id == modelId) return page->star;
  }
  // UpdateUI calls this on each redraw, so a model without a page is an error here and has no
  // default.
  throw std::out_of_range(fmt::format("the handbook has no page for model {}", modelId));
}

struct BonusChange {
  HandbookBonus now, after;
};

/// No table has figures for a single model: these are what its stars would give by themselves.
BonusChange GetBonusChange(const HandbookRecord* book, int64_t firstStar) {
  if (!book) return {{}, GetCollectionAttrByStar(firstStar)};
  const auto claimable = std::ranges::find_if(book->states, IsClaimable);
  // The first claimable state wins; without one the preview goes one past the last state. With
  // star 3 claimed and 4 claimable, next is 4 and `now` is the bonus of star 3.
  const int64_t next =
      claimable != book->states.end() ? claimable->star : std::min(book->states.back().star + 1, highestStar);
  // If the first star itself is still to be claimed, next - 1 lies below firstStar, and the model
  // gives nothing yet.
  return {.now = next - 1 < firstStar ? HandbookBonus() : GetCollectionAttrByStar(next - 1),
          .after = GetCollectionAttrByStar(HasClaimedLastStar(*book, highestStar) ? next - 1 : next)};
}

struct Prompt {
  const char* title;
  const char* caption;
  bool canClaim;
  // The default lets GetPrompt leave the tip out, and UpdateUI then empties the label.
  std::string tip = {};
};

Prompt GetPrompt(const HandbookRecord* book, int64_t modelId) {
  if (!book) return {"loc_collection_activate_title", "loc_collection_activate", false, GetActivationHint(modelId)};
  if (HasClaimedLastStar(*book, highestStar))
    return {"loc_collection_levelup_title", "loc_collection_level_max", false};
  if (IsClaimable(book->states.front())) return {"loc_collection_activate_title", "loc_collection_activate", true};
  const bool canClaim = IsClaimable(book->states.back());
  return {"loc_collection_levelup_title", "loc_collection_levelup", canClaim, canClaim ? "" : GetNextStarHint(*book)};
}

/// Claims a model's next star, with the bonus before and after.
class WindowHeroCollectionUpgrade final : public Window<HeroCollectionUpgradeParams> {
 public:
  WindowHeroCollectionUpgrade() : Window("popup_activation_upgrade_illustrated_handbook.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("fighting_label", tr("loc_collection_all_hero_hp_addition"));
    Text("defense_label", tr("loc_collection_all_hero_dps_addition"));
    ClosesOn("guanbi");
    OnButton("queren", [this] { Claim(); });
  }

 private:
  void OnOpen() override { Play("", "Push"); }

  void UpdateUI() override {
    const HandbookRecord* book = FindCollected(params.modelId);
    const int64_t firstStar = GetFirstStar(params.modelId);
    const int64_t star = book ? book->states.back().star : firstStar;
    ShowHeroCardIcon(At("hero_card"), {.heroModelId = params.modelId, .star = star, .skinName = "handbook"});
    Show("hero_card/attribute_anim", false);
    Show("hero_card/red_dot", false);

    const auto [now, after] = GetBonusChange(book, firstStar);
    DrawBonus("fighting_number_label", now.hp, "fighting_add_label", after.hp);
    DrawBonus("defense_number_label", now.atk, "defense_add_label", after.atk);

    const Prompt prompt = GetPrompt(book, params.modelId);
    Title(prompt.title);
    Text("tips_label", prompt.tip);
    Skin("btn_anim", prompt.canClaim ? "blue_kc1" : "grey_kc1");
    Text("btn_anim/btn_label1", tr(prompt.caption));
  }

  void DrawBonus(const char* nowLabel, double now, const char* afterLabel, double after) {
    constexpr uint32_t green = 0x83F735FF, white = 0xFFFFFFFF;
    Text(nowLabel, fmt::format("{:.2f}%", now));
    Text(afterLabel, fmt::format("{:.2f}%", after));
    // Compares with a tolerance because the figures are doubles. The colour is set both ways, so
    // white replaces a green left by an earlier draw.
    Color(afterLabel, std::abs(after - now) > 1e-6 ? green : white);
  }

  void Claim() {
    const HandbookRecord* book = FindCollected(params.modelId);
    if (!book) return WarnText(GetActivationHint(params.modelId));
    if (HasClaimedLastStar(*book, highestStar)) return Warn("loc_collection_level_max");
    // A last state already claimed means that the next star is not reached yet, so the hint names
    // that star.
    if (IsClaimed(book->states.back())) return WarnText(GetNextStarHint(*book));
    ClaimHandbookReward(params.modelId, ThenRedraw());
  }
};

}  // namespace
REGISTER_WINDOW(HeroCollectionUpgrade, WindowHeroCollectionUpgrade);

}  // namespace game
