/*
 * Finds badge pictures in ct_corps, and draws an alliance's badge by way of its summary.
 */
#include "shared/alliance/corps_flag.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "records/alliance/data_corps.h"
#include "shared/players/player_icons.h"
#include "tables/ct_corps.h"

namespace game {

std::string GetBadgePicture(int64_t layerId) { return RowOrBlank<ct_corps>(layerId).SWF; }

void UpdateCorpsFlag(const View& emblem, const AllianceInfo* alliance) {
  // An empty summary stands for no alliance, so null takes the same way as a real one.
  const AllianceSummary summary = alliance ? ToAllianceSummary(*alliance) : AllianceSummary{};
  UpdateAllianceIconAndName(emblem, &summary);
}

}  // namespace game
