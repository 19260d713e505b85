/*
 * Carries the configuration of a battle between the server's text, the simulation's JSON and the
 * structs that the screens read. Incoming text passes through DecodeObject, after inflation if it
 * is packed, and the writers then set their own members on the parsed object and leave the others
 * as they came. Outgoing text passes through EncodeBattleConfig, which gives empty values the form
 * the simulation knows. ReadBattleConfig picks single members through Fields, which turns missing
 * or mistyped ones into defaults instead of errors. For a replay, ReadBattleRecording unpacks the
 * file first, and WriteReplayConfig takes the configuration from its result.
 */
#include "records/battle/battle_config.h"
#include <nlohmann/json.hpp>
#include "codec/real.h"
#include "core/downloads.h"
#include "core/logger.h"
#include "host/codecs.h"
#include "host/game_script_handler.h"

namespace game {
namespace {

using Json = nlohmann::json;

// The simulation's JSON knows one empty value, "[]", for an empty list and an empty object alike.

Json DecodeObject(std::string_view text, std::string_view what) {
  // An empty list is turned into an object because the writers assign members by name, which
  // nlohmann refuses on an array.
  std::optional<Json> value = host::codecs::jsonDecode(text);
  if (value && value->is_array() && value->empty()) return Json::object();
  if (!value || !value->is_object()) logger::error("{} is no JSON object", what);
  // Reached only with an object, since logger::error raises; the optional therefore holds a value
  // here.
  return std::move(*value);
}

/// A few kilobytes can stand for gigabytes, and a host need not refuse them.
Json DecodeInflated(std::string_view packed, std::string_view what) {
  // 16 << 20 is 16,777,216 bytes. The inflated text is measured before it is parsed, and one of
  // exactly that size still passes.
  constexpr size_t maxSize = 16 << 20;
  const std::string text = host::GameScriptHandler::analyzeCompressedData(packed);
  if (text.size() > maxSize) logger::error("{} inflates to {} bytes", what, text.size());
  return DecodeObject(text, what);
}

// Works in place and downwards: {"a":{},"b":[{}]} becomes {"a":[],"b":[[]]}. Scalars must return
// first: nlohmann counts null as empty, so it would become a list, and it iterates over a number
// as if it held itself, so the recursion would not end.
void WriteEmptyAsLists(Json& value) {
  if (!value.is_structured()) return;
  if (value.empty()) value = Json::array();
  for (Json& part : value) WriteEmptyAsLists(part);
}

/// Reads the members of what may be an object.
class Fields {
 public:
  // Keeps only the pointer, so the Json has to outlive this object and each one got from it by At
  // or List.
  explicit Fields(const Json* value) : value_(value) {}

  // A missing member gives a Fields without a value, from which everything reads as absent. That
  // is why calls can be chained without a check in between.
  Fields At(const char* name) const { return Fields(Find(name)); }
  std::optional<double> OptionalReal(const char* name) const {
    const Json* found = Find(name);
    return found && found->is_number() ? std::optional(found->get<double>()) : std::nullopt;
  }
  std::optional<int64_t> OptionalInteger(const char* name) const {
    // Whole numbers are taken directly, so large ids don't lose digits on the way through a
    // double.
    if (const Json* found = Find(name); found && found->is_number_integer()) return found->get<int64_t>();
    constexpr double largestExact = 0x1p53;
    const std::optional<double> real = OptionalReal(name);
    // A number written as 1e3 or 3.7 is cut toward zero, to 1000 or 3. Beyond 2^53, which is
    // 9,007,199,254,740,992, a double cannot hold every whole number, so the member reads as
    // absent.
    return real && std::abs(*real) <= largestExact ? std::optional(static_cast<int64_t>(*real)) : std::nullopt;
  }
  int64_t Integer(const char* name) const { return OptionalInteger(name).value_or(0); }
  // What the screens calculate with is held within the same bounds as in a message.
  double Real(const char* name) const { return codec::BoundReal(OptionalReal(name).value_or(0)); }
  int64_t Count(const char* name) const { return codec::BoundQuantity(Integer(name)); }
  bool Flag(const char* name) const {
    const Json* found = Find(name);
    // Only a JSON true counts; 1 or "true" gives false.
    return found && *found == true;
  }
  std::string Text(const char* name) const {
    const Json* found = Find(name);
    return found && found->is_string() ? found->get<std::string>() : "";
  }
  std::vector<Fields> List(const char* name) const {
    std::vector<Fields> entries;
    if (const Json* found = Find(name); found && found->is_array()) {
      // Entries that are no objects are kept as well, with all their members absent, so positions
      // match the JSON list.
      for (const Json& entry : *found) entries.emplace_back(&entry);
    }
    return entries;
  }

