/*
 * Tells a tap from a hold and keeps what the screen shows ahead of the record. Press starts the
 * repeating timer, FeedBatch feeds at each of its ticks, and Release stops it and passes the total
 * to Send. Feed works on the client alone: it moves the preview and the shown counts and plays the
 * level effects at once. Send makes the request, whose reply goes through OnFed, which falls back
 * to the record, and then to the skill windows. Release relies on the Press before it having set
 * isTap_ and pending_.
 */
#include "screens/heroes/detail/window_411_hero_detail_exp.h"
#include <utility>
#include "core/network.h"
#include "host/anim_node.h"
#include "host/enums.h"
#include "host/event_classes.h"
#include "host/sound.h"
#include "records/player/data_item.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_text.h"
#include "shared/icons/icons.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_item.h"
#include "ui/motion.h"
#include "ui/tip.h"

namespace game {
namespace {

constexpr milliseconds batchPeriod = 100ms, moment = 10ms;

/// Null beyond the table.
const ct_hero_level* FindNextLevel(int64_t quality, const HeroExp& now) {
  // The exp in a level's row is what it takes to get there from the level before, so the row of
  // level + 1 is the one to measure progress against.
  return Table<ct_hero_level>().row(quality, now.level + 1);
}

/// One fewer than would reach the next level, so that a held finger rests just below each before it crosses it.
int64_t GetBatchSize(int64_t quality, const HeroExp& now, int64_t expOfItem) {
  const ct_hero_level* next = FindNextLevel(quality, now);
  // With 250 exp missing and 100 per item, CeilDiv gives 3 and the batch is 2, which leaves 50
  // missing. The next batch would be 1 - 1 = 0, so the lower bound of 1 makes it cross. The same 1
  // serves past the end of the table and guards the division against an item worth nothing.
  return next && expOfItem > 0 ? std::max<int64_t>(CeilDiv(next->exp - now.exp, expOfItem) - 1, 1) : 1;
}

/// Also beyond the hero's cap. What is left at the end of the table is lost.
HeroExp AddExp(int64_t quality, HeroExp now, int64_t exp) {
  // Each round either stays within the level or pays for the rest of it and starts the next one at
  // 0. At 80 of 100 exp, adding 50 spends 20 on the level and carries 30 into the next. Hitting
  // the goal exactly counts as reaching the level, because the comparison is strict.
  for (const ct_hero_level* next; exp > 0 && (next = FindNextLevel(quality, now));) {
    if (now.exp + exp < next->exp) return {now.level, now.exp + exp};
    exp -= next->exp - now.exp;
    now = {now.level + 1, 0};
  }
  return now;
}

void DrawStatRaise(const View& line, const HeroStat& stat, const char* icon, const HeroState& before,
                   const HeroState& after) {
  line.Picture("icon", icon);
  line.Text("name_label", stat.Name());
  line.Text("number_label", fmt::format("+{}{{T=rich/arrow_left_yellow_13.png}}{{C=#6cf032}}{}", stat.Separated(before),
                                        stat.Separated(after)));
}

/// Celebrates the step from `level` to the next.
void AddHeroUpEffect(const View& window, int64_t heroId, int64_t level) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  if (!hero) return;
  // Both states are copies of the record and differ in level alone, so the raises shown come from
  // this one step, whatever level the record has by now.
  HeroState before = ToHeroState(*hero), after = before;
  before.level = level;
  after.level = level + 1;
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_HERO_LEVELUP);
  PlayAndRemove(window.Add("", "eff_role_upgrade_commander.ani"), "eff");

  const View tip = PlayAndRemove(window.Add("", "popup_411_level_up.ani"), "upgrade");
  tip.Text("lv_label", tr("loc_player_levelup"));
  DrawStatRaise(tip.At("line1"), heroHp, "ui/hp.png", before, after);
  DrawStatRaise(tip.At("line2"), heroDps, "ui/damage.png", before, after);
  int64_t lines = 2;
  for (const HeroSkillRaise& raise : GetHeroSkillRaises(hero->modelId, before.level, after.level)) {
    const View line = tip.At("line", ++lines);
    const HeroSkillState old = GetHeroSkillState(before, raise.skillIdx),
                         now = GetHeroSkillState(after, raise.skillIdx);
    UpdateSkillIcon(line.At("skill_anim1"), {old.skillId, old.skillLevel, old.isUnlock});
    UpdateSkillIcon(line.At("skill_anim2"), {now.skillId, now.skillLevel, now.isUnlock});
  }
  tip.Skin("", fmt::format("skill{}", lines));
}

