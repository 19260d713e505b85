/// Which item of a list is selected, where the list may change under the player's eyes:
///
///   void DrawPiece(const Equip& piece, const Row& cell) {
///     cell.Skin("", selection_.Is(piece.id) ? "select" : "ordinary");
///     // The button may be the row's, with the cell's number as its id: the list brings it here.
///     cell.OnButton("item", [this, id = piece.id] { selection_.Select(id); Redraw(); });
///   }
///   void UpdateUI() override {
///     const std::vector<Equip> pieces = GetBagEquips();
///     const Equip* selected = selection_.Follow(pieces, &Equip::id);
///     grid_.Show(pieces);
///   }
#pragma once
#include <algorithm>
#include "core/core.h"

namespace game {

/// It stays with its item while others come and go, so that a button never acts on one that has slipped under the
/// selection. When the item itself goes, the one in its place takes over, or else the last. At first it is the first.
template <class Id> class Selection {
 public:
  void Select(const Id& id) { id_ = id; }
  bool Is(const Id& id) const { return id_ == id; }
  /// For Fetch. When the item has gone during a lost connection, none is selected until the player chooses one: a tap
  /// that was not answered may be repeated, and would be for the next item.
  void EndWithItem(bool ends = true) { endsWithItem_ = ends && id_; }
  /// In the items that it has last followed, from 0.
  size_t Position() const { return position_; }

  /// Answers the selected one of the items as they are now, null for none. It comes before whatever draws them.
  template <class Item, class IdOf> const Item* Follow(const std::vector<Item>& items, IdOf idOf) {
    if (items.empty()) {
      *this = {};
      return nullptr;
    }
    const auto found = std::ranges::find_if(items, [&](const Item& item) { return Is(std::invoke(idOf, item)); });
    if (found == items.end() && endsWithItem_) return nullptr;
    endsWithItem_ = false;
    position_ = found != items.end() ? found - items.begin() : std::min(position_, items.size() - 1);
    id_ = std::invoke(idOf, items[position_]);
    return &items[position_];
  }

 private:
  std::optional<Id> id_;
  size_t position_ = 0;
  bool endsWithItem_ = false;
};

}  // namespace game
