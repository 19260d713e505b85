/*
 * Lists the gathering queues by matching the player's limit and march ids with the rows of
 * ct_slg_resource_queue. ListGatherQueues turns them into idle, busy and for-sale entries, and
 * DrawQueue picks the look and the button for each. A busy entry holds only a march id, so
 * DrawMarch looks up the march itself and takes the text, time and tile from its state. The page
 * redraws on march events, which keeps the rows in step with gSLGData. The buttons act differently
 * on the map and away from it.
 */
#include <cmath>
#include "core/enums.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/city/data_gather_queue.h"
#include "records/events/config_activity_model.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/city/queues/window_949_build_queue_task.h"
#include "screens/city/queues/window_949_queue_row.h"
#include "screens/worldmap/slg_openers.h"
#include "tables/ct_slg_resource.h"
#include "tables/ct_slg_resource_queue.h"
#include "ui/tip.h"
#include "ui/window.h"

namespace game {
namespace {

// The enum's order is also the sorting key, so moving a value moves its rows on the page.
struct GatherQueue {
  enum class State { Idle, Busy, ForSale } state;  // in the order of the list
  int64_t id;                                      // row of ct_slg_resource_queue
  int64_t marchId = 0;
};

/// None until the player has been on the map.
std::vector<GatherQueue> ListGatherQueues() {
  using enum GatherQueue::State;
  const SLGGatherQueue& record = gSLGData.slgGatherQueue;
  if (record.limit <= 0) return {};
  std::vector<GatherQueue> queues;
  // With a limit of 3 and two marches, rows 1 and 2 are busy, row 3 is idle and row 4 is for sale.
  // After sorting the page shows 3, 1, 2, 4.
  for (const ct_slg_resource_queue& row : Table<ct_slg_resource_queue>()) {
    // Just the row after the last owned queue is offered. When the table ends at the limit,
    // nothing is for sale.
    if (row.id == record.limit + 1) queues.push_back({ForSale, row.id});
    if (row.id < 1 || row.id > record.limit) continue;
    const bool isBusy = row.id <= std::ssize(record.marchId);
    // Row ids start at 1 and the marches at index 0, hence the subtraction. The test for isBusy
    // keeps the index within the vector.
    queues.push_back({isBusy ? Busy : Idle, row.id, isBusy ? record.marchId[static_cast<size_t>(row.id - 1)] : 0});
  }
  // A stable sort keeps the table's order among queues of the same state.
  std::ranges::stable_sort(queues, {}, &GatherQueue::state);
  return queues;
}

/// How long a troop gathers, which grows with the number of queues.
seconds GetGatherTime(int64_t queues) {
  // The row is chosen by the number of queues, not by a single queue. A number without a row gives
  // zero seconds, and a fraction of a second is dropped.
  const ct_slg_resource_queue* row = Table<ct_slg_resource_queue>().row(queues);
  return seconds(row ? static_cast<int64_t>(std::floor(row->speed)) : 0);
}

/// The tile of the point at which the march gathers, or to which it is on its way.
std::optional<MapTile> FindResourceTile(const SLGMarchRecord& march) {
  // A garrisoning march must carry its garrisoning record, which is read here without a check. For
  // a marching one the last tile of its line is the goal.
  if (march.state == SLGTroopState::garrisoning) return *march.garrisoning->pos;
  if (march.state == SLGTroopState::marching && !march.line.empty()) return march.line.back();
  return std::nullopt;
}

std::string GetCoordinateText(const std::optional<MapTile>& tile) {
  return tile ? tr("loc_slg_map_coordinate", tile->x, tile->y) : "";
}

/// Null for a march that is on its way home.
const ct_slg_resource* FindResourcePoint(const SLGMarchRecord& march) {
  const bool isBound = march.tramcar && march.state != SLGTroopState::backing;
  return isBound ? GetSLGResourceCfgById(march.tramcar->cfgId) : nullptr;
}

std::string GetPointName(const ct_slg_resource& resource) { return tr(resource.name, resource.level); }

QueueWork DescribeMarch(const SLGMarchRecord& march) {
  const bool isGathering = march.state == SLGTroopState::garrisoning;
  const bool isOutbound = march.state == SLGTroopState::marching;
  // A march in another state gets an empty description: no name, no finish and the default icon.
  if (!isGathering && !isOutbound && march.state != SLGTroopState::backing) return {};

  QueueWork work{.icon = isGathering || isOutbound ? "collect2" : "time"};
  // The end of the gathering is in the garrisoning record, that of a walk in either direction in
  // the walking record. Without timing, finish stays unset and the row keeps its placeholder time.
  if (const auto& timing = isGathering ? march.garrisoning->timing : march.walking->timing) {
    work.finish = timeutils::GetExactEnd(*timing);
  }
  if (const ct_slg_resource* resource = FindResourcePoint(march)) {
    work.name = tr(isGathering ? "loc_slg_queue_11" : "loc_slg_queue_12", GetPointName(*resource));
  } else if (!isGathering) {
    // Used on the way home, and on the way out when no resource point is found. A gathering march
    // without a point keeps an empty name.
    work.name = tr("loc_slg_resource_desc_8");
  }
  return work;
}

// Call this after DrawBusyQueue, which hides this part of the row. Returning early therefore
// leaves it hidden.
void DrawResourcePoint(const View& point, const SLGMarchRecord& march) {
  const ct_slg_resource* resource = FindResourcePoint(march);
  if (!resource) return;
  point.Show("", true);
  point.Load("model", resource->model).Hold("", "ui_build_ui1", 0);
  point.Text("level_label", "");
  point.Text("name_label", GetPointName(*resource));
  point.Text("position_label", GetCoordinateText(FindResourceTile(march)));
}

void OfferQueue(int64_t queueId) {
  const Tip offer("popup_buy_collect_queue.ani");
  offer.Title("loc_slg_queue_4");
  offer.Text("desc_label1", tr("loc_slg_queue_5"));
  // The time is that of owning this queue as well, since its id equals the new number of queues.
  // It is cut to whole hours: 5400 seconds would read 1.
  offer.Text("desc_label2", tr("loc_slg_queue_6", floor<std::chrono::hours>(GetGatherTime(queueId)).count()));
  offer.Text("buy_anim/btn_label", GetRechargeCfgPriceTxt(Table<ct_slg_resource_queue>().at(queueId).recharge_id));
  offer.OnButton("buy", [queueId] {
    // The offer closes as soon as the request is sent, without waiting for an answer.
    RequestBuyGatherQueue(queueId);
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
  });
  offer.OnButton("guanbi", [] { PushEvent(EVENT_TYPE::e_event_type_close_floating_window); });
  offer.ShowCentred({.levels = 1});
}

bool IsOnMap() { return IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION); }

/// The queues that gather on the shared world map.
class GatherQueuePage final : public Screen {
 public:
  explicit GatherQueuePage(WindowBase& window) : Screen(window) {
    RedrawOn({EVENT_TYPE::e_event_type_slg_update_march,
              EVENT_TYPE::e_event_type_slg_update_hud_team_state});  // the player's marches also come with his troops
  }

