/// What a list does when a finger drags it against one of its ends.
#pragma once

namespace host {

class GUIScrollSlider;

/// At first it follows the finger beyond the end, and springs back. Without bouncing it stops there.
void SetBounceEnabled(GUIScrollSlider& list, bool enabled);
bool IsBounceEnabled(const GUIScrollSlider& list);

}  // namespace host
