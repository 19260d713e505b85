/// What a player does to nodes. Each is one turn, and none reaches a node that is hidden or stands below a hidden one.
#pragma once
#include "host/scroll_slider.h"
#include "host/widgets.h"

namespace host::small {

/// Taps the button of that type and id directly below the node, which grows there if need be. The nearest
/// callbackButton gets TouchDown, TouchUpInside and Click. False when there is none, or a node on the way is disabled.
bool PressButton(NEAnimNode& node, std::string_view type, int64_t id = 0);
/// One event of such a button, for a finger that stays on it or moves. The location is on the screen.
bool SendButtonEvent(NEAnimNode& node, std::string_view type, int64_t id, NEButtonEvent event, Point location = {});

/// Begins to edit, replaces the text by as much of this one as the box takes, and presses return.
bool TypeText(engine::EditBox& box, std::string_view text);
/// The two halves of that, for what happens while the keyboard is up.
bool StartTyping(engine::EditBox& box, std::string_view text);
bool PressReturn(engine::EditBox& box);

/// Drags the list towards its end, or back by a negative distance, and lets go. False when it may not scroll.
bool ScrollList(GUIScrollSlider& list, double distance);
/// The two halves of that, for what happens while the finger is down.
bool DragList(GUIScrollSlider& list, double distance);
void ReleaseList(GUIScrollSlider& list);

/// The film ends, or is interrupted with eventPaused. False when none was started.
bool FinishVideo(engine::VideoPlayer& player, int64_t code = engine::VideoPlayer::eventCompleted);

enum class TouchPhase { Began, Moved, Ended };
/// Offers a touch that begins to the listeners of the visible nodes at and below `roots` (the open windows, the topmost
/// first), from front to back. Its other phases go to those that took it. True when one that swallows has the touch.
bool DispatchTouchToListeners(TouchPhase phase, const Touch& touch, const std::vector<engine::Node*>& roots = {});

}  // namespace host::small
