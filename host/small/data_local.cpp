/*
 * Turns the key of a text into the text in the language in use. initLocalMap() picks the language
 * and loads its table; translate() then looks a key up, first among the texts set in
 * small::language and then in the table, and puts the arguments in. The table is shared state that
 * SetLanguage() does not touch, so a new choice shows only after initLocalMap() has run again.
 */
#include "host/small/data_local.h"
#include <charconv>
#include "host/files.h"
#include "host/game_script_handler.h"
#include "host/logger.h"
#include "host/td.h"

namespace host::small {
Language& language = NewState<Language>();
}  // namespace host::small

namespace host {
namespace {

struct TableTexts {
  std::map<std::string, std::string, std::less<>> byKey;
};
TableTexts& table = small::NewState<TableTexts>();

/// After a start nobody calls SetLanguage(): the choice of an earlier run is known only from its setting.
std::string LanguageInUse() {
  if (!small::language.chosen.empty()) return small::language.chosen;
  const std::string stored = engine::Settings::getString("userLanguageKey");
  return stored.empty() ? small::language.ofDevice : stored;
}

const std::string* FindText(std::string_view key) {
  for (const auto* texts : {&small::language.texts, &table.byKey}) {
    if (const auto found = texts->find(key); found != texts->end()) return &found->second;
  }
  return nullptr;
}

/// Other braces, as of rich text or of a script, stay; so do those inside an argument, which a player may have written.
std::string PutIn(std::string_view text, const std::vector<std::string>& arguments) {
  std::string result;
  // Each round copies what stands before a brace, then either the argument or the brace alone, and
  // goes on right behind it. So "{0} of {1}" with the one argument "3" gives "3 of {1}", since
  // position 1 is not below 1.
  for (size_t brace = text.find('{'); brace != text.npos; brace = text.find('{')) {
    result += text.substr(0, brace);
    text.remove_prefix(brace + 1);
    size_t position = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), position);
    const std::string_view rest = text.substr(static_cast<size_t>(end - text.data()));
    if (error == std::errc{} && rest.starts_with('}') && position < arguments.size()) {
      result += arguments[position];
      text = rest.substr(1);
    } else {
      result += '{';
    }
  }
  return result.append(text);
}

}  // namespace

std::string DataLocal::getLanguageCode() { return small::language.ofDevice; }
void DataLocal::SetLanguage(std::string_view code) { small::language.chosen = code; }

void DataLocal::initLocalMap() {
  const std::string name = "ct_local_" + LanguageInUse();
  const std::shared_ptr<Table> source = TD::getTable(name);
  if (!source) return logger::log(logger::Level::Warn, fmt::format("there is no table {}: the texts stay", name));
  TableTexts texts;
  for (const Row& row : source->m_rows) {
    // Of rows with the same key the first keeps its text; a later one is only logged.
    const auto [first, isNew] = texts.byKey.try_emplace(row.strValue("key"), row.strValue("value"));
    if (!isNew) logger::log(logger::Level::Warn, fmt::format("{}: {} has a text already", row.origin(), first->first));
  }
  table = std::move(texts);
}

std::string GameScriptHandler::translate(std::string_view key, const std::vector<std::string>& arguments) {
  // An empty text is a text too: its key is not noted as missing.
  if (const std::string* text = FindText(key)) return PutIn(*text, arguments);
  small::language.missingKeys.emplace(key);
  return arguments.empty() ? std::string(key) : fmt::format("{}({})", key, fmt::join(arguments, ","));
}

}  // namespace host
