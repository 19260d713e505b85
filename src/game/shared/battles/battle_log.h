/// What the lists of battle reports have in common: those of the hero arena, the season and the mine.
#pragma once
#include "protocol/common.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list.h"

namespace game {

inline constexpr TabsLayout battleLogTabs{.node = "tag_anim", .button = "tag", .label = "log_label"};

/// The title and the tabs of a list of attacks and defences, and what it says while the selected tab has no reports.
void DrawBattleLogFrame(const View& window, Tabs& tabs, bool isEmpty);

/// "play_anim" with its button "huifang", or "play_label" for a battle without a replay.
void ShowReplayButton(const Row& report, int64_t battleId);

/// What an attacker has written on the defender's report.
struct AttackerMessage {
  /// Answers the message where its report is kept, so that it stays read; null when there is none.
  std::function<LeaveMessage*()> find;
  int64_t attackerId;
  int64_t pvpType;  // a BattlePvpType
  int64_t reportId;
};
/// What `find` answers where the message is a field of its report.
inline LeaveMessage* FindMessage(codec::Sub<LeaveMessage>& message) { return message ? &message.edit() : nullptr; }
/// The marker "leave_word_anim", which only the defender sees, and not of a player whom he has blocked. Its button "du"
/// shows the message, and the first time marks it as read, also on the server.
void ShowAttackerMessage(const Row& report, bool isDefence, const AttackerMessage& message);

}  // namespace game
