/*
 * Holds one page at a time, the upgrade slots or the forge, and builds it anew when the tab or the
 * filter changes. choice_ carries the filter and the forge position across these rebuilds; the
 * forge page works on it by reference, while the upgrade page is built from it. When a piece has
 * been forged, the page calls back through present, and the window plays the effect, rebuilds the
 * page and opens the window with the result.
 */
#include "screens/equipment/workshop/window_352_equip_develop.h"
#include "core/enums.h"
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "host/sound.h"
#include "screens/equipment/workshop/window_351_equip_get.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/equipment/equip_filter.h"
#include "ui/controls/tabs.h"
#include "ui/full_screen.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr auto upgradeTab = static_cast<int64_t>(EquipDevelopPage::Upgrade);
constexpr auto forgeTab = static_cast<int64_t>(EquipDevelopPage::Forge);
constexpr TabsLayout tabsLayout{.node = "tag_anim", .button = "tag", .label = "attribute_label"};

/// The frame of the upgrade slots and the forge: two tabs, the filter of their lists and their rules.
class WindowEquipDevelop final : public Window<EquipDevelopParams> {
 public:
  WindowEquipDevelop() : Window("ui_equip_upgrade_forge.ani") {
    TakeWholeScreen(*this);
    const Size safeArea = GetSafeAreaSize();
    Place("left", {-safeArea.width / 2, safeArea.height / 2});
    Place("right_center", {safeArea.width / 2, 0});
    Text("back_anim/btn_label", tr("loc_function_name_hero_equipment"));
    PlaceAfter("back_anim/info_anim", "back_anim/btn_label", 20);
    ClosesOn("back");
    OnButton("xinxi", [this] { OpenRule(); });
  }

 private:
  void OnOpen() override {
    choice_ = {};
    filter_.Select(choice_.sortIdx);
    Play("", "Push");
    // Any page other than Forge opens the upgrade tab, also an unknown number from a jump.
    ShowFromStart(params.pageIdx == EquipDevelopPage::Forge ? forgeTab : upgradeTab);
    PushEvent(EVENT_TYPE::e_event_type_open_equip_develop);
  }

  void ShowFromStart(int64_t tab) {
    // Back to the first piece. ChooseFilter calls ShowPage directly and so keeps the position,
    // which the forge page limits to its new list.
    choice_.forgePosition = 0;
    ShowPage(tab);
  }

  void ShowPage(int64_t tab) {
    // Remembers this opening of the window. Once it has expired, the effect is left out and the
    // result window opens directly.
    const auto present = [this, opening = Opening()](const Equip& before, const Equip& forged) {
      if (!opening.expired()) return Present(before, forged);
      OpenWindow(EquipGetParams{.equip = forged, .oldEquipData = before});  // he is told also when he has left
    };
    page = tab == forgeTab ? MakeEquipForgePage(*this, choice_, present) : MakeEquipUpgradePage(*this, choice_);
    tabs_.Select(tab);
  }

  void ChooseFilter(int64_t sortIdx) {
    if (sortIdx == choice_.sortIdx) return;
    choice_.sortIdx = sortIdx;
    filter_.Select(sortIdx);
    ShowPage(tabs_.Selected());
  }

  void Present(const Equip& before, const Equip& forged) {
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_equip_forge);
    PlayThen("equip_forge_anim", "eff", [this, result = EquipGetParams{.equip = forged, .oldEquipData = before}] {
      Play("equip_forge_anim", "idle");
      // The rebuild waits for the effect: the forge list leaves out forged pieces, so an earlier
      // one would take the piece away while it plays. The tab is read now because the player may
      // have changed it meanwhile.
      ShowFromStart(tabs_.Selected());
      OpenWindow(result);
    });
  }

  void OpenRule() const {
    const Action showRules =
        tabs_.Selected() == forgeTab
            ? ShowsRules("loc_hero_equipment_awake_help_content", "loc_hero_equipment_awake_help_title")
            : ShowsRules("loc_hero_equipment_awake_levelup_content", "loc_hero_equipment_awake_levelup_title");
    showRules();
  }

  void UpdateUI() override {
    Text("sort_label", filter_.Name());
    tabs_.Draw({tr("loc_hero_equipment_levelup"), tr("loc_hero_equipment_awake")});
    tabs_.At(upgradeTab).Skin("icon_anim", "skin1");
    tabs_.At(forgeTab).Skin("icon_anim", "skin2");
  }

  EquipDevelopChoice choice_;
  Tabs tabs_{*this, tabsLayout, [this](int64_t tab) { ShowFromStart(tab); }};
  DropDown filter_{*this, GetEquipFilterLayout(), [this](int64_t sortIdx) { ChooseFilter(sortIdx); }};
};

// The constant exists for its initializer, which registers the jump when the program starts.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(WindowId::EquipDevelop, "pageIdx", [](int64_t page) {
  OpenWindow(EquipDevelopParams{.pageIdx = static_cast<EquipDevelopPage>(page)});
});

}  // namespace
REGISTER_WINDOW(EquipDevelop, WindowEquipDevelop);

}  // namespace game
