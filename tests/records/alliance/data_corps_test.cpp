/*
 * Runs the alliance code against a scripted server. A test prepares tables, the player and the
 * global records and calls an alliance function; then Answer replies to a waiting request and
 * hands back what was sent, Refuse turns it down, and ServerSends pushes a message. Results are
 * read from gCorpsData, the windows, toasts, events and the requests still waiting. One reply
 * often triggers the next request, so replies must be given in the order in which the code asks.
 * CorpsGame starts with a player outside any alliance, CorpsMemberGame with an elite of the
 * alliance corpsId.
 */
#include "core/scenes.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/sound.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_60_slg.h"
#include "records/alliance/data_corps_rally.h"
#include "records/player/data_item.h"
#include "shared/alliance/corps_flag.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_corps.h"
#include "tables/ct_function_unlock.h"
#include "tests/records/alliance/corps_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum CORPS_JOB_TYPE;

// The record

TEST_CASE_FIXTURE(CorpsGame, "each authority has its own column, and a player without a title has none") {
  // Read down the three rows, the columns differ pairwise (verify is 110, kick is 101), so a
  // lookup in the wrong column changes an expected string. The 2 under notice counts as no: only a
  // 1 grants the right, hence the final 0 for the assistant.
  GivenTable("ct_corps_authority",
             "id,dismiss,verify,kick,upgrade,promote,option,notice\n1,1,1,1,1,0,0,0\n2,1,1,0,0,1,1,2\n3,1,0,1,0,1,0,1");
  const std::pair<CORPS_JOB_TYPE, std::string> cases[] = {
      {leader, "1111000"}, {assistant, "1100110"}, {elite, "1010101"}, {CORPS_JOB_TYPE_NONE, "0000000"}};
  for (const auto& [title, expected] : cases) {
    gCorpsData.selfTitle = title;
    std::string allowed;
    for (int authority = 0; authority < 7; ++authority)
      allowed += GetAuthorityByType(static_cast<CORPS_AUTHORITY_TYPE>(authority)) ? '1' : '0';
    CHECK(allowed == expected);
  }
}

TEST_CASE_FIXTURE(CorpsGame, "a medal threshold or a title that the tables do not have is none") {
  // Thresholds are numbered from 1. An index of 0, a negative one and one past the end must all
  // give 0 instead of failing.
  for (const auto& [index, medals] : {std::pair{-1, 0}, {0, 0}, {1, 100}, {2, 300}, {3, 0}})
    CHECK(GetMedalsToJoin(index) == medals);
  CHECK(Texts{GetCorpsJobName(-1), GetCorpsJobName(0), GetCorpsJobName(4), GetCorpsJobName(5)} ==
        Texts{"", "", "loc_guild_job_member", ""});
}

TEST_CASE_FIXTURE(CorpsMemberGame, "the fetched members give the player's title and the counts") {
  const auto seen = [](int64_t id, milliseconds lastLogin) {
    return AllianceMember{.memberId = id, .title = 2, .lastLoginTime = lastLogin};
  };
  const milliseconds now = timeutils::ServerTime();
  RequestCorpsMemberList({}, /*isQuiet=*/true);
  CHECK_FALSE(IsScreenBlocked());
  // The reply carries no totals, so curNum follows from the length of the list. The title comes
  // from the row with the player's own id, where 2 turns the fixture's elite into assistant.
  const auto sent =
      Answer<Protocol3705>({.members = {seen(playerId, 0s), seen(2, now), seen(3, now - 1s), seen(4, 1s)}});
  CHECK(sent.allianceId == corpsId);
  CHECK(gCorpsData.selfTitle == assistant);
  CHECK(Numbers{gCorpsData.corpsInfo.curNum, gCorpsData.onlineMemberNum} == Numbers{4, 2});

  SUBCASE("a reply without members keeps them") {
    RequestCorpsMemberList();
    Answer<Protocol3705>();
  }
  SUBCASE("a look at a list, even the own one, keeps them") {
    size_t shown = 0;
    // The same protocol serves both purposes, so the reply must reach the callback without
    // replacing the stored list, even though the id is that of the player's own alliance.
    RequestOtherCorpsMembers(corpsId, [&](const auto& members) { shown = members.size(); });
    Answer<Protocol3705>({.members = {seen(9, 0s)}});
    CHECK(shown == 1);
  }
  SUBCASE("the members of an alliance that the player has left meanwhile are dropped") {
    RequestCorpsMemberList();
    // The id changes between request and reply, so the answer belongs to the former alliance, and
    // storing it would mix its members into the new one.
    gCorpsData.corpsId = corpsId + 1;
    Answer<Protocol3705>({.members = {seen(9, 0s)}});
  }
  // The body runs afresh for each subcase, so this one check covers all three, each time against
  // the four members stored above.
  CHECK(gCorpsData.memberList.size() == 4);
}

