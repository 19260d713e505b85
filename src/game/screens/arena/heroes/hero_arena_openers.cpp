/*
 * Opens the hero arena, either from the record as it stands or after a fetch, and the window that
 * sells its tickets.
 */
#include "screens/arena/heroes/hero_arena_openers.h"
#include "core/network.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/player/data_item.h"
#include "screens/shop/store/window_216_buy_special_item.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {

void OpenHeroArenaWindow(bool isContinueChallenge) {
  EndIfTooLate("open the arena");
  OpenWithResourcesBar(WindowId::HeroArena, "arena");
  if (isContinueChallenge) OpenWindow(WindowId::HeroArenaSelectRival);
}

void RequestOpenHeroArenaWindow(Action onDone) {
  RequestHeroArenaData([onDone] {
    OpenHeroArenaWindow();
    // Runs once the arena is open, so a caller can close its own window here. The default argument
    // is an empty action, which must not be called.
    if (onDone) onDone();
    if (!gEmbattleData.isRequestHeroArenaFormation) RequestArenaList();
  });
}

void OpenBuyChallengeWindow() {
  // The number already bought is passed as a function, to be read when it is needed, while the
  // limit and the prices are worked out now.
  OpenWindow(BuySpecialItemParams{.title = tr("loc_commander_battle_buy_times"),
                                  .itemId = Hero_Arena_ItemId,
                                  .hasBuyNum = [] { return gHeroArenaData.selfInfo.challengeBought; },
                                  .maxBuyNum = GetMostHeroArenaTickets(),
                                  .buyCostRes = GetHeroArenaTicketPrices(),
                                  .callback = RequestHeroArenaBuyChallenge});
}

}  // namespace game
