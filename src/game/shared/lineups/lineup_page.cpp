/*
 * Lets the player fill a line-up by taps and drags, for pages that supply the line-up and its
 * rules. A press on a slot or a card sets grip_; moving far enough outside the list creates
 * figure_, and the end of the drag hands the grip to Drop. Taps and drops lead to Put, Remove or
 * Exchange, which build a new line-up and pass it to the page's Change, so nothing here alters
 * Heroes() directly.
 */
#include "shared/lineups/lineup_page.h"
#include <utility>
#include "core/text/localization.h"
#include "records/heroes/data_hero_attributes.h"
#include "shared/heroes/hero_icon.h"

namespace game {

using Standing = LineupCandidate::Standing;

std::vector<LineupCandidate> GetLineupCandidates(const ArenaLineup& lineup) {
  std::vector<LineupCandidate> candidates;
  for (const Hero& hero : gHeroData.heroes) {
    const int64_t slot = GetArenaSlotOf(lineup, hero.heroId);
    // A placed hero finds his own model in the line-up and would look blocked, so his slot decides
    // first below.
    const Standing unplaced = CheckIsFormationSameHero(lineup, hero.modelId) ? Standing::Blocked : Standing::Free;
    candidates.push_back({hero.heroId, slot > 0 ? Standing::InLineup : unplaced, slot, GetHeroFightValue(hero)});
  }
  return candidates;
}

LineupPage::LineupPage(WindowBase& window, const LineupLayout& layout, int64_t heroLimit)
    : Screen(window),
      roster(*this, "slider", layout.list, &LineupPage::DrawCandidate),
      layout_(layout),
      heroLimit_(heroLimit) {
  for (int64_t number = 1; number <= lineupSlots; ++number) {
    const Row slot(Slot(number), *this);
    slot.OnButton(layout.slotButton, Gesture::Press, [this, number] {
      // The number tells Drop that the hero comes from a slot; 0 stands for the roster.
      if (const Hero* hero = HeroAt(number)) grip_ = {hero->heroId, number};
    });
    slot.OnButton(layout.slotButton, [this, number] {
      if (const Hero* hero = HeroAt(number)) Tap(hero->heroId);
    });
  }
  OnDrag({.onBegin = [this](const Drag&) { wasDragged_ = figure_.has_value(); },  // a second finger is no new touch
          .onMove = [this](const Drag& drag) { MoveGrip(drag); },
          .onEnd = [this](const Drag& drag) { Release(drag); }});
}

const Hero* LineupPage::HeroAt(int64_t slot) const {
  const int64_t* heroId = FindOrNull(Heroes(), slot);
  return heroId ? GetHeroDataByHeroId(*heroId) : nullptr;
}

// Heroes who take no slot by the page's rule stand in the line-up without counting towards the
// limit.
int64_t LineupPage::Count(const ArenaLineup& lineup) const {
  return std::ranges::count_if(lineup, [this](const auto& entry) { return TakesSlot(entry.second); });
}

/// 0 when every slot is taken.
int64_t LineupPage::FirstEmptySlot() const {
  for (int64_t slot = 1; slot <= lineupSlots; ++slot) {
    const int64_t* heroId = FindOrNull(Heroes(), slot);
    // A slot whose hero does not count is as good as empty, and Put overwrites him there.
    if (!heroId || !TakesSlot(*heroId)) return slot;
  }
  return 0;
}

// Drawing

void LineupPage::DrawSlots() {
  for (int64_t number = 1; number <= lineupSlots; ++number) {
    const View slot = Slot(number);
    slot.Text("name_label", tr("loc_troops_setting_wait_for_set"));
    if (const Hero* hero = HeroAt(number)) {
      slot.Skin("", "ordinary");
      UpdateHeroModelIcon(slot.At("hero_icon"), *hero, layout_.facing);
      UpdateHeroHpBar(slot.At("hp_hero"), *hero);
    } else {
      DrawEmptySlot(slot);
    }
  }
  // The loop has just painted over the mark, so a redraw during a drag has to set it again.
  if (figure_) MarkLastRoom();
}

void LineupPage::DrawCandidate(const LineupCandidate& candidate, const Row& item) {
  const Hero* hero = GetHeroDataByHeroId(candidate.heroId);
  if (!hero) return item.Show("", false);

  const View head = item.At(layout_.head);
  HeroIcon icon = ToHeroIcon(*hero, candidate.standing == Standing::Free ? "ordinary" : "into_battle");
  icon.isAwake &= layout_.showsAwakening;
  ShowHeroHeadIcon(head, icon);
  if (candidate.standing != Standing::Free) {
    const bool isPlaced = candidate.standing == Standing::InLineup;
    head.Text("into_battle_label", tr(isPlaced ? "loc_troops_setting_already_set" : "loc_troops_setting_cannot_set"));
  }

  item.OnButton("hero", [this, heroId = hero->heroId] { Tap(heroId); });
  // A hero who is already placed can be dragged only from his slot, not from his card.
  if (candidate.standing == Standing::Free || (candidate.standing == Standing::Blocked && layout_.dragsBlockedHeroes)) {
    item.OnButton("hero", Gesture::Press, [this, heroId = hero->heroId] {
      if (!grip_) grip_ = {heroId, 0};
    });
  }
}

// Changes

void LineupPage::Tap(int64_t heroId) {
  if (wasDragged_) return;  // it has come back to its button, of which the host may tell before or after the end
  // The press that began this tap has set a grip, which must not linger into the next touch.
  grip_.reset();
  if (const int64_t slot = GetArenaSlotOf(Heroes(), heroId)) return Remove(slot);
  Put(heroId, FirstEmptySlot());
}

/// Whoever stands there leaves the line-up.
void LineupPage::Put(int64_t heroId, int64_t slot) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  if (!hero) return;
  if (CheckIsFormationSameHero(Heroes(), hero->modelId)) return Warn("loc_troops_setting_same_hero");

