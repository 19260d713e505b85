#include "host/sound.h"
#include <string>
#include "core/logger.h"

// The application's own sound, in place of the small host's.
namespace host::SoundManager {

void PlayEffect(int64_t sound, std::string_view, double) { Log("Effect " + std::to_string(sound)); }
void PlaySoundEffect(int64_t sound, bool) { Log("Music " + std::to_string(sound)); }
void StopSoundEffect(int64_t) {}
void StopCurSound() {}
void OpenSound(bool) {}
void OpenEffect(bool) {}

}  // namespace host::SoundManager
