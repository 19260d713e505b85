/*
 * Prices a change of nation from ct_battle_config and sends the choice, storing the nation and
 * change count that the reply returns.
 */
#include "records/city/data_nation.h"
#include "core/config_data_model.h"
#include "core/events.h"
#include "core/guard.h"
#include "core/network.h"
#include "core/scenes.h"
#include "core/text/stringutils.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/platform.h"
#include "protocol/module_11_player.h"

namespace game {
namespace {

constexpr int64_t firstPriceRow = 106, increaseRow = 107, mostChangesRow = 108;  // of ct_battle_config

int64_t ValueOf(int64_t row) { return ToCount(GetBattleCfgValue(row)); }

/// Not at once: the reply that has led here is still being handled.
void ReloadSoon() {
  constexpr double momentSeconds = 0.01;
  host::platform::delay(momentSeconds, Guarded("a reload", [] { host::DataLibrary::GameReload(true); }));
}

}  // namespace

int64_t GetNationChangeCount() {
  // The cap comes first and the floor last, so the result is never negative, even if the table's
  // cap is.
  return std::max<int64_t>(std::min(host::DataPlayer::GetChangeNationNum(), ValueOf(mostChangesRow)), 0);
}

int64_t GetNationChangePrice() {
  const int64_t changes = GetNationChangeCount();
  // No changes cost nothing, one costs the first price, and three cost it plus twice the increase.
  // The capped count also caps the price.
  return changes == 0 ? 0 : ValueOf(firstPriceRow) + ValueOf(increaseRow) * (changes - 1);
}

void RequestSelectNation(int64_t nationId) {
  SendAlone(Protocol1110{.nationType = nationId}, [](const Protocol1110Reply& reply) {
    host::DataPlayer::SetNationType(reply.nationType);
    PushEvent(EVENT_TYPE::e_event_nation_window_close);
    host::DataPlayer::SetChangeNationNum(reply.changeCount);
    // The selection scene goes on without a reload.
    if (!IsInScene(host::SCENE_TYPE::SCENE_SELECT_NATION)) ReloadSoon();
  });
}

}  // namespace game
