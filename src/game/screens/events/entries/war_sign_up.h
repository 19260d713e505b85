/// What the pages of the card war and of the scuffle ask of an alliance that wants to take part.
#pragma once
#include "protocol/common.h"
#include "ui/view.h"

namespace game {

struct SignUpRequirements {
  AllianceApplyRule present, needed;

  /// `configRow` is that of ct_corps_config which holds the two minimums.
  SignUpRequirements(const AllianceApplyRule& rule, int64_t configRow);
  bool AreMet() const { return present.memberNum >= needed.memberNum && present.activeNum >= needed.activeNum; }
  /// Draws both into the panel's "require_anim1" and "require_anim2".
  void Draw(const View& panel) const;
};

}  // namespace game
