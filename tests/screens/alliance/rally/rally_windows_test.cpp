/*
 * Plays alliance rallies from finding a target through gathering a team to fighting on the rally's
 * map. The fixture fills the tables and the shared rally data, and its helpers build a rally, push
 * it as a server message or open its team from the cache. The tests then press buttons and answer
 * requests in the order in which the game sends them, moving the clock where a countdown matters.
 * The tests of the map build on a second fixture, which enters a fighting rally. Several checks
 * rely on the limits and prices set in the first fixture's constructor.
 */
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/runtime.h"
#include "host/small/screen/display.h"
#include "host/small/world/world_map.h"
#include "host/windows.h"
#include "records/alliance/data_corps_rally.h"
#include "records/army/data_elite_army.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/alliance/rally/windows_rally.h"
#include "screens/hud/player/window_900_player_info_hud.h"
#include "tables/ct_corps_h3o.h"
#include "tables/ct_h3o_levels.h"
#include "tests/records/alliance/war_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;
using RallyState::Fight;
using RallyState::Muster;
using timeutils::Now;

/// A rally takes two to three members, and a player may be in two. The player has found a target.
struct RallyWindows : WarGame {
  static constexpr int64_t rallyId = 801, pointId = 61, elena = 4;

  RallyWindows() {
    using namespace CORPS_RALLY_KEY;
    // The tests count on these values: three slots in a team, two members to start, two rallies
    // per player, and two purchasable attacks, the first for 10 and the second for 2000.
    AddRows<ct_corps_config>({{muster_minutes, "10"},
                              {member_min, "2"},
                              {member_max, "3"},
                              {attack_prices, "10,2000"},
                              {join_max, "2"},
                              {attack_buy_max, "2"}});
    // The leader's reward has two entries and a member's has one, so the number of reward rows
    // tells which of the two a window shows.
    GivenRows<ct_corps_h3o>({{.h3o_level = 4, .leader_res = "1,60|2,40", .member_res = "1,30", .id = 1}});
    GivenRows<ct_h3o_levels>({{.loc_name = "gate", .id = 201}, {.loc_name = "depot", .id = 202}, {.id = 203}});
    gGVEData.todayRewardRemain = 1;
    // The target lasts five seconds and is marked as not looked at, which is why the first look at
    // it sends request 1858.
    gGVEData.rallyPointList = {{pointId, 1, Now(), Now() + 5s, RallyOfPoint::NotLooked}};
    // The map test reads the parameters with which the first of these was opened again.
    for (const WindowId hud :
         {WindowId::PlayerInfoHud, WindowId::ChatPreview, WindowId::ResourcesBar, WindowId::BattleHeroArmy})
      StandInFor(hud);
  }

  /// The first member leads.
  static RallyDetail Rally(const Numbers& members, int64_t state = Muster, int64_t id = rallyId) {
    // The list of members must not be empty, as its first entry becomes the initiator. The
    // mustering ends after ten minutes, matching muster_minutes, and the target itself lasts an
    // hour.
    RallyDetail detail{RallySummary{.rallyId = id,
                                    .state = state,
                                    .startAt = Now(),
                                    .endAt = Now() + 10min,
                                    .joined = std::ssize(members),
                                    .initiator = PlayerSummary{.playerId = members.front()},
                                    .gve = RallyTarget{1, Now(), Now() + 1h}}};
    for (const int64_t member : members) detail.member.push_back({.player = PlayerSummary{.playerId = member}});
    return detail;
  }
  static void Tell(const RallyDetail& detail) { ServerSends(21851, Message21851{.rally = detail}); }
  // The detail is cached under the fixture's rallyId whatever id it carries, so it should be built
  // with that id. With the cache filled, the team is shown without being fetched, and the list of
  // rallies holds this one alone.
  static Seen OpenTeam(const RallyDetail& detail) {
    gGVEData.rallyDetailCache[rallyId] = detail;
    gGVEData.rallyList = {*detail.rally};
    return Open(CorpsGVETeamInfoParams{rallyId});
  }
  // Gives the skin of a row, or of a node inside it, for each row from the top, so that a whole
  // list compares in one check.
  static Texts RowSkins(const Seen& window, std::string_view list, std::string_view node = "") {
    Texts skins;
    for (int64_t row = 0; row < window.RowCount(list); ++row) skins.push_back(window.Row(row, list).Skin(node));
    return skins;
  }
  static void Confirm() { Seen(WindowId::ConfirmDialog).Press("confirm"); }
};

