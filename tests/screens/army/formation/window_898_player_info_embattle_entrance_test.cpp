/*
 * Checks the button that leads to the troop setting: its countdown, its red dot and where a press
 * takes the player. The countdown and dot tests change wounds and camps while the entrance stays
 * open, so that it has to follow the clock, events and server answers without being opened again.
 */
#include "core/scenes.h"
#include "protocol/module_12_building.h"
#include "protocol/module_34_hero.h"
#include "protocol/module_40_wrestle.h"
#include "records/army/data_elite_army.h"
#include "records/player/data_hero_camp.h"
#include "screens/worldmap/marches/window_623_slg_team_formation.h"
#include "tests/screens/army/army_game.h"

namespace game {
namespace {

Seen OpenEntrance() { return Open(WindowId::EmbattleEntrance); }

TEST_CASE_FIXTURE(ArmyGame, "the entrance counts down to the last attacker's recovery") {
  host::small::city.buildings.front().level = 1;  // one camp is all that can be built
  Build(10, camp);
  // Hero 2 only defends, so his wound of an hour must not show in the countdown.
  UpdateCampRecords({{.bid = 10, .attackHeroId = 1, .defenseHeroId = 2}});
  gEliteArmyData.eliteGarrison.atkEliteId = elite;
  UpdateWoundHeroList({Wound(1, 5s), Wound(2, 1h)});
  const Seen seen = OpenEntrance();
  UpdateWoundedEliteArmy({Wound(elite, 8s)});

  // Hero 1 is well after 5s, but the elite troop, wounded after the opening, still has about 2s to
  // go, so the countdown has moved on to it.
  Wait(6s);
  CHECK(seen.Text("arraying_anim/name_label2").starts_with("00:00:0"));
  CHECK(seen.Shows("arraying_anim/reddot"));
  Wait(3s);
  CHECK(seen.Text("arraying_anim/name_label2") == "loc_troops_setting");
  CHECK_FALSE(seen.Shows("arraying_anim/reddot"));

  UpdateWoundHeroList({Wound(1, 5s)});  // while the connection was lost
  PushEvent(loadingQueueFinished);
  CHECK(seen.Text("arraying_anim/name_label2").starts_with("00:00:0"));
  Wait(6s);
  ServerSends(23400, Message23400{.type = 1, .wounded = {Wound(1, 1h)}});
  CHECK(seen.Text("arraying_anim/name_label2").starts_with("01:00:0"));
  // Hero 3 is unhurt and takes the place of hero 1, whose hour then no longer matters to the
  // entrance.
  RequestSaveCampFormation(10, FormationSide::Attack, 3);
  Answer<Protocol1210>();
  CHECK(seen.Text("arraying_anim/name_label2") == "loc_troops_setting");
}

TEST_CASE_FIXTURE(ArmyGame, "the entrance's dot follows the city, wherever that has changed") {
  host::small::city.buildings.front().level = 1;  // one camp is all that can be built
  const Seen seen = OpenEntrance();
  // The one camp that can be built is missing, which is enough for the dot. Building it and giving
  // it an attacker clears the dot again.
  CHECK(seen.Shows("arraying_anim/reddot"));
  Build(10, camp);
  RequestSaveCampFormation(10, FormationSide::Attack, 1);
  Answer<Protocol1210>();
  Wait(1s);
  CHECK_FALSE(seen.Shows("arraying_anim/reddot"));
}

TEST_CASE_FIXTURE(ArmyGame, "the entrance fetches the arena's line-ups once, and does nothing in the tutorial") {
  const Seen seen = OpenEntrance();
  host::small::player.isInGuide = true;
  seen.Press("buzhen");
  CHECK(WaitingRequests().empty());

  host::small::player.isInGuide = false;
  seen.Press("buzhen");
  Refuse<Protocol4000>();  // which costs him the arena's tabs alone
  Seen(WindowId::PlayerInfoEmbattle).Press("guanbi");
  // After the refusal this press has to ask again. Once that is answered, the third press opens
  // the window without a request.
  seen.Press("buzhen");
  Answer<Protocol4000>();
  Seen(WindowId::PlayerInfoEmbattle).Press("guanbi");
  seen.Press("buzhen");
  CHECK(IsWindowShow(WindowId::PlayerInfoEmbattle));
}

TEST_CASE_FIXTURE(ArmyGame, "on the shared world map the entrance has no dot and leads to the marches") {
  StandInFor(WindowId::SLGTeamFormation);
  UseRealWindows({WindowId::EmbattleEntrance});
  ReplaceScene(host::SCENE_TYPE::SCENE_SLG_UNION);
  Wait(1s);
  const Seen seen(WindowId::EmbattleEntrance);
  CHECK(seen.Skin() == "slg");
  CHECK_FALSE(seen.Shows("arraying_anim/reddot"));
  seen.Press("buzhen");
  CHECK(ParamsOf<SLGTeamFormationParams>().teamIdx == 1);
}

}  // namespace
}  // namespace game
