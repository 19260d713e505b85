/*
 * Deals the items and heroes of an award into numbered slots, reveals them by animation, and
 * offers to draw again from the same pool. Cues in the animation give the slot to reveal; a hero
 * with enough stars opens the showcase window, and the animation then waits for the event that
 * this window sends when it closes. Confirming and drawing again both end in Finish, which closes
 * the window and then tells the recruitment what comes next. The slots are filled at opening,
 * while the prices and the free-draw countdown are drawn anew with each redraw.
 */
#include "screens/heroes/recruit/window_404_heroes_reward.h"
#include <random>
#include <variant>
#include "core/enums.h"
#include "core/logger.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/heroes/hero_quality.h"
#include "screens/heroes/recruit/recruit_buttons.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_hero_recruit.h"
#include "tables/ct_item.h"
#include "ui/buttons.h"
#include "ui/window.h"

namespace game {
namespace {

using enum RecruitType;
using Next = CommanderRecruitFinish::Next;
using HostEvent = host::EVENT_TYPE;
using Result = std::variant<Amount, HeroRecord>;

/// Items and heroes mixed. It starts from the server's time, so that a session can be replayed.
std::vector<Result> Deal(const Award& award) {
  std::vector<Result> results;
  for (const auto& item : award.items) results.emplace_back(Amount{item.itemId, item.count});
  for (const HeroRecord& hero : award.heroes) results.emplace_back(hero);
  // Up to here the items stand before the heroes, so the shuffle alone decides which slot gets
  // what. The cast keeps the low 32 bits of the time, which is the size of seed that the generator
  // takes.
  std::ranges::shuffle(results, std::mt19937(static_cast<uint32_t>(timeutils::ServerTime().count())));
  return results;
}

void DrawName(const View& slot, std::string_view name, int64_t quality) {
  slot.Text("name_label", name);
  slot.Color("name_label", static_cast<uint32_t>(GetHeroQualityColor4B(quality)));
}

void DrawResult(const Amount& item, const Row& slot) {
  const View icon = slot.Load("prop_anim", "ui_package_prop.ani");
  const ct_item* row = Table<ct_item>().row(item.id);
  const std::string name = UpdateItemIcon(icon, {.itemId = item.id, .count = item.count, .skin = "reward"});
  // An item without a row in the table still gets drawn, with quality 1.
  DrawName(slot, name, row ? row->item_quality : 1);
  // The icon and the item are captured by value, since the tap comes long after the references
  // here have ended.
  slot.OnButton("item", [icon, item] { ShowItemTips(icon, item.id, item.count); });
}

void DrawResult(const HeroRecord& hero, const Row& slot) {
  const View icon = slot.Load("prop_anim", "popup_consume_material_hero_small_card_item.ani");
  ShowHeroHeadIcon(icon, {.heroModelId = hero.modelId, .level = 1, .star = hero.star});
  icon.Show("number_label", false);
  // A hero's colour follows from its stars, where an item's comes from its table row.
  DrawName(slot, Local::GetCommanderName(hero.modelId), GetHeroQualityByStar(hero.star));
  slot.OnButton("item",
                [icon, modelId = hero.modelId, star = hero.star] { ShowHeroTips(icon, modelId, {.star = star}); });
}

/// Turns the results over one by one, and stops for the showcase of each good hero.
class WindowHeroesReward final : public Window<HeroesRewardParams> {
 public:
  WindowHeroesReward() : Window("ui_reward_commander_recruit.ani") {
    SetAcceptBackKey(false);
    Skin("confirm_btn", "green_kc1");
    Text("confirm_btn/btn_label", tr("loc_playername_confirm"));
    OnButtonShownBy(*this, "confirm_btn", "queren", [this] {
      // Gives back the focus that the guide's event below may have taken, before the window goes.
      ReleaseGuideFocus(/*locksScreen=*/true);
      GoBack();
    });
    OnButton("yici", [this] { DrawAgain(Single); });
    OnButton("duoci", [this] { DrawAgain(Multi); });
    // The cue carries the slot as text, counted from 1.
    OnAnimationCue("reward_anim", [this](std::string_view slot) { Reveal(ToNumber(slot)); });
    // The showcase sends this as it closes. It is the counterpart of the pause in Reveal, and
    // without it the animation would stay halted.
    OnEvent(EVENT_TYPE::e_event_type_commander_recruit_shown, [this] { SetPaused(false); });
    // While the guide points at the confirm button, a tap on the mask must not close the window.
    OnEvent(HostEvent::e_event_trigger_action_focus_recruit_result_sure_button, [this] {
      SetCloseableMask(false);
      TakeGuideFocus(At("confirm_btn"));
    });
    RedrawOn({EVENT_TYPE::e_event_type_lua_view_goback, HostEvent::e_event_trigger_event_hero_recruit_success});
  }

