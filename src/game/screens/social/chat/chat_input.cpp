/*
 * Checks a text before it is sent and empties the box after success. The cooldown rests on
 * gChatData.lastSendTime, which all boxes share, so a message sent from one holds back the others;
 * private chats neither wait for it nor start it. The time is set in the request's callback, not
 * at the tap.
 */
#include "screens/social/chat/chat_input.h"
#include "core/config_data_model.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "host/widgets.h"
#include "tables/ct_battle_config.h"
#include "ui/window.h"

namespace game {
namespace {

// Rows of ct_battle_config
constexpr int64_t cooldownRow = 230, maxLengthRow = 277;

int64_t GetMaxLength() {
  constexpr int64_t usualLength = 40;
  const ct_battle_config* row = Table<ct_battle_config>().row(maxLengthRow);
  // A missing row and a value that is no number both fall back to 40.
  return row ? ParseNumber(row->value).value_or(usualLength) : usualLength;
}

bool IsCoolingDown() {
  // Held as a double, so that a cooldown with a fraction of a second keeps it.
  const std::chrono::duration<double> cooldown(ToReal(GetBattleCfgValue(cooldownRow)));
  return timeutils::ServerTime() - gChatData.lastSendTime < cooldown;
}

}  // namespace

ChatInput::ChatInput(Screen& screen, const char* area, const char* label)
    : screen_(screen),
      box_(screen, {.area = area, .font = label, .maxLength = GetMaxLength(), .keyboard = Keyboard::Line}) {
  box_.Box().setFontColor(host::engine::white);
  box_.SetPlaceHolder(tr("loc_chat_type_in"));
}

void ChatInput::Show(bool visible) const { box_.Box().setVisible(visible); }

void ChatInput::Clear() { box_.SetText(""); }

void ChatInput::SendTo(const ChatRoom& room) {
  constexpr int64_t levelForWorld = 15;
  const bool hasCooldown = room.channelType != CHAT_TYPE::private_;
  // The first failing check gives the only warning: level, then empty text, then cooldown.
  if (room.channelType == CHAT_TYPE::world && host::DataPlayer::GetPlayerLevel() < levelForWorld)
    return Warn("loc_chat_level_limited_tips");
  if (GetStringCharCount(box_.Text()) == 0) return Warn("loc_chat_empty_massage");
  if (hasCooldown && IsCoolingDown()) return Warn("loc_chat_in_cd_tips");

  // The text is copied as `sent` to be compared later, and `life` tells whether the screen still
  // exists when the answer comes.
  RequestSendChatMsg(room, box_.Text(), [this, life = screen_.Life(), hasCooldown, sent = box_.Text()] {
    // Done even if the screen has gone, since it touches only shared data. Below, `life` must be
    // tested before box_ is read.
    if (hasCooldown) gChatData.lastSendTime = timeutils::ServerTime();
    if (!life.expired() && box_.Text() == sent) box_.SetText("");  // or the player writes the next one already
  });
}

}  // namespace game
