/*
 * Lists what a pool can give: lines of text, then heroes by quality, then items, each parsed from
 * a string in the pool's table row. Building the list draws nothing; every entry names a layout, a
 * height and a function that fills the row later. The two buttons only set wantsPreview in the
 * shared choice and redraw the window, and UpdateUI decides from it and from the pool whether the
 * list is shown.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/heroes/hero_quality.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/box_reward.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_recruit.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

using Rows = std::vector<MixedRow>;

/// `lines` is "key,value|key,value".
void AddInfoRows(Rows& rows, std::string_view lines) {
  if (lines.empty()) return;
  const std::vector<std::string> entries = split(lines, "|");
  for (size_t index = 0; index < entries.size(); ++index) {
    std::vector<std::string> parts = split(entries[index], ",");
    // An entry without a comma gets an empty right-hand text, where parts[1] would otherwise read
    // past the end. Anything after a second comma is cut off.
    parts.resize(2);
    // Three entries get view1, view2 and view3, and two get view1 and view3. A single entry is
    // both first and last, and the first test wins, so it gets view1.
    const char* skin = index == 0 ? "view1" : index + 1 == entries.size() ? "view3" : "view2";
    rows.push_back({"tips_reward_preview_list_prop_name.ani", 20, [parts, skin](const Row& row) {
                      row.Skin("", skin);
                      row.Text("left_label", tr(parts[0]));
                      row.Text("right_label", parts[1]);
                    }});
  }
}

void DrawCell(const RewardHero& hero, const Row& cell) { ShowRewardHero(hero, cell); }

void DrawCell(const RewardEntry& item, const Row& cell) {
  cell.Skin("", "prop");
  ShowRewardIcon(cell, item, {.icon = "item_prop", .button = "prop", .skin = ""});
}

template <class Reward> void AddCellRows(Rows& rows, const std::vector<Reward>& rewards) {
  static constexpr int64_t cells = 6;
  // Eight rewards make two rows, starting at 0 and 6; the second fills two cells and hides four.
  // No rewards make no row.
  for (int64_t first = 0; first < std::ssize(rewards); first += cells) {
    // Each row keeps its own copy of the rewards, as the caller's list, a temporary in the case of
    // the items, may be gone when the row is filled.
    rows.push_back({"prop_hero_1_6line_left.ani", 55, [rewards, first](const Row& row) {
                      for (int64_t index = first; index < first + cells; ++index) {
                        const Row cell = row.Cell("item", index - first + 1);
                        cell.Show("", index < std::ssize(rewards));
                        if (index < std::ssize(rewards)) DrawCell(rewards[index], cell);
                      }
                    }});
  }
}

/// `heroes` is "model,star|model,star". The best quality comes first.
void AddHeroRows(Rows& rows, std::string_view heroes) {
  // The map sorts by falling quality, and within a quality the heroes keep the order of the text.
  // For "11,3|12,5|13,3" with qualities 4, 5 and 4, a title for 5 stands over hero 12, then one
  // for 4 over 11 and 13.
  std::map<int64_t, std::vector<RewardHero>, std::greater<>> byQuality;
  for (const auto& [modelId, star] : SplitItemRewards(heroes))
    byQuality[Table<ct_hero>().at(modelId).quality].push_back({.heroModelId = modelId, .star = star, .level = 1});
  for (const auto& group : byQuality) {
    rows.push_back({"tips_reward_preview_list_label_name.ani", 22, [quality = group.first](const Row& row) {
                      row.Skin("", GetHeroQualityBgSkinName(quality));
                      row.Text("name_label", tr("loc_commander_recruit_show_title", GetHeroQualityName(quality)));
                    }});
    AddCellRows(rows, group.second);
  }
}

Rows MakeRows(const ct_hero_recruit& pool) {
  Rows rows;
  AddInfoRows(rows, pool.title_show);
  AddHeroRows(rows, pool.commander_show);
  AddCellRows(rows, ParseRewardList(pool.item_show));
  return rows;
}

class RecruitPreview final : public Screen {
 public:
  RecruitPreview(WindowBase& window, HeroesRecruitChoice& choice) : Screen(window), choice_(choice) {
    Text("reward_btn/desc_label", tr("loc_commander_recruit_reward"));
    Text("rewardAnim/infoLabel", tr("loc_commander_recruit_reward"));
    OnButton("reward", [this] { Want(true); });
    OnButton("fanhui", [this] { Want(false); });
  }

 private:
  void Want(bool isWanted) {
    choice_.wantsPreview = isWanted;
    OwnWindow().Redraw();
  }

  void UpdateUI() override {
    const ct_hero_recruit* pool = Table<ct_hero_recruit>().row(choice_.selectPoolId);
    // Pool 0 has no page and may have no row, so the pointer is tested before its id is read. The
    // wish outlasts a change of tab: a preview left open in pool 2 is hidden in pool 4 and shown
    // again on return.
    const bool isShown = choice_.wantsPreview && pool && !IsSpecialPool(pool->id);
    // The page of pools 1 to 3, which must not come back behind a chest.
    if (!IsSpecialPool(choice_.selectPoolId)) Show("so", !isShown);
    Show("rewardAnim", isShown);
    Enable("bg_button", isShown);
    // Undoes the pause below. It runs on each redraw without a preview, also when nothing was
    // paused.
    if (!isShown) return Node().resume();

    Node().pause();
    Play("rewardAnim", "Push");
    list_.ScrollToTop();
    list_.Show(MakeRows(*pool));
  }

  HeroesRecruitChoice& choice_;
  MixedList list_{*this, "rewardAnim/slider"};
};

}  // namespace

std::shared_ptr<Screen> MakeRecruitPreview(WindowBase& window, HeroesRecruitChoice& choice) {
  return std::make_shared<RecruitPreview>(window, choice);
}

}  // namespace game
