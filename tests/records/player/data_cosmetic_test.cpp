/*
 * Plays the server's part for heads, frames and skins, and checks which cosmetics the player owns,
 * wears, can buy and has yet to look at. A request is sent first and Answer then delivers its
 * reply, because ownership and use change on the reply and not on the tap. Expiry is tested by
 * moving the server clock, and the dots by rows marked as new together with a stored setting.
 */
#include "records/player/data_cosmetic.h"
#include "host/files.h"
#include "protocol/module_11_player.h"
#include "protocol/module_33_bag.h"
#include "records/player/data_item.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tables/ct_skin.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_skin_march.h"
#include "tables/ct_skin_name_board.h"
#include "tests/support/game.h"

namespace game {
namespace {

using enum CosmeticKind;
// The position in this array is also the type number that the request to wear a cosmetic carries,
// so the order matters.
constexpr CosmeticKind allKinds[] = {Head, Frame, CastleSkin, NameBoardSkin, MarchSkin};

// Sends the ordinary list request and answers it at once. The login request goes out separately,
// as it treats missing kinds differently.
void ServerLists(const Protocol1115Reply& reply) {
  RequestHeadAndFrameList();
  Answer<Protocol1115>(reply);
}

TEST_CASE_FIXTURE(Game, "the server's list replaces each kind of which it names any") {
  ServerLists({.headIcons = {{1}}, .headFrames = {{2}}, .castleSkin = {{3}}, .nameSkin = {{4}}, .marchSkin = {{5}}});
  // The ids 1 to 5 follow the order of allKinds, so a list stored under the wrong kind fails.
  for (int64_t id = 1; const CosmeticKind kind : allKinds) CHECK(GetCosmeticData(kind, id++));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_player_frame_update) == 1);

  // Frame 2 goes because frames are named, while march skin 5 stays because its kind is left out.
  ServerLists({.headFrames = {{20}}});
  CHECK(GetCosmeticData(Frame, 20));
  CHECK_FALSE(GetCosmeticData(Frame, 2));
  CHECK(GetCosmeticData(MarchSkin, 5));

  // The reply to the login request is complete: a kind that it leaves out is emptied, where the
  // ordinary list would have kept it.
  RequestCosmeticsOfLogin();
  Answer<Protocol1115>({.headFrames = {{20}}});
  CHECK(GetCosmeticData(Frame, 20));
  CHECK_MESSAGE(!GetCosmeticData(MarchSkin, 5), "the server has taken back the last of its kind");
}

// The star values make each wrong sum visible. Before expiry the frames give 1 + 2 = 3 and the
// skins 10 + 20 + 40, in total 73; the head's 1000 is left out. Afterwards frame 2, which has no
// expiry, leaves 2.
TEST_CASE_FIXTURE(Game, "a cosmetic and its stars go at the second of its expiry; heads stay and give no stars") {
  GivenRows<ct_player_head>({{.id = 1, .star = 1000}});
  GivenRows<ct_player_frame>({{.id = 1, .star = 1}, {.id = 2, .star = 2}, {.id = 3, .star = 4}});
  GivenRows<ct_skin_castle>({{.id = 1, .star = 10}});
  GivenRows<ct_skin_name_board>({{.id = 1, .star = 20}});
  GivenRows<ct_skin_march>({{.id = 1, .star = 40}});
  for (const CosmeticKind kind : allKinds) UpdateCosmeticData(kind, {.cfgId = 1, .expireAt = 100s});
  UpdateCosmeticData(Frame, {.cfgId = 2});
  UpdateCosmeticData(Frame, {.cfgId = 99});  // newer than the table

  // One millisecond early everything still counts, and at 100s it no longer does, so the moment of
  // expiry belongs to the time after.
  host::small::SetServerTime(100s - 1ms);
  CHECK(GetCosmeticData(Frame, 1));
  CHECK(GetSkinTotalStar(Frame) == 3);
  CHECK(GetSkinTotalStar() == 73);

  host::small::SetServerTime(100s);
  for (const CosmeticKind kind : allKinds) CHECK((GetCosmeticData(kind, 1) != nullptr) == (kind == Head));
  CHECK(GetSkinTotalStar() == 2);
}

