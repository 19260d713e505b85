/*
 * Shows one rally's team and lets the player join, leave, start or enter it, or remove members if
 * he leads. ReadDetail copies the stored detail into the window and redraws; the requests that
 * change the team end in it, and so do the update events. Button and rows are derived from that
 * copy, so what is shown and what a tap does agree. Once the fight has been started the copy is
 * frozen until the map opens.
 */
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/window_201_confirm_dialog.h"
#include "host/event_classes.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_visit.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/alliance/rally/rally_view.h"
#include "screens/alliance/rally/windows_rally.h"
#include "shared/players/player_icons.h"
#include "shared/tips/choice_bubble.h"
#include "tables/ct_corps_h3o.h"
#include "ui/window.h"

namespace game {
namespace {

/// What the main button does.
enum class Step { Enter, Start, Leave, Join };

// The state is tested first, so a rally that fights offers Enter to everyone, its leader included.
// While it musters, the leader can start it, a member can leave and anyone else can join.
Step GetNextStep(const RallyDetail& detail) {
  if (detail.rally->state == RallyState::Fight) return Step::Enter;
  if (LeadsRally(*detail.rally)) return Step::Start;
  return IsAmongMembers(detail) ? Step::Leave : Step::Join;
}

const char* GetStepKey(Step step) {
  switch (step) {
    case Step::Enter: return "loc_gve_enter_battle";
    case Step::Start: return "loc_gve_start_battle";
    case Step::Leave: return "loc_gve_leave";
    case Step::Join: break;
  }
  return "loc_gve_join_in";
}

/// A place in the team; absent while it is free.
using Slot = std::optional<PlayerSummary>;

std::vector<Slot> ListSlots(const RallyDetail& detail, int64_t count) {
  constexpr int64_t mostListed = 100;  // whatever the table says
  std::vector<Slot> slots;
  for (const RallyMember& member : detail.member) slots.emplace_back(*member.player);
  // Resizing adds free places or cuts surplus members. Three members with a count of 5 give two
  // absent slots at the end; a count of 150 gives 100, and a negative one gives none.
  slots.resize(static_cast<size_t>(std::clamp<int64_t>(count, 0, mostListed)));
  return slots;
}

// Both halves of the portrait's frame are switched together, since a reused row may last have
// shown the other kind of slot.
void ShowFrames(const View& row, bool isShown) {
  for (const char* frame : {"player_anim/frame_below", "player_anim/frame_upper"}) row.Show(frame, isShown);
}

void DrawFreeSlot(const View& row) {
  row.Skin("", "join");
  ShowVacantHead(row.At("player_anim"));
  ShowFrames(row, false);
  row.Text("join_label", tr("loc_gve_wait_for_join"));
}

/// A rally as a team: its target, its members, and the next step of the player's part in it.
class WindowCorpsGVETeamInfo final : public Window<CorpsGVETeamInfoParams> {
 public:
  WindowCorpsGVETeamInfo() : Window("popup_muster_team_state_gve_corps.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(524, 326);
    Title("loc_function_name_gve");
    Text("team_btn/btn_label", tr("loc_gve_team_info"));
    ClosesOn("guanbi");
    OnButton("queren", [this] { TakeNextStep(); });
    OnButton("xiangqing", [this] {
      if (detail_) OpenWindow(CorpsGVEMemberInfoParams{rallyId_});
    });
    // After a successful start the updates are ignored, or the button would change while the map
    // is still being fetched.
    OnEvent(EVENT_TYPE::e_event_type_gve_update_rally_detail, [this] {
      if (!hasStartedFight_) ReadDetail();
    });
    OnEvent<GveRallyBeKickOut>([this](const auto& event) { CloseFor(event.rallyId); });
    OnEvent<GveRallyOver>([this](const auto& event) { CloseFor(event.rallyId); });
    // If the player belongs to the rally that has set off, the new state turns his button into
    // Enter. For an onlooker the window closes.
    OnEvent<GveRallyTeamSuccess>([this](const auto& event) {
      if (event.rallyId == rallyId_) GetIsJoinRally(rallyId_) ? ReadDetail() : GoBack();
    });
  }

