/*
 * Delivers server messages to the game and checks which handlers take them, in what order, and
 * which records they leave or clear. Message 11100 is the turning point: it opens a login and ends
 * what only earlier messages have told, but the same message as the answer to a fetch after a
 * battle must clear nothing. Message 11101 brings the player's summary, and with it comes the
 * change to another player.
 */
#include "core/scenes.h"
#include "protocol/module_11_player.h"
#include "protocol/module_15_battle.h"
#include "protocol/module_24_shop.h"
#include "protocol/module_40_wrestle.h"
#include "protocol/module_41_rank.h"
#include "protocol/module_42_alliancewar.h"
#include "protocol/module_43_mine.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_card.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_ore.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/player/data_prompt.h"
#include "records/shop/data_shop.h"
#include "records/social/data_notice.h"
#include "records/tasks/data_rank.h"
#include "tests/support/game.h"

namespace game {
namespace {

namespace small = host::small;

TEST_CASE_FIXTURE(Game, "the dispatcher drops the ignored messages without a word") {
  for (const int64_t id : {12300, 12900, 12901}) {
    small::log.console.clear();
    // Even with an error code the message leaves no line. The neighbouring 12301 below is logged,
    // so the silence holds for the listed numbers and not for a range.
    small::DeliverMessage(id, "", /*code=*/5);
    CHECK(small::log.console.empty());
  }
  small::DeliverMessage(12301, "");
  CHECK(small::log.Contains("[D] msg recv: 12301, "));
}

TEST_CASE_FIXTURE(Game, "handlers are given a message in their order, and the error of one spares the others") {
  const Texts readers = {"CorpsPushHandler", "PlayerPushHandler", "BuildTaskPushHandler", "EliteArmyPushHandler",
                         "AttributeHandler"};
  small::DeliverMessage(11101, "\xFF\xFF");  // no summary, so each of them fails
  Texts failed;
  // Takes the errors and leaves the list empty. The text before the first colon names the handler;
  // names outside the list are skipped and the order is kept, so the comparison checks both that
  // each handler ran once and when.
  for (const std::string& error : std::exchange(small::log.errors, {})) {
    const std::string handler = error.substr(0, error.find(':'));
    if (std::ranges::count(readers, handler) > 0) failed.push_back(handler);
  }
  CHECK(failed == readers);
}

TEST_CASE_FIXTURE(Game, "his own full data, which comes after each lost connection and battle, empties no record") {
  UpdatePlayerItems({{.itemId = 101, .count = 3}}, {});
  // Both messages carry no items, which must not be read as an empty bag.
  ServerSends(11100, Message11100{});
  ServerSends(11101, Message11101{});
  CHECK(GetItemNum(101) == 3);
}

TEST_CASE_FIXTURE(Game, "what only the server's messages tell ends when the next login begins, before its messages") {
  // Reads one flag for each record, afresh at every call. Comparing the whole list shows which
  // record was wrongly kept or lost.
  const auto isTold = [] {
    return std::vector{!gAttributeBuff.alncBenefits.empty(),
                       !gCorpsBattleData.flagList.empty(),
                       gHeroArenaData.isHasScoreReward,
                       gBattleData.showPvpAttackedListUI,
                       !gOreData.announcedTasks.empty(),
                       gPromptData.isPayRebateOpen,
                       CountRankRewards() > 0,
                       gShopDots.isLit.contains(4)};
  };
  ServerSends(21183, Message21183{.alncBenefits = {{1, {.value = 10}}}});
  ServerSends(24202, Message24202{.updated = {{3, {.flag = 1}}}});
  ServerSends(24000, Message24000{.reward = true});
  ServerSends(11560, Message11560{.record = {SeasonBattleReport{}}});
  ServerSends(24301, Message24301{.taskId = {5}});
  ServerSends(21140, Message21140{.amount = 50});
  ServerSends(24100, Message24100{.rankCfgId = 1, .orderId = 2});
  ServerSends(12490, Message12490{.shopId = {4}});
  const std::vector<bool> all(isTold().size(), true), none(isTold().size(), false);
  // If a record were not filled here, its being empty later would prove nothing. Each subcase runs
  // the case again from the top and so starts from this state.
  REQUIRE(isTold() == all);

  SUBCASE("not with the fetch on the way back from a battle, which no other message of a login follows") {
    // The server answers the fetch with message 11100 alone, just as a login begins, so only the
    // circumstances tell the two apart.
    small::network.onPlayerDataFetch = [] { small::DeliverMessage(11100, ""); };
    QueuePlayerDataFetch();
    ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
    Wait(5s);
    CHECK(small::network.playerDataFetches == 1);
    CHECK(isTold() == all);

    Wait(requestTimeout);  // later, the host logs in behind its loading scene
    // This loading step waits for an event that the case does not push, which holds the game in
    // the loading scene while the login's message arrives.
    host::SceneManager::PushLoadingCommand(1, "the login", loadingQueueFinished.number, [] {});
    ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
    Wait(1s);
    REQUIRE(IsInScene(host::SCENE_TYPE::SCENE_LOADING));
    ServerSends(11100, Message11100{});
    CHECK(isTold() == none);
  }
  SUBCASE("also when the connection was lost") {
    ServerSends(11100, Message11100{});
    CHECK(isTold() == none);
    // The news comes after the message that began the login, so it belongs to the new login, and
    // the reset that follows has to spare it.
    ServerSends(12490, Message12490{.shopId = {4}});
    ResetLoginRecords();  // as callbackOnGameLoading does, after those messages
    CHECK(gShopDots.isLit.contains(4));
  }
}

TEST_CASE_FIXTURE(Game, "another player inherits only the device's records, even when his summary is unreadable") {
  // Three records are filled: the power, the corps card and the notices. Only the notices belong
  // to the device and may outlive the change of player.
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.power = 500}});
  gCorpsCard.atkCount = 3;
  gNoticeData.notices.emplace_back();

  // The new number has to be set before the message, since the game recognises the other player by
  // it.
  small::player.id = playerId + 1;
  // The summary cannot be read, yet the old player's records must be gone: clearing them may not
  // depend on a successful reading.
  small::DeliverMessage(11101, "\xff\xff");
  CHECK_FALSE(TakeErrors().empty());
  CHECK(gCorpsCard.atkCount == 0);
  CHECK(gPlayerData.power == 0);
  CHECK(gNoticeData.notices.size() == 1);
}

}  // namespace
}  // namespace game
