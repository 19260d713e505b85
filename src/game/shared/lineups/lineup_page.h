/// Six slots beside a list of the roster, between which the player moves heroes by taps or by dragging. A line-up holds
/// at most one hero of each model. Where it is kept, and when it is saved, is up to the page that derives from this.
#pragma once
#include "records/army/data_embattle.h"
#include "shared/heroes/hero_icon.h"
#include "ui/drag.h"
#include "ui/placed.h"
#include "ui/window.h"

namespace game {

/// A hero of the roster, as the list shows him.
struct LineupCandidate {
  enum class Standing { InLineup, Free, Blocked };  // blocked: another hero of his model is placed
  int64_t heroId;
  Standing standing;
  int64_t slot;  // 0 unless he is placed
  int64_t power;
};
/// All of the roster, in its order.
std::vector<LineupCandidate> GetLineupCandidates(const ArenaLineup& lineup);

struct LineupLayout {
  const char* slot;        // followed by 1 to 6
  const char* slotButton;  // the type of a slot's button
  ListLayout list;         // it stands at "slider"
  const char* head = "";   // the icon in an item of the list; "" where the item is the icon
  Facing facing = Facing::RightTop;
  const char* fullKey;  // the refusal when there is no room
  bool showsAwakening = true;
  bool dragsBlockedHeroes = false;  // who are then refused where they are dropped
  bool dragsOverList = true;        // or else the figure waits at its edge
  const char* moveMark = nullptr;   // the skin of the last empty slot, while a placed hero is dragged
};

class LineupPage : public Screen {
 protected:
  LineupPage(WindowBase& window, const LineupLayout& layout, int64_t heroLimit);

  virtual const ArenaLineup& Heroes() const = 0;
  /// Whether his entry takes up a slot and counts against the limit, also when he is no longer owned.
  virtual bool TakesSlot(int64_t heroId) const = 0;
  /// The player has changed the line-up to this one.
  virtual void Change(const ArenaLineup& lineup) = 0;
  /// May refuse, and then tells why.
  virtual bool AllowsRemoval() const { return true; }
  virtual void DrawEmptySlot(const View& slot) const = 0;

  int64_t Count(const ArenaLineup& lineup) const;
  bool IsFull() const { return Count(Heroes()) >= heroLimit_; }
  /// Null also for an entry whose hero is no longer owned.
  const Hero* HeroAt(int64_t slot) const;
  void DrawSlots();

  List<LineupCandidate> roster;

 private:
  /// The hero under the finger.
  struct Grip {
    int64_t heroId;
    int64_t slot;  // 0 in the list
  };

  View Slot(int64_t number) const { return At(layout_.slot, number); }
  int64_t FirstEmptySlot() const;
  void DrawCandidate(const LineupCandidate& candidate, const Row& item);

  void Tap(int64_t heroId);
  void Put(int64_t heroId, int64_t slot);
  void Remove(int64_t slot);
  void Exchange(int64_t from, int64_t to);

  void MoveGrip(const Drag& drag);
  void MarkLastRoom() const;
  void Release(const Drag& drag);
  void Drop(const Grip& grip, Offset position);

  const LineupLayout layout_;
  const int64_t heroLimit_;
  std::optional<Grip> grip_;
  std::optional<Placed> figure_;  // follows the finger, once the touch has become a drag
  bool wasDragged_ = false;       // the last touch has, so its button's tap is none
};

}  // namespace game
