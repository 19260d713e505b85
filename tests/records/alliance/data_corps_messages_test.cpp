/*
 * Checks how the alliance's record takes the messages that the server pushes unasked: joining,
 * removal, new leaders and titles, research, helps and red dots. The cases send a push, then
 * compare gCorpsData with the toasts, the events and the requests that follow from it. Other
 * records are involved too, since leaving an alliance also clears its chat, rallies and benefits,
 * and a help changes the city. The scene matters as well: where tips are not shown, the record
 * must still change, but without toasts, events or requests.
 */
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/data_corps_rally.h"
#include "records/player/data_attribute_buff.h"
#include "records/social/data_chat.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tests/records/alliance/corps_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum CORPS_JOB_TYPE;
using enum EVENT_TYPE;

constexpr int64_t tower = 10, tank = 11;

// A help names only a model. Its row in ct_country_model leads to a building or an army row, whose
// namekey ends up in the toast. The tank's namekey has two parts, of which the helped player's
// nation picks one.
struct Helped : CorpsMemberGame {
  Helped() {
    GivenRows<ct_country_model>({{.id = tower, .type = 2, .deu_data_id = 100},
                                 {.id = tank, .type = 1, .deu_data_id = 200, .eng_data_id = 200}});
    GivenRows<ct_new_buildings>({{.id = 100, .namekey = "tower"}});
    GivenRows<ct_new_army>({{.id = 200, .namekey = "first|second"}});
  }
  // The sender is the player himself, because he is told of help with his own work.
  static AllianceHelpRequest Help(std::string_view type, int64_t model, int64_t level, int64_t nation = 2) {
    return {.helpId = 1,
            .sender = AllianceHelpSender{.senderId = playerId, .nation = nation},
            .helpType = std::string(type),
            .helpModel = model,
            .tgtLvl = level};
  }
};

TEST_CASE_FIXTURE(CorpsGame, "the player's summary names the alliance, if it says anything about it") {
  const auto summary = [](std::optional<int64_t> allianceId) {
    const std::string bytes = host::pb::encodeAny(Message11101{.playerInfo = PlayerInfo{.allianceId = allianceId}});
    // The bytes go straight to the handler, so the result shows what this one makes of the
    // message.
    CorpsPushHandler({.id = 11101, .payload = bytes});
    return gCorpsData.corpsId;
  };
  // Elements in braces are evaluated from left to right, so the summary without an id surely comes
  // second and must keep the alliance of the first.
  CHECK(Numbers{summary(corpsId), summary({})} == Numbers{corpsId, corpsId});
  // This message marks a login. The same summary without an id, which changed nothing above, now
  // has to clear the alliance.
  ServerSends(11100, Message11100{});
  CHECK(summary({}) == 0);  // in that of a login, no id is no alliance
  CHECK(summary(corpsId) == corpsId);
  StandInFor(WindowId::CorpsMain);
  OpenWindow(WindowId::CorpsMain);
  CHECK(summary(0) == 0);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsMain));
  // The id changes four times: joined, left by the login's summary, joined, left by the explicit
  // 0. The summary that says nothing about it adds no event.
  CHECK(CountEvents(e_event_type_is_has_corps_change) ==
        4);  // as he may join or leave one while the connection is lost
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a dismissal or a removal forgets the alliance and closes its windows") {
  for (const WindowId window : {WindowId::CorpsMain, WindowId::CorpsDonate, WindowId::CorpsGift}) {
    StandInFor(window);
    OpenWindow(window);
  }
  // Chat, rallies and benefits are filled first, as finding them empty later would otherwise prove
  // nothing.
  ServerSends(12960, Message12960{.channel = 2, .newMsg = ChatMessage{.text = ChatText{"hello"}}});
  ServerSends(21851, Message21851{.rally = RallyDetail{.rally = RallySummary{.rallyId = 801}}});
  gGVEData.notReadRallyIdList = {801};
  gGVEData.rallyPointList = {{.pointId = 5}};
  gGVEData.todayRewardRemain = 3;
  gAttributeBuff.alncBenefits[1] = {.value = 5};
  SUBCASE("dismissed") {
    ServerSends(13760, Message13760{"Carol"}, /*code=*/1);
    CHECK(LastToast() == "loc_guild_tips_dimiss(Carol)");
  }
  SUBCASE("removed") {
    ServerSends(13764, Message13764{"Carol"});
    CHECK(LastToast() == "loc_guild_tips_kick(Carol)");
  }
  // The number of members online goes back to 1, not to 0.
  CHECK(Numbers{gCorpsData.corpsId, small::player.allianceId, gCorpsData.onlineMemberNum} == Numbers{0, 0, 1});
  CHECK(gCorpsData.selfTitle == CORPS_JOB_TYPE_NONE);
  CHECK(gAttributeBuff.alncBenefits.empty());
  CHECK(GetChatMsgListByType({CHAT_TYPE::alliance}).empty());
  CHECK(GetChatMsgListByType({CHAT_TYPE::previewAlliance}).empty());
  CHECK(GetChatChannelRedPointNumType(CHAT_TYPE::alliance) == 0);
  CHECK(Numbers{std::ssize(gGVEData.rallyList), std::ssize(gGVEData.notReadRallyIdList)} == Numbers{0, 0});
  CHECK(Numbers{std::ssize(gGVEData.rallyPointList), gGVEData.todayRewardRemain} == Numbers{1, 3});  // his own
  const Events events{e_event_type_corps_update_red_point, e_event_type_corps_battle_red_point_refresh,
                      e_event_type_is_has_corps_change};
  // EventsAmong gives the listed events in the order in which they were fired, so this checks that
  // each came once and in this order.
  CHECK(EventsAmong(events) == events);
  for (const WindowId window : {WindowId::CorpsMain, WindowId::CorpsDonate, WindowId::CorpsGift})
    CHECK_FALSE(IsWindowShow(window));
}

