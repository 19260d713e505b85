/*
 * Records sounds instead of playing them. Effects are appended to a list, while music is a single
 * current piece that the next one replaces.
 */
#include "host/small/sound.h"

namespace host::small {
Sounds& sounds = NewState<Sounds>();
}  // namespace host::small

namespace host {
namespace {
struct NamedEffects {
  std::map<std::string, small::Duration> silentUntil;
};
NamedEffects& named = small::NewState<NamedEffects>();
}  // namespace

bool small::Sounds::HasPlayed(int64_t effect) const { return std::ranges::find(effects, effect) != effects.end(); }

// An effect named "hit" with an interval of 0.5, played at 10.0, is dropped at 10.2 and recorded
// again from 10.5. A dropped one does not prolong the silence, and effects that are switched off
// do not start it.
void SoundManager::PlayEffect(int64_t sound, std::string_view name, double interval) {
  if (!small::sounds.areEffectsOn) return;
  if (!name.empty()) {
    small::Duration& silentUntil = named.silentUntil[std::string(name)];
    if (small::Elapsed() < silentUntil) return;
    silentUntil = small::Elapsed() + small::FromSeconds(interval);
  }
  small::sounds.effects.push_back(sound);
}

void SoundManager::PlaySoundEffect(int64_t sound, bool loop) {
  small::sounds.music = sound;
  small::sounds.isMusicLooping = loop;
}
// A piece that has been replaced meanwhile must not stop its successor.
void SoundManager::StopSoundEffect(int64_t sound) {
  if (small::sounds.music == sound) StopCurSound();
}
void SoundManager::StopCurSound() { PlaySoundEffect(0, false); }
void SoundManager::OpenSound(bool on) { small::sounds.isMusicOn = on; }
void SoundManager::OpenEffect(bool on) { small::sounds.areEffectsOn = on; }

}  // namespace host