// From the target to a rally

TEST_CASE_FIXTURE(RallyWindows, "a target is looked at once, and its card closes when its time is over") {
  small::RunTurn("a tap", [] { small::TapRallyPoint(pointId); });
  Answer<Protocol1858>();
  // The tap has already had its look answered, so opening the card must not ask again.
  OpenWindow(CorpsGVEInviteParams{pointId});
  CHECK(WaitingRequests().empty());
  const Seen card(WindowId::CorpsGVEInvite);
  CHECK(card.Text("name_label") == "loc_level_num(4)loc_war_factory_1");
  CHECK(card.RowCount("slider_prop") == 2);
  // At five seconds the countdown reads zero but the card is still open; it closes in the second
  // after.
  Wait(5s);
  CHECK(card.Text("time_label") == "00:00:00");
  Wait(1s);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVEInvite));
}

TEST_CASE_FIXTURE(RallyWindows,
                  "an invitation has the usual words or at most 100 of the player's, and opens the team") {
  OpenWindow(CorpsGVEInviteParams{pointId});
  Answer<Protocol1858>();
  Seen(WindowId::CorpsGVEInvite).Press("queren");
  const Seen input(WindowId::CorpsGVESendInvite);
  std::string wide, sent = "loc_h3o_team_words_default";
  // The preset text is the key itself, which is 26 characters long.
  CHECK(input.Text("number_label") == "26/100");
  SUBCASE("nothing is typed") {}
  SUBCASE("too much is typed at first") {
    // A wide character counts as two, so 50 of them make exactly 100 and the 51st makes 102. Here
    // the text is refused as a whole, not cut, and the player has to shorten it.
    for (int count = 0; count < 50; ++count) wide += "军";
    input.Type(wide + "军");
    input.Press("confirm");
    CHECK(LastToast() == "loc_h3o_team_words_too_long");
    CHECK(WaitingRequests().empty());
    input.Type(sent = wide);
  }
  input.Press("confirm");
  CHECK(Answer<Protocol1857>({Rally({playerId})}).chat == sent);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVEInvite));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVESendInvite));
  // The reply to the invitation has only the player in it. The team is fetched once more, and it
  // is this second reply that shows two of three members.
  CHECK(Answer<Protocol1852>({Rally({playerId, carol})}).rallyId == rallyId);
  CHECK(Seen(WindowId::CorpsGVETeamInfo).Text("muster_label") == "loc_gve_members_num(2,3)");
}

TEST_CASE_FIXTURE(RallyWindows,
                  "no rally is offered against a target that has got one, or has gone, while the connection was lost") {
  OpenWindow(CorpsGVEInviteParams{pointId});
  Answer<Protocol1858>();
  Seen(WindowId::CorpsGVEInvite).Press("queren");
  // Nothing has changed yet, so this first reconnection must leave the card open. The second one,
  // after the change, closes the card and the input above it.
  PushEvent(loadingQueueFinished);
  CHECK(IsWindowShow(WindowId::CorpsGVEInvite));
  SUBCASE("it has one") { gGVEData.rallyPointList.front().rallyId = rallyId; }
  SUBCASE("it has gone") { gGVEData.rallyPointList.clear(); }
  PushEvent(loadingQueueFinished);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVEInvite));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVESendInvite));
}

// The team

