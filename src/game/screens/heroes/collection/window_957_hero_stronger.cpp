/*
 * Shows recommended teams of heroes in a list whose rows unfold to one of three advice texts.
 * OnOpen rebuilds teams_ from the table, UpdateUI gives the list the team ids, and the list then
 * uses HeightOf and DrawTeam for a row. Taps change just the state in teams_ and redraw, so that
 * heights and contents are worked out again from it. The height of an open row depends on its
 * text, which is measured on a hidden row of the same layout.
 */
#include <array>
#include <cmath>
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/heroes/data_hero.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_recommand.h"
#include "ui/window.h"

namespace game {
namespace {

// Shared by the list's rows and the hidden ruler, so that a text measured on the one takes the
// same height on the other.
constexpr const char* teamLayout = "popup_become_stronger_array_res1.ani";

// The member pointer names the column that holds the text, so one piece of code can write
// whichever advice is chosen.
struct Advice {
  const char* caption;
  std::string ct_hero_recommand::* text;
};
// Team::advice is an index into this array, and the tab nodes are numbered from 1 in the same
// order.
constexpr std::array<Advice, 3> advices{{{"loc_recommend_how_to_get", &ct_hero_recommand::label_1},
                                         {"loc_recommend_best_soldier", &ct_hero_recommand::label_2},
                                         {"loc_recommend_how_to_upgrade", &ct_hero_recommand::label_3}}};

/// Leads to the player's strongest hero of the model, or to where he can get one.
void FollowHero(int64_t modelId) {
  if (const Hero* owned = GetHeroMaxFightByHeroId(modelId))
    return OpenWindow(HeroDetailParams{.modelId = modelId, .heroId = owned->heroId});
  OpenSourceJumpView(SourceKind::Hero, modelId);
}

void DrawHero(const Row& card, int64_t modelId) {
  // Starts as the icon for a hero the player lacks, with the model's initial star. The model must
  // be in ct_hero, even for an owned hero, as this lookup comes first.
  HeroIcon icon{.heroModelId = modelId, .star = Table<ct_hero>().at(modelId).init_star, .skinName = "suggest_unlocked"};
  // The assignment replaces the whole icon, which is why the model and a skin are given again.
  if (const Hero* owned = GetHeroMaxFightByHeroId(modelId))
    icon = {modelId, owned->level, owned->stage, owned->star, /*isAwake=*/false, /*isGrey=*/false, "suggest_array"};
  card.Text("suggest_label", tr(fmt::format("loc_hero_position_{}", modelId)));
  card.Text("get_label", tr("loc_recommend_get_hero"));
  ShowHeroCardIcon(card, icon);
  // The closure keeps the id alone, so whether the hero is owned is looked up again at the tap.
  card.OnButton("card", [modelId] { FollowHero(modelId); });
}

/// Recommends teams of heroes. Each unfolds to three pieces of advice.
class WindowHeroStrongerLayer final : public WindowBase {
 public:
  WindowHeroStrongerLayer() : WindowBase("popup_become_stronger.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Skin("tag_big_anim1/tag_big_anim", "select");
    Text("tag_big_anim1/tag_big_anim/name_label", tr("loc_hero_recommend"));
    ruler_.Show("", false);
    ClosesOn("guanbi");
    // Returning to this window by that event counts as a new opening: the teams fold up and go
    // back to their first advice.
    OnEvent(host::EVENT_TYPE::e_event_close_view_back_first_scene_view, [this] {
      OnOpen();
      Redraw();
    });
  }

 private:
  struct Team {
    bool isOpen = false;
    size_t advice = 0;
  };

  void OnOpen() override {
    teams_.clear();
    mostHeroes_ = 0;
    for (const ct_hero_recommand& row : Table<ct_hero_recommand>()) {
      teams_[row.id] = {};
      // The type is spelled out because std::max needs both arguments to have one type, and
      // std::ssize may return another signed type than int64_t.
      mostHeroes_ = std::max<int64_t>(mostHeroes_, std::ssize(ParseNumbers(row.hero)));
    }
  }