// A refusal leaves the default head in place. The event list is compared as a whole, so the
// refused request may not add an event of its own.
TEST_CASE_FIXTURE(Game, "a cosmetic is put on when the server agrees, with the event of its kind") {
  const Events events{EVENT_TYPE::e_event_type_player_head_update, EVENT_TYPE::e_event_type_player_frame_update,
                      EVENT_TYPE::e_event_type_player_castle_skin_update,
                      EVENT_TYPE::e_event_type_player_name_board_skin_update,
                      EVENT_TYPE::e_event_type_player_march_skin_update};
  RequestUseIcon(Head, 7);
  Answer<Protocol1116>({.ok = false});
  CHECK(GetCosmeticInUse(Head).cfgId == defaultHeadId);

  // The ids 10 to 14 differ for each kind, which shows below that each went into its own field.
  for (int64_t type = 0; type < std::ssize(allKinds); ++type) {
    RequestUseIcon(allKinds[type], 10 + type);
    CHECK(Answer<Protocol1116>({.ok = true}) == Protocol1116{.type = type, .cfgId = 10 + type});
  }
  CHECK(EventsAmong(events) == events);
  CHECK(gCosmeticData.useHead.cfgId == 10);
  CHECK(gCosmeticData.useFrame.cfgId == 11);
  CHECK(gCosmeticData.useCastleSkin.cfgId == 12);
  CHECK(gCosmeticData.useNameBoardSkin.cfgId == 13);
  CHECK(gCosmeticData.useMarchSkin.cfgId == 14);
}

// The param means 30 pieces of item 101. From 100 pieces 70 remain after the double tap; a second
// payment would leave 40.
TEST_CASE_FIXTURE(Game, "a skin is paid once, and is there when the exchange is done") {
  constexpr int64_t shard = 101;
  GivenRows<ct_skin>({{.id = 8, .param = "101,30"}});
  ModifyItemNum(shard, 100);
  bool wasOwnedWhenDone = false;
  for (int tap = 0; tap < 2; ++tap) {
    RequestExchangeSkin(8, [&] { wasOwnedWhenDone = GetCosmeticData(CastleSkin, 3) != nullptr; });
  }

  // The exchange reply takes the price but does not bring the skin. A fresh list is asked for, and
  // the screen stays blocked and the callback waits until that list has arrived.
  CHECK(Answer<Protocol3305>().skinId == 8);
  CHECK(GetItemNum(shard) == 70);
  CHECK(IsScreenBlocked());
  Answer<Protocol1115>({.castleSkin = {{3}}});
  CHECK(wasOwnedWhenDone);
  CHECK(WaitingRequests().empty());
}

// Skin 21 is new and not owned, yet has a dot. Skin 20 is not marked as new and 22 has no row, so
// neither has one.
TEST_CASE_FIXTURE(Game, "a new cosmetic shows its dots, owned or not, until this player has looked at it") {
  GivenRows<ct_skin_castle>({{.id = 20}, {.id = 21, .is_new = 1}});
  CHECK(IsShowSkinRedPoint());
  for (const CosmeticKind kind : allKinds) CHECK(IsShowSkinPointByTab(kind) == (kind == CastleSkin));
  CHECK(IsShowSkinPointByCfg(CastleSkin, 21));
  CHECK_FALSE(IsShowSkinPointByCfg(CastleSkin, 20));
  CHECK_FALSE(IsShowSkinPointByCfg(CastleSkin, 22));

  ClearSkinRedPoint(CastleSkin, 21);
  // The key ends with the player's id, 1001, so having looked is remembered per player and the
  // next one sees the dot again.
  CHECK(host::engine::Settings::getBool("Skin_Page_3211001"));
  CHECK_FALSE(IsShowSkinRedPoint());

  host::small::player.id = playerId + 1;
  CHECK(IsShowSkinRedPoint());
}

}  // namespace
}  // namespace game
