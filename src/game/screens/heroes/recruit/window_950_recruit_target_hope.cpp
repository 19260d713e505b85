/*
 * Lets the player choose the wished heroes from a list that can be filtered by type. Taps work on
 * slots_, a copy of the stored wishes, and each change redraws the slots and the list from it. The
 * confirm button sends the copy, and the window closes on the reply. Slots that the records report
 * as locked cannot be cleared, and once both wished heroes are drawn, a reset can be bought. The
 * copy is taken afresh at opening, after a reset, and when the expire time of the stored list
 * changes.
 */
#include <array>
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_resource.h"
#include "screens/heroes/hero_card.h"
#include "shared/heroes/hero_grid.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_hero.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

// Two meanings of 0: the filter that lets all heroes through, and the mark of an empty slot.
constexpr int64_t everyType = 0, noHero = 0;
/// By the type of hero.
constexpr std::array filterKeys{"loc_hero_order_all", "loc_commander_type_tips_1", "loc_commander_type_tips_2",
                                "loc_commander_type_tips_3"};

/// Edits the two wishes of pool 2. Nothing changes until the player confirms them.
class WindowRecruitTargetHopeLayer final : public RefreshingPopup<WindowBase> {
 public:
  WindowRecruitTargetHopeLayer() : RefreshingPopup("popup_wish_list_commander_recruit.ani") {
    Title("loc_recruit_wishlist");
    Text("consume_label", tr("loc_recruit_wishlist_hero_tips"));
    Text("success_number_label", tr("loc_recruit_wishlist_intro"));
    Text("confirm_btn/btn_label", tr("loc_button_confirm"));
    int64_t line = 0;
    // The labels count from 1 and the types from 0, so label 1 shows filterKeys[0]. The button
    // handler below takes the 1 off again.
    for (const char* key : filterKeys) At("align/label", ++line).Text("sort_label", tr(key));
    OnButton("dropdown", [this] { ShowFilters(!areFiltersShown_); });
    OnButton("sort", {std::ssize(filterKeys), "align/label"}, [this](const Button& filter) { Filter(filter.id - 1); });
    OnButton("queren", [this] { RequestRecruitWish(slots_, WhileOpen([this] { GoBack(); })); });
    OnButton("zuanshi", [this] { BuyReset(); });
    // An update that leaves the expire time as it was belongs to the same list, so the player's
    // unsaved edits are kept.
    OnEvent(EVENT_TYPE::e_event_type_commander_recruit_updated, [this] {
      if (expireTime_ != GetExpireTime()) TakeWishes();
    });
  }

 private:
  void OnOpen() override {
    TakeWishes();
    Filter(everyType);
  }

  // Without a stored wish the time is 0, so the arrival of a first list counts as a change.
  static milliseconds GetExpireTime() {
    const RecruitWish* wish = GetRecruitWish();
    return wish ? wish->expireTime : 0ms;
  }

  /// Also when the server has sent a new list in place of the one that the player was editing.
  void TakeWishes() {
    slots_ = GetRecruitWishSlots();
    // Must be taken together with the slots; otherwise the next update would be compared with the
    // time of another list and could discard edits or keep outdated ones.
    expireTime_ = GetExpireTime();
    Redraw();
  }

  void UpdateUI() override {
    Text("sort_label", tr(filterKeys[type_]));
    DrawReset();
    for (size_t slot = 0; slot < slots_.size(); ++slot) DrawSlot(slot);
    std::vector<int64_t> heroes = GetRecruitWishHeroes();
    // With filter 2, heroes of types 1 and 3 drop out. With 0 the first condition is false, and
    // the table is not asked at all.
    std::erase_if(heroes, [&](int64_t id) { return type_ != everyType && Table<ct_hero>().at(id).type != type_; });
    heroes_.Show(std::move(heroes));
  }

  void DrawReset() const {
    const std::optional<RecruitWishResetOffer> offer = GetRecruitWishResetOffer();
    Skin("", offer ? "btn2" : "btn1");
    if (!offer) return;
    // Doubled braces come out single, which leaves {N} and {T=...} as markup for the label. Just
    // the last braces take a value, the price.
    Text("diamond_btn/btn_label",
         fmt::format("点将重置{{N}}{{T={}}}{}", GetResourcesIconPathByIdx(ResourceType::Diamond), offer->diamonds));
    // The remaining resets are green while there are some and red at 0, as in "0/3".
    Text("number_label", fmt::format("活动剩余重置次数：{}{}/{}", offer->left > 0 ? "{C=#83F735}" : "{C=#e24631}",
                                     offer->left, offer->limit));
  }

