#include "shared/worldmap/slg_easy_mode.h"
#include "records/player/data_login.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;

TEST_CASE_FIXTURE(MapGame, "easy mode is offered once a day, also across logins") {
  CHECK_FALSE(WasEasyModeOffered());
  OfferEasyMode();
  PressBackKey();
  CHECK_FALSE(gLoginData.easyMode);
  ResetLoginRecords();
  OfferEasyMode();
  CHECK(WasEasyModeOffered());
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));

  host::small::Advance(24h);
  ForgetEvents();
  OfferEasyMode();
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(gLoginData.easyMode);
  CHECK(MapEvents() == Events{e_event_type_slg_update_easyMode_ui, e_event_type_slg_update_easyMode_ui,
                              e_event_type_slg_update_easyMode});
}

TEST_CASE_FIXTURE(MapGame, "easy mode simplifies the marches of other players") {
  CHECK_FALSE(IsSetEasyMode(March(1, enemy)));
  UpdateEasyMode(true);
  CHECK(IsSetEasyMode(March(1, enemy)));
  CHECK_FALSE(IsSetEasyMode(March(1, playerId)));
  CHECK(IsSetEasyMode(March(1, playerId), /*ownToo=*/true));
  CHECK_FALSE(IsSetEasyMode({.id = 1}, /*ownToo=*/true));
}

}  // namespace
}  // namespace game