TEST_CASE_FIXTURE(CorpsGame, "a decided application is told, and an accepted one makes a member") {
  const AllianceInfo iron{.id = corpsId, .name = "Iron"};
  // An acceptance that does not name the alliance is ignored: it makes no member, shows no toast
  // and sends no request.
  ServerSends(13765, Message13765{.result = true});
  ServerSends(13765, Message13765{.result = false, .alliance = iron});
  CHECK(small::toasts.Texts() == Texts{"loc_guild_tips_refuse(Iron)"});
  CHECK_FALSE(IsHasCorps());
  CHECK(WaitingRequests().empty());

  ServerSends(13765, Message13765{.result = true, .alliance = iron});
  CHECK(small::player.allianceId == corpsId);
  // Joining fetches what a member needs, and the comparison fixes the order of these requests too.
  CHECK(WaitingRequests() == Numbers{3728, 2900, 1851, 3731});
  CHECK(LastToast() == "loc_guild_join_successful(Iron)");
  CHECK(CountEvents(e_event_type_is_has_corps_change) == 1);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a new leader is taken only with the old one") {
  const AllianceMember self = Member(playerId, leader, "Alice");
  // With only the new leader given, the message has to be dropped whole. Taking half of it would
  // leave two leaders in the list.
  ServerSends(13762, Message13762{.newOwner = self});
  CHECK(gCorpsData.selfTitle == elite);

  ServerSends(13762, Message13762{.newOwner = self, .oldOwner = Member(carol, member)});
  CHECK(gCorpsData.selfTitle == leader);
  CHECK(gCorpsData.corpsInfo.ownerId == playerId);
  CHECK(gCorpsData.memberList.front() == Member(carol, member));
  CHECK(small::toasts.Texts() == Texts{"loc_guild_manage_new_leader_massage(Alice)"});
  CHECK(CountEvents(e_event_type_corps_replace_leader_success) == 1);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a new title fetches the dots where it gains or loses the applications") {
  // The cases run in sequence from the player's first title, elite, and each starts from the title
  // before it. Only steps to or from assistant change whether he handles applications, so the
  // moves between elite and member fetch nothing.
  const std::tuple<CORPS_JOB_TYPE, bool, bool, std::string> cases[] = {
      {assistant, true, true, "loc_guild_tips_level_up(Carol,loc_guild_job_co_leader)"},
      {elite, false, true, "loc_guild_tips_level_down(Carol,loc_guild_job_elite)"},
      {member, false, false, "loc_guild_tips_level_down(Carol,loc_guild_job_member)"},
      {elite, true, false, "loc_guild_tips_level_up(Carol,loc_guild_job_elite)"}};
  for (const auto& [title, isUp, fetches, toast] : cases) {
    ForgetEvents();
    ServerSends(13767, Message13767{.member = Member(playerId, title), .up = isUp, .operatorName = "Carol"});
    CHECK(gCorpsData.selfTitle == title);
    CHECK(LastToast() == toast);
    CHECK(CountEvents(isUp ? e_event_type_corps_title_up_push : e_event_type_corps_title_down_push) == 1);
    // The expected request is answered first, so that the check below holds for every case: no
    // request is missing and none is left over.
    if (fetches) Answer<Protocol3728>();
    CHECK(WaitingRequests().empty());
  }
}

