/*
 * Draws what surrounds the scuffle's map: the ranking, the countdown, the player, his skills, and
 * the buttons to other windows. The constructor wires the buttons, and UpdateUI fills in the
 * contents from gCorpsBattle4Data, the scuffle's event and the player's summary. A tap on a skill
 * stores its id in gCorpsBattle4Data and then pushes an event, by which the map learns that taps
 * now cast. Holding a skill shows its description, through a timer that a press starts and a
 * release stops.
 */
#include <algorithm>
#include "core/config_data_model.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/events/data_activity.h"
#include "records/player/data_player_profile.h"
#include "screens/alliance/card_war/card_war_tasks.h"
#include "screens/alliance/war_map_hud.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/players/player_icons.h"
#include "tables/ct_activity_corps_scrum_skill.h"
#include "ui/controls/countdown.h"
#include "ui/timer.h"
#include "ui/tip.h"

namespace game {
namespace {

constexpr const char* skillButton = "skill_anim/skill_anim";

void ShowWordTips(const View& parent, std::string_view text) {
  constexpr double margins = 32;
  const Tip tip("tips_skill_energy_corps_scuffle.ani");
  tip.Text("desc_label", text);
  // The text has to be set before it is measured. A text 60 high gives a board of 60 + 32 = 92.
  tip.Height("board", tip.TextSize("desc_label").height + margins);
  tip.ShowAt(parent.OnScreen("", {0, 4}), {.tipsBg = "board"});
}

std::string DescribeSkill(const ct_activity_corps_scrum_skill& skill) {
  std::vector<std::string> targets = split(skill.target_type, ",");
  // The translated text takes two targets. A single one is followed by an empty string, and those
  // past the second are dropped.
  targets.resize(2);
  return fmt::format("{}\n{}\n{}\n{}", skill.name, tr("loc_corps_scrum_skill_energy", skill.energy),
                     tr("loc_corps_scrum_skill_target", targets), tr("loc_corps_scrum_skill_desc", skill.desc));
}

/// Scores and energy both fill their bar at 2000.
void DrawGauge(const View& gauge, int64_t value, int64_t fullWidth) {
  constexpr int64_t full = 2000;
  gauge.Text("number_label", value);
  // The value is clamped for the bar but not for the label: 2500 is written as 2500 and fills the
  // bar just as 2000 does. Multiplying before the division keeps the integers exact enough: 1500 *
  // 84 / 2000 = 63, while dividing first would give 0.
  gauge.Width("exp_progress", static_cast<double>(std::clamp<int64_t>(value, 0, full) * fullWidth / full));
  gauge.Height("exp_progress", 13);
}

void DrawPlace(const View& row, int64_t place, const ScuffleAllianceEntry& entry) {
  const View name = row.At("name_label");
  row.Text("ranking_label", place);
  UpdateAllianceIconAndName(row.At("badge_corps_anim"), &*entry.alliance, &name);
  DrawGauge(row, entry.score, /*fullWidth=*/84);
}

/// The four alliances as they stood when the player came, his skills, and the ways to all else. It is drawn once for
/// each opening and each connection; only the tasks and the countdown go on.
class WindowCorpsBattle4Hud final : public WindowBase {
 public:
  WindowCorpsBattle4Hud() : WindowBase("ui_hud_corps_scuffle.ani") {
    LetTouchesThrough();
    // The strip is made by its member initializer, so it exists before this body runs.
    parts = {tasks_};
    Skin("", "ordinary");
    SetUpWarMapButtons(*this, "战报", "布阵");
    OnButton("back", [] { LeaveWarMap(EVENT_TYPE::e_event_type_corps_battle4_window); });
    OnButton("xinxi", ShowsRules("loc_corps_table_intro"));
    OnButton("kai", [this] { ToggleRanking(); });
    OnButton("zhankai", [this] { tasks_->Toggle(); });
    OnButton("energy", [this] { ShowWordTips(At("energy_anim"), "体力恢复"); });
    OnButton("zhanbao", [] { OpenWindow(WindowId::CorpsBattle4Report); });
    OnButton("jingjichang", [] { OpenEmbattleWindow({.emBattleType = EmBattleType::CorpsBattle4}); });
    OnButton("task", [] { OpenWindow(WindowId::CorpsBattleTask); });
    for (int64_t skillId = 1; skillId <= scuffleSkillCount; ++skillId) SetUpSkill(skillId);
    // Changed tasks redraw just the strip, and the ranking keeps the state of the last full
    // drawing.
    OnEvent(EVENT_TYPE::e_event_type_corps_card_update_task, [this] { tasks_->Redraw(); });
    RedrawOn({scuffleRefetched});
  }

