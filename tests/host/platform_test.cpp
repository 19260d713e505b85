/*
 * Checks the services the host offers beside its scenes: timers, pause and memory notices, frame
 * rate requests, the blocking indicator, number formats, the word filter and sound. Tests that
 * touch the host's shared state reset it first, then call the public functions and read the
 * outcome from that state or from a callback. Where callbacks refer to local variables, a reset at
 * the end drops them before those variables are gone.
 */
#include "host/small/platform.h"
#include "host/small/globle_func.h"
#include "host/small/log.h"
#include "host/small/sound.h"

namespace host {
namespace {
using namespace std::chrono_literals;

TEST_CASE("a delay runs once and a frame timer at its interval") {
  small::Reset();
  int delayed = 0, frames = 0, ticks = 0;
  // Five frames are shorter than 0.1s, while 65 last longer than 1s, enough for two ticks of 0.5s.
  // An interval of 0 means each frame.
  platform::delay(0.1, [&] { ++delayed; });
  platform::frameTimer(0, [&] { ++frames; });
  platform::frameTimer(0.5, [&] { ++ticks; });
  small::AdvanceFrames(5);
  CHECK(delayed == 0);
  CHECK(frames == 5);
  small::AdvanceFrames(60);
  CHECK(delayed == 1);
  CHECK(ticks == 2);
  small::Reset();
}

TEST_CASE("every listener hears of a pause, though one raises and another adds a listener") {
  small::Reset();
  std::string heard;
  platform::onPause([] { throw std::runtime_error("broken"); });
  // The list of listeners grows while it is being gone through. The new one is not called for the
  // pause that added it, so "late" is never heard.
  platform::onPause([&] { platform::onPause([&] { heard += "late "; }); });
  platform::onPause([&] { heard += "pause "; });
  platform::onResume([&] { heard += "resume "; });
  platform::onMemoryWarning([&] { heard += "memory"; });
  small::Pause();
  small::Resume();
  small::WarnOfLowMemory();
  CHECK(heard == "pause resume memory");
  CHECK(small::log.Contains("onPause: broken"));
  small::Reset();
}

TEST_CASE("the full frame rate lasts for the longest request, and while a pair is open") {
  small::Reset();
  LWEnergyManager::beginHighUsage("ui", 5);
  // The shorter request must not cut the longer one: it would end at 3s, but at 4s the first still
  // holds.
  LWEnergyManager::beginHighUsage("ui", 3);
  small::Advance(4s);
  CHECK(small::IsHighUsage());
  LWEnergyManager::beginHighUsagePair(1);
  small::Advance(1h);
  CHECK(small::IsHighUsage());
  // Both timed requests ran out long ago, so the end of the pair takes effect at once.
  LWEnergyManager::endHighUsagePair(1);
  CHECK_FALSE(small::IsHighUsage());
}

TEST_CASE("a remove too many does not eat the next blocking indicator") {
  small::Reset();
  GlobleFunc::RemoveWindowLoding();
  GlobleFunc::AddWindowLoding();
  // If the surplus remove had brought the count to -1, this would be 0 and nothing would block.
  CHECK(small::indicator.count == 1);
}

TEST_CASE("numbers and durations are written for the player") {
  // No comma may follow the minus sign of -100, and the smallest integer has no positive
  // counterpart, so it cannot simply be negated.
  const std::pair<int64_t, std::string> cases[] = {
      {0, "0"},       {999, "999"},          {1000, "1,000"},
      {-100, "-100"}, {-123456, "-123,456"}, {INT64_MIN, "-9,223,372,036,854,775,808"}};
  for (const auto& [number, text] : cases) CHECK(GlobleFunc::FormatThousand(number) == text);
  CHECK(GlobleFunc::FormatThousand("12345.6789") == "12,345.6789");
  CHECK(GlobleFunc::FormatThousand("") == "");
  CHECK(GlobleFunc::FormatThousandDecimal(-1200) == "-1,200");
  // Rounded to two decimals this is 1234.50, of which the last zero is dropped. In the next case
  // nothing is left but 0, which must not keep its minus sign.
  CHECK(GlobleFunc::FormatThousandDecimal(1234.504) == "1,234.5");
  CHECK(GlobleFunc::FormatThousandDecimal(-0.001) == "0");
  // 90061 is 86400 + 3600 + 60 + 1, one of each unit.
  CHECK(StringFunc::formateRestTime(90'061) == "1d 01:01:01");
  CHECK(StringFunc::formateRestTime(-5) == "00:00:00");
}

TEST_CASE("the word filter tells listed words, special characters and emoji apart") {
  small::Reset();
  // The empty word occurs in any text and has to be passed over, or each text would be invalid.
  small::wordFilter.invalidWords = {"cheat", "外挂", ""};
  struct Case {
    const char* text;
    bool isInvalid, isUnavailable, isEmoji;
  };
  // Listed words are found inside longer ones and in either case. Broken UTF-8 counts as
  // unavailable: the first two bytes of a three-byte character, and a two-byte form of "A".
  for (const Case& test : {Case{"", false, false, false},
                           {"指挥官 Zoë_7", false, false, false},
                           {"the CHEATer", true, false, false},
                           {"卖外挂", true, false, false},
                           {"{C=#ff0000}", false, true, false},
                           {"two\nlines", false, true, false},
                           {"cut \xe6\x8c", false, true, false},
                           {"overlong \xc1\x81", false, true, false},
                           {"hi 😀", false, false, true},
                           {"☀", false, false, true}}) {
    CAPTURE(test.text);
    CHECK(WordFilter::IsHaveInvalidWord(test.text) == test.isInvalid);
    CHECK(WordFilter::IsHaveUnaviliableWord(test.text) == test.isUnavailable);
    CHECK(WordFilter::IsHaveEmoji(test.text) == test.isEmoji);
  }
}

TEST_CASE("named effects keep their distance, and only the current music can be stopped") {
  small::Reset();
  // The second "fly" comes at the same moment and is dropped. Effect 3 has no name and so no
  // distance to keep, and effect 4 comes exactly 0.2s after the first, which is enough.
  SoundManager::PlayEffect(1, "fly", 0.2);
  SoundManager::PlayEffect(2, "fly", 0.2);
  SoundManager::PlayEffect(3);
  small::Advance(200ms);
  SoundManager::PlayEffect(4, "fly", 0.2);
  SoundManager::OpenEffect(false);
  SoundManager::PlayEffect(5);
  CHECK(small::sounds.effects == std::vector<int64_t>{1, 3, 4});

  SoundManager::PlaySoundEffect(7);
  SoundManager::StopSoundEffect(8);
  CHECK(small::sounds.music == 7);
  SoundManager::StopSoundEffect(7);
  CHECK(small::sounds.music == 0);
}

}  // namespace
}  // namespace host
