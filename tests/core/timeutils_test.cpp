/*
 * Checks the reckoning of time: countdowns, reminders, written periods, and dates in UTC and in
 * the device's zone. The host's clock stands still unless it is advanced, so results are exact to
 * the millisecond. The boundaries of the game's days, weeks and months are taken in UTC, while the
 * local functions follow the zone that InZone sets for its scope.
 */
#include "core/timeutils.h"
#include "host/small/data_local.h"
#include "host/small/platform.h"
#include "protocol/common.h"
#include "tests/support/time_zone.h"

namespace game::timeutils {
namespace {
using std::chrono::days;

constexpr seconds monday = 1'767'571'200s;  // 5 January 2026, midnight UTC

// Sets the clock 400 ms past noon, so that dropped fractions of a second show. The member now is
// initialised before the constructor's body, which uses it.
struct MondayNoon {
  MondayNoon() {
    host::small::Reset();
    host::small::SetServerTime(now + 400ms);
  }
  const seconds now = monday + 12h;
};

TEST_CASE_FIXTURE(MondayNoon, "a countdown runs in whole seconds and stops at 0") {
  // The start lies 9.1 s back and is cut down to 10 s before noon, so the end is 50 s after it.
  const TimingRecord timing{.startTime = now - 10s + 900ms, .duration = 60s};
  CHECK(GetEndTime(timing) == now + 50s);
  // The clock's own 400 ms are dropped as well, otherwise 49.6 s would be left and show as 49.
  CHECK(GetTimeLeft(timing) == 50s);
  CHECK(GetTimeLeft(ServerTime() + 1000ms) == 1s);
  // For a moment in milliseconds the difference is taken first and then cut: 999 ms are 0 s,
  // although the two moments lie in different seconds.
  CHECK(GetTimeLeft(ServerTime() + 999ms) == 0s);
  host::small::Advance(1h);
  CHECK(GetTimeLeft(timing) == 0s);
}

TEST_CASE_FIXTURE(MondayNoon, "an end is due once, not a moment early, and then less and less often") {
  Reminder refetch;
  // 0 stands for no end and is not due, although it lies in the past.
  CHECK_FALSE(refetch.ComesDue(0ms));
  CHECK_FALSE(refetch.ComesDue(now + 500ms));
  // Brings the clock from 400 to 500 ms, exactly to the end, which counts as due.
  host::small::Advance(100ms);
  CHECK(refetch.ComesDue(now + 500ms));
  CHECK_FALSE(refetch.ComesDue(now + 500ms));
  CHECK_FALSE(refetch.ComesDue(0ms));

  // Advances the clock until the end comes due again and tells how many seconds that took.
  const auto pauseUntilNext = [&](milliseconds end) {
    seconds pause = 0s;
    for (; !refetch.ComesDue(end); ++pause) host::small::Advance(1s);
    return pause;
  };
  CHECK(pauseUntilNext(now + 500ms) == 10s);
  CHECK(pauseUntilNext(now + 500ms) == 20s);
  // Nine more rounds let the pause grow to where it no longer doubles: after eleven doublings of
  // 10 s it would be hours, not 5 minutes.
  for (int time = 0; time < 9; ++time) pauseUntilNext(now + 500ms);
  CHECK(pauseUntilNext(now + 500ms) == 5min);
  // Another end is due at once if it has passed, and its pauses begin at 10 s again.
  CHECK(pauseUntilNext(now + 1s) == 0s);
  CHECK(pauseUntilNext(now + 1s) == 10s);
}

TEST_CASE_FIXTURE(MondayNoon, "each format writes a period in its own way") {
  // Each key has a letter or sign of its own, so the results show which one a format has used.
  host::small::language.texts = {{"loc_day", "d"},       {"loc_hour", "h"},        {"loc_minute", "m"},
                                 {"loc_second", "s"},    {"loc_second_only", "%"}, {"loc_day_long", "D"},
                                 {"loc_hour_long", "H"}, {"loc_minute_long", "M"}, {"loc_second_long", "S"}};
  // The texts of a row stand in the order of the calls below. From 24h on the first two formats
  // put the days in front. A negative period counts back from a full day, so -5s reads as
  // 23:59:55.
  const std::pair<seconds, std::vector<std::string>> cases[] = {
      {0s, {"00:00:00", "00:00:00", "", "00%", "", ""}},
      {9s, {"00:00:09", "00:00:09", "09s", "09%", "9S", "9S"}},
      {61s, {"00:01:01", "00:01:01", "01m", "01m01s", "1M", "1M1S"}},
      {1h, {"01:00:00", "01:00:00", "01h", "01h00m00s", "1H", "1H"}},
      {24h - 1s, {"23:59:59", "23:59:59", "23h", "23h59m59s", "23H", "23H59M59S"}},
      {24h, {"01:00:00:00", "1d 00:00:00", "1d", "1d00h00m00s", "1D", "1D"}},
      {days(100) + 3min + 4s, {"100:00:03:04", "100d 00:03:04", "100d", "100d00h03m04s", "100D", "100D3M4S"}},
      {-5s, {"23:59:55", "23:59:55", "23h", "23h59m55s", "23H", "23H59M55S"}}};
  for (const auto& [period, texts] : cases) {
    const std::vector written = {FormatTimePeriod(period),  FormatDaysAndTime(period), FormatLargestUnit(period),
                                 FormatTimePeriod4(period), FormatTimePeriod5(period), FormatTimeChinese(period)};
    CHECK(fmt::to_string(fmt::join(written, "|")) == fmt::to_string(fmt::join(texts, "|")));
  }
}

TEST_CASE_FIXTURE(MondayNoon, "the last login is told in its largest unit") {
  // No time at all gives no text, while 0, the present second and the future all mean online. The
  // smallest step is 1 minute, even for a login just before, and larger units are rounded down: 71
  // hours are 2 days.
  const std::pair<std::optional<milliseconds>, std::string> cases[] = {
      {std::nullopt, ""},
      {0ms, "loc_guild_button_online"},
      {now, "loc_guild_button_online"},
      {now + 1h, "loc_guild_button_online"},
      {now - 1ms, "loc_guild_member_login_minute(1)"},
      {now - 1h + 1s, "loc_guild_member_login_minute(59)"},
      {now - 1h, "loc_guild_member_login_hour(1)"},
      {now - 24h, "loc_guild_member_login_day(1)"},
      {now - 71h, "loc_guild_member_login_day(2)"}};
  for (const auto& [time, text] : cases) {
    CHECK(GetLastLoginStr(time).text == text);
    CHECK(GetLastLoginStr(time).isOnline == (text == "loc_guild_button_online"));
  }
}

TEST_CASE("configured dates and the game's days, weeks and months are in UTC, wherever the device is") {
  // A zone 8 hours ahead of UTC, since POSIX names count westwards; a local reading would put the
  // results off by 8 hours.
  const InZone zone("CST-8");
  CHECK(ToUnixTimeStamp("") == 0s);
  CHECK(ToUnixTimeStamp("1970-01-01 00:00:00") == 0s);
  CHECK(ToUnixTimeStamp("2026-1-5 08:09:10") == monday + 8h + 9min + 10s);
  // Hour 24 is the midnight that follows, and blanks around the date are ignored.
  CHECK(ToUnixTimeStamp(" 2026-01-04 24:00:00 ") == monday);
  for (const char* bad : {"soon", "2026-01-05", "2026/01/05 00:00:00", "2026-01-05 00:00:", "99999999-1-1 0:0:0"}) {
    CHECK_THROWS(ToUnixTimeStamp(bad));
  }

  CHECK(GetSpanDayTimeStamp(monday - 1s) == monday);
  // Midnight itself already belongs to the new day, so the next boundary is a full day away.
  CHECK(GetSpanDayTimeStamp(monday) == monday + 24h);
  // Four days before the Monday is 1 January 2026; that day plus 31 is 1 February, 27 days after
  // the Monday.
  CHECK(GetNextMonthFirstDayTimeStamp(ToUnixTimeStamp("2025-12-31 23:59:59")) == monday - days(4));
  CHECK(GetNextMonthFirstDayTimeStamp(monday - days(4)) == monday + days(27));
  CHECK(GetTimeUntilMonday(monday - 1s) == 1s);
  CHECK(GetTimeUntilMonday(monday) == days(7));
  CHECK(GetTimeUntilMonday(monday + 12h) == days(6) + 12h);
  CHECK(diffDayNum(monday - 1s, monday + 1s) == 1);
  CHECK(diffDayNum(monday + 1s, monday - 1s) == -1);
  CHECK(diffDayNum(monday + 1h, monday + 6h) == 0);
  // With days that begin at 5:00, 1:00 still belongs to Sunday and 6:00 to Monday.
  CHECK(diffDayNum(monday + 1h, monday + 6h, 5h) == 1);
}

TEST_CASE_FIXTURE(MondayNoon, "local dates follow the device's time zone") {
  // Zones with half hours are rounded down, so 5:30 ahead gives 5 and 3:30 behind gives -4.
  for (const auto& [name, ahead] : {std::pair{"CST-8", 8}, {"EST5", -5}, {"IST-5:30", 5}, {"NST3:30", -4}}) {
    const InZone zone(name);
    CHECK(GetTimeZone() == ahead);
  }

  const InZone zone("CST-8");
  // One moment on two dates: Sunday 23:59:59 in UTC is Monday 7:59:59 in the zone. Weekdays count
  // from 1 for Sunday.
  const Date local = TimeStampToDate(monday - 1s), utc = TimeStampToUTCDate(monday - 1s);
  CHECK(std::tie(local.year, local.month, local.day, local.wday) == std::tuple(2026, 1, 5, 2));
  CHECK(hmsToSec(local) == 8h - 1s);
  CHECK(std::tie(utc.day, utc.hour, utc.wday) == std::tuple(4, 23, 1));
  // Fields beyond their range carry over: 37 December is 6 January, and 16 hours before it is 8:00
  // on the 5th, which is midnight in UTC.
  CHECK(DateToTimeStamp({.year = 2025, .month = 12, .day = 37, .hour = -16}) == monday);

  // 21:00 on Sunday in UTC, which is 5:00 on Monday in the zone.
  const seconds localFive = monday - 3h;
  CHECK(isSameDay(localFive - 1min, monday + 1h));
  // The minute before 5:00 belongs to the previous day when days begin at 5:00.
  CHECK_FALSE(isSameDay(localFive - 1min, localFive, 5h));
  // 5 January and 5 February share the day of the month, which alone is not enough.
  CHECK_FALSE(isSameDay(monday, monday + days(31)));
}

TEST_CASE("a local date in summer is read back as the same moment") {
  const InZone zone("CET-1CEST,M3.5.0,M10.5.0/3");
  // 4 July, when the zone is 2 hours ahead instead of 1, so midnight in UTC is 2:00 there.
  const seconds july = monday + days(180);
  CHECK(TimeStampToDate(july).hour == 2);
  // Reading 2:00 with the winter offset would give a moment one hour later.
  CHECK(DateToTimeStamp(TimeStampToDate(july)) == july);
}

}  // namespace
}  // namespace game::timeutils
