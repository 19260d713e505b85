/*
 * Checks the card that opens over a target on the map, be it a monster, city, resource, boss or
 * front: where it stands, which touches it takes, what it shows and what its buttons order. A test
 * opens it with a unit and perhaps the id of a march already there; where an event shapes the
 * contents, the server reports that event first. Orders that need troops are read from the
 * parameters of the troop list, others from the request they send. Some are allowed only to a
 * player inside the king war's area.
 */
#include "screens/worldmap/targets/window_621_slg_union_map_tip.h"
#include "core/timeutils.h"
#include "host/small/screen/display.h"
#include "records/events/data_activity.h"
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "screens/worldmap/rallies/window_634_slg_assemble_set_fight.h"
#include "tests/screens/worldmap/view/map_view_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum host::EVENT_TYPE;

constexpr WindowId cardId = WindowId::SLGUnionMapTip;
constexpr int64_t eventId = 7;

struct CardGame : MapViewGame {
  CardGame() { small::LayoutNode("popup_621.ani", "board_node").size = host::Size{200, 100}; }

  // The default spot is the one from which the board's place is reckoned, so there the board is
  // moved only by its fixed 35 to the right.
  static Seen Open(const SLGUnitRecord& unit, int64_t marchId = 0, Offset at = {360, 180}) {
    OpenWindow(SLGUnionMapTipParams{.unit = unit, .worldPos = at, .marchId = marchId});
    return Seen(cardId);
  }
  // The order matters: the table row gives the event its kind, the first reply makes it known, and
  // then its details are asked for by id. Any id that the caller has put into the details is
  // replaced.
  static void GivenEvent(int64_t kind, ActivityRecord details) {
    GivenRows<ct_activity>({{.activity_id = eventId, .module_id = kind}});
    RequestAllActivity();
    Answer<Protocol2100>({.activities = {{.activityId = eventId, .startAt = Now(), .duration = 1h}}});
    details.activityId = eventId;
    RequestActivityById(eventId);
    Answer<Protocol2101>({.activities = details});
  }
  static void MoveIntoKingWar() { gSLGData.mapDesc[1].coord = MapTile{110, 110}; }
  /// What the troop list was opened for; "" when it was not.
  static std::string TakeOrder() {
    if (!IsWindowShow(WindowId::SLGTeamList)) return "";
    // Closing the list lets the next call tell a new order from this one. The parameters can still
    // be read afterwards.
    CloseWindow(WindowId::SLGTeamList);
    CHECK_FALSE(IsWindowShow(cardId));
    return ParamsOf<SLGTeamListParams>().attackType;
  }
};

TEST_CASE_FIXTURE(CardGame, "a card stands on the side of its target where there is room") {
  // In x the place is the target's distance from 360 plus 35, as in 621 - 360 + 35 = 296. In y it
  // is the distance from 180, moved 35 down for a target above that height and up for one below:
  // 201 gives 21 - 35 = -14 with the anchor at the board's top, 159 gives 14 with it at the
  // bottom. A board 121 high is no longer centred at the default spot but begins to the right of
  // it.
  const struct {
    Offset at;
    double boardHeight;
    host::Point place, anchor;
  } cases[] = {{{360, 180}, 100, {35, 0}, {0.5, 0.5}}, {{360, 201}, 100, {35, -14}, {0.5, 1}},
               {{360, 159}, 100, {35, 14}, {0.5, 0}},  {{360, 180}, 121, {35, 0}, {0, 0.5}},
               {{621, 300}, 100, {296, 85}, {1, 0.5}}, {{99, 180}, 100, {-226, 0}, {0, 0.5}}};
  host::NEAnimNode& board = Open(Monster(1, {11, 11})).Node("board_node");
  for (const auto& each : cases) {
    // The size is set before the card opens again, because the place depends on the board's
    // height.
    board.setContentSize(200, each.boardHeight);
    Open(Monster(1, {11, 11}), 0, each.at);
    CHECK(board.getPosition() == each.place);
    CHECK(board.getAnchorPoint() == each.anchor);
  }
}

TEST_CASE_FIXTURE(CardGame, "a touch beside the unfolded card closes it and goes on to the map") {
  Open(Monster(1, {11, 11}));
  Wait(1s);
  // The board's lower left corner is at 360 + 35 - 100 = 295 and 180 - 50 = 130. At 159 from it
  // the card takes the touch; at 161 the touch goes through to the map.
  CHECK_FALSE(small::TouchScreen({295 + 159, 130 + 79}).isScene);
  CHECK(IsWindowShow(cardId));
  // Comparing the counts shows that closing the card by such a touch sends no event to show the
  // HUD.
  const int64_t hudShowings = CountEvents(EVENT_TYPE::e_event_type_show_hud_ui);
  CHECK(small::BeginTouch({295 + 161, 130 + 79}).isScene);
  CHECK_FALSE(IsWindowShow(cardId));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_show_hud_ui) == hudShowings);
}

