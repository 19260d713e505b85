/*
 * Lets the player select one of the city's layout slots, then edit it, copy it into another slot,
 * put it to use or go to a test battle. The slots are listed afresh from the saved layouts for a
 * redraw and before a copy or a use, so the window itself keeps just the selected id and whether a
 * copy is under way. A tap on a slot selects it, or during a copy proposes it as the target.
 * Editing, copying and using first write the layout concerned to gCityLayoutData.curCityLayoutId,
 * which the edit window reads.
 */
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/window_201_confirm_dialog.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/anim_node.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/files.h"
#include "host/scenes.h"
#include "host/widgets.h"
#include "records/battle/data_battle_launch.h"
#include "records/city/data_building_garrison.h"
#include "records/city/data_city_layout.h"
#include "records/events/data_activity_welfare.h"
#include "screens/city/sideways_list.h"
#include "screens/events/activity_openers.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

enum class Filling { Empty, Partial, Complete };

struct Slot {
  int64_t id = 0;
  int64_t headquartersNeeded = 0;
  bool isUnlocked = false;
  bool isInUse = false;
  Filling filling = Filling::Empty;
};

/// The levels of the headquarters that unlock the slots, one for each.
std::vector<int64_t> GetSlotLevels() {
  constexpr int64_t slotLevelsRow = 243;  // of ct_battle_config
  return ParseNumbers(GetBattleCfgValue(slotLevelsRow));
}

// Ids count from 1 in the order of the levels, so the slot with id 3 sits at index 2. Selected
// relies on this.
std::vector<Slot> ListSlots() {
  const size_t buildings = getAllSceneBuilding().size();
  std::vector<Slot> slots;
  for (const int64_t level : GetSlotLevels()) {
    Slot slot{.id = std::ssize(slots) + 1,
              .headquartersNeeded = level,
              .isUnlocked = host::DataBuilding::GetPlayerHQLevel() >= level};
    // A slot without a saved layout keeps its defaults: not in use and empty.
    if (const CityLayout* layout = getCityLayoutById(slot.id)) {
      slot.isInUse = layout->isUse;
      // With 40 buildings in the scene, a layout of 39 places is Partial and one of 40 is
      // Complete. No places at all leave it Empty.
      if (!layout->detail.empty())
        slot.filling = layout->detail.size() < buildings ? Filling::Partial : Filling::Complete;
    }
    slots.push_back(slot);
  }
  return slots;
}

// Each answers the key of the reason against it, or null.

const char* FindCopyRefusal(const Slot& slot, const std::vector<Slot>& slots) {
  if (slot.filling == Filling::Empty) return "loc_base_composition_cant_copy_by_idel";
  if (slot.filling == Filling::Partial) return "loc_base_composition_cant_copy_by_editing";
  // The count includes the source slot if that is unlocked, so with 1 there is no other slot to
  // take the copy.
  if (std::ranges::count_if(slots, &Slot::isUnlocked) <= 1) return "loc_base_composition_cant_copy_by_no_space";
  return nullptr;
}

// Being in use is tested first, so that the layout in use is named as such whatever its filling.
const char* FindUseRefusal(const Slot& slot) {
  if (slot.isInUse) return "loc_base_composition_in_use_tips";
  if (slot.filling == Filling::Empty) return "loc_base_composition_cant_use_by_idel";
  if (slot.filling == Filling::Partial) return "loc_base_composition_cant_use_by_editing";
  return nullptr;
}

// A layout in use says so even if its slot is locked or incomplete. Otherwise locked slots and
// complete layouts have no text, and the rest are called empty or in editing.
std::string GetStateText(const Slot& slot) {
  if (slot.isInUse) return tr("loc_base_composition_in_use");
  if (!slot.isUnlocked || slot.filling == Filling::Complete) return "";
  return tr(slot.filling == Filling::Empty ? "loc_base_composition_idel" : "loc_base_composition_editing");
}

// GetIsShowGarrisonTotal picks the pair of skins, and being in use picks one of the two. During a
// copy UpdateUI shows "cancel" instead.
const char* GetControlsSkin(const Slot& selected) {
  if (GetIsShowGarrisonTotal()) return selected.isInUse ? "button5_arraying" : "button4_arraying";
  return selected.isInUse ? "button4" : "ordinary";
}

