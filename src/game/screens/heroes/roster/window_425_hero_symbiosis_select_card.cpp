/*
 * Offers the heroes that can enter a symbiosis and gives the chosen one to the caller. Each redraw
 * lists the candidates afresh, a tap changes only `pickedId_` and redraws, and `Confirm` passes
 * the id on as the window closes. When nobody qualifies, a single cell leads to recruitment
 * instead.
 */
#include "screens/heroes/roster/window_425_hero_symbiosis_select_card.h"
#include "core/among.h"
#include "shared/heroes/hero_grid.h"
#include "shared/heroes/hero_icon.h"

namespace game {
namespace {

constexpr int64_t wayToMore = 0;  // in place of a hero

// Heroes of at least four stars that are neither in a symbiosis nor among its sources. The negated
// fields put the highest first: quality decides before stars, so a four-star hero of quality 5
// comes before a six-star one of quality 4.
std::vector<int64_t> ListCandidates() {
  constexpr int64_t leastStars = 4;
  const std::vector<int64_t> sources = GetHeroSymbiosisHeroIdList();
  return ListHeroes(
      [&](const Hero& hero, const ct_hero&) {
        return hero.star >= leastStars && !hero.symbiosis && !IsAmong(hero.heroId, sources);
      },
      [](const Hero& hero, const ct_hero& model) {
        return HeroSortKey{-model.quality, -hero.star, -hero.level, -hero.modelId};
      });
}

/// Picks one hero among those who neither lend their level nor borrow one.
class WindowHeroSymbiosisSelectCard final : public HeroPickerWindow<HeroSymbiosisSelectCardParams> {
 public:
  WindowHeroSymbiosisSelectCard() {
    Skin("", "btn1");
    Title("loc_hero_symbiosis_choose_hero");
    Text("btn1/btn_label1", tr("loc_choose"));
    Text("number_label", "");
    OnButton("queren", [this] { Confirm(); });
  }

 private:
  void OnOpen() override { pickedId_ = 0; }

  void UpdateUI() override {
    std::vector<int64_t> cells = ListCandidates();
    if (cells.empty()) cells.push_back(wayToMore);
    cells_.Show(std::move(cells));
  }

  void DrawCell(int64_t heroId, const Row& cell) {
    if (heroId == wayToMore) return DrawWayToMore(cell, [this] { LeaveForRecruitment(); });
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (!hero) return cell.Show("", false);
    ShowHeroHeadIcon(cell, ToHeroIcon(*hero, heroId == pickedId_ ? "ordinary_select" : "ordinary"));
    cell.OnButton("xuanze", [this, heroId] {
      // A second tap on the picked hero sets the choice back to 0, which stands for none.
      pickedId_ = heroId == pickedId_ ? 0 : heroId;
      Redraw();
    });
  }

  void Confirm() {
    // Without a choice the window stays open and the callback is not run.
    if (pickedId_ == 0) return WarnText("请先选择指挥官");  // "Choose a commander first": the tables have no such text
    CloseAfter([callback = params.callback, heroId = pickedId_] {
      if (callback) callback(heroId);
    });
  }

  int64_t pickedId_ = 0;
  List<int64_t> cells_{*this, "slider", heroHeadRows, &WindowHeroSymbiosisSelectCard::DrawCell};
};

}  // namespace
REGISTER_WINDOW(HeroSymbiosisSelectCard, WindowHeroSymbiosisSelectCard);

}  // namespace game
