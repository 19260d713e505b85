/*
 * Lets the player fill and empty a hero's equipment slots, by single pieces or all at once. The
 * selected slot and the filter live in the shared choice, which the page writes to; the slots, the
 * order of the list and the tips all follow from them. Changes to equipment are requested from the
 * server, and the page redraws from the top when the event for changed equipment arrives. Quick
 * equipping takes its pieces from the list as shown, so it obeys both the filter and the sort
 * order.
 */
#include <array>
#include "records/equipment/data_equip.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "shared/equipment/equip_filter.h"
#include "shared/equipment/equip_panel.h"
#include "shared/equipment/equip_tips.h"
#include "ui/controls/drop_down.h"

namespace game {
namespace {

constexpr ListLayout listLayout{
    .row = "ui_package_prop_equip_4line_left.ani", .rowHeight = 52, .cells = 4, .cell = "prop_equip_anim"};

/// The piece in the selected slot, the hero's others, the free ones, and those of other heroes; the best first.
std::vector<int64_t> SortEquipData(const Hero& hero, const HeroDetailChoice& choice) {
  const int64_t inSlot = GetHeroEquip(hero, choice.curEquipIdx);
  return SortedEquipIds(GetListedEquips(choice.equipSortIdx), [&](const Equip& piece) {
    // Compared from left to right, smaller first, so false comes before true and the negated level
    // and score put high values ahead. The first three entries are 0,0,1 for the piece in the
    // slot, 1,0,1 for another of the hero's, 1,1,0 for a free one and 1,1,1 for one that another
    // hero wears. The model's id settles ties.
    return std::array<int64_t, 6>{
        piece.id != inSlot, piece.heroId != hero.heroId, piece.heroId > 0, -piece.lvl, -piece.score, piece.cfgId};
  });
}

/// The hero's six slots, and all pieces that could go into the selected one. The pieces' tips put them on and off.
class EquipPage final : public Screen {
 public:
  EquipPage(WindowBase& window, HeroDetailChoice& choice) : Screen(window), choice_(choice) {
    constexpr int64_t takeOffButton = 1;
    // Takes up the filter stored in the choice, so the control agrees with the list from the first
    // draw.
    filter_.Select(choice.equipSortIdx);
    At(HeroDetailNode::EquipSlots).Text("total_label", tr("loc_hero_equipment_total"));
    Panel().Text("quick_btn1/btn_label", tr("loc_hero_equipment_quick_take_off"));
    Panel().Text("quick_btn2/btn_label", tr("loc_hero_equipment_quick_take_on"));
    OnButton("zhuangbei", {heroEquipSlots, fmt::format("{}/slot", HeroDetailNode::EquipSlots)},
             [this](const Button& slot) { SelectSlot(slot.id); });
    OnButton("equip", {2, fmt::format("{}/quick_btn", HeroDetailNode::Equip)},
             [this](const Button& quick) { quick.id == takeOffButton ? HeroEquipAutoOff() : HeroEquipAutoOn(); });
    OnButton("jiacheng", [this](const Button& button) { ShowHeroEquipTotalAttrTips(button.view, choice_.heroId); });
    OnButton("resonate", [this](const Button& button) { ShowEquipResonanceTips(button.view, choice_.heroId); });
    // Changed equipment reorders the list, hence the return to the top; a changed lock only needs
    // a redraw.
    OnEvent(EVENT_TYPE::e_event_type_hero_equip_change, [this] { ShowFromTop(); });
    RedrawOn({EVENT_TYPE::e_event_type_equip_lock_change});
  }

 private:
  View Panel() const { return At(HeroDetailNode::Equip); }
  View Slot(int64_t slot) const { return At(HeroDetailNode::EquipSlots).At("slot", slot); }

  /// 0 for none.
  int64_t WornIn(int64_t slot) const {
    const Hero* hero = choice_.Owned();
    return hero ? GetHeroEquip(*hero, slot) : 0;
  }

  void ShowFromTop() {
    pieces_.ScrollToTop();
    Redraw();
  }

  void UpdateUI() override {
    const Hero* hero = choice_.Owned();
    // Without an owned hero the list is emptied and the slots are left undrawn.
    if (!hero) return pieces_.Show({});
    for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) DrawSlot(slot);
    At(HeroDetailNode::EquipSlots).Skin("resonate_anim", GetGradeSkin(GetHeroEquipResonance(*hero)));
    Panel().Text("sort_label", filter_.Name());
    pieces_.Show(SortEquipData(*hero, choice_));
  }

  void DrawSlot(int64_t slot) {
    const View view = Slot(slot);
    const Equip* piece = GetEquipDataById(WornIn(slot));
    view.Show("select", slot == choice_.curEquipIdx);
    view.Skin("", WornIn(slot) > 0 ? "filled" : "empty");
    view.Show("res_icon", piece != nullptr);
    view.Text("lv_label", piece ? fmt::format("Lv.{}", piece->lvl) : "");
    // The icon and the level have been cleared above, so an empty slot keeps nothing of the piece
    // it held before.
    if (!piece) return;
    ShowEquipPicture(view.At("res_icon"),
                     {.equipModelId = piece->cfgId, .quality = piece->quality, .isForge = piece->forge});
  }

