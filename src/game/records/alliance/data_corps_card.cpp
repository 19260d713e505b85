/*
 * Keeps the state of the card war and sends its requests. The reply to RequestCorpsCardMap brings
 * the sides, tasks and used heroes, while the cities arrive in map messages, possibly before their
 * enemy is named. Such early cities wait in earlyWars until SetEnemy learns which alliance is the
 * enemy and moves them over. Battles, task rewards and the report go through requests of their
 * own, and of these the report pages are handed to the caller without being stored.
 */
#include "records/alliance/data_corps_card.h"
#include "core/among.h"
#include "core/scenes.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/war_battle.h"
#include "records/alliance/war_tasks.h"
#include "records/events/data_activity.h"
#include "records/player/data_award.h"
#include "records/player/data_login.h"
#include "tables/ct_corps_table_reward.h"
#include "tables/ct_corps_table_task.h"

namespace game {

CorpsCardStore& gCorpsCard = NewRecord<CorpsCardStore>();

namespace {

constexpr int64_t mapMessage = 24601, stageMessage = 24602;

namespace ReportPage {
constexpr int64_t Members = 0, Reports = 1, Log = 2;
}

// Assigns only the base part, so the cities gathered for this side stay.
void SetOwnSide(const CardWarSide& side) { static_cast<CardWarSide&>(gCorpsCard.mineAlliance) = side; }

/// Another enemy means another war. The server never removes a city, so those of the last war go here.
void SetEnemy(const CardWarSide& side) {
  CorpsCardSide& enemy = gCorpsCard.otherAlliance;
  const int64_t before = enemy.simple->alliId, now = side.simple->alliId;
  if (now != before) {
    // Takes what was gathered for the new enemy and drops the other waiting wars. If the enemy
    // changes from 7 to 9, the entry for 9 fills both maps of cities; without such an entry they
    // become empty.
    EarlyCardWar war = std::exchange(gCorpsCard.earlyWars, {})[now];
    enemy.cities = std::move(war.other);
    // With no enemy before, the own cities stored so far already belong to this war and are kept.
    if (before != 0) gCorpsCard.mineAlliance.cities = std::move(war.mine);
  }
  // Comes last because it replaces the id that was compared above. Only the base part is assigned,
  // so the cities just moved in survive.
  static_cast<CardWarSide&>(enemy) = side;
}

CardWarCities& GetForeignCities(int64_t allianceId) {
  CorpsCardSide& enemy = gCorpsCard.otherAlliance;
  // Cities of an alliance that is not the known enemy open a waiting war, which from then on
  // collects own cities too.
  return enemy.simple && allianceId == enemy.simple->alliId ? enemy.cities : gCorpsCard.earlyWars[allianceId].other;
}

/// Foreign ones first: where they begin a new war, the own cities that come with them belong to it.
void StoreCities(const std::vector<CardWarCity>& cities) {
  const auto isOwn = [](const CardWarCity& city) { return city.player->alliId == gCorpsData.corpsId; };
  for (const CardWarCity& city : cities) {
    if (!isOwn(city)) GetForeignCities(city.player->alliId)[city.pointId] = city;
  }
  for (const CardWarCity& city : cities) {
    if (!isOwn(city)) continue;
    gCorpsCard.mineAlliance.cities[city.pointId] = city;
    // Which war an own city belongs to is open until the enemy is named, so it goes to both. With
    // enemy 7 and a waiting war against 9, an own city at point 4 is stored in mineAlliance and in
    // the entry for 9.
    for (auto& [enemyId, war] : gCorpsCard.earlyWars) war.mine[city.pointId] = city;
  }
}

void UpdateCorpsCardMap(const Protocol4605Reply& reply) {
  if (reply.player) gCorpsCard.atkCount = reply.player->atkCount;
  if (reply.mine) SetOwnSide(*reply.mine);
  if (reply.other) SetEnemy(*reply.other);
  StoreWarTasks(gCorpsCard.tasks, reply.tasks);
  // Unlike the sides and the attack count, which stay when the reply lacks them, this list is
  // replaced by each reply.
  gCorpsCard.upHeroId = reply.upHeroId;
}

void OnMapChanged(const Message24601& change) {
  const CardWarSide* enemy = nullptr;
  for (const CardWarSide& side : change.alliance) {
    if (side.simple->alliId == gCorpsData.corpsId)
      SetOwnSide(side);
    else
      enemy = &side;
  }
  // The enemy must be set before the cities are stored. Own cities stored first would be lost when
  // SetEnemy replaces those of the last war.
  if (enemy) SetEnemy(*enemy);
  StoreCities(change.player);
  PushEvent(EVENT_TYPE::e_event_type_corps_card_update_map);
}

}  // namespace

bool HasFoughtInCardWar(int64_t heroModelId) { return IsAmong(heroModelId, gCorpsCard.upHeroId); }

std::vector<TaskEntry<ct_corps_table_task>> GetCorpsCardTask() {
  return ListWarTasks<ct_corps_table_task>(gCorpsCard.tasks);
}
std::vector<TaskEntry<ct_corps_table_task>> GetCorpsCardTaskShow() {
  return ListUnclaimedWarTasks<ct_corps_table_task>(gCorpsCard.tasks);
}
int64_t GetCorpsCardTaskRed() { return CountClaimableWarTasks<ct_corps_table_task>(gCorpsCard.tasks); }

std::vector<const ct_corps_table_reward*> GetCorpsCardRewardCfg() {
  const auto rows = Table<ct_corps_table_reward>().sortedBy(&ct_corps_table_reward::order);
  return {rows.begin(), rows.end()};
}

// Screens

void OpenCorpsCardScene() {
  // The scene changes only in the reply, so it starts with the sides already stored.
  RequestCorpsCardMap([] {
    CloseWindow(WindowId::ActivityMain);
    ReplaceScene(host::SCENE_TYPE::SCENE_CORPS_CARD);
  });
}

void OpenClearWarTip() {
  const int64_t round = gCorpsCard.otherAlliance.defeated;
  // The round is remembered even when it is 0. After 1, a round of 2 opens the window once; a fall
  // to 0 opens nothing, but lets the next round 1 be announced again.
  if (std::exchange(gCorpsCard.clearNum, round) != round && round != 0) OpenWindow(WindowId::CorpsCardClear);
}

// Requests

void RequestCorpsCardMap(Action onDone) {
  SendOnce(Protocol4605{}, [onDone](const Protocol4605Reply& reply) {
    gConnectionData.isCardWarKnown = true;
    UpdateCorpsCardMap(reply);
    if (onDone) onDone();
  });
}

void RequestCorpsCardSignUp(int64_t activityId, bool isApply, Action onDone) {
  constexpr int64_t signUp = 1, cancel = 2;
  SendRequest(Protocol4602{.operation = isApply ? signUp : cancel}, [=] {
    // The event may no longer be in the list; the caller's action runs all the same.
    if (auto* war = EditActivity(activityId, &Activity::tableWar)) war->applyStage.edit().applied = isApply;
    if (onDone) onDone();
  });
}

void RequestCorpsCardTaskReward(int64_t taskId, Action onDone) {
  SendOnce(Protocol4607{.taskId = taskId}, [=](const Protocol4607Reply& reply) {
    HandleRewardData(*reply.award);
    MarkWarTasksClaimed(gCorpsCard.tasks, taskId);
    UpdateActivityRewardAndOpenView(reply.award, onDone);
  });
}

void RequestCorpsCardBattle(const CardWarCity& city) {
  gCorpsCard.joinHeroes.clear();
  // Point and player are copied, because the city may be replaced while the player sets his
  // troops. The heroes are read from joinHeroes only when the battle starts, so they are the ones
  // chosen meanwhile.
  SetTroopsThen(EmBattleType::CorpsCard, [pointId = city.pointId, targetId = city.player->playerId] {
    StartCityAttack(Protocol4610{.pointId = pointId, .targetId = targetId, .hero = gCorpsCard.joinHeroes},
                    BattlePvpType::CorpsCard);
  });
}

void RequestCorpsCardBattleFinish(const BattleFinishRecord& record, Action onDone) {
  SendWarBattleFinish(Protocol4611{.request = record}, gCorpsCard.battleResultData, std::move(onDone));
}

void RequestCorpsCardMembers(std::function<void(const std::vector<CardWarMemberStat>&)> onReply) {
  // The three report requests share one protocol: infoType picks the page, and each reads the
  // matching field of the reply.
  SendRequest(Protocol4606{.infoType = ReportPage::Members},
              [onReply](const Protocol4606Reply& reply) { onReply(reply.view); });
}

void RequestCorpsCardReports(int64_t playerId, std::function<void(const std::vector<CardWarReport>&)> onReply) {
  SendRequest(Protocol4606{.infoType = ReportPage::Reports, .memberId = playerId},
              [onReply](const Protocol4606Reply& reply) { onReply(reply.report); });
}

void RequestCorpsCardLog(std::function<void(const std::vector<AllianceLogLine>&)> onReply) {
  SendRequest(Protocol4606{.infoType = ReportPage::Log},
              [onReply](const Protocol4606Reply& reply) { onReply(reply.log); });
}

// Messages

void CorpsCardPushHandler(const ServerMessage& message) {
  if (message.id == mapMessage) OnMapChanged(message.As<Message24601>());
  if (message.id == stageMessage) PushEvent(EVENT_TYPE::e_event_type_corps_card_update_state);
}

}  // namespace game
