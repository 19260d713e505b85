/// The fixture of the HUD and the player's own screens.
#pragma once
#include "core/enums.h"
#include "host/small/commands.h"
#include "host/small/screen/input.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "records/player/data_cosmetic.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_country_gift.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tests/support/screens.h"

namespace game {

/// Alice at level 12, in a game that has none of its functions until a test gives it some.
struct HudGame : Game {
  HudGame() {
    host::small::player.name = "Alice";
    host::small::player.level = 12;
    GivenFunctions({});
    GivenRows<ct_country_gift>({{.country_id = 1, .gift_skin = "talent"}});
    GivenRows<ct_new_rank>({{.id = 1, .icon_name = "rank/1.png"}, {.id = 2, .badge = 100, .icon_name = "rank/2.png"}});
    GivenRows<ct_player_head>({{.id = defaultHeadId, .icon = "head"}});
    GivenRows<ct_player_frame>({{.id = defaultSkinId, .icon = "frame"}});
  }

  /// Of these, `unlock` may be left out for the player's level, and `open` always.
  static void GivenFunctions(std::vector<ct_function_unlock> functions) {
    for (ct_function_unlock& function : functions) {
      function.open = 1;
      function.unlock = std::max<int64_t>(function.unlock, 1);
    }
    for (int64_t id = 1; id <= FUNC_UNLOCK_TYPE::heroEquip; ++id) {
      if (std::ranges::count(functions, id, &ct_function_unlock::ID) == 0) functions.push_back({.ID = id});
    }
    GivenRows<ct_function_unlock>(functions);
  }

  /// With these of the scene's own windows; the others are stand-ins. Answers the first.
  static Seen Enter(std::initializer_list<WindowId> windows,
                    host::SCENE_TYPE scene = host::SCENE_TYPE::SCENE_MAIN_CITY) {
    UseRealWindows(windows);
    host::small::EnterScene(scene);
    return Seen(*windows.begin());
  }

  static void StandInForAll(std::initializer_list<WindowId> windows) { std::ranges::for_each(windows, StandInFor); }
};

}  // namespace game