TEST_CASE_FIXTURE(CardGame, "back from its help, a card takes the touches on its own board again") {
  const Seen card = Open(Monster(1, {11, 11}));
  card.Press("xinxi");
  // The board is half as high while the help is open. A touch at height 79 would miss a board of
  // 50, so it is taken only if the area is measured again on the way back.
  card.Node("board_node").setContentSize(200, 50);
  Wait(1s);
  card.Node("board_node").setContentSize(200, 100);
  card.Press("fanhui");
  CHECK_FALSE(small::TouchScreen({295 + 159, 130 + 79}).isScene);
  CHECK(IsWindowShow(cardId));
}

TEST_CASE_FIXTURE(CardGame, "a monster's card has its rewards, a help and an attack") {
  const Seen card = Open(Monster(1, {11, 12}));
  CHECK(card.Text("coordinate_label") == "loc_slg_map_coordinate(11,12)");
  CHECK(card.Text("fighting_label2") == "2,500");
  CHECK(card.RowCount("slider_reward") == 1);
  card.Press("xinxi");
  CHECK(card.At("npc_info").Says("loc_slg_monster_help"));
  card.Press("fanhui");
  CHECK(card.Animation() == "npc");
  CHECK(CountEvents(e_event_trigger_event_enter_slg_monster_ui) == 1);
  card.Press("gongji");
  CHECK(TakeOrder() == SLGAtkType::attack);
}

TEST_CASE_FIXTURE(CardGame, "an enemy's city can be attacked only from and in the king war") {
  SLGUnitRecord city = City(1, enemy, {120, 120});
  // This is more than the 1000 that the defence is measured against. The text keeps the 1200, and
  // the bar is 150 wide.
  city.city.edit().defense = 1200;
  const Seen card = Open(city);
  CHECK(card.Text("corps_label2") == "Wolves");
  CHECK(card.Text("queue_label") == "x0");
  CHECK(card.Text("morale_anim/morale_label2") == "1200/1000");
  CHECK(card.Node("morale_anim/bar").getContentSize() == host::Size{150, 12});
  card.Press("jingong");
  CHECK(LastToast() == "loc_activity_slg_king_war_tips_3");
  // Both places count: from outside the area the player gets a toast, and from inside it he still
  // cannot rally against a city at {20, 20}.
  MoveIntoKingWar();
  Open(City(2, 999, {20, 20})).Press("jijie");
  CHECK(TakeOrder() == "");

  Open(city).Press("dropdown");
  card.Press("sort", {.id = 1});
  CHECK(card.Shows("align"));
  // Entry 1 has left the list unfolded, while entry 3 folds it and sets the 30 minutes. The card's
  // next opening shows 5 minutes again.
  card.Press("sort", {.id = 3});
  CHECK_FALSE(card.Shows("align"));
  card.Press("jijie");
  CHECK(TakeOrder() == SLGAtkType::rally);
  CHECK(gSLGData.assembleTime == 30min);
  CHECK(Open(city).Text("time_label") == "5loc_minute_long");
}

TEST_CASE_FIXTURE(CardGame, "the cities of the player and his allies") {
  Open(City(1, ally, {12, 12})).Press("yuanzhu");
  CHECK(TakeOrder() == SLGAtkType::reinforce);
  CHECK(CountEvents(e_event_trigger_event_enter_slg_ally_ui) == 1);

  // With a march already there, the same button first asks for confirmation and then sends a
  // request about that march, which costs no diamonds.
  Open(City(1, ally, {12, 12}), /*marchId=*/5).Press("yuanzhu");
  CHECK_FALSE(IsWindowShow(cardId));
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(Answer<Protocol6006>().marchId == 5);
  CHECK(small::player.diamond == 100);

  Open(City(2, playerId, {10, 10})).Press("queue");
  CHECK(Answer<Protocol6035>().objId == 2);
  Open(City(2, playerId, {10, 10})).Press("jidi");
  CHECK(WaitingRequests() == Numbers{6002});
}

