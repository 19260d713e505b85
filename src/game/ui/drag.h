/// A finger that moves: over a screen (Screen::OnDrag), out of a list, or on the knob of a slider.
#pragma once
#include "ui/lists/list.h"

namespace game {

/// Points of the screen. View::Contains and View::FromScreen relate them to a node.
struct Drag {
  Offset start, position;

  Offset Distance() const { return {position.x - start.x, position.y - start.y}; }
  /// More than this from its start along either axis: no tap any more.
  bool IsBeyond(double distance) const;
};

/// Any of them may be left out.
struct DragHandlers {
  std::function<void(const Drag&)> onBegin{}, onMove{}, onEnd{};
};

/// Lets the player pull things out through the top edge of the List that stands at the path. Such a drag starts where
/// the finger leaves the list; what it holds is known from the Press of a row's button.
void OnDragOut(Screen& screen, std::string_view path, const DragHandlers& handlers);

/// A slider, whose knob runs from x = 0 to the length of its track.
struct KnobLayout {
  const char* button;
  const char* knob;  // the node that moves, with the button inside it
  const char* fill;  // the bar up to the knob
  double track;
};

/// `choose` is told the share of the track, from 0 to 1, to which the finger has pulled the knob. The knob is only
/// moved by ShowKnob, from where the finger pulls it on: keep the share itself, or a slow finger never gets to the next
/// step.
void OnKnobDrag(const Row& panel, const KnobLayout& layout, std::function<void(double share)> choose);
/// Above 1 the bar is full and the knob stands beyond its track.
void ShowKnob(const View& panel, const KnobLayout& layout, double share);

}  // namespace game
