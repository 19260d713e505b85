/*
 * Shows what a draw brought in up to ten slots, with a sound for each item. OnOpen chooses the
 * animations by the number of items, UpdateUI fills the slots from the same list, and the cues of
 * the slot animation trigger the sounds. Closing also pushes an event that tells listeners the
 * window has gone.
 */
#include "events/recruit/window_961_activity_ss_recruit_reward.h"
#include "core/localization.h"
#include "core/stringutils.h"
#include "core/tables.h"
#include "host/enums.h"
#include "host/sound.h"
#include "tables/ct_item.h"
#include "ui/icons/cost_text.h"
#include "ui/icons/reward_icons.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t slotCount = 10;

void DrawItem(const Row& slot, const ItemRecord& item) {
  const ct_item* row = Table<ct_item>().row(item.itemId);
  slot.Text("name_label", ShowRewardIcon(slot, {item.itemId, item.count}));
  // An item without a config row gets the colour of quality 0.
  slot.Color("name_label", GetItemQualityColorValue(row ? row->item_quality : 0));
}

/// Reveals the items of a draw one by one. Once they are all there, any touch closes it.
class WindowActivitySSRecruitReward final : public Window<ActivitySSRecruitRewardParams> {
 public:
  WindowActivitySSRecruitReward() : Window("ui_reward_unbox_activity.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("title_label", tr("loc_rewards_title"));
    Text("close_label", tr("loc_commander_recruit_show_close"));
    OnAnimationCue("prop_icon", [this](std::string_view cue) {
      const std::optional<int64_t> revealed = ParseNumber(cue);
      // A cue carries the number of its slot. Four items play the animation for ten, so the cues 5
      // to 10 have to stay silent; cues that are not numbers are ignored.
      if (revealed && *revealed <= ItemCount()) host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_STAR_SHOW);
    });
  }

  void GoBack() override {
    // A touch during the opening has no effect, and no event is pushed for it.
    if (IsOpening()) return;
    Window::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_lua_view_goback);
  }

 private:
  void OnOpen() override {
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_CARD_BUY);
    // An empty draw plays neither animation, and UpdateUI hides all its slots.
    if (ItemCount() == 0) return;
    // One item plays "1" and "into1", two play "2" and "into2", and three or more play "10" and
    // "into10".
    const std::string places = TextOf(ItemCount() <= 2 ? ItemCount() : slotCount);  // the layout has no others
    Play("prop_icon", places);
    PlayOpening("into" + places);
  }

  void UpdateUI() override {
    for (int64_t number = 1; number <= slotCount; ++number) {
      const Row slot = Row(*this, *this).Cell("prop_icon/reward", number);
      slot.Show("", number <= ItemCount());
      // Slots count from 1 and items from 0, so the test above also keeps the index inside the
      // list.
      if (number <= ItemCount()) DrawItem(slot, params.rewardList.items[number - 1]);
    }
  }

  int64_t ItemCount() const { return std::ssize(params.rewardList.items); }
};

}  // namespace
REGISTER_WINDOW(ActivitySSRecruitReward, WindowActivitySSRecruitReward);

}  // namespace game
