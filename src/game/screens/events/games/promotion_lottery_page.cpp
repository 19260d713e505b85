/*
 * Shows a board of prizes and plays each draw as a light that runs over its slots. DrawLots sends
 * the request, and the reply goes to PlayOut, then through MoveOn step by step to Celebrate and
 * ShowResult, which takes the award out of `won` and opens the reward window. With the skip
 * setting on, PlayOut goes straight to ShowResult. The page asks its hub by event to cover the
 * screen with a mask when the play begins, and to lift it once the award is shown.
 */
#include <random>
#include <utility>
#include "core/enums.h"
#include "core/settings.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/events/activity_lists.h"
#include "records/player/data_resource.h"
#include "records/player/window_203_custom_reward.h"
#include "screens/events/activity_openers.h"
#include "screens/events/games/draw_page.h"
#include "screens/events/games/light_run.h"
#include "shared/events/activity_page.h"
#include "shared/events/winner_log.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_activity_rice_noodle.h"
#include "ui/web_page.h"

namespace game {
namespace {

constexpr int64_t slotCount = LightRun::slotCount, severalDraws = 10;
constexpr std::string_view skipSetting = "Rice_Noddles_Skip_", slotNode = "rice_reward/prop";

// Read from the settings at each call, so a switch made just before the reply arrives still counts
// for that draw.
bool SkipsAnimation() { return Settings::getBool(PlayerKey(skipSetting)); }

// With 3 tokens held, the label for ten draws takes the colour ef201a, while that for one draw
// stays FFFFFF.
std::string DescribeTokens(int64_t count) {
  return fmt::format("{{T=ui_common_hard_edge/icon_hud_rice_noodles.png}} {{C=#{}}}X{}",
                     HasEnough({Rice_Noddle_ItemId, count}) ? "FFFFFF" : "ef201a", count);
}

void DrawWin(const RiceNoodleLog& win, const Row& row) {
  constexpr int64_t item = 0;
  // Type 0 means that `id` is an item's; with another type it is looked up as a resource, whose
  // name gets its colour here.
  const std::string name = win.type == item ? GetColouredItemName(win.id) : "{C=#FFFFFF}" + GetResourceName(win.id);
  row.Text("award_list_label", tr("loc_activity_broadcast", win.playerName, fmt::format("{}x{}", name, win.num)));
}

/// A slot's number is also the id of its row.
bool IsBroadcast(int64_t slot) {
  const auto* prize = Table<ct_activity_rice_noodle>().row(slot);
  return prize && prize->is_broadcast == 1;
}

void Flash(const View& icon) {
  icon.Play("", "millionaire_effects");
  icon.Skin("", "millionaire_yellow");
}

/// Draws on a board of prizes, for the tokens that orders in a partner's web shop bring.
class PagePromotionLottery final : public DrawPage {
 public:
  explicit PagePromotionLottery(const ActivityPageContext& page) : DrawPage(page) {
    OnButton("rice", [] { OpenWindow(WindowId::RiceNoodlesRule); });
    OnButton("shangdian", [] { OpenWebPageOfSetting("promotionShopUrl"); });
    OnButton("lingqu", OpenRiceNoddlesExchangeView);
    OnButton("yici", [this] { DrawLots(1); });
    OnButton("duoci", [this] { DrawLots(severalDraws); });
    OnButton("tiaoguo", [this] {
      // Only the switch is redrawn, because a full UpdateUI would also scroll the list of winners
      // back to the top.
      Settings::setBool(PlayerKey(skipSetting), !SkipsAnimation());
      DrawSkipSwitch();
    });
  }

 private:
  View IconOf(int64_t slot) const { return At(slotNode, slot).At("item1"); }

  void UpdateUI() override {
    Text("rice_name_label", tr(GetCfg().title));
    Text("rice_time_label", tr("loc_rice_noodle_co_title"));
    Text("store_label", tr("loc_rice_noodle_link"));
    Text("receive_anim/btn_label", tr("loc_rice_noodle_get_item"));
    Text("rice_reward/name_label", tr("loc_commander_recruit_show"));
    Text("rice_reward/number_label1", tr("loc_rice_noodle_draw", 1));
    Text("rice_reward/number_label2", tr("loc_rice_noodle_draw", severalDraws));
    Text("rice_reward/recruit_btn1/btn_label", DescribeTokens(1));
    Text("rice_reward/recruit_btn2/btn_label", DescribeTokens(severalDraws));
    DrawSkipSwitch();
    DrawPrizes();
    winners_.Show(GetActivity().riceNoodle->logs);
    if (!winners_.Items().empty()) winners_.ScrollToTop();
  }

  void DrawSkipSwitch() const {
    Skin("rice_skip_anim", SkipsAnimation() ? "activation" : "not_activation");
    if (SkipsAnimation()) Hold("rice_skip_anim", "Push", 0);
    Text("rice_skip_anim/info_label", tr("loc_commander_recruit_skip"));
  }