  ArenaLineup lineup = Heroes();
  lineup[slot] = heroId;
  // Slot 0 means no room; the entry written for it above is only in the copy and is dropped. With
  // five of five placed, replacing one keeps the count at 5 and passes, while filling the sixth
  // slot makes it 6 and warns.
  if (slot == 0 || (IsFull() && Count(lineup) > Count(Heroes()))) return Warn(layout_.fullKey);
  Change(lineup);
}

void LineupPage::Remove(int64_t slot) {
  if (!AllowsRemoval()) return;
  ArenaLineup lineup = Heroes();
  lineup.erase(slot);
  Change(lineup);
}

void LineupPage::Exchange(int64_t from, int64_t to) {
  ArenaLineup lineup;
  // Builds a new map, so neither hero overwrites the other. From 2 to 5, the hero of 2 goes to 5
  // and the one of 5 to 2; if 5 is empty, it is a plain move.
  for (const auto& [slot, heroId] : Heroes()) lineup[slot == from ? to : slot == to ? from : slot] = heroId;
  Change(lineup);
}

// Dragging

void LineupPage::MoveGrip(const Drag& drag) {
  constexpr double tapRadius = 10;
  constexpr int64_t aboveTheLayout = 20;
  const Hero* hero = grip_ ? GetHeroDataByHeroId(grip_->heroId) : nullptr;
  if (!hero) return;

  const bool isDraggedOut = drag.IsBeyond(tapRadius) && !Contains("slider", drag.position);
  if (isDraggedOut && !figure_) {
    wasDragged_ = true;
    // Otherwise the list would scroll along under the finger. Release turns it on again.
    roster.SetCanScroll(false);
    UpdateHeroModelIcon(figure_.emplace(*this, "", Placement{aboveTheLayout, "dragged_hero"}), *hero, layout_.facing);
    MarkLastRoom();
  }
  // Over the list the figure stays where it last was, unless the layout lets it follow.
  if (figure_ && (isDraggedOut || layout_.dragsOverList)) figure_->Place("", FromScreen("", drag.position));
}

/// A full line-up still has an empty slot, which only those who are placed can take.
void LineupPage::MarkLastRoom() const {
  // Needs a grip, which both callers have while a figure exists. A layout without a moveMark
  // leaves the slot unmarked for heroes who are already placed.
  const char* mark = grip_->slot == 0 ? "prohibit" : layout_.moveMark;
  if (const int64_t slot = FirstEmptySlot(); slot > 0 && mark && IsFull()) Slot(slot).Skin("", mark);
}

void LineupPage::Release(const Drag& drag) {
  // Taken out before the check, so that a press without a drag loses its grip as well.
  const std::optional<Grip> grip = std::exchange(grip_, std::nullopt);
  if (!figure_) return;
  figure_.reset();
  roster.SetCanScroll(true);
  // Wipes the mark by hand, since a drop that changes nothing brings no redraw. The figure is gone
  // by now, so a redraw from Drop does not set the mark again.
  if (const int64_t slot = FirstEmptySlot()) DrawEmptySlot(Slot(slot));
  Drop(*grip, drag.position);
}

void LineupPage::Drop(const Grip& grip, Offset position) {
  for (int64_t target = 1; target <= lineupSlots; ++target) {
    if (!Slot(target).Contains("hero_btn", position)) continue;
    // From the roster the hero replaces whoever stands there, while from a slot the two change
    // places. Letting go over his own slot does nothing.
    if (grip.slot == 0) return Put(grip.heroId, target);
    if (grip.slot != target) Exchange(grip.slot, target);
    return;
  }
  // Only a hero from a slot can be dropped into the list to leave; anywhere else the drop has no
  // effect.
  if (grip.slot > 0 && Contains("slider", position)) Remove(grip.slot);
}

}  // namespace game
