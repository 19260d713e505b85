/*
 * Tests which warning the player sees while marches are heading for his city. Marches come in by
 * push 26004 or in the reply to 6008. What results is read in two places: the state handed to the
 * SLGFailMask window, and the red, blue and remove events. The tests compare whole event lists, so
 * the order and number of the messages sent are part of what is checked.
 */
#include "core/settings.h"
#include "protocol/module_11_player.h"
#include "records/worldmap/window_633_slg_fail_mask.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;

struct WarnedGame : MapGame {
  WarnedGame() { StandInFor(WindowId::SLGFailMask); }

  static void Approaches(int64_t marchId, const char* action, int64_t target = playerId) {
    ServerSends(26004, Message26004{.military = {{.march = March(marchId, enemy, action, target)}}});
  }
  // A window that is not open counts as None, so a closed warning and one that never came look the
  // same here.
  static SLGWarning Shown() {
    return IsWindowShow(WindowId::SLGFailMask) ? ParamsOf<SLGFailMaskParams>().state : SLGWarning::None;
  }
  // Keeps just these three types, so that other events pushed along the way do not disturb the
  // comparison.
  static Events Warnings() {
    return EventsAmong({e_event_type_slg_warning_red, e_event_type_slg_warning_blue, e_event_type_slg_warning_remove});
  }
};

TEST_CASE_FIXTURE(WarnedGame, "an attack on the own city outweighs reinforcements, for as long as it is on its way") {
  Approaches(9, SLGAtkType::attack, ally);
  CHECK(Shown() == SLGWarning::None);
  Approaches(1, SLGAtkType::reinforce);
  CHECK(Shown() == SLGWarning::Reinforce);
  Approaches(2, SLGAtkType::attack);
  Approaches(3, SLGAtkType::reinforce);
  CHECK(Shown() == SLGWarning::Attack);
  CHECK(ParamsOf<SLGFailMaskParams>().skinStr == "red");
  ServerSends(26004, Message26004{.removed = {1, 2, 3}});
  CHECK(Shown() == SLGWarning::None);
  // Five messages give five events. The march on the ally gives remove, the first reinforcement
  // blue and the attack red. The second reinforcement gives red again, as the attack still
  // outweighs it, and the removal gives remove.
  CHECK(Warnings() == Events{e_event_type_slg_warning_remove, e_event_type_slg_warning_blue,
                             e_event_type_slg_warning_red, e_event_type_slg_warning_red,
                             e_event_type_slg_warning_remove});
}

TEST_CASE_FIXTURE(WarnedGame,
                  "what has come or gone while the connection was lost is known with the next intelligence") {
  const auto fetch = [](const Protocol6008Reply& intelligence) {
    RequestSLGMilitary();
    Answer<Protocol6008>(intelligence);
  };
  Approaches(2, SLGAtkType::attack);
  // A reply takes the place of what was known before: march 2 is not in it, so its warning ends
  // without any removal from the server.
  fetch({});
  CHECK(Shown() == SLGWarning::None);
  fetch({.military = {{.march = March(3, enemy, SLGAtkType::reinforce, playerId)}}});
  CHECK(Shown() == SLGWarning::Reinforce);
}

TEST_CASE_FIXTURE(WarnedGame, "a login without an alliance ends the warning, as nobody fetches the intelligence then") {
  Approaches(2, SLGAtkType::attack);
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{}});
  // The login data alone leaves the warning up. The same message ends it once 11100 has gone
  // before.
  CHECK(Shown() == SLGWarning::Attack);
  ServerSends(11100, Message11100{});
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{}});
  CHECK(Shown() == SLGWarning::None);
}

TEST_CASE_FIXTURE(WarnedGame, "a player who wants no warnings still sees that he has lost a battle") {
  Approaches(1, SLGAtkType::attack);
  Settings::setBool(PlayerKey("isWarning"), false);
  Approaches(2, SLGAtkType::attack);
  CHECK(Shown() == SLGWarning::None);
  OpenWarningTipsView(SLGWarning::LostBattle);
  // LostBattle is opened before this march, so the check shows that a march which pushes remove
  // does not close it.
  Approaches(3, SLGAtkType::attack);
  CHECK(Shown() == SLGWarning::LostBattle);
  CHECK(Warnings() ==
        Events{e_event_type_slg_warning_red, e_event_type_slg_warning_remove, e_event_type_slg_warning_remove});
}

}  // namespace
}  // namespace game