TEST_CASE_FIXTURE(RallyWindows, "a team offers what the player's role and the rally's state call for") {
  // Each case names the button's text, the request it sends, the number of reward rows and the
  // three slots. The last two differ only in the state: once the rally fights, the leader can no
  // longer remove carol, so her slot turns from "kick" to "ordinary".
  const struct {
    RallyDetail rally;
    const char* button;
    int64_t request, rewards;
    Texts slots;
  } cases[] = {
      {Rally({carol}), "loc_gve_join_in", 1853, 1, {"leader", "join", "join"}},
      {Rally({carol, playerId}), "loc_gve_leave", 1854, 1, {"leader", "ordinary", "join"}},
      {Rally({playerId, carol}), "loc_gve_start_battle", 1856, 2, {"leader", "kick", "join"}},
      {Rally({playerId, carol}, Fight), "loc_gve_enter_battle", 1852, 2, {"leader", "ordinary", "join"}},
  };
  for (const auto& [rally, button, request, rewards, slots] : cases) {
    const Seen team = OpenTeam(rally);
    CHECK(team.Text("confirm_btn/btn_label") == button);
    CHECK(team.RowCount("slider_prop") == rewards);
    CHECK(RowSkins(team, "slider_player") == slots);
    team.Press("queren");
    TakeRequest(request);
    // The request is refused, so that no reply of this case can alter the team that the next one
    // opens.
    small::DeliverRefusal(request, 1);
  }
}

TEST_CASE_FIXTURE(RallyWindows, "the host opens the team of a tapped target by the target or by its rally") {
  gGVEData.rallyPointList = {{pointId, 1, Now(), Now() + 1h, rallyId}};
  const RallyDetail rally = Rally({playerId});
  // This fills the cache, so the windows opened by the host below have their team without a reply.
  OpenTeam(rally);
  using host::event_script;
  // The first event names only the target, whose entry in the list of points leads to the rally;
  // the second names the rally itself.
  for (const event_script& target : {event_script{.key = pointId}, event_script{.rallyId = rallyId}}) {
    CloseWindow(WindowId::CorpsGVETeamInfo);
    small::RunTurn("a tap", [&] {
      host::WindowManager::GetCurrentWindowManager().OpenWindow(732, host::Event::Make(target));
    });
    CHECK(IsWindowShow(WindowId::CorpsGVETeamInfo));
  }
}

TEST_CASE_FIXTURE(RallyWindows, "a team that nobody has fetched fetches itself") {
  gGVEData.rallyPointList = {{pointId, 1, Now(), Now() + 1h, rallyId}};
  CorpsGVETeamInfoParams params{rallyId};
  SUBCASE("by its rally") {}
  // Here the rally's id is left out and must be found through the target. The request checked
  // below carries it either way.
  SUBCASE("by its target") { params = {.key = pointId}; }
  const Seen team = Open(params);
  CHECK(Answer<Protocol1852>({Rally({carol, playerId})}).rallyId == rallyId);
  CHECK(team.Text("muster_label") == "loc_gve_members_num(2,3)");
  CHECK(team.Animation() == "Push");
}

TEST_CASE_FIXTURE(RallyWindows, "after a lost connection, a rally is shown as it has become, or no more") {
  gGVEData.myJoinRallyIds = {rallyId};
  const Seen team = OpenTeam(Rally({carol, playerId}));
  const Seen list = Open(WindowId::CorpsGVETeamList);
  CHECK(list.RowCount() == 1);
  SUBCASE("it fights") {
    // The summary already says that the rally fights, but the team window takes its state from the
    // detail, hence the fetch after the event.
    gGVEData.rallyList = {*Rally({carol, playerId}, Fight).rally};
    PushEvent(loadingQueueFinished);
    Answer<Protocol1852>({Rally({carol, playerId}, Fight)});
    CHECK(team.Text("confirm_btn/btn_label") == "loc_gve_enter_battle");
  }
  SUBCASE("it is over") {
    gGVEData.rallyList.clear();
    PushEvent(loadingQueueFinished);
    CHECK_FALSE(IsWindowShow(WindowId::CorpsGVETeamInfo));
  }
  // This holds after both subcases: the list shows only rallies that still muster.
  CHECK(list.RowCount() == 0);
}