/// The nation's picture, and over it the layout's screenshot if there is one.
void DrawPicture(const View& picture, int64_t layoutId) {
  using namespace host::engine;
  // The next draw finds the sprite by this name and removes it, so that screenshots do not pile up
  // in one row.
  constexpr std::string_view name = "screenshot";
  const std::string_view nation = GetNationName(host::DataPlayer::GetNationType());
  picture.Picture("", fmt::format("pic_map_editing/pic_map_editing_{}.png", nation));

  const std::string file = Files::writablePath() + getCityLayoutTexture(layoutId);
  TextureCache::removeTexture(file);  // it may have been written anew
  // Removed before the file is looked for: without a file the row must fall back to the nation's
  // picture.
  if (Node* shown = picture.Node().getChildByName(name)) shown->removeFromParent();
  if (!Files::exists(file)) return;

  const Size size = picture.SizeOf();
  const auto screenshot = Sprite::create(file);
  screenshot->setName(name);
  // Stretched to the whole picture and centred on it: in one of 200 by 100 the middle lies at
  // (100, 50).
  screenshot->setContentSize(size.width, size.height);
  screenshot->setAnchorPoint(0.5, 0.5);
  screenshot->setPosition(size.width / 2, size.height / 2);
  picture.Node().addChild(screenshot);
}

// As wide as the slots need, but no wider than the safe area less the margins. With 1000 of safe
// width, 3 slots take 660, while 5 would need 1100 and get 900.
ListLayout FitSlotList(const View& area) {
  constexpr double slotWidth = 220, height = 200, margins = 100;
  const double width =
      std::min(slotWidth * static_cast<double>(GetSlotLevels().size()), GetSafeAreaSize().width - margins);
  return FitSidewaysList(area, {width, height}, "map_state_formation_editing_btn.ani", slotWidth);
}

// The id is captured by value, and both the id and the scene are changed in the callback of the
// cloud window, not at the tap.
void EditLayout(int64_t layoutId) {
  OpenWindow(SwitchSceneCloudParams{.callBack = [layoutId] {
    gCityLayoutData.curCityLayoutId = layoutId;
    host::SceneManager::ReplaceSceneNotLoading(host::SCENE_TYPE::SCENE_CITY_LAYOUT);
  }});
}

/// A battle against the own city is for subscribers.
void TestCity() {
  if (IsMonthSubCard()) return RequestPidBattleStartFight();
  OpenWelfareMainView({.activityType = ActivityType::monthCard});
}

/// The slots of the city's layouts, and what can be done with the selected one.
class WindowCityLayoutChange final : public WindowBase {
 public:
  WindowCityLayoutChange() : WindowBase("ui_select_formation_editing.ani") {
    SetNeedMask(true);
    PlaceAtEdges(*this, {"left_top"});
    Text("left_top/back_label", tr("loc_commander_battle_end"));
    Text("title_label", tr("loc_base_composition_edit_title"));
    Text("edit_anim/btn_label", tr("loc_base_composition_edit"));
    Text("copy_anim/btn_label", tr("loc_base_composition_copy"));
    Text("use_anim/btn_label", tr("loc_base_composition_use"));
    Text("cancel_anim/btn_label", tr("loc_pop_button_cancel"));
    Text("test_anim/btn_label", tr("loc_base_composition_test"));
    Text("test_anim/note_label", tr("loc_subscribe_exclusive"));
    Text("garrison_anim/btn_label", tr("loc_building_garrison_setting"));
    ClosesOn("fanhui");
    OnButton("bianji", [this] { EditLayout(selectedId_); });
    OnButton("fuzhi", [this] { BeginCopy(); });
    OnButton("shiyong", [this] { Use(); });
    // Selecting the same slot again keeps the selection and ends the copy.
    OnButton("quxiao", [this] { Select(selectedId_); });
    OnButton("dingyue", TestCity);
    OnButton("zhushou", [] { OpenWindow(WindowId::BuildingGarrisonTotal); });
  }

 private:
  void OnOpen() override { Select(1); }

  /// Also ends a copy.
  void Select(int64_t slotId) {
    selectedId_ = slotId;
    isCopying_ = false;
    Redraw();
  }
  // The id must belong to a listed slot, or at() throws; so there has to be at least one slot
  // level when the window opens on slot 1. The result refers into the given vector and must not
  // outlive it.
  const Slot& Selected(const std::vector<Slot>& slots) const { return slots.at(static_cast<size_t>(selectedId_ - 1)); }

