/*
 * Lets the player pick heroes from a grid and hands their ids to the caller's callback on
 * confirmation. The choice lives in picked_, which starts from the caller's cards and changes with
 * each press. It is filtered against the candidates whenever these are fetched, so a hero that is
 * no longer offered drops out. Saving is left to the callback.
 */
#include "screens/worldmap/marches/window_624_slg_select_hero.h"
#include "core/among.h"
#include "core/text/localization.h"
#include "screens/worldmap/marches/slg_formation.h"
#include "shared/heroes/hero_grid.h"
#include "shared/heroes/hero_icon.h"

namespace game {
namespace {

class WindowSLGSelectHero final : public HeroPickerWindow<SLGSelectHeroParams> {
 public:
  WindowSLGSelectHero() {
    Text("empty_label", tr("loc_slg_map_formation_desc_5"));
    Text("btn1/btn_label1", tr("loc_button_confirm"));
    OnButton("queren", [this] { Confirm(); });
  }

 private:
  void OnOpen() override {
    // Must be set before Fetch, which filters it against the fresh candidates.
    picked_ = params.selectCards;
    Fetch();
  }

  void Fetch() override {
    candidates_ = ListSLGCandidates(params.excludeHeroModelIds, params.selectCards);
    picked_ = CandidatesAmong(picked_);
  }

  void UpdateUI() override {
    Skin("", candidates_.empty() ? "empty" : "btn1");
    Title(params.isMainHero ? "loc_slg_map_select_hero_1" : "loc_slg_map_select_hero_2");
    Text("number_label", fmt::format("{}{}/{}", tr("loc_hero_selected"), picked_.size(), params.selectHeroNum));
    cards_.Show(candidates_);
  }

  void DrawCard(int64_t heroId, const Row& card) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (!hero) return card.Show("", false);
    ShowHeroHeadIcon(card, ToHeroIcon(*hero, IsAmong(heroId, picked_) ? "ordinary_select" : "ordinary"));
    card.OnButton("xuanze", [this, heroId] { Toggle(heroId); });
  }

  // A press on a picked hero releases it. When the choice is full, a new main hero replaces the
  // old one, but an assistant is refused until another is released.
  void Toggle(int64_t heroId) {
    if (Unpick(picked_, heroId)) return Redraw();
    if (std::ssize(picked_) >= params.selectHeroNum) {
      if (!params.isMainHero) return Warn("loc_slg_map_formation_desc_6");
      picked_.clear();
      cards_.ScrollToTop();
    }
    picked_.push_back(heroId);
    Redraw();
  }

  /// In the order of the cards.
  std::vector<int64_t> CandidatesAmong(const std::vector<int64_t>& heroIds) const {
    std::vector<int64_t> among = candidates_;
    std::erase_if(among, [&](int64_t heroId) { return !IsAmong(heroId, heroIds); });
    return among;
  }

  void Confirm() {
    // The ids go out in card order, not in the order of the presses. Both captures are copies, so
    // the action reads nothing from the window.
    CloseAfter([callback = params.callback, picked = CandidatesAmong(picked_)] {
      if (callback) callback(picked);
    });
  }

  List<int64_t> cards_{*this, "slider", heroHeadRows, &WindowSLGSelectHero::DrawCard};
  std::vector<int64_t> candidates_;
  std::vector<int64_t> picked_;
};

}  // namespace
REGISTER_WINDOW(SLGSelectHero, WindowSLGSelectHero);

}  // namespace game