TEST_CASE_FIXTURE(CorpsGame, "a badge shows its two layers, or that there is no alliance") {
  GivenRows<ct_corps>({{.SWF = "back.png", .ID = 101}, {.SWF = "front.png", .ID = 201}});
  const auto node = host::NEAnimNode::createNodeFromFile("badge.ani");
  const View view(*node);
  const Seen badge(view);
  UpdateCorpsFlag(view, nullptr);
  CHECK(badge.Picture("emblem_mid") == "ui_personrank/ui_paihangbang_wugonghui.png");
  CHECK_FALSE(badge.Shows("emblem_front"));

  const AllianceInfo alliance{.id = corpsId, .flagBack = 101, .flagFront = 201};
  // The same view is used again on purpose: the front layer that the null alliance has hidden must
  // be shown once more, not merely given a picture.
  UpdateCorpsFlag(view, &alliance);
  CHECK(Texts{badge.Picture("emblem_mid"), badge.Picture("emblem_front")} == Texts{"back.png", "front.png"});
  CHECK(badge.Shows("emblem_front"));
}

TEST_CASE_FIXTURE(CorpsMemberGame, "the alliance's button counts its dots, the unread rallies and the gifts") {
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::corpsAssemble, .unlock = 1, .open = 1}});
  gGVEData.notReadRallyIdList = {801, 802};
  // An item that expires at this very moment no longer counts, so just the second one adds to the
  // sum.
  gItemData.corpsItems = {{.id = 1, .expireTime = timeutils::Now()}, {.id = 2, .expireTime = timeutils::Now() + 1s}};
  gCorpsData.canReceiveGiftIdList = {5, 6, 7};
  // The first 3 is already there when the test starts. Added to it are two rally ids, one
  // unexpired item, and two of the three receivable gifts, because the daily limit caps them.
  CHECK(GetCorpsRedPointNum() == 3 + 2 + 1 + 2);  // two gifts a day
  // Three claimed gifts exceed the limit of two. What is left must stop at 0, since 2 - 3 = -1
  // would eat into the other counts.
  gCorpsData.todayHasReceiveGiftNum = 3;
  CHECK(GetCorpsRedPointNum() == 3 + 2 + 1);
}

// Fetching and opening

TEST_CASE_FIXTURE(CorpsMemberGame, "the own alliance is stored, and handed on once its dots are there, too") {
  PlayerText handedOn;
  RequestCorpsInfo(corpsId, [&](const AllianceInfo& alliance) { handedOn = alliance.name; });
  // The first reply already updates the record and raises the event, but the callback stays
  // pending until the reply with the dots has come.
  Answer<Protocol3700>({.alliance = AllianceInfo{.id = corpsId, .name = "Steel"}, .mine = Member(playerId, leader)});
  CHECK(gCorpsData.corpsInfo.name == "Steel");
  CHECK(gCorpsData.selfTitle == leader);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_corps_info_update) == 1);
  CHECK(handedOn.empty());

  Answer<Protocol3728>({.redPoints = {{CORPS_RED_POINT_TYPE::help, 3}}, .alliGiftIds = {8, 9}, .alncGiftClaim = 1});
  CHECK(handedOn == "Steel");
  CHECK(GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::help) == 3);
  CHECK(GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::apply) == 0);
  CHECK(gCorpsData.canReceiveGiftIdList == Numbers{8, 9});
  CHECK(gCorpsData.todayHasReceiveGiftNum == 1);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_corps_update_red_point) == 1);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "neither another alliance nor a reply without one changes the record") {
  PlayerText handedOn;
  RequestCorpsInfo(9, [&](const AllianceInfo& alliance) { handedOn = alliance.name; });
  // The reply names the player as leader, yet the title must still be elite at the end, because
  // the alliance is not his own. No dots are fetched for it either, so the callback runs at once.
  Answer<Protocol3700>({.alliance = AllianceInfo{.id = 9, .name = "Wolves"}, .mine = Member(playerId, leader)});
  CHECK(handedOn == "Wolves");
  CHECK(WaitingRequests().empty());

  RequestCorpsInfo(corpsId);
  Answer<Protocol3700>();
  CHECK(gCorpsData.corpsId == corpsId);
  CHECK(gCorpsData.corpsInfo.name == "Iron");
  CHECK(gCorpsData.selfTitle == elite);
}

