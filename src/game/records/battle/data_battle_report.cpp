/*
 * Turns a battle id or a replay entry into a running replay scene, and sends the other requests
 * about past battles: the history, issue reports and messages. A replay is a chain of steps queued
 * on one BattleLoad: get the recording, read from it which battle file and level it needs, get
 * these, then switch the scene. The steps share one Replay object, and the later ones read fields
 * that the earlier ones filled, so their order matters.
 */
#include "records/battle/data_battle_report.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/toast.h"
#include "host/data_library.h"
#include "host/event_classes.h"
#include "host/files.h"
#include "records/battle/battle_load.h"
#include "records/battle/game_battle_modes.h"

namespace game {
namespace {

// Adds no slash of its own; whoever appends a path has to put one between.
std::string PrefixOrContentServer(std::string_view prefix) {
  return prefix.empty() ? host::DataLibrary::getCDNServer() : std::string(prefix);
}

/// What the steps of one replay hand on to each other.
struct Replay {
  std::string file;  // local paths, both
  std::string battleFile;
  BattleRecording recording;
};

}  // namespace

void RequestBattleReplayByID(int64_t battleId, Action onDone) {
  const auto play = [](const Protocol1514Reply& reply) {
    ReplayBattleRecord(reply.playbackUrlPrefix, *reply.replayData);
  };
  // The sending lambda captures by reference and is good only while this call runs. The closing
  // one holds its own copy of onDone, since it may run after the return.
  AfterRequestsOf(
      "the request for a replay", [&] { SendOnce(Protocol1514{.id = battleId}, play); },
      [onDone] {
        if (onDone) onDone();
      });
}

void ReplayBattleRecord(std::string_view playbackUrlPrefix, const ReplayEntry& entry) {
  const auto load = BattleLoad::Begin();
  // Without a load nothing is queued, and the replay is dropped silently.
  if (!load) return;
  // Shared, because the steps run after this function has returned; each lambda's copy keeps the
  // object alive until the last step is done.
  const auto replay = std::make_shared<Replay>();
  const std::string address = PrefixOrContentServer(playbackUrlPrefix) + "/" + entry.playbackPath;

  // Captures by value: the entry is a reference that may be gone when the step runs.
  load->QueueDownload(5, "Check Replay File Cache",
                      [=](BattleLoad& running) { replay->file = running.OfferFile(address, entry.playbackMd5); });
  load->QueueDownload(10, "Check Battle Config Cache", [replay](BattleLoad& running) {
    replay->recording = ReadBattleRecording(host::engine::Files::read(replay->file));
    const BattleRecording& recording = replay->recording;
    replay->battleFile = running.OfferFile(GetContentAddress(recording.battleBinPath), recording.battleBinMd5);
  });
  // The level's name is passed as a function, not a value, because it is still empty here and is
  // known only once the recording has been read.
  load->QueueLevelDownload(15, 20, [replay] { return replay->recording.levelName; });
  load->SwitchTo(host::SCENE_TYPE::SCENE_REPLAY, "Load Replay Data", [replay, battleId = entry.id] {
    const auto battle = CreateGameBattleReplay(replay->recording, battleId, replay->battleFile);
    host::LoadingScene::SetSaveParam(MakeEvent(host::event_create_battle_scene{.game_battle = battle}));
  });
}

void RequestPlayerBattleHistory(std::function<void(const Protocol1512Reply&)> onReply) {
  const auto history = std::make_shared<Protocol1512Reply>();
  AfterRequestsOf(
      "the request for the battle history",
      [&] { SendRequest(Protocol1512{}, [history](const Protocol1512Reply& reply) { *history = reply; }); },
      [history, onReply] {
        // Filled in here so that the receiver can hand the prefix on to ReplayBattleRecord, which
        // keeps a prefix that is not empty.
        history->playbackUrlPrefix = PrefixOrContentServer(history->playbackUrlPrefix);
        if (onReply) onReply(*history);
      });
}

void RequestSubmitBattleIssue(int64_t battleId, std::string_view reason, Action onDone) {
  SendRequest(Protocol1513{.id = battleId, .report_reason = std::string(reason)}, [battleId, onDone] {
    logger::info("an issue with battle {} was reported", battleId);
    if (onDone) onDone();
  });
}

void RequestBattleLeaveMessage(int64_t pvpType, int64_t reportId, std::string_view content, Action onDone) {
  SendOnceQuietly(Protocol1517{.pvpType = pvpType, .reportId = reportId, .content = std::string(content)},
                  std::move(onDone));
}

void RequestReadBattleLeaveMessage(int64_t pvpType, int64_t reportId) {
  SendQuietly(Protocol1518{.pvpType = pvpType, .reportId = reportId});
}

void RequestReportBattleLeaveMessage(int64_t pvpType, int64_t reportId) {
  SendQuietly(Protocol1519{.pvpType = pvpType, .reportId = reportId}, [] { Inform("loc_chat_report_succ_tips"); });
}

}  // namespace game
