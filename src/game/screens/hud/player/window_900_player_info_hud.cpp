/*
 * Builds the player's panel from four parts and opens them together. Identity draws who the player
 * is from the global records and the host's data, and is redrawn by the events it lists. Level,
 * popup queue and map part come from makers declared in the parts header. The window chooses the
 * skin, on which some of the drawing depends, and answers a change of scene by going on with a
 * pending task or jump.
 */
#include "screens/hud/player/window_900_player_info_hud.h"
#include <utility>
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/jump_func.h"
#include "core/network.h"
#include "core/own_player.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "records/alliance/data_corps.h"
#include "records/battle/data_battle.h"
#include "records/city/data_city_layout.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/tasks/data_task.h"
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "screens/hud/player/window_900_player_info_hud_parts.h"
#include "shared/alliance/corps_flag.h"
#include "shared/players/player_look.h"
#include "shared/tasks/task_go_to.h"
#include "tables/ct_country_gift.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

namespace DataPlayer = host::DataPlayer;
using HostEvent = host::EVENT_TYPE;

// Placement, recorder mode and the guide's orders all use this one description, so they act on the
// same node.
constexpr SlidingPanel panel{.partId = 4, .path = playerPanel, .side = {-1, 1}, .lift = 90};

// Callers read through the reference without a test, so a nation that has no row must end in an
// exception here.
const ct_country_gift& GetNationTalent() {
  const ct_country_gift* talent = GetCountryGiftCfg(DataPlayer::GetNationType());
  if (!talent) throw std::runtime_error("ct_country_gift has no row for the player's nation");
  return *talent;
}

void OpenMilitaryRanking() {
  // While the function is locked the request is not sent. The ranking opens from the callback of
  // the season request.
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::pvp, /*showTip=*/true)) return;
  RequestPvpSeasonInfo([] { OpenWindow(WindowId::PvpMilitaryRanking); });
}

/// What takes the place of a frame whose time is over: the first that is still good. 0 while none is needed or there.
int64_t FindSpareFrame() {
  const auto* owned = FindOrNull(gCosmeticData.owned, CosmeticKind::Frame);
  // No spare is needed while the frame in use can still be found.
  if (!owned || GetCosmeticData(CosmeticKind::Frame, gCosmeticData.useFrame.cfgId)) return 0;
  // With frame 7 in use but over, and 7 and 9 owned, 7 fails the lookup again and 9 is returned.
  // Ids of 0 or less are passed over, as 0 is the answer for none.
  for (const auto& [frameId, frame] : *owned) {
    if (frameId > 0 && GetCosmeticData(CosmeticKind::Frame, frameId)) return frameId;
  }
  return 0;
}

/// Who the player is: all of the panel but his level and what belongs to the map.
class Identity final : public HudPart {
 public:
  explicit Identity(WindowBase& window) : HudPart(window, playerPanel) {
    using enum EVENT_TYPE;
    Show("talent_tip", false);
    OnHudButton("head_anim", "xinxi", [] { OpenWindow(WindowId::PlayerInfoMain); });
    OnHudButton("rank_anim", "junxian", OpenMilitaryRanking);
    OnHudButton("talent_anim", "tianfu", [this] { ShowTalentTip(); });
    OnHudButton("talent_tip", "big", [this] { HideTalentTip(); });
    RedrawOn({HostEvent::e_event_system_refresh_window, HostEvent::e_event_change_name_end,
              HostEvent::e_event_ctype_refresh_maincity_ui, HostEvent::e_event_player_data_modify,
              e_event_type_player_skin_red_point_update, e_event_type_player_head_update,
              e_event_type_player_frame_update, e_event_type_combat_update_push});
  }

 private:
  void OnOpen() override { FetchVip(); }

  void UpdateUI() override {
    // The skin of the whole window, set by its constructor or by OnOpen, decides below about the
    // red dot and the alliance.
    const std::string& look = OwnWindow().Node().getCurrentSkinName();
    Text("name_label", GetOwnName());
    Text("power_label", tr("loc_player_ce", host::GlobleFunc::FormatThousand(gPlayerData.power)));
    Skin("nation_anim", GetNationName(DataPlayer::GetNationType()));
    UpdateOwnHeadAndFrame(At("head_anim"));
    Show("skin_reddot", (look == "hud" || look == "slg") && IsShowSkinRedPoint());
    Skin("talent_anim", GetNationTalent().gift_skin);
    DrawRankBadge(At("rank_anim"), DataPlayer::GetBadge());
    // Only the battle skin gets the alliance's name and flag, and only when the player has an
    // alliance; otherwise both nodes are left untouched.
    if (look != "battle" || !IsHasCorps()) return;
    Text("corps_anim/name_label", gCorpsData.corpsInfo.name);
    UpdateCorpsFlag(At("corps_anim"), &gCorpsData.corpsInfo);
  }

