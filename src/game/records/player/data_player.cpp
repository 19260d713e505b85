#include "records/player/data_player.h"
#include <utility>
#include "core/tables.h"
#include "host/data_local.h"
#include "host/files.h"
#include "host/node.h"
#include "host/td.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_item.h"
#include "records/player/data_prompt.h"
#include "records/player/data_recruit.h"
#include "records/player/data_resource.h"
#include "records/player/data_transfer_zone.h"
#include "tables/ct_local_title.h"

namespace game {

PlayerStore& gPlayerData = NewRecord<PlayerStore>();

namespace {

constexpr std::string_view languageSetting = "userLanguageKey";

std::string TextTableOf(std::string_view code) { return "ct_local_" + std::string(code); }

void ClearPlayerStore() {
  const PlayerStore before = std::exchange(gPlayerData, {});
  gPlayerData.hasSummary = before.hasSummary;
  gPlayerData.power = before.power;
  gPlayerData.zoneId = before.zoneId;
  gPlayerData.townsNum = before.townsNum;
  gPlayerData.bindAccount = before.bindAccount;
}

}  // namespace

void ClearPlayerCache() {
  ClearPlayerStore();
  gCosmeticData = {
      .owned = std::move(gCosmeticData.owned), .useHead = gCosmeticData.useHead, .useFrame = gCosmeticData.useFrame};
  gItemData.items.clear();
  gResourceData = {};
  gRecruitData.sRecruitInfo.clear();
  gPromptData = {.openPanelHaAwarded = gPromptData.openPanelHaAwarded,
                 .appointMentIsShow = gPromptData.appointMentIsShow};
  gTransferZoneData = {};
}

std::string GetLanguageCode() {
  const std::string chosen = host::engine::Settings::getString(languageSetting);
  return chosen.empty() ? host::DataLocal::getLanguageCode() : chosen;
}

void UpdateLanguageCode(std::string_view code) {
  if (code.empty()) return;
  const std::string previous = GetLanguageCode();
  host::engine::Settings::setString(languageSetting, code);
  host::DataLocal::SetLanguage(code);

  host::TD::unloadTable(TextTableOf(previous));
  host::TD::getTable(TextTableOf(code));
  host::DataLocal::initLocalMap();

  const ct_local_title* language = Table<ct_local_title>().row(code);
  host::engine::Label::setWordWrap(/*atSpaces=*/language && language->is_word == 1);
}

}  // namespace game
