#include "ui/drag.h"
#include <cmath>
#include "core/guard.h"
#include "host/anim_node.h"
#include "host/scroll_slider.h"
#include "host/widgets.h"
#include "ui/lists/list_scroll.h"
#include "ui/window.h"

namespace game {
namespace {

/// The host's callback for one phase of a touch.
auto Passing(std::weak_ptr<Screen*> screen, std::function<void(const Drag&)> run) {
  return Guarded("a drag", [screen = std::move(screen), run = std::move(run)](const host::Touch& touch) {
    const Drag drag{{touch.startLocation.x, touch.startLocation.y}, {touch.location.x, touch.location.y}};
    if (run) Screen::RunIfOpen(screen, [&] { run(drag); });
  });
}

// Where the finger was when it last moved the knob is kept as the button's tag: a tip has no member for it, and sets
// its handlers anew at every drawing.
void RememberFinger(host::NEAnimNode& button) {
  button.setTag(static_cast<int64_t>(std::floor(button.touchLocation.x)));
}

}  // namespace

bool Drag::IsBeyond(double distance) const {
  return std::abs(Distance().x) > distance || std::abs(Distance().y) > distance;
}

void Screen::OnDrag(const DragHandlers& handlers) {
  constexpr int64_t aboveTheButtons = 1000;  // which would keep their touches from it
  if (dragLayer_) throw std::logic_error("two handlers of drags");
  Node().addChild(dragLayer_ = host::engine::Node::create(), aboveTheButtons);
  const auto listener = host::engine::TouchListener::create(*dragLayer_, /*swallow=*/false);
  listener->onBegan = [begin = Passing(Life(), handlers.onBegin)](const host::Touch& touch) {
    begin(touch);
    return true;
  };
  listener->onMoved = Passing(Life(), handlers.onMove);
  listener->onEnded = Passing(Life(), handlers.onEnd);
}

void OnDragOut(Screen& screen, std::string_view path, const DragHandlers& handlers) {
  const auto start = std::make_shared<host::Point>();
  const auto passing = [&](const auto& run, bool begins) {
    return [start, begins, pass = Passing(screen.Life(), run)](host::GUIScrollSlider&, host::Point location) {
      if (begins) *start = location;
      pass(host::Touch{*start, location});
    };
  };
  host::GUIScrollSlider& list = ListAt(screen.At(path));
  list.setDragOutEnabled(true);
  list.callbackSliderDragOutBegan = passing(handlers.onBegin, true);
  list.callbackSliderDragOutMoved = passing(handlers.onMove, false);
  list.callbackSliderDragOutEnded = passing(handlers.onEnd, false);
}

void OnKnobDrag(const Row& panel, const KnobLayout& layout, std::function<void(double)> choose) {
  panel.OnButton(layout.button, Gesture::Press, [](const Button& button) { RememberFinger(button.view.Node()); });
  panel.OnButton(
      layout.button, Gesture::Drag,
      [knob = panel.View::At(layout.knob), track = layout.track, choose = std::move(choose)](const Button& pulled) {
        host::NEAnimNode& button = pulled.view.Node();
        const double x = knob.PositionOf().x + button.touchLocation.x - static_cast<double>(button.getTag());
        // A finger that has run past an end has to come back to it before the knob follows again.
        if (x >= 0 && x <= track) RememberFinger(button);
        choose(std::clamp(x / track, 0.0, 1.0));
      });
}

void ShowKnob(const View& panel, const KnobLayout& layout, double share) {
  panel.Place(layout.knob, {share * layout.track, panel.PositionOf(layout.knob).y});
  panel.Width(layout.fill, std::min(share, 1.0) * layout.track);
}

}  // namespace game