TEST_CASE_FIXTURE(CardGame, "a resource is free, another's or the player's") {
  SLGUnitRecord mine = Resource(1, {12, 12});
  const auto takenBy = [&](int64_t player, seconds duration = 13s) {
    // March 5 has been gathering 2.5 a second for 10 seconds. One second later 11 * 2.5 = 27.5 is
    // shown as 27, and 13 - 11 = 2 seconds remain. After another 1.1 seconds the card has closed,
    // with 0.9 still to run.
    mine.resource.edit().occupier = SLGResourceOccupier{player, 5, 2.5, TimingRecord{Now() - 10s, duration}};
    return Open(mine);
  };
  const Seen card = Open(mine);
  CHECK(card.Text("collect_label4") == "loc_armoury_speed_per_hour(7200)");
  CHECK(CountEvents(e_event_trigger_event_enter_slg_resource_gold_ui) == 1);
  card.Press("btn");
  CHECK(Answer<Protocol6004>() == Protocol6004{.targetId = 1, .point = MapTile{12, 12}, .action = SLGAtkType::gather});

  CHECK(takenBy(ally).Text("collect_btn_anim/collect_label") == "{C=#458CC2}Carol {C=#634323}loc_slg_resource_desc_6");
  CHECK_FALSE(card.HasButton("btn"));

  takenBy(playerId);
  Wait(1s);
  CHECK(card.Text("collect_label2") == "00:00:02");
  CHECK(card.Text("collect_label4") == "27");
  Wait(1100ms);
  CHECK_FALSE(IsWindowShow(cardId));

  // These 9 seconds had run out before the card opened. It shows the hourly rate as for a free
  // resource, yet its button still concerns march 5.
  takenBy(playerId, 9s);
  Wait(1s);
  CHECK(card.Text("collect_label4") == "loc_armoury_speed_per_hour(7200)");
  card.Press("btn");
  CHECK(Answer<Protocol6006>().marchId == 5);
}

TEST_CASE_FIXTURE(CardGame, "a rally target's card depends on whose boss it is") {
  const Seen card = Open(RallyMonster(1, {12, 12}));
  // The event comes only some time after the opening. The bosses' cards below do not add to its
  // count.
  CHECK(CountEvents(e_event_trigger_event_enter_slg_assemble_monster_ui) == 0);
  Wait(1s);
  CHECK(CountEvents(e_event_trigger_event_enter_slg_assemble_monster_ui) == 1);
  CHECK(card.Text("muster_btn_anim/btn_label") == "loc_guild_gather");
  card.Press("shezhi");
  CHECK(ParamsOf<SLGAssembleSetFightParams>().cfgId == 1);

  GivenEvent(ActivityType::eventArtillery, {.mapBoss1 = MapBoss1Detail{.remainAlliBossReward = 4}});
  const struct {
    int64_t cfgId, owner;
    std::string animation;
  } cases[] = {{worldBoss, playerId, "muster"},     {worldBoss, ally, "muster2"},
               {upgradeBoss, playerId, "muster"},   {upgradeBoss, ally, "muster2"},
               {allianceBoss, ally, "boss_corps1"}, {allianceBoss, enemy, "boss_corps2"}};
  for (const auto& each : cases) {
    const SLGUnitPlacementBoss boss{.cfgId = each.cfgId, .pid = each.owner, .lifetime = TimingRecord{Now(), 60s}};
    CHECK(Open(Boss(1, {12, 12}, boss)).Animation() == each.animation);
  }
  Wait(2s);
  CHECK(card.Text("muster2_name") == "loc_activity_slg_boss_belong(Ingrid,00:00:58)");
  CHECK(card.Text("reward_desc_label") == "loc_activity_slg_boss_tips_2(4)");
  CHECK(CountEvents(e_event_trigger_event_enter_slg_assemble_monster_ui) == 1);
}

