#pragma once
#include "core/core.h"

namespace game {

/// Opens the list of instances, or tells why it is locked. `cfgId` is a row of ct_instance_list that opens on top.
void OpenInstanceList(int64_t cfgId = 0);
/// Opens the warlord island as the server has it now.
void OpenWarLordUI();

}  // namespace game
