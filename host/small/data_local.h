/// The small host's texts. A table of texts has the columns "key" and "value"; in a text "{0}" stands for the first
/// argument, "{1}" for the second. A key without a text reads as `key` or `key(first,second)`.
#pragma once
#include <map>
#include <set>
#include "host/data_local.h"
#include "host/small/runtime.h"

namespace host::small {

struct Language {
  std::string ofDevice = "en";
  std::string chosen;  // by SetLanguage(); empty until then
  /// Come before those of the table, and outlast its reloading: `language.texts["loc_day"] = "d";`
  std::map<std::string, std::string, std::less<>> texts;
  std::set<std::string, std::less<>> missingKeys;  // asked for, and without a text
};
extern Language& language;

}  // namespace host::small
