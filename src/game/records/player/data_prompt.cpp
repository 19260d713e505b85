/*
 * Decides which offers and rating prompts may open, and reports the player's answers to the
 * server. The offers hold back while the player is in the guide. The rating prompts come in
 * stages: commentTimes says which one is next, and closing a prompt moves it on. Replies overwrite
 * the local state, so the server has the last word.
 */
#include "records/player/data_prompt.h"
#include "core/network.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "host/platform.h"
#include "protocol/module_11_player.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"
#include "records/tasks/data_task.h"

namespace game {

PromptStore& gPromptData = NewRecord<PromptStore>();

namespace {

// What the player must have done, or how long he was left alone, before each of the three rating prompts
constexpr int64_t dailyScoreBeforeFirstPrompt = 100;
// The pauses are counted from beforeTime, which is set when a prompt is closed.
constexpr std::chrono::days pauseBeforeSecondPrompt{2}, pauseBeforeThirdPrompt{3};

/// Whether this build comes from a store in which the game can be rated.
bool HasReviewPage() {
  const std::string platform = host::PlatformHelper::getPlatform();
  const std::string publisher = host::ClientVersion::getPublisherName();
  if (platform == "ios") return true;
  if (platform == "win") return publisher == "fendral";
  // On Android only overseas builds go on to the check, and there publisher and channel must match
  // as a pair.
  if (platform != "android" || !host::ClientVersion::getIsOverSeas()) return false;
  const std::string channel = host::ClientVersion::getChannelName();
  return (publisher == "morvak" && channel == "plohet") || (publisher == "morvak_overseas" && channel == "pvktru");
}

bool IsCommentDue(CommentStage stage) {
  // The count of prompts so far must equal the stage's number, so a stage can't be skipped or come
  // twice.
  if (gPromptData.commentTimes != static_cast<int64_t>(stage)) return false;
  const seconds pause = timeutils::Now() - gPromptData.beforeTime;
  switch (stage) {
    case CommentStage::InCity: return gTaskData.dailyTask.totalScore >= dailyScoreBeforeFirstPrompt;
    // The pause must be longer than two days: exactly 48 hours is not enough, one second more is.
    // The flag must be set as well, and OpenPlayerComment clears it.
    case CommentStage::OnWorldMap: return gPromptData.playerComment && pause > pauseBeforeSecondPrompt;
    case CommentStage::AfterStarUp: return pause > pauseBeforeThirdPrompt;
  }
  return false;
}

}  // namespace

bool OpenPayRebateWindow(bool isForced) {
  // Forcing skips only the once-per-login flag, not the guide or the lock on the function. During
  // the guide the flag is left untouched, so the offer can still open by itself later.
  if (host::DataPlayer::IsInGuideStatus() || !(gLoginData.payRebateIsOpen || isForced)) return false;
  gLoginData.payRebateIsOpen = false;
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::payRebate)) return false;
  OpenWindow(WindowId::PayRebate);
  return true;
}

bool HasPayRebateToReceive() {
  // Either part is enough. With 0 diamonds the window still has something to give as long as the
  // common reward is unclaimed.
  return gPromptData.isPayRebateOpen && (gPromptData.payRebateDiamond > 0 || !gPromptData.commonClaimed);
}

bool OpenPayRebateReceiveWindow() {
  if (host::DataPlayer::IsInGuideStatus() || !HasPayRebateToReceive()) return false;
  OpenWindow(WindowId::PayRebateBack);
  return true;
}

bool OpenAppointmentView() {
  if (host::DataPlayer::IsInGuideStatus()) return false;
  OpenWindow(WindowId::Appointment);
  return true;
}

bool IsPlayerCommentAllowed() {
  if (!gPromptData.openPanel || gPromptData.openPanelHaAwarded) return false;
  // Only Android needs a store page here. OpenPlayerComment asks for one on every platform, so
  // elsewhere the comment can be allowed without a prompt ever opening.
  return host::PlatformHelper::getPlatform() != "android" || HasReviewPage();
}

bool OpenPlayerComment(CommentStage stage) {
  if (!IsPlayerCommentAllowed() || !HasReviewPage() || !IsCommentDue(stage)) return false;
  // Cleared at opening, so the map does not prompt again before the flag is set anew.
  if (stage == CommentStage::OnWorldMap) gPromptData.playerComment = false;
  OpenWindow(WindowId::PlayerComment);
  return true;
}

// Requests

void RequestPlayerComment(CommentReport report) {
  if (report == CommentReport::PromptClosed) {  // it counts before the reply, or it would be due again at once
    ++gPromptData.commentTimes;
    gPromptData.beforeTime = timeutils::Now();
  }
  SendRequest(Protocol1162{.type = static_cast<int64_t>(report)}, [](const Protocol1162Reply& reply) {
    // The server's count replaces the one raised above, so a wrong local guess lasts only until
    // the reply.
    gPromptData.commentTimes = reply.times;
    gPromptData.beforeTime = std::chrono::floor<seconds>(reply.beforeTime);
    gPromptData.openPanel = reply.openPanel;
    gPromptData.openPanelHaAwarded = reply.awarded;
  });
}

void RequestPlayerCommentReward(Action onDone) {
  SendOnce(Protocol1132{}, [=](const Protocol1132Reply& reply) {
    // The award is booked before onDone runs, and onDone also runs when there was none.
    if (reply.award) ApplyAndShowAward(*reply.award);
    if (onDone) onDone();
  });
}

void RequestAppointmentState(Action onDone) {
  SendQuietly(Protocol1127{}, [=](const Protocol1127Reply& reply) {
    gPromptData.offersAppointmentReward = reply.isShow;
    if (onDone) onDone();
  });
}

void RequestAppointmentReward(std::function<void(const Award&)> onAward) {
  SendOnceQuietly(Protocol1128{}, [=](const Protocol1128Reply& reply) {
    // The flag is cleared before the event, so that listeners redrawing the icon already see that
    // the reward is gone.
    gPromptData.offersAppointmentReward = false;
    PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
    if (reply.award) HandleRewardData(*reply.award);
    if (onAward) onAward(*reply.award);
  });
}

}  // namespace game
