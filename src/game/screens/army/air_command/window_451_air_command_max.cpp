#include "core/text/localization.h"
#include "ui/window.h"

namespace game {
namespace {

/// Says that the last chapter of the air command is finished.
class WindowAirCommandMax final : public WindowBase {
 public:
  WindowAirCommandMax() : WindowBase("ui_maxed_airport.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("chixu_label", tr("loc_air_command_all_finished"));
    Text("desc_label", tr("loc_task_chapter_finished_2"));
  }

 private:
  void OnOpen() override { Play("", "Push"); }
};

}  // namespace

REGISTER_WINDOW(AirCommandMax, WindowAirCommandMax);

}  // namespace game
