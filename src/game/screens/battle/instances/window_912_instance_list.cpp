/*
 * Draws one card for each row of ct_instance_list and leads from there to the warlord island or
 * the wooden stake. UpdateUI passes the row ids, sorted by `order`, to the list, and DrawEntry
 * fills a card from its id. A tap goes through Enter, which refuses rows that are not open and
 * leaves the unlock check to OpenWindowCfgId. Two parameters steer an opening: `cfgId` opens an
 * instance on top at once, while `jumpIndex` scrolls to a card and focuses it until the player
 * picks one.
 */
#include "screens/battle/instances/window_912_instance_list.h"
#include "core/config_data_model.h"
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "host/event_classes.h"
#include "records/battle/data_battle.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_function_unlock.h"
#include "screens/battle/instances/instance_openers.h"
#include "screens/battle/instances/level_rewards.h"
#include "screens/battle/instances/window_914_wooden_stake.h"
#include "shared/guide/guide_focus.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_instance_list.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t warlordIsland = 1, woodenStake = 2;  // rows of ct_instance_list
constexpr ListLayout listLayout{
    .row = "ui_defensive_war_warlord_island_res_btn_corps.ani", .rowHeight = 180, .isSideways = true};

// Every id but the wooden stake's gives warlordEasy, so OpenWindowCfgId has to test the id itself
// before it relies on this.
int64_t FunctionOf(int64_t entryId) {
  return entryId == woodenStake ? FUNC_UNLOCK_TYPE::woodenStake : FUNC_UNLOCK_TYPE::warlordEasy;
}

/// False for one that is locked or has no window.
bool OpenWindowCfgId(int64_t entryId, bool showTip) {
  // The id is tested first, so an unknown one, such as the default `cfgId` of 0, returns false
  // without any tip.
  if ((entryId != warlordIsland && entryId != woodenStake) || !IsFuncOpen(FunctionOf(entryId), showTip)) return false;
  entryId == warlordIsland ? OpenWarLordUI() : OpenWoodenStake();
  return true;
}

/// Only the warlord island's attempts are counted on the client: the others show as all there.
void DrawAttempts(const View& entry, int64_t entryId) {
  constexpr int64_t noLimit = -1;
  // An entry that matches neither case keeps -1, which hides its label below. The wooden stake
  // keeps `used` at 0 and so shows its full count.
  int64_t most = noLimit, used = 0;
  if (entryId == woodenStake) most = GetInstanceMaxCount(INSTANCE_CONST_KEY::wooden_stake_times);
  if (entryId == warlordIsland) {
    most = GetInstanceMaxCount(INSTANCE_CONST_KEY::warlord_challenge_times);
    used = GetWarLordAttemptsUsed();
  }
  entry.Show("number_label", most != noLimit);
  entry.Text("number_label", tr("loc_instance_reward_times", most - used, most));
}

void DrawLock(const View& entry, const ct_instance_list& instance) {
  const int64_t function = FunctionOf(instance.id);
  // Two locks apply: the row's own `open` flag and the player's unlocked function. The label names
  // the level needed if only the function is missing, and otherwise says that the instance is
  // unavailable.
  const bool isOpen = instance.open == 1 && IsFuncOpen(function);
  entry.Skin("", isOpen ? "ordinary" : "unlocked");  // which is the look of a locked one
  if (isOpen) return;
  entry.Text("unlocked_label", instance.open == 1
                                   ? tr("loc_function_unlock_player_level", GetFuncUnlockCfg(function)->unlock_para)
                                   : tr("loc_unavailable"));
}

std::vector<RewardEntry> ReadPreview(const ct_instance_list& instance) {
  std::vector<RewardEntry> items;
  // The preview holds ids without counts: "101|102" would give two entries, each with an empty
  // count.
  for (const int64_t itemId : ParseNumbers(instance.reward_preview, '|')) items.push_back({itemId, std::nullopt});
  SortItemsByQuality(items);
  return items;
}

