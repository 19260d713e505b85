/*
 * Draws the map button that leads to the air command, previewing the next part to build and its
 * reward. Updates of the air command or of the items redraw it, since either can change the red
 * dot. Whether the button shows at all is decided when it opens, by the unlocked map area.
 */
#include "core/text/localization.h"
#include "host/data_world_map.h"
#include "screens/army/air_command/air_part.h"
#include "ui/window.h"

namespace game {
namespace {

/// The button of the air command on the world map of computer opponents, with the reward of the next part.
class WindowAirCommandEntrance final : public WindowBase {
 public:
  WindowAirCommandEntrance() : WindowBase("btn_airport_anim_map_hud.ani") {
    LetTouchesThrough();
    Place("", {-GetSafeAreaSize().width / 2, -GetScreenSize().height / 2});
    OnButton("queren", [] { OpenWindow(gAirCommandData.isPass ? WindowId::AirCommandMax : WindowId::AirCommand); });
    RedrawOn({EVENT_TYPE::e_event_type_air_command_update, EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void OnOpen() override {
    constexpr int64_t airfieldArea = 29;
    Play("", "idle");
    Show("", host::DataWorldMap::areaIsUnlock(airfieldArea));
  }

  void UpdateUI() override {
    const int64_t chapterId = gAirCommandData.chapterId;
    std::optional<AirPart> next;
    bool hasReward = false;
    // Goes through all five parts even once the next is found, because a reward may wait at any of
    // them. A chapter without rows skips the loop.
    for (int64_t number = 1; number <= airPartsInChapter && HasAirChapter(chapterId); ++number) {
      const AirPart part = GetAirPart(number);
      hasReward |= part.task.state == AirPartState::Claimable;
      if (!next && !part.IsBuilt()) next = part;
    }
    // With all parts of chapter 3 built, the preview turns to part 1 of chapter 4. If there is no
    // chapter 4, `next` stays empty and the button takes its \"max\" look.
    const bool isOfNextChapter = !next && HasAirChapter(chapterId) && HasAirChapter(chapterId + 1);
    if (isOfNextChapter) next = GetAirPart(1, chapterId + 1);

    const View button = At("airport");
    button.Skin("", next ? "ordinary" : "max");
    button.Show("reddot", hasReward || (next && next->IsAffordable()));
    if (!next) return button.Text("desc_label", tr("loc_unavailable"));
    button.Text("desc_label", tr(next->IsFuel() ? "loc_air_command_oil_preview" : "loc_air_command_fix_preview"));
    DrawAirReward(button.At("prop_anim"), *next, isOfNextChapter ? &EntityData::icon : &EntityData::model_icon);
  }
};

}  // namespace

REGISTER_WINDOW(AirCommandEntrance, WindowAirCommandEntrance);

}  // namespace game
