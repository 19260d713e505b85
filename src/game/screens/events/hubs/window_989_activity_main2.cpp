#include "screens/events/hubs/window_989_activity_main2.h"
#include "shared/events/activity_hub.h"

namespace game {
namespace {

/// The hub of the festivals, each of which brings its own layout. The HUD and the city stay behind it.
class WindowActivityMain2 final : public HubWindow<ActivityMain2Params> {
 public:
  WindowActivityMain2()
      : HubWindow({.functionType = FUNC_UNLOCK_TYPE::activityMain2,
                   .container = "ui_activity_anim_festival.ani",
                   .ruleButton = "jifu",
                   .showsEventOfReply = true}) {
    ClosesOn(EVENT_TYPE::e_event_type_close_activity_main2);
  }

  void GoBack() override {
    CloseAfter([this] { BlankPageArea(); });
  }
};

}  // namespace
REGISTER_WINDOW(ActivityMain2, WindowActivityMain2);

}  // namespace game
