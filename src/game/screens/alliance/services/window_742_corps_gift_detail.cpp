/*
 * Lists the claims on one gift, with the diamonds each player got, under a summary of the whole
 * gift. The gift is looked up by its id at the opening and again at each redraw: if it is missing,
 * the opening goes back and a redraw leaves everything as it was. UpdateUI works out the totals
 * and the best share before it shows the list, since the rows compare themselves with that share.
 */
#include "records/alliance/window_742_corps_gift_detail.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "records/alliance/data_corps_gift.h"
#include "tables/ct_item.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

bool IsOwn(const CorpsGiftClaim& claim) { return IsOwnPlayer(claim.playerId); }

/// Who has claimed how much of a gift. A touch outside closes it.
class WindowCorpsGiftDetail final : public Window<CorpsGiftDetailParams> {
 public:
  WindowCorpsGiftDetail() : Window("ui_gift_box_receive_state_crops.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(220, 300);
    Text("close_label", tr("loc_commander_recruit_show_close"));
  }

 private:
  void OnOpen() override {
    if (!GetCorpsGiftDataByGiftId(params.giftId)) return GoBack();
    Play("", "Push");
    list_.ScrollToTop();
  }

  void UpdateUI() override {
    const AllianceGift* gift = GetCorpsGiftDataByGiftId(params.giftId);
    if (!gift) return;
    const std::vector<CorpsGiftClaim> claims = GetCorpsGiftClaims(*gift);
    const ct_item* item = Table<ct_item>().row(gift->itemId);  // the server may know items that the tables lack
    const int64_t shares = GetCorpsGiftShares(*gift), diamonds = item ? item->item_para1 : 0;
    int64_t total = 0, most = 0;
    for (const CorpsGiftClaim& claim : claims) {
      total += claim.diamonds;
      most = std::max(most, claim.diamonds);
    }
    // True when five of five shares are gone and none of them went to the player. Someone who has
    // claimed sees the gift's diamonds instead.
    const bool cameTooLate = std::ssize(claims) >= shares && std::ranges::none_of(claims, IsOwn);

    Text("name_label", Local::GetItemName(gift->itemId));
    Text("player_name", gift->providerName);
    Text("diamond_label", cameTooLate ? tr("loc_guild_gift_finished") : GetGiftDiamondsText(diamonds));
    Text("receive_label", fmt::format("{}{}/{}", tr("loc_guild_gift_get_info", claims.size(), shares),
                                      GetGiftDiamondsText(total), diamonds));
    // While a share is open, a larger one may still come, so the best stays empty and matches no
    // row. Three claims of 30, 50 and 20 on three shares give 50; if two had 50, both would be
    // marked.
    bestShare_ = std::ssize(claims) == shares ? std::optional(most) : std::nullopt;
    list_.SetCanScroll(!claims.empty());
    list_.Show(claims);
  }

  void DrawClaim(const CorpsGiftClaim& claim, const Row& row) {
    row.Skin("", IsOwn(claim) ? "own" : "ordinary");
    row.Text("name_label", claim.playerName);
    row.Text("number_label", claim.diamonds);
    row.Show("best_label", claim.diamonds == bestShare_);
    row.Text("best_label", tr("loc_guild_gift_best"));
  }

  std::optional<int64_t> bestShare_;  // known once all are taken
  List<CorpsGiftClaim> list_{*this, "slider", "ui_gift_box_receive_state_crops_res.ani",
                             &WindowCorpsGiftDetail::DrawClaim};
};

}  // namespace

REGISTER_WINDOW(CorpsGiftDetail, WindowCorpsGiftDetail);

}  // namespace game
