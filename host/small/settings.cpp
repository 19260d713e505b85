/*
 * Keeps the settings as one JSON object in memory and writes the whole of it to the file at each
 * change. Until LoadSettings has run, changes stay in memory only. Reads go to memory and fall
 * back when a value is missing or of another kind.
 */
#include "host/small/settings.h"
#include <nlohmann/json.hpp>
#include "host/codecs.h"
#include "host/logger.h"
#include "host/small/files.h"

namespace host {
namespace {
using nlohmann::json;

struct Store {
  json values = json::object();
  bool isKept = false;  // in the file
};
Store& store = small::NewState<Store>();

// The kind is checked before the conversion, so a stored 3.5 read as an integer gives the
// fallback.
template <class Value> Value Get(std::string_view key, bool (json::*isOfKind)() const noexcept, Value fallback) {
  const auto found = store.values.find(key);
  return found != store.values.end() && ((*found).*isOfKind)() ? found->get<Value>() : fallback;
}

void Set(std::string_view key, json value) {
  json& held = store.values[std::string(key)];
  // Setting the same value again costs no write. A new key holds null at this point, which differs
  // from whatever the setters pass.
  if (held == value) return;
  held = std::move(value);
  if (!store.isKept) return;
  // A full disk must not end the caller's work: the value holds until the application ends.
  small::Protect("saving the settings",
                 [] { engine::Files::write(small::settingsFile, codecs::jsonEncode(store.values)); });
}

}  // namespace

void small::LoadSettings() {
  // Drops the earlier values and turns saving on before the file is looked for, so that a first
  // start without a file still saves later changes.
  store = {.isKept = true};
  const std::string path = engine::Files::writablePath() + std::string(settingsFile);
  if (!engine::Files::exists(path)) return;
  Protect("loading the settings", [&path] {
    // Valid JSON that is no object, such as a list, counts as damaged too.
    if (auto values = codecs::jsonDecode(engine::Files::read(path)); values && values->is_object()) {
      store.values = std::move(*values);
      return;
    }
    logger::log(logger::Level::Warn, path + " is damaged: the settings start empty");
    std::filesystem::rename(path, path + ".damaged");
  });
}

namespace engine {

bool Settings::getBool(std::string_view key, bool fallback) { return Get(key, &json::is_boolean, fallback); }
int64_t Settings::getInteger(std::string_view key, int64_t fallback) {
  return Get(key, &json::is_number_integer, fallback);
}
std::string Settings::getString(std::string_view key, std::string_view fallback) {
  return Get(key, &json::is_string, std::string(fallback));
}
void Settings::setBool(std::string_view key, bool value) { Set(key, value); }
void Settings::setInteger(std::string_view key, int64_t value) { Set(key, value); }
void Settings::setString(std::string_view key, std::string_view value) { Set(key, value); }

}  // namespace engine
}  // namespace host
