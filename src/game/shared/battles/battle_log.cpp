/*
 * Draws what lists of battle reports share: the frame, the replay button and the marker of an
 * attacker's message. ShowAttackerMessage decides whether the marker appears and ties its button
 * to ReadMessage, which looks the message up again, marks it as read, shows it and tells the
 * server.
 */
#include "shared/battles/battle_log.h"
#include "core/text/localization.h"
#include "records/battle/data_battle_report.h"
#include "records/social/data_chat.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

void ReadMessage(const View& marker, const AttackerMessage& message) {
  // Looked up anew at the tap, as the pointer from the drawing of the row may no longer hold. If
  // the message is gone, the tap does nothing.
  LeaveMessage* kept = message.find();
  if (!kept) return;
  // Kept before the flag is set, so that only the first reading sends a request.
  const bool wasRead = kept->read;
  kept->read = true;
  marker.Skin("", "read1");
  ShowBattleLeaveMessageTips(
      marker,
      {.message = kept->content, .pvpType = message.pvpType, .reportId = message.reportId, .offsetPos = {.x = -15}});
  if (!wasRead) RequestReadBattleLeaveMessage(message.pvpType, message.reportId);
}

}  // namespace

void DrawBattleLogFrame(const View& window, Tabs& tabs, bool isEmpty) {
  window.Title("loc_battle_log_title");
  tabs.Draw({tr("loc_battle_log_atk"), tr("loc_battle_log_def")});
  window.Skin("", isEmpty ? "empty" : "ordinary");
  window.Text("no_apply_label", tr("loc_battle_log_no_log"));
}

void ShowReplayButton(const Row& report, int64_t battleId) {
  // An id of 0 or less means no replay; the button then gets no handler and the label takes its
  // place.
  const bool hasReplay = battleId > 0;
  report.Show("play_anim", hasReplay);
  report.Show("play_label", !hasReplay);
  report.Text("play_anim/btn_label", tr("loc_playback"));
  report.Text("play_label", tr("loc_replay_broken"));
  if (hasReplay) report.OnButton("huifang", [battleId] { RequestBattleReplayByID(battleId); });
}

void ShowAttackerMessage(const Row& report, bool isDefence, const AttackerMessage& message) {
  const View marker = report.At("leave_word_anim");
  // `find` is called only for a defence, so a row of an attack may leave it empty.
  const LeaveMessage* kept = isDefence ? message.find() : nullptr;
  const bool isShown = kept && !kept->content.empty() && !GetShieldDataByPlayerId(message.attackerId);
  marker.Show("", isShown);
  if (!isShown) return;
  marker.Skin("", kept->read ? "read1" : "unread1");
  // The handler holds a copy of the message with its `find`, so whatever `find` refers to must
  // live as long as the button.
  report.OnButton("du", [marker, message] { ReadMessage(marker, message); });
}

}  // namespace game
