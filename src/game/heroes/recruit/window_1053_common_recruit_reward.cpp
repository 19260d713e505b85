/*
 * Shows the items of a draw together with two buttons for drawing again, once or several times.
 * The caller supplies the items and the skin, label and callback of both buttons, so the window
 * itself knows nothing of the pool behind them. OnOpen picks the arrangement by the number of
 * items, UpdateUI fills the cells and buttons, and DrawAgain closes the window before it hands
 * over to the callback.
 */
#include "heroes/recruit/window_1053_common_recruit_reward.h"
#include "core/localization.h"
#include "core/tables.h"
#include "heroes/recruit/star_row.h"
#include "host/enums.h"
#include "host/sound.h"
#include "tables/ct_item.h"
#include "ui/icons/cost_text.h"
#include "ui/icons/reward_icons.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t mostItems = 10;

/// The layout arranges and brings in 1, 5 or 10 items. This is the smallest of those that has room.
int64_t GetArrangement(int64_t items) { return items <= 1 ? 1 : items <= 5 ? 5 : mostItems; }

void DrawItem(const Row& cell, const Amount& item) {
  const ct_item* row = Table<ct_item>().row(item.id);
  // The icon sits in the node "prop_anim" of the cell, which has to be named here.
  cell.Text("name_label", ShowRewardIcon(cell, {item.id, item.count}, {.icon = "prop_anim"}));
  cell.Color("name_label", GetItemQualityColorValue(row ? row->item_quality : 0));
}

void DrawButton(const View& node, const CommonRecruitRewardParams::DrawButton& button) {
  node.Skin("", button.skin);
  node.Text("btn_label", button.label);
}

/// Any touch closes it, once its items have come in.
class WindowCommonRecruitReward final : public Window<CommonRecruitRewardParams> {
 public:
  WindowCommonRecruitReward() : Window("ui_reward_activity_recruit.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("confirm_btn/btn_label", tr("loc_playername_confirm"));
    Text("time_label", "");
    ClosesOn("queren");
    OnButton("yici", [this] { DrawAgain(params.once.callback); });
    OnButton("duoci", [this] { DrawAgain(params.several.callback); });
    OnAnimationCue("reward_anim", [this](std::string_view place) { SoundStarCue(place, CountItems()); });
  }

  void GoBack() override {
    // While the opening runs, a request to close is dropped and no event is pushed.
    if (IsOpening()) return;
    Window::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_lua_view_goback);
  }

 private:
  int64_t CountItems() const { return std::ssize(params.rewardList.items); }

  void OnOpen() override {
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_CARD_BUY);
    const int64_t places = GetArrangement(CountItems());
    const std::string arrangement = std::to_string(places), intro = "into" + arrangement;
    // The animations are played only where the items fill the arrangement exactly: 5 items play
    // "5" and "into5". With 3 items the arrangement is also 5, but it is held instead of played.
    // No items count as arrangement 1 and are held too.
    if (places == CountItems()) {
      Play("reward_anim", arrangement);
      PlayOpening(intro);
    } else {
      Hold("reward_anim", arrangement);
      Hold("", intro);
    }
  }

  void UpdateUI() override {
    // The cells are looked up below "reward_anim", while their events still belong to this window.
    const Row cells(At("reward_anim"), *this);
    for (int64_t number = 1; number <= mostItems; ++number) {
      const Row cell = cells.Cell("reward", number);
      // All ten cells are visited, as those past the last item have to be hidden; the step below
      // then skips them before the list is indexed.
      cell.Show("", number <= CountItems());
      if (number > CountItems()) continue;
      const auto& item = params.rewardList.items[number - 1];
      DrawItem(cell, {item.itemId, item.count});
    }
    DrawButton(At("recruit_btn1"), params.once);
    DrawButton(At("recruit_btn2"), params.several);
  }

  /// By value, as the event of the closing may open the window anew.
  void DrawAgain(Action draw) {
    // In the other order this could close a window that the callback had just opened.
    GoBack();
    // A button without a callback merely closes the window.
    if (draw) draw();
  }
};

}  // namespace
REGISTER_WINDOW(CommonRecruitReward, WindowCommonRecruitReward);

}  // namespace game
