// The tabs of the hero arena's line-ups. Every change is saved at once, and shown when the server has taken it.
#include <tuple>
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "screens/army/formation/embattle_pages.h"
#include "shared/lineups/lineup_page.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

LineupLayout LayoutOf(FormationSide side) {
  return {.slot = "battle",
          .slotButton = "xiazhen",
          .list = {.row = "popup_arraying_hero_line_arena.ani", .rowHeight = 50, .cells = 2, .cell = "item_hero"},
          .facing = side == FormationSide::Attack ? Facing::RightTop : Facing::LeftBottom,
          .fullKey = "loc_troops_setting_no_space",
          .showsAwakening = false,
          .dragsBlockedHeroes = true,
          .dragsOverList = false};
}

/// The order of the list: first those who are placed, by their slots, then the strongest.
auto PlaceInList(const LineupCandidate& candidate) {
  const Hero& hero = *GetHeroDataByHeroId(candidate.heroId);
  const int64_t quality = RowOrBlank<ct_hero>(hero.modelId).quality;
  return std::tuple(candidate.slot == 0, candidate.slot, -candidate.power, -quality, -hero.star, -hero.level,
                    -hero.stage, hero.modelId);
}

class EmbattleArenaPage final : public LineupPage {
 public:
  EmbattleArenaPage(WindowBase& window, FormationSide side)
      : LineupPage(window, LayoutOf(side), mostHeroesInLineup), side_(side) {
    // Also of a save that was sent from the other tab, or before the window was last opened.
    RedrawOn({EVENT_TYPE::e_event_type_hero_arena_formation_change});
    CheckLineupsAreKnown();
  }

 private:
  /// Fetches the line-ups if they are unknown. Until they have come nothing is saved, as that would replace them.
  static bool CheckLineupsAreKnown() {
    if (!gEmbattleData.isRequestHeroArenaFormation) RequestArenaList();
    return gEmbattleData.isRequestHeroArenaFormation;
  }

  bool Attacks() const { return side_ == FormationSide::Attack; }

  const ArenaLineup& Heroes() const override { return Attacks() ? gEmbattleData.attackList : gEmbattleData.defendList; }

  bool TakesSlot(int64_t heroId) const override { return GetHeroDataByHeroId(heroId) != nullptr; }

  void Change(const ArenaLineup& lineup) override {
    if (!CheckLineupsAreKnown()) return;
    RequestSaveFormation(lineup, side_, [] { PushEvent(EVENT_TYPE::e_event_type_embattle_red_point_refresh); });
  }

  bool AllowsRemoval() const override {
    const bool isLastDefender = !Attacks() && Count(Heroes()) <= 1;
    if (isLastDefender) Warn("loc_troops_setting_no_hero");
    return !isLastDefender;
  }

  void DrawEmptySlot(const View& slot) const override { slot.Skin("", "activation"); }

  void UpdateUI() override {
    Skin("", Attacks() ? "battle" : "guard");
    DrawSlots();
    Text("battle_number_label",
         fmt::format("{}{}/{}", tr("loc_troops_setting_hero_num"), Count(Heroes()), mostHeroesInLineup));
    Text("fighting_label", tr(Attacks() ? "loc_troops_setting_ce" : "loc_troops_setting_ce_def") +
                               host::GlobleFunc::FormatThousand(GetLineupFight(Heroes())));

    std::vector<LineupCandidate> candidates = GetLineupCandidates(Heroes());
    std::ranges::stable_sort(candidates, {}, PlaceInList);
    roster.Show(std::move(candidates));
    roster.ScrollToTop();
  }

  const FormationSide side_;
};

}  // namespace

std::shared_ptr<Screen> MakeEmbattleArenaPage(WindowBase& window, FormationSide side) {
  return std::make_shared<EmbattleArenaPage>(window, side);
}

}  // namespace game