TEST_CASE_FIXTURE(CardGame, "against his upgrade boss the player may catch up with rallies in a row") {
  const auto rallyAt = [](const MapBoss2Detail& progress) {
    GivenEvent(ActivityType::northBattlefield, {.mapBoss2 = progress});
    Open(Boss(1, {12, 12}, {.cfgId = upgradeBoss, .pid = playerId})).Press("jijie");
  };
  // At level 20, with a best of 30, the dialog names 28 as the goal and offers five rallies in a
  // row. At 27 a touch outside turns the offer down and leaves a single rally without a count, and
  // at 28 the list opens with no dialog in between. With autoRally set, a request is sent and no
  // list opens.
  rallyAt({.lvl = 20, .historyLvl = 30});
  CHECK(Seen(WindowId::ConfirmDialog2).Says("loc_activity_slg_upgrade_monster_auto_4(30,28,5,28)"));
  Seen(WindowId::ConfirmDialog2).Press("confirm");
  CHECK(TakeOrder() == SLGAtkType::rally);
  CHECK(ParamsOf<SLGTeamListParams>().rallyCount == 5);

  rallyAt({.lvl = 27, .historyLvl = 30});
  TouchOutside();
  CHECK(TakeOrder() == SLGAtkType::rally);
  CHECK_FALSE(ParamsOf<SLGTeamListParams>().rallyCount);

  rallyAt({.lvl = 28, .historyLvl = 30});
  CHECK(TakeOrder() == SLGAtkType::rally);

  rallyAt({.autoRally = MapBossAutoRally{2}});
  CHECK(TakeOrder() == "");
  CHECK(Answer<Protocol6033>().activityId == eventId);
}

TEST_CASE_FIXTURE(CardGame, "a front's card follows the stage of the king war") {
  const SLGUnitFront contested{
      .cfgId = 1, .activityId = eventId, .occupiedStartAt = timeutils::Now() - 50s, .power = 9000};
  SLGUnitFront taken = contested;
  taken.occupied = true;
  CHECK(Open(Front(1, {120, 120}, 0, contested)).Animation() == "fortrees1");
  const struct {
    std::string state;
    int64_t holder;
    SLGUnitFront front;
    std::string animation, says;
  } cases[] = {{"match", 0, contested, "fortrees1", "loc_activity_slg_building_2"},
               {"settle", ownAlliance, taken, "fortrees4", "loc_activity_slg_building_3"},
               {"fight", ownAlliance, taken, "fortrees4", "loc_activity_slg_king_war_progress_end"},
               {"fight", 0, contested, "fortrees2", "loc_activity_slg_king_war_sheet1_tips_3"},
               {"fight", otherAlliance, contested, "fortrees2", "9,000"},
               {"fight", ownAlliance, contested, "fortrees3", "00:00:50"}};
  // While the fight lasts, the holder decides between fortrees2 and fortrees3, but a front already
  // taken looks as it does when the war is settled.
  for (const auto& each : cases) {
    GivenEvent(ActivityType::kingWar, {.frontScramble = FrontScrambleDetail{.state = each.state}});
    const Seen card = Open(Front(1, {120, 120}, each.holder, each.front));
    CHECK(card.Animation() == each.animation);
    CHECK(card.Says(each.says));
  }

  // A march of the player's turns fortrees3 into fortrees5. The front had been held for 50 seconds
  // at the opening: after 49 more it is at 99 and the card stays, and at 100 the card closes.
  const Seen card = Open(Front(1, {120, 120}, ownAlliance, contested), /*marchId=*/5);
  CHECK(card.Animation() == "fortrees5");
  CHECK(card.Node("exp_progress").getContentSize() == host::Size{90, 12});
  Wait(49s);
  CHECK(IsWindowShow(cardId));
  Wait(1s);
  CHECK_FALSE(IsWindowShow(cardId));
}

TEST_CASE_FIXTURE(CardGame, "an alliance with two fronts can only reinforce") {
  // Buttons 1, 2 and 3 order a rally, an attack and a reinforcement. Each press gets fresh details
  // of the event, in which the player's alliance holds as many fronts as asked for.
  const auto press = [](size_t frontsHeld, int64_t holder, int64_t id) {
    const FrontScrambleFront own{.occupier = FrontScrambleOccupier{.alliance = AllianceSummary{.alliId = ownAlliance}}};
    GivenEvent(ActivityType::kingWar,
               {.frontScramble = FrontScrambleDetail{.state = "fight", .front = std::vector(frontsHeld, own)}});
    Open(Front(1, {120, 120}, holder, {.cfgId = 1, .activityId = eventId})).Press("fortrees", {.id = id});
    return TakeOrder();
  };
  CHECK(press(0, ownAlliance, 3) == "");
  CHECK(LastToast() == "loc_activity_slg_king_war_tips_3");
  MoveIntoKingWar();
  CHECK(press(1, otherAlliance, 1) == SLGAtkType::rally);
  CHECK(press(1, otherAlliance, 2) == SLGAtkType::attack);
  CHECK(press(2, otherAlliance, 1) == "");
  CHECK(press(2, otherAlliance, 2) == "");
  CHECK(LastToast() == "loc_activity_slg_king_war_1_tips_1");
  CHECK(press(2, ownAlliance, 3) == SLGAtkType::reinforce);
}

}  // namespace
}  // namespace game