  void UpdateUI() override {
    const std::vector<Slot> slots = ListSlots();
    const Slot& selected = Selected(slots);
    Skin("", isCopying_ ? "cancel" : GetControlsSkin(selected));
    // Grey does not disable the button: BeginCopy and Use check again and tell the reason.
    Skin("copy_anim", FindCopyRefusal(selected, slots) ? "grey_kc1" : "blue_kc1");
    Skin("use_anim", FindUseRefusal(selected) ? "grey_kc1" : "blue_kc1");
    slots_.Show(slots);
  }

  void DrawSlot(const Slot& slot, const Row& row) {
    constexpr uint32_t blue = 0x50C3EEFF, green = 0x7CD341FF;
    const bool isSelected = slot.id == selectedId_, isSource = isSelected && isCopying_;
    DrawPicture(row.At("pic"), slot.id);
    row.Play("", isSelected ? "Release" : "Push");
    // Being locked goes before copying and selection. The skin called "unlocked" is the one for
    // locked slots.
    row.Skin("", !slot.isUnlocked ? "unlocked" : isSource ? "copy" : isSelected ? "select" : "ordinary");
    // During a copy the arrows mark the possible targets: unlocked slots other than the source.
    row.Show("arrow", isCopying_ && !isSelected && slot.isUnlocked);
    row.Text("state_label", isSource ? tr("loc_base_composition_copy") : GetStateText(slot));
    row.Color("state_label", isSource ? blue : green);
    if (!slot.isUnlocked) row.Text("unlock_label", tr("loc_hqlevel_need", slot.headquartersNeeded));
    // The slot is captured by value, since the list it was drawn from is local to UpdateUI.
    row.OnButton("xuanze", [this, slot] { Choose(slot); });
  }

  // During a copy a tap on another slot makes it the target, and a tap on the source leaves the
  // copy going. The lock is tested after this, because AskToCopyTo has its own message for a
  // locked target.
  void Choose(const Slot& slot) {
    if (isCopying_ && slot.id != selectedId_) return AskToCopyTo(slot);
    if (!slot.isUnlocked) return Warn("loc_hqlevel_need", slot.headquartersNeeded);
    selectedId_ = slot.id;
    Redraw();
  }

  void BeginCopy() {
    gCityLayoutData.curCityLayoutId = selectedId_;
    const std::vector<Slot> slots = ListSlots();
    if (const char* refusal = FindCopyRefusal(Selected(slots), slots)) return Warn(refusal);
    isCopying_ = true;
    Redraw();
  }

  void AskToCopyTo(const Slot& target) {
    if (!target.isUnlocked) return Warn("loc_base_composition_locked");
    // Only the id goes into the callback, as the reference to the target need not live as long as
    // the dialog.
    OpenWindow(ConfirmDialogParams{.content = tr("loc_base_composition_copy_confirm_content"),
                                   .onOK = WhileOpen([this, id = target.id] { CopyTo(id); }),
                                   .title = tr("loc_base_composition_copy_confirm_title")});
  }

  // selectedId_ stays the source until the reply comes. Select then moves the selection to the
  // target, ends the copy and redraws with the new layout.
  void CopyTo(int64_t targetId) {
    gCityLayoutData.curCityLayoutId = targetId;
    RequestCopyCityLayout(selectedId_, targetId, WhileOpen([this, targetId] {
                            Select(targetId);
                            Inform("loc_base_composition_copy_succ_tips");
                          }));
  }

  void Use() {
    // The reason is a string literal, so it may be used after the temporary list of slots is gone.
    if (const char* refusal = FindUseRefusal(Selected(ListSlots()))) return Warn(refusal);
    gCityLayoutData.curCityLayoutId = selectedId_;
    UseAndRefreshCityLayout(WhileOpen([this] {
      Inform("loc_base_composition_change_succ_tips");
      Redraw();
    }));
  }

  int64_t selectedId_ = 1;
  bool isCopying_ = false;  // the next slot that is tapped gets the selected one's layout
  // Measured once, when the window is built.
  List<Slot> slots_{*this, "slider", FitSlotList(At("slider")), &WindowCityLayoutChange::DrawSlot};
};

}  // namespace
REGISTER_WINDOW(CityLayoutChange, WindowCityLayoutChange);

}  // namespace game