TEST_CASE_FIXTURE(RallyWindows, "a team refuses to start or to be joined beyond its limits") {
  // A leader alone is below the minimum of two members, which gives the first of the three toasts.
  OpenTeam(Rally({playerId})).Press("queren");
  const Seen team = OpenTeam(Rally({carol, dmitri, elena}));
  team.Press("queren");
  // The team is still full, yet the toast now speaks of the player's own limit. Being in two
  // rallies is therefore checked before the team's size.
  gGVEData.myJoinRallyIds = {1, 2};
  team.Press("queren");
  CHECK(small::toasts.Texts() ==
        Texts{"loc_h3o_team_member_not_enough(2)", "loc_gve_tips_team_full", "loc_gve_tips_team_limited(2)"});

  // The limit is lifted, a message leaves carol alone in the open team, and no reward remains
  // today. Joining is then possible but asks first, and request 1853 goes out only after the
  // confirmation.
  gGVEData.myJoinRallyIds = {};
  gGVEData.todayRewardRemain = 0;
  Tell(Rally({carol}));
  team.Press("queren");
  CHECK(WaitingRequests().empty());
  Confirm();
  Answer<Protocol1853>({Rally({carol, playerId})});
  CHECK(team.Text("confirm_btn/btn_label") == "loc_gve_leave");
}

TEST_CASE_FIXTURE(RallyWindows, "the leader removes a member while the rally musters, and then leads it to its map") {
  const Seen team = OpenTeam(Rally({playerId, carol, dmitri}));
  CHECK_FALSE(team.Row(0, "slider_player").HasButton("player"));
  team.Row(2, "slider_player").Press("player");
  // The floating layer offers two choices under one button name; the last is the removal, which
  // still has to be confirmed.
  const auto choices = demo::FindButtons(Seen(WindowId::FloatingLayer).Node(), "queren");
  REQUIRE(choices.size() == 2);
  small::PressButton(*choices.back().node, "queren");
  Confirm();
  CHECK(Answer<Protocol1855>({Rally({playerId, carol})}).memberId == dmitri);
  CHECK(RowSkins(team, "slider_player").back() == "join");

  team.Press("queren");
  Answer<Protocol1856>({Rally({playerId, carol}, Fight)});
  // The news of the fight comes while the detail is still being fetched. The button keeps its
  // words until replies 1852 and 1859 have opened the map, which then takes the team's place.
  Tell(Rally({playerId, carol}, Fight));
  CHECK(team.Text("confirm_btn/btn_label") == "loc_gve_start_battle");
  Answer<Protocol1852>({Rally({playerId, carol}, Fight)});
  Answer<Protocol1859>();
  CHECK(IsWindowShow(WindowId::CorpsGVEMap));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVETeamInfo));
}

TEST_CASE_FIXTURE(RallyWindows, "news of any rally leave the list of members where it is") {
  // The list gets its size before the team is opened, so that it has an area to scroll in.
  small::LayoutNode("popup_muster_team_state_gve_corps.ani", "slider_player").size = host::Size{500, 100};
  host::GUIScrollSlider& members = ListAt(View(OpenTeam(Rally({carol})).Node("slider_player")));
  members.setScrollOffset(20);
  Tell(Rally({carol}));
  CHECK(members.getScrollOffset() == 20);
}

TEST_CASE_FIXTURE(RallyWindows, "a leader whose map did not open goes there with the next tap") {
  const Seen team = OpenTeam(Rally({playerId, carol}));
  team.Press("queren");
  Answer<Protocol1856>({Rally({playerId, carol}, Fight)});
  // Starting has succeeded and only the fetch that leads to the map fails. The next tap must
  // repeat that fetch alone and not start the rally a second time.
  Refuse<Protocol1852>();
  team.Press("queren");
  CHECK(WaitingRequests() == Numbers{1852});
}

TEST_CASE_FIXTURE(RallyWindows, "only a member whom the player can remove has a button for it") {
  const Seen team = OpenTeam(Rally({playerId, carol}));
  CHECK_FALSE(team.Row(0, "slider_player").HasButton("ti"));
  CHECK(team.Row(1, "slider_player").HasButton("ti"));
  CHECK(team.Row(1, "slider_player").Shows("player_anim/frame_below"));
  // Row 2 is an empty slot. A member without a frame of his own still has one shown, whereas an
  // empty slot has none.
  CHECK_FALSE(team.Row(2, "slider_player").Shows("player_anim/frame_below"));
}

