#include "core/localization.h"
#include "core/settings.h"
#include "core/tables.h"
#include "player/data_player.h"
#include "player/hud/window_200_hud.h"
#include "tables/ct_broadcast.h"

namespace game {
namespace {

constexpr std::string_view switchSetting = "Is_Open_Horse_Msg";  // one for the device
constexpr const char* label = "strip/word_label";

/// The server's announcements, which pass from right to left one at a time.
class Marquee final : public HudPart {
 public:
  explicit Marquee(WindowBase& hud) : HudPart(hud, "marquee"), start_(PositionOf(label)) {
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
    if (endX_ || !isOpenHorseMsg_) return;
    Play("strip", "open");
    TakeNextMessage();
  }

  void TakeNextMessage() {
    constexpr double wayBeyondText = 400;
    endX_.reset();
    for (std::deque<Broadcast>& queue = gPlayerData.hoserRaceLamp; !endX_ && !queue.empty(); queue.pop_front()) {
      const ct_broadcast* row = Table<ct_broadcast>().row(queue.front().broadId);
      if (!row) continue;
      Place(label, start_);
      Text(label, tr(row->content, queue.front().param));
      endX_ = start_.x - TextSize(label).width - wayBeyondText;
    }
    Show("strip", endX_.has_value());
  }

  void OnUpdate(double elapsed) override {
    constexpr double unitsPerSecond = 50;
    if (!endX_) return;
    if (PositionOf(label).x <= *endX_) return TakeNextMessage();
    Move(label, {-unitsPerSecond * elapsed, 0});
  }

  const Offset start_;
  std::optional<double> endX_;  // of the message that passes; absent while none does
  bool isOpenHorseMsg_ = true;
};

}  // namespace

std::shared_ptr<HudPart> MakeHudMarquee(WindowBase& hud) { return std::make_shared<Marquee>(hud); }

}  // namespace game