  void DrawSlot(size_t slot) {
    const Row card(At("hero_card", static_cast<int64_t>(slot) + 1), *this);
    card.OnButton("jian", [this, slot] { Remove(slot, tr("loc_recruit_wishlist_in_cd_tips")); });
    // An empty slot holds 0, which is meant to find no row and so gets the look of a free place.
    const ct_hero* model = Table<ct_hero>().row(slots_[slot]);
    if (!model) {
      card.Skin("card_bottom", "blue");
      return card.Skin("", "insertion");
    }
    ShowPlainHeroCard(card, {.heroModelId = slots_[slot],
                             .star = model->init_star,
                             .skinName = IsDrawn(slot) ? "grey_handbook" : "handbook"});
    // The button for removal goes once the hero has been drawn, since Remove would refuse it.
    card.Show("reduce_anim", !IsDrawn(slot));
  }

  void DrawHero(int64_t modelId, const Row& card) {
    ShowHeroCardIcon(card, {.heroModelId = modelId,
                            .star = Table<ct_hero>().at(modelId).init_star,
                            .skinName = SlotOf(modelId) ? "card_select" : "card"});
    card.Show("lv_label", false);
    card.OnButton("card", [this, modelId] { Toggle(modelId); });
  }

  // Also finds the first free slot, when asked for noHero.
  std::optional<size_t> SlotOf(int64_t modelId) const {
    const auto found = std::ranges::find(slots_, modelId);
    return found == slots_.end() ? std::nullopt : std::optional<size_t>(found - slots_.begin());
  }

  // A lock alone is not enough: a locked slot without a hero does not count as drawn.
  bool IsDrawn(size_t slot) const { return slots_[slot] != noHero && IsRecruitWishSlotLocked(slot); }

  // A tap adds a hero or takes it out again, so no hero is added twice. From {0, 0}, tapping 101
  // and 102 gives {101, 102}; a further 103 finds no free slot and changes nothing, and 101 once
  // more gives {0, 102}.
  void Toggle(int64_t modelId) {
    if (const auto slot = SlotOf(modelId)) return Remove(*slot, "不可替换");
    if (const auto empty = SlotOf(noHero)) slots_[*empty] = modelId;
    Redraw();
  }

  // The caller brings the refusal, because a tap on the slot and one on the list are answered with
  // different texts.
  void Remove(size_t slot, std::string_view refusal) {
    if (IsRecruitWishSlotLocked(slot)) return WarnText(refusal);
    slots_[slot] = noHero;
    Redraw();
  }

  void ShowFilters(bool areShown) {
    areFiltersShown_ = areShown;
    Show("align", areShown);
    if (areShown) Play("align", "Animation");
  }

  // Choosing a filter also folds the list of filters away. The type must be from 0 to 3, as it is
  // the index into filterKeys.
  void Filter(int64_t type) {
    type_ = type;
    ShowFilters(false);
    Redraw();
  }

  // Both wished heroes must be drawn before a reset. Diamonds are checked before the remaining
  // count, so a player short of both is sent to the diamonds first. The price shown goes along
  // with the request, and the reply replaces the edited slots with the stored ones.
  void BuyReset() {
    const std::optional<RecruitWishResetOffer> offer = GetRecruitWishResetOffer();
    if (!offer) return;
    if (!IsDrawn(0) || !IsDrawn(1)) return WarnText("请先获得全部心愿单英雄");
    if (!HasEnough({ResourceIcon::Diamond, offer->diamonds})) return OpenWindow(WindowId::DiamondNotEnough);
    if (offer->left == 0) return WarnText("次数耗尽");
    RequestRecruitWishReset(offer->diamonds, WhileOpen([this] { TakeWishes(); }));
  }

  RecruitWishSlots slots_{};    // as edited so far
  milliseconds expireTime_{0};  // of the list that they are from
  int64_t type_ = everyType;
  bool areFiltersShown_ = false;
  List<int64_t> heroes_{*this, "slider", heroCardRows, &WindowRecruitTargetHopeLayer::DrawHero};
};

}  // namespace
REGISTER_WINDOW(RecruitTargetHope, WindowRecruitTargetHopeLayer);

}  // namespace game
