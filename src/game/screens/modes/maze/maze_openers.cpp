/*
 * Opens the maze board and the window that sells maze energy. The board waits for the reply to a
 * data request, and an audit build adds a resources bar in the diamond skin on top.
 */
#include "screens/modes/maze/maze_openers.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "records/modes/data_maze.h"
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {

void OpenMazeView() {
  RequestMazeData([] {
    OpenWindow(WindowId::MazeMain);
    if (host::DataLibrary::GetIsAuditVersion())
      OpenWindow(ResourcesBarParams{.skinName = "diamond", .opener = WindowId::MazeMain});
  });
}

void OpenBuyEnergyWindow(RecoverTimeType energy) {
  constexpr int64_t diamondsForEnergy = 100;  // each point
  // hasBuyNum is a function, so the current energy is read whenever it is called, while maxBuyNum
  // is fixed at the opening.
  OpenWindow(CorpsBattleBuyMobilityParams{.title = tr("loc_corps_war_battle_buy_act_title"),
                                          .hasBuyNum = [energy] { return GetMazeEnergy(energy).value; },
                                          .maxBuyNum = GetMazeEnergy(energy).max,
                                          .buyCostRes = {diamondsForEnergy},
                                          .energyType = energy,
                                          .callback = std::bind_front(RequestBuyMazeEnergy, energy)});
}

}  // namespace game
