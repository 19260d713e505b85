#include "demo/app/server/hero_rules.h"
#include "core/tables.h"
#include "host/pb.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_commander.h"
#include "tables/ct_commander_level.h"
#include "tables/ct_item.h"
#include "tables/ct_new_commander.h"

namespace demo {
namespace {

using namespace game;
using host::pb::encodeAny;
using Reply = std::optional<std::string>;

/// What was claimed stays claimed.
Reply Answer(const Protocol3412&) {
  if (gHeroData.books.empty()) return std::nullopt;
  Protocol3412Reply reply;
  for (const auto& [modelId, book] : gHeroData.books) reply.books.push_back(book);
  return encodeAny(reply);
}

Reply Answer(const Protocol3401& request) {
  const CommanderRecord* owned = GetCommander(request.heroId);
  if (!owned) return std::nullopt;
  CommanderRecord commander = *owned;
  for (const ItemRecord& item : request.items)
    commander.exp += Table<ct_item>().at(item.itemId).item_para1 * item.count;
  for (; commander.level < Table<ct_new_commander>().at(commander.heroId).level; ++commander.level) {
    const int64_t needed = Table<ct_commander_level>().at(commander.heroId, commander.level).levelup_exp;
    if (commander.exp < needed) break;
    commander.exp -= needed;
  }
  return encodeAny(Protocol3401Reply{.heroInfo = commander});
}

Reply Answer(const Protocol3402& request) {
  const CommanderRecord* owned = GetCommander(request.heroId);
  if (!owned) return std::nullopt;
  CommanderRecord commander = *owned;
  ++commander.stage;
  return encodeAny(Protocol3402Reply{.heroInfo = commander});
}

Reply Answer(const Protocol3403& request) {
  if (request.heroId == 0) return std::nullopt;
  return encodeAny(Protocol3403Reply{.heroInfo = CommanderRecord{.heroId = request.heroId, .level = 1}});
}

template <class Request, class... Others> Reply AnswerOneOf(const std::string& request) {
  if (host::pb::TypeNameOf(request) == host::pb::NameOf<Request>())
    return Answer(host::pb::decodeAny<Request>(request));
  if constexpr (sizeof...(Others) > 0) return AnswerOneOf<Others...>(request);
  return std::nullopt;
}

}  // namespace

std::optional<std::string> AnswerAboutHeroes(const std::string& request) {
  return AnswerOneOf<Protocol3412, Protocol3401, Protocol3402, Protocol3403>(request);
}

}  // namespace demo
