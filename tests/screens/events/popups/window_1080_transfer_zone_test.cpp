/*
 * Checks the transfer window against four zones held in global data, from which its three tabs
 * take their rows. The button of a row depends on the zone's type, its audit and whether moving is
 * free. A move sends request 1165 and an application 1166, while 1164 fetches the zones anew after
 * a reconnection, a change of day or the end of the cooldown.
 */
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_item.h"
#include "records/player/data_transfer_zone.h"
#include "records/social/window_322_chat.h"
#include "tables/ct_transfer_server.h"
#include "tests/support/screens.h"

namespace game {
namespace {

struct TransferGame : Game {
  static constexpr int64_t card = 180160001;
  TransferGame() {
    GivenTable("ct_battle_config", fmt::format("id,value\n258,2\n259,\"{},1\"\n", card));
    GivenRows<ct_transfer_server>(
        {{.id = 1, .consume = fmt::format("{},1", card)}, {.id = 2, .consume = fmt::format("{},2", card)}});
    gCosmeticData.useHead.cfgId = gCosmeticData.useFrame.cfgId = 0;
    GivenTable("ct_corps", "ID\n0\n");
    // Zone 4 fills tab 1, zones 5 and 6 are rows 0 and 1 of tab 2, and zone 7 is in tab 3. Zone 5
    // has no audit yet and offers to apply; zone 6 has one with chatId 0 and offers the move
    // itself. An audit with a chat, as in later cases, shows the chat instead.
    gTransferZoneData.transferZone = {{.id = 4, .type = "direct"},
                                      {.id = 5, .type = "audit"},
                                      {.id = 6, .type = "audit", .audit = TransferAudit{.chatId = 0}},
                                      {.id = 7, .type = "reject"}};
  }
  static Seen Open(int64_t tab) {
    OpenWindow(WindowId::TransferZone);
    const Seen window(WindowId::TransferZone);
    window.Press("tag", {.id = tab});
    return window;
  }
  static Seen Zone(int64_t tab, int64_t row) { return Open(tab).Row(row, "slider"); }
};

TEST_CASE_FIXTURE(TransferGame, "a server looks as its tab and its state say") {
  struct Case {
    bool isFree;
    int64_t tab, row;
    std::string skin, action;
  };
  for (const Case& zone : {Case{true, 1, 0, "corps_green", "loc_trans_server_button_free"},
                           {true, 2, 1, "self_green", "loc_trans_server_button_free"},
                           {false, 1, 0, "corps_yellow", "loc_trans_server_button_cost({C=#ff201a}1)"},
                           {false, 2, 1, "self_yellow", "loc_trans_server_button_cost({C=#ff201a}2)"},
                           {false, 2, 0, "corps_blue", "loc_trans_server_button_apply"},
                           {false, 3, 0, "corps_empty", ""}}) {
    // Set before the window is opened again, so that the row is drawn from it. The prices follow
    // the tab: 1 card in tab 1, 2 in tab 2.
    gTransferZoneData.transferZoneFree = zone.isFree;
    const Seen row = Zone(zone.tab, zone.row);
    CHECK(row.Skin() == zone.skin);
    CHECK(row.Text("confirm_anim/btn_label") == zone.action);
  }
  CHECK(Open(3).Skin() == "immediate");
}

TEST_CASE_FIXTURE(TransferGame, "a move takes an alliance, and the cards of its own tab") {
  Zone(2, 1).Press("queren");
  CHECK(LastToast() == "loc_trans_server_error_tips_2");
  gCorpsData.corpsId = gCorpsData.corpsInfo.id = 501;
  // One card is too few for tab 2, which takes 2, but enough for tab 1, which takes 1. The
  // alliance is asked for first: without one, the toast was about that and not about cards.
  ModifyItemNum(card, 1);
  Zone(2, 1).Press("queren");
  CHECK(LastToast() == "loc_commander_item_not_enough");
  CHECK(WaitingRequests().empty());
  Zone(1, 0).Press("queren");
  CHECK(Refuse<Protocol1165>().serverId == 4);
}

TEST_CASE_FIXTURE(TransferGame, "an application shows its vote, and leads to its chat") {
  StandInFor(WindowId::Chat);
  const Seen window = Open(2);
  window.Row(0, "slider").Press("liaotian");
  CHECK_FALSE(IsWindowShow(WindowId::Chat));
  window.Row(0, "slider").Press("queren");
  Answer<Protocol1166>({.audit = TransferAudit{90, TimingRecord{host::small::ServerTime(), 10s}, 1, 10}});
  CHECK(window.Row(0, "slider").Text("pass_label") == "loc_chat_trans_application_pass_state(1/10)");
  // 15s go past the 10s of the vote, and the countdown stops at zero instead of turning negative.
  Wait(15s);
  CHECK(window.Row(0, "slider").Text("time_label") == "loc_chat_trans_application_countdown(00:00:00)");
  window.Row(0, "slider").Press("liaotian");
  CHECK(ParamsOf<ChatParams>().room == ChatRoom{CHAT_TYPE::migration, 90});
  CHECK_FALSE(IsWindowShow(WindowId::TransferZone));
}

TEST_CASE_FIXTURE(TransferGame, "an application whose reply was lost with the connection is not made again") {
  const Seen window = Open(2);
  PushEvent(loadingQueueFinished);
  // The reply shows that the application did arrive: zone 5 now has an audit with chat 90, so its
  // row leads to the chat and no longer offers to apply.
  Answer<Protocol1164>({.zone = {{.id = 5, .type = "audit", .audit = TransferAudit{.chatId = 90}}}});
  CHECK(window.Row(0, "slider").Skin() == "self_chat");
}

TEST_CASE_FIXTURE(TransferGame, "a move is called free no longer than it is, also when the day changes meanwhile") {
  gTransferZoneData.transferZoneFree = true;
  const Seen window = Open(1);
  PushEvent(EVENT_TYPE::e_event_type_span_day_activity);
  Answer<Protocol1164>({.zone = {{.id = 4, .type = "direct"}}, .free = false});
  CHECK(window.Row(0, "slider").Skin() == "corps_yellow");
}

TEST_CASE_FIXTURE(TransferGame, "the end of the cooldown asks for the servers once") {
  const TimingRecord cooldown{host::small::ServerTime(), 5s};
  gTransferZoneData.transferZoneCd = timeutils::GetEndTime(cooldown);
  CHECK(Open(3).Skin() == "cool");
  Wait(8s);
  // The reply repeats a cooldown that ended 3s ago. It has to be stored as 0s, or its end would
  // set off the next request, and so on.
  Answer<Protocol1164>({.cd = cooldown});
  Wait(3s);
  CHECK(WaitingRequests().empty());
  CHECK(gTransferZoneData.transferZoneCd == 0s);
  CHECK(Seen(WindowId::TransferZone).Skin() == "immediate");
}

}  // namespace
}  // namespace game