  void UpdateUI() override {
    std::vector<int64_t> teamIds;
    // The map is sorted by key, so the teams are listed by rising id.
    for (const auto& [id, team] : teams_) teamIds.push_back(id);
    list_.Show(std::move(teamIds));
  }

  /// Answers the height of the text.
  double WriteAdvice(const View& row, int64_t teamId) {
    // The text must be written before it is measured below. The team's state picks the advice, and
    // the advice picks the column.
    row.Text("specifics_label", tr(Table<ct_hero_recommand>().at(teamId).*advices[teams_[teamId].advice].text));
    return row.TextSize("specifics_label").height;
  }

  double HeightOf(int64_t teamId) {
    // A folded row is 120 high. An open one adds 170 to its text and rounds down: a text of 64.5
    // gives 234.
    return teams_[teamId].isOpen ? std::floor(WriteAdvice(ruler_, teamId) + 170) : 120;
  }

  void DrawTeam(int64_t teamId, const Row& row) {
    const ct_hero_recommand& cfg = Table<ct_hero_recommand>().at(teamId);
    row.Text("name_label", tr(cfg.name));
    row.Text("desc_label", tr(cfg.intro));
    row.Skin("star_difficulty_anim", fmt::format("star{}", cfg.star));
    row.Text("open_anim/open_label", tr("loc_recommend_info"));
    // Folding changes the height of the row, so the list is redrawn rather than this row alone.
    row.OnButton("zhankai", [this, teamId] {
      teams_[teamId].isOpen = !teams_[teamId].isOpen;
      Redraw();
    });

    const std::vector<int64_t> heroes = ParseNumbers(cfg.hero);
    // Runs over the cards of the largest team, not of this one, to hide what a reused row still
    // shows. With 5 at most and 3 heroes here, cards 4 and 5 are hidden.
    for (int64_t number = 1; number <= mostHeroes_; ++number) {
      const Row card = row.Cell("card_anim", number);
      card.Show("", number <= std::ssize(heroes));
      // The same test keeps the index within this team's heroes.
      if (number <= std::ssize(heroes)) DrawHero(card, heroes[number - 1]);
    }
    DrawAdvice(teamId, row);
    DrawAdviceTabs(teamId, row);
  }

  void DrawAdvice(int64_t teamId, const View& row) {
    const bool isOpen = teams_[teamId].isOpen;
    // Writes the text on the visible row too and sizes the board by it, whether the row is open or
    // folded.
    const double textHeight = WriteAdvice(row, teamId);
    row.Width("board_node", 396);
    row.Height("board_node", textHeight + 50);
    row.Width("board", 384);
    row.Height("board", textHeight + 10);
    row.Skin("", isOpen ? "open" : "ordinary");
    // Keeps x and moves just y: an open row with a text height of 64 gets (64 + 46) / 2 = 55, a
    // folded one -2.
    row.Place("node", {row.PositionOf("node").x, isOpen ? std::floor((textHeight + 46) / 2) : -2});
  }

  void DrawAdviceTabs(int64_t teamId, const Row& row) {
    for (size_t advice = 0; advice < advices.size(); ++advice) {
      const Row tab = row.At(fmt::format("tab_anim{}/tab_small_anim", advice + 1));
      tab.Skin("", advice == teams_[teamId].advice ? "select" : "ordinary");
      tab.Text("tag_label", tr(advices[advice].caption));
      tab.OnButton("biaoqian", [this, teamId, advice] {
        teams_[teamId].advice = advice;
        Redraw();
      });
    }
  }

  std::map<int64_t, Team> teams_;           // by row of ct_hero_recommand
  int64_t mostHeroes_ = 0;                  // of any team: a row that is used again may show that many cards
  const View ruler_ = Add("", teamLayout);  // a hidden row, on which advice is measured
  List<int64_t> list_{
      *this, "slider", {.row = teamLayout}, &WindowHeroStrongerLayer::DrawTeam, &WindowHeroStrongerLayer::HeightOf};
};

}  // namespace
REGISTER_WINDOW(HeroStronger, WindowHeroStrongerLayer);

}  // namespace game
