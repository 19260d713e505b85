/// Sounds, by their ENUM_SOUND_INDEX. Mind the names: "Effect" is a sound effect, "Sound" and "SoundEffect" are music.
#pragma once
#include <cstdint>
#include <string_view>

namespace host::SoundManager {

/// Effects that are given the same name keep `interval` seconds apart: one that comes sooner is left out.
void PlayEffect(int64_t sound, std::string_view name = "", double interval = 0);
/// Starts a piece of music in place of the current one.
void PlaySoundEffect(int64_t sound, bool loop = true);
/// Stops that piece, if it is the current one.
void StopSoundEffect(int64_t sound);
void StopCurSound();

// The player's switches.
void OpenSound(bool on);
void OpenEffect(bool on);

}  // namespace host::SoundManager
