#include "records/player/data_player.h"
#include "core/text/localization.h"
#include "host/small/data_local.h"
#include "host/small/screen/display.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_guide.h"
#include "records/player/data_item.h"
#include "records/player/data_prompt.h"
#include "records/player/data_recruit.h"
#include "records/player/data_resource.h"
#include "records/player/data_role.h"
#include "records/player/data_transfer_zone.h"
#include "records/player/data_visit.h"
#include "tables/ct_local_title.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(
    Game, "a reconnection ends what the login fetches anew, and leaves gift packs, cosmetics and ordinary pools") {
  UpdatePlayerItems({{.itemId = 101, .count = 1}}, {{.id = 1}});
  UpdateCosmeticData(CosmeticKind::Head, {.cfgId = 102});
  gCosmeticData.useCastleSkin.cfgId = 10002;
  gResourceData = {.munitionNum = 1, .tokenCoin = 2, .contributionNum = 3};
  UpdateRecruitInfo({.id = RecruitPool::Common});
  UpdateSRecruitInfo({{.id = RecruitPool::SS}});
  gPlayerData.vipLv = 3;
  gPlayerData.funcUnlockNew = {15};
  gPromptData.payRebateIsOpen = false;
  gPromptData.appointMentIsShow = true;
  gTransferZoneData.defaultVote = "reject";

  ClearPlayerCache();
  CHECK(GetItemNum(101) == 0);
  CHECK(gItemData.corpsItems.size() == 1);
  CHECK(GetCosmeticData(CosmeticKind::Head, 102));
  CHECK(gCosmeticData.useCastleSkin.cfgId == defaultSkinId);
  CHECK(GetHeldNum(ResourceIcon::Contribution) == 0);
  CHECK(GetRecruitInfo(RecruitPool::Common));
  CHECK_FALSE(GetSRecruitInfo(RecruitPool::SS));
  CHECK(gPlayerData.vipLv == 0);
  CHECK(gPlayerData.funcUnlockNew.empty());
  CHECK(gPromptData.payRebateIsOpen);
  CHECK(gPromptData.appointMentIsShow);
  CHECK(gTransferZoneData.defaultVote == "accept");
}

TEST_CASE_FIXTURE(Game, "a reconnection leaves the account, the visit, the guide and what the HUD shows") {
  gRoleData.roleList = {{.serverId = 3}};
  gPlayerData.bindAccount = true;
  gVisitData.owner.emplace();
  GuideToNewBuilding(1007);
  gPlayerData.power = 500;
  gCosmeticData.useHead.cfgId = 102;

  ClearPlayerCache();
  CHECK(CheckHaveRoleInZone(3));
  CHECK(gPlayerData.bindAccount);
  CHECK(gVisitData.owner);
  CHECK(gUnforcedGuideData.isInUnforcedGuide);
  CHECK(gPlayerData.power == 500);
  CHECK(gCosmeticData.useHead.cfgId == 102);
}

TEST_CASE_FIXTURE(Game,
                  "a chosen language replaces the device's, brings its texts and wrapping, and outlasts a login") {
  GivenRows<ct_local_title>({{.type = "de", .is_word = 1}, {.type = "ja"}});
  GivenTable("ct_local_de", "key,value\nloc_gold,Gold\n");
  GivenTable("ct_local_ja", "key,value\nloc_gold,金\n");
  host::small::language.ofDevice = "fr";
  CHECK(GetLanguageCode() == "fr");

  UpdateLanguageCode("de");
  CHECK(tr("loc_gold") == "Gold");
  CHECK(host::small::display.wrapsAtSpaces);

  UpdateLanguageCode("ja");
  CHECK(tr("loc_gold") == "金");
  CHECK_FALSE(host::small::display.wrapsAtSpaces);

  UpdateLanguageCode("");
  ClearPlayerCache();
  CHECK(GetLanguageCode() == "ja");
}

}  // namespace
}  // namespace game
