/*
 * Decides which heroes may be consumed, words the reasons why not, and runs the order of steps for
 * spending them. SpendHeroes checks, settles the cost, asks, checks once more and then sends; a
 * failed check ends the run there.
 */
#include "screens/heroes/growth/hero_material.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/player/data_award.h"
#include "shared/icons/cost_text.h"

namespace game {

using enum Hero_Disabled_Type;

bool CanConsumeHero(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  // The roster lookup comes first, since it yields null for an absent hero; an empty reason means
  // that the hero may go.
  return hero && !GetHeroDisabledType(*hero);
}

void ShowHeroDisabledCorner(const View& card, std::optional<Hero_Disabled_Type> reason) {
  card.Show("icon_corner_anim", reason.has_value());
  // Lock and symbiosis have their own skins; the remaining reasons share "arraying".
  if (reason) card.Skin("icon_corner_anim", reason == lock ? "lock" : reason == symbiosis ? "symbiosis" : "arraying");
}

std::string GetHeroDisabledTips(Hero_Disabled_Type reason) {
  // The place is a text key too, so it is translated before it goes into the sentence.
  const auto deployedIn = [](const char* place) { return tr("loc_chosen_hero_tips_deploied", tr(place)); };
  switch (reason) {
    case lock: return tr("loc_chosen_hero_tips_locked");
    case symbiosis: return tr("loc_chosen_hero_tips_in_symbiosis");
    case heroCamp: return deployedIn("loc_herobase");
    case heroArena: return deployedIn("loc_function_name_jjc");
    case slg: return deployedIn("loc_slg");
  }
  return "";
}

bool HasRareHero(const std::vector<int64_t>& heroIds) {
  constexpr int64_t qualityS = 4;
  return std::ranges::any_of(heroIds, [](int64_t heroId) { return GetHeroQualityById(heroId) >= qualityS; });
}

bool HasGrownHero(const std::vector<int64_t>& heroIds) { return std::ranges::any_of(heroIds, GetHeroIsNurturance); }

void ConfirmIf(bool isAsked, const char* key, Action onOK) {
  // Here `onOK` runs before ConfirmIf returns, so the caller must be ready for that.
  if (!isAsked) return onOK();
  OpenWindow(ConfirmDialogParams{.content = tr(key), .onOK = std::move(onOK)});
}

void SpendHeroes(Screen& screen, const HeroSpending& spending) {
  if (!spending.check()) return;
  // The lambdas hold `spending` by copy, as they may run after the caller's object is gone. The
  // diamonds reported here are handed on to `send`.
  CheckResourceEnough(spending.cost, screen.WhileOpen([&screen, spending](int64_t diamonds) {
    spending.ask(screen.WhileOpen([spending, diamonds] {
      if (spending.check()) spending.send(diamonds);
    }));
  }));
}

void ShowReturnedGoods(const Award& returned) { ShowAward(returned, {}, REWARD_UI_TYPES::reward_ui_nurturance_return); }

}  // namespace game