/// Celebrates one skill after the other, each when the player has closed the one before.
void CelebrateSkills(WindowBase& window, int64_t heroId, std::vector<HeroSkillRaise> raises) {
  if (raises.empty()) return;
  // The first raise is taken out before the window opens, so the callback carries just the rest
  // and the chain ends with an empty list.
  const HeroSkillRaise first = raises.front();
  raises.erase(raises.begin());
  const Action next = window.WhileOpen([&window, heroId, raises] {
    window.RunLater(moment, [&window, heroId, raises] { CelebrateSkills(window, heroId, raises); });
  });
  OpenWindow(HeroSkillUpgradeParams{.heroId = heroId, .skillLevelUpInfo = first, .callback = next});
}

}  // namespace

bool ExpItemPopup::IsOpen() const { return popup_ && popup_->IsAttached() && IsWindowShow(WindowId::FloatingLayer); }

std::optional<HeroExp> ExpItemPopup::Preview() const {
  return IsOpen() || IsOnItsWay<Protocol3401>() ? preview_ : std::nullopt;
}

void ExpItemPopup::Open(const View& button) {
  const Tip tip("popup_411_exp_items.ani");
  popup_.emplace(tip);
  isKnownToGuide_ = true;
  // Nothing of an earlier press or preview may leak into the new popup. levelBefore_ is left
  // alone, since replies that are still on their way share it.
  preview_.reset();
  repeat_.Stop();
  isTap_ = false;
  pending_ = 0;

  tip.Skin("", "prop");
  tip.Play("", "Push");
  tip.Text("title_label", tr("loc_hero_choose_exp_item"));
  for (size_t slot = 0; slot < heroExpItems.size(); ++slot) {
    shownCounts_[slot] = GetItemNum(heroExpItems[slot]);
    DrawItem(slot);
    const Row item = tip.Cell("prop", static_cast<int64_t>(slot) + 1);
    item.OnButton("daoju", Gesture::Press, Action(screen_.WhileOpen([this, slot] { Press(slot); })));
    item.OnButton("daoju", Gesture::Release, Action(screen_.WhileOpen([this, slot] { Release(slot); })));
  }
  tip.ShowAt(button.OnScreen(), {.offsetPos = {16, -10}, .tipsBg = "bg", .levels = 1});
  PushEvent(host::EVENT_TYPE::e_event_trigger_event_open_hero_level_up_ui);
}

void ExpItemPopup::PointAtFirstItem() const {
  if (!isKnownToGuide_ || !IsOpen()) return;
  PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = popup_->Node("prop1").shared_from_this()});
}

void ExpItemPopup::DrawItem(size_t slot) const {
  const int64_t itemId = heroExpItems[slot], count = shownCounts_[slot];
  const ItemRecord* owned = GetItemData(itemId);
  // The count is the shown one, already without what was fed, and the icon changes to the "hui"
  // skin when it reaches 0. The status comes from the record, or is 0 when the player has no such
  // item.
  UpdateItemIcon(
      popup_->At("prop", static_cast<int64_t>(slot) + 1),
      {.itemId = itemId, .count = count, .status = owned ? owned->status : 0, .skin = count > 0 ? "reward" : "hui"});
}

void ExpItemPopup::Press(size_t slot) {
  isTap_ = true;
  pending_ = 0;
  repeat_.Repeat(batchPeriod, [this, slot] { FeedBatch(slot); });
}

void ExpItemPopup::Release(size_t slot) {
  repeat_.Stop();
  // Batches have already been fed if isTap_ is false, so their sum goes out as one request.
  // FeedBatch may have called Release before the finger lets go; the second call then finds
  // pending_ at 0, and Send drops it.
  if (!std::exchange(isTap_, false)) return Send(slot, std::exchange(pending_, 0));

  const Hero* hero = GetHeroDataByHeroId(heroId_);
  if (!hero) return;
  // A tap is judged by the record, not by the preview, which may have run ahead of it.
  if (hero->level >= GetLevelCap(ToHeroState(*hero))) return Warn("loc_hero_level_limited_tips");
  if (GetItemNum(heroExpItems[slot]) == 0) return Warn("loc_hero_no_item_tips");
  // At its end, the preview counts on requests that are on their way, or on one that was refused.
  if (Feed(slot, /*isBatch=*/false) == 0 && IsOnItsWay<Protocol3401>()) return;
  Send(slot, 1);
}

