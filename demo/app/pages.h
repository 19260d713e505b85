/// The pages of the event hubs and of the pay mall, by their keys. Each is shown with the first event that has it.
#pragma once
#include "demo/app/examples.h"
#include "shared/events/activity_page.h"

namespace demo {

/// Opens its hub as the HUD does. Without an open event for the page, it raises an error.
void OpenPage(const game::ActivityPagePlace& page);
/// The hub's example that has the page's key as its name. Unless one was written for the page, it calls OpenPage.
Example ExampleOf(const game::ActivityPagePlace& page);
/// From the top of the column, as the hub would list them now.
std::vector<std::string> GetPageKeysOfTabs(game::WindowId hub);
bool IsPageShown(const game::ActivityPagePlace& page);

}  // namespace demo
