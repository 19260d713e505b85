#include "core/settings.h"
#include "screens/hud/main/window_200_hud.h"
#include "shared/hud/broadcast_ticker.h"

namespace game {
namespace {

constexpr std::string_view switchSetting = "Is_Open_Horse_Msg";  // one for the device

/// The server's announcements, which pass from right to left one at a time.
class Marquee final : public HudPart {
 public:
  explicit Marquee(WindowBase& hud) : HudPart(hud, "marquee") {
    Show("strip", false);
    OnHudButton("switch_anim", "btn", [this] { Toggle(); });
    OnEvent(EVENT_TYPE::e_event_type_horse_race_lamp_refresh, [this] { Start(); });
  }

 private:
  void OnOpen() override { isOpenHorseMsg_ = Settings::getBool(switchSetting, true); }

  void UpdateUI() override {
    const char* look = isOpenHorseMsg_ ? "open" : "close";
    KeepPlaying("strip", look);
    Skin("switch_anim", look);
  }

  /// Off, it hides the announcements that are under way; only those that arrive afterwards wait.
  void Toggle() {
    isOpenHorseMsg_ = !isOpenHorseMsg_;
    Settings::setBool(switchSetting, isOpenHorseMsg_);
    Redraw();
  }

  void Start() {
    if (ticker_.IsRunning() || !isOpenHorseMsg_) return;
    Play("strip", "open");
    Show("strip", ticker_.TakeNextMessage());
  }

  void OnUpdate(double elapsed) override {
    if (ticker_.IsRunning()) Show("strip", ticker_.Advance(elapsed));
  }

  BroadcastTicker ticker_{At("strip/word_label")};
  bool isOpenHorseMsg_ = true;
};

}  // namespace

std::shared_ptr<HudPart> MakeHudMarquee(WindowBase& hud) { return std::make_shared<Marquee>(hud); }

}  // namespace game