 private:
  void OnOpen() override {
    // The window remembers whether the ranking was folded. ToggleRanking flips that state, so it
    // may be called here only when the ranking is folded, or it would fold an open one.
    if (!isRankingOpen_) ToggleRanking();
    OpenHudParts(parts);
    ArriveOnWarMap(*this, "hud");
  }

  void UpdateUI() override {
    DrawCountdown();
    DrawRanking();
    DrawSkills();
    DrawPlayer(At("player_head_anim"));
  }

  void DrawCountdown() {
    const Activity* event = GetScuffleEvent();
    const View label = At("state_show_anim/desc_label");
    // Without a running event there is no end to count down to, so the label is emptied.
    if (!event || !event->scrumWar) return label.Text("", "");
    ShowTimeLeft(*this, label, {.end = timeutils::GetExactEnd(*event->scrumWar->timing)});
  }

  void DrawRanking() const {
    // Holds pointers into gCorpsBattle4Data.alliance, which are good for this drawing alone and
    // must not be stored.
    std::vector<const ScuffleAllianceEntry*> ranking;
    for (const auto& [id, entry] : gCorpsBattle4Data.alliance) ranking.push_back(&entry);
    // Highest score first. Alliances with equal scores keep the order of the data, so they do not
    // swap places between redraws of the same data.
    std::ranges::stable_sort(ranking, std::greater(), &ScuffleAllianceEntry::score);
    Text("stronghold_occupy/title_label", "实时排行");
    // Goes through the places and not the alliances, so rows without an alliance get hidden: with
    // three entries, the fourth row disappears.
    for (int64_t place = 1; place <= scuffleAllianceCount; ++place) {
      const View row = At("stronghold_occupy/rank", place);
      row.Show("", place <= std::ssize(ranking));
      if (place <= std::ssize(ranking)) DrawPlace(row, place, *ranking[place - 1]);
    }
  }

  void ToggleRanking() {
    isRankingOpen_ = !isRankingOpen_;
    Play("stronghold_occupy", isRankingOpen_ ? "open" : "retraction");
  }

  /// The server tells neither energy nor how often a skill can be used, so both are fixed.
  void DrawSkills() const {
    constexpr int64_t energy = 1000, uses = 100;
    DrawGauge(At("energy_anim"), energy, /*fullWidth=*/106);
    for (int64_t skillId = 1; skillId <= scuffleSkillCount; ++skillId) {
      const View button = At(skillButton, skillId);
      // A skill missing from the table keeps the icon of the layout, and its count is written all
      // the same.
      if (const auto* skill = GetBCorpsBattle4SkillById(skillId)) button.Picture("icon", skill->icon);
      button.Text("number_label", uses);
    }
  }

  static void DrawPlayer(const View& panel) {
    const PlayerSummary player = GetOwnSummary();
    UpdatePlayerHeadAndFrame(panel.At("player_head_anim"), player, "world_chat");
    panel.Text("player_head_anim/lv_label", tr("loc_hero_level", player.level));
    panel.Text("name_label", player.name);
    for (const char* label : {"desc_label", "build_name", "coordinate_label"}) panel.Text(label, "");
  }

  void SetUpSkill(int64_t skillId) {
    const Row button = Row(*this).Cell(skillButton, skillId);
    button.OnButton("skill", Gesture::Press, [this, skillId] {
      // One timer serves all the skills. While it runs, a press on another button is ignored, so
      // the tip that comes up belongs to the skill pressed first.
      if (!skillTip_.IsRunning()) skillTip_.Start(200ms, [this, skillId] { ShowSkillTip(skillId); });
    });
    // A release within the 200 ms stops the timer, so a quick tap shows no tip.
    button.OnButton("skill", Gesture::Release, [this] { skillTip_.Stop(); });
    button.OnButton("skill", [skillId] {
      // The id must be stored before the event is pushed, because the map casts whichever skill is
      // stored here when a point is tapped.
      gCorpsBattle4Data.chosenSkillId = skillId;
      PushEvent(EVENT_TYPE::e_event_type_corps_battle4_skill_using);
    });
  }

  void ShowSkillTip(int64_t skillId) const {
    if (const auto* skill = GetBCorpsBattle4SkillById(skillId))
      ShowWordTips(At(skillButton, skillId), DescribeSkill(*skill));
  }

  const std::shared_ptr<WarTaskStrip> tasks_ =
      std::make_shared<WarTaskStrip>(*this, GetCardWarTaskSource(/*foldsWhenEmpty=*/false));
  Timer skillTip_{*this};
  // Starts as open, so the first opening plays no animation for the ranking.
  bool isRankingOpen_ = true;
};

}  // namespace
REGISTER_WINDOW(CorpsBattle4Hud, WindowCorpsBattle4Hud);

}  // namespace game
