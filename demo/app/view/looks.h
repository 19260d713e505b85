/// A layout file knows which of its nodes a skin or an animation shows. The small host has no such files, so without
/// the areas' looks.csv the demo and the tests would see, and could press, what another tab or an earlier opening has
/// left in a window.
#pragma once
#include <string_view>
#include "host/anim_node.h"

namespace demo {

/// False for a node that the skin and the animation of its parent, and the skin of its whole layout, leave out.
bool IsInLookOfParent(const host::engine::Node& node);
/// The same for a button that the node answers.
bool IsButtonInLook(const host::NEAnimNode& node, std::string_view type);
/// Neither that nor hidden. The nodes above it are not asked.
inline bool IsInSight(const host::engine::Node& node) { return node.isVisible() && IsInLookOfParent(node); }

/// Tells the small host where nodes stand and how large they are, from the areas' places.csv. Without that they all lie
/// on top of each other, and nothing could be dragged from one to another.
void ProvidePlaces();
/// The same for the cues inside animations, from their cues.csv.
void ProvideCues();

}  // namespace demo
