#include "core/enums.h"
#include "demo/app/examples.h"
#include "player/data_player.h"
#include "player/hud/window_1104_vip_up.h"
#include "player/hud/window_204_resources_bar.h"
#include "player/hud/window_906_player_level_up.h"
#include "player/hud/window_907_function_unlock.h"
#include "player/hud/window_948_update_player_fight.h"

namespace demo {
namespace {

using namespace game;

constexpr int64_t carol = 1003;

Example BarWith(const char* skin) {
  return {WindowId::ResourcesBar, skin, [skin] { OpenWindow(ResourcesBarParams{.skinName = skin}); }};
}

const Examples examples = {
    {WindowId::ResourcesBar, [] { OpenWindow(WindowId::ResourcesBar); }},
    BarWith("arena"),
    BarWith("recruit"),
    BarWith("corps"),
    BarWith("mall"),
    {WindowId::PlayerInfoVisitHud, [] { RequestVisitOtherCity(carol); }},
    {WindowId::PlayerLevelUp, [] { OpenWindow(PlayerLevelUpParams{.newLevel = 10}); }},
    {WindowId::PlayerLevelUp, "plain", [] { OpenWindow(PlayerLevelUpParams{.newLevel = 25}); }},
    {WindowId::FunctionUnlock, [] { OpenWindow(FunctionUnlockParams{FUNC_UNLOCK_TYPE::SLGMap}); }},
    {WindowId::FunctionUnlock2,
     [] { OpenWindow(FunctionUnlockParams{FUNC_UNLOCK_TYPE::warlordEasy}, WindowId::FunctionUnlock2); }},
    {WindowId::UpdatePlayerFight, [] { OpenWindow(UpdatePlayerFightParams{.oldFight = 48'200, .changeFigth = 220}); }},
    {WindowId::VipUp, [] { OpenWindow(VipUpParams{.vipLv = 3, .callback = Says("next")}); }},
};

}  // namespace
}  // namespace demo
