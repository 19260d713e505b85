/*
 * Lets the console open an event's page, list the open events and choose how a payment ends. The
 * listing joins the live activity data with the configuration, after fetching one event first if
 * an id is given. The store command pays nothing itself: it sets fields and a callback in the
 * host, and a call of that callback takes the order through Deliver into the session's server as a
 * pushed message.
 */
#include "core/logger.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "demo/app/console.h"
#include "demo/app/pages.h"
#include "demo/app/words.h"
#include "host/small/library.h"
#include "host/small/platform.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"

namespace demo {
namespace {

using namespace game;
namespace small = host::small;

std::string Describe(const ct_activity& cfg) {
  const std::optional<seconds> left = GetActivityTimeLeft(cfg.activity_id);
  return fmt::format("  {} ({}): {}{}.", tr(cfg.name), cfg.activity_id,
                     left ? timeutils::FormatDaysAndTime(*left) + " left" : "endless",
                     ReadActivity(cfg.activity_id).showRed ? ", lit" : "");
}

void PrintEvents(Console& console, Arguments& arguments) {
  if (!arguments.IsEmpty()) {
    const int64_t activityId = arguments.TakeNumber("an event's id");
    arguments.RequireEnd();
    // An id that FindActivity does not know is refused before a request is made for it.
    if (!FindActivity(activityId)) Fail("the server has not announced event {}", activityId);
    small::RunTurn("fetching an event", [=] { RequestActivityById(activityId); });
    console.session.Settle();
  }
  console.printer.Print("Open events", Style::Strong);
  for (const auto& [activityId, activity] : gActivityData.activities) {
    const ct_activity* cfg = GetActivityCfgById(activityId);
    // cfg is tested first because Describe dereferences it; an activity without a configuration is
    // passed over.
    if (cfg && GetActivityIsOpen(activityId)) console.printer.Print(Describe(*cfg));
  }
}

/// The order has come from the server, and may be anything. A store that cannot read it brings nothing.
void Deliver(Server& server, std::string_view order) {
  constexpr int64_t purchaseCompleted = 13990;
  try {
    server.Push(purchaseCompleted, order);
  } catch (const std::exception& error) {
    // The exception ends here, so a bad order costs a warning and does not reach whoever called
    // onPaid.
    logger::warn("the store cannot read the order: {}", error.what());
  }
}

void SetStore(Console& console, Arguments& arguments) {
  const std::string manner = arguments.TakeWord("pays, cancels or off");
  arguments.RequireEnd();
  // Checked before the first assignment, so a mistyped word leaves the store as it was.
  if (manner != "pays" && manner != "cancels" && manner != "off")
    Fail("\"{}\" is none of pays, cancels or off", manner);
  small::build.publishVersion = manner == "off" ? 0 : 1;
  // Set on each call, so pays after cancels clears the old failure.
  small::library.paymentFailure = manner == "cancels" ? std::optional("cancelled by the player") : std::nullopt;
  // Holds the server by reference: the callback must not run once the console's session is gone.
  small::library.onPaid = [&server = console.session.server](std::string_view order) { Deliver(server, order); };
}

void OpenPageByKey(Console&, Arguments& arguments) {
  const std::string key = arguments.TakeText();
  std::vector<std::string> keys;
  for (const ActivityPagePlace& page : GetActivityPages()) {
    if (page.key == key) return Open(ExampleOf(page));
    // Gathered on the way for the failure below. That is reached when no key matched, and the list
    // is complete then.
    keys.emplace_back(page.key);
  }
  Fail("the pages are: {}", Enumerate(keys));
}

const Commands commands = {
    {.name = "page",
     .arguments = "KEY",
     .help = "opens an event's page in its hub",
     .details = "page value_pack\nopen PayMall value_pack does the same, and names the hub.",
     .run = OpenPageByKey,
     .acts = true},
    {.name = "events",
     .arguments = "[ID]",
     .help = "the open events with their dots; with an id, after fetching that one",
     .run = PrintEvents},
    {.name = "store",
     .arguments = "pays|cancels|off",
     .help = "how a payment ends; off buys as a development build does",
     .run = SetStore},
};

}  // namespace
}  // namespace demo
