/*
 * Builds the functions that turn the remaining seconds into a label's text; each owns copies of
 * what it needs, as it is called long after its maker has returned.
 */
#include "shared/events/page_countdown.h"
#include <utility>
#include "core/text/localization.h"
#include "records/events/data_activity.h"

namespace game {

CountdownText TimeLeftBehind(std::string_view key) {
  return [text = tr(key)](seconds left) { return text + timeutils::FormatDaysAndTime(left); };
}

CountdownText TimeLeftIn(CountdownText format, std::string key) {
  return [format = std::move(format), key = std::move(key)](seconds left) { return tr(key, format(left)); };
}

CountdownText DaysAndTimeLeftIn(std::string key, int64_t activityId) {
  return [key = std::move(key), activityId](seconds left) {
    const Activity& event = ReadActivity(activityId);
    // The end is exclusive: an event that ends at midnight names the day before as its last.
    return tr(key, FormatActivityDay(event.startAt), FormatActivityDay(event.EndTime() - 1s),
              timeutils::FormatDaysAndTime(left));
  };
}

}  // namespace game
