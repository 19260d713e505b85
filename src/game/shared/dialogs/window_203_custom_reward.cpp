/*
 * Shows an award as icons that appear one after another, with sounds. OnOpen turns the award into
 * rewards_, sizes the click box and starts the animation; the cues of that animation play a sound
 * for each filled slot. When it ends, the mask may close the window, and an award too long for the
 * slots is redrawn as a scrolling list. showsList_ decides which of the two views UpdateUI fills.
 * Closing runs the caller's callback first and then pushes the close event.
 */
#include "records/player/window_203_custom_reward.h"
#include "core/guard.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/enums.h"
#include "host/node.h"
#include "host/sound.h"
#include "records/heroes/hero_quality.h"
#include "records/player/data_resource.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/award_entry.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_item.h"
#include "ui/window.h"

namespace game {
namespace {

using namespace host::ENUM_SOUND_INDEX;
using host::SoundManager::PlayEffect;

constexpr int64_t slotsInRow = 5, slotCount = 2 * slotsInRow;
constexpr ListLayout listLayout{.row = "reward_outcome_task_chapter_line.ani",
                                .rowHeight = 90,
                                .cells = slotsInRow,
                                .cell = "reward",
                                .heldAnimation = "5"};

const char* TitleKey(REWARD_UI_TYPES type) {
  switch (type) {
    case REWARD_UI_TYPES::reward_ui_custom: break;
    case REWARD_UI_TYPES::reward_ui_chapter_task: return "loc_task_chapter_finished_title";
    case REWARD_UI_TYPES::reward_ui_nurturance_return: return "loc_hero_material_return";
    case REWARD_UI_TYPES::reward_ui_reset_return: return "loc_hero_reset_reward_title";
  }
  // The custom type and values without a case of their own end here with the general title.
  return "loc_rewards_title";
}

uint32_t ColorOfName(const AwardEntry& reward) {
  if (reward.kind == AwardEntry::Hero) return GetHeroQualityColor4B(GetHeroQualityByStar(reward.star));
  // The row stays null for kinds other than items and may be null for an unknown id; both give a
  // white name.
  const ct_item* item = reward.kind == AwardEntry::Item ? Table<ct_item>().row(reward.id) : nullptr;
  return item ? GetItemQualityColor(item->item_quality) : host::engine::white;
}

/// Reveals the first ten rewards in its slots. A list of all takes their place afterwards, if there are more.
class WindowCustomReward final : public Window<CustomRewardParams> {
 public:
  WindowCustomReward() : Window("reward_outcome_task_chapter2.ani") {
    SetNeedMask(true);
    LeaveHudAlone();
    Text("tips_label", tr("loc_commander_recruit_show_close"));
    OnAnimationCue("prop_icon", [this](std::string_view slot) {
      // The cue brings the number of its slot as text. With 3 rewards, cues 1 to 3 sound and later
      // ones stay silent.
      if (ToNumber(slot) <= std::ssize(rewards_)) PlayEffect(MUSIC_STAR_SHOW);
    });
  }

  void GoBack() override {
    // The callback is copied into the closure, so it doesn't depend on params by the time it runs.
    CloseAfter([callback = params.callback] {
      if (callback) RunGuarded("the end of a reward", callback);  // the guide waits for the event in any case
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_close_reward_ui);
    });
  }

 private:
  void OnOpen() override {
    using enum AwardEntry::Kind;
    rewards_ = ListAward(params.rewardData, {Hero, Item, Resource, Exp, BattlePassExp});
    // The window may still show the list of its last opening, so the slots must be chosen again
    // before anything is drawn.
    showsList_ = false;
    list_.ScrollToTop();
    FitClickBox();
    Reveal();
  }

  std::span<const AwardEntry> InSlots() const {
    // The smaller of the two sizes keeps the span inside rewards_: 3 rewards give 3 entries, 14
    // give 10.
    return {rewards_.data(), std::min<size_t>(rewards_.size(), slotCount)};
  }

