/*
 * Brings a battle from its running reports to the scene that follows it. A finish request is held
 * in gBattleEnd as unsettled and sent; then either its result is taken once, or a dialog lets the
 * player send it again or leave. QuitBattle picks the destination by the kind of battle, and
 * LeaveBattle drops the unsettled finish and outdated records before the switch. Replies and
 * timers can come late, so they first check that their finish and battle are still the present
 * ones.
 */
#include "records/battle/data_battle_finish.h"
#include <utility>
#include "core/guard.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/platform.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/alliance/data_corps_rally.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/config_battle_levels.h"
#include "records/player/data_login.h"
#include "records/player/data_prompt.h"

namespace game {
namespace {

using host::SCENE_TYPE;

/// Remembers the battle of the scene, so that what comes late does not act on the next one.
class ThisBattle {
 public:
  // Two weak pointers have the same owner when neither is ordered before the other. This needs no
  // lock and still works when the battle has been destroyed, and a new battle is not mistaken for
  // the old one even at the same address. Two empty pointers count as the same, too.
  bool IsStillThere() const {
    const auto current = Current();
    return !battle_.owner_before(current) && !current.owner_before(battle_);
  }

 private:
  static std::weak_ptr<host::ScriptGameBattle> Current() {
    const host::Scene* scene = host::SceneManager::GetCurScene();
    return scene ? scene->GetGameBattle() : nullptr;
  }
  // Taken when the object is made, so a ThisBattle has to be created while its battle is still the
  // current one.
  std::weak_ptr<host::ScriptGameBattle> battle_ = Current();
};

struct Finish {
  std::function<void(const detail::TakeFinishReply&)> send;
  ThisBattle battle = {};
  // Numbers the attempts, so that the check belonging to attempt 1 gives up once attempt 2 has
  // been sent.
  int64_t timesSent = 0;
  std::weak_ptr<const void> question = {};  // about its failure: the dialog holds it until it is given another
};

struct BattleEnd {
  std::shared_ptr<Finish> unsettled;  // until its result is taken or the player does without
  // Raised by LeaveBattle and lowered by GoToCityUnlessGone. While it is up, further calls to
  // leave do nothing.
  bool isLeaving = false;
};
BattleEnd& gBattleEnd = NewRecord<BattleEnd>();

// The finish

bool IsAwaited(const std::shared_ptr<Finish>& finish) {
  // Fails once the result is taken, the player is leaving, another finish has taken its place or
  // the scene holds another battle. Whatever acts later on a finish has to ask this first.
  return finish && finish == gBattleEnd.unsettled && finish->battle.IsStillThere();
}

void Send(const std::shared_ptr<Finish>& finish);

/// Leaving takes the confirming button, because a stray tap beside the dialog must not give up a victory.
void AskAboutFailure(const std::shared_ptr<Finish>& finish) {
  // Only the token's lifetime matters, not its value. The retry callback holds the one lasting
  // reference, so the weak pointer in the finish expires when the dialog lets go of its callbacks,
  // and Send can tell whether this question is still there.
  const auto question = std::make_shared<const bool>();
  finish->question = question;
  const auto retry = [finish, question] {
    if (IsAwaited(finish)) Send(finish);
  };
  OpenWindow(ConfirmDialogParams{.content = tr("loc_battle_finish_failed"),
                                 .onOK = [] { QuitBattle(gBattleData.battleData.kind); },
                                 .onCancel = retry,
                                 .buttons = {tr("loc_back"), tr("loc_battle_finish_retry")}});
}

/// The question is the only way out of the paused battle, and there is one dialog for all questions. So it waits while
/// another is asked, and comes back when it was replaced or closed without an answer.
void KeepAsking(const std::shared_ptr<Finish>& finish, int64_t failedAttempt) {
  constexpr double pauseSeconds = 0.5;
  // Each attempt has its own chain of checks, which ends here when the finish is settled,
  // abandoned or sent again. It also ends here at once after a success, because the follow-up in
  // Send runs then, too.
  if (!IsAwaited(finish) || finish->timesSent != failedAttempt) return;
  // The next look is scheduled before asking, so the chain goes on whether or not the dialog can
  // be opened now.
  host::platform::delay(pauseSeconds, Guarded("a failed finish", [=] { KeepAsking(finish, failedAttempt); }));
  if (!IsWindowShow(WindowId::ConfirmDialog)) AskAboutFailure(finish);
}

void Send(const std::shared_ptr<Finish>& finish) {
  const auto onReply = [finish](const std::function<bool()>& take) {
    if (!IsAwaited(finish)) return;
    RunAsAwaited([&] {
      // A reply without a result leaves the finish unsettled, and KeepAsking then puts the
      // question to the player.
      if (!take()) return;
      // From here on IsAwaited is false for this finish, so a second reply, for instance to an
      // attempt sent again, is not taken.
      gBattleEnd.unsettled = nullptr;
      // The window is shared by all questions. It is closed only while this finish's token lives,
      // so another feature's question stays open.
      if (!finish->question.expired()) CloseWindow(WindowId::ConfirmDialog);  // the reply was only late
    });
  };
  // Counted before sending, so that the follow-up carries the number of this very attempt.
  const int64_t attempt = ++finish->timesSent;
  AfterRequestsOf("the finish of a battle", [&] { finish->send(onReply); }, [=] { KeepAsking(finish, attempt); });
}

template <class Request> void AddOwnSideAndBuildings(Request& request, const BattleFinishRecord& record) {
  request.mineHeroes = record.mineHeroes;
  request.mineTroops = record.mineTroops;
  // The record must hold a mineElite, because it is dereferenced without a check.
  request.mineElite = *record.mineElite;  // an empty one is sent, too
  request.enemyBuildings = record.enemyBuildings;
}

// The type of the reply decides at compile time: one with a winAward comes from a battle against
// the computer, any other must have a propVector.
template <class Reply> BattleResult ToResult(const Reply& reply) {
  BattleResult result{LossesOf(reply), {}, {}, reply.reportId};
  if constexpr (requires { reply.winAward; })
    result.winAward = *reply.winAward;
  else
    result.propVector = reply.propVector;
  return result;
}

template <class Request> void SendOwnFinish(const Request& request, Action onDone) {
  SendBattleFinish(request, [onDone = std::move(onDone)](const typename Request::Reply& reply) {
    // Stored before onDone, which opens the window that reads it.
    gBattleData.battleResultData = ToResult(reply);
    if (onDone) onDone();
    return true;
  });
}

// The way back

void ReturnToCity(EventId onArrival) { ReplaceScene(SCENE_TYPE::SCENE_MAIN_CITY, onArrival); }

void ReturnToWorldMap() {
  constexpr int64_t guideStepAfterBattle = 2000;
  host::SceneManager::UnloadScene(SCENE_TYPE::SCENE_WORLD_MAP);
  QueueWorldMapFetch();
  if (host::DataPlayer::IsInGuideStatus()) host::DataCountRecord::saveGuideStepValue(guideStepAfterBattle);
  ReplaceScene(SCENE_TYPE::SCENE_WORLD_MAP);
}

void ReturnToCorpsWar() {
  // Where to go depends on whether the field is still open, so this is decided only in the reply.
  // The battle is remembered at the time of the request.
  RequestCorpsBattleData([battle = ThisBattle()] {
    if (!battle.IsStillThere()) return;  // so late that he has been taken to the city meanwhile
    if (gCorpsBattleData.IsFieldOpen()) return OpenCorpsBattleMap();
    ReturnToCity(EVENT_TYPE::e_event_type_show_corps_battle_main_window);
  });
}

void ReturnFromPvp(int64_t pvpType, const BattleExit& exit) {
  using namespace BattlePvpType;
  switch (pvpType) {
    case BeatSelf: return ReturnToCity(EVENT_TYPE::e_event_type_city_layout_window);
    case Arena:
      return ReplaceScene(SCENE_TYPE::SCENE_MAIN_CITY,
                          HeroArenaBattleBack{.isContinueChallenge = exit.isContinueChallenge});
    case CorpsWar: return ReturnToCorpsWar();
    case Ore: return ReturnToCity(EVENT_TYPE::e_event_type_ore_main_window);
    case Expedition_Hero:
    case Expedition_Soldier:
    case Expedition_Defend: return ReturnToCity(EVENT_TYPE::e_event_type_expedition_main_window);
    case CorpsCard: return OpenCorpsCardScene();
    case Corps4Battle: return EnterCorpBattle4Map();
    // Takes the city attacks of the season and every type without a case of its own.
    default: return ReturnToCity(EVENT_TYPE::e_event_type_show_season_window);
  }
}

void ReturnFromPve(int64_t pveType, const BattleExit& exit) {
  using namespace BattlePveType;
  if (IsWorldMapBattle(pveType)) return ReturnToWorldMap();
  if (pveType == GVE) return ReturnToCity(EVENT_TYPE::e_event_type_gve_rally_battle_end_open_rally_map);
  if (pveType == WarLord) return ReturnToCity(EVENT_TYPE::e_event_type_show_warlord_detail_window);
  // A boss or corps4Battle left during the preparation skips this block and ends in the plain city
  // below; after a fight it goes back to its own window or map. The kinds above return to the same
  // place either way.
  if (!exit.isUnfought) {
    if (pveType == BossBattle) return ReturnToCity(EVENT_TYPE::e_event_type_activity_boss_window);
    if (pveType == InstanceBoss) return ReturnToCity(EVENT_TYPE::e_event_type_instance_boss_window);
    if (pveType == corps4Battle) return EnterCorpBattle4Map();
  }
  QueueWorldMapFetch();
  ReturnToCity({});
}

/// What the window that opens on arrival shows. The switch does not wait for it.
void RefetchFeature(const BattleKind& kind, const BattleExit& exit) {
  // The mode is compared along with the type, because a type number means something only within
  // its mode.
  if (kind == BattleKind{BattleMode::PVP, BattlePvpType::Arena}) {
    RequestHeroArenaData();
    if (exit.isContinueChallenge) RequestHeroArenaRefreshRival();
  }
  // The rally must still exist, since its id is read from the stored map data.
  if (kind == BattleKind{BattleMode::PVE, BattlePveType::GVE} && CheckBattleRallyIsExist()) {
    const int64_t rallyId = gGVEData.rallyMapData.rallyId;
    RequestRallyDetailData(rallyId, [rallyId] { RequestRallyMapData(rallyId); });
  }
}

/// Looks in the next frame, when a switch that was asked for has begun.
void GoToCityUnlessGone(const ThisBattle& battle) {
  const auto check = [battle] {
    // Lowered whatever the outcome, or the next battle could not be left.
    gBattleEnd.isLeaving = false;
    if (IsInScene(SCENE_TYPE::SCENE_BATTLE) && battle.IsStillThere()) ReturnToCity({});
  };
  host::platform::delay(0, Guarded("the way back from a battle", check));
}

}  // namespace

void RequestBattleOperationSync(int64_t recordId, const BattleOperation& operation) {
  SendQuietly(Protocol1504{.recordId = recordId, .operation = {operation}});
}

void RequestSyncBattleStarToServer(int64_t battleStar) { SendQuietly(Protocol1503{.battleStar = battleStar}); }

void FreshBattleSyncToServer(const BattleFinishRecord& state) {
  Protocol1502 request{.battleScene = 1};
  AddOwnSideAndBuildings(request, state);
  SendQuietly(request);
}

void detail::AwaitBattleFinish(std::function<void(const TakeFinishReply&)> send) {
  // Refuses a second finish in the same battle. One left over from an earlier battle does not
  // block, because that battle is no longer there.
  if (IsAwaited(gBattleEnd.unsettled)) return;
  const auto finish = std::make_shared<Finish>(Finish{.send = std::move(send)});
  // Set before sending, because IsAwaited compares each reply's finish with this one.
  gBattleEnd.unsettled = finish;
  Send(finish);
}

void RequestPveBattleFinish(const BattleFinishRecord& record, Action onDone) {
  Protocol1501 request{.battleResult = record.battleResult,
                       .isAlerReport = true,
                       .battleStar = record.battleStar,
                       .damage = record.damage};
  AddOwnSideAndBuildings(request, record);
  SendOwnFinish(request, [onDone = std::move(onDone)] {
    // Set only once the result has been taken, not when the finish is sent.
    gPromptData.playerComment = true;
    if (onDone) onDone();
  });
}

void RequestPvpBattleFinish(const BattleFinishRecord& record, Action onDone) {
  Protocol1507 request{
      .battleResult = record.battleResult, .report = true, .battleStar = record.battleStar, .destroy = record.destroy};
  AddOwnSideAndBuildings(request, record);
  SendOwnFinish(request, std::move(onDone));
}

void RequestBeatSelfBattleFinish(int64_t battleStar, Action onDone) {
  SendOwnFinish(Protocol1515{.battleStar = battleStar}, std::move(onDone));
}

void LeaveBattle(const Action& goSomewhere) {
  if (std::exchange(gBattleEnd.isLeaving, true)) return;
  // Makes late replies and the repeated question do nothing from now on.
  gBattleEnd.unsettled = nullptr;
  // The attack has counted there, and that fetch brings neither. Whoever shows them asks for them anew.
  gBattleData.pvpSeasonInfo.reset();
  // Lets FetchSeasonForDot ask again, and makes the next season reply clear the marks of rewards
  // only seen.
  gConnectionData.isSeasonKnown = false;
  gBattleData.warLordData.reset();
  QueuePlayerDataFetch();
  // Requests made inside goSomewhere are waited for. Only then is it checked whether they led
  // anywhere.
  AfterRequestsOf("the way out of a battle", goSomewhere, [battle = ThisBattle()] { GoToCityUnlessGone(battle); });
}

void QuitBattle(const BattleKind& kind, const BattleExit& exit) {
  // LeaveBattle has the same guard, but without this one RefetchFeature would send its requests
  // again on a second call.
  if (gBattleEnd.isLeaving) return;
  const auto goBack = kind.battleMode == BattleMode::PVP ? ReturnFromPvp : ReturnFromPve;
  // Captures by reference, so LeaveBattle has to run the action before this function returns.
  LeaveBattle([&] { goBack(kind.battleType, exit); });
  RefetchFeature(kind, exit);
}

}  // namespace game
