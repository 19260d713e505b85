/*
 * Checks what a player does to run an alliance: founding it, changing its settings and badge,
 * deciding applications, and changing titles and leaders. Each case sends a request, answers or
 * refuses it, and then compares gCorpsData with the player's diamonds, toasts and events. Nothing
 * may be paid or recorded before a reply confirms it, which is why several cases put a failed
 * attempt before the one that works.
 */
#include "records/alliance/data_corps_manage.h"
#include "tests/records/alliance/corps_game.h"

namespace game {
namespace {

using host::small::player;
using host::small::toasts;
using enum CORPS_JOB_TYPE;
using enum EVENT_TYPE;

TEST_CASE_FIXTURE(CorpsGame, "an alliance is founded and paid for once, and its window opens when it is fetched") {
  StandInFor(WindowId::CorpsMain);
  RequestCreateCorps({.name = "Iron"});
  // A reply without an alliance means that none was founded, so the 500 diamonds stay with the
  // player.
  Answer<Protocol3704>();
  CHECK(player.diamond == 1000);

  RequestCreateCorps({.name = "Iron"});
  // The double tap must send nothing, or the list of waiting requests below would hold another
  // 3704.
  RequestCreateCorps({.name = "Iron"});
  CHECK(Answer<Protocol3704>({.alliance = AllianceInfo{.id = corpsId}}).name == "Iron");
  CHECK(Numbers{player.diamond, player.allianceId} == Numbers{500, corpsId});
  CHECK(toasts.Texts() == Texts{"loc_guild_create_successful(Alice)"});
  CHECK(WaitingRequests() == Numbers{2900, 3700});

  // The window waits for both of these replies. Request 2900 is never answered here, so the window
  // must not depend on it.
  Answer<Protocol3700>();
  Answer<Protocol3728>();
  CHECK(IsWindowShow(WindowId::CorpsMain));
  CHECK(CountEvents(e_event_type_is_has_corps_change) == 1);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "settings are free, a badge is not, and both count when the server has taken them") {
  RequestModifyCorpsFlag(105, 205);
  // A refused badge costs nothing and is not recorded: the flag is still 0 and the diamonds still
  // 1000 after the settings have gone through.
  Refuse<Protocol3715>();
  RequestModifyCorpsInfo({.allianceName = "Steel", .notice = "Hello", .examine = true, .medalLimitIndex = 2});
  Answer<Protocol3714>();
  CHECK(Numbers{gCorpsData.corpsInfo.flagBack, player.diamond} == Numbers{0, 1000});

  RequestModifyCorpsFlag(101, 201);
  Answer<Protocol3715>();
  const AllianceInfo& info = gCorpsData.corpsInfo;
  CHECK(info.name == "Steel");
  CHECK(info.notice == "Hello");
  CHECK(Numbers{info.examine, info.medalLimitIndex, info.flagBack, info.flagFront} == Numbers{1, 2, 101, 201});
  CHECK(player.diamond == 900);
  // One event for the settings and one for the badge; the refusal fires none.
  CHECK(CountEvents(e_event_type_corps_modify_info_success) == 2);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "applications lose their dot when they are fetched, and go when they are decided") {
  RequestApplyList();
  Answer<Protocol3718>({.apply = {{.applicantId = 8}, {.applicantId = 9}}});
  // Two applications are listed, yet the dot is 0: having fetched them counts as having seen them.
  CHECK(GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::apply) == 0);

  AgreeOrRefuseJoin(8, /*isAgreed=*/true);
  CHECK(Answer<Protocol3713>() == Protocol3713{.applicantId = 8, .join = true});
  CHECK(gCorpsData.applyList == std::vector<AllianceApplication>{{.applicantId = 9}});
  CHECK(CountEvents(e_event_type_corps_agree_or_refuse_success) == 1);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a member gets the title that the server names, or leaves the list") {
  UpOrDownTitle(dmitri, /*isUp=*/true);
  // The new title is the one in the reply, 2 for assistant, and is not worked out from the
  // direction asked for. The player's own title must not move with it.
  CHECK(Answer<Protocol3716>({.title = 2}) == Protocol3716{.memberId = dmitri, .up = true});
  CHECK(gCorpsData.memberList.back() == Member(dmitri, assistant));
  CHECK(gCorpsData.selfTitle == elite);

  KickOut(dmitri);
  CHECK(Answer<Protocol3719>().memberId == dmitri);
  // Dmitri was last in the list, so the player is now, and the alliance's own count must go down
  // along with the list.
  CHECK(Numbers{gCorpsData.memberList.back().memberId, gCorpsData.corpsInfo.curNum} == Numbers{playerId, 3});
  CHECK(CountEvents(e_event_type_corps_update_member_list) == 2);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "taking the lead costs diamonds and is told; handing it over is neither") {
  ReplaceLeader();
  Answer<Protocol3717>({.members = {Member(playerId, leader, "Alice"), Member(carol, member), Member(99, member)}});
  CHECK(gCorpsData.selfTitle == leader);
  CHECK(gCorpsData.corpsInfo.ownerName == "Alice");
  CHECK(gCorpsData.memberList.size() == 3);

  TransferLeader(dmitri);
  Answer<Protocol3729>(
      {.alliance = AllianceInfo{.id = corpsId}, .members = {Member(dmitri, leader), Member(playerId, assistant)}});
  CHECK(gCorpsData.selfTitle == assistant);
  CHECK(gCorpsData.corpsInfo.ownerId == dmitri);
  // Taking the lead cost 300 of the 1000 diamonds, and handing it over left the rest alone.
  CHECK(player.diamond == 700);
  CHECK(toasts.Texts() == Texts{"loc_guild_manage_new_leader_massage(Alice)"});
  // Each change of leader asks for the red dots again, as the player's rights have changed both
  // times.
  CHECK(WaitingRequests() == Numbers{3728, 3728});
  CHECK(CountEvents(e_event_type_corps_replace_leader_success) == 2);
}

}  // namespace
}  // namespace game