TEST_CASE_FIXTURE(CorpsMemberGame, "the player's title changes also before the members were fetched") {
  // The list is empty, so the title must be taken from the message and not by way of the player's
  // entry.
  gCorpsData.memberList.clear();
  ServerSends(13767, Message13767{.member = Member(playerId, assistant), .up = true});
  CHECK(gCorpsData.selfTitle == assistant);
  // This message is about Dmitri, so the player's own title must stay.
  ServerSends(13767, Message13767{.member = Member(dmitri, member)});
  CHECK(gCorpsData.selfTitle == assistant);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a research is told by the name of its level's row") {
  GivenRows<ct_corps_tech>({{.id = 10102, .name = "armour"}});
  // A level's row is found by adding the level to the id: 10100 + 2 = 10102. Level 3 leads to
  // 10103, which has no row, so the last message shows no toast.
  const AllianceTechState tech{.techId = 10100, .level = 2};
  ServerSends(13761, Message13761{.tech = tech, .type = 0, .operatorName = "Carol"});
  ServerSends(13761, Message13761{.tech = tech, .type = 1});
  ServerSends(13761, Message13761{.tech = AllianceTechState{.techId = 10100, .level = 3}});
  CHECK(small::toasts.Texts() ==
        Texts{"loc_guild_tech_update_tips(Carol,armour)", "loc_guild_tech_update_finished_tips(armour)"});
  CHECK(CountEvents(e_event_type_corps_tech_upgrade_start) == 1);
}

TEST_CASE_FIXTURE(Helped, "a help is told with what it was for") {
  using namespace CorpsHelpType;
  // Level 1 of a building was built, a higher one was an upgrade and names its level. Nation 2
  // reads the tank's name as "second", nation 3 as "first".
  const std::pair<AllianceHelpRequest, std::string> cases[] = {
      {Help(Building, tower, 1), "loc_guild_tips_build(Carol,tower)"},
      {Help(Building, tower, 2), "loc_guild_tips_update(Carol,2,tower)"},
      {Help(Technology, tank, 1), "loc_guild_tips_study(Carol,1,second)"},
      {Help(Technology, tank, 4, /*nation=*/3), "loc_guild_tips_study(Carol,4,first)"},
      {Help("ALLIANCE_HELP_OTHER", 0, 1, /*nation=*/0), ""}};
  for (const auto& [help, toast] : cases) {
    ServerSends(13766, Message13766{.help = help, .helperName = "Carol"});
    CHECK(LastToast() == toast);
  }
  // The help of an unknown type fires the event as well, though it has no text to show.
  CHECK(CountEvents(e_event_type_corps_receive_help_push) == 5);
  // The helps that were pushed were not in the list, and a push does not add them.
  CHECK(gCorpsData.helpInfo.empty());
}

