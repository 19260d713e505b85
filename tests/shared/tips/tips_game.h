#pragma once
#include "host/small/screen/display.h"
#include "tests/support/screens.h"

namespace game {

/// The game with an icon for tips to stand beside. The screen is 720 by 360, and a line of text is 12 high.
struct TipsGame : Game {
  using Pair = std::pair<double, double>;
  static constexpr WindowId first = WindowId::FloatingLayer, second = WindowId::SecondFloatingLayer,
                            third = WindowId::ThirdFloatingLayer;

  /// Moves the icon to this point of the screen.
  View IconAt(double x, double y) const {
    icon->setPosition(x, y);
    return View(*icon);
  }
  View Icon() const { return IconAt(500, 200); }

  /// The root of the tip in a layer.
  static View TipIn(WindowId layer = first) {
    return View(dynamic_cast<host::NEAnimNode&>(*Seen(layer).Node().getChildren().at(0)));
  }
  static Seen Shown(WindowId layer = first) { return Seen(TipIn(layer)); }
  static Pair PointOf(WindowId layer = first) { return ToPair(TipIn(layer).OnScreen()); }
  static Pair ToPair(Offset point) { return {point.x, point.y}; }
  static Pair ToPair(Size size) { return {size.width, size.height}; }

  /// Whether a touch on that node of the unfolded tip leaves it open.
  static bool SurvivesTouchOn(std::string_view path) {
    Wait(1s);
    const Offset point = TipIn().OnScreen(path, {1, 1});
    host::small::TouchScreen({point.x, point.y});
    return IsWindowShow(first);
  }
  static void CloseTips() { PushEvent(EVENT_TYPE::e_event_type_close_floating_window); }

  const std::shared_ptr<host::NEAnimNode> icon = host::NEAnimNode::createNodeFromFile("icon.ani");
};

}  // namespace game

template <> struct doctest::StringMaker<game::TipsGame::Pair> {
  static String convert(const game::TipsGame::Pair& pair) {
    return fmt::format("({}, {})", pair.first, pair.second).c_str();
  }
};
