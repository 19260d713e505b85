/*
 * Serves the draw buttons: it writes their price, runs the countdown to the next free draw, and
 * tells the player why a draw cannot be made.
 */
#include "screens/heroes/recruit/recruit_buttons.h"
#include <fmt/core.h>
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {

std::string GetRecruitPriceText(const RecruitPrice& price) {
  if (price.isFree) return tr("loc_commander_recruit_free");
  const bool isCommon = price.ticket.id == ITEM_TYPES::item_commander_recruit_common;
  const char* icon = isCommon ? "rich/btn_consume_11_recruit_low.png" : "rich/btn_consume_11_recruit_high.png";
  // Doubled braces print single ones, which mark up the text. Ten tickets too dear give
  // "{T=rich/btn_consume_11_recruit_high.png}{C=#ef201a} X10".
  return fmt::format("{{T={}}}{} X{}", icon, price.isEnough ? "{C=#FFFFFF}" : "{C=#ef201a}", price.ticket.count);
}

void FreeRecruitCountdown::Draw(int64_t poolId) {
  end_ = GetNextFreeRecruitTime(poolId);
  screen_.Show("time_label", end_.has_value());
  if (!end_) return;
  ShowTimeLeft(screen_, screen_.At("time_label"),
               {.end = *end_, .key = "loc_commander_recruit_freetime_count", .format = timeutils::FormatTimePeriod});
}

// False without a countdown. Once the end has passed it stays true until Draw reads a new time, so
// a caller that polls it must redraw.
bool FreeRecruitCountdown::HasEnded() const { return end_ && *end_ <= timeutils::ServerTime(); }

bool CheckRoomForRecruits(RecruitType type) {
  if (HasRoomForRecruits(type)) return true;
  Warn("loc_shard_compose_space_not_enough");
  return false;
}

void TellTicketsAreMissing(bool areSold) {
  if (areSold) return OpenWindow(WindowId::HeroesRecruitDiamond);
  Warn("loc_commander_item_not_enough");
}

}  // namespace game
