/*
 * Shows a cosmetic with the offers that can grant it, and carries out the one that is tapped.
 * ListOffers picks the rows of ct_skin that fit the cosmetic and the player's past tier or rank,
 * and DrawOffer gives each a button that leads to Take. An offer either uses an item or exchanges
 * vouchers, and UsesItem decides which in the caption, the icon and the action alike. Both
 * requests are given a callback that closes the window.
 */
#include "screens/player/profile/window_341_skin_active.h"
#include <array>
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/player/data_resource.h"
#include "shared/icons/icons.h"
#include "shared/players/cosmetic_catalogue.h"
#include "tables/ct_skin.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t skinVoucher = 180140000;
constexpr int64_t voucherJump = 45;  // row of ct_jump

struct KindLook {
  const char* skin;
  const char* title;
};
/// In the order of CosmeticKind, from the frames on.
constexpr std::array<KindLook, 4> kindLooks{{{"head", "loc_player_frame_title"},
                                             {"city", "loc_player_skin_castle_title"},
                                             {"name", "loc_player_skin_name_frame_title"},
                                             {"march", "loc_player_skin_march_title"}}};

// A tier must be at least the parameter, but a rank at most, as a smaller rank is better. With a
// parameter of 10, a best rank of 3 is listed and 12 is not. A best rank of 0 or less never passes
// a rank condition. Offers of any other unlock type are always listed.
bool IsListed(const ct_skin& offer) {
  constexpr int64_t byTier = 1, byRank = 2;
  if (offer.unlock_type == byTier) return gPlayerData.historyMaxTier >= offer.unlock_param;
  const int64_t bestRank = gPlayerData.historyMaxRank;
  return offer.unlock_type != byRank || (bestRank > 0 && bestRank <= offer.unlock_param);
}

std::vector<ct_skin> ListOffers(CosmeticKind kind, int64_t skinId) {
  std::vector<ct_skin> offers;
  for (const ct_skin* offer : Table<ct_skin>().rows(&ct_skin::skin, skinId, &ct_skin::order)) {
    // The rows are found by the cosmetic's id alone, so the kind has to be compared as well.
    if (offer->type == static_cast<int64_t>(kind) && IsListed(*offer)) offers.push_back(*offer);
  }
  return offers;
}

/// Any other offer is an exchange.
bool UsesItem(const ct_skin& offer) { return offer.param_type == 1; }
Amount PriceOf(const ct_skin& offer) { return ToAmount(offer.param); }
std::string GetCaption(const ct_skin& offer) {
  if (UsesItem(offer)) return tr("loc_use");
  const Amount price = PriceOf(offer);
  // The doubled braces come out as single ones and form the tags of the rich text. A price of 30
  // that the player can pay ends in {C=#FFFFFF} 30; one he cannot pay is drawn in red.
  return fmt::format("{{T=rich/btn_consume_12_voucher_skin.png}} {{C=#{}}} {}", HasEnough(price) ? "FFFFFF" : "ef201a",
                     price.count);
}

/// Shows a cosmetic that the player lacks, with the offers that grant it.
class WindowSkinActive final : public Window<SkinActiveParams> {
 public:
  WindowSkinActive() : Window("popup_player_head_city_skin_activation.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
    OnButton("goumai", [] { JumpToManager(voucherJump); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void Fetch() override {
    // A player who already has the cosmetic has nothing to activate, so the window closes itself.
    if (GetCosmeticData(params.skinType, params.skinId)) GoBack();  // the reply that brought it was lost
  }

  void UpdateUI() override {
    const Cosmetic cosmetic = GetCosmetic(params.skinType, params.skinId);
    // The frames have kind 1 and the array starts at 0, hence the subtraction. A kind outside the
    // four makes at throw instead of reading past the end.
    const KindLook& look = kindLooks.at(static_cast<size_t>(cosmetic.kind) - 1);
    Skin("", look.skin);
    Title(look.title);
    ShowCosmeticPreview(*this, cosmetic);
    Text("player_name", tr(cosmetic.name));
    Text("skin_voucher_anim/numLabel", GetItemNum(skinVoucher));
    Show("skin_voucher_anim/diamond_increase", true);
    offers_.Show(ListOffers(cosmetic.kind, cosmetic.id));
  }

  void DrawOffer(const ct_skin& offer, const Row& row) {
    const View icon = row.At("res_anim/prop_anim");
    row.Skin("res_anim", "prop");
    UpdateItemIcon(icon, {.itemId = offer.target, .count = GetItemNum(offer.target), .skin = "reward"});
    if (!UsesItem(offer)) icon.Text("amount", "");
    row.Text("res_anim/name_label", Local::GetItemName(offer.target));
    row.Text("res_anim/desc_label", Local::GetItemDesc(offer.target));
    row.Text("res_anim/btn_anim/btn_label", GetCaption(offer));
    // The offer is captured by copy, so the button does not depend on the list's own element.
    row.OnButton("anniu", [this, offer] { Take(offer); });
  }

  // For an item offer the price names the item to use and how many. An exchange sends only the
  // offer's id, and only if the price can be paid; otherwise the sources of the missing item are
  // opened and this window is not closed here.
  void Take(const ct_skin& offer) {
    const Amount price = PriceOf(offer);
    const auto close = WhileOpen([this] { GoBack(); });
    if (UsesItem(offer)) return RequestUseItem({.itemId = price.id, .useCount = price.count}, close);
    if (HasEnough(price)) return RequestExchangeSkin(offer.id, close);
    OpenSourceJumpView(SourceKind::Item, price.id);
  }

  List<ct_skin> offers_{*this,
                        "slider",
                        {.row = "popup_player_head_city_skin_activation_res_btn.ani", .rowHeight = 51},
                        &WindowSkinActive::DrawOffer};
};

}  // namespace
REGISTER_WINDOW(SkinActive, WindowSkinActive);

}  // namespace game
