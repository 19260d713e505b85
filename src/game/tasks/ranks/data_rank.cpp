/*
 * Creates a rank store during static initialisation and binds a global reference to it.
 */
#include "tasks/ranks/data_rank.h"

namespace game {

RankStore& gRankData = NewRecord<RankStore>();

}  // namespace game