  void DrawPrizes() {
    // Slots are numbered from 1 by the rows' place in `order`. The reply's slot numbers pick icons
    // by that place and rows by id, so in the table the two have to agree.
    int64_t slot = 0;
    for (const auto* prize : GetActivityRows(activityId, &ct_activity_rice_noodle::order)) {
      if (++slot > slotCount) return;
      const Row place(At(slotNode, slot), *this);
      const Amount item{prize->item_id, prize->item_num};
      UpdateItemIcon(IconOf(slot), {.itemId = item.id, .count = item.count, .skin = "reward"});
      place.OnButton("item", [node = View(place), item] { ShowItemTips(node, item.id, item.count); });
    }
  }

  void DrawLots(int64_t count) {
    const Amount price{Rice_Noddle_ItemId, count};
    // While an award still waits to be shown, another tap is ignored. This comes before the price
    // check, so such a tap does not open the exchange either.
    if (won.IsHeld()) return;
    if (!HasEnough(price)) return OpenRiceNoddlesExchangeView();
    // One draw goes out as type 0 for 1 token, ten as type 1 for 10 tokens.
    RequestActivityDraw({.activityId = activityId, .type = count == 1 ? 0 : 1}, price,
                        ThenPlayOut([this](const Protocol2114Reply& reply) { PlayOut(reply.turntableAwardId); }));
  }

  void PlayOut(const std::vector<int64_t>& drawn) {
    // ShowResult is what lifts the mask again, so a play that ended without it would leave the
    // page covered.
    PushEvent(EVENT_TYPE::e_event_type_welfare_show_mask_btn);
    Redraw();
    for (int64_t slot = 1; slot <= slotCount; ++slot) Dim(slot);
    drawn_ = drawn;
    // A number off the board has no icon to light: of {3, 0} only 3 stays. If none is left, the
    // award is shown without a run.
    std::erase_if(drawn_, [](int64_t slot) { return slot < 1 || slot > slotCount; });
    if (SkipsAnimation() || drawn_.empty()) return ShowResult();
    // The light stops at one of the drawn slots, picked at random; the others join in Celebrate.
    // The list is not empty here, otherwise `size() - 1` would wrap round.
    const LightRun light(drawn_[std::uniform_int_distribution<size_t>(0, drawn_.size() - 1)(random_)]);
    RunLater(0ms, [this, light] { MoveOn(light); });
  }

  // The light is passed by value: each step hands its advanced copy to the next timer, so the run
  // needs no member.
  void MoveOn(LightRun light) {
    // Step has to come first, since HasArrived and Slot are asked about the place it has just
    // reached.
    const milliseconds stay = light.Step();
    if (light.HasArrived()) return Celebrate();
    Flash(IconOf(light.Slot()));
    RunLater(stay, [this, light] { MoveOn(light); });
  }

  void Celebrate() {
    for (int64_t slot = 1; slot <= slotCount; ++slot) {
      if (!IsAmong(slot, drawn_)) Dim(slot);
    }
    FlashDrawn();
    // The drawn slots flash at 0, 400 and 800 ms, and the result follows at 1 s, after the last
    // flash has begun.
    for (const milliseconds again : {400ms, 800ms}) RunLater(again, [this] { FlashDrawn(); });
    RunLater(1s, [this] { ShowResult(); });
  }

  void FlashDrawn() const {
    for (const int64_t slot : drawn_) Flash(IconOf(slot));
  }

  void Dim(int64_t slot) const {
    IconOf(slot).Skin("", "reward");
    IconOf(slot).Hold("", "Push", 0);
  }

  void ShowResult() override {
    // Take empties `won`, so a second call finds nothing and opens no second window.
    std::optional<Award> award = won.Take();
    if (!award) return;
    OpenWindow(CustomRewardParams{.rewardData = std::move(*award)});
    // The welfare hub answers this event with a refresh.
    if (std::ranges::any_of(drawn_, IsBroadcast)) PushEvent(EVENT_TYPE::e_event_type_rice_noddles_update);
    PushEvent(EVENT_TYPE::e_event_type_welfare_hide_mask_btn);
  }

  std::mt19937 random_{static_cast<uint32_t>(timeutils::ServerTime().count())};  // so that a session can be replayed
  List<RiceNoodleLog> winners_{
      *this, "rice_reward/slider", {.row = "rice_noodles_raffle_activity_reward_word.ani", .rowHeight = 12}, DrawWin};
  std::vector<int64_t> drawn_;  // the slots of the last draw
};

// The variable is there only so that the page gets registered during static initialisation.
[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PagePromotionLottery>({.hub = WindowId::WelfareMain,
                                                .key = "rice_noodles",
                                                .layout = "rice_noodles_raffle_activity_ui.ani",
                                                .barSkin = "rice_noodles"});

}  // namespace
}  // namespace game