  // Leaving without another draw still has to reach the recruitment, so the plain close is
  // replaced by one that reports Done.
  void GoBack() override { Finish(Next::Done); }

 private:
  void OnOpen() override {
    SetCloseableMask(false);
    SetPaused(false);
    results_ = Deal(params.award);
    const int64_t count = std::ssize(results_);
    if (count != CountDraws(Single) && count != CountDraws(Multi)) {
      GoBack();  // the layout has no places for them, and the recruitment waits with its book open
      return logger::error("[元帅抽卡] 抽卡奖励数量必须为1或者10个!");
    }
    // The mask may close the window after the entry animation has ended, not during it. The event
    // for a completed reward is sent for a single result and not for ten.
    PlayThen("", count == 1 ? "into1" : "into10", [this, count] {
      SetCloseableMask(true);
      if (count == 1) PushEvent(HostEvent::e_event_trigger_event_hero_recruit_reward_complete);
    });
    // The reveal animations are named by the number of results: one result plays "1".
    Play("reward_anim", std::to_string(count));
    DrawResults();
  }

  /// Once for an opening: a redraw must not disturb the reveal.
  void DrawResults() {
    // Cells count from 1, so results_[0] goes into "reward" 1. Reveal relies on the same numbering
    // to find the result behind a cue.
    const Row slots(At("reward_anim"), *this);
    int64_t number = 0;
    for (const Result& result : results_)
      std::visit([&](const auto& content) { DrawResult(content, slots.Cell("reward", ++number)); }, result);
  }

  void UpdateUI() override {
    freeDraw_.Draw(params.poolId);
    DrawButton(1, GetRecruitPrice(params.poolId, Single), 1);
    // The first button is labelled with a fixed 1; the number on the second comes from the pool's
    // row, which must exist.
    DrawButton(2, GetRecruitPrice(params.poolId, Multi), Table<ct_hero_recruit>().at(params.poolId).multi_times);
  }

  void DrawButton(int64_t number, const RecruitPrice& price, int64_t draws) const {
    const View button = At("recruit_btn", number);
    button.Skin("", price.isFree ? "green_kc1" : "yellow_kc1");
    button.Text("btn_label", GetRecruitPriceText(price));
    At("recruit_number_label", number).Text("", tr("loc_commander_recruit_times", draws));
  }

  // Once the countdown has run out, the redraw asks for the prices again, and the button can then
  // show the draw as free.
  void OnUpdate(double /*elapsed*/) override {
    if (freeDraw_.HasEnded()) Redraw();
  }

  // Plays the sound for every cue, then looks for a reason to stop. Slot 3 means results_[2]; a
  // number outside the list is ignored. An item, or a hero of 3 stars, lets the animation run on,
  // and a hero of 4 stars opens the showcase and pauses it.
  void Reveal(int64_t slot) {
    constexpr int64_t starsForShowcase = 4;
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_ITEM_SHOW);
    if (slot < 1 || slot > std::ssize(results_)) return;
    const HeroRecord* hero = std::get_if<HeroRecord>(&results_[slot - 1]);
    if (!hero || hero->star < starsForShowcase) return;
    OpenWindow(HeroesShowParams{.modelId = hero->modelId, .heroId = hero->heroId});
    SetPaused(IsWindowShow(WindowId::HeroesShow));  // one that could not open would never let it go on
  }

  // The window's root and the reveal animation are paused and resumed together, so that they stay
  // in step.
  void SetPaused(bool isPaused) const {
    for (const char* path : {"", "reward_anim"}) isPaused ? Node(path).pause() : Node(path).resume();
  }

  /// The recruitment makes the draw, with all its own checks.
  void DrawAgain(RecruitType type) {
    // Room is checked before the price, and either refusal leaves this window open with its
    // results. Only when both pass does the window close and hand the draw on.
    if (!CheckRoomForRecruits(type)) return;
    const RecruitPrice price = GetRecruitPrice(params.poolId, type);
    if (!price.isEnough) return TellTicketsAreMissing(price.ticket.id != ITEM_TYPES::item_commander_recruit_common);
    Finish(type == Single ? Next::DrawOne : Next::DrawMany);
  }

  // The qualified call matters: this class's own GoBack calls Finish, so an unqualified one would
  // recurse without end. The window is closed before the event goes out, so whoever answers it
  // with a new window does not find this one still in the way.
  void Finish(Next next) {
    Window::GoBack();
    PushEvent(CommanderRecruitFinish{next});
  }

  std::vector<Result> results_;  // by slot
  FreeRecruitCountdown freeDraw_{*this};
};

}  // namespace
REGISTER_WINDOW(HeroesReward, WindowHeroesReward);

}  // namespace game
