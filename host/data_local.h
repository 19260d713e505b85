/// The language of the texts that GameScriptHandler::translate answers.
#pragma once
#include <string>
#include <string_view>

namespace host::DataLocal {

/// Of the device or the build, whatever the player has chosen.
std::string getLanguageCode();
void SetLanguage(std::string_view code);
/// Takes the texts anew from the table "ct_local_" + the language's code, which was loaded just before.
void initLocalMap();

}  // namespace host::DataLocal