TEST_CASE_FIXTURE(CorpsGame, "the alliance's screens need the headquarters' level and the rebuilt building") {
  using namespace host::ENUM_BUILDING_MODEL_ID;
  StandInFor(WindowId::CorpsJoinOrCreate);
  StandInFor(WindowId::CorpsMain);
  small::city.buildings.push_back({.id = 1, .modelId = BUILDING_MODEL_ID_Base, .level = 4});
  CHECK_FALSE(TryOpenCorps());
  // Level 5 satisfies the first condition. The second refusal comes from the absent building and
  // adds no toast, which is why the list below has a single entry.
  small::city.Building(1)->level = 5;
  CHECK_FALSE(TryOpenCorps());
  CHECK(small::toasts.Texts() == Texts{"loc_guild_create_tip_level_not_enough(5)"});

  small::city.buildings.push_back({.id = 2, .modelId = BUILDING_MODEL_ID_ArmyGroup});
  // A ruined building still refuses the screens, but the attempt posts the order to rebuild it.
  small::city.objects[2].armyGroupState = host::ARMY_GROUP_STATE::kArmyGroupState_Ruined;
  CHECK_FALSE(TryOpenCorps());
  const auto order = LastEvent<host::event_building_operation_back>();
  REQUIRE(order);
  CHECK(order->m_iOperationId == host::BUILDING_MENU_OPERATION::kBuildingOperation_rebuilding);

  small::city.objects[2].armyGroupState = host::ARMY_GROUP_STATE::kArmyGroupState_Built;
  OpenCorps();
  CHECK(IsWindowShow(WindowId::CorpsJoinOrCreate));
  gCorpsData.corpsId = corpsId;
  // A member's main window waits for both the alliance and its dots, while the window for joining
  // or creating opened without a request.
  OpenCorps();
  Answer<Protocol3700>();
  Answer<Protocol3728>();
  CHECK(IsWindowShow(WindowId::CorpsMain));
}

TEST_CASE_FIXTURE(CorpsGame, "on the shared world map the alliance's screens open at any level") {
  small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
  CHECK(TryOpenCorps());
}

// Joining and leaving

TEST_CASE_FIXTURE(CorpsGame, "a member, or a player who lacks medals, is told why he cannot join") {
  const AllianceInfo alliance{.id = corpsId, .medalLimitIndex = 1};
  // Limit index 1 stands for 100 medals, so 99 is one short and 100 is just enough. The second
  // attempt therefore fails on membership alone, and neither refusal reaches the server.
  small::player.badge = 99;
  JoinCorps(alliance);
  small::player.badge = 100;
  gCorpsData.corpsId = 9;
  JoinCorps(alliance);
  CHECK(small::toasts.Texts() == Texts{"loc_guild_join_tips_lackofmedal(100)", "loc_guild_join_tips_in_guild_already"});
  CHECK(WaitingRequests().empty());

  gCorpsData.corpsId = 0;
  JoinCorps(alliance);
  CHECK(WaitingRequests() == Numbers{3703});
}

