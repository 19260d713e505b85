/*
 * Shows the card war according to its stage: sign-up, matching or battle. UpdateUI clears the
 * labels, sets the countdowns and then lets one method draw the stage, unless the player has no
 * alliance. Each of these methods picks a skin for the whole page and fills the labels that go
 * with it, often through Explain. The data of a stage is read only in the methods for that stage,
 * and the sign-up button sends the opposite of the present state.
 */
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_card.h"
#include "screens/events/entries/war_sign_up.h"
#include "shared/alliance/card_war_score.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/players/player_icons.h"
#include "ui/buttons.h"
#include "ui/controls/countdown.h"

namespace game {
namespace {

namespace Stage {
constexpr int64_t SignUp = 1, Matching = 2, Battle = 3;
}
constexpr int64_t requirementsRow = 61;  // of ct_corps_config

// Cuts off the milliseconds, as the conversion to a date works on whole seconds.
std::string FormatLocalTime(milliseconds time) {
  return FormatDayAndClock(timeutils::TimeStampToDate(std::chrono::floor<seconds>(time)), '/', "  ");
}

/// Leads an alliance through the stages of the card war, and its members onto the map.
class PageCardWar final : public ActivityPage {
 public:
  explicit PageCardWar(const ActivityPageContext& page) : ActivityPage(page) {
    Text("reward_anim/name_label", tr("loc_corps_war_reward_preview"));
    Text("battle_anim/btn_label", tr("loc_corps_table_button_enter"));
    Text("require_label", tr("loc_corps_war_enroll_request"));
    Text("tips_label", tr("loc_corps_table_def_tips"));
    OnButtonShownBy(*this, "entry_anim", "baoming", [this] { ToggleSignUp(); });
    OnButtonShownBy(*this, "battle_anim", "zhandou", OpenCorpsCardScene);
    OnButton("reward", [] { OpenWindow(WindowId::CorpsCardReward); });
    OnButton("xinxi", ShowsRules("loc_corps_table_intro"));
  }

 private:
  const TableWarDetail& War() const { return *GetActivity().tableWar; }
  // Reads the rule from the sign-up stage, so it is meant to be called during that stage only.
  SignUpRequirements Requirements() const { return {*War().applyStage->rule, requirementsRow}; }
  milliseconds StageEnd() const { return timeutils::GetExactEnd(*War().stateTiming); }

  void UpdateUI() override {
    // The stages fill different labels, and some return early. Without this, text from the stage
    // before would stay on the page.
    for (const char* label : {"title_label", "open_label", "time_label", "battle_label"}) Text(label, "");
    if (GetActivity().tableWar) DrawCountdowns();
    // Stands before the stages, so a player without an alliance sees this text in all of them,
    // though the countdowns above are already set.
    if (!IsHasCorps()) return Explain("join_unlocked", "loc_corps_table_member_tips_7");
    if (War().stage == Stage::SignUp) DrawSignUp();
    if (War().stage == Stage::Matching) DrawMatching();
    if (War().stage == Stage::Battle) DrawBattle();
  }

  // The empty node name means the page itself, so the skin changes its whole look and not just the
  // label.
  void Explain(std::string_view skin, const char* key) const {
    Skin("", skin);
    Text("open_label", tr(key));
  }

  // Both labels count down to the same moment, the end of the present stage. Only `time_label`
  // changes its wording; `battle_label` keeps that of the battle.
  void DrawCountdowns() {
    constexpr const char* battleKey = "loc_corps_table_battle_countdown";
    ShowTimeLeft(*this, At("battle_label"), {.end = StageEnd(), .key = battleKey});
    ShowTimeLeft(*this, At("time_label"),
                 {.end = StageEnd(), .key = War().stage == Stage::Battle ? battleKey : "loc_corps_table_time_1"});
  }

  void DrawSignUp() const {
    const SignUpRequirements requirements = Requirements();
    const bool isSignedUp = War().applyStage->applied;
    Text("title_label", tr("loc_corps_war_stage_enroll"));
    requirements.Draw(*this);
    // The role decides the skin alone; the text depends on whether the alliance has signed up.
    Explain(IsCorpsBattleLeader() ? "join_leader" : "join_ordinary",
            isSignedUp ? "loc_corps_table_member_tips_2" : "loc_corps_table_member_tips_1");
    // Being signed up goes first: the button is then red for withdrawing, even if the requirements
    // are no longer met. Grey is only a look, as a tap still reaches ToggleSignUp, which warns.
    Skin("entry_anim", isSignedUp ? "red_xc1" : requirements.AreMet() ? "blue_kc1" : "grey_kc1");
    Text("entry_anim/btn_label", tr(isSignedUp ? "loc_corps_war_button_cancel_settle" : "loc_corps_war_button_settle"));
  }

  void DrawMatching() const {
    const TableWarMatchStage& match = *War().matchStage;
    Text("title_label", tr("loc_corps_war_stage_match"));
    // Whether the alliance signed up is settled first; only then does it matter whether this
    // player takes part.
    if (!match.applied) return Explain("match_not_join", "loc_corps_table_member_tips_3");
    match.participant ? Skin("", "match_wait") : Explain("match_not_have", "loc_corps_table_member_tips_5");
  }

  void DrawBattle() const {
    constexpr double barWidth = 348;
    Text("title_label", tr("loc_corps_war_stage_battle"));
    if (!War().battleStage) return;
    const TableWarBattleStage& battle = *War().battleStage;
    // The result has three forms: absent reads like not having signed up, false has a text of its
    // own, and only true leads on to the two sides.
    if (!battle.matchResult) return Explain("match_not_join", "loc_corps_table_member_tips_3");
    if (!*battle.matchResult) return Explain("match_not_have", "loc_corps_table_member_tips_6");

    // There is no return here: a member who does not take part still gets the times, both sides
    // and the score bar.
    battle.participant ? Skin("", "vs") : Explain("match_not_have", "loc_corps_table_member_tips_5");
    Text("vs_label", tr("loc_corps_table_battle_notice", FormatLocalTime(War().stateTiming->startTime),
                        FormatLocalTime(StageEnd())));
    // Both sides are read only after a match is certain, since the checks above have left for the
    // other cases.
    DrawSide("blue", *battle.mine);
    DrawSide("red", *battle.other);
    DrawSharedScoreBar({At("progress_bar_blue"), battle.mine->score}, {At("progress_bar_red"), battle.other->score},
                       barWidth);
  }

  // The colour is part of the node names: `blue` leads to `blue_number_label` and `badge_blue`, so
  // the layout must name both sides alike.
  void DrawSide(const std::string& color, const TableWarSide& side) const {
    Text(color + "_number_label", tr("loc_corps_table_battle_number", side.allyCount));
    Text(color + "_integral_label", tr("loc_corps_table_score", side.score));
    Text(color + "_name_label", side.simple->name);
    UpdateAllianceIconAndName(At("badge_" + color), &*side.simple);
  }

  void ToggleSignUp() {
    // This is the state wanted after the tap, the opposite of the present one. The requirements
    // hold only for joining, so an alliance that has fallen below them can still withdraw.
    const bool signsUp = !War().applyStage->applied;
    if (signsUp && !Requirements().AreMet()) return Warn("loc_corps_war_settle_fail_tips");
    RequestCorpsCardSignUp(activityId, signsUp, ThenRedraw());
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageCardWar>(
    {.hub = WindowId::ActivityMain, .key = "rockover_battle", .layout = "corps_rockover_battle_activity_ui.ani"});

}  // namespace
}  // namespace game
