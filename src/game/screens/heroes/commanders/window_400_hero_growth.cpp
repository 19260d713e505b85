/*
 * Runs the commander screen: a sorted list in three sections, the portrait of the selected
 * commander, and a panel for his details, level or stage. The selection lives in choice_, which
 * the panel refers to, so another commander can be selected without a new panel. Changes of
 * selection go through Select, which settles the id and the scrolling, and then ShowView, which
 * redraws and replaces the panel if the view has changed. The panels ask for another view through
 * the callback in choice_.
 */
#include "screens/heroes/commanders/window_400_hero_growth.h"
#include <array>
#include <utility>
#include "core/among.h"
#include "core/config_model_group.h"
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/heroes/data_commander_growth.h"
#include "records/heroes/hero_quality.h"
#include "records/player/data_item.h"
#include "screens/heroes/commanders/commander_view.h"
#include "screens/heroes/commanders/window_400_hero_growth_panels.h"
#include "shared/heroes/hero_icon.h"
#include "ui/controls/drop_down.h"
#include "ui/lists/mixed_list.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t byLevel = 1;  // the other order is by quality
// Sets how the ids are cut into rows. The row's layout has to offer as many heads.
constexpr size_t headsInRow = 2;

/// In the order of the list.
enum Section : size_t { Recruited, Recruitable, NotRecruited };
using Sections = std::array<std::vector<int64_t>, 3>;

// Ownership comes first, whatever the shards. Otherwise the price of stage 0 decides, and the
// exact amount is enough: 10 of 10 is recruitable, 9 of 10 is not.
Section GetSection(int64_t commanderId) {
  if (GetCommander(commanderId)) return Recruited;
  const Amount shards = GetCommanderStagePrice(commanderId, 0);
  return GetItemNum(shards.id) >= shards.count ? Recruitable : NotRecruited;
}

/// An owned commander that the table lacks is left out.
Sections ListCommanders(int64_t order) {
  Sections sections;
  for (const CommanderRecord& owned : gCommanderData.heroes) {
    // The sorting below looks up every id with at(), so an id without a row must not get in.
    if (Table<ct_new_commander>().row(owned.heroId)) sections[Recruited].push_back(owned.heroId);
  }
  for (const ct_new_commander& model : Table<ct_new_commander>()) {
    // Owned ones were added by the first loop. Skipping them here keeps them from being listed
    // twice.
    if (!GetCommander(model.commander_id)) sections[GetSection(model.commander_id)].push_back(model.commander_id);
  }
  for (std::vector<int64_t>& section : sections) {
    // Sorts downwards by the pair, so its second part settles ties, and full ties keep their
    // order. By level, level 30 with quality 2 precedes level 20 with quality 5; by quality it is
    // the reverse.
    std::ranges::stable_sort(section, std::greater(), [order](int64_t id) {
      const int64_t level = GetCommanderProgress(id).level, quality = Table<ct_new_commander>().at(id).quality;
      return order == byLevel ? std::pair(level, quality) : std::pair(quality, level);
    });
  }
  return sections;
}

// The key is kept as a pointer until the row is drawn, so it must be a literal or live as long.
MixedRow MakeHeading(const char* key) {
  return {"ui_specifics_res_commander.ani", 13, [key](const Row& row) { row.Text("recruitableLabel", tr(key)); }};
}

void DrawHead(const View& head, int64_t commanderId) {
  const Section section = GetSection(commanderId);
  if (section == Recruited) {
    DrawRecruitedHead(head, *GetCommander(commanderId));
    return head.Show("reddot", true);
  }
  const Amount shards = GetCommanderStagePrice(commanderId, 0);
  head.Skin("", section == Recruitable ? "recruitable" : "not_recruited");
  head.Show("reddot", false);
  DrawCommanderHead(head, Table<ct_new_commander>().at(commanderId));
  head.Text("number_shard", fmt::format("{}/{}", GetItemNum(shards.id), shards.count));
  if (section == Recruitable) head.Text("infoLabel", tr("loc_commander_recruit"));
}