 private:
  void OnOpen() override {
    const ZULGvePoint* point = params.key ? GetRallyPointDataByPointId(*params.key) : nullptr;
    // A point's key takes precedence over a rally id. A key whose point is not stored gives 0,
    // which stands for no rally, and the window then stays blank.
    rallyId_ = !params.key ? params.rallyId : point ? point->rallyId : 0;
    hasStartedFight_ = false;
    slots_.ScrollToTop();
    Text("muster_time", "");  // it keeps its last text, which must not be another rally's
    ReadDetail();
    const bool isUnknown = !detail_ && rallyId_ != 0;  // the host, unlike our own windows, does not fetch it first
    // A rally reached through its point is fetched even when a detail is stored. One reached by
    // its id is fetched only when none is.
    if (point || isUnknown) RequestRallyDetailData(rallyId_, ThenReadDetail());
    Play("", "Push");
  }

  void Fetch() override {  // the loading queue has fetched the rallies
    // If the rally is no longer among the fetched ones, there is no team to show and the window
    // closes.
    GetRallyDataById(rallyId_) ? RequestRallyDetailData(rallyId_, ThenReadDetail()) : GoBack();
  }

  void ReadDetail() {
    const RallyDetail* detail = GetRallyDetailDataById(rallyId_);
    detail_ = detail ? std::optional(*detail) : std::nullopt;
    Redraw();
  }
  // A reply may come after the window has closed; WhileOpen keeps it from touching the window
  // then.
  Action ThenReadDetail() {
    return WhileOpen([this] { ReadDetail(); });
  }
  void CloseFor(int64_t rallyId) {
    if (rallyId == rallyId_) GoBack();
  }

  // Only the leader may remove members, only while the rally musters, and not himself. The row's
  // skin, its button and the bubble's choice all ask here, so they cannot disagree.
  bool CanRemove(int64_t playerId) const {
    return detail_ && LeadsRally(*detail_->rally) && detail_->rally->state == RallyState::Muster &&
           playerId != detail_->rally->initiator->playerId;
  }

  // Drawing

  void UpdateUI() override {
    const ct_corps_h3o* target = detail_ ? Table<ct_corps_h3o>().row(detail_->rally->gve->cfgId) : nullptr;
    Text("fight_label", target ? tr("loc_player_ce", target->power) : "");
    Text("name_label", target ? GetRallyTargetName(*target) : "");
    ShowRallyYields(*this, target, detail_ && LeadsRally(*detail_->rally) ? RallyRole::Leader : RallyRole::Member);

    const int64_t places = GetCorpsConstValue(CORPS_RALLY_KEY::member_max);
    slots_.Show(detail_ ? ListSlots(*detail_, places) : std::vector<Slot>());
    // Without a detail the button still needs a caption and gets that of Start, though
    // TakeNextStep does nothing then.
    Text("confirm_btn/btn_label", tr(GetStepKey(detail_ ? GetNextStep(*detail_) : Step::Start)));
    Text("muster_label", detail_ ? tr("loc_gve_members_num", std::ssize(detail_->member), places) : "");
    OnSecond();
  }

  void DrawSlot(const Slot& member, const Row& row) {
    if (!member || !detail_) return DrawFreeSlot(row);
    const int64_t id = member->playerId;
    // The leader's own row is tested first. The "kick" skin goes with the button that is bound
    // below under the same condition.
    row.Skin("", id == detail_->rally->initiator->playerId ? "leader" : CanRemove(id) ? "kick" : "ordinary");
    ShowRallyPlayer(row, *member, member->power);
    ShowFrames(row, true);
    row.Text("leader_label", tr("loc_gve_leader"));
    if (CanRemove(id)) row.OnButton("ti", [this, id] { AskToRemove(id); });
    // The player's own head gets no choices. The view of the head goes into the closure by value,
    // so that the bubble can be placed beside it later.
    if (!IsOwnPlayer(id))
      row.OnButton("player", [this, id, head = row.View::At("player_anim")] { ShowChoices(id, head); });
  }

  void OnSecond() override {
    Text("time_label", detail_ ? FormatRallyClock(detail_->rally->gve->endAt).value_or("") : "");
    // Three cases meet here. Without a detail the text is emptied; while the muster runs the time
    // is written; once it has passed, the optional is absent and the last text stays. That is why
    // OnOpen clears this label.
    const std::optional<std::string> muster = detail_ ? FormatRallyClock(detail_->rally->endAt) : std::string();
    if (muster) Text("muster_time", *muster);
  }

