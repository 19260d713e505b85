/*
 * Ties windows of the player's account, profile and progress to actions that bring them up with
 * sample values. An entry has a window id, a name where one window has several examples, and an
 * action. Many actions open their window at once from fixed params, while the role list and the
 * push switches are requested first and their windows open in the callback. A few go through
 * another route, such as a pushed event or a visit to another player's city.
 */
#include "core/enums.h"
#include "core/events.h"
#include "demo/app/examples.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "records/player/data_account.h"
#include "records/player/data_player.h"
#include "records/player/data_resource.h"
#include "records/player/data_role.h"
#include "records/player/data_visit.h"
#include "records/player/window_1002_addiction.h"
#include "records/player/window_1104_vip_up.h"
#include "records/player/window_948_update_player_fight.h"
#include "screens/player/account/window_9005_jump_link_reward_tips.h"
#include "screens/player/account/window_998_web_view.h"
#include "screens/player/profile/window_902_player_info_head_list.h"
#include "screens/player/progress/window_906_player_level_up.h"
#include "screens/player/progress/window_907_function_unlock.h"
#include "shared/hud/window_204_resources_bar.h"
#include "shared/players/profile_openers.h"

namespace demo {
namespace {

using namespace game;

// Both the visit and the profile of another player use this id, so the two examples show the same
// player.
constexpr int64_t carol = 1003;

// The skin doubles as the name of the example. The action keeps the bare pointer and not a copy of
// the text, so pass only strings that live as long as the program, such as literals.
Example BarWith(const char* skin) {
  return {WindowId::ResourcesBar, skin, [skin] { OpenWindow(ResourcesBarParams{.skinName = skin}); }};
}

// FunctionUnlock2 shares its params type with FunctionUnlock and therefore has to name its window
// explicitly. The two fight examples start from the same 48,200 and differ only in the sign of the
// change, 220 against -220.
const Examples examples = {
    {WindowId::ResourcesBar, [] { OpenWindow(WindowId::ResourcesBar); }},
    BarWith("arena"),
    BarWith("recruit"),
    BarWith("corps"),
    BarWith("mall"),
    {WindowId::ResourcesBar, "diamonds",
     [] { PushEvent(host::event_world_box{.boxType = ResourceIcon::Diamond, .resouceNum = 3, .boxPos = {300, 200}}); }},
    {WindowId::PlayerInfoVisitHud, [] { RequestVisitOtherCity(carol); }},
    {WindowId::PlayerLevelUp, [] { OpenWindow(PlayerLevelUpParams{.newLevel = 10}); }},
    {WindowId::PlayerLevelUp, "plain", [] { OpenWindow(PlayerLevelUpParams{.newLevel = 25}); }},
    {WindowId::FunctionUnlock, [] { OpenWindow(FunctionUnlockParams{FUNC_UNLOCK_TYPE::SLGMap}); }},
    {WindowId::FunctionUnlock2,
     [] { OpenWindow(FunctionUnlockParams{FUNC_UNLOCK_TYPE::warlordEasy}, WindowId::FunctionUnlock2); }},
    {WindowId::UpdatePlayerFight, [] { OpenWindow(UpdatePlayerFightParams{.oldFight = 48'200, .changeFight = 220}); }},
    {WindowId::UpdatePlayerFight, "loss",
     [] { OpenWindow(UpdatePlayerFightParams{.oldFight = 48'200, .changeFight = -220}); }},
    {WindowId::VipUp, [] { OpenWindow(VipUpParams{.vipLv = 3, .callback = Says("next")}); }},

    {WindowId::PlayerInfoMain, [] { OpenWindow(WindowId::PlayerInfoMain); }},
    {WindowId::PlayerInfoMain, "other", [] { OpenOtherPlayerInfoWindow(carol); }},
    {WindowId::PlayerInfoHeadList, [] { OpenWindow(WindowId::PlayerInfoHeadList); }},
    {WindowId::PlayerInfoHeadList, "castle", [] { OpenWindow(PlayerInfoHeadListParams{CosmeticKind::CastleSkin}); }},
    {WindowId::PlayerInfoConfirmBox,
     [] {
       // The name is set before the window opens, because OpenWindow is given only the window id
       // and carries no name.
       host::DataPlayer::SetLogName("Alicia");
       OpenWindow(WindowId::PlayerInfoConfirmBox);
     }},

    {WindowId::RoleManage, [] { RequestPlayerRoleList([] { OpenWindow(WindowId::RoleManage); }); }},
    {WindowId::ServerList, [] { RequestPlayerRoleList([] { OpenWindow(WindowId::ServerList); }); }},
    {WindowId::PushSetting, [] { RequestPushSwitches([] { OpenWindow(WindowId::PushSetting); }); }},
    {WindowId::WebView, [] { OpenWindow(WebViewParams{.url = "https://example.com/news", .title = "News"}); }},
    {WindowId::Addiction, [] { OpenWindow(AddictionParams{.warning = true}); }},
    {WindowId::Addiction, "closing", [] { OpenWindow(AddictionParams{}); }},
    {WindowId::JumpLinkRewardTips,
     [] {
       OpenWindow(
           JumpLinkRewardTipsParams{{{ResourceIcon::Diamond, 200}, {ITEM_TYPES::item_commander_recruit_rare, 1}}});
     }},
};

}  // namespace
}  // namespace demo