/// Lists all commanders, beside the selected one.
class WindowHeroGrowth final : public Window<HeroGrowthParams> {
 public:
  WindowHeroGrowth() : Window("ui_specifics_commander.ani") {
    Skin("", "ordinary");
    Text("rightAnim/skill_label", tr("loc_commander_garrison_skills"));
    Text("rightAnim/jiban/jibanLabel", tr("loc_commander_garrison_friendship"));
    Text("rightAnim/planLabel", tr("loc_commander_recruit_process"));
    ClosesOn("back");
    ClosesOn(EVENT_TYPE::e_event_type_garrison_unlock_jump);
    OnButton("leixing", [this] { ShowTypeTip(); });
    // New data can move the commander to another section or place, or leave nothing more to raise.
    // Selecting him again scrolls to him and checks the view anew.
    OnEvent(EVENT_TYPE::e_event_type_commander_data_update, [this] { Select(choice_.commanderId, Scroll::ToIt); });
    RedrawOn({EVENT_TYPE::e_event_type_commander_garrison_success, EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  enum class Scroll { No, ToIt };

  void OnOpen() override {
    view_ = CommanderView::Details;
    // Dropping the panel makes ShowView build a new one, even when the view is the same as before.
    page = nullptr;
    Select(params.heroId, Scroll::ToIt);
  }

  /// Selects the commander or, for 0 and for one that the table lacks, the first of the list.
  void Select(int64_t commanderId, Scroll scroll) {
    choice_.commanderId = Table<ct_new_commander>().row(commanderId) ? commanderId : GetFirstCommander();
    // Must be set before ShowView asks for the redraw that uses it up.
    scroll_ = scroll;
    ShowView(view_);
  }

  // Goes by the sections and order on display, so the result is the top head of the list. It is 0
  // when there are no commanders.
  int64_t GetFirstCommander() const {
    for (const std::vector<int64_t>& section : ListCommanders(order_.Selected())) {
      if (!section.empty()) return section.front();
    }
    return 0;
  }

  /// Where there is nothing left to raise, it is the details.
  void ShowView(CommanderView view) {
    // Comes before the early returns, so that the list and portrait follow the selection even when
    // the panel stays.
    Redraw();
    if (choice_.commanderId == 0) return;
    const CommanderProgress progress = GetCommanderProgress(choice_.commanderId);
    // Views other than LevelUp are tested against canStageUp. For Details the outcome doesn't
    // matter, as it stays Details either way.
    if (!(view == CommanderView::LevelUp ? progress.canLevelUp : progress.canStageUp)) view = CommanderView::Details;
    // The new view is stored in both cases. The panel is kept if the view was the same and a panel
    // exists, so buttons and animations aren't set up again.
    if (std::exchange(view_, view) == view && page) return;
    page = MakeCommanderPanel(*this, view, choice_);
  }

  void UpdateUI() override {
    Text("numberLabel", std::ssize(gCommanderData.heroes));
    Text("sortLabel", order_.Name());
    DrawList();
    if (choice_.commanderId != 0) DrawPortrait(Table<ct_new_commander>().at(choice_.commanderId));
  }

  void DrawList() {
    // Indexed by Section. The recruited come first and have no heading.
    constexpr std::array<const char*, 3> headings{nullptr, "loc_commander_recruitable", "loc_commander_not_recruited"};
    const Sections sections = ListCommanders(order_.Selected());
    std::vector<MixedRow> rows;
    size_t selectedRow = 0;
    for (const Section section : {Recruited, Recruitable, NotRecruited}) {
      const std::vector<int64_t>& all = sections[section];
      if (headings[section] && !all.empty()) rows.push_back(MakeHeading(headings[section]));
      for (size_t first = 0; first < all.size(); first += headsInRow) {
        // Copies up to two ids, with the end clamped for an odd number: 5 ids make rows of 2, 2
        // and 1.
        const std::vector<int64_t> ids(all.begin() + first, all.begin() + std::min(first + headsInRow, all.size()));
        // Taken before the row is added, so the size is the index this row will get, headings
        // included.
        if (IsAmong(choice_.commanderId, ids)) selectedRow = rows.size();
        // The row is drawn after this function's lists are gone, which is why it carries its own
        // ids.
        rows.push_back({"head_portrait_line_commander.ani", 74, [this, ids](const Row& row) { DrawHeads(ids, row); }});
      }
    }
    list_.Show(std::move(rows));
    // Scrolling needs the new rows in place. The request is cleared as it is read, so later
    // redraws leave the player's position alone.
    if (std::exchange(scroll_, Scroll::No) == Scroll::ToIt) list_.ScrollTo(selectedRow);
  }

  void DrawHeads(const std::vector<int64_t>& ids, const Row& row) {
    int64_t place = 0;
    for (const int64_t id : ids) {
      const Row head = row.Cell("head", ++place);
      DrawHead(head, id);
      UpdateSelectedButton(head, id);
      // The tapped head is already in view, so the list doesn't move.
      head.OnButton("marshal", [this, id] { Select(id, Scroll::No); });
      // Sets the held look again once the finger is lifted, by the selection at that moment.
      head.OnButton("marshal", Gesture::Release, [this, view = View(head), id] { UpdateSelectedButton(view, id); });
    }
    // A last row with a single commander hides its second head, which a reused row might still
    // show.
    row.Show("head2", ids.size() == headsInRow);
  }

  void UpdateSelectedButton(const View& head, int64_t commanderId) const {
    head.Hold("", commanderId == choice_.commanderId ? "Push" : "Release");
  }

  void DrawPortrait(const ct_new_commander& model) {
    const int64_t id = model.commander_id;
    const std::string_view nation = GetNationName(model.nation);
    Picture("bg", fmt::format("commander_bg_{0}/commander_bg_{0}.png", nation), CommanderBGTexPool);
    KeepPlaying("eff_select_country", nation);
    Skin("commander_role", "light");
    Picture("commander_role/commander_portrait", model.portrait, CommanderTexPool);

    const View plate = At("nameAnim");
    const CommanderRecord* owned = GetCommander(id);
    // A commander who isn't owned has no stage after his name.
    const std::string stage = owned ? fmt::format("+{}", owned->stage) : "";
    plate.KeepPlaying("", "commander_info");
    plate.Skin("", GetHeroQualityBgSkinName(model.quality));
    plate.Skin("stars", fmt::format("stars{}", model.star));
    plate.Text("name_labe", tr("loc_commander_name", Local::GetCommanderName(id), stage));
    plate.Text("descLabel", Local::GetCommanderAlias(id));
    plate.Skin("country_icon", nation);
    plate.Skin("skill_label_anim", fmt::format("label{}", model.type));
  }

  void ShowTypeTip() {
    // The selection may be 0, so this looks the row up without at(), which would fail.
    const ct_new_commander* model = Table<ct_new_commander>().row(choice_.commanderId);
    if (!model) return;
    const Tip tip("popup_goFight_specifics_commander.ani");
    tip.Text("infoLabel", tr(fmt::format("loc_commander_type_{}", model->type)));
    tip.ShowAt(OnScreen("nameAnim/skill_label_anim"), {.offsetPos = {-10, 0}});
  }

  // Keeps the selected commander and has the next drawing scroll to his new place.
  void Sort(int64_t order) {
    order_.Select(order);
    scroll_ = Scroll::ToIt;
  }

  CommanderChoice choice_{.showView = [this](CommanderView view) { ShowView(view); }};
  CommanderView view_ = CommanderView::Details;
  Scroll scroll_ = Scroll::No;  // at the next drawing
  DropDown order_{*this,        // outlasts an opening
                  {.list = "sort_btn_pulldown_commander.ani",
                   .keys = {"loc_commander_order_level", "loc_commander_order_quality"},
                   .labels = {"grade", "rarity"}},
                  [this](int64_t order) { Sort(order); }};
  MixedList list_{*this, "slider"};
};

// The variable exists for its initializer, which registers the jump at program start. A jump then
// supplies the id that becomes heroId.
[[maybe_unused]] const bool isJumpTarget =
    RegisterJumpTarget(WindowId::HeroGrowth, "heroId", [](int64_t id) { OpenWindow(HeroGrowthParams{.heroId = id}); });

}  // namespace
REGISTER_WINDOW(HeroGrowth, WindowHeroGrowth);

}  // namespace game