  void DrawPiece(int64_t equipId, const Row& cell) {
    const Equip* piece = GetEquipDataById(equipId);
    // The list holds ids, not pieces, so a piece can be gone by the time its cell is drawn; the
    // cell is then hidden.
    if (!piece) return cell.Show("", false);
    ShowEquipIcon(cell, ToEquipIcon(*piece));
    // The id is captured and the piece looked up again at the press, as the record may have
    // changed since the drawing.
    cell.OnButton("equip", [this, equipId, icon = View(cell)] { ShowTipsOf(equipId, icon); });
  }

  void SelectSlot(int64_t slot) {
    // Stored first, because both the sorting and the tip read the selected slot from the choice.
    choice_.curEquipIdx = slot;
    ShowFromTop();
    // For a slot without a piece this shows nothing, and the press only selects.
    ShowTipsOf(WornIn(slot), Slot(slot));
  }

  /// Shows the tip of a piece, with the button that takes it out of the selected slot, or puts it in.
  void ShowTipsOf(int64_t equipId, const View& icon) {
    const Equip* piece = GetEquipDataById(equipId);
    if (!piece) return;
    const Equip* worn = GetEquipDataById(WornIn(choice_.curEquipIdx));
    // Pointers are compared, so a piece counts as worn only if it is in the selected slot. A piece
    // in another slot of the same hero gets the button for putting on.
    const EquipTips tips{.operatorType = piece == worn ? EquipOperator::Off : EquipOperator::On,
                         .heroId = choice_.heroId,
                         .heroSlot = choice_.curEquipIdx};
    // Two pieces are compared only when the slot holds a different one; an empty slot or the worn
    // piece itself gets the plain tip.
    if (worn && worn != piece) return ShowEquipCompareTips(icon, *piece, *worn, tips);
    ShowEquipTips(icon, *piece, tips);
  }

  void ChooseFilter(int64_t filter) {
    // Choosing the current filter again leaves the list and its scroll position alone.
    if (filter == choice_.equipSortIdx) return;
    // The inner assignment stores the filter in the choice, which SortEquipData reads at the
    // redraw.
    filter_.Select(choice_.equipSortIdx = filter);
    ShowFromTop();
  }

  // Fills only the empty slots, each with the next free piece in the list's order, and never
  // replaces a worn one. With slots 2 and 5 empty and A and B the first free pieces, slot 2 gets A
  // and slot 5 gets B.
  void HeroEquipAutoOn() {
    const auto isFree = [](int64_t equipId) {
      const Equip* piece = GetEquipDataById(equipId);
      return piece && piece->heroId <= 0;
    };
    const std::vector<int64_t>& listed = pieces_.Items();
    std::map<int64_t, EquipSlotChange> changes;
    bool hasEmptySlot = false;
    auto next = listed.begin();
    for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) {
      if (WornIn(slot) > 0) continue;
      hasEmptySlot = true;
      // The search goes on from where the last slot left off, and the step past the found piece
      // keeps it from being given to two slots. Once the end is reached, the remaining slots stay
      // empty.
      next = std::find_if(next, listed.end(), isFree);
      if (next != listed.end()) changes[slot] = {.equipId = *next++};
    }
    // Tells apart the two ways to end up without changes: no free piece for an empty slot, or no
    // empty slot.
    Wear(changes, hasEmptySlot ? "loc_hero_equipment_none_to_wear_tips" : "loc_hero_equipment_full_tips");
  }

  void HeroEquipAutoOff() {
    std::map<int64_t, EquipSlotChange> changes;
    for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) {
      // Only the previous piece is named, which marks the change as a removal.
      if (WornIn(slot) > 0) changes[slot] = {.prevId = WornIn(slot)};
    }
    Wear(changes, "loc_hero_equipment_none_to_take_off_tips");
  }

  void Wear(const std::map<int64_t, EquipSlotChange>& changes, const char* keyWithoutAny) const {
    // With no changes the player gets the given message and no request is sent.
    changes.empty() ? Warn(keyWithoutAny) : RequestEquipWear(choice_.heroId, changes);
  }

  HeroDetailChoice& choice_;
  DropDown filter_{*this, GetEquipFilterLayout(), [this](int64_t filter) { ChooseFilter(filter); }};
  List<int64_t> pieces_{*this, fmt::format("{}/slider", HeroDetailNode::Equip), listLayout, &EquipPage::DrawPiece};
};

}  // namespace

std::shared_ptr<Screen> MakeHeroEquipPage(WindowBase& window, HeroDetailChoice& choice) {
  return std::make_shared<EquipPage>(window, choice);
}

}  // namespace game
