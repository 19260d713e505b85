/*
 * Draws each state of an alliance war with its own skin and texts, and lets the alliance sign up,
 * withdraw or enter the map. UpdateUI picks the drawing by the state in the record, and a player
 * without an alliance sees only the invitation to join one. OnSecond watches for the end of the
 * current state and then asks the hub for a refresh, as the sign-up does after its reply. The
 * nodes under "res_anim" depend on its skin, so the skin is set before they are filled.
 */
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "screens/events/entries/war_sign_up.h"
#include "shared/events/activity_page.h"
#include "shared/players/player_icons.h"
#include "ui/buttons.h"
#include "ui/controls/countdown.h"

namespace game {
namespace {

// Serves both as the callback of the sign-up and as the answer to a state that has run out.
void RefreshHub() { PushEvent(EVENT_TYPE::e_event_activity_reward_update); }

/// Null for a place that nobody takes. The server names no leader, whose line stays empty.
void DrawAlliance(const View& row, const AllianceSummary* alliance) {
  const View name = row.At("name_label1");
  UpdateAllianceIconAndName(row.At("badge_corps_anim"), alliance, &name);
  row.Text("name_label2", "");
  row.Text("name_label3", alliance ? fmt::format("战区{}", alliance->zoneId) : "");
}

/// Follows the scuffle from the sign-up to the places, and leads onto its map. Its texts are not translated.
class PageScuffle final : public ActivityPage {
 public:
  explicit PageScuffle(const ActivityPageContext& page) : ActivityPage(page) {
    Text("map_anim/name_label", "预览");
    Text("reward_anim/name_label", "奖励");
    Text("notice_label", "注意事项");
    Text("stage_word/desc_label1", "准备阶段");
    Text("stage_word/desc_label2", "布防阶段");
    Text("stage_word/desc_label3", "战斗阶段");
    StateText("unlocked_label", "请加入军团");
    Text("res_anim/tips_label", "");
    // One button signs up and withdraws: it sends the opposite of `applied`, read at the tap and
    // not when the page is built.
    OnButtonShownBy(*this, "res_anim/entry_anim", "baoming",
                    [this] { RequestCorpsBattle4Applying(!War().applied, RefreshHub); });
    OnButton("map", [this] { GoToMap(ReturnToScuffleMap); });
    OnButton("reward", [] { OpenWindow(WindowId::CorpsBattle4Reward); });
    OnButtonShownBy(*this, "res_anim/corps_fight_anim", "zhandou", [this] { GoToMap([] { EnterCorpBattle4Map(); }); });
  }

 private:
  const ScrumWarDetail& War() const { return *GetActivity().scrumWar; }
  // Places count from 1, so place 1 reads entry 0. With three alliances, place 4 gives null.
  const AllianceSummary* AllianceAt(int64_t place) const {
    return place <= std::ssize(War().alliance) ? &War().alliance[place - 1] : nullptr;
  }
  /// A little after its end, so that the server has the next state by then.
  milliseconds NextStateTime() const { return timeutils::GetExactEnd(*War().timing) + 2s; }

  /// Where the layout has a node that only some states show: in "res_anim", which takes the skins of the states, or
  /// beside it.
  View HolderOf(std::string_view name) const { return At(At("res_anim").Has(name) ? "res_anim" : ""); }
  void StateText(std::string_view label, std::string_view text) const { HolderOf(label).Text(label, text); }

  // `go` is given no activity, so the scuffle has to be chosen before it runs.
  void GoToMap(const Action& go) const {
    ChooseScuffle(activityId);
    go();
  }

  void OnSecond() override {
    // `scrumWar` is tested first because NextStateTime() reads through it.
    if (GetActivity().scrumWar && GetActivityIsOpen(activityId) && refresh_.ComesDue(NextStateTime())) RefreshHub();
  }

  void UpdateUI() override {
    // The title for the states that set none of their own; DrawMatching replaces it.
    StateText("title_label", "报名中");
    // Emptied first, so that no old countdown stays once the time has passed and the next line
    // draws none.
    Text("next_time_label", "");
    if (timeutils::ServerTime() < NextStateTime()) ShowTimeLeft(*this, At("next_time_label"), {.end = NextStateTime()});
    if (!IsHasCorps()) return Skin("res_anim", "unlocked");
    switch (War().state) {
      case ScrumWarState::APPLYING: return DrawSignUp();
      case ScrumWarState::MATCHING: return DrawMatching();
      case ScrumWarState::FIGHTING: return DrawFight();
      case ScrumWarState::FINISHED: return DrawPlaces();
      // A state unknown to this page looks like that of a player without an alliance.
      default: return Skin("res_anim", "unlocked");
    }
  }

  void DrawSignUp() const {
    // Only the skin differs between a leader and the others here; the texts below are set for
    // both.
    Skin("res_anim", IsCorpsBattleLeader() ? "leader" : "ordinary");
    Text("res_anim/require_label", "报名要求");
    Text("res_anim/open_label", "");
    Skin("res_anim/entry_anim", War().applied ? "yellow_kc1" : "blue_kc1");
    Text("res_anim/entry_anim/btn_label", War().applied ? "取消报名" : "报名");
    // The rule in the record is what the alliance has now; the row of the constants gives what it
    // needs.
    SignUpRequirements(*War().rule, CORPS_CONST_KEY::corps_battle_apply_condition).Draw(HolderOf("require_anim1"));
  }

  void DrawMatching() const {
    // The skin goes first, because StateText looks for the label among the nodes that "res_anim"
    // has at that moment.
    Skin("res_anim", War().matchOver ? "vs" : "activation");
    StateText("title_label", War().matchOver ? "匹配结束" : "匹配中");
    // Until the matching is over there is no group to list.
    if (!War().matchOver) return;
    Text("res_anim/corps_join_label", "本组列表");
    DrawGroup();
  }

  void DrawFight() const {
    Skin("res_anim", "fight");
    Text("res_anim/corps_fight_anim/btn_label", "战斗");
    DrawGroup();
  }

  void DrawGroup() const {
    for (int64_t place = 1; place <= scuffleAllianceCount; ++place) {
      const View row = At("res_anim/corps_anim", place);
      const AllianceSummary* alliance = AllianceAt(place);
      // The two skins take different texts: a taken place shows the alliance, a vacant one only
      // "empty_label".
      row.Skin("", alliance ? "ordinary" : "empty");
      alliance ? DrawAlliance(row, alliance) : row.Text("empty_label", "空缺");
    }
  }

  void DrawPlaces() const {
    Skin("res_anim", "settlement");
    for (int64_t place = 1; place <= scuffleAllianceCount; ++place) {
      // All the rows are looked for where the first one lies, under "res_anim" or beside it. The
      // order of the alliances in the record is taken as their ranking.
      const View row = HolderOf("rank1").At("rank", place);
      row.Text("ranking_label", place);
      row.Text("integral_label", "");
      DrawAlliance(row, AllianceAt(place));
    }
  }

  timeutils::Reminder refresh_;
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageScuffle>(
    {.hub = WindowId::ActivityMain, .key = "corps_scuffle", .layout = "corps_scuffle_ui_activity.ani"});

}  // namespace
}  // namespace game
