/*
 * Announces a function that has opened and, on closing, tells the rest of the game about it.
 * OnOpen decides whether a spark is due, GoBack plays it before leaving, and Close does the actual
 * closing and sends the events.
 */
#include "screens/player/progress/window_907_function_unlock.h"
#include <utility>
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/event_classes.h"
#include "records/player/data_player.h"
#include "screens/player/progress/function_entry.h"
#include "tables/ct_function_unlock.h"
#include "ui/window.h"

namespace game {
namespace {

/// Announces a function that has opened: window 908 and, with another title, window 907.
class WindowFunctionUnlock2 : public Window<FunctionUnlockParams> {
 public:
  WindowFunctionUnlock2() : Window("popup_907.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
  }

  /// Where the function has a button on the screen, the popup first turns into the spark that flies there.
  void GoBack() override {
    // The flag is cleared as it is read, so the spark starts at most once per opening.
    if (!std::exchange(hasSpark_, false)) return Close();
    Show("unlock_eff", true);
    PlayThen("unlock_eff", "appear", [this] { Close(); });
  }

 private:
  const ct_function_unlock& Function() const { return Table<ct_function_unlock>().at(params.funcUnlock); }

  void OnOpen() override {
    // The spark needs a target to fly to and is left out on the world map.
    hasSpark_ = !Function().eff_target.empty() && !IsInScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
    Show("unlock_eff", false);
    Play("", "Push");
  }

  void UpdateUI() override { DrawFunctionEntry(*this, Function()); }

  void Close() {
    // The id is copied before the window closes, so what follows does not depend on the params. It
    // is stored before the events go out, so their listeners can already read it.
    const int64_t function = params.funcUnlock;
    WindowBase::GoBack();
    gPlayerData.funcUnlockEff = function;
    PushEvent(EVENT_TYPE::e_event_type_function_unlock_update);
    PushEvent(host::event_trigger_event_close_function_unlock_ui{.m_unlockFunctionId = function});
  }

  bool hasSpark_ = false;
};

// The base constructor has already loaded the layout and set the mask, so only the title is added.
class WindowFunctionUnlock final : public WindowFunctionUnlock2 {
 public:
  WindowFunctionUnlock() { Text("title_label", tr("loc_base_unlock")); }
};

}  // namespace
REGISTER_WINDOW(FunctionUnlock, WindowFunctionUnlock);
REGISTER_WINDOW(FunctionUnlock2, WindowFunctionUnlock2);

}  // namespace game
