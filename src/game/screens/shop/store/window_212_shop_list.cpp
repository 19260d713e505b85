/*
 * Shows all shops but the equipment shop as tabs, and the goods of the selected one in a grid, or
 * in a list of exchanges for the exchange shop. Select and a finished fetch go through ListGoods,
 * which takes a fresh copy of the goods; an update of the shop only redraws from the copy held, so
 * the goods keep their places after a purchase. A payment marks its currency in justPaid_, and the
 * next drawing counts that amount down and clears the mark. OpenShopList requests the shops and
 * opens the window from the callback.
 */
#include "screens/shop/store/window_212_shop_list.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "shared/icons/icons.h"
#include "shared/shopping/goods_cell.h"
#include "shared/shopping/window_213_shop_buy.h"
#include "shared/tips/tips.h"
#include "tables/ct_shop.h"
#include "ui/controls/countdown.h"
#include "ui/controls/counting_label.h"
#include "ui/controls/tabs.h"
#include "ui/full_screen.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout tabLayout{.row = "tag_btn_diamond_recharge_activity.ani", .rowHeight = 46};
constexpr ListLayout gridLayout{
    .row = "diamond_store_res_anim_line.ani", .rowHeight = 146, .cells = 3, .cell = "res_anim"};
constexpr ListLayout exchangeLayout{.row = "diamond_store_exchange_res_btn.ani", .rowHeight = 75};
// OnOpen uses it to scroll just far enough to bring a late tab into sight.
constexpr int64_t tabsInSight = 6;

/// The slots are filled in this order, whatever they are named after.
constexpr const char* currencySlots[] = {"diamond_anim", "iron_anim", "oil_anim", "wood_anim", "gold_anim"};

struct Currency {
  int64_t id;
  const char* skin;
};

// The order matters: the first currency goes into the first slot, and so on. A shop without a case
// gets none, which hides every slot.
std::vector<Currency> GetCurrencies(int64_t shopId) {
  constexpr Currency diamonds{ResourceIcon::Diamond, "diamond"};
  switch (shopId) {
    case ShopType::MysteryShop:
      return {
          diamonds, {ResourceIcon::Wood, "wood"}, {ResourceIcon::Gold, "gold"}, {ShopCoin::SilverKey, "key_silver"}};
    case ShopType::ResourceShop: return {diamonds};
    case ShopType::CorpsShop: return {{ResourceIcon::Contribution, "contribution"}};
    case ShopType::AbundanceShop: return {{ShopCoin::LuckMedal, "luckmedal"}};
    case ShopType::RecruitShop: return {diamonds, {ShopCoin::SssPoint, "sss"}};
    case ShopType::OreShop: return {{ResourceIcon::Munition, "munition"}};
    case ShopType::ExpeditionShop: return {{ShopCoin::Expedition, "expedition"}};
    case ShopType::ExchangeShop: return {diamonds};
    default: return {};
  }
}

std::vector<int64_t> GetShopsWithTabs() {
  std::vector<int64_t> shopIds;
  for (const Shop& shop : gShopData.shopList) {
    // The equipment shop gets no tab here, and OnSecond, which uses the same list, doesn't refetch
    // it either.
    if (shop.shopId != ShopType::EquipmentShop) shopIds.push_back(shop.shopId);
  }
  return shopIds;
}

void DrawExchange(const ShopGoods& goods, const Row& row) {
  // The button ids follow the node names: prop_anim1 is the price and prop_anim2 the item
  // received.
  constexpr int64_t costButton = 1;
  const View line = row.At("res_anim");
  const Amount cost = goods.Price(), item = goods.Item();
  UpdateItemIcon(line.At("prop_anim1"), {.itemId = cost.id, .count = cost.count, .skin = "reward"});
  UpdateItemIcon(line.At("prop_anim2"), {.itemId = item.id, .count = item.count, .skin = "reward"});
  line.Text("btn_anim/btn_label", tr("loc_exchange_shop_exchange_button"));
  // The goods are copied into the handler, since the row's reference need not last until the tap.
  // isShowExchange asks the purchase window for its exchange look.
  row.OnButton("duihuan", [goods] { OpenWindow(ShopBuyParams{.data = goods, .isShowExchange = true}); });
  row.OnButton("daoju", {.count = 2, .node = "res_anim/prop_anim"}, [cost, item](const Button& icon) {
    const int64_t itemId = icon.id == costButton ? cost.id : item.id;
    ShowItemTips(icon.view, itemId, GetHeldNum(itemId));
  });
}

