/// What the scene does with a touch that nothing above it has taken.
#pragma once
#include "host/types.h"

namespace host::small {

/// False while no scene is shown that takes any.
bool BeginSceneTouch(Point start);
/// Once the finger has left its place. False when that has moved nothing.
bool DragScene(Point from, Point to);
bool ZoomScene(double factor);
void EndSceneTouch(bool isTap);
/// The rest of a touch is not for the next scene.
void ForgetSceneTouch();

}  // namespace host::small