TEST_CASE_FIXTURE(RallyWindows, "a team and its members' troops close with their own rally") {
  RallyDetail rally = Rally({carol, playerId});
  // The mustering ends after two seconds and the target after nine, so that the two countdowns can
  // be told apart.
  rally.rally.edit().endAt = Now() + 2s;
  rally.rally.edit().gve.edit().endAt = Now() + 9s;
  const Seen team = OpenTeam(rally);
  team.Press("xiangqing");
  CHECK(RowSkins(Seen(WindowId::CorpsGVEMemberInfo), "slider") == Texts{"leader", "ordinary"});
  // Both events name another rally, and neither window may close on them.
  PushEvent(GveRallyBeKickOut{rallyId + 1});
  PushEvent(GveRallyOver{rallyId + 1});
  for (int second = 0; second < 5; ++second) Wait(1s);
  // After five seconds the mustering stands at zero and does not go below it, while the target has
  // 9 - 5 = 4 seconds left.
  CHECK(Texts{team.Text("muster_time"), team.Text("time_label")} == Texts{"00:00:00", "00:00:04"});

  // Removal and failure close the list of troops too. When the time runs out, only the team closes
  // and the troops stay open.
  bool showsMembers = false;
  SUBCASE("he is removed") { Tell(Rally({carol})); }
  SUBCASE("it fails") { PushEvent(GveRallyOver{rallyId}); }
  SUBCASE("its time is over") {
    showsMembers = true;
    Wait(5s);
  }
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVETeamInfo));
  CHECK(IsWindowShow(WindowId::CorpsGVEMemberInfo) == showsMembers);
}

// The list

TEST_CASE_FIXTURE(RallyWindows, "the list has the rallies that muster now, each with what the player can do there") {
  // This rally still has the mustering state but its time is up, so it must be left out, as must
  // number 5, which fights.
  RallySummary over = *Rally({carol}, Muster, 6).rally;
  over.endAt = Now();
  gGVEData.myJoinRallyIds = {2};
  gGVEData.rallyList = {*Rally({playerId}, Muster, 1).rally, *Rally({carol, dmitri, playerId}, Muster, 2).rally,
                        *Rally({carol, dmitri, elena}, Muster, 3).rally, *Rally({carol}, Fight, 5).rally, over};
  OpenWindow(WindowId::CorpsGVETeamList);
  // Rally 4 arrives as a message and is added to the open list.
  Tell(Rally({elena}, Muster, 4));
  const Seen list(WindowId::CorpsGVETeamList);
  // The rows are rallies 1 to 4: one the player leads, one he is in, one full with three members,
  // and one with room left.
  CHECK(RowSkins(list, "slider") == Texts{"leader", "join", "ordinary", "ordinary"});
  CHECK(RowSkins(list, "slider", "state_anim") == Texts{"specifics", "specifics", "max", "look"});

  const Seen row = list.Row(0);
  // The width is the share of the ten minutes that is left, out of 130: 6 of 10 minutes give 78
  // and 3 of 10 give 39. The waits add up to eleven minutes, so the last bar is held at zero.
  for (const auto& [wait, bar, width] :
       {std::tuple{4min, "bar_green", 78}, {3min, "bar_yellow", 39}, {4min, "bar_red", 0}}) {
    Wait(wait);
    CHECK(row.Shows(bar));
    CHECK(row.Node(bar).getContentSize().width == doctest::Approx(width));
  }
  // Time alone removes no row; the row stays although its mustering is over.
  CHECK(list.RowCount() == 4);
  CHECK_FALSE(row.Shows("bar_green"));
  list.Press("guanbi");
  CHECK(gGVEData.notReadRallyIdList.empty());
}

// The map

struct RallyMapWindow : RallyWindows {
  // A building's second number is its state: 0 stands, 1 is under attack and 2 is destroyed. The
  // entry fetches the rally first and the map's data after it, so the answers have to come in this
  // order.
  static Seen OpenMap(const RallyAttackProfile& attacks, const std::vector<RallyAttackRecord>& records = {},
                      const std::vector<RallyTargetBuilding>& buildings = {{201, 0}, {202, 1}, {203, 2}}) {
    gGVEData.myJoinRallyIds = {rallyId};
    EnterCorpsRallyMap(rallyId);
    Answer<Protocol1852>({Rally({carol, playerId}, Fight)});
    Answer<Protocol1859>({buildings, attacks, records});
    return Seen(WindowId::CorpsGVEMap);
  }
  // The first building is the gate, 201, only with the default buildings. The bubble opens on the
  // floating layer; the cast to a reference throws if its first child is of another type.
  static Seen TapGate() {
    Seen(WindowId::CorpsGVEMap).At("build1").Press("jianzhu");
    return Seen(View(dynamic_cast<host::NEAnimNode&>(*Seen(WindowId::FloatingLayer).Node().getChildren().at(0))));
  }
  // A negative age puts the attack into the future, as if the server's clock were ahead.
  static RallyAttackRecord Attack(seconds age, int64_t stars = 1) {
    return {.attackWhat = 201, .who = PlayerSummary{.name = "Carol"}, .star = stars, .time = Now() - age};
  }
};

