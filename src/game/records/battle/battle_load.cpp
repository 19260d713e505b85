/*
 * Leads the player through the loading scene into a battle, a replay or a base, and back out when
 * that fails. Begin grants one load at a time; its caller queues the downloads and other steps on
 * it and finishes with SwitchTo. The steps go through Run, which skips them once `isOver_` is set
 * and turns a raised error into Fail. Either Fail or the last step sets `isOver_`, and from then
 * on Begin grants a new load.
 */
#include "records/battle/battle_load.h"
#include <utility>
#include "core/downloads.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/toast.h"
#include "host/data_library.h"
#include "host/resource_manager.h"

namespace game {
namespace {

using host::SCENE_TYPE;
namespace ResourceManager = host::ResourceManager;

constexpr std::string_view battleFolder = "replays/";
constexpr EventId downloadDone = host::EVENT_TYPE::e_event_resouce_download_success;
/// For a step that the server ends. A download may take as long as it needs: the host reports its failure.
constexpr seconds longestWait = 2min;

// Only a weak pointer, so that the record does not keep a load alive: when the queued steps are
// dropped, the load goes with them and no longer blocks Begin.
struct CurrentLoad {
  std::weak_ptr<BattleLoad> load;
};
CurrentLoad& gCurrentLoad = NewRecord<CurrentLoad>();

/// The maps are drawn from their records. Other scenes would need what they were entered with.
SCENE_TYPE GetSceneToReturnTo() {
  switch (const SCENE_TYPE last = host::LoadingScene::GetLastSceneID()) {
    case SCENE_TYPE::SCENE_WORLD_MAP:
    case SCENE_TYPE::SCENE_SLG_UNION:
    case SCENE_TYPE::SCENE_CORPS_BATTLE:
    case SCENE_TYPE::SCENE_CORPS_CARD:
    case SCENE_TYPE::SCENE_CORPS_BATTLE4: return last;
    default: return SCENE_TYPE::SCENE_MAIN_CITY;
  }
}

}  // namespace

std::shared_ptr<BattleLoad> BattleLoad::Begin() {
  EndIfTooLate("load a battle");
  const auto running = gCurrentLoad.load.lock();
  if (running && !running->isOver_) {
    logger::warn("no battle is loaded: another one is on its way");
    return nullptr;
  }
  auto load = std::make_shared<BattleLoad>();
  gCurrentLoad.load = load;
  return load;
}

void BattleLoad::QueueDownload(int64_t step, std::string label, Step offer) {
  const auto download = [offer = std::move(offer)](BattleLoad& load) {
    ResourceManager::cleanDownloadQueue();
    // The flag is shared by all download steps, so it is cleared before `offer` sets it for this
    // one.
    load.needsDownload_ = false;
    offer(load);
    // When nothing has to be fetched, no download would send the event that this step waits for,
    // so it is sent here.
    if (!load.needsDownload_) return PushEvent(downloadDone);
    ResourceManager::downloadResourceFiles(Guarded("a failed download", load.FailLater("a download has failed")));
  };
  QueueLoadingStep(step, std::move(label), downloadDone, ThenRun(download));
}

void BattleLoad::QueueLevelDownload(int64_t levelStep, int64_t miscStep, std::function<std::string()> levelName) {
  // Shared by both steps: the first writes the name and the second reads it, so the level step has
  // to run before the other.
  const auto name = std::make_shared<std::string>();
  QueueDownload(levelStep, "Check Level Version", [name, levelName = std::move(levelName)](BattleLoad& load) {
    *name = levelName();
    load.OfferAsset(*name + ".ld");
  });
  QueueDownload(miscStep, "Check Level Misc Files Version", [name](BattleLoad& load) {
    for (const std::string& file : host::DataLibrary::getMiscLevelFile(*name)) load.OfferAsset(file);
  });
}

void BattleLoad::QueueStep(int64_t step, std::string label, EventId doneAt, Step start) {
  // The reason is formatted from `label` here because the next line moves the label away.
  const StepDeadline deadline{longestWait, FailLater(fmt::format("\"{}\" takes too long", label))};
  QueueLoadingStep(step, std::move(label), doneAt, ThenRun(std::move(start)), deadline);
}

void BattleLoad::SwitchTo(SCENE_TYPE scene, std::string label, Action fillScene) {
  QueueLoadingStep(25, std::move(label), {}, [self = shared_from_this(), fillScene = std::move(fillScene)] {
    // If filling the scene raises an error, Run calls Fail while `isOver_` is still false, so the
    // player is sent back. Setting the flag first would skip the filling altogether.
    self->Run([&](BattleLoad&) { fillScene(); });
    self->isOver_ = true;
  });
  ReplaceScene(scene);
}

std::string BattleLoad::OfferFile(const std::string& address, std::string_view md5) {
  const std::optional<std::string> path = GetCachedFilePath(battleFolder, address);
  if (!path) logger::error("the address \"{}\" names no file", address);
  // `|=` keeps the need of an earlier file when a later one is already there, and still asks the
  // host about each.
  needsDownload_ |= ResourceManager::updateUrlCachedFile(address, md5, ResourceManager::getDownloadPath(battleFolder));
  return *path;
}

void BattleLoad::OfferAsset(std::string_view file) { needsDownload_ |= ResourceManager::updateOptionalAsset(file); }

void BattleLoad::Fail(std::string_view reason) {
  // A failed download and a deadline may both report; only the first one acts, and none does after
  // the load has ended.
  if (std::exchange(isOver_, true)) return;
  logger::warn("the battle cannot be loaded: {}", reason);
  host::SceneManager::ReplaceSceneNotLoading(GetSceneToReturnTo(), {.m_Event = onWayBack.number});
  ResourceManager::cleanDownloadQueue();
  Warn("loc_battle_load_failed");
}

Action BattleLoad::ThenRun(Step step) {
  // The strong pointer in each queued step is what keeps the load alive.
  return [self = shared_from_this(), step = std::move(step)] { self->Run(step); };
}

void BattleLoad::Run(const Step& step) {
  if (isOver_) return;
  if (!RunGuarded("a loading step of a battle", [&] { step(*this); })) Fail("a step has raised an error");
}

Action BattleLoad::FailLater(std::string reason) {
  // Whoever holds this callback may keep it longer than the load lasts. The weak pointer neither
  // prolongs the load nor lets a late call reach one that is gone.
  return [weak = weak_from_this(), reason = std::move(reason)] {
    if (const auto load = weak.lock()) load->Fail(reason);
  };
}

std::string GetContentAddress(std::string_view path) {
  return fmt::format("{}/{}", host::DataLibrary::getCDNServer(), path);
}

}  // namespace game
