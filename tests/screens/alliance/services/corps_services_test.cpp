/*
 * Checks the rules behind the alliance's donations, help, technologies and building on the records
 * alone, without opening a window. A request function sends a protocol, and its answer is what
 * updates the records, takes the price and raises events, so a case compares gold, diamonds,
 * material or contribution after answering. Where a function is called twice before the answer,
 * the second call must send nothing. The cases start with 1000 diamonds.
 */
#include "host/small/world/city.h"
#include "protocol/module_12_building.h"
#include "records/alliance/data_corps_building.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/data_corps_tech.h"
#include "records/player/data_resource.h"
#include "tables/ct_corps_donate.h"
#include "tables/ct_corps_tech.h"
#include "tests/records/alliance/corps_game.h"

namespace game {
namespace {

using host::small::city;
using host::small::player;
using enum EVENT_TYPE;

// Donations

int64_t DonateDot() { return GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::donate); }

TEST_CASE_FIXTURE(CorpsMemberGame, "the dot of the donations counts those of gold that are left, and the open chests") {
  GivenRows<ct_corps_donate>({{.id = 1, .res = 100}, {.id = 2, .res = 200}, {.id = 3, .res = 300}});
  // Plays a donation by somebody else, which the server pushes without being asked, and returns
  // the dot that follows from today's material.
  const auto othersDonate = [](int64_t today) {
    ServerSends(13763, Message13763{AllianceDonation{.totalMaterialNum = 900, .todayMaterialNum = today}});
    return DonateDot();
  };
  CHECK(othersDonate(300) == 1);  // the player's own donations are not known yet
  CHECK(gCorpsData.corpsInfo.materialNum == 900);
  CHECK(CountEvents(e_event_type_corps_receive_donate_push) == 1);

  RequestCorpsDonateInfo();
  Answer<Protocol3708>({.memberDonate = MemberDonation{}});
  // An open chest makes the dot 1, whatever gold donations are left. At 99 no chest is reached,
  // and the dot counts the five donations instead.
  CHECK(DonateDot() == 1);
  CHECK(othersDonate(99) == 5);

  // Six donations are more than the five of a day, and the rest must stop at 0 and not go
  // negative. Chest 1 is claimed, so 199 opens nothing new, while 200 reaches chest 2.
  SetCorpsMemberDonateInfo({.ordinaryDonate = 6, .rewardId = {1}});
  CHECK(Numbers{othersDonate(199), othersDonate(200)} == Numbers{0, 1});

  RequestDonateBox(2);
  // The second call comes while the first is unanswered. If it were sent too, the chest would be
  // claimed twice.
  RequestDonateBox(2);
  Answer<Protocol3710>({.award = Award{.resources = {{ZULResourceType::DIAMOND, 30}}}});
  CHECK(WaitingRequests().empty());
  CHECK(Numbers{DonateDot(), player.diamond} == Numbers{0, 1030});
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a donation of gold takes the gold that is there, and the diamonds for the rest") {
  // The second argument is the number of diamonds that make up for missing gold. Any but zero sets
  // the flag in the request; below, the last 400 gold go together with 2 diamonds.
  RequestDonate(CorpsDonateType::gold, 0);
  CHECK(Answer<Protocol3709>({.memberDonate = MemberDonation{.ordinaryDonate = 1}}) == Protocol3709{1, false});
  CHECK(Numbers{player.gold, player.diamond, DonateDot()} == Numbers{400, 1000, 4});
  RequestDonate(CorpsDonateType::gold, 2);
  CHECK(Answer<Protocol3709>() == Protocol3709{1, true});
  CHECK(Numbers{player.gold, player.diamond} == Numbers{0, 998});
}

TEST_CASE_FIXTURE(CorpsMemberGame, "each donation of diamonds has its price, and those beyond the list the last") {
  Numbers paid;
  for (int64_t number = 1; number <= 4; ++number) {
    const int64_t before = player.diamond;
    RequestDonate(CorpsDonateType::diamond, 0);
    // A double tap must not pay twice, so this call is dropped while the first one waits.
    RequestDonate(CorpsDonateType::diamond, 0);
    Answer<Protocol3709>({.memberDonate = MemberDonation{.seniorDonate = number}});
    paid.push_back(before - player.diamond);
  }
  // The list ends at 80, so the fourth donation repeats the third's price instead of reading past
  // the end.
  CHECK(paid == Numbers{20, 40, 80, 80});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(CorpsMemberGame, "the first donation after midnight costs what the first one costs") {
  SetCorpsMemberDonateInfo({.seniorDonate = 3});  // yesterday's
  RequestDonate(CorpsDonateType::diamond, 0);
  // The price follows the count in the answer, not the one known before. A count of 1 makes this
  // the first donation, at 20; going by yesterday's 3 would take 80.
  Answer<Protocol3709>({.memberDonate = MemberDonation{.seniorDonate = 1}});
  CHECK(player.diamond == 1000 - 20);
}

// Help

TEST_CASE_FIXTURE(CorpsMemberGame, "helping everybody leaves the player's own requests, and no dot") {
  const auto of = [](int64_t sender) { return AllianceHelpRequest{.sender = AllianceHelpSender{sender}}; };
  RequestCorpsHelp();
  // Requests are counted one by one, not by sender: carol's two and dmitri's one make three.
  Answer<Protocol3726>({.helps = {of(carol), of(dmitri), of(playerId), of(carol)}});
  CHECK(GetCorpsHelpExceptSelfNum() == 3);
  RequestCorpsHelpAll();
  Answer<Protocol3727>();
  CHECK(gCorpsData.helpInfo == std::vector{of(playerId)});
  CHECK(GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::help) == 0);
}

// Technologies

TEST_CASE_FIXTURE(CorpsMemberGame, "the first technology with the most votes leads, and a vote changes known ones") {
  RequestCorpsTech();
  CHECK(Answer<Protocol3720>({.list = {{.techId = 100}, {.techId = 200}}}).allianceId == corpsId);
  CHECK(GetVoteMaxTechId().techId == 0);

  VoteTech(200);
  // Technologies 200 and 100 both have two votes. The tie goes to 100 because it is first in the
  // known list, although the answer names 200 first. Technology 300 has the most votes but is not
  // in that list, so it is ignored.
  Answer<Protocol3721>({.tech = {{.techId = 200, .memberIds = {carol, playerId}},
                                 {.techId = 100, .memberIds = {4, 5}},
                                 {.techId = 300, .memberIds = {6, 7, 8}}}});
  CHECK(Numbers{GetVoteMaxTechId().techId, GetVoteMaxTechId().count} == Numbers{100, 2});
  CHECK(Numbers{GetIsHasVoteByTechId(100), GetIsHasVoteByTechId(200), GetIsHasVoteByTechId(300)} == Numbers{0, 1, 0});
  CHECK(CountEvents(e_event_type_corps_update_tech_list) == 1);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a research costs the material of the next level, as far as there is any") {
  // The rows from 101 on are the levels of technology 100. The count stops at the gap before 104,
  // which makes 2 the highest level.
  GivenRows<ct_corps_tech>({{.id = 100}, {.id = 101, .cost_goods = 30}, {.id = 102, .cost_goods = 80}, {.id = 104}});
  SetCorpsTechList({{.techId = 100}});
  CHECK(CorpsTech(100).maxLevel == 2);
  CHECK_FALSE(GetIsHasTechUpgrading());
  // Level 1 costs 30 and leaves 70. Level 2 costs 80, and the material stops at 0 instead of
  // falling to -10.
  for (const auto& [level, material] : {std::pair{1, 70}, {2, 0}}) {
    UpgradeTech(100);
    Answer<Protocol3722>({.tech = AllianceTechState{.techId = 100, .level = level, .techUpEndTime = 1ms}});
    CHECK(gCorpsData.corpsInfo.materialNum == material);
  }
  CHECK(GetIsHasTechUpgrading());
  // At the highest level there is no next row to pay for, so nothing may be sent.
  UpgradeTech(100);
  CHECK(WaitingRequests().empty());
}

// The building

TEST_CASE_FIXTURE(CorpsMemberGame, "the building is rebuilt for gold, and changes its shape for contribution") {
  GivenRows<ct_trans>({{.id = 1, .type = 2, .level = 1, .tech_level = 201, .tans_contribute_cost = 10},
                       {.id = 2, .type = 0, .level = 1, .tech_level = 101},
                       {.id = 3, .type = 2, .level = 3, .tech_level = 201, .tans_contribute_cost = 30}});
  // Three rows give two shapes, since type 2 has a row for each of two building levels. The list
  // is sorted by type, so 2 comes last although its row is first in the table.
  REQUIRE(GetCorpsBuildAllCfg().size() == 2);
  CHECK(GetCorpsBuildAllCfg().back()->type == 2);
  // No row has level 2, and the cost must then be empty, not that of a neighbouring level.
  CHECK_FALSE(GetCorpsBuildCost(2, 2));

  ZULBuilding hall{.id = 4, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ArmyGroup, .level = 3};
  RequestRebuildCorpsBuilding(2);
  Answer<Protocol1209>({.allianceBuilding = hall});
  CHECK(Numbers{player.gold, player.diamond} == Numbers{0, 998});

  // The contribution is kept in two places, the resources and the member's entry. A change of
  // shape has to lower both by the 30 that level 3 costs, or the windows would disagree.
  gResourceData.contributionNum = 100;
  UpdateCorpsMember({{.memberId = playerId, .contributionNum = 100}});
  hall.jsonExtData = R"({"armyGroupBuildingShapeType":2})";
  RequestCorpsChangeBuild(2);
  CHECK(Answer<Protocol1212>({.alliBuilding = hall}).shapeType == 2);
  CHECK(city.Building(4)->jsonExtData == hall.jsonExtData);
  CHECK(GetSelfCorpsMember()->contributionNum == 70);
  CHECK(gResourceData.contributionNum == 70);
  CHECK(CountEvents(e_event_army_group_change_shape_success) == 2);
}

}  // namespace
}  // namespace game