  /// Each try blocks the screen, so one that the server has turned down is not repeated at once.
  void OnSecond() override {
    constexpr seconds pauseBetweenTries{10};
    const int64_t frameId = FindSpareFrame();
    if (frameId == 0 || IsOnItsWay<Protocol1116>() || timeutils::Now() < nextFrameTry_) return;
    // Set before the request goes out, so the pause holds whatever the answer is. After a try at
    // second 100, the next can come at 110.
    nextFrameTry_ = timeutils::Now() + pauseBetweenTries;
    RequestUseIcon(CosmeticKind::Frame, frameId);
  }

  void ShowTalentTip() {
    constexpr double spaceAroundText = 40;
    const ct_country_gift& talent = GetNationTalent();
    std::vector<std::string> values = GetCountryGiftValue(talent.buff_id);
    // Brings the list to exactly two values for the text: missing ones become empty, further ones
    // are dropped.
    values.resize(2);
    const View tip = At("talent_tip");
    tip.Text("title_label", tr(talent.gift_name));
    tip.Text("desc_label", tr(talent.gift_des, values));
    // Measured after the text is set, because the height depends on the talent. A text 60 high
    // makes both nodes 100 high.
    for (const char* node : {"board", "board_btn"})
      tip.Height(node, tip.TextSize("desc_label").height + spaceAroundText);
    tip.Show("", true);
    tip.Play("", "Push");
  }

  void HideTalentTip() {
    Hold("talent_tip", "Push", 0);
    Show("talent_tip", false);
  }

  // Zero at first, so the first try does not have to wait.
  seconds nextFrameTry_{};
};

/// Goes on with whatever has brought the player here.
void ArriveInCity() {
  // The task is not cleared here, and while it is set the popup queue does not start a run.
  if (gTaskData.taskCfg) TaskGoToFunction(*gTaskData.taskCfg);
  JumpToManager();
  // The exchange returns the old flag and sets it in one step: the first entry after login gets no
  // cloud, each later one does.
  if (std::exchange(gLoginData.hasEnteredCity, true)) OpenWindow(WindowId::SwitchSceneCloud);
  GoBackMainSceneCity();
}

// Unlike the city, the map opens the cloud on every arrival, the first one included.
void ArriveOnWorldMap() {
  OpenWindow(BattleHeroArmyParams{.offsetPos = {4, 0}, .animationName = "idle"});
  JumpToManager();
  OpenWindow(WindowId::SwitchSceneCloud);
}

class WindowPlayerInfoHud final : public Window<PlayerInfoHudParams> {
 public:
  WindowPlayerInfoHud() : Window("ui_hud_900.ani") {
    LetTouchesThrough();
    HidesWithHud();
    Skin("", IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION) ? "slg" : "hud");
    Place(panel.path, GetSafeAreaEdge(panel.side));

    // Made first and kept in a variable, because the popup queue must call OpenLevelUp on the very
    // part that the window shows.
    const auto level = MakePlayerLevelPart(*this);
    parts = {level, MakePopupQueue(*this, level), std::make_shared<Identity>(*this), MakePlayerMapPart(*this)};

    OnEvent(HostEvent::e_event_maincity_scene_switch_head, ArriveInCity);
    OnEvent(HostEvent::e_event_worldmap_scene_switch_head, ArriveOnWorldMap);
    OnEvent(HostEvent::e_event_switch_recorder_mode, [this] { FollowRecorderMode(At(panel.path)); });
    OnEvent<host::event_trigger_action_hide_show_main_city_ui_by_part>(
        [this](const auto& order) { FollowGuideOrder(*this, panel, order); });
  }

 private:
  void OnOpen() override {
    // An empty name keeps the skin that the constructor chose by scene. The skin comes before the
    // opening of the parts, since Identity reads it when it draws.
    if (!params.skinName.empty()) Skin("", params.skinName);
    PlayHudAnimation(*this, params.animationName);
    OpenHudParts(parts);
  }
};

}  // namespace
REGISTER_WINDOW(PlayerInfoHud, WindowPlayerInfoHud);

}  // namespace game