/// The shops as a column of tabs. Of the selected one it shows the goods, the currencies and the time to its reset.
class WindowShopList final : public Window<ShopListParams> {
 public:
  WindowShopList() : Window("ui_diamond_recharge_activity.ani") {
    TakeWholeScreen(*this);
    Text("back_anim/btn_label", tr("loc_shop_ui_title"));
    panel_.Show("res", true);
    // The panel is already loaded here, because members are built before the constructor's body
    // runs.
    for (const View& slot : CurrencySlots()) HideFillBars(slot);
    ClosesOn("fanhui");
    // Doesn't call ListGoods, so the list on show is not reordered by the update that follows a
    // purchase.
    OnEvent(EVENT_TYPE::e_event_type_shop_update, [this] { LookAtShop(); });
    OnEvent<ShopPricePaid>([this](const auto& paid) { CountDown(paid.price.id); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated, EVENT_TYPE::e_event_resource_diamond_reduce});
  }

 private:
  void OnOpen() override {
    // The shop's id stands in for its place in the column: id 8 scrolls to 8 - 6 = 2, while id 3
    // would give -3 and is held at 0.
    tabs_.ScrollTo(std::max<int64_t>(params.shopId - tabsInSight, 0));
    Select(params.shopId);
  }

  void OnSecond() override {
    // Looks at each shop with a tab, not only the selected one, so that the others are also
    // fetched when due.
    for (const int64_t shopId : GetShopsWithTabs()) RefetchShopIfDue(shopId);
  }

  void Select(int64_t shopId) {
    shopId_ = shopId;
    // Both lists go to the top, whichever of them the new shop uses, so no shop inherits the last
    // one's scroll position.
    grid_.ScrollToTop();
    exchanges_.ScrollToTop();
    ListGoods();
  }

  void ListGoods() {
    // A shop that isn't in the data yet gives an empty list; the callback of Fetch fills it later.
    goods_ = GetShopById(shopId_) ? GetGoodsListByShopId(shopId_) : std::vector<ShopGoods>();
    LookAtShop();
  }

  void Fetch() override {
    RequestShopList(WhileOpen([this] { ListGoods(); }));
  }

  void LookAtShop() {
    // Runs at each look at the shop, so also after an update while it is open. The exchange shop
    // is passed over: its dot is not put out from here.
    if (!IsExchangeShop()) PutOutShopDotIfTaken(shopId_);
    Redraw();
  }

  void CountDown(int64_t currencyId) {
    // Set before the redraw, which reads it in DrawCurrency.
    justPaid_ = currencyId;
    Redraw();
  }

  bool IsExchangeShop() const { return shopId_ == ShopType::ExchangeShop; }

  void UpdateUI() override {
    // The two looks of one panel: the animation chosen here goes with the list that is filled at
    // the end.
    panel_.Play("", IsExchangeShop() ? "diamond_store_exchange" : "diamond_store1");
    if (IsExchangeShop())
      panel_.Text("skin_name_label", tr("shop_task_name_8"));  // after that, which may write over it
    DrawCurrencies();
    DrawCountdown();
    tabs_.Show(GetShopsWithTabs());
    IsExchangeShop() ? exchanges_.Show(OfferedExchanges()) : grid_.Show(goods_);
  }

