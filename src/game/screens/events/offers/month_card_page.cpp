/*
 * Sells reward cards, claims their daily rewards and counts down the time they have left. All
 * cards travel together as the single row of a sideways list, and that row fills four places and a
 * help list. Drawing works on the cards as they were read, whereas a button press looks its card
 * up again before it claims or pays. When a card runs out, its timer redraws the page and asks for
 * fresh data.
 */
#include <cmath>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/globle_func.h"
#include "records/events/data_activity_welfare.h"
#include "records/events/payment.h"
#include "shared/events/activity_page.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_recharge_card.h"
#include "ui/web_page.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;
using Cards = std::vector<MonthCard>;

constexpr int64_t subscriptionCard = 3;  // the store renews it
// Gets no countdown, and its button is hidden while the day's reward is already claimed.
constexpr int64_t lifelongCard = 5;
constexpr const char* helpLayout = "monthlycard_tips_word.ani";
// Each number is both the row's data and the end of its text key: 6 leads to
// loc_subscribe_help_desc_6.
const std::vector<int64_t> helpTexts = {1, 2, 3, 4, 5, 6, 7};

std::string GetHelpText(int64_t number) { return tr(fmt::format("loc_subscribe_help_desc_{}", number)); }

// Measuring the help sets the same text in the same layout, so a change to the text here must be
// made in MeasureHelp too, or the row heights no longer fit.
void DrawHelpText(int64_t number, const Row& row) {
  constexpr int64_t terms = 6, privacy = 7;
  row.Text("desc_label", GetHelpText(number));
  if (number == terms) row.OnButton("lianjie", [] { OpenServicePage(ServicePage::Terms); });
  if (number == privacy) row.OnButton("lianjie", [] { OpenServicePage(ServicePage::Privacy); });
}

struct DailyReward {
  std::string_view key;
  int64_t count;
};

/// The text for an item that only these cards give each day; nothing for any other.
std::optional<DailyReward> FindDailyReward(Amount item) {
  switch (item.id) {
    case 120110005: return DailyReward{"loc_card_build_daily_reward", item.count};
    case 140640001: return DailyReward{"loc_card_train_daily_reward", item.count};
    case 160830001: return DailyReward{"loc_card_subscribe_daily_reward", item.count};
    case 180140005: return DailyReward{"loc_card_queue_daily_reward", item.count};
    default: return std::nullopt;
  }
}

/// An item without a text of its own is simply named.
std::string GetDailyText(const ct_recharge_card& cfg) {
  const Amount resource = ToAmount(cfg.res_reward_daily), item = ToAmount(cfg.item_reward_daily);
  // The worded text takes the resource's count first and the item's second. Item 160830001 with a
  // count of 2 picks loc_card_subscribe_daily_reward and passes 2 as the second value.
  if (const std::optional<DailyReward> worded = FindDailyReward(item))
    return tr(worded->key, FormatThousand(resource.count), FormatThousand(worded->count));
  if (item.count == 0) return GetAmountText(resource);
  return fmt::format("{} {} x{}", GetAmountText(resource), Local::GetItemName(item.id), FormatThousand(item.count));
}

void DrawCardTexts(const View& place, const ct_recharge_card& cfg) {
  place.Show("rebate_anim", true);
  place.Text("rebate_anim/rebate_label", tr("loc_buyout_discount", cfg.value));
  place.Skin("", cfg.skin);
  // The duration is in seconds and is cut down to whole days for the name: 2592000 gives 30, and
  // 100000 gives 1.
  place.Text("name_label", tr(cfg.name, std::chrono::floor<std::chrono::days>(seconds(cfg.duration_time)).count()));
  place.Text("buy_label1", tr("loc_card_daily_reward"));
  place.Text("buy_label2", GetAmountText(ToAmount(cfg.res_reward_direct)));
  place.Text("daily_label1", tr("loc_card_reward"));
  place.Text("daily_label2", GetDailyText(cfg));
  place.Text("desc_label", tr(cfg.content));
}

/// Sells cards that give a reward on every day that they run.
class PageMonthCard final : public ActivityPage {
 public:
  explicit PageMonthCard(const ActivityPageContext& page) : ActivityPage(page) {}

 private:
  // The inner braces make a list with one element, the whole set of cards, so DrawBoard runs for
  // one row and receives them all.
  void UpdateUI() override { board_.Show({GetMonthCardAll(activityId)}); }

  // Finds the row heights by putting each text into a temporary copy of the help layout and
  // reading its size. A text 41.2 high gives ceil(41.2) + 6 = 48. The heights come in the order of
  // helpTexts, as the list needs them, and the copy is removed before the return.
  std::vector<double> MeasureHelp() const {
    constexpr double gap = 6;
    const View ruler = Add("", helpLayout);
    std::vector<double> heights;
    for (const int64_t number : helpTexts) {
      ruler.Text("desc_label", GetHelpText(number));
      heights.push_back(std::ceil(ruler.TextSize("desc_label").height) + gap);
    }
    ruler.Remove();
    return heights;
  }

