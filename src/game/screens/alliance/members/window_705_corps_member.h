#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// The members of any alliance, for looking at.
struct CorpsMemberParams {
  static constexpr WindowId window = WindowId::CorpsMember;
  AllianceInfo alliance;
  std::vector<AllianceMember> memberList;
};

}  // namespace game