/// The warlord island and the wooden stake, side by side.
class WindowInstanceList final : public Window<InstanceListParams> {
 public:
  WindowInstanceList() : Window("ui_defensive_war_warlord_island_corps.ani") {
    constexpr double listHeight = 330;
    SetNeedMask(true);
    Node("slider").setContentSize(GetScreenSize().width, listHeight);
    Text("back_anim/btn_label", tr("loc_instance_list"));
    ClosesOn("fanhui");
    RedrawOn({EVENT_TYPE::e_event_type_instance_update_review});
    OnAnimationEnd("Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_warlord_list_ui); });
    OnEvent<host::event_trigger_action_focus_ui_node>([this](const auto& focus) {
      // The guide's event is answered only if it names this window and the list's node.
      if (focus.m_windowId != static_cast<int64_t>(params.window) || focus.m_nodePathName != "slider") return;
      // The pointer is weak, so a card that is gone by now fails the lock and nothing is focused.
      if (const auto node = firstEntry_.lock())
        PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = node});
    });
  }

 private:
  void OnOpen() override {
    // Built before anything uses `entries_`, since UpdateUI and DrawEntry dereference it without a
    // check.
    entries_.emplace(*this, "slider", listLayout, &WindowInstanceList::DrawEntry);
    Play("", "Push");
    // No tip here: the player asked for the list, and a locked target just leaves it in view.
    OpenWindowCfgId(params.cfgId, /*showTip=*/false);
  }

  void OnClose() override { entries_.reset(); }

  void UpdateUI() override {
    const RowList<ct_instance_list> rows = Table<ct_instance_list>().sortedBy(&ct_instance_list::order);
    std::vector<int64_t> ids;
    for (const ct_instance_list* row : rows) ids.push_back(row->id);
    // `jumpIndex` counts from 1 and the list from 0, so 2 scrolls to item 1. An index outside the
    // rows falls back to the first card.
    entries_->ScrollTo(IsPointing(rows.size()) ? params.jumpIndex - 1 : 0);
    entries_->Show(std::move(ids));
  }

  // Keeps `jumpIndex - 1` a valid index for the callers. With two entries 1 and 2 pass, while 0,
  // which stands for no target, and 3 do not.
  bool IsPointing(size_t entryCount) const {
    return params.jumpIndex > 0 && static_cast<size_t>(params.jumpIndex) <= entryCount;
  }

  void DrawEntry(int64_t id, const Row& row) {
    constexpr double previewApart = 52;
    const ct_instance_list& instance = Table<ct_instance_list>().at(id);
    const Row entry = row.At("res_anim");
    entry.Picture("npc_icon", instance.pic, CommanderBGTexPool);
    entry.Text("name_label", tr(instance.name));
    entry.Text("reward_label", tr("loc_instance_reward_preview"));
    DrawAttempts(entry, id);
    DrawLock(entry, instance);
    ShowSmallRewardStrip(entry, "slider", ReadPreview(instance), previewApart);
    row.OnButton("queren", [this, id] { Enter(id); });

    const std::vector<int64_t>& ids = entries_->Items();
    // Kept for the guide event, which asks for the first card and not for the one that `jumpIndex`
    // points at.
    if (id == ids.front()) firstEntry_ = entry.Node().weak_from_this();
    if (IsPointing(ids.size()) && id == ids[params.jumpIndex - 1]) FocusOneButton(entry);
  }

  void Enter(int64_t id) {
    if (Table<ct_instance_list>().at(id).open != 1) return Warn("loc_instance_locked_tips");
    // The pointing ends with the first pick of an open row. Otherwise each later redraw would
    // scroll back to that card and focus it again.
    params.jumpIndex = 0;
    if (!OpenWindowCfgId(id, /*showTip=*/true)) Warn("loc_instance_locked_tips");
  }

  std::optional<List<int64_t>> entries_;          // made for each opening, when its node has its size
  std::weak_ptr<host::engine::Node> firstEntry_;  // for the guide
};

// Runs while the program's static objects are initialised. The constant exists for the calls that
// produce it, and the second one is made only if the first returns true.
[[maybe_unused]] const bool areJumpTargets =
    RegisterJumpTarget(WindowId::InstanceList, "cfgId",
                       [](int64_t id) { OpenWindow(InstanceListParams{.cfgId = id}); }) &&
    RegisterJumpTarget(WindowId::InstanceList, "jumpIndex",
                       [](int64_t index) { OpenWindow(InstanceListParams{.jumpIndex = index}); });

}  // namespace
REGISTER_WINDOW(InstanceList, WindowInstanceList);

}  // namespace game