TEST_CASE_FIXTURE(CorpsGame, "every way of being taken in at once ends alike") {
  StandInFor(WindowId::CorpsMain);
  // Both search windows are open beforehand, so that the checks below can tell that joining closes
  // them.
  for (const WindowId search : {WindowId::CorpsJoin, WindowId::CorpsInfo}) {
    StandInFor(search);
    OpenWindow(search);
  }
  const AllianceInfo iron{.id = corpsId, .name = "Iron"};
  SUBCASE("the server chooses") {
    // An id of 0 leaves the choice to the server, so the alliance joined has to be taken from the
    // reply.
    RequestJoinCorps(0);
    CHECK(Answer<Protocol3703>({.alliance = iron}).allianceId == 0);
  }
  SUBCASE("an application needs no approval after all") {
    // This reply says only that the player is in. The id and the name in the toast must come from
    // the alliance passed to JoinCorps.
    JoinCorps({.id = corpsId, .name = "Iron", .examine = true});
    CHECK(Answer<Protocol3712>({.result = true}).allianceId == corpsId);
  }
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoin));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsInfo));
  CHECK(small::player.allianceId == corpsId);
  CHECK(LastToast() == "loc_guild_join_successful_tips(Iron)");
  CHECK(small::sounds.HasPlayed(host::ENUM_SOUND_INDEX::MUSIC_CROPS_JOIN));

  // Joining starts the usual fetch of the own alliance, and the main window has to wait for its
  // second reply. The three requests that follow do not hold it back.
  CHECK(Answer<Protocol3700>({.alliance = iron}).allianceId == corpsId);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsMain));
  Answer<Protocol3728>();
  CHECK(WaitingRequests() == Numbers{2900, 1851, 3731});
  CHECK(IsWindowShow(WindowId::CorpsMain));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_is_has_corps_change) == 1);
}

TEST_CASE_FIXTURE(CorpsGame, "an application that waits, or a join without an alliance in its reply, makes no member") {
  JoinCorps({.id = corpsId, .examine = true});
  // A default reply has a false result, meaning that the application waits for approval. It gives
  // the one toast expected below; the empty join reply adds none.
  Answer<Protocol3712>();
  RequestJoinCorps(0);
  Answer<Protocol3703>();
  CHECK(small::toasts.Texts() == Texts{"loc_guild_join_request"});
  CHECK_FALSE(IsHasCorps());
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(CorpsMemberGame, "the player is a member until the server has let him go") {
  RequestQuitCorps();
  Refuse<Protocol3711>();
  CHECK(IsHasCorps());
  RequestQuitCorps();
  SUBCASE("in time") {}
  // A reply that arrives after the timeout still counts, because the server has removed the player
  // by then. Ignoring it would leave a membership that exists only on this side.
  SUBCASE("late") { Wait(requestTimeout); }
  StandInFor(WindowId::CorpsTech);
  OpenWindow(WindowId::CorpsTech);
  Answer<Protocol3711>();
  CHECK_FALSE(IsHasCorps());
  CHECK(small::player.allianceId == 0);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsTech));
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a new member fetches the war last, where the game has one") {
  // With this row the war request joins the three that follow every new membership, and it has to
  // be the last of them.
  GivenRows<ct_battle_config>({{.id = 242, .value = "1"}});
  RequestCorpsOtherInfo();
  CHECK(WaitingRequests() == Numbers{2900, 1851, 3731, 4201});
}

TEST_CASE_FIXTURE(CorpsMemberGame, "who loses his alliance on the shared world map is taken to the city in silence") {
  SUBCASE("removed") {
    small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
    ServerSends(13760, Message13760{"Carol"});
  }
  SUBCASE("he had asked to leave before he went there, and the reply is late") {
    RequestQuitCorps();
    // The timeout passes while the player is still in the city, so he can enter the shared map
    // with the request unanswered. The late reply must then have the same effect as being removed.
    Wait(requestTimeout);
    small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
    Answer<Protocol3711>();
  }
  Answer<Protocol6002>();
  Wait(100ms);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
  CHECK(small::toasts.Texts().empty());
}

}  // namespace
}  // namespace game
