/*
 * Reads from gPromptData which rebates are still open and, once a claim is stored, clears its mark
 * there and closes the whole rebate when none is left.
 */
#include "records/shop/data_pay_rebate.h"
#include <utility>
#include "core/events.h"
#include "protocol/module_11_player.h"
#include "records/events/activity_claim.h"
#include "records/player/data_prompt.h"

namespace game {
namespace {

void StoreClaim(RebateKind kind) {
  if (kind == RebateKind::CommonGift)
    gPromptData.commonClaimed = true;
  else
    gPromptData.payRebateDiamond = 0;
  // Has to follow the change above, or the kind just claimed would still be listed. With the
  // diamonds taken and the common gift open, one kind remains and the rebate stays open.
  if (GetRebatesToClaim().empty()) gPromptData.isPayRebateOpen = false;
  PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
}

}  // namespace

std::vector<RebateKind> GetRebatesToClaim() {
  std::vector<RebateKind> kinds;
  if (gPromptData.payRebateDiamond > 0) kinds.push_back(RebateKind::Diamonds);
  if (!gPromptData.commonClaimed) kinds.push_back(RebateKind::CommonGift);
  return kinds;
}

void RequestPayRebate(RebateKind kind, Action onDone) {
  SendActivityClaim(Protocol1140{.common = kind == RebateKind::CommonGift}, std::move(onDone),
                    {.store = [kind] { StoreClaim(kind); }});
}

}  // namespace game