  /// The cards and the help scroll as one piece.
  void DrawBoard(const Cards& cards, const Row& board) {
    constexpr int64_t places = 4;
    board.Text("tips_anim/title_label", tr("loc_subscribe_help_tital"));
    board.ShowList("tips_anim/slider", {.row = helpLayout}, helpTexts, DrawHelpText, helpHeights_);
    // The layout's places count from 1, the cards from 0. With three cards, index 3 finds no card
    // and place 4 is hidden; a fifth card would not be drawn. A card whose id has no table row
    // leaves its place hidden as well.
    for (int64_t index = 0; index < places; ++index) {
      const Row place = board.At("monthlycard", index + 1);
      const auto* cfg = index < std::ssize(cards) ? Table<ct_recharge_card>().row(cards[index].cardId) : nullptr;
      place.Show("", cfg != nullptr);
      // Comes before the early continue and runs for an empty place too, with a blank card, so
      // that the place does not keep the timer of a card drawn there earlier.
      DrawTimeLeft(place.At("specifics_label"), cfg ? cards[index] : MonthCard{});
      if (!cfg) continue;
      DrawCardTexts(place, *cfg);
      DrawButton(place.At("buy_anim"), cards[index], cfg->recharge_id);
    }
  }

  // A running card with an unclaimed reward gets the green claim button. After the claim, the
  // lifelong card loses its button, the subscription shows its price in grey, and other cards show
  // theirs in yellow. A card that is not running is for sale, in yellow.
  void DrawButton(const Row& button, const MonthCard& card, int64_t rechargeId) {
    const bool isRunning = IsMonthCardRunning(card);
    const bool canClaim = isRunning && !card.claimed, hasClaimed = isRunning && card.claimed;
    button.Show("", !(hasClaimed && card.cardId == lifelongCard));
    button.Skin("", canClaim ? "green_xc1" : hasClaimed && card.cardId == subscriptionCard ? "grey_xc1" : "yellow_xc1");
    button.Text("btn_label", canClaim ? tr("loc_report_button_2") : GetRechargeCfgPriceTxt(rechargeId));
    button.OnButton("mai", [this, cardId = card.cardId, rechargeId] { ClaimOrBuy(cardId, rechargeId); });
  }

  /// When the card expires, the hub is asked to fetch the event, once.
  void DrawTimeLeft(const View& label, const MonthCard& card) {
    label.Text("", "");
    if (!IsMonthCardRunning(card) || card.cardId == lifelongCard)
      return EverySecond(label, [](const View&) { return false; });  // ends that of the card that stood here
    // The expiry is read without a check, so a running card other than the lifelong one must have
    // one.
    const milliseconds end = *card.expireTime;
    label.Text("", timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(end)));
    EverySecond(label, [this, end](const View& node) {
      node.Text("", timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(end)));
      // Returning true keeps the timer going. The card still counts as valid in the very
      // millisecond of its end, and the expiry steps run on the first tick after it.
      if (timeutils::ServerTime() <= end) return true;
      Redraw();  // the button sells from now on, even if the fetch fails
      PushEvent(EVENT_TYPE::e_event_activity_reward_update);
      return false;
    });
  }

  // Decides by the card's state at the time of the press, not by what the button showed. An
  // unclaimed reward goes before a purchase. A running subscription then stops here, while another
  // running card can be paid for again.
  void ClaimOrBuy(int64_t cardId, int64_t rechargeId) const {
    const std::optional<MonthCard> card = GetMonthCard(activityId, cardId);
    if (!card) return;
    if (IsMonthCardRunning(*card) && !card->claimed) return RequestGetReward({.actId = activityId, .id = cardId});
    if (IsMonthCardRunning(*card) && cardId == subscriptionCard) return;
    RequestMoneyPay({.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_MONTH_CARD, .goodsId = cardId},
                    rechargeId);
  }

  // Measured once when the page is built, after the base class, whose view it needs. Later redraws
  // reuse the heights.
  const std::vector<double> helpHeights_ = MeasureHelp();
  List<Cards> board_{*this,
                     "slider_monthlycard",
                     {.row = "monthlycard_activity_row.ani", .rowHeight = 720, .isSideways = true, .bounces = false},
                     &PageMonthCard::DrawBoard};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageMonthCard>(
    {.hub = WindowId::WelfareMain, .key = "monthlycard", .layout = "monthlycard_activity_ui.ani"});

}  // namespace
}  // namespace game
