/*
 * Starts battles and city visits by queueing the steps of a BattleLoad: the level, the server's
 * grant for a battle against the computer, the battle file and the switch of scene. One shared
 * Launch carries what a step learns to the later ones, and gBattleData.battleData is set along the
 * way for the rest of the game. When BattleLoad::Begin gives no load, nothing is changed. Attacks
 * that need troops pass through SetTroopsThen first, which starts them only with a usable force.
 */
#include "records/battle/data_battle_launch.h"
#include "core/toast.h"
#include "host/codecs.h"
#include "host/data_building.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "host/event_classes.h"
#include "host/files.h"
#include "host/game_script_handler.h"
#include "records/army/data_elite_army.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/battle/battle_load.h"
#include "records/battle/config_battle_levels.h"
#include "records/battle/data_battle.h"
#include "records/battle/game_battle_modes.h"

namespace game {
namespace {

using host::SCENE_TYPE;

constexpr const char* battleFileLabel = "Check Battle Config Cache";
constexpr const char* battleDataLabel = "Load Battle Data";

/// What the steps of one launch hand on to each other.
struct Launch {
  BattleStart start;
  std::string battleFile = {};  // local path
  int64_t newGuideValue = 0;    // above 0: where the guide goes on
};

void ContinueGuideAt(int64_t value) {
  // The guide resumes at the beginning of this value: first sub-step, first dialog.
  host::DataPlayer::SetGuideValueForTrigger(value);
  host::DataPlayer::SetGuideSubStepValue(1);
  host::DataPlayer::SetGuideSubDialogValue(1);
}

void HandOverBattle(const Launch& launch) {
  if (launch.newGuideValue > 0) ContinueGuideAt(launch.newGuideValue);
  PushEvent(host::EVENT_TYPE::e_event_enemy_city_data_release);
  // The battle is built only now, when the launch holds both its configuration and its local file.
  // It is left with the loading scene before the event below reports that the data is there.
  host::LoadingScene::SetSaveParam(
      MakeEvent(host::event_create_battle_scene{.game_battle = CreateGameBattle(launch.start, launch.battleFile)}));
  PushEvent(host::event_fetch_enemy_data_done{.m_nMode = 1, .m_bFailed = false});
}

void QueueLevel(BattleLoad& load, std::string levelName) {
  load.QueueLevelDownload(5, 10, [levelName = std::move(levelName)] { return levelName; });
}

void SwitchToBattle(BattleLoad& load, const std::shared_ptr<Launch>& launch) {
  // Path and checksum are read when the step runs, not when it is queued. Against the computer,
  // battleJson is still empty at queueing and comes with the reply to the step before.
  load.QueueDownload(20, battleFileLabel, [launch](BattleLoad& running) {
    const BattleJson& battle = launch->start.battleJson;
    launch->battleFile = running.OfferFile(GetContentAddress(battle.battleBinPath), battle.battleBinMd5);
  });
  load.SwitchTo(SCENE_TYPE::SCENE_BATTLE, battleDataLabel, [launch] { HandOverBattle(*launch); });
}

// Against the computer

void PrepareHostForPve(int64_t pveType) {
  if (IsWorldMapBattle(pveType)) host::DataEnemyCity::setBattleData();
  if (pveType == BattlePveType::GVE || pveType == BattlePveType::WarLord) host::DataWorldMap::SetSelectLevelKey(0);
}

void FetchEnemy(BattleLoad& load, Protocol1500 request, const std::shared_ptr<Launch>& launch) {
  if (IsWorldMapBattle(launch->start.kind.battleType)) host::DataWorldMap::SetUnlockArea(0);
  // The pending guide value goes out with one request and is set to 0 at once, so that the next
  // battle does not send it again. failUnlessGranted puts it back.
  if (const int64_t guideValue = host::DataEnemyCity::GetNextRequestGuideValue(); guideValue > 0) {
    request.newguidevalue = guideValue;
    host::DataEnemyCity::SetNextRequestGuideValue(0);
  }
  // Holds only kind and level for now; takeReply stores it again with the battle's configuration.
  gBattleData.battleData = launch->start;

  // The callbacks must not keep a load alive that has ended, so they hold it weakly.
  const std::weak_ptr<BattleLoad> weak = load.weak_from_this();
  // Shared, because both callbacks are copied and have to see the same flag.
  const auto isGranted = std::make_shared<bool>(false);
  const auto takeReply = [=](const Protocol1500Reply& reply) {
    const auto running = weak.lock();
    if (!running || running->IsOver()) return;  // the step of a later load must not take it for its own
    launch->start.battleJson = *reply.battleJson;
    launch->newGuideValue = reply.newGuideValue;
    gBattleData.battleData = launch->start;
    *isGranted = true;
    // The step queued in RequestPveStartBattle is given this event. The launch has to be filled
    // before it is raised, since the file download reads it next.
    PushEvent(pveBattleStarted);
  };
  // Runs after the request is over, with or without a grant. A reply that came too late for its
  // load counts as not granted, so the guide value is put back then, too.
  const auto failUnlessGranted = [=, guideValue = request.newguidevalue] {
    if (*isGranted) return;
    if (guideValue > 0) host::DataEnemyCity::SetNextRequestGuideValue(guideValue);  // for the next attempt
    if (const auto running = weak.lock()) running->Fail("the server has not granted it");
  };
  AfterRequestsOf("the start of a battle", [&] { SendBattleStart(request, takeReply); }, failUnlessGranted);
}

}  // namespace

bool CheckAttackForce(const AttackForce& force) {
  // One of the three is enough: a hero, ordinary troops or an elite formation, the last judged
  // with the given wounds.
  if (force.hasHero || host::DataBuilding::hasArmyAvailableAttack() || CheckEliteArmyAttackFormation(force.wounds)) {
    return true;
  }
  Warn("loc_no_army");
  return false;
}

void SetTroopsThen(EmBattleType type, Action start, Wounds wounds) {
  // The force is checked when the window calls back, not when it opens, because the player may
  // change his troops in between. If it is not enough, a warning appears and start is not run.
  const auto checkAndStart = [=] {
    const bool hasHero = HasHeroToAttack(type, wounds);
    if (CheckAttackForce({.hasHero = hasHero, .wounds = wounds})) start();
  };
  OpenEmbattleWindow({.emBattleType = type, .wounds = wounds, .callback = checkAndStart});
}

std::string GetBattleBinMD5() { return host::codecs::md5(host::engine::Files::read("battle.bd")); }

// 0 when the host reports no version.
int64_t GetBattleVersion() { return host::GameScriptHandler::getBattleVersion().value_or(0); }

// Nation 0 shares the level of nation 1: both give "zhucheng_pvp_1", while 3 gives
// "zhucheng_pvp_3".
std::string GetCityLevelName(int64_t nation) { return fmt::format("zhucheng_pvp_{}", nation == 0 ? 1 : nation); }

bool LaunchBattle(BattleStart start) {
  const auto load = BattleLoad::Begin();
  if (!load) return false;
  // Stored as a copy before start is moved into the launch below. It has to bring its battleJson
  // along, because no step here fetches one.
  gBattleData.battleData = start;
  QueueLevel(*load, start.levelName);
  SwitchToBattle(*load, std::make_shared<Launch>(Launch{.start = std::move(start)}));
  return true;
}

void LaunchLevelVisit(const BattleKind& kind, std::string levelName, Action fillScene) {
  const auto load = BattleLoad::Begin();
  if (!load) return;
  // The name is copied here first, because the next line moves it away.
  gBattleData.battleData = {.kind = kind, .levelName = levelName};
  QueueLevel(*load, std::move(levelName));
  load->QueueDownload(20, battleFileLabel, [](BattleLoad&) {});  // a visit has no such file
  load->SwitchTo(SCENE_TYPE::SCENE_VISIT_CITY, battleDataLabel, std::move(fillScene));
}

void RequestPveStartBattle(Protocol1500 request) {
  const auto load = BattleLoad::Begin();
  if (!load) return;
  host::DataCountRecord::saveGuideStepValue();
  // A type of 0 means a point on the world map. Only the local kind is corrected; the request goes
  // out as it was given.
  const int64_t pveType = request.pveType == 0 ? BattlePveType::WorldMapPoint : request.pveType;
  const auto launch = std::make_shared<Launch>(
      Launch{.start = {.kind = {BattleMode::PVE, pveType}, .levelName = GetPveLevelName(pveType, request.passId)}});
  PrepareHostForPve(pveType);
  // This event and the one for WarLord are those that ReturnFromPve raises after such battles, so
  // a change here belongs there as well.
  if (pveType == BattlePveType::GVE) load->onWayBack = EVENT_TYPE::e_event_type_gve_rally_battle_end_open_rally_map;
  if (pveType == BattlePveType::WarLord) load->onWayBack = EVENT_TYPE::e_event_type_show_warlord_detail_window;

  QueueLevel(*load, launch->start.levelName);
  // Has to stand before SwitchToBattle, whose download needs the address that this step obtains.
  load->QueueStep(
      15, "Fetching Enemy Data", pveBattleStarted,
      [launch, request = std::move(request)](BattleLoad& running) { FetchEnemy(running, request, launch); });
  SwitchToBattle(*load, launch);
}

void RequestPvpBeginMatch(int64_t fightBackId, Action onDone) {
  SetTroopsThen(EmBattleType::Camp,
                [=] { StartCityAttack(Protocol1506{.fightBackId = fightBackId}, BattlePvpType::Match, onDone); });
}

void RequestPidBattleStartFight(Action onDone) {
  const auto start = [=] { StartCityAttack(Protocol1511{}, BattlePvpType::BeatSelf, onDone); };
  // Wounds are ignored both in the window and in the check of the force.
  SetTroopsThen(EmBattleType::Camp, start, Wounds::Ignored);
}

}  // namespace game
