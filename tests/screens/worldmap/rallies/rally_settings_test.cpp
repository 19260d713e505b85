/*
 * Tests the settings of rallies: the power for one type of rally, and the window in which troops
 * are set to join rallies by themselves. The second takes its ticks from gSLGData.autoJoin when it
 * opens, sends them as Protocol6012 and passes the new period on to the intelligence window. A
 * running period sets the close flag in the request.
 */
#include "records/heroes/data_hero.h"
#include "screens/worldmap/rallies/window_634_slg_assemble_set_fight.h"
#include "tables/ct_hero.h"
#include "tables/ct_slg_assemble_auto.h"
#include "tests/screens/worldmap/rallies/rally_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(SLGRallyGame, "the switch counts at once, and a power only when it is a number") {
  const Seen window = Open(SLGAssembleSetFightParams{.cfgId = stronghold});
  CHECK(window.Shows("number_label"));
  window.Press("tick");
  // The tick is stored before confirm is pressed, under type 3 of the stronghold's row.
  CHECK(GetAssemblePowerIsOpen(3));
  for (const char* text : {"", ".", "1.2.3"}) {
    window.Type(text);
    window.Press("confirm");
    CHECK(WaitingRequests().empty());
  }
  // The fraction is cut off, not rounded: 1200.9 becomes 1200. The window closes before the reply
  // arrives.
  window.Type("1200.9");
  window.Press("confirm");
  CHECK_FALSE(IsWindowShow(WindowId::SLGAssembleSetFight));
  CHECK(Answer<Protocol6034>() == Protocol6034{.type = 3, .power = 1200, .open = true});

  OpenWindow(SLGAssembleSetFightParams{.cfgId = stronghold});
  CHECK_FALSE(Seen(WindowId::SLGAssembleSetFight).Shows("number_label"));
}

struct AutoJoin : SLGRallyGame {
  AutoJoin() {
    GivenRows<ct_slg_assemble_auto>({{.id = 1}, {.id = 2}});
    UpdateSLGTroop({{.troopId = 1, .heroId = {1}}, {.troopId = 3, .heroId = {2}}});
  }
  static Seen Open(const Protocol6011Reply& state) {
    gSLGData.autoJoin = state;
    OpenWindow(WindowId::SLGAutoAssemble);
    return Seen(WindowId::SLGAutoAssemble);
  }
};

TEST_CASE_FIXTURE(AutoJoin, "what is ticked at the opening depends on whether there is a period") {
  const TimingRecord over{.startTime = timeutils::Now() - 60s, .duration = 60s};
  // With no period, stored troop 3 and type 2 bring up both formed troops. With a period that has
  // just ended the stored troops stand, less troop 4, which was never formed. While one runs, the
  // request has close set and the time label is filled.
  const std::pair<Protocol6011Reply, Protocol6012> cases[] = {
      {{}, {}},
      {{.troopId = {3}, .type = {2}}, {.troopId = {1, 3}, .type = {2}}},
      {{.troopId = {3, 4}, .timing = over}, {.troopId = {3}}},
      {{.troopId = {3}, .timing = FromNow(60s)}, {.troopId = {3}, .close = true}}};
  for (const auto& [state, sent] : cases) {
    const Seen window = Open(state);
    CHECK(window.Text("time_label").empty() == !sent.close);
    window.Press("confirm");
    CHECK(Refuse<Protocol6012>() == sent);
  }
}

TEST_CASE_FIXTURE(AutoJoin, "while it runs only the troops can be changed, and the reply leads to the intelligence") {
  const Seen window = Open({.troopId = {1}, .type = {1}, .timing = FromNow(60s)});
  Wait(2s);
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_enter_slg_auto_assemble_ui) == 1);
  window.Row(0).Press("duigou");
  // The type stays as it is, since the press on it has no effect, but troop 3 can still be added.
  CHECK(window.Row(0).Skin("tick_anim") == "grey");
  window.At("army_anim3").Press("card");
  window.Press("confirm");
  CHECK(Answer<Protocol6012>({.timing = FromNow(90s)}) == Protocol6012{.troopId = {1, 3}, .type = {1}, .close = true});
  CHECK_FALSE(IsWindowShow(WindowId::SLGAutoAssemble));
  CHECK(Seen(WindowId::SLGMapMilitary).Text("muster_anim/btn_label").ends_with("00:01:30"));
}

TEST_CASE_FIXTURE(AutoJoin, "a troop whose main hero the tables lack keeps no head of another") {
  const auto lead = [](int64_t heroId) { UpdateSLGTroop({{.troopId = 1, .heroId = {heroId}}}); };
  GivenRows<ct_hero>({{.hero_id = 301, .quality = 4}});
  // The known model comes first, so a head left over from it would show up under 999.
  for (const int64_t modelId : {301, 999}) {
    UpdateOneHeroData({.heroId = modelId, .modelId = modelId});
    lead(modelId);
    const Seen card = Open({}).At("army_anim1/card_anim");
    CHECK(card.Shows("head_card_icon") == (modelId == 301));
  }
}

TEST_CASE_FIXTURE(AutoJoin, "a troop whose heroes the player has taken out joins no rally") {
  // Troop 3 loses its heroes here, but the stored state goes on naming it, and the window must
  // leave it out.
  ServerSends(26003, Message26003{.troop = {{.troopId = 3}}});
  const Seen window = Open({.troopId = {1, 3}, .timing = FromNow(60s)});
  CHECK_FALSE(window.Shows("army_anim3"));
  window.Press("confirm");
  CHECK(Answer<Protocol6012>().troopId == Numbers{1});
}

TEST_CASE_FIXTURE(AutoJoin, "it is ordered once, and brings no window back that the player has left") {
  const Seen window = Open({.troopId = {1}});
  window.Press("confirm");
  window.Press("confirm");
  window.Press("guanbi");
  // The one reply answers the first press. Had the second sent an order too, a 6012 would still be
  // waiting.
  Answer<Protocol6012>();
  CHECK(std::ranges::count(WaitingRequests(), 6012) == 0);
  CHECK_FALSE(IsWindowShow(WindowId::SLGMapMilitary));
}

TEST_CASE_FIXTURE(AutoJoin, "the intelligence below knows the new state, however late or lost the reply is") {
  OpenWindow(WindowId::SLGMapMilitary);
  const Seen intelligence(WindowId::SLGMapMilitary), window = Open({.troopId = {1}});
  const auto isRunning = [&] { return intelligence.Text("muster_anim/btn_label").ends_with("00:01:30"); };
  window.Press("confirm");
  // doctest runs the body anew for each SUBCASE, so both start with one order unanswered.
  SUBCASE("late") {
    Wait(21s);
    window.Press("guanbi");
    Answer<Protocol6012>({.timing = FromNow(90s)});
    CHECK(isRunning());
  }
  SUBCASE("lost with the connection") {
    PushEvent(loadingQueueFinished);
    Answer<Protocol6011>({.troopId = {1}, .timing = FromNow(90s)});
    CHECK(isRunning());
    // The lost order is taken away unanswered. After 21 seconds confirm works again, and as the
    // fetched state has a running period, the new order carries close.
    TakeRequest(6012);
    Wait(21s);
    window.Press("confirm");
    CHECK(Refuse<Protocol6012>().close);
  }
}

}  // namespace
}  // namespace game