TEST_CASE_FIXTURE(RallyMapWindow, "a rally's map shows its buildings as they stand, and none of an earlier target") {
  const Seen map = OpenMap({1});
  map.At("build2").Press("jianzhu");
  map.At("build3").Press("jianzhu");
  CHECK(small::toasts.Texts() == Texts{"loc_gve_tips_under_attack", "loc_gve_tips_destroyed"});
  CHECK(TapGate().Skin() == "btn1");
  // The message changes building 202 alone. With 203 destroyed from the start, that makes two of
  // three.
  ServerSends(21853, Message21853{.rallyId = rallyId, .point = RallyTargetBuilding{202, 2}});
  CHECK(map.Text("progress_anim/progress_label") == "loc_gve_destroy_schedule(2,3)");
  CHECK(map.Animation("build2/building_anim") == "dead2");

  SUBCASE("after a battle, which does not wait for it") { RequestRallyMapData(rallyId); }
  SUBCASE("after a lost connection") { PushEvent(loadingQueueFinished); }
  Answer<Protocol1859>({.point = {{201, 2}, {202, 2}, {203, 2}}});
  CHECK(map.Text("progress_anim/progress_label") == "loc_gve_destroy_schedule(3,3)");

  // The new target has one building where the old one had three. Nodes are reused, so those
  // without a building must be hidden again.
  OpenMap({1}, {}, {{202, 0}});
  CHECK(map.Text("build1/name_label") == "depot");
  CHECK_FALSE(map.Shows("build2"));
  map.Press("huicheng");
  CHECK(ParamsOf<PlayerInfoHudParams>().animationName == "Push");
  CHECK_FALSE(IsWindowShow(WindowId::BattleHeroArmy));
}

TEST_CASE_FIXTURE(RallyMapWindow, "a rally's map goes with the alliance") {
  OpenMap({1});
  ServerSends(13764, Message13764{"Carol"});
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGVEMap));
}

TEST_CASE_FIXTURE(RallyMapWindow, "without an attack left, one is bought on the way into the battle") {
  GivenBattle();
  gEliteArmyData.eliteGarrison.atkEliteId = 1;
  OpenMap({0});
  // With no attack left, the button carries the price of the first purchase.
  CHECK(TapGate().Text("btn_anim1/btn_label") == "loc_gve_attack_buy_button(10)");
  Seen(WindowId::FloatingLayer).Press("queren");
  // Confirming the troops does not start the battle yet, as an attack has to be bought first. The
  // question comes even though the window is closed meanwhile, and once it is paid for the window
  // opens again for a second confirmation.
  ConfirmTroops(EmBattleType::Camp);
  CloseWindow(WindowId::PlayerInfoEmbattle);
  Wait(100ms);
  Confirm();
  Answer<Protocol1863>();
  // The steps below need this window, so the test stops here if it is missing.
  REQUIRE(IsWindowShow(WindowId::PlayerInfoEmbattle));
  ConfirmTroops(EmBattleType::Camp);
  Wait(100ms);
  const auto start = host::pb::decodeAny<Protocol1500>(TakeRequest(1500).bytes);
  CHECK(Numbers{start.pveType, start.passId, start.rallyId} == Numbers{BattlePveType::GVE, 201, rallyId});
}

