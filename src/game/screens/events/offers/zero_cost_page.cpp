/*
 * Shows a hub tab on which up to three packs, each with a hero and rewards, are sold for diamonds.
 * The selected tab is kept outside the page, and Pack() looks up the pack anew from it, so
 * drawing, buying and the hero window agree on which pack is meant. Select() stores a tab and
 * redraws, and UpdateUI() then fills the tabs and the pack. Buy() checks the record and the
 * balance before it sends a request that redraws the page.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "records/events/data_offers.h"
#include "records/player/data_resource.h"
#include "screens/events/hero_plate.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

struct ChosenTab : HubChoice {};
// The choice is looked up with the page as its key, not held in a field of the page.
ChosenTab& chosenTab = NewRecord<ChosenTab>();

constexpr int64_t tabCount = 3;
constexpr double iconWidth = 50;
constexpr HeroPlate heroNodes{.portrait = "role_free_buy/commander_portrait",
                              .name = "name_role_free_buy",
                              .alias = "desclabel_free_buy",
                              .nation = "emblem_country_anim_free_buy",
                              .quality = "level_label_anim_free_buy",
                              .cardFrame = "quality_frame_anim_free_buy",
                              .type = "garrison_icon_free_buy"};

// Only the count of the price is read. Buy() names diamonds as the resource itself, so the table
// must give this price in diamonds.
int64_t GetDiamondPrice(const ct_activity_zero& pack) { return ToAmount(pack.price).count; }

/// Three packs, each with a hero, for diamonds that the server gives back later.
class PageZeroBuy final : public ActivityPage {
 public:
  explicit PageZeroBuy(const ActivityPageContext& page) : ActivityPage(page) {
    Text("free_buy_anim/prop_label", tr("loc_zero_reward_list"));
    Text("free_buy_anim/diamond_label", tr("loc_zero_return_diamond"));
    Text("free_buy_anim/tips_label", tr("loc_zero_tips"));
    ShowCountdown("time_label_free_buy", TimeLeftIn(timeutils::FormatDaysAndTime));
    OnButton("goumai", [this] { Buy(); });
    OnButton("tujian", [this] { ShowHero(); });
    OnButton("xinxi", ShowsRules("loc_zero_intro"));
    if (const ct_activity_zero* pack = Pack()) FitRewardArea(GetRewardListByCfg(*pack).size());
  }

 private:
  // Tabs count from 1, and the first one stands in while none has been chosen.
  int64_t Tab() const { return chosenTab.Get(*this).value_or(1); }
  // Tab 2 gives packs[1]. With two packs, tab 3 gives null, so callers have to test the result
  // before they draw or buy.
  const ct_activity_zero* Pack() const {
    const std::vector<const ct_activity_zero*> packs = GetZeroBuy(activityId);
    return Tab() <= std::ssize(packs) ? packs[Tab() - 1] : nullptr;
  }

  /// Once: the other packs scroll in the space of the first that is shown.
  void FitRewardArea(size_t rewards) const {
    constexpr double mostWidth = 260, height = 55;
    const View area = At("free_buy_anim/slider_prop");
    // Three rewards give a width of 150 and five give 250. Six would need 300 but stop at 260, and
    // the strip has to scroll.
    area.Width("", std::min(iconWidth * static_cast<double>(rewards), mostWidth));
    area.Height("", height);
    area.Anchor("", {0.5, 0.5});
  }

  void UpdateUI() override {
    Text("name_label_free_buy", tr("loc_zero_title"));
    Text("specifics_label_free_buy", tr("loc_hero_details"));
    Text("desc_label_free_buy", tr(GetCfg().content_main));
    DrawTabs();
    if (const ct_activity_zero* pack = Pack()) DrawPack(*pack);
  }

  void DrawTabs() {
    std::vector<std::string> names;
    for (const ct_activity_zero* pack : GetZeroBuy(activityId)) {
      // Names past the third are dropped, because the tab control is set up with three places.
      if (std::ssize(names) < tabCount) names.push_back(tr(pack->tab_name, Local::GetCommanderName(pack->hero_bg)));
    }
    tabs_.Draw(names, Tab());
  }

  void DrawPack(const ct_activity_zero& pack) {
    ShowHeroPlate(*this, heroNodes, pack.hero_bg);
    const Row panel(At("free_buy_anim"), *this);
    panel.Skin("", fmt::format("subject{}", Tab()));
    panel.Text("buy_anim/btn_label", tr("loc_zero_buy", GetDiamondPrice(pack)));
    // Grey stands for a pack that is already in the player's record. Buy() tests the same record,
    // so a press on a grey button sends nothing.
    panel.Skin("buy_anim", GetZeroBuyById(activityId, pack.id) ? "grey_kc1" : "blue_kc1");

    const std::vector<RewardEntry> returned = ParseRewardList(pack.return_res);
    panel.Show("prop_diamond", !returned.empty());
    // Only the first entry of the returned resources gets an icon. An empty list has no front(),
    // so the icon is then hidden and left undrawn.
    if (!returned.empty()) ShowRewardIcon(panel.At("prop_diamond"), returned.front(), {.skin = ""});
    ShowRewardStrip(panel, "slider_prop", GetRewardListByCfg(pack), {.iconWidth = iconWidth, .skin = ""});
  }

  void Select(int64_t tab) {
    chosenTab.Set(*this, tab);
    Redraw();
  }

  void ShowHero() const {
    if (const ct_activity_zero* pack = Pack()) OpenWindow(HeroDetailParams{.modelId = pack->hero_bg});
  }

  void Buy() {
    const ct_activity_zero* pack = Pack();
    if (!pack || GetZeroBuyById(activityId, pack->id)) return;
    const int64_t diamonds = GetDiamondPrice(*pack);
    // A player who is short of diamonds gets the window that says so, and no request goes out.
    if (!host::DataPlayer::IsEnoughtDiamond(diamonds)) return OpenWindow(WindowId::DiamondNotEnough);
    RequestActivityGift({.activityId = activityId, .id = pack->id, .count = 1}, {ResourceIcon::Diamond, diamonds},
                        ThenRedraw());
  }

  Tabs tabs_{*this,
             {.node = "tag_anim", .button = "yeqian", .label = "tag_label", .places = tabCount},
             [this](int64_t tab) { Select(tab); }};
};

// The page registers itself while this constant is initialised. Nothing reads the constant
// afterwards, which is why it is marked as possibly unused.
[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageZeroBuy>(
    {.hub = WindowId::WelfareMain, .key = "free_buy", .layout = "free_buy_activity_ui.ani"});

}  // namespace
}  // namespace game
