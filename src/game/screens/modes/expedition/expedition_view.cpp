/*
 * Fills what the expedition's popups share: a title with the level's order, and a centred strip of
 * the rewards parsed from the item string.
 */
#include "screens/modes/expedition/expedition_view.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "shared/icons/reward_icons.h"
#include "ui/window.h"

namespace game {

void ShowExpeditionLevel(Screen& popup, int64_t order, std::string_view items, const char* iconSkin) {
  popup.Text("name_label", tr("loc_expedition_current_storey", order));
  ShowRewardStrip(popup, "slider_prop", ParseRewardList(items), {.skin = iconSkin, .isCentred = true});
}

}  // namespace game