 private:
  void UpdateUI() override {
    const SLGGatherQueue& record = gSLGData.slgGatherQueue;
    Text("count_label", tr("loc_slg_queue_3", record.marchId.size(), record.limit));
    Text("speed_label", tr("loc_slg_queue_7", timeutils::FormatDaysAndTime(GetGatherTime(record.limit))));
    list_.Show(ListGatherQueues());
  }

  void DrawQueue(const GatherQueue& queue, const Row& row) {
    switch (queue.state) {
      case GatherQueue::State::Idle:
        return DrawIdleQueue(row, "collect", {"loc_slg_resource_desc_3", [this] { Search(); }});
      case GatherQueue::State::Busy: return DrawMarch(queue.marchId, row);
      case GatherQueue::State::ForSale: return DrawLockedQueue(row, [id = queue.id] { OfferQueue(id); });
    }
  }

  void DrawMarch(int64_t marchId, const Row& row) {
    const SLGMarchRecord* known = FindOrNull(gSLGData.march, marchId);
    // The queue's record may name a march that is not in gSLGData.march. An empty record then
    // stands in, so the row is still drawn as busy.
    const SLGMarchRecord march = known ? *known : SLGMarchRecord{};
    const bool isGathering = march.state == SLGTroopState::garrisoning;
    // Recall is offered only while the troop gathers. In the other states the button leads to the
    // march.
    const QueueAction recall{"loc_slg_recall", [this, marchId] { RequestSLGRetreat(marchId, {}, ThenRedraw()); }};
    const QueueAction show{"loc_guild_gift_info", [this, id = march.id] { ShowMarch(id); }};
    DrawBusyQueue(*this, row, DescribeMarch(march), isGathering ? recall : show);
    DrawResourcePoint(row.At("res_anim"), march);
    // The tile is copied into the handler, because the march may have changed or gone by the time
    // of the press.
    if (isGathering) row.OnButton("res", [this, tile = *march.garrisoning->pos] { ShowTile(tile); });
  }

  // From elsewhere these lead to the map, and the window goes with its scene.

  void Search() {
    // Away from the map a press only goes there. The search itself takes another press on the map.
    if (!IsOnMap()) return EnterSLGMap();
    OpenSLGSearchView(SLGSearchType::Gold);
    OwnWindow().GoBack();
  }

  void ShowMarch(int64_t marchId) {
    if (!IsOnMap()) return EnterSLGMap();
    // An id that is not positive selects nothing, yet the window still closes.
    if (marchId > 0) PushEvent(SlgSelectMarch{marchId});
    OwnWindow().GoBack();
  }

  void ShowTile(const MapTile& tile) {
    MoveSLGCameraToTile({.tile = tile});
    if (IsOnMap()) OwnWindow().GoBack();
  }

  List<GatherQueue> list_{*this, "slider_collect", queueRowLayout, &GatherQueuePage::DrawQueue};
};

}  // namespace

std::shared_ptr<Screen> MakeGatherQueuePage(WindowBase& window) { return std::make_shared<GatherQueuePage>(window); }

}  // namespace game
