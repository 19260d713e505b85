/*
 * Draws the war page for anyone without a battle to look at: the conditions for enrolling, a
 * notice and the time until the next step. DrawStage branches on the stage and on whether the
 * alliance has applied, and DrawCountdown follows the same split. During Apply the button enrols
 * or withdraws the alliance; the answer then calls renew_, which replaces this page with one drawn
 * from the new state.
 */
#include <utility>
#include "core/enums.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "screens/alliance/war/window_750_corps_battle.h"
#include "shared/alliance/corps_battle_drawing.h"

namespace game {
namespace {

using namespace CorpsBattleStage;

struct Requirement {
  int64_t held, needed;
  bool IsMet() const { return held >= needed; }
};

/// The alliance's members, and the active ones among them.
std::vector<Requirement> GetRequirements() {
  std::vector<int64_t> needed = GetCorpsConstList(CORPS_CONST_KEY::corps_battle_apply_condition);
  // Guarantees two entries for the lines below. If the constant lists fewer, the missing ones
  // become 0, so that a list of just 20 asks for 20 members and no active ones.
  needed.resize(2);
  const AllianceApplyRule& held = gCorpsBattleData.applyRuleData;
  return {{held.memberNum, needed[0]}, {held.activeNum, needed[1]}};
}

bool CanApply() { return std::ranges::all_of(GetRequirements(), &Requirement::IsMet); }

// The order matters: a matched alliance did have a battle, so the reason lies with the player.
// Only then does it count whether the alliance had applied and found no opponent, or had not
// applied at all.
const char* GetReasonForNoBattle() {
  if (gCorpsBattleData.isMatch) return "loc_corps_war_over_time_tips";  // he has joined the alliance too late
  return gCorpsBattleData.isApply ? "loc_corps_war_match_failed_tips" : "loc_corps_war_enroll_failed_tips";
}

class NoticePage final : public CorpsBattleStagePage {
 public:
  NoticePage(WindowBase& window, Action renew)
      : CorpsBattleStagePage(window, "corps_battle_ui.ani"), renew_(std::move(renew)) {
    // Tied once, when the page is made. That is enough because stage_ never changes during the
    // page's life.
    if (stage_ == Apply) OnButton("baoming", [this] { ApplyOrWithdraw(); });
  }

 private:
  void DrawStage() override {
    // The starting look; DrawApplyButton and DrawIntroduction replace it later in the same
    // drawing, so this has to come first.
    Skin("", "ordinary");
    Text("title_label", tr(GetCorpsBattleStageKey(stage_)));
    DrawRequirements();
    const bool hasNotice = stage_ != Truce && !IsBeingMatched();
    Text("notice_label", hasNotice ? tr("loc_corps_war_notice_title") : "");
    Text("tips_label", hasNotice ? tr("loc_corps_war_notice_content") : "");

    if (stage_ == Truce) return Text("next_time_label", tr("loc_corps_war_enroll_notice", GetSchedule(Apply, Apply)));
    if (stage_ == Apply) return IsCorpsBattleLeader() ? DrawApplyButton() : DrawWhetherApplied();
    if (IsBeingMatched()) return DrawIntroduction();
    // An alliance that applied has returned above, so during Match this is reached only without an
    // application. From Prepare on, the cause has to be worked out.
    Text("next_time_label", tr(stage_ == Match ? "loc_corps_war_enroll_failed_tips" : GetReasonForNoBattle()));
  }

  void DrawRequirements() {
    Text("require_label", tr("loc_corps_war_enroll_request"));
    int64_t number = 0;
    for (const Requirement& requirement : GetRequirements()) {
      // The number counts from 1 and picks both the line and its text, for instance
      // loc_corps_war_enroll_request_1 for the members. The order in GetRequirements must
      // therefore match the texts.
      const View line = At("require_anim", ++number);
      line.Skin("", requirement.IsMet() ? "green" : "red");
      line.Text("require_name_label", tr(fmt::format("loc_corps_war_enroll_request_{}", number)));
      line.Text("number_label", fmt::format("{}/{}", requirement.held, requirement.needed));
    }
  }

  void DrawApplyButton() {
    const bool hasApplied = gCorpsBattleData.isApply;
    Skin("", "leader");
    // Withdrawing is offered even if the conditions no longer hold. Grey only warns by its look:
    // the button can still be pressed, and ApplyOrWithdraw then refuses.
    Skin("entry_anim", hasApplied ? "red_kc1" : CanApply() ? "blue_kc1" : "grey_kc1");
    Text("entry_anim/btn_label", tr(hasApplied ? "loc_corps_war_button_cancel_settle" : "loc_corps_war_button_settle"));
    Show("entry_anim/reddot", !hasApplied);
  }

  void DrawWhetherApplied() {
    constexpr uint32_t green = 0x72FF51FF, orange = 0xFFB94BFF;
    const bool hasApplied = gCorpsBattleData.isApply;
    Text("open_label", tr(hasApplied ? "loc_corps_war_member_tips_2" : "loc_corps_war_member_tips_1"));
    Color("open_label", hasApplied ? green : orange);
  }

  void DrawIntroduction() {
    Skin("", "activation");
    ShowScrollText(At("slider_tips"), "corps_battle_ui_tips_word.ani", "tips_ready_label",
                   tr("loc_corps_war_prepare_intro"));
  }

  void DrawCountdown(const std::string& timeLeft) override {
    constexpr uint32_t sand = 0xEED4A7FF;
    // In this stage and while being matched, DrawStage leaves next_time_label empty for the
    // countdown.
    if (stage_ == Apply) return Text("next_time_label", tr("loc_corps_war_enroll_over_countdown", timeLeft));
    if (IsBeingMatched()) return Text("next_time_label", tr("loc_corps_war_prepare_begin_countdown", timeLeft));
    if (stage_ == Settle && gCorpsBattleData.isMatch) return;
    const char* key = stage_ == Truce ? "loc_corps_war_enroll_countdown" : "loc_corps_war_next_enroll_countdown";
    // In the remaining stages next_time_label already holds a sentence from DrawStage, so the time
    // goes into open_label.
    Text("open_label", tr(key, timeLeft));
    Color("open_label", sand);
  }

  bool IsBeingMatched() const { return stage_ == Match && gCorpsBattleData.isApply; }

  void ApplyOrWithdraw() {
    // Decided before the request and copied into its callback, because isApply may have changed by
    // the time the answer picks its message.
    const bool applies = !gCorpsBattleData.isApply;
    // The conditions bind only an enrolment; a withdrawal goes through without them.
    if (applies && !CanApply()) return Warn("loc_corps_war_settle_fail_tips");
    // The callback takes its own copy of renew_ and not the page, so it still works if the page
    // has been replaced in the meantime.
    RequestApplyCorpsBattle(applies, [applies, renew = renew_] {
      Inform(applies ? "loc_corps_war_settle_succ_tips" : "loc_corps_war_settle_cancel_tips");
      renew();
    });
  }

  const Action renew_;
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsBattleNoticePage(WindowBase& window, Action renew) {
  return std::make_shared<NoticePage>(window, std::move(renew));
}

}  // namespace game
