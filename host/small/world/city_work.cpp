/*
 * Takes payment for the orders of the city and ends their work when its time has come. A price
 * text becomes amounts by resource, which Pay compares with the player's stock; a shortage is
 * either put to the player or covered with diamonds. Watch keeps only the end it was started with
 * and reads the record again when the callback runs, so work that was changed or cancelled is
 * passed over. A caller must therefore set the record's state and time before it starts a watch.
 */
#include "host/small/world/city_work.h"
#include <charconv>
#include "host/data_library.h"
#include "host/scenes.h"
#include "host/small/models.h"
#include "host/small/network.h"
#include "host/small/player.h"
#include "host/windows.h"

namespace host::small {
namespace {
using namespace ENUM_RSOURCE_PROP_TYPE;
using std::chrono::milliseconds;

/// The row of ct_battle_config that says how much gold a diamond buys; those of wood, oil and iron follow it.
constexpr int64_t goldPerDiamondKey = 222;

// Text that doesn't start with a number gives 0, and so does one too large for 64 bits. What
// follows the digits is ignored: "12x" gives 12.
int64_t ToNumber(std::string_view text) {
  int64_t number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

int64_t PartOf(const Price& price, int64_t resourceType) {
  const auto found = price.find(resourceType);
  return found == price.end() ? 0 : found->second;
}

// The dialog gets the whole price, not just the missing part, and the numbers of the events that
// resume the order. A `cancelEventId` of 0 means there is no building to drop.
void AskAboutShortage(const Price& price, const Resumption& resumption) {
  OpenWindow(WINDOW_TYPE::WINDOW_RESOURCE_NOT_ENOUGH,
             Event::Make(event_message_box_resource_not_enough{
                 .costGold = PartOf(price, RESOURCE_PROP_TYPE_GOLD),
                 .costWood = PartOf(price, RESOURCE_PROP_TYPE_WOOD),
                 .costOil = PartOf(price, RESOURCE_PROP_TYPE_OIL),
                 .costIron = PartOf(price, RESOURCE_PROP_TYPE_IRON),
                 .eventId = NumberOf(resumption.withDiamonds),
                 .useItemEventId = NumberOf(resumption.withItems),
                 .cancelEventId = resumption.dropsBuildingOnCancel ? NumberOf(event_cancel_create_building::event) : 0,
                 .buildingId = resumption.buildingId,
                 .soldierID = resumption.soldierId}));
}

/// `endOf` answers when the work ends, and 0 once it is gone. The server's clock may be set back meanwhile.
void Watch(const std::function<milliseconds()>& endOf, const std::function<void()>& finish) {
  // This end identifies the work. If it moves from 5000 to 3000, the callback for 5000 finds
  // another value and stops, so whoever moves it must start a new watch.
  const milliseconds end = endOf();
  if (end == milliseconds::zero()) return;
  Schedule(end - ServerTime(), [=] {
    if (endOf() != end) return;
    if (end <= ServerTime()) return finish();
    // With an end of 5000 and a clock set back to 4000, the remaining 1000 are waited for.
    Watch(endOf, finish);
  });
}

}  // namespace

void Push(EVENT_TYPE event) { EventManager::PushEvent_Immiditly(Event::Make(event)); }

void OpenWindow(int64_t windowId, const Event& event) {
  WindowManager::GetCurrentWindowManager().OpenWindow(windowId, event);
}

Price ParsePrice(std::string_view text) {
  Price price;
  for (const std::string_view entry : Split(text, '|')) {
    const auto pair = Split(entry, ',');
    const int64_t type = pair.size() == 2 ? ToNumber(pair[0]) : 0;
    // Amounts of a type that is listed twice add up.
    if (type >= RESOURCE_PROP_TYPE_GOLD && type <= RESOURCE_PROP_TYPE_IRON) price[type] += ToNumber(pair[1]);
  }
  return price;
}

int64_t DiamondsFor(const Price& price) {
  int64_t diamonds = 0;
  for (const auto& [type, amount] : price) {
    // The types follow each other like the rows: gold reads row 222, the next type 223.
    const int64_t rate = DataLibrary::getBattleConfigDataIntValue(goldPerDiamondKey + type - RESOURCE_PROP_TYPE_GOLD);
    // Rounds up for each resource: at a rate of 100, an amount of 100 costs 1 diamond and 101
    // costs 2. A rate below 1 counts as 1, which also avoids a division by zero.
    if (amount > 0) diamonds += (amount - 1) / std::max<int64_t>(rate, 1) + 1;
  }
  return diamonds;
}

int64_t DiamondsUntil(milliseconds completeTime) {
  return DataPlayer::getDiamondForSpeedupCost(std::chrono::floor<std::chrono::seconds>(completeTime), {});
}

bool Pay(const Price& price, Shortage shortage, const Resumption& resumption) {
  Price missing = price;
  // A surplus turns negative and costs nothing in DiamondsFor: a price of 500 with 800 in stock
  // gives -300, with 200 in stock 300.
  for (auto& [type, amount] : missing) amount -= DataPlayer::GetResourceByType(type);
  const int64_t diamonds = DiamondsFor(missing);
  if (diamonds > 0 && shortage == Shortage::Ask) {
    AskAboutShortage(price, resumption);
    return false;
  }
  // Before the resources are touched, as this is the last step that can refuse.
  if (!PayDiamonds(diamonds)) return false;
  for (const auto& [type, amount] : price) DataPlayer::AddResourceByType(type, -amount);
  // Queued, like that of the diamonds: the windows are to hear of it when the order stands.
  EventManager::PushEvent(Event::Make(EVENT_TYPE::e_event_ctype_refresh_maincity_ui));
  return true;
}

void PayBack(const Price& price) {
  for (const auto& [type, amount] : price) DataPlayer::AddResourceByType(type, amount);
  EventManager::PushEvent(Event::Make(EVENT_TYPE::e_event_ctype_refresh_maincity_ui));
}

bool PayDiamonds(int64_t price) {
  if (!DataPlayer::IsEnoughtDiamond(price)) {
    DataPlayer::askPlayerWhetherBuyDiamond();
    return false;
  }
  DataPlayer::useDiamond(price);
  if (price > 0) EventManager::PushEvent(Event::Make(EVENT_TYPE::e_event_ctype_refresh_maincity_ui));
  return true;
}

void WatchBuilding(int64_t buildingId) {
  const auto endOf = [buildingId] {
    const game::ZULBuilding* building = city.Building(buildingId);
    // A building that is gone or back to normal has no work, which ends the watch.
    const bool works = building && building->state != BUILDING_STATE::kBuildingState_Normal;
    return works ? building->completeTime : milliseconds::zero();
  };
  Watch(endOf, [buildingId] {
    // The watch does not know which kind of work has ended, so both are told.
    FinishBuilding(buildingId);
    FinishTraining(buildingId);
  });
}

void RefreshMenu(int64_t buildingId) {
  // The scene and the selection are looked up when the callback runs, as both may have changed by
  // then.
  AfterCallback([buildingId] {
    const Scene* scene = SceneManager::GetCurScene();
    const bool isInCity = scene && scene->GetSceneType() == SCENE_TYPE::SCENE_MAIN_CITY;
    if (isInCity && placement.selected == buildingId) Select(buildingId);
  });
}

void ReportWork(int64_t buildingId) {
  RefreshMenu(buildingId);
  AfterCallback([buildingId] { Call("an order to build", network.onBuildOrder, buildingId); });
}

void WatchResearch() {
  Watch([] { return city.Research() ? city.Research()->completeTime : milliseconds::zero(); }, FinishResearch);
}

}  // namespace host::small
