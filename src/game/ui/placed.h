/// Views that can be kept: in a member, in a map by id, in a listener.
#pragma once
#include "ui/view.h"

namespace host::engine {
class Node;
}

namespace game {

/// Holds a node that belongs to somebody else, such as the bar on a unit of a battle, which goes with the unit.
/// Writing to it is safe for ever, also once it has left the screen. A callback of the node itself must not hold one.
class Kept : public View {
 public:
  explicit Kept(const View& view);
  /// False once it was removed, or what it stood on has gone.
  bool IsAttached() const;

 protected:
  explicit Kept(std::shared_ptr<host::NEAnimNode> node);
  std::shared_ptr<host::NEAnimNode> held_;
};

struct Placement {
  int64_t zOrder = 0;          // of its neighbours, the one with the greatest lies on top
  std::string_view name = {};  // by which its parent finds it
  Offset position = {};
};

/// A new layout that is on the screen for as long as this lasts. Erasing or replacing it takes the node away:
///
///   std::map<int64_t, Placed> units_;
///   units_.insert_or_assign(unit.id, Placed(At("units"), row.model, {.zOrder = 10000 + unit.y, .position = center}));
///   units_.erase(unitId);
class Placed : public Kept {
 public:
  /// With "" for a layout it is an empty node, which only holds others.
  Placed(const View& parent, std::string_view layout, const Placement& placement = {});
  /// On a node that is no part of a layout, such as a map of tiles.
  Placed(host::engine::Node& parent, std::string_view layout, const Placement& placement = {});
  Placed(Placed&& other) noexcept = default;
  Placed& operator=(Placed&& other) noexcept;
  ~Placed();
};

}  // namespace game
