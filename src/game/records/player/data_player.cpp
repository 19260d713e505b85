/*
 * Holds the player's record and switches the language of the texts. A language the player chose
 * wins over the host's own.
 */
#include "records/player/data_player.h"
#include "core/tables.h"
#include "host/data_local.h"
#include "host/files.h"
#include "host/node.h"
#include "host/td.h"
#include "tables/ct_local_title.h"

namespace game {

PlayerStore& gPlayerData = NewRecord<PlayerStore>();

namespace {

constexpr std::string_view languageSetting = "userLanguageKey";

std::string TextTableOf(std::string_view code) { return "ct_local_" + std::string(code); }

}  // namespace

std::string GetLanguageCode() {
  const std::string chosen = host::engine::Settings::getString(languageSetting);
  return chosen.empty() ? host::DataLocal::getLanguageCode() : chosen;
}

void UpdateLanguageCode(std::string_view code) {
  if (code.empty()) return;
  // The old code must be read before the setting is overwritten, or the wrong text table would be
  // unloaded below.
  const std::string previous = GetLanguageCode();
  host::engine::Settings::setString(languageSetting, code);
  host::DataLocal::SetLanguage(code);

  host::TD::unloadTable(TextTableOf(previous));
  host::TD::getTable(TextTableOf(code));
  host::DataLocal::initLocalMap();
  ApplyWordWrap();
}

void ApplyWordWrap() {
  const ct_local_title* language = Table<ct_local_title>().row(GetLanguageCode());
  // A language without a row in the table counts as one that does not wrap at spaces.
  host::engine::Label::setWordWrap(/*atSpaces=*/language && language->is_word == 1);
}

}  // namespace game
