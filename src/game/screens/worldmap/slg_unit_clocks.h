/// What the client counts by itself on the shared world map: how long a placed boss stays, and how far a front is
/// taken.
#pragma once
#include "protocol/module_60_slg.h"
#include "ui/view.h"

namespace game {

struct ct_slg_map_building;

/// Whose a placed boss is, and for how long. Once that is over it answers false and leaves the label as it is.
bool WriteBossTimeLeft(const View& label, std::string_view owner, const TimingRecord& lifetime);

/// How far an alliance has come in taking a front.
class SLGOccupation {
 public:
  SLGOccupation(const SLGUnitFront& front, const ct_slg_map_building& building);
  bool IsOver() const { return Held() >= duration_; }
  double Share() const;
  std::string Text() const;

 private:
  seconds Held() const;

  seconds start_;
  seconds duration_;  // a little more than the table's, so that the server has ended it first
};

}  // namespace game
