#include "records/player/data_account.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "records/player/data_item.h"
#include "records/player/window_203_custom_reward.h"
#include "tests/support/screens.h"

namespace game {
namespace {

constexpr int64_t gift = 501;

struct AccountGame : Game {
  AccountGame() { StandInFor(WindowId::CustomReward); }
  const Award award{.items = {{.itemId = gift, .count = 2}}};
};

TEST_CASE_FIXTURE(AccountGame, "a gift code gives and shows its award; without one its window stays") {
  int done = 0;
  // A reply without an award leaves the callback unrun.
  RequestExchangeReward("used", [&] { ++done; });
  CHECK(Answer<Protocol1163>().cdKey == "used");
  CHECK(done == 0);

  // Stays empty until the first event at which the items are held, then keeps what was true at
  // that moment. Later events cannot change it, so the dialog must be open before the items are
  // announced.
  std::optional<bool> wasShownFirst;
  host::small::events.listeners.push_back([&](const host::Event&) {
    if (!wasShownFirst && GetItemNum(gift) > 0) wasShownFirst = IsWindowShow(WindowId::CustomReward);
  });
  RequestExchangeReward("fresh", [&] { ++done; });
  Answer<Protocol1163>({.award = award});
  // The listener refers to a local variable and has to go before that variable does.
  host::small::events.listeners.pop_back();
  CHECK(wasShownFirst == true);
  CHECK(done == 1);
  CHECK(GetItemNum(gift) == 2);
  CHECK(ParamsOf<CustomRewardParams>().rewardData == award);
}

TEST_CASE_FIXTURE(AccountGame,
                  "the reward for a visit to the community is claimed once, and left to the caller to show") {
  std::vector<Award> given;
  const auto take = [&](const Award& claimed) { given.push_back(claimed); };
  RequestShareSocialReward(SocialShare::Opened, 4, take);
  CHECK(Answer<Protocol1129>({.shareAward = award}) == Protocol1129{.type = 1, .channelId = 4});
  CHECK_MESSAGE(GetItemNum(gift) == 0, "its award is still to be claimed");

  // The second tap is dropped while the first request waits, so the gift is added once: 2 items,
  // not 4. The other award in given comes from the visit itself, which reports its award without
  // adding it.
  for (int tap = 0; tap < 2; ++tap) RequestShareSocialReward(SocialShare::ClaimReward, 4, take);
  REQUIRE(WaitingRequests() == Numbers{1129});
  CHECK_FALSE(IsScreenBlocked());
  Answer<Protocol1129>({.shareAward = award});
  CHECK(given == std::vector{award, award});
  CHECK(GetItemNum(gift) == 2);
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(AccountGame, "switches of notifications that the server leaves out keep their values") {
  gPushSwitches.states = {{1, true}, {3, true}};
  // Saving inside the callback sends the merged states: switch 1 keeps its true, and switch 3
  // takes false from the reply.
  RequestPushSwitches([] { SavePushSwitches(gPushSwitches.states); });
  Answer<Protocol1124>({.closed = {{3, false}}});
  CHECK(Answer<Protocol1125>() == Protocol1125{.all = {{1, true}, {3, false}}});
}

}  // namespace
}  // namespace game
