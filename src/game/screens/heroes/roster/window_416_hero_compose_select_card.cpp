/*
 * Edits a copy of the caller's selection and hands it back through `params.callback` only when the
 * player confirms. `picked_` holds that copy: a tap or the automatic fill changes it and then
 * redraws, which lists the candidates anew and marks the picked ones. `Fetch` runs on opening and
 * again after a hero upgrade, so that the picks go through `KeepComposeCandidates` before they are
 * drawn.
 */
#include "screens/heroes/roster/window_416_hero_compose_select_card.h"
#include "core/among.h"
#include "records/heroes/data_hero_growth.h"
#include "shared/heroes/hero_grid.h"
#include "shared/heroes/hero_icon.h"

namespace game {
namespace {

constexpr int64_t wayToMore = 0;  // in place of a hero

/// Picks up to six heroes of one quality.
class WindowHeroComposeSelectCard final : public HeroPickerWindow<HeroComposeSelectCardParams> {
 public:
  WindowHeroComposeSelectCard() {
    OnButton("tianjia", [this] {
      if (!AutoAddComposeCard(picked_)) return;
      cells_.ScrollToTop();
      Redraw();
    });
    OnButton("queren", [this] {
      // The callback and the picks are captured by value, so the call reads nothing from the
      // window that is closing.
      CloseAfter([callback = params.callback, picked = picked_] {
        if (callback) callback(picked);
      });
    });
    OnEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade, [this] {
      Fetch();
      Redraw();
    });
  }

 private:
  void OnOpen() override {
    picked_ = params.selectCards;
    Fetch();
  }

  void Fetch() override { KeepComposeCandidates(picked_); }

  void UpdateUI() override {
    DrawMaterialFrame(std::ssize(picked_), Compose_Material_MAX);
    std::vector<int64_t> cells = GetComposeHeroes().heroIds;
    // Pushed last, so the way to recruitment follows the heroes and is there even when no hero
    // qualifies.
    cells.push_back(wayToMore);
    cells_.Show(std::move(cells));
  }

  void DrawCell(int64_t heroId, const Row& cell) {
    if (heroId == wayToMore) return DrawWayToMore(cell, [this] { LeaveForRecruitment(); });
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (!hero) return cell.Show("", false);
    ShowHeroHeadIcon(cell, {.heroModelId = hero->modelId,
                            .level = hero->level,
                            .star = hero->star,
                            .skinName = IsAmong(heroId, picked_) ? "ordinary_select" : "ordinary"});
    cell.OnButton("xuanze", [this, heroId] { Toggle(heroId); });
  }

  void Toggle(int64_t heroId) {
    // A tap on a picked hero only takes it out; the checks below are for additions. Comparing with
    // the first pick is enough as long as the picks already share one quality, and an empty
    // selection takes a hero of any quality.
    if (!Unpick(picked_, heroId)) {
      if (!picked_.empty() && GetHeroQualityById(picked_.front()) != GetHeroQualityById(heroId)) {
        return Warn("loc_hero_compose_select_same_quality_tips");
      }
      if (std::ssize(picked_) >= Compose_Material_MAX) return Warn("loc_hero_compose_full_tips");
      picked_.push_back(heroId);
    }
    Redraw();
  }

  std::vector<int64_t> picked_;  // in the order picked
  List<int64_t> cells_{*this, "slider", heroHeadRows, &WindowHeroComposeSelectCard::DrawCell};
};

}  // namespace
REGISTER_WINDOW(HeroComposeSelectCard, WindowHeroComposeSelectCard);

}  // namespace game
