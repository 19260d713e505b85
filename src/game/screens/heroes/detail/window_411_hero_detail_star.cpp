/*
 * Compares the hero at its present star with the next one and carries out the step. UpdateUI draws
 * both, slots_ holds the material that the player has picked, and the button runs from HeroStarUp
 * through slots_.Spend to Send. The next star is looked up anew at every use, so drawing, picking
 * and paying follow the record as it stands. At the last star there is no next one, and the
 * buttons for picking and raising do nothing.
 */
#include "core/network.h"
#include "core/row_or_blank.h"
#include "core/text/stringutils.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "screens/heroes/growth/hero_material_slots.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/hero_text.h"
#include "shared/icons/cost_text.h"

namespace game {
namespace {

/// The hero at its star and at the next one, with what that takes.
class StarPage final : public Screen {
 public:
  StarPage(WindowBase& window, const HeroDetailChoice& choice) : Screen(window), choice_(choice) {
    Panel().Text("title_label", tr("loc_hero_star_up_other"));
    Panel().Text("hp_label", heroHp.Name());
    Panel().Text("dps_label", heroDps.Name());
    Panel().Text("max_label", tr("loc_hero_max_star"));
    Panel().Text("lv_label", tr("loc_hero_star_up_max_lv"));
    Panel().Text("stage_label", tr("loc_hero_star_up_max_stage"));
    OnButton("qianwang", [this] { HeroStarUp(); });
    OnButton("tianjia", {HeroMaterialSlots::count, fmt::format("{}/next/material", HeroDetailNode::Star)},
             [this](const Button& slot) {
               // The step is worked out at the moment of the press, so the choice of cards fits
               // the star that the hero has by then.
               if (const ct_hero_star* next = NextStar()) slots_.Pick(StepTo(*next), slot.id);
             });
    OnButton("jineng", {heroSkillCount},
             [this](const Button& skill) { ShowSkillTipsIfAny(skill.view, choice_.State(), skill.id); });
  }

 private:
  View Panel() const { return At(HeroDetailNode::Star); }
  const ct_hero_star* NextStar() const { return FindNextStar(choice_.State()); }

  HeroGrowthStep StepTo(const ct_hero_star& next) const {
    // Bundles what the step takes: the cards for the next star, and the items and resources split
    // out of its config row.
    return {choice_.heroId, next.star, GetHeroNeededCards(next), SplitItemRewards(next.res)};
  }

  void UpdateUI() override {
    const View panel = Panel();
    const HeroState now = choice_.State();
    const ct_hero_star* next = NextStar();
    HeroState raised = now;
    // A copy with one star more lets the same functions write both sides of the comparison. At the
    // last star it stays equal to the present state and is not shown.
    raised.star += next ? 1 : 0;
    const auto compare = [&](std::string_view label, const auto& write) {
      panel.Text(label, next ? GetRaiseText(write(now), write(raised)) : write(now));
    };
    const auto rowOf = [](const HeroState& hero) -> const ct_hero_star& {
      // The blank row stands in for a quality and star that the table lacks, so the limits can
      // still be read.
      return RowOrBlank<ct_hero_star>(hero.heroConfig->quality, hero.star);
    };
    compare("hp_number_label", [](const HeroState& hero) { return heroHp.Separated(hero); });
    compare("dps_number_label", [](const HeroState& hero) { return heroDps.Separated(hero); });
    compare("lv_number_label", [&](const HeroState& hero) { return TextOf(GetHeroMaxLevel(rowOf(hero))); });
    compare("stage_number_label", [&](const HeroState& hero) { return TextOf(GetHeroMaxStage(rowOf(hero))); });
    panel.Show("max_label", !next);
    panel.Show("next", next != nullptr);
    if (next) DrawNext(panel.At("next"), *next);
  }

  void DrawNext(const View& view, const ct_hero_star& next) {
    const HeroGrowthStep step = StepTo(next);
    ShowNameplateStars(view, choice_.modelId, next.star);
    slots_.Draw(view, choice_.modelId, step);
    // A headquarters that is too low replaces the price with the level it needs and turns the
    // button into the way there. HeroStarUp makes the same check, so the press does what the
    // caption says.
    const bool isLocked = LacksHeadquarters(next);
    view.Text("cost_label", isLocked ? std::string(AmountColor::LightRed) + tr("loc_goto_base_tips", next.base_level)
                                     : GetGrowthCostText(step.cost));
    view.Text("action_btn/btn_label", tr(isLocked ? "loc_goto_base" : "loc_hero_star_up"));
  }

  void HeroStarUp() {
    const ct_hero_star* next = NextStar();
    // A question or a price that was put up before the reply would be that of the star before.
    if (!next || IsOnItsWay<Protocol3403>()) return;
    // This closes the detail window, so nothing of the page may be used afterwards.
    if (LacksHeadquarters(*next)) return GoToHeadquarters(OwnWindow());
    // The request waits until Spend hands back the materials, and Send receives exactly those.
    slots_.Spend(StepTo(*next), [this](const HeroMaterials& materials) { Send(materials); });
  }

  /// The celebration gives the returned award, so it opens also when the player has moved on.
  void Send(const HeroMaterials& materials) {
    // Clearing touches the page's own slots, so it is bound to the page being open. The
    // celebration below uses a copied hero id and the reply, and so needs no page.
    const Action clear = WhileOpen([this] {
      slots_.Clear();
      Redraw();
    });
    RequestHeroStarUp(choice_.heroId, materials, [clear, heroId = choice_.heroId](const Protocol3403Reply& reply) {
      clear();
      OpenWindow(HeroStarSuccessParams{.heroId = heroId, .returnAward = *reply.returnAward});
    });
  }

  const HeroDetailChoice& choice_;
  HeroMaterialSlots slots_{*this, WindowId::HeroStarSelectCard};
};

}  // namespace

std::shared_ptr<Screen> MakeHeroStarPage(WindowBase& window, const HeroDetailChoice& choice) {
  return std::make_shared<StarPage>(window, choice);
}

}  // namespace game
