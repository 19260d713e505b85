/*
 * Offers to skip a step of the tutorial on which the player has spent too long. A change of the
 * guide value looks up the delay of the new step and turns it into a due time, which is then
 * compared with the clock every second. The skip event silences the offer until the HUD is opened
 * again.
 */
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "host/platform.h"
#include "screens/hud/main/window_200_hud.h"
#include "tables/ct_battle_config.h"

namespace game {
namespace {

/// How long the player may take for that step of the tutorial; nothing for one that cannot be skipped.
std::optional<seconds> GetSkipDelay(int64_t guideValue) {
  constexpr int64_t delaysRow = 279;
  const ct_battle_config* row = Table<ct_battle_config>().row(delaysRow);
  // The row lists pairs of step and seconds: with the pair 5 and 30, step 5 gets thirty seconds. A
  // delay of 0 or less does not end the search.
  for (const auto& [step, delay] : SplitItemRewards(row ? row->value : "")) {
    if (step == guideValue && delay > 0) return seconds(delay);
  }
  return std::nullopt;
}

class SkipGuide final : public HudPart {
 public:
  explicit SkipGuide(WindowBase& hud) : HudPart(hud) {
    OnEvent(host::EVENT_TYPE::e_event_trigger_event_guide_value_change, [this] { BeginStep(); });
    OnEvent(host::EVENT_TYPE::e_event_type_skip_guide, [this] { hasSkipGuide_ = true; });
  }

 private:
  void OnOpen() override {
    offerAt_.reset();
    hasSkipGuide_ = false;
  }

  void BeginStep() {
    constexpr int64_t firstVersionThatSkips = 1504, lastStep = 36;
    const int64_t step = host::DataPlayer::GetGuideValueForTrigger();
    if (host::ClientVersion::getMajorVersion() < firstVersionThatSkips || step <= 0 || step > lastStep) return;
    const std::optional<seconds> delay = GetSkipDelay(step);
    // A step without a delay clears the due time that the step before it has left.
    offerAt_ = delay ? std::optional(timeutils::Now() + *delay) : std::nullopt;
  }

  void OnSecond() override {
    const bool isDue = offerAt_ && timeutils::Now() >= *offerAt_ && !hasSkipGuide_;
    // The due time stays set after the window has opened, so the test for a window already shown
    // keeps a second one from opening each second.
    if (isDue && host::DataPlayer::IsInGuideStatus() && !IsWindowShow(WindowId::SkipGuide))
      OpenWindow(WindowId::SkipGuide);
  }

  std::optional<seconds> offerAt_;
  bool hasSkipGuide_ = false;
};

}  // namespace

std::shared_ptr<HudPart> MakeHudSkipGuide(WindowBase& hud) { return std::make_shared<SkipGuide>(hud); }

}  // namespace game
