/*
 * Splits the diamonds of a box among small icons that burst out of it, fly to the counter and
 * raise its number as they land. `PlayDiamondShower` creates the icons hidden and gives each a
 * timer, `Fly` chains the two legs of the flight, and `Land` adds the icon's share and removes it.
 * The shares add up to the full amount, however few icons are shown.
 */
#include "screens/hud/main/diamond_shower.h"
#include <algorithm>
#include <random>
#include "core/guard.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/enums.h"
#include "host/platform.h"
#include "host/sound.h"
#include "ui/controls/counting_label.h"
#include "ui/motion.h"

namespace game {
namespace {

constexpr double soundInterval = 0.2;  // seconds

void Land(const View& diamond, const View& counter, int64_t worth) {
  const View label = counter.At("numLabel");
  // The label's own text is the running total: it is parsed, raised and written back, so landings
  // add up one by one. Text that cannot be parsed counts as 0.
  ShowAmount(label, FormatThousandToNumber(label.Node().getString()).value_or(0) + worth);
  counter.Play("", "Push");
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_DIAMOND_COLLECT, "dimond", soundInterval);
  diamond.Remove();
}

void Fly(Screen& bar, const View& diamond, const View& counter, Offset burstTo, int64_t worth) {
  diamond.Show("", true);
  Motion(bar, diamond).ScaleTo(0.5, 200ms);
  Motion(bar, diamond, Pace::SlowingDown).MoveTo(burstTo, 200ms, [=, &bar] {
    // Read when the burst ends rather than at the start, so the second leg aims at where the icon
    // stands by then.
    const Offset icon = bar.FromScreen("", counter.OnScreen("icon"));
    Motion(bar, diamond).ScaleTo(1, 100ms);
    Motion(bar, diamond, Pace::SpeedingUp).MoveTo(icon, 500ms, [=] { Land(diamond, counter, worth); });
  });
}

}  // namespace

void PlayDiamondShower(Screen& bar, const View& counter, const host::event_world_box& box) {
  constexpr double firstDelay = 0.5, delayBetween = 0.05;  // seconds
  constexpr int64_t busySeconds = 5;
  // The last of 75 starts after 0.5 + 74 * 0.05 = 4.2 seconds and flies for 0.7, landing at 4.9. A
  // change to a delay, a flight time or this limit has to keep that sum within `busySeconds`.
  constexpr int64_t mostInFlight = 75;  // the last of them lands within those seconds
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_DIAMOND_FLY, "dimond_fly", soundInterval);

  std::minstd_rand random(static_cast<uint32_t>(timeutils::ServerTime().count()));
  std::uniform_int_distribution spread(-12, 11), lift(0, 4);
  const Offset start = bar.FromScreen("", {box.boxPos.x, box.boxPos.y});
  const int64_t count = std::min<int64_t>(box.resouceNum, mostInFlight);
  for (int64_t index = 0; index < count; ++index) {
    // The remainder goes to the first icons, one each: 200 diamonds on 75 icons make 50 worth 3
    // and 25 worth 2. With 0 diamonds the loop does not run, so nothing is divided by 0.
    const int64_t worth = box.resouceNum / count + (index < box.resouceNum % count ? 1 : 0);
    const View diamond = bar.Add("", "ui_zuanshi.ani");
    diamond.Place("", start);
    diamond.Scale("", 0.1);
    diamond.Show("", false);
    const Offset burstTo{start.x + spread(random), start.y + spread(random) + lift(random)};
    // At the node, so that the diamond still flies when the bar is opened anew meanwhile.
    const auto fly = [=, life = bar.Life()] {
      // The bar may have closed during the delay; `life` is checked first, and the bar is reached
      // only through it.
      Screen::RunIfOpen(life, [&] { Fly(**life.lock(), diamond, counter, burstTo, worth); });
    };
    diamond.Node().scheduleOnce(Guarded("a diamond", fly), firstDelay + delayBetween * static_cast<double>(index));
  }
  host::LWEnergyManager::beginHighUsage("ui", busySeconds);
}

}  // namespace game