 private:
  // `contains` is false for anything but an object, which keeps `at` from raising on a list or a
  // text.
  const Json* Find(const char* name) const { return value_ && value_->contains(name) ? &value_->at(name) : nullptr; }
  const Json* value_;
};

BattleEntityConfig ReadEntity(const Fields& entity) {
  const Fields vars = entity.At("vars");
  return {.vars = BattleEntityVars{.build_id = vars.Integer("build_id"),
                                   .hero_id = vars.Integer("hero_id"),
                                   .model_id = vars.Integer("model_id"),
                                   .nation = vars.Integer("nation"),
                                   .level = vars.Count("level"),
                                   .hp = vars.Real("hp"),
                                   .atk = vars.Real("atk"),
                                   .num = vars.Count("num"),
                                   .is_elite = vars.Integer("is_elite"),
                                   .cast_limit = vars.Count("cast_limit"),
                                   .heroType = vars.Text("heroType")},
          .side_id = entity.Integer("side_id")};
}

std::vector<BattleEntityConfig> ReadEntities(const Fields& configuration, const char* list) {
  std::vector<BattleEntityConfig> entities;
  for (const Fields& entity : configuration.List(list)) entities.push_back(ReadEntity(entity));
  return entities;
}

}  // namespace

std::string EncodeBattleConfig(Json configuration) {
  WriteEmptyAsLists(configuration);
  return host::codecs::jsonEncode(configuration);
}

std::string WriteBattleConfig(const BattleStart& start, std::string_view battleFile, const ZULDataMap& map) {
  const BattleJson& sent = start.battleJson;
  constexpr std::string_view what = "the configuration of the battle";
  // The packed form wins when both are there. With neither, the battle starts from an empty object
  // and holds only what is set below.
  Json configuration = sent.gzip ? DecodeInflated(*sent.gzip, what) : DecodeObject(sent.text.value_or("{}"), what);
  configuration["recordId"] = sent.recordId;
  configuration["levelName"] = start.levelName;
  configuration["battle_bin"] = battleFile;
  // nlohmann makes an object of a list of pairs that each begin with a string, so this becomes
  // {"x":…,"y":…,"w":…,"h":…}.
  configuration["mapRegion"] = {
      {"x", map.mapOriginX}, {"y", map.mapOriginY}, {"w", map.mapWidth}, {"h", map.mapHeight}};
  return EncodeBattleConfig(std::move(configuration));
}

BattleInitConfig ReadBattleConfig(std::string_view json) {
  const Json decoded = DecodeObject(json, "the configuration of the battle");
  const Fields fields(&decoded), region = fields.At("mapRegion");
  return {
      .recordId = fields.Integer("recordId"),
      .levelName = fields.Text("levelName"),
      .battle_bin = fields.Text("battle_bin"),
      .mapRegion =
          BattleMapRegion{.x = region.Real("x"), .y = region.Real("y"), .w = region.Real("w"), .h = region.Real("h")},
      .isPvP = fields.Flag("isPvP"),
      .pvpType = fields.OptionalInteger("pvpType"),
      .pveType = fields.OptionalInteger("pveType"),
      .battleType = fields.OptionalInteger("battleType"),
      .vars = BattleVars{.init_supply = fields.At("vars").Real("init_supply")},
      .terrain_type = fields.Integer("terrain_type"),
      .attacker_heroes = ReadEntities(fields, "attacker_heroes"),
      .defender_heroes = ReadEntities(fields, "defender_heroes"),
      .attacker_squads = ReadEntities(fields, "attacker_squads"),
      .defender_elites = ReadEntities(fields, "defender_elites"),
      .support_weapons = ReadEntities(fields, "support_weapons"),
      .buildings = ReadEntities(fields, "buildings"),
      .replay_mode = fields.Flag("replay_mode"),
      .replayId = fields.Integer("record_id")};
}

BattleRecording ReadBattleRecording(std::string_view replayFile) {
  const Json file = DecodeObject(replayFile, "the replay file");
  const Fields fields(&file);
  // The recorded configuration lies in the file as base64 of compressed JSON, so it is decoded,
  // inflated and parsed in that order.
  const std::string packed = host::codecs::base64Decode(fields.Text("json"));
  Json configuration = DecodeInflated(packed, "the recorded battle");
  const std::string levelName = Fields(&configuration).Text("levelName");
  if (!IsPlainFileName(levelName)) logger::error("the recorded battle names the level \"{}\"", levelName);
  // The player's actions lie beside the packed configuration in the file and are moved into it, so
  // that one text holds the whole replay. A file without "op" gives an empty list.
  configuration["replay_frames"] = file.value("op", Json::array());
  return {.battleBinPath = fields.At("bin").Text("path"),
          .battleBinMd5 = fields.At("bin").Text("md5"),
          .levelName = levelName,
          .configuration = EncodeBattleConfig(std::move(configuration))};
}

std::string WriteReplayConfig(const BattleRecording& recording, int64_t battleId, std::string_view battleFile) {
  Json configuration = DecodeObject(recording.configuration, "the recorded battle");
  configuration["replay_mode"] = true;
  configuration["replay_skip_frames"] = 0;
  configuration["battle_bin"] = battleFile;
  // ReadBattleConfig gives this back as `replayId`. The `recordId` of the recorded battle is
  // another member and stays as it was.
  configuration["record_id"] = battleId;
  configuration["level_name"] = recording.levelName;
  return EncodeBattleConfig(std::move(configuration));
}

}  // namespace game