void ExpItemPopup::FeedBatch(size_t slot) {
  isTap_ = false;
  // A popup that was closed under the finger never reports that it has let go.
  const int64_t fed = IsOpen() ? Feed(slot, /*isBatch=*/true) : 0;
  pending_ += fed;
  // Nothing fed means that the popup is closed, the hero is at its cap or the items are used up.
  // Releasing here stops the timer and sends what the earlier batches took.
  if (fed == 0) Release(slot);
}

/// Answers how many items the preview has taken: 0, with a toast, at the cap and without any.
int64_t ExpItemPopup::Feed(size_t slot, bool isBatch) {
  const Hero* hero = GetHeroDataByHeroId(heroId_);
  if (!hero) return 0;
  const HeroState state = ToHeroState(*hero);
  const HeroExp before = preview_.value_or(HeroExp{hero->level, hero->exp});
  const bool isAtCap = before.level >= GetLevelCap(state);
  if (isAtCap || shownCounts_[slot] == 0) {
    Warn(isAtCap ? "loc_hero_level_limited_tips" : "loc_hero_no_item_tips");
    return 0;
  }

  const int64_t quality = state.heroConfig->quality, expOfItem = Table<ct_item>().at(heroExpItems[slot]).item_para1;
  // The shown count limits the batch, so the count on the screen cannot fall below 0.
  const int64_t count = std::min(isBatch ? GetBatchSize(quality, before, expOfItem) : 1, shownCounts_[slot]);
  preview_ = AddExp(quality, before, count * expOfItem);
  shownCounts_[slot] -= count;
  DrawItem(slot);
  screen_.Redraw();
  // Going from level 3 to 5 plays the step from 3 at once and the step from 4 after 10 ms. The
  // level is captured by value, as the preview may have moved on by then.
  for (int64_t level = before.level; level < preview_->level; ++level) {
    screen_.RunLater((level - before.level) * moment, [this, level] { AddHeroUpEffect(screen_, heroId_, level); });
  }
  return count;
}

void ExpItemPopup::Send(size_t slot, int64_t count) {
  const Hero* hero = GetHeroDataByHeroId(heroId_);
  // The request is limited to what the record still holds, which may be less than the preview has
  // taken.
  const Amount items{heroExpItems[slot], std::min(count, GetItemNum(heroExpItems[slot]))};
  if (!hero || items.count <= 0) return;
  const Action refresh = screen_.WhileOpen([this] { OnFed(); });
  // Requests that overlap share one starting level, so no raise is celebrated twice. If the hero
  // is at 3 and the first reply brings it to 5, that reply celebrates 3 to 5 and leaves 5 behind;
  // a second one that brings it to 6 celebrates 5 to 6.
  if (!levelBefore_ || !IsOnItsWay<Protocol3401>()) levelBefore_ = std::make_shared<int64_t>(hero->level);
  const Action celebrate = window_.WhileOpen([&window = window_, heroId = heroId_, levelBefore = levelBefore_] {
    const Hero* fed = GetHeroDataByHeroId(heroId);
    if (!fed) return;
    const int64_t before = std::exchange(*levelBefore, fed->level);
    CelebrateSkills(window, heroId, GetHeroSkillRaises(fed->modelId, before, fed->level));
  });
  const auto feed = [&] {
    RequestHeroLevelUp(heroId_, {items}, [refresh, celebrate] {
      refresh();
      celebrate();
    });
  };
  AfterRequestsOf("feeding a hero", feed, screen_.ThenRedraw());
}

/// What was fed since then is still ahead of the record.
void ExpItemPopup::OnFed() {
  // Dropping the preview while a finger is still feeding or another request is out would make the
  // level and the counts jump back.
  if (repeat_.IsRunning() || IsOnItsWay<Protocol3401>()) return;
  preview_.reset();
  for (size_t slot = 0; slot < heroExpItems.size(); ++slot) {
    shownCounts_[slot] = GetItemNum(heroExpItems[slot]);
    DrawItem(slot);
  }
}

}  // namespace game