  void DrawCountdown() {
    // The shop can be absent until the fetch is done; the label is then cleared instead of keeping
    // the time of the shop shown before.
    const Shop* shop = GetShopById(shopId_);
    if (!shop) return panel_.Text("time_lable", "");
    ShowTimeLeft(*this, panel_.At("time_lable"), {.end = shop->resetTime, .prefix = tr("loc_shop_reset_countdown")});
  }

  // Currencies

  std::vector<View> CurrencySlots() const {
    // Slots that the panel lacks are skipped, and the currencies close up. With all five there,
    // the mystery shop's wood goes into "iron_anim" and its gold into "oil_anim"; the skin set in
    // DrawCurrency makes each look right.
    const View bar = panel_.At("res");
    std::vector<View> slots;
    for (const char* slot : currencySlots) {
      if (bar.Has(slot)) slots.push_back(bar.At(slot));
    }
    return slots;
  }

  static void HideFillBars(const View& slot) {
    for (const char* bar : {"respipe", "respipe_yellow"}) {
      slot.Show(bar, false);
      slot.Width(bar, 0);
    }
  }

  void DrawCurrencies() {
    const std::vector<Currency> currencies = GetCurrencies(shopId_);
    const std::vector<View> slots = CurrencySlots();
    // Runs over the slots, not the currencies, so that those left over from a shop with more
    // currencies are hidden.
    for (size_t index = 0; index < slots.size(); ++index) {
      slots[index].Show("", index < currencies.size());
      if (index < currencies.size()) DrawCurrency(currencies[index], slots[index]);
    }
    // Cleared after one drawing, or each later redraw would count again.
    justPaid_.reset();
  }

  void DrawCurrency(const Currency& currency, const View& slot) const {
    slot.Skin("", currency.skin);
    // An empty justPaid_ equals no id, so without a payment the amount is written directly.
    if (currency.id == justPaid_) return CountToAmount(slot.At("numLabel"), GetHeldNum(currency.id));
    ShowAmount(slot.At("numLabel"), GetHeldNum(currency.id));
  }

  // Rows

  void DrawShopTab(int64_t shopId, const Row& row) {
    const View tab = row.At("res_anim");
    // The row may be null for a shop that the table doesn't know; the tab is drawn all the same.
    const ct_shop* shop = Table<ct_shop>().row(shopId);
    DrawTab(tab, shopId == shopId_, {.frame = TabFrame::Push});
    tab.Skin("icon_anim", shop ? shop->skin : "");
    tab.Text("attribute_label", tr(fmt::format("loc_shop_name_{}", shopId)));
    tab.Show("notice", false);
    row.OnButton("yeqian", [this, shopId] {
      // A tap on the open tab does nothing; Select would scroll its goods back to the top.
      if (shopId != shopId_) Select(shopId);
    });
  }

  std::vector<ShopGoods> OfferedExchanges() const {
    std::vector<ShopGoods> offered;
    // Filtered at each drawing, so an exchange can appear or vanish while goods_ stays the same.
    std::ranges::copy_if(goods_, std::back_inserter(offered), IsExchangeOffered);
    return offered;
  }

  int64_t shopId_ = 0;
  std::vector<ShopGoods> goods_;     // as they stood when the shop was selected: a purchase moves nothing
  std::optional<int64_t> justPaid_;  // the currency that counts down at the next drawing

  const View panel_ = Load("activity_res_anim", "ui_diamond_recharge_activity_res_anim3.ani");  // before its lists
  List<int64_t> tabs_{*this, "slider_tag", tabLayout, &WindowShopList::DrawShopTab};
  List<ShopGoods> grid_{*this, "activity_res_anim/slider_diamond_store1", gridLayout, DrawGoodsCell};
  List<ShopGoods> exchanges_{*this, "activity_res_anim/slider_exchange", exchangeLayout, DrawExchange};
};

}  // namespace
REGISTER_WINDOW(ShopList, WindowShopList);

void OpenShopList(int64_t shopId) {
  RequestShopList([shopId] { OpenWindow(ShopListParams{shopId}); });
}

}  // namespace game
