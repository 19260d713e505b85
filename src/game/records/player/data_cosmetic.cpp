/*
 * Keeps the cosmetics the player owns and those in use, one set for each kind, and asks the server
 * for lists, changes of use and exchanges. The array `kinds` ties a kind to its list in the reply,
 * its field in the store and its event, so the requests need no branch for each kind; AskTable
 * does the same for the config tables. Replies write to the store first and push events
 * afterwards, so listeners read the new state. The dots for new cosmetics rest on the tables and
 * on settings of the device, not on what is owned.
 */
#include "records/player/data_cosmetic.h"
#include <algorithm>
#include <array>
#include "core/events.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/settings.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "protocol/module_11_player.h"
#include "protocol/module_33_bag.h"
#include "records/player/data_resource.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tables/ct_skin.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_skin_march.h"
#include "tables/ct_skin_name_board.h"

namespace game {

CosmeticStore& gCosmeticData = NewRecord<CosmeticStore>();

namespace {

/// Where the cosmetics of a kind are found.
struct KindEntry {
  CosmeticKind kind;
  std::vector<CosmeticRecord> Protocol1115Reply::* listed;
  CosmeticRecord CosmeticStore::* inUse;
  EVENT_TYPE changed;
};
/// In the order of CosmeticKind.
constexpr std::array<KindEntry, 5> kinds{{
    {CosmeticKind::Head, &Protocol1115Reply::headIcons, &CosmeticStore::useHead,
     EVENT_TYPE::e_event_type_player_head_update},
    {CosmeticKind::Frame, &Protocol1115Reply::headFrames, &CosmeticStore::useFrame,
     EVENT_TYPE::e_event_type_player_frame_update},
    {CosmeticKind::CastleSkin, &Protocol1115Reply::castleSkin, &CosmeticStore::useCastleSkin,
     EVENT_TYPE::e_event_type_player_castle_skin_update},
    {CosmeticKind::NameBoardSkin, &Protocol1115Reply::nameSkin, &CosmeticStore::useNameBoardSkin,
     EVENT_TYPE::e_event_type_player_name_board_skin_update},
    {CosmeticKind::MarchSkin, &Protocol1115Reply::marchSkin, &CosmeticStore::useMarchSkin,
     EVENT_TYPE::e_event_type_player_march_skin_update},
}};

// The kind's number is the index into `kinds`, so an entry out of order would fill the wrong list
// and raise the wrong event. A number beyond the array makes at() throw.
const KindEntry& EntryOf(CosmeticKind kind) { return kinds.at(static_cast<size_t>(kind)); }

/// Asks the kind's table a question. The five tables are five types, but all have "id", "star" and "is_new".
template <class Question> auto AskTable(CosmeticKind kind, Question ask) {
  switch (kind) {
    case CosmeticKind::Head: return ask(Table<ct_player_head>());
    case CosmeticKind::Frame: return ask(Table<ct_player_frame>());
    case CosmeticKind::CastleSkin: return ask(Table<ct_skin_castle>());
    case CosmeticKind::NameBoardSkin: return ask(Table<ct_skin_name_board>());
    case CosmeticKind::MarchSkin: return ask(Table<ct_skin_march>());
  }
  return decltype(ask(Table<ct_player_head>())){};
}

bool HasExpired(const CosmeticRecord& cosmetic) {
  // An expireAt of 0 means that it never expires; otherwise it is gone from the very second of
  // expireAt.
  return cosmetic.expireAt != 0s && cosmetic.expireAt <= timeutils::Now();
}

/// The setting that says that the player has looked at a cosmetic. Devices hold it in this form: the tab counts from 1.
std::string SeenKey(CosmeticKind kind, int64_t cfgId) {
  // Head, kind 0, with cfgId 12 gives "Skin_Page_112". No separator is needed while the tab is a
  // single digit; changing the form would bring back dots that players have already cleared.
  return PlayerKey(fmt::format("Skin_Page_{}{}", static_cast<int64_t>(kind) + 1, cfgId));
}

bool IsUnseen(CosmeticKind kind, const auto& row) {
  return row.is_new == 1 && !host::engine::Settings::getBool(SeenKey(kind, row.id));
}

void ReplaceOwned(CosmeticKind kind, const std::vector<CosmeticRecord>& listed) {
  auto& owned = gCosmeticData.owned[kind];
  // Clearing first drops whatever the server no longer lists. If an id is listed twice, the later
  // record stays.
  owned.clear();
  for (const CosmeticRecord& cosmetic : listed) owned[cosmetic.cfgId] = cosmetic;
}

}  // namespace

const CosmeticRecord* GetCosmeticData(CosmeticKind kind, int64_t cfgId) {
  const auto* owned = FindOrNull(gCosmeticData.owned, kind);
  const CosmeticRecord* cosmetic = owned ? FindOrNull(*owned, cfgId) : nullptr;
  // Heads are handed out even after their time; the other kinds count as not owned once expired.
  // The pointer leads into the store, so do not keep it across a reply that replaces the list.
  return cosmetic && (kind == CosmeticKind::Head || !HasExpired(*cosmetic)) ? cosmetic : nullptr;
}

const CosmeticRecord& GetCosmeticInUse(CosmeticKind kind) { return gCosmeticData.*EntryOf(kind).inUse; }

int64_t GetSkinTotalStar(CosmeticKind kind) {
  const auto* owned = FindOrNull(gCosmeticData.owned, kind);
  // Heads add no stars, which also keeps them out of the total over all kinds.
  if (!owned || kind == CosmeticKind::Head) return 0;
  return AskTable(kind, [owned](const auto& table) {
    int64_t stars = 0;
    for (const auto& [cfgId, cosmetic] : *owned) {
      // A cosmetic without a table row adds nothing, and neither does one that expired while still
      // in the store.
      if (const auto* row = table.row(cfgId); row && !HasExpired(cosmetic)) stars += row->star;
    }
    return stars;
  });
}

int64_t GetSkinTotalStar() {
  int64_t stars = 0;
  for (const KindEntry& entry : kinds) stars += GetSkinTotalStar(entry.kind);
  return stars;
}

void UpdateCosmeticData(CosmeticKind kind, const CosmeticRecord& cosmetic) {
  gCosmeticData.owned[kind][cosmetic.cfgId] = cosmetic;
  PushEvent(EntryOf(kind).changed);
}

void RequestCosmeticsOfLogin() {
  SendRequest(Protocol1115{}, [](const Protocol1115Reply& reply) {
    // At login the reply replaces every kind, so an empty list empties the store for that kind.
    for (const KindEntry& entry : kinds) ReplaceOwned(entry.kind, reply.*entry.listed);
    PushEvent(EVENT_TYPE::e_event_type_player_frame_update);
  });
}

void RequestHeadAndFrameList(Action onDone) {
  SendRequest(Protocol1115{}, [onDone](const Protocol1115Reply& reply) {
    for (const KindEntry& entry : kinds) {
      // Unlike at login, an empty list leaves the kind as it was: a reply with two frames and no
      // heads replaces the frames and keeps the heads.
      if (const auto& listed = reply.*entry.listed; !listed.empty()) ReplaceOwned(entry.kind, listed);
    }
    PushEvent(EVENT_TYPE::e_event_type_player_frame_update);
    if (onDone) onDone();
  });
}

void RequestUseIcon(CosmeticKind kind, int64_t cfgId) {
  const Protocol1116 request{.type = static_cast<int64_t>(kind), .cfgId = cfgId};
  SendRequest(request, [kind, cfgId](const Protocol1116Reply& reply) {
    // A refusal changes nothing and pushes no event, so the cosmetic shown before stays in use.
    if (!reply.ok) return;
    const KindEntry& entry = EntryOf(kind);
    (gCosmeticData.*entry.inUse).cfgId = cfgId;
    PushEvent(entry.changed);
  });
}

void RequestExchangeSkin(int64_t skinId, Action onDone) {
  // The price is read before sending and travels with the callback by value, as the reply arrives
  // after this function has returned.
  const std::vector<Amount> price = SplitItemRewards(Table<ct_skin>().at(skinId).param);
  SendOnce(Protocol3305{.skinId = skinId}, [price, onDone](const Protocol3305Reply&) {
    // The price is taken off only once the server has answered. The reply's content is not used:
    // the new skin arrives with the list requested next, and onDone runs after that second reply.
    SpendPrice(price);
    RequestHeadAndFrameList(onDone);
  });
}

bool IsShowSkinRedPoint() { return std::ranges::any_of(kinds, IsShowSkinPointByTab, &KindEntry::kind); }

bool IsShowSkinPointByTab(CosmeticKind kind) {
  return AskTable(kind, [kind](const auto& table) {
    // Ownership plays no part: a row marked as new gives a dot until the player has looked at it.
    return std::ranges::any_of(table, [kind](const auto& row) { return IsUnseen(kind, row); });
  });
}

bool IsShowSkinPointByCfg(CosmeticKind kind, int64_t cfgId) {
  return AskTable(kind, [kind, cfgId](const auto& table) {
    const auto* row = table.row(cfgId);
    return row && IsUnseen(kind, *row);
  });
}

void ClearSkinRedPoint(CosmeticKind kind, int64_t cfgId) {
  // Writes only when a dot is showing, so ids without a row or not marked as new leave no setting
  // behind.
  if (IsShowSkinPointByCfg(kind, cfgId)) host::engine::Settings::setBool(SeenKey(kind, cfgId), true);
}

}  // namespace game
