/*
 * Fetches a player's data after a login through a queue of requests that run one after the other.
 * OnGameLoading picks the tasks this player needs out of a fixed table and hands the queue to
 * RunNextTask, which starts one task and has itself called again when that task's requests are
 * over. The queue lives in gLoading alone, while the callbacks hold weak references, so storing a
 * new queue silences the old one. When no task is left, loadingQueueFinished is queued.
 */
#include "game_loading.h"
#include "core/events.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/scenes.h"
#include "game_tables.h"
#include "host/data_player.h"
#include "host/platform.h"
#include "protocol/module_11_player.h"
#include "protocol/module_33_bag.h"
#include "protocol/module_34_hero.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_notice.h"
#include "records/alliance/data_corps_rally.h"
#include "records/army/data_air_command.h"
#include "records/army/data_embattle.h"
#include "records/battle/data_battle.h"
#include "records/equipment/data_equip.h"
#include "records/events/data_activity_welfare.h"
#include "records/events/data_offers.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/modes/data_expedition.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_item.h"
#include "records/player/data_prompt.h"
#include "records/social/data_chat.h"
#include "records/social/data_mail.h"
#include "records/tasks/data_task.h"
#include "records/worldmap/data_slg_server.h"

namespace game {
namespace {

// The requests that only the queue sends

void ReportPackage() { SendRequest(Protocol1170{.bundle_id = host::ClientVersion::getPackageName()}); }

// One reply fills two records: the player's and the alliance's items go to the one, the heroes'
// equipment to the other.
void RequestBag() {
  SendRequest(Protocol3300{}, [](const Protocol3300Reply& reply) {
    UpdatePlayerItems(reply.items, reply.corpsItems);
    UpdatePlayerEquips(reply.heroEquips);
  });
}

void RequestHeroes() { SendRequest(Protocol3400{}, UpdateHeroesData); }

// Whether there is such an event is known only when their turn comes: an earlier task brings the events.

void RequestFirstPurchase() {
  // When no event is configured nothing is sent, and the task is over without a request of its
  // own.
  if (const ct_activity* cfg = GetFirstPayCfg(/*isForced=*/true)) RequestActivityById(cfg->activity_id);
}

bool Always() { return true; }
// The function is a template argument, so each instance is a plain function without state and fits
// the pointer isNeeded. A lambda that captured the number would not convert to it.
template <int64_t function> bool IsOpen() { return IsFuncOpen(function); }

bool IsInAllianceWar() { return IsHasCorps() && IsCorpsWarEnabled(); }

/// It is over when all the requests are that `start` and their continuations have sent.
struct LoadingTask {
  const char* name;
  // A change that comes while the queue runs, such as joining an alliance, therefore adds no task
  // to it.
  bool (*isNeeded)();  // asked once, when the queue is built
  void (*start)();
  // If false, the next task starts at once, without waiting for the replies to this one.
  bool isAwaited = true;
};

// The order here is the order of running, and some rows rely on it: the first purchase must stay
// below the events. What a lambda reads, such as gCorpsData.corpsId, is read when the task starts
// and not when the queue is built.
constexpr LoadingTask loadingTasks[] = {
    {"the package's id", host::ClientVersion::getIsOverSeas, ReportPackage},
    {"the bag", Always, RequestBag},
    {"the heroes", Always, RequestHeroes},
    {"the heroes' symbiosis", IsOpen<FUNC_UNLOCK_TYPE::heroBalance>, [] { RequestHeroSymbiosisInfo(); }},
    {"the hero handbook", Always, [] { RequestHeroCollection(); }},
    {"the equipment workshop", Always, RequestEquipInfoOfLogin},
    {"the recruitment", Always, [] { RequestRecruitInfo(); }},
    {"the tasks", Always, [] { RequestTaskData(); }},
    {"the cosmetics", Always, RequestCosmeticsOfLogin},
    {"the alliance", IsHasCorps, [] { RequestCorpsInfo(gCorpsData.corpsId); }},
    {"the alliance's donations", IsHasCorps, [] { RequestCorpsDonateInfo(); }},
    {"the alliance's notices", IsHasCorps, [] { RequestCorpsNoticeList(/*markRead=*/false); }},
    {"the alliance's rallies", IsHasCorps, [] { RequestRallyList(); }},
    {"the air command", Always, [] { RequestAirCommandInfo(); }},
    {"the blocked players", Always, [] { RequestShieldList(/*withPlayers=*/false); }},
    {"the world's chat", Always, [] { RequestChatData({CHAT_TYPE::world}); }},
    {"the alliance's chat", IsHasCorps, [] { RequestChatData({CHAT_TYPE::alliance}); }},
    {"the private chats", Always, [] { RequestPrivateChatList(); }},
    {"the mail", Always, [] { RequestAllMailData(); }},
    {"the events", Always, RequestActivitiesOfLogin},
    {"the month card", Always, RequestMonthCard},
    {"the warlord island", IsOpen<FUNC_UNLOCK_TYPE::warlordEasy>, [] { RequestWarlordData(); }},
    {"the condition gifts", Always, [] { RequestConditionGiftData(); }},
    {"the first purchase", Always, RequestFirstPurchase},
    {"the arena's formations", IsOpen<FUNC_UNLOCK_TYPE::heroArena>, [] { RequestArenaList(); }},
    {"the expedition", IsOpen<FUNC_UNLOCK_TYPE::expedition>, [] { RequestExpeditionData(); }},
    {"the rating prompt", Always, [] { RequestPlayerComment(CommentReport::Loading); }, /*isAwaited=*/false},
    {"the alliance war", IsInAllianceWar, [] { RequestCorpsBattleData(); }},
    {"the reward for registering", IsOpen<FUNC_UNLOCK_TYPE::appointment>, [] { RequestAppointmentState(); }},
};

struct LoadingQueue {
  // The player for whom the queue was built. RunNextTask compares it with the present one before
  // each step.
  std::optional<int64_t> playerId;
  // Points into loadingTasks, which lives as long as the program, so a task outlasts the queue
  // that named it.
  std::vector<const LoadingTask*> tasks;
  size_t cursor = 0;  // the task to run next
};

/// The queue's only owner: a task whose queue was replaced meanwhile starts no other.
struct Loading {
  std::shared_ptr<LoadingQueue> queue;
};
Loading& gLoading = NewRecord<Loading>();

/// Then this is no login: the connection was lost, and the player goes on where he is.
bool IsInGame() {
  using enum host::SCENE_TYPE;
  // Without a current scene this is false, so OnGameLoading takes it for a login and resets the
  // records.
  return host::SceneManager::GetCurScene() && !IsInScene(SCENE_LOGIN) && !IsInScene(SCENE_LOADING);
}

std::string LogNameOf(const LoadingTask& task) { return fmt::format("loading {}", task.name); }

// Keeps the table's order. Each test is guarded by itself, so one that raises leaves out its own
// task and no other.
std::vector<const LoadingTask*> ChooseTasks() {
  std::vector<const LoadingTask*> tasks;
  for (const LoadingTask& task : loadingTasks) {
    RunGuarded(LogNameOf(task), [&] {
      if (task.isNeeded()) tasks.push_back(&task);
    });
  }
  return tasks;
}

void RunNextTask(const std::weak_ptr<LoadingQueue>& running) {
  // The lock keeps the queue alive during this call only. A callback that comes after gLoading has
  // received another queue finds nothing here and ends.
  const std::shared_ptr<LoadingQueue> queue = running.lock();
  // Another player's login begins before his own queue does.
  if (!queue || queue->playerId != host::DataPlayer::GetPlayerID()) return;
  // A queue without tasks comes here on its first call, so the event follows in that case too.
  if (queue->cursor == queue->tasks.size()) return QueueEvent(loadingQueueFinished);

  // The cursor moves on before the task starts, so a task that raises is not run twice. With three
  // tasks it goes from 0 to 3, and the call that finds 3 reports the end.
  const LoadingTask& task = *queue->tasks[queue->cursor++];
  // The continuation captures the weak reference; a shared one would keep a replaced queue
  // running.
  if (task.isAwaited) return AfterRequestsOf(LogNameOf(task), task.start, [running] { RunNextTask(running); });
  RunGuarded(LogNameOf(task), task.start);
  RunNextTask(running);
}

}  // namespace

void OnGameLoading() {
  logger::debug("game loading");
  // After a lost connection the records stay, since the player's screens go on showing them; the
  // tasks then bring them up to date.
  if (!IsInGame()) ResetLoginRecords();
  BuildTableIndexes();
  // The assignment frees the former queue, which stops its pending callbacks. The tasks are chosen
  // before that, while the right side is evaluated.
  gLoading.queue =
      std::make_shared<LoadingQueue>(LoadingQueue{.playerId = host::DataPlayer::GetPlayerID(), .tasks = ChooseTasks()});
  // Stands outside the queue, which does not wait for it. The guard lets the queue start even if
  // this raises.
  RunGuarded("entering the shared world map", [] { RequestIntoSLGMap(); });
  RunNextTask(gLoading.queue);
}

void EndLostConnection() {
  if (gLoading.queue) gLoading.queue->cursor = 0;  // one that still runs begins anew, with the new data
  GiveUpRequests();
}

}  // namespace game
