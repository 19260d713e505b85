// The maze's requests and messages.
#include "core/among.h"
#include "core/events.h"
#include "core/network.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "host/sound.h"
#include "records/events/data_activity.h"
#include "records/modes/data_maze.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"
#include "tables/ct_maze_data.h"
#include "tables/ct_maze_map.h"

namespace game {
namespace {

// The ids of the two pushed messages that MazePushHandler acts on; it ignores others.
constexpr int64_t cellsChangedMessage = 24401, nextLayerMessage = 24402;

void AddOnce(std::vector<int64_t>& ids, int64_t id) {
  if (!IsAmong(id, ids)) ids.push_back(id);
}

void UpdateMazeMine(const std::optional<MazeMemberRecord>& member) {
  // A reply without the player's record leaves the known one in place.
  if (member) gDataMaze.ownMember = *member;
}

// Takes over a full fetch. Layer and map keep their values if the reply omits them, but cells,
// skins and found items are replaced, so nothing of an earlier layer lingers.
void UpdateMazeData(const Protocol4401Reply& reply) {
  gDataMaze.levelId = reply.id.value_or(gDataMaze.levelId);
  gDataMaze.mapId = reply.mapId.value_or(gDataMaze.mapId);
  gDataMaze.cells.clear();
  for (const auto& [cellId, cell] : reply.cells) gDataMaze.cells[cellId] = cell;
  gDataMaze.cellSkins.clear();
  for (const auto& [cellId, skin] : reply.cellSkins) gDataMaze.cellSkins[cellId] = skin;
  // Changes gathered so far belong to the board that has just been replaced.
  gDataMaze.updateCells.clear();
  gDataMaze.foundItems = reply.itemId;
  UpdateMazeMine(reply.mineData);
  gDataMaze.passTime = reply.passTime;
  gDataMaze.settleTiming = *reply.settleTiming;
}

// Records one pushed change: a note in updateCells of what happened and by whom, then the new
// state of the cell. HP going from 80 to 50 gives a diffHp of 30; a cell reported for the first
// time gives 0.
void UpdateMazeCell(const MazeCellRecord& cell, const PlayerSummary& player) {
  const MazeCellRecord* before = FindOrNull(gDataMaze.cells, cell.dataId);
  const ct_maze_data* cfg = GetMazeCellCfg(cell.dataId);
  const bool isBoss = cfg && cfg->npc_id == MazeCellType::monster3;  // who is reported while he is covered, too
  // For monster3 an earlier record does not prove that it was uncovered. It counts as opened in
  // the report where `block` goes from true to false, other cells in their first report.
  const bool wasCovered = !before || (isBoss && before->block);
  gDataMaze.updateCells.push_back({.dataId = cell.dataId,
                                   .isOpen = wasCovered && !(isBoss && cell.block),
                                   .diffHp = before ? before->cellRemainHp - cell.cellRemainHp : 0,
                                   .player = player});
  // Must stay last: `before` points into this map, and the assignment would overwrite the old HP
  // that the note needs.
  gDataMaze.cells[cell.dataId] = cell;
}

/// 0 stands for all rewards. That marks the current layer's, too, which may still be out of reach; the next fetch
/// corrects the list.
void UpdateMazeTaskReward(int64_t layerId) {
  std::vector<int64_t>& claimed = gDataMaze.ownMember.rewardIds;
  if (layerId != 0) return AddOnce(claimed, layerId);
  for (const ct_maze_map& layer : Table<ct_maze_map>()) {
    if (layer.id <= gDataMaze.levelId) AddOnce(claimed, layer.id);
  }
}

// Shared by opening and operating a cell. The reply brings only the player's own record; the cells
// themselves change through UpdateMazeCell, when the server pushes them.
template <class Request> void SendCellAction(const Request& action, const Action& onDone) {
  SendOnceQuietly(action, [onDone](const typename Request::Reply& reply) {
    UpdateMazeMine(reply.mineData);
    PushEvent(EVENT_TYPE::e_event_type_maze_update_ui);
    if (onDone) onDone();
  });
}

}  // namespace

void RequestBuyMazeEnergy(RecoverTimeType energy, int64_t count, int64_t diamonds) {
  // The server's modes count one lower than the enum: a value of 2 is sent as 1.
  const int64_t mode = static_cast<int64_t>(energy) - 1;
  SendOnceQuietly(Protocol4407{.mode = mode, .count = count}, [diamonds](const Protocol4407Reply& reply) {
    UpdateMazeMine(reply.member);
    // The reply handler takes the price off the local balance itself, using the amount that the
    // caller passed in.
    ReducePlayerResource(ResourceType::Diamond, diamonds);
    PushEvent(EVENT_TYPE::e_event_type_maze_update_ui);
  });
}

void RequestMazeData(Action onDone) {
  SendRequest(Protocol4401{}, [onDone](const Protocol4401Reply& reply) {
    UpdateMazeData(reply);
    if (onDone) onDone();
  });
}

void RequestOpenCell(int64_t cellId, Action onDone) { SendCellAction(Protocol4402{.dataId = cellId}, onDone); }

void RequestOperateCell(int64_t cellId, int64_t costValue, Action onDone) {
  SendCellAction(Protocol4403{.dataId = cellId, .costValue = costValue}, onDone);
}

void RequestMazeLog(std::function<void(const Protocol4404Reply&)> onReply) {
  SendRequest(Protocol4404{}, std::move(onReply));
}

void RequestMazeRank(int64_t rankRange, Action onDone) {
  // The flag is set for the server's ranking only. Replies are kept by range, so fetching one does
  // not displace another.
  SendRequest(Protocol4406{.isZone = rankRange == RankRange::Server}, [=](const Protocol4406Reply& reply) {
    gDataMaze.rankData[rankRange] = reply;
    if (onDone) onDone();
  });
}

void RequestMazeGetReward(int64_t layerId, Action onDone) {
  SendOnce(Protocol4405{.id = layerId}, [layerId, onDone](const Protocol4405Reply& reply) {
    HandleRewardData(*reply.award);
    // Done before the event, so that listeners asking HasMazeReward no longer find this reward
    // waiting.
    UpdateMazeTaskReward(layerId);
    UpdateActivityRewardAndOpenView(reply.award, onDone);
    PushEvent(EVENT_TYPE::e_event_type_maze_update_ui);
  });
}

void MazePushHandler(const ServerMessage& message) {
  if (message.id == cellsChangedMessage) {
    const auto change = message.As<Message24401>();
    // The whole batch is stored before the single event, so listeners see cells and found items in
    // step.
    for (const MazeCellRecord& cell : change.cells) UpdateMazeCell(cell, *change.player);
    for (const int64_t cellType : change.itemId) AddOnce(gDataMaze.foundItems, cellType);
    PushEvent(EVENT_TYPE::e_event_type_maze_push_update);
  }
  // Only a sound and an event: layer, map and cells in the store stay as they are until the reply
  // to a RequestMazeData replaces them.
  if (message.id == nextLayerMessage) {
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_goto_next);
    PushEvent(EVENT_TYPE::e_event_type_maze_reset_ui);
  }
}

}  // namespace game
