/*
 * Finds the pages of event hubs by the keys of their tabs, and opens them or tells whether they
 * are on the screen. HubOf leads from a window to its row in a table, and TabsOf asks with that
 * row's function type for the activities. OpenPage and GetPageKeysOfTabs both work on this list,
 * so a key that the one returns can be opened by the other as long as the activities stay the
 * same.
 */
#include "demo/app/pages.h"
#include "demo/app/screen.h"
#include "demo/app/targets.h"
#include "host/anim_node.h"
#include "screens/events/activity_openers.h"

namespace demo {
namespace {

using namespace game;

struct Hub {
  WindowId window;
  int64_t functionType;
  void (*open)(const ActivityTab& tab);
};

// The reference leads into a static table and stays valid after the call. A window without a row
// raises an error, which passes through TabsOf to its callers.
const Hub& HubOf(WindowId window) {
  static constexpr Hub hubs[] = {{WindowId::WelfareMain, FUNC_UNLOCK_TYPE::welfare, OpenWelfareMainView},
                                 {WindowId::ActivityMain, FUNC_UNLOCK_TYPE::activity, OpenActivityMainView},
                                 {WindowId::ActivityMain2, FUNC_UNLOCK_TYPE::activityMain2, OpenFestivalMainView},
                                 {WindowId::PayMall, FUNC_UNLOCK_TYPE::payRoom, OpenPayShopView}};
  const auto found = std::ranges::find(hubs, window, &Hub::window);
  if (found == std::end(hubs)) throw std::logic_error(fmt::format("window {} is no hub", static_cast<int>(window)));
  return *found;
}

std::vector<EventTabEntry> TabsOf(WindowId hub) {
  std::vector<EventTabEntry> tabs = GetActivityByFuncId(HubOf(hub).functionType);
  // The calendar is no activity, so it is put in by hand, in front of the others. Its id keeps the
  // default, and OpenPage passes that on.
  if (hub == WindowId::ActivityMain) tabs.insert(tabs.begin(), {.aniName = std::string(calendarPageKey)});
  return tabs;
}

}  // namespace

void OpenPage(const ActivityPagePlace& page) {
  const std::vector<EventTabEntry> tabs = TabsOf(page.hub);
  // Several events can share a key. The search takes the first of them.
  const auto tab = std::ranges::find(tabs, page.key, &EventTabEntry::aniName);
  if (tab == tabs.end()) throw std::runtime_error(fmt::format("no open event shows the page {}", page.key));
  HubOf(page.hub).open({.activityId = tab->activityId});
}

Example ExampleOf(const ActivityPagePlace& page) {
  const std::vector<Example> examples = ExamplesOf(page.hub);
  return *std::ranges::find(examples, page.key, &Example::name);
}

std::vector<std::string> GetPageKeysOfTabs(WindowId hub) {
  std::vector<std::string> keys;
  for (const EventTabEntry& tab : TabsOf(hub)) keys.push_back(tab.aniName);
  return keys;
}

bool IsPageShown(const ActivityPagePlace& page) {
  // The result of FindOpenWindow is dereferenced below, so a closed hub has to be ruled out first.
  if (!IsWindowShow(page.hub)) return false;
  std::vector<host::NEAnimNode*> nodes;
  CollectInSight(*FindOpenWindow(std::to_string(static_cast<int>(page.hub))), nodes);
  // The name alone is not enough: the node must also have a file.
  return std::ranges::any_of(nodes,
                             [&](const auto* node) { return node->getName() == page.key && !node->getFile().empty(); });
}

}  // namespace demo
