/*
 * Opens the alliance windows, for the most part after their data has been fetched: the action
 * sends a request and the reply's callback opens the window. The tech effect window and the chest
 * bubble open at once from their parameters.
 */
#include "core/windows.h"
#include "demo/app/examples.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/data_corps_tech.h"
#include "records/alliance/window_742_corps_gift_detail.h"
#include "screens/alliance/services/window_713_corps_tech_detail.h"
#include "screens/alliance/services/window_714_corps_tech_effect.h"
#include "screens/alliance/services/window_715_corps_donate_bubble.h"
#include "ui/view.h"

namespace demo {
namespace {

using namespace game;

constexpr int64_t sharedArmour = 20100, bastion = 30100, usedUpGift = 73;

// The window, a WindowId or a parameter struct, is copied into both lambdas, since the reply may
// come after the outer action has returned.
template <class What> Action After(void (*fetch)(Action onDone), What window) {
  return [=] { fetch([=] { OpenWindow(window); }); };
}

Action ShowsChest(Offset place) {
  return [=] { OpenWindow(CorpsDonateBubbleParams{.rewards = {{1, 2000}, {120110001, 2}}, .position = place}); };
}

// At the edge, the bubble's x is the screen width. It is read when the example runs, not when this
// table is built, hence the extra lambda and the trailing call.
const Examples examples = {
    {WindowId::CorpsHelp, After(RequestCorpsHelp, WindowId::CorpsHelp)},
    {WindowId::CorpsDonate, After(RequestCorpsDonateInfo, WindowId::CorpsDonate)},
    {WindowId::CorpsTech, After(RequestCorpsTech, WindowId::CorpsTech)},
    {WindowId::CorpsTechDetail, After(RequestCorpsTech, CorpsTechDetailParams{sharedArmour})},
    {WindowId::CorpsTechDetail, "locked", After(RequestCorpsTech, CorpsTechDetailParams{bastion})},
    {WindowId::CorpsTechEffect, [] { OpenWindow(CorpsTechEffectParams{sharedArmour}); }},
    {WindowId::CorpsDonateBubble, ShowsChest({300, 200})},
    {WindowId::CorpsDonateBubble, "at the edge", [] { ShowsChest({GetScreenSize().width, 200})(); }},
    {WindowId::CorpsGift, After(RequestCorpsGiftData, WindowId::CorpsGift)},
    {WindowId::CorpsGiftDetail, After(RequestCorpsGiftData, CorpsGiftDetailParams{usedUpGift})},
};

}  // namespace
}  // namespace demo
