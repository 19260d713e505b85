/*
 * Tests the two windows that list the marches in a rally or at a reinforced place, and who may
 * send whom away. Rally data reach their window through a server message, because it is opened
 * with just an id, while reinforcements are handed over in the parameters. A removal takes a press
 * on close, a question and then a request, and news may change the list in between.
 */
#include "records/alliance/data_corps.h"
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "screens/worldmap/rallies/window_636_slg_military_details.h"
#include "screens/worldmap/rallies/window_642_slg_support.h"
#include "tests/screens/worldmap/rallies/rally_game.h"

namespace game {
namespace {

constexpr const char* arrived = "loc_slg_monster_assemble_info_8";

Seen Place(const Seen& window, int64_t row) { return window.Row(row, "slider_details").At("res_anim"); }

/// An x for each of the first rows that has the button.
std::string Removable(const Seen& window) {
  // Rows beyond the last march count as '-', so three marks come back however few marches there
  // are.
  std::string marks;
  for (int64_t row = 0; row < 3; ++row) marks += Place(window, row).HasButton("close") ? 'x' : '-';
  return marks;
}

// A rally

struct RallyDetails : SLGRallyGame {
  static Seen Open(const SLGMilitaryEntry& rally) {
    // The rally must be known first: opened on an unknown id, the window does not stay.
    ServerTells({.military = {rally}});
    OpenWindow(SLGMilitaryDetailsParams{.marchId = rally.march->id});
    return Seen(WindowId::SLGMilitaryDetails);
  }
};

TEST_CASE_FIXTURE(RallyDetails, "the leader sends members away and calls the rally off") {
  const Seen window = Open(Rally(1, playerId, {Member(2, ally, 30s), Member(3, otherAlly, 5s)}));
  CHECK(Removable(window) == "xxx");
  Place(window, 1).Press("close");
  Agree("loc_slg_monster_assemble_desc_4");
  CHECK(Answer<Protocol6010>() == Protocol6010{.rallyId = 1, .joinId = 2});

  // Without member 2 the next one moves up to row 1. Of his 5 seconds 3 are left after the first
  // wait and none after the second.
  ServerTells({.military = {Rally(1, playerId, {Member(3, otherAlly, 5s)})}});
  Wait(2s);
  CHECK(Place(window, 1).Text("march_state_label") == "00:00:03");
  Wait(3s);
  CHECK(Place(window, 1).Text("march_state_label") == arrived);
  window.Row(2, "slider_details").Press("res");
  CHECK_MESSAGE(WaitingRequests().empty(), "he is in it already");

  // Row 0 is the leader's own march. To recall it ends the whole rally, so the request is 6006 and
  // not 6010.
  Place(window, 0).Press("close");
  Agree("loc_slg_monster_assemble_desc_3");
  CHECK(Answer<Protocol6006>().marchId == 1);
  ServerTells({.removed = {1}});
  CHECK_FALSE(IsWindowShow(WindowId::SLGMilitaryDetails));
  OpenWindow(SLGMilitaryDetailsParams{.marchId = 1});
  CHECK_FALSE(IsWindowShow(WindowId::SLGMilitaryDetails));
}

TEST_CASE_FIXTURE(RallyDetails, "a member pays for leaving only if he is still on the road when he confirms") {
  const Seen window = Open(Rally(1, ally, {Member(2, playerId, 30s), Member(3, otherAlly)}));
  CHECK(Removable(window) == "-x-");
  Place(window, 1).Press("close");
  Agree("loc_slg_monster_assemble_desc_5");
  CHECK(ParamsOf<SLGMarchRetreatParams>().marchId == 2);
  CloseWindow(WindowId::SLGMarchRetreat);

  Place(window, 1).Press("close");
  // The march arrives while the question is still open. The state at the moment of confirming
  // counts, so he leaves by a plain request, without the recall window and its price.
  ServerTells({.military = {Rally(1, ally, {Member(2, playerId)})}});
  Agree("loc_slg_monster_assemble_desc_5");
  CHECK(Answer<Protocol6006>().marchId == 2);
  CHECK_FALSE(IsWindowShow(WindowId::SLGMarchRetreat));
  CHECK(host::small::player.diamond == 100);
}

TEST_CASE_FIXTURE(RallyDetails, "bonuses stand under their headings, and unknown ones nowhere") {
  SLGMilitaryEntry rally = Rally(1, ally);
  // Key 77 gets no row. A value of 0.05 is shown as 5.00%, and pid leads to the provider's name
  // among the players.
  rally.benefit = {{1030, {.pid = ally, .value = 0.05}}, {77, {.pid = ally, .value = 1}}};
  const Seen window = Open(rally);
  window.Press("tag", {.id = 2});
  REQUIRE(window.RowCount() == 4);
  CHECK(window.Row(1).Text("increase_name_label") == "loc_slg_attack");
  CHECK(window.Row(2).Text("add_name_label") == "loc_slg_monster_assemble_info_16");
  CHECK(window.Row(2).Text("add_number_label") == "+5.00%");
  CHECK(window.Row(2).Text("provider_name_label") == "Carol");
  CHECK(Open(rally).Skin() == "details");
}

// Reinforcements

struct Reinforcements : SLGRallyGame {
  static Seen Open(const SLGUnitRecord& place, std::vector<SLGMarchRecord> marches) {
    OpenWindow(SLGSupportParams{.unit = place, .supportData = {.march = std::move(marches), .player = Players()}});
    return Seen(WindowId::SLGSupport);
  }
  const SLGUnitRecord front{.id = 40, .type = SLGObjectType::front, .front = SLGUnitFront{}};
  const std::vector<SLGMarchRecord> three = {Member(1, ally), Member(2, playerId), Member(3, otherAlly)};
};

TEST_CASE_FIXTURE(Reinforcements, "the place decides whom the player may send home, and whether he can reinforce it") {
  using enum CORPS_JOB_TYPE;
  // At the front a leader may send all three home, a member just himself. In his own city the
  // player sends the others home but not himself, and in an ally's city even a leader has no say
  // over others. There his own march also rules out a second one, while the front takes more.
  const struct {
    SLGUnitRecord place;
    CORPS_JOB_TYPE title;
    std::vector<SLGMarchRecord> marches;
    const char* removable;  // his own march comes first
    bool staysOpen;
    bool offersTroops;
  } cases[] = {{front, leader, three, "xxx", false, true},
               {front, member, three, "x--", false, true},
               {City(41, playerId, {}), member, three, "-xx", true, false},
               {City(42, ally, {}), leader, three, "x--", false, false},
               {City(42, ally, {}), leader, {Member(1, ally)}, "---", false, true}};
  for (const auto& each : cases) {
    gCorpsData.selfTitle = each.title;
    const Seen window = Open(each.place, each.marches);
    CHECK(Removable(window) == each.removable);
    CHECK(window.Says("loc_activity_slg_king_war_my_army") == each.staysOpen);
    // Row 3 lies below the marches and is empty, so the press asks for a new march.
    window.Row(3, "slider_details").Press("res");
    CHECK(IsWindowShow(WindowId::SLGSupport) == each.staysOpen);
    REQUIRE(IsWindowShow(WindowId::SLGTeamList) == each.offersTroops);
    if (each.offersTroops) CHECK(ParamsOf<SLGTeamListParams>().unit == each.place);
    CloseWindow(WindowId::SLGTeamList);
  }
}

TEST_CASE_FIXTURE(Reinforcements, "who has gone or come while the connection was lost has his row") {
  const Seen window = Open(front, {Member(1, ally), Member(2, playerId)});
  PushEvent(loadingQueueFinished);
  // After the reconnect the window asks for the list anew, and the reply replaces it, so the
  // marches known before vanish.
  CHECK(Answer<Protocol6035>({.march = {Member(3, otherAlly)}, .player = Players()}).objId == front.id);
  CHECK(Place(window, 0).Says("Dmitri"));
  CHECK_FALSE(Place(window, 1).Says("Carol"));
}

TEST_CASE_FIXTURE(Reinforcements, "a march that is sent home leaves its row empty") {
  gCorpsData.selfTitle = CORPS_JOB_TYPE::leader;
  const Seen window = Open(front, {Member(1, ally), Member(2, playerId, 30s)});
  CHECK(window.RowCount() == 999);
  Place(window, 0).Press("close");
  Agree("loc_activity_slg_king_war_tips_5");
  CHECK(Answer<Protocol6006>().marchId == 2);
  // Unlike a member of a rally, he pays nothing though his march is still on the road. Its row is
  // emptied and not removed, so the other march keeps row 1.
  CHECK(host::small::player.diamond == 100);
  CHECK(Place(window, 0).Skin() == "empty");
  CHECK(Place(window, 1).Says("Carol"));

  Place(window, 1).Press("close");
  Agree("loc_activity_slg_king_war_tips_4");
  // Another player's march is sent home by 6036, which names the place too, while his own went by
  // 6006.
  CHECK(Answer<Protocol6036>() == Protocol6036{.mapId = 1, .objId = 40, .marchId = 1});
  CHECK(window.Skin() == "empty");
}

}  // namespace
}  // namespace game
