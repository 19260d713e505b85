/*
 * Logs in twice within one run and checks that the second player starts from fresh records. The
 * first half fills the global records through requests, a direct write to some of them and a camp
 * check; the second half logs in as Bob and reads the same globals again.
 */
#include "records/player/data_attribute_buff.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_player.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_prompt.h"
#include "records/player/data_transfer_zone.h"
#include "records/player/data_visit.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(DemoGame, "the second player of a run has no bonus, camp, prompt or transfer of the first") {
  constexpr int64_t troopAttack = 1001;
  RequestTransferServerList();
  RequestPlayerComment(CommentReport::Loading);
  Settle();
  gPlayerData.hoserRaceLamp.push_back({.broadId = 1});
  gVisitData.owner.emplace();
  // The REQUIREs prove that the first player really left something behind. Without them, the
  // checks for emptiness after the second login could pass on records that were never filled.
  REQUIRE(CheckHeroIsGarrisonInCamp(1) == CampRole::Attack);
  REQUIRE(gTransferZoneData.transferZoneFree);
  REQUIRE(gPromptData.commentTimes == 1);
  REQUIRE(getBuildOrArmyInfoBuff2(100, troopAttack) > 0);

  server.Replace("Protocol1164", R"({"refuse": 1})");  // which the chat preview asks for
  Login("Bob");
  Settle();
  CHECK(gHeroCampData.garrisonListCache.empty());
  CHECK(gAttributeBuff.techEquipList.empty());
  CHECK(gTransferZoneData.transferZone.empty());
  CHECK_FALSE(gTransferZoneData.transferZoneFree);
  CHECK(gPromptData.commentTimes == 0);
  CHECK(gPlayerData.hoserRaceLamp.empty());
  CHECK_FALSE(gVisitData.owner);
  CHECK(gPlayerData.vipLv == 0);
  CHECK(GetOwnSummary().power == 900);
  CHECK(GetOwnSummary().headIcon->cfgId == defaultHeadId);
}

}  // namespace
}  // namespace game
