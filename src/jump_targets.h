/// The last step of a link (core/jump_func.h): what it opens, once the player is in the right scene.
#pragma once

namespace game {

struct ct_jump;

/// Raises an error when `ui_para` lacks a number that the target needs.
void JumpToView(const ct_jump& link);

}  // namespace game
