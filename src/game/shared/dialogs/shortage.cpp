#include "shared/dialogs/shortage.h"
#include "core/tables.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_item.h"

namespace game {
namespace {

/// The items that give the resource, in the table's order, which has the small ones first.
std::vector<ResourceItem> GetOwnedItems(int64_t resource) {
  std::vector<ResourceItem> items;
  for (const ct_item* row : Table<ct_item>().rows(&ct_item::item_effect, resource)) {
    const int64_t owned = GetItemNum(row->ID);
    if (owned > 0 && row->item_para1 > 0) items.push_back({row->ID, resource, row->item_para1, owned, row->item_rank});
  }
  return items;
}

/// Takes the last ones first, and more than is missing only where the earlier ones together would not be enough. They
/// never overfill the storage.
void ChooseItems(std::vector<ResourceItem>& items, Amount lack) {
  int64_t room = GetPlayerMaxResource(lack.id) - GetPlayerResource(lack.id);
  int64_t need = std::min(lack.count, room);
  // What a pile gives beyond the need decides nothing, and a huge one would overflow.
  const auto worthOf = [need](const ResourceItem& item) {
    return std::min(item.owned, CeilDiv(need, item.gives)) * item.gives;
  };
  int64_t inEarlierItems = 0;
  for (const ResourceItem& item : items) inEarlierItems += worthOf(item);

  for (auto item = items.rbegin(); item != items.rend() && need > 0; ++item) {
    const auto take = [&](int64_t count) {
      item->useCount += count;
      need -= count * item->gives;
      room -= count * item->gives;
    };
    inEarlierItems -= worthOf(*item);
    take(std::min(FloorDiv(need, item->gives), item->owned));
    if (inEarlierItems < need && item->useCount < item->owned && item->gives <= room) take(1);
  }
}

}  // namespace

bool Shortage::IsCovered() const {
  return std::ranges::all_of(lacks, [](const Amount& lack) { return lack.count == 0; });
}

std::map<int64_t, int64_t> Shortage::ChosenItems() const {
  std::map<int64_t, int64_t> chosen;
  for (const ResourceItem& item : items) {
    if (item.useCount > 0) chosen[item.itemId] = item.useCount;
  }
  return chosen;
}

std::vector<Amount> GetShortParts(const std::vector<Amount>& cost) {
  std::vector<Amount> parts;
  for (int64_t resource = ResourceType::Gold; IsBaseResource(resource); ++resource) {
    const Amount part{resource, GetTotalCost(cost, resource)};
    if (!HasEnough(part)) parts.push_back(part);
  }
  return parts;
}

Shortage GetShortage(const std::vector<Amount>& shortParts) {
  Shortage shortage;
  for (const Amount& part : shortParts) {
    const Amount lack{part.id, std::max<int64_t>(part.count - GetPlayerResource(part.id), 0)};
    shortage.lacks.push_back(lack);
    shortage.diamonds += CalcResourceCostDiamond(lack.id, lack.count);
    std::vector<ResourceItem> items = GetOwnedItems(lack.id);
    ChooseItems(items, lack);
    std::ranges::stable_sort(items, {},
                             [](const ResourceItem& item) { return std::pair(item.useCount == 0, item.rank); });
    shortage.items.insert(shortage.items.end(), items.begin(), items.end());
  }
  return shortage;
}

int64_t GetTotalCost(const std::vector<Amount>& cost, int64_t id) {
  int64_t total = 0;
  for (const Amount& part : cost) {
    if (ToIconId(part.id) == ToIconId(id)) total += part.count;
  }
  return total;
}

}  // namespace game
