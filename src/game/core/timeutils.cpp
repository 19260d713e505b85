/*
 * Converts between the server's clock, Unix seconds and calendar dates, and words periods for
 * display. Countdowns subtract the server's time from an end and stop at zero. Dates pass through
 * std::tm in both directions, read either in the device's zone or in UTC, and functions that
 * differ in this must not be mixed. The period texts start from one split into days, hours,
 * minutes and seconds and differ in which units they show.
 */
#include "core/timeutils.h"
#include <charconv>
#include <ctime>
#include <stdexcept>
#include "core/text/localization.h"
#include "host/game_script_handler.h"
#include "host/platform.h"
#include "protocol/common.h"

namespace game::timeutils {
namespace {
using std::chrono::days;
using std::chrono::floor;
using std::chrono::hours;
using std::chrono::minutes;

constexpr int firstYearOfTm = 1900;

// Serves only to find the offset of the device's zone; countdowns follow the server's clock
// instead.
seconds DeviceTime() { return floor<seconds>(milliseconds(host::platform::deviceTime())); }

// std::tm counts years from 1900 and months from 0, so March 2024 becomes 124 and 2. The weekday
// is left out because mktime and timegm work it out themselves.
std::tm ToTm(const Date& date) {
  std::tm fields{};
  fields.tm_year = static_cast<int>(date.year - firstYearOfTm);
  fields.tm_mon = static_cast<int>(date.month - 1);
  fields.tm_mday = static_cast<int>(date.day);
  fields.tm_hour = static_cast<int>(date.hour);
  fields.tm_min = static_cast<int>(date.min);
  fields.tm_sec = static_cast<int>(date.sec);
  fields.tm_isdst = -1;  // whatever holds on that date
  return fields;
}

// The converter, localtime_r or gmtime_r, decides the zone. It returns null for a time whose year
// does not fit, which raises here. Weekdays come out as 1 for Sunday to 7 for Saturday.
Date ToDate(seconds time, std::tm* (*convert)(const std::time_t*, std::tm*)) {
  const std::time_t count = time.count();
  std::tm fields{};
  if (!convert(&count, &fields)) throw std::out_of_range(fmt::format("the time {} has no date", count));
  return {.year = int64_t{fields.tm_year} + firstYearOfTm,
          .month = fields.tm_mon + 1,
          .day = fields.tm_mday,
          .hour = fields.tm_hour,
          .min = fields.tm_min,
          .sec = fields.tm_sec,
          .wday = fields.tm_wday + 1};
}

seconds UTCDateToTimeStamp(const Date& date) {
  std::tm fields = ToTm(date);
  return seconds(timegm(&fields));
}

std::string Clock(const Period& period) {
  return fmt::format("{:02}:{:02}:{:02}", period.hour, period.min, period.sec);
}
std::string Plain(int64_t count, std::string_view unitKey) { return TextOf(count) + tr(unitKey); }
std::string Padded(int64_t count, std::string_view unitKey) { return fmt::format("{:02}{}", count, tr(unitKey)); }

}  // namespace

// Countdowns

milliseconds ServerTime() { return milliseconds(host::GameNetRequest::getServerTime()); }
seconds Now() { return floor<seconds>(ServerTime()); }
// Rounds down, so 1500 ms left show as 1 s, and the last second already shows as 0.
seconds GetTimeLeft(milliseconds end) { return std::max(floor<seconds>(end - ServerTime()), 0s); }
// Now() is rounded down before the subtraction, so at 8.9 s an end of 10 s leaves 2 s, where the
// overload for milliseconds gives 1 s.
seconds GetTimeLeft(seconds end) { return std::max(end - Now(), 0s); }
seconds GetTimeLeft(const TimingRecord& timing) { return GetTimeLeft(GetEndTime(timing)); }
// Reaches 0 only when the end has really come: 1 ms left still gives 1 s.
seconds GetTimeLeftRoundedUp(milliseconds end) { return std::max(std::chrono::ceil<seconds>(end - ServerTime()), 0s); }
// Drops the fraction of the start: 1900 ms and 5 s end at 6 s here, but at 6900 ms in GetExactEnd.
seconds GetEndTime(const TimingRecord& timing) { return floor<seconds>(timing.startTime) + timing.duration; }
milliseconds GetExactEnd(const TimingRecord& timing) { return timing.startTime + timing.duration; }

// Answers true once the end has passed, then again after growing pauses of 10, 20, 40, 80, 160 and
// at last 300 s for as long as the end stays the same. A new end starts over at 10 s, and an end
// of 0 is never due. A true answer moves the state on, so ask only when ready to act on it.
bool Reminder::ComesDue(milliseconds end) {
  constexpr milliseconds firstPause = 10s, longestPause = 5min;
  const milliseconds now = ServerTime();
  const bool isSame = end == end_;
  if (end == 0ms || now < end || (isSame && now < nextTime_)) return false;
  pause_ = isSame ? std::min(2 * pause_, longestPause) : firstPause;
  nextTime_ = now + pause_;
  end_ = end;
  return true;
}

// Dates

seconds hmsToSec(const Date& date) { return hours(date.hour) + minutes(date.min) + seconds(date.sec); }

// Skips whatever stands before the first digit and reads the rest as UTC. Empty text gives 0, but
// text without a digit raises, and what follows the seconds is ignored.
seconds ToUnixTimeStamp(std::string_view date) {
  if (date.empty()) return 0s;
  Date read;
  std::string_view rest = date.substr(std::min(date.find_first_of("0123456789"), date.size()));
  // Takes one separator and one number off the front of the rest. The unsigned 16-bit type refuses
  // a minus sign and numbers above 65535. The chain below stops at the first part that fails.
  const auto take = [&rest](std::string_view separator, int64_t& field) {
    if (!rest.starts_with(separator)) return false;
    uint16_t number = 0;
    const auto [end, error] = std::from_chars(rest.data() + separator.size(), rest.data() + rest.size(), number);
    rest.remove_prefix(static_cast<size_t>(end - rest.data()));
    field = number;
    return error == std::errc{};
  };
  const bool isDate = take("", read.year) && take("-", read.month) && take("-", read.day) && take(" ", read.hour) &&
                      take(":", read.min) && take(":", read.sec);
  if (!isDate) throw std::invalid_argument(fmt::format("\"{}\" is not year-month-day hour:minute:second", date));
  return UTCDateToTimeStamp(read);
}

seconds DateToTimeStamp(const Date& date) {
  std::tm fields = ToTm(date);
  return seconds(std::mktime(&fields));
}
Date TimeStampToDate(seconds time) { return ToDate(time, localtime_r); }
Date TimeStampToUTCDate(seconds time) { return ToDate(time, gmtime_r); }
// Reads the local clock face as if it were UTC; how far that lies from the real time is the
// offset. At UTC+8 it is 28800 s, so 8. Half hours round down: +5:30 gives 5 and -3:30 gives -4.
int64_t GetTimeZone() {
  const seconds now = DeviceTime();
  return floor<hours>(UTCDateToTimeStamp(TimeStampToDate(now)) - now).count();
}

// Compares days in the device's zone. Shifting both times back lets a day begin at dayStart: with
// 5 h, 04:59 still belongs to the day before.
bool isSameDay(seconds one, seconds other, seconds dayStart) {
  const Date first = TimeStampToDate(one - dayStart), second = TimeStampToDate(other - dayStart);
  return first.year == second.year && first.month == second.month && first.day == second.day;
}

// Counts day borders in UTC, not in the device's zone, and is negative when the second time is
// earlier. With a dayStart of 5 h, 04:00 and 06:00 of one date are 1 apart.
int64_t diffDayNum(seconds first, seconds second, seconds dayStart) {
  return (floor<days>(second - dayStart) - floor<days>(first - dayStart)).count();
}

// The next midnight in UTC. A time that is itself midnight gives the one a day later.
seconds GetSpanDayTimeStamp(seconds time) { return floor<days>(time) + days(1); }

seconds GetNextMonthFirstDayTimeStamp(seconds time) {
  const Date date = TimeStampToUTCDate(time);
  // December gives month 13, which timegm carries over into January of the next year.
  return UTCDateToTimeStamp({.year = date.year, .month = date.month + 1});
}

// Gives a length, not a moment. Weekdays subtract to 0 to 6 days, so Sunday noon leaves 12 h,
// while Monday at midnight leaves the full 7 days.
seconds GetTimeUntilMonday(seconds time) {
  const seconds tomorrow = GetSpanDayTimeStamp(time);
  const std::chrono::weekday weekday(std::chrono::sys_days(floor<days>(tomorrow)));
  return tomorrow + (std::chrono::Monday - weekday) - time;
}

std::string WeekIntToStr(int64_t weekday) { return tr(fmt::format("loc_weekday_{}", weekday)); }

// Periods

Period SplitPeriod(seconds period) {
  // Rounding down keeps the rest from 0 up to a day even for a negative period: -1 s is day -1 and
  // 23:59:59.
  const days whole = floor<days>(period);
  const std::chrono::hh_mm_ss rest(period - whole);
  return {whole.count(), rest.hours().count(), rest.minutes().count(), rest.seconds().count()};
}

// 3661 s give "01:01:01", and a day more gives "01:01:01:01".
std::string FormatTimePeriod(seconds period) {
  const Period parts = SplitPeriod(period);
  return parts.day > 0 ? fmt::format("{:02}:{}", parts.day, Clock(parts)) : Clock(parts);
}

std::string FormatDaysAndTime(seconds period) {
  const Period parts = SplitPeriod(period);
  return parts.day > 0 ? Plain(parts.day, "loc_day") + " " + Clock(parts) : Clock(parts);
}

std::string FormatLargestUnit(seconds period) {
  const auto [day, hour, min, sec] = SplitPeriod(period);
  if (day > 0) return Plain(day, "loc_day");
  if (hour > 0) return Padded(hour, "loc_hour");
  if (min > 0) return Padded(min, "loc_minute");
  return sec > 0 ? Padded(sec, "loc_second") : "";
}

// Once a larger unit is shown the smaller ones follow even at zero, and the seconds are always
// there, with a text of their own when they stand alone.
std::string FormatTimePeriod4(seconds period) {
  const auto [day, hour, min, sec] = SplitPeriod(period);
  std::string text = day > 0 ? Plain(day, "loc_day") : "";
  if (!text.empty() || hour > 0) text += Padded(hour, "loc_hour");
  if (!text.empty() || min > 0) text += Padded(min, "loc_minute");
  return text + Padded(sec, text.empty() ? "loc_second_only" : "loc_second");
}

std::string FormatTimePeriod5(seconds period) {
  const auto [day, hour, min, sec] = SplitPeriod(period);
  if (day > 0) return Plain(day, "loc_day_long");
  if (hour > 0) return Plain(hour, "loc_hour_long");
  if (min > 0) return Plain(min, "loc_minute_long");
  return sec > 0 ? Plain(sec, "loc_second_long") : "";
}

// Leaves out each unit that is zero, so 3605 s show hours and seconds only, and 0 gives an empty
// text.
std::string FormatTimeChinese(seconds period) {
  const auto [day, hour, min, sec] = SplitPeriod(period);
  std::string text;
  if (day > 0) text += Plain(day, "loc_day_long");
  if (hour > 0) text += Plain(hour, "loc_hour_long");
  if (min > 0) text += Plain(min, "loc_minute_long");
  if (sec > 0) text += Plain(sec, "loc_second_long");
  return text;
}

LastLogin GetLastLoginStr(std::optional<milliseconds> lastLogin) {
  if (!lastLogin) return {"", false};
  const seconds then = floor<seconds>(*lastLogin);
  const seconds away = Now() - then;
  // A login at 0, or one not yet in the past by the server's clock, means online.
  if (then == 0s || away <= 0s) return {tr("loc_guild_button_online"), true};
  if (away >= days(1)) return {tr("loc_guild_member_login_day", floor<days>(away).count()), false};
  if (away >= 1h) return {tr("loc_guild_member_login_hour", floor<hours>(away).count()), false};
  // Less than a minute counts as one, so 30 s never show as 0 minutes.
  return {tr("loc_guild_member_login_minute", std::max(floor<minutes>(away), 1min).count()), false};
}

}  // namespace game::timeutils
