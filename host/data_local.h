/// The language of the texts that GameScriptHandler::translate answers.
#pragma once
#include <string>
#include <string_view>

namespace host::DataLocal {

/// The language of the device or the build, whatever the player has chosen.
std::string getLanguageCode();
/// The player has chosen another. It is not called at the start: see initLocalMap().
void SetLanguage(std::string_view code);
/// Takes the texts anew from the columns "key" and "value" of the table "ct_local_" + the language's code, which was
/// loaded just before. The language is that of SetLanguage(), else the setting "userLanguageKey", in which the game
/// layer keeps the choice of an earlier run, else that of getLanguageCode().
void initLocalMap();

}  // namespace host::DataLocal
