/*
 * Wraps the host's scene manager, queues the steps of the loading scene and tells where the player
 * is. A queued step raises a count when it begins; its deadline and IsFetchingPlayerData compare
 * with that count to learn whether the same step is still the latest. When a queued fetch misses
 * its deadline, the event it was queued with is pushed in place of the answer.
 */
#include "core/scenes.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "host/game_script_handler.h"
#include "host/platform.h"
#include "host/sound.h"
#include "host/windows.h"

namespace game {

using host::SCENE_TYPE;

namespace {

struct Loading {
  int64_t stepsBegun = 0;
  // No count equals -1, so before the first fetch of player data no step is taken for it.
  int64_t playerDataStep = -1;  // which of them fetches the player data
  milliseconds playerDataDue{};
};
/// It outlasts a login, as the deadlines that compare with it do.
Loading& gLoading = NewRecord<Loading>(Owner::Device);

void WatchCurrentStep(const StepDeadline& deadline) {
  // The count is copied now and compared when the time is up. If step 3 set this watch and step 4
  // has begun since, 3 and 4 differ and onMissed is not called.
  const auto check = [watched = gLoading.stepsBegun, onMissed = deadline.onMissed] {
    if (gLoading.stepsBegun == watched && IsInScene(SCENE_TYPE::SCENE_LOADING)) onMissed();
  };
  host::platform::delay(static_cast<double>(deadline.timeLimit.count()),
                        Guarded("the deadline of a loading step", check));
}

void QueueFetch(int64_t step, const char* label, EventId doneAt, Action fetch) {
  // Copies only the pointer to the label, which must therefore outlive the timer; the callers pass
  // literals.
  const auto skip = [=] {
    logger::warn("the loading step \"{}\" got no answer", label);
    PushEvent(doneAt);
  };
  QueueLoadingStep(step, label, doneAt, std::move(fetch), StepDeadline{requestTimeout, skip});
}

}  // namespace

void ReplaceSceneWith(SCENE_TYPE scene, const host::Event& onArrival) {
  // Throws EndOfStep when the reply is too late, so the rest of the caller's step is dropped along
  // with the change of scene.
  EndIfTooLate("change the scene");
  host::SceneManager::ReplaceScene(scene, onArrival);
}

bool IsInScene(SCENE_TYPE scene) {
  const host::Scene* current = host::SceneManager::GetCurScene();
  // Between scenes there may be no current one, and then the answer is false for whatever scene is
  // asked about.
  return current && current->GetSceneType() == scene;
}

std::shared_ptr<host::SceneGame> GetSceneGame() {
  const host::Scene* current = host::SceneManager::GetCurScene();
  return current ? current->GetGame() : nullptr;
}

void QueueLoadingStep(int64_t step, std::string label, std::optional<EventId> doneAt, Action start,
                      std::optional<StepDeadline> deadline) {
  if (IsReplyTooLate()) return;  // the switch will not be asked for, and the next one must not run it
  const auto begin = [start = std::move(start), deadline = std::move(deadline)] {
    // Counted before anything else: the watch copies this number, and start() may store it, as the
    // fetch of the player data does.
    ++gLoading.stepsBegun;
    if (deadline) WatchCurrentStep(*deadline);
    start();
  };
  host::SceneManager::PushLoadingCommand(step, std::move(label),
                                         doneAt ? doneAt->number : host::SceneManager::noWaitEvent,
                                         Guarded("a loading step", begin));
}

void QueuePlayerDataFetch() {
  QueueFetch(10, "Fetching Player Data", host::EVENT_TYPE::e_event_fetch_player_data_done, [] {
    // This step has been counted already, so the stored number is its own. It stops matching as
    // soon as the next step begins.
    gLoading.playerDataStep = gLoading.stepsBegun;
    gLoading.playerDataDue = timeutils::ServerTime() + requestTimeout;
    host::GameNetRequest::requestAllPlayerData();
  });
}

bool IsFetchingPlayerData() {
  // The time counts because a later login shows the loading scene, too, and may run no step of ours there.
  return gLoading.playerDataStep == gLoading.stepsBegun && timeutils::ServerTime() < gLoading.playerDataDue &&
         IsInScene(SCENE_TYPE::SCENE_LOADING);
}

void QueueWorldMapFetch() {
  QueueFetch(15, "Fetching Worldmap Data", host::EVENT_TYPE::e_event_fetch_worldmap_done,
             host::GameNetRequest::DoSyncWorldMapData);
}

void PlayCityBgMusic() {
  using namespace host::ENUM_SOUND_INDEX;
  constexpr int64_t byNation[] = {MUSIC_CITY_HOME_USA, MUSIC_CITY_HOME_DEU, MUSIC_CITY_HOME_ENG,
                                  MUSIC_CITY_HOME_JAP, MUSIC_CITY_HOME_SOV, MUSIC_CITY_HOME_CHN};
  // Nations count from 1, the array from 0: nation 2 takes the second entry, while 0 or 7 falls
  // back to the first one's music.
  const int64_t nation = host::DataPlayer::GetNationType();
  host::SoundManager::PlaySoundEffect(nation >= 1 && nation <= std::ssize(byNation) ? byNation[nation - 1]
                                                                                    : MUSIC_CITY_HOME_USA);
}

bool GetCurSceneIsCanShowTips() {
  return IsInScene(SCENE_TYPE::SCENE_MAIN_CITY) || IsInScene(SCENE_TYPE::SCENE_WORLD_MAP);
}

std::vector<WindowId> GetCoveringWindows() {
  constexpr WindowId hostsOwnOverlay{96};
  std::vector<WindowId> covering;
  // Goes through the host's list in its own order and skips four windows by id, then those that
  // are hidden or for which IsDefaultShow holds.
  for (const auto& [number, window] : host::WindowManager::GetCurrentWindowManager().m_WindowList) {
    const auto id = static_cast<WindowId>(number);
    if (id == WindowId::HorseRaceLamp || id == WindowId::BattleHeroArmy || id == WindowId::SLGFailMask ||
        id == hostsOwnOverlay)
      continue;
    if (!window->IsDefaultShow() && window->isVisible()) covering.push_back(id);
  }
  return covering;
}

PlayerPlace GetPlayerPlace() {
  using enum WindowId;
  const host::Scene* scene = host::SceneManager::GetCurScene();
  PlayerPlace place{.scene = scene ? std::optional(scene->GetSceneType()) : std::nullopt,
                    .windows = GetCoveringWindows()};
  // The network code compares the place where a request was sent with the place at its reply. If
  // one of these three had opened in between, the reply to a request already given up could count
  // as too late though the player had not moved.
  std::erase_if(place.windows, [](WindowId window) {  // these come and go by themselves
    return window == SwitchSceneCloud || window == UpdatePlayerFight || window == CorpsCardClear;
  });
  return place;
}

}  // namespace game
