/*
 * Measures the frame rate second by second and offers the easy mode once it has been low for long
 * enough. CountFrame has to be called for each frame, and ends in OfferEasyMode. The offer is
 * noted both in gLoginData and in the device's settings, which keeps it from coming twice on one
 * day. Accepting it goes through UpdateEasyMode, which sets the flag and tells the listeners.
 */
#include "shared/worldmap/slg_easy_mode.h"
#include "core/events.h"
#include "core/own_player.h"
#include "core/settings.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/player/data_login.h"
#include "records/worldmap/data_slg.h"

namespace game {
namespace {

/// When it was last offered on this device, in seconds of server time.
constexpr std::string_view offeredAtKey = "show_easy_mode";

// Rows of ct_slg_config. The second counts each measurement as half a second.
constexpr int64_t lowestRateRow = 110, patienceRow = 111;

}  // namespace

void UpdateEasyMode(bool easyMode) {
  gLoginData.easyMode = easyMode;
  PushEvent(EVENT_TYPE::e_event_type_slg_update_easyMode_ui);
  PushEvent(EVENT_TYPE::e_event_type_slg_update_easyMode);
}

void OfferEasyMode() {
  if (WasEasyModeOffered()) return;
  // Noted before the window opens, so an offer that is declined counts as made.
  gLoginData.easyModePopView = true;
  Settings::setString(offeredAtKey, std::to_string(timeutils::Now().count()));
  PushEvent(EVENT_TYPE::e_event_type_slg_update_easyMode_ui);
  OpenWindow(ConfirmDialogParams{.content = tr("loc_simple_display_content"),
                                 .onOK = [] { UpdateEasyMode(true); },
                                 .title = tr("loc_simple_display"),
                                 .buttons = {tr("loc_guild_create_open"), tr("loc_cancel")}});
}

bool WasEasyModeOffered() {
  if (gLoginData.easyModePopView) return true;
  // Without a stored time the 0 stands for 1970, which is never today.
  return timeutils::isSameDay(seconds(ToNumber(Settings::getString(offeredAtKey, "0"))), timeutils::Now());
}

// A march without a player never counts, and the player's own march counts only with `ownToo`.
bool IsSetEasyMode(const SLGMarchRecord& march, bool ownToo) {
  return gLoginData.easyMode && march.player && (ownToo || !IsOwnPlayer(march.senderId));
}

SLGFrameRateWatch::SLGFrameRateWatch()
    : lowestRate_(ToReal(GetSLGCfgById(lowestRateRow))), mostLowInARow_(2 * ToReal(GetSLGCfgById(patienceRow))) {}

void SLGFrameRateWatch::CountFrame() {
  const seconds now = timeutils::Now();
  // A clock that was set back would give a negative span, so the measurement starts anew.
  if (!start_ || now < *start_) {
    start_ = now;
    frames_ = 0;
    return;
  }
  ++frames_;
  // Time is in whole seconds, so a measurement lasts until the second changes. 25 frames by then
  // make a rate of 25.
  if (now == *start_) return;

  const double rate = static_cast<double>(frames_) / static_cast<double>((now - *start_).count());
  start_.reset();
  lowInARow_ = rate < lowestRate_ ? lowInARow_ + 1 : 0;
  // The limit must be exceeded: a patience of 5 allows 10 low measurements in a row, and the 11th
  // brings the offer. One good measurement sets the count back to 0.
  if (static_cast<double>(lowInARow_) <= mostLowInARow_) return;
  lowInARow_ = 0;
  OfferEasyMode();
}

}  // namespace game