TEST_CASE_FIXTURE(Helped, "a help hands the shortened work to the city") {
  const AllianceHelpRequest help = Help(CorpsHelpType::Building, tower, 2);
  // The order counts here too: the first push brings a building and the second a technology, and
  // each of these events may come only once over both.
  const Events cityEvents{e_event_gm_level_up_success, e_event_update_buildOrUpgrade_state,
                          e_event_gm_auto_build_success, e_event_resource_diamond_reduce, e_event_gm_upgrade_success};
  ServerSends(13766, Message13766{.help = help, .building = ZULBuilding{.id = 4, .modelId = tower, .level = 1}});
  Wait();
  ServerSends(13766, Message13766{.help = help, .tech = ZULTechnology{.modelId = tank, .level = 3}});
  CHECK(small::city.Building(4));
  CHECK(small::city.Technology(tank));
  CHECK(EventsAmong(cityEvents) == cityEvents);
}

TEST_CASE_FIXTURE(Helped, "in a scene without tips the record follows in silence") {
  // With a row for this technology, the missing toast is due to the scene and not to a missing
  // name.
  GivenRows<ct_corps_tech>({{.id = 10100}});
  AllianceHelpRequest help = Help(CorpsHelpType::Building, tower, 2);
  SetCorpsHelpInfo({help});
  // The record holds a copy with the old count, so finding the raised count there later proves
  // that the push replaced the listed help.
  ++help.helpCount;
  small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);

  ServerSends(13761, Message13761{.tech = AllianceTechState{.techId = 10100}});
  ServerSends(13762, Message13762{.newOwner = Member(dmitri, leader), .oldOwner = Member(carol, member)});
  ServerSends(13766, Message13766{.help = help});
  ServerSends(13767, Message13767{.member = Member(playerId, assistant), .up = true});
  CHECK(gCorpsData.corpsInfo.ownerId == dmitri);
  CHECK(gCorpsData.helpInfo == std::vector{help});
  CHECK(gCorpsData.selfTitle == assistant);
  CHECK(small::toasts.empty());
  // A new assistant would have the dots fetched elsewhere, as the case of the titles shows, but
  // not in this scene.
  CHECK(WaitingRequests().empty());
  CHECK(EventsAmong({e_event_type_corps_tech_upgrade_start, e_event_type_corps_replace_leader_success,
                     e_event_type_corps_receive_help_push, e_event_type_corps_title_up_push})
            .empty());
}

TEST_CASE_FIXTURE(CorpsMemberGame, "the dot of the helps counts those that the player can still help") {
  using namespace CORPS_RED_POINT_TYPE;
  const auto of = [](int64_t sender, Numbers helped) {
    return AllianceHelpRequest{.sender = AllianceHelpSender{sender}, .helpCount = 9, .helped = std::move(helped)};
  };
  // The first two can still be helped. The third has two helpers already, the fourth was helped by
  // the player and the fifth is his own, which gives 2. The helpCount of 9 must not matter.
  const std::vector helps{of(carol, {}), of(carol, {4}), of(carol, {4, 5}), of(carol, {playerId}), of(playerId, {})};
  // The number 5 that comes with the helps gives way to the count of the list, while the dot of
  // the applications below is taken as sent.
  ServerSends(13768, Message13768{.redPoint = AllianceRedPoint{help, 5}, .help = helps});
  ServerSends(13768, Message13768{.redPoint = AllianceRedPoint{apply, 5}});
  CHECK(Numbers{GetCorpsRedPointByType(help), GetCorpsRedPointByType(apply)} == Numbers{2, 5});

  // After this the record has no dots at all. A push changes a dot that is there and does not
  // create one, so it reads 0.
  SetCorpsRedPointInfo({});
  ServerSends(13768, Message13768{.redPoint = AllianceRedPoint{apply, 5}});
  CHECK(GetCorpsRedPointByType(apply) == 0);
  CHECK(CountEvents(e_event_type_corps_update_red_point) == 2);
}

}  // namespace
}  // namespace game