  void OnUpdate(double) override {
    if (detail_ && detail_->rally->gve->endAt < timeutils::Now()) GoBack();
  }

  // The members

  void ShowChoices(int64_t playerId, const View& head) {
    std::vector<BubbleChoice> choices = {
        {"{S=8}" + tr("loc_chat_more_info"), [=] { RequestVisitOtherCity(playerId); }}};
    // The bubble may outlive a change of the team, so its choice is bound to the open window and
    // leads to the same question as the row's button.
    if (CanRemove(playerId))
      choices.push_back({"{S=8}" + tr("loc_h3o_kick_out"), WhileOpen([=, this] { AskToRemove(playerId); }), "red_xc1"});
    ShowChoiceBubble({.anchor = head.OnScreen("", {26, 10}), .margins = 18}, choices);
  }

  void AskToRemove(int64_t playerId) {
    // The request is sent only after the player has agreed and if this window is still open; its
    // reply then reads the smaller team.
    const auto remove = [=, this] { RequestKickRallyMember(rallyId_, playerId, ThenReadDetail()); };
    OpenWindow(ConfirmDialogParams{.content = tr("loc_gve_kick_confirm"), .onOK = WhileOpen(remove)});
  }

  // The main button

  void TakeNextStep() {
    if (!detail_) return;
    // This comes before the switch because the frozen copy still says Muster, which would give the
    // leader Start again.
    if (hasStartedFight_) return EnterCorpsRallyMap(rallyId_);  // it did not open at once
    switch (GetNextStep(*detail_)) {
      case Step::Enter: return EnterCorpsRallyMap(rallyId_);
      case Step::Start: return StartFight();
      case Step::Leave: return RequestLeaveRallyTeam(rallyId_);
      case Step::Join: return Join();
    }
  }

  void StartFight() {
    const int64_t fewest = GetCorpsConstValue(CORPS_RALLY_KEY::member_min);
    // With member_min at 3, a team of two is refused here and no request is sent.
    if (std::ssize(detail_->member) < fewest) return Warn("loc_h3o_team_member_not_enough", fewest);
    RequestStartRallyBattle(rallyId_, WhileOpen([this] {
                              // The flag is set before the map is asked for, so that updates
                              // arriving in between leave the team as it is.
                              hasStartedFight_ = true;
                              EnterCorpsRallyMap(rallyId_);
                            }));
  }

  void Join() {
    const int64_t mostRallies = GetCorpsConstValue(CORPS_RALLY_KEY::join_max);
    // The number of rallies joined is tested before the places in this team, so a player at his
    // limit hears of that first.
    if (std::ssize(gGVEData.myJoinRallyIds) >= mostRallies) return Warn("loc_gve_tips_team_limited", mostRallies);
    if (std::ssize(detail_->member) >= GetCorpsConstValue(CORPS_RALLY_KEY::member_max))
      return Warn("loc_gve_tips_team_full");
    const Action join = WhileOpen([this] { RequestJoinRallyTeam(rallyId_, ThenReadDetail()); });
    // A player with no rewarded rallies left today has to confirm that he joins all the same.
    // Otherwise the request goes out at once.
    if (gGVEData.todayRewardRemain > 0) return join();
    OpenWindow(ConfirmDialogParams{.content = tr("loc_h3o_no_reward_times"), .onOK = join});
  }

  int64_t rallyId_ = 0;
  std::optional<RallyDetail> detail_;  // as it is shown: the buttons do what they say, whatever was fetched since
  bool hasStartedFight_ = false;       // the map is on its way, and the team stays as it is until then
  List<Slot> slots_{*this,
                    "slider_player",
                    {.row = "popup_muster_player_state_gve_corps.ani", .rowHeight = 55},
                    &WindowCorpsGVETeamInfo::DrawSlot};
};

}  // namespace
REGISTER_WINDOW(CorpsGVETeamInfo, WindowCorpsGVETeamInfo);

CorpsGVETeamInfoParams CorpsGVETeamInfoParams::From(const host::Event& event) {
  const auto& target = event.As<host::event_script>();
  // The script event carries plain numbers. A key of 0 or less counts as absent, so that OnOpen
  // goes by the rally id instead.
  return {.rallyId = target.rallyId, .key = target.key > 0 ? std::optional(target.key) : std::nullopt};
}

}  // namespace game