  void FitClickBox() {
    const int64_t count = std::ssize(rewards_);
    // One column takes 50 and each further one 90, so 3 columns are 50 + 90 * 2 = 230 wide.
    const auto widthOf = [](int64_t columns) { return 50 + 90 * (columns - 1); };
    if (count <= slotsInRow) return SetClickBoundBoxSizeCenter(widthOf(count), 100);
    // Two rows share the rewards, with the odd one rounded up: 7 rewards need (7 + 1) / 2 = 4
    // columns, which makes 320.
    if (count <= slotCount) return SetClickBoundBoxSizeCenter(widthOf((count + 1) / 2), 190);
    // Beyond ten rewards the box fits the slider, which takes over after the reveal.
    SetClickBoundBoxSizeCenter(SizeOf("slider").width, 234);
  }

  void Reveal() {
    PlayEffect(MUSIC_CARD_BUY);
    for (const AwardEntry& reward : InSlots()) {
      // Heroes are left out of this sound; the other rewards in the slots each start it.
      if (reward.kind != AwardEntry::Hero) PlayEffect(MUSIC_ITEM_SHOW);
    }
    Play("", rewards_.size() <= slotsInRow ? "less5" : "more5");
    SetCloseableMask(rewards_.empty());  // for no slots there is no animation whose end could be waited for
    // The animations are named by the number of filled slots, so 7 rewards play "7" and 14 play
    // "10". Until the end the mask stays shut, and the list must wait too, as it hides the slots.
    PlayThen("prop_icon", std::to_string(InSlots().size()), [this] {
      SetCloseableMask(true);
      showsList_ = rewards_.size() > slotCount;
      if (showsList_) Redraw();
    });
  }

  void UpdateUI() override {
    Text("name_label", tr(TitleKey(params.rewardUiType)));
    Show("prop_icon", !showsList_ && !rewards_.empty());
    // While the slots are in use the list gets an empty vector, which also clears the rows of an
    // earlier opening.
    list_.Show(showsList_ ? rewards_ : std::vector<AwardEntry>());
    if (showsList_) return;
    int64_t number = 0;
    // Slot numbers start at 1, hence the increment before use.
    for (const AwardEntry& reward : InSlots()) DrawSlot(reward, Row(*this).Cell("prop_icon/reward", ++number));
  }

  /// Only here do tokens look like a ticket.
  void DrawSlot(const AwardEntry& reward, const Row& slot) {
    if (reward.kind != AwardEntry::Resource || reward.id != ResourceIcon::Token) return DrawReward(reward, slot);
    ShowAsTicket(slot, true);
    slot.Picture("replace_anim/icon", "warticket_activity/icon_warticket_1.png");
    slot.Text("replace_anim/number_label", reward.count);
    slot.OnButton("daoju", [] {});  // no tip, nor that of the slot's last reward
  }

  void DrawReward(const AwardEntry& reward, const Row& cell) {
    // A slot can still wear the ticket look from an earlier award, so it is put back before the
    // icon is drawn.
    ShowAsTicket(cell, false);
    // ShowAwardIcon draws the icon and returns the text for the name, so one call serves both.
    cell.Text("name_label", ShowAwardIcon(cell, reward, {.icon = "prop_anim", .button = "daoju"}));
    cell.Color("name_label", ColorOfName(reward));
  }

  static void ShowAsTicket(const View& cell, bool isTicket) {
    cell.Show("replace_anim", isTicket);
    cell.Show("prop_anim", !isTicket);
    cell.Show("name_label", !isTicket);
  }

  std::vector<AwardEntry> rewards_;
  bool showsList_ = false;
  // The list draws with DrawReward and not DrawSlot, so a token in it gets the ordinary icon.
  List<AwardEntry> list_{*this, "slider", listLayout, &WindowCustomReward::DrawReward};
};

}  // namespace
REGISTER_WINDOW(CustomReward, WindowCustomReward);

}  // namespace game