TEST_CASE_FIXTURE(RallyMapWindow, "attacks for a mop-up are sold at rising prices, up to a limit") {
  const Seen map = OpenMap({0});
  map.Press("jia");
  // The question was asked for the first purchase. By the time it is confirmed the count has moved
  // on, so the price shown no longer applies and nothing may be bought.
  gGVEData.rallyMapData.profile.edit().boughtCount = 1;  // by a late reply
  Confirm();
  CHECK(WaitingRequests().empty());
  gGVEData.rallyMapData.profile.edit().boughtCount = 0;

  // The mop-up without an attack leads to the purchase, and its reply sets off request 1516 by
  // itself. The counter thus goes up to 1 and back to 0 without another press.
  TapGate().Press("saodang");
  Wait(100ms);
  Confirm();
  Answer<Protocol1863>();
  CHECK(map.Text("progress_anim/number_label") == "loc_h3o_times_left(1)");
  CHECK(Answer<Protocol1516>().passId == 201);
  CHECK(map.Text("progress_anim/number_label") == "loc_h3o_times_left(0)");
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));

  map.Press("jia");
  // The second purchase has the second price. Confirming it sends nothing here.
  CHECK(Seen(WindowId::ConfirmDialog).Says("{T=rich/diamond_12.png}{C=#FF6D5A}2000"));
  Confirm();
  CHECK(WaitingRequests().empty());

  // The second number is the attacks already bought, and two is the limit. The button then turns
  // grey and shows no price.
  OpenMap({0, 2});
  const Seen bubble = TapGate();
  CHECK(Texts{bubble.Skin("btn_anim1"), bubble.Text("btn_anim1/btn_label")} == Texts{"grey_kc1", "loc_attack"});
  bubble.Press("saodang");
  CHECK(LastToast() == "loc_gve_tips_buy_limited");
}

TEST_CASE_FIXTURE(RallyMapWindow, "an attack that is bought late mops up no building that the player has left") {
  OpenMap({0});
  TapGate().Press("saodang");
  Wait(100ms);
  Confirm();
  Wait(requestTimeout);
  // The bubble is closed and opened anew on the same building before the late reply comes. The
  // mop-up belongs to the bubble it was ordered from, so the new one must not start it.
  TouchOutside();
  TapGate();
  Answer<Protocol1863>();
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(RallyMapWindow,
                  "the log has the newest attack first, and follows it unless the player reads further down") {
  // The records come with the newest at the end, and the log has to turn them round.
  std::vector<RallyAttackRecord> records(10, Attack(25h));
  records.insert(records.end(), {Attack(2h + 5min), Attack(30s), Attack(-1h, 3)});
  const Seen map = OpenMap({1}, records);
  map.Press("rizhi");
  const Seen log = map.At("fight_log_anim");
  CHECK(log.Text("time_label") == "loc_badarmy_time_left(01:00:00,0,1,0,0)");
  // The newest attack has three stars and reads as a destruction; those with one star read as a
  // plain attack.
  CHECK(log.Row(0).Text("desc_label") == "loc_gve_destroy(Carol,gate)");
  // An age of 30 seconds and one that lies in the future both show as one minute, the smallest age
  // there is.
  const Texts ages = {"1loc_minute_long", "1loc_minute_long", "2loc_hour_long5loc_minute_long",
                      "1loc_hour_long0loc_minute_long"};
  for (int64_t row = 0; row < std::ssize(ages); ++row) CHECK(log.Row(row).Text("time_label") == ages[row]);

  host::GUIScrollSlider& list = ListAt(View(log.Node("slider")));
  // The limit lies between 41 and 42. Up to 41 a new record takes the list back to the top, while
  // at 42 the player counts as reading and the list stays where it is.
  for (const auto& [scrolled, after] : {std::pair{41.0, 0.0}, {42.0, 42.0}}) {
    list.setScrollOffset(scrolled);
    ServerSends(21853, Message21853{.rallyId = rallyId, .record = Attack(0s)});
    CHECK(list.getScrollOffset() == after);
  }
  // The dot is lit even though the log is open, and closing the log puts it out.
  CHECK(map.Shows("fight_log/reddot"));
  // Row 0 is now the attack with one star that arrived last, no longer the destruction.
  log.Row(0).Press("queren");
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_gve_attack(Carol,gate)"));
  TouchOutside();
  map.Press("guanbi");
  CHECK_FALSE(map.Shows("fight_log/reddot"));
  CHECK_FALSE(map.Shows("fight_log_anim"));
}

}  // namespace
}  // namespace game
