/*
 * Draws a player's profile, either the own one or that of another player whose reply came in the
 * params. UpdateUI first settles on one Protocol1121Reply, built from local data for oneself or
 * taken from params.playerData, so that DrawPerson and DrawStanding work alike for both. Heroes
 * are the exception: the own ones are looked up through the camps, another's come from the attack
 * or defense list of the reply, and the tab chooses the side. The buttons are bound once, in the
 * constructor, and those that depend on whose profile it is ask IsSelf at the moment of the tap.
 */
#include "shared/players/window_901_player_info_main.h"
#include <cmath>
#include "core/among.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "host/platform.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_player.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_transfer_zone.h"
#include "records/player/data_visit.h"
#include "screens/player/profile/window_901_player_info_main_camps.h"
#include "screens/player/profile/window_902_player_info_head_list.h"
#include "shared/players/player_icons.h"
#include "shared/players/player_look.h"
#include "tables/ct_new_rank.h"
#include "ui/buttons.h"
#include "ui/controls/close_ranks.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

namespace DataPlayer = host::DataPlayer;
using host::GlobleFunc::FormatThousand;

// The type is matched against the node's own buttonType and is also what the tap is bound to. The
// caption is a localization key. As open is a plain function pointer, an entry's lambda cannot
// capture anything.
struct AccountButton {
  const char* type;
  const char* caption;
  void (*open)();
};

/// At "account/btn_anim1" and so on, unless the layout has its buttons in another order.
constexpr AccountButton accountButtons[] = {
    {"zhanghao", "loc_control_button_account", [] { OpenWindow(WindowId::Account); }},
    {"shezhi", "loc_settings", [] { OpenWindow(WindowId::PlayerInfoSetting); }},
    {"yinsi", "loc_button_privacy", [] { OpenWindow(WindowId::Privacy); }},
    {"duihuanma", "loc_giftcard_button", [] { OpenWindow(WindowId::ActivityExchange); }},
    {"waiguan", "loc_player_skin", [] { OpenWindow(PlayerInfoHeadListParams{.tabIdx = CosmeticKind::CastleSkin}); }},
};
// Both count the nodes from 1, as in "account/btn_anim3". In the order of the table, 3 is the
// privacy button and 5 the one for the looks.
constexpr int64_t buttonOfHomeMarket = 3, buttonOfSkins = 5;

/// The player's own profile without his heroes, who are read from his camps.
Protocol1121Reply GetSelfPlayerData() {
  const PlayerSummary self = GetOwnSummary();
  Protocol1121Reply profile{.playerId = self.playerId,
                            .name = self.name,
                            .level = self.level,
                            .nation = self.nation,
                            .headIcon = self.headIcon,
                            .headFrame = self.headFrame,
                            .badge = DataPlayer::GetBadge(),
                            .militaryPower = self.power,
                            .zoneId = self.serverId,
                            .townsNum = gPlayerData.townsNum};
  // Without a corps the alliance keeps its default. The attack and defense lists are not filled
  // here at all, so they must not be drawn for the own profile.
  if (IsHasCorps()) profile.alliance = ToAllianceSummary(gCorpsData.corpsInfo);
  return profile;
}

class WindowPlayerInfoMain final : public Window<PlayerInfoMainParams> {
 public:
  WindowPlayerInfoMain() : Window("popup_personal_information_player.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(533, 336);
    Title("loc_player_info_title");
    Text("nation_title", tr("loc_player_country"));
    Text("corps_title", tr("loc_player_guild"));
    Text("rank_title", tr("loc_player_rank"));
    Text("towns_title", tr("loc_player_city"));
    Text("zone_title", tr("loc_player_server"));
    Text("visit_btn/btn_label", tr("loc_guild_manage_visit"));
    SetUpAccountRow();
    SetUpButtons();

    // The own data is read afresh on every draw, so these events need no handler of their own. For
    // another player the same reply is simply drawn again.
    RedrawOn({EVENT_TYPE::e_event_type_player_head_update, EVENT_TYPE::e_event_type_player_frame_update,
              EVENT_TYPE::e_event_type_player_garrison_update, EVENT_TYPE::e_event_type_player_skin_red_point_update,
              EVENT_TYPE::e_event_type_is_has_corps_change, EVENT_TYPE::e_event_type_combat_update_push,
              host::EVENT_TYPE::e_event_ctype_garrison_herodata_to_player,
              host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui});
    OnEvent(host::EVENT_TYPE::e_event_change_name_end, [this] {
      Warn("loc_changename_succ_tips");
      Redraw();
    });
  }

 private:
  // The table gives the number of nodes, but each node's buttonType decides which entry it gets.
  // If node 2 has the type "yinsi", it gets the privacy caption and opens the privacy window. A
  // node whose type is not in the table falls back to the entry at its own position.
  void SetUpAccountRow() {
    std::vector<bool> isShown;
    for (const AccountButton& usual : accountButtons) {
      // One flag has been added for each node already handled, so the size plus one is the current
      // number: 1 on the first pass, 5 on the last.
      const int64_t number = std::ssize(isShown) + 1;
      const std::string path = fmt::format("account/btn_anim{}", number);
      const View node = At(path);
      const AccountButton* found = FindAmong(node.Node().buttonType, accountButtons, &AccountButton::type);
      const AccountButton& button = found ? *found : usual;
      node.Text("btn_label", tr(button.caption));
      node.Show("reddot", false);
      OnButtonShownBy(*this, path, button.type, button.open);
      // Overseas the flags come out as true, true, false, true, true. Elsewhere all are true.
      isShown.push_back(number != buttonOfHomeMarket || !host::ClientVersion::getIsOverSeas());
    }
    // This takes one flag per node, in the order of the nodes, so it has to wait until the loop
    // has filled the list.
    CloseRanks(*this, "account/btn_anim", isShown);
  }

  void SetUpButtons() {
    ClosesOn("guanbi");
    OnButtonShownBy(*this, "rename_btn", "chongmingming", [] { OpenWindow(WindowId::PlayerInfoChangeName); });
    OnButtonShownBy(*this, "reset_btn", "chongzhi", [] { OpenWindow(WindowId::SelectNation); });
    OnButtonShownBy(*this, "visit_btn", "canguan", [this] { Visit(); });
    // The transfer window opens from the callback of the request, not straight from the tap.
    OnButtonShownBy(*this, "transfer_btn", "zhuanfu",
                    [] { RequestTransferServerList([] { OpenWindow(WindowId::TransferZone); }); });
    OnButton("touxiang", [this] {
      if (IsSelf()) OpenWindow(WindowId::PlayerInfoHeadList);
    });
    // The id of the tapped button goes on as the slot. The side is read at the tap, so the same
    // card leads to the attacking or the defending hero, depending on the tab.
    OnButton("hero", {profileCampCount, "hero_anim"}, [this](const Button& camp) {
      if (IsSelf()) OpenCampUI(camp.id, Side());
    });
  }

  // A profile without a reply is the player's own, and so is a reply that bears his id. Where this
  // is false, params.playerData is therefore set and may be dereferenced.
  bool IsSelf() const { return !params.playerData || params.playerData->playerId == DataPlayer::GetPlayerID(); }
  FormationSide Side() const { return tabs_.Selected() == 1 ? FormationSide::Attack : FormationSide::Defend; }

  void OnOpen() override { tabs_.Select(1); }

  // The test of IsSelf has to come first, because it guarantees that there is a reply to look at.
  // A reply with the id 0 is not visited.
  void Visit() {
    if (!IsSelf() && params.playerData->playerId != 0) VisitCityOf(*params.playerData);
  }

  // Everything is set on each draw, hidden parts included, so a redraw after an event leaves
  // nothing over from the former state.
  void UpdateUI() override {
    constexpr int64_t headquartersForNewNation = 4;
    const Protocol1121Reply player = IsSelf() ? GetSelfPlayerData() : *params.playerData;
    // The look depends on whether a reply was passed, not on IsSelf. A reply about the player
    // himself gets the look "others", though its contents come from local data.
    Skin("", params.playerData ? "others" : "oneself");
    Show("transfer_btn", IsFuncOpen(FUNC_UNLOCK_TYPE::transferZone));
    // At headquarters level 3 the button is hidden, from level 4 on it is shown.
    Show("reset_btn", IsSelf() && host::DataBuilding::GetPlayerHQLevel() >= headquartersForNewNation);
    At("account/btn_anim", buttonOfSkins).Show("reddot", IsShowSkinRedPoint());
    DrawPerson(player);
    DrawExperience();
    DrawStanding(player);
    tabs_.Draw({tr("loc_player_hero_in_atk"), tr("loc_player_hero_in_def")});
    if (IsSelf()) return DrawOwnCamps(*this, Side());
    DrawOthersCamps(*this, Side() == FormationSide::Attack ? player.attack : player.defense);
  }

  void DrawPerson(const Protocol1121Reply& player) {
    constexpr int64_t usualFont = 13, smallFont = 11;
    constexpr double widestInUsualFont = 95;
    Text("id_label", tr("loc_player_id", player.playerId));
    // An earlier draw may have left the small font. Without this reset a name that fits would stay
    // small, as nothing else enlarges it again.
    Node("name_label").setFontSize(usualFont);
    Text("name_label", player.name);
    // The width is measured after the text is set in the usual font. A name exactly 95 wide keeps
    // size 13, a wider one drops to 11.
    if (TextSize("name_label").width > widestInUsualFont) Node("name_label").setFontSize(smallFont);
    Text("lv_label", tr("loc_hero_level", player.level));
    Text("power_label", tr("loc_player_ce", FormatThousand(player.militaryPower.value_or(0))));
    UpdatePlayerHeadAndFrame(At("head_anim"), {.headId = player.headIcon->cfgId, .frameId = player.headFrame->cfgId});
  }

  // The numbers come from the player's own records, not from the reply, so the bar is hidden in
  // the profile of another.
  void DrawExperience() {
    constexpr double fullWidth = 133;
    Show("exp_anim", IsSelf());
    if (!IsSelf()) return;
    // The bar gets a whole width, rounded down: a share of 0.5 gives 66.5 and so 66.
    Width("exp_anim/pipe", std::floor(fullWidth * GetPlayerExpShare()));
    Text("exp_anim/exp_label",
         FormatThousand(DataPlayer::GetPlayerExp()) + "/" + FormatThousand(DataPlayer::getCurPlayerLevelMaxExp()));
  }

  void DrawStanding(const Protocol1121Reply& player) {
    // This name serves twice, as the skin of the emblem and as the end of the localization key, so
    // a nation needs both under the same name.
    const std::string_view nation = GetNationName(player.nation);
    Skin("nation_anim", nation);
    Text("nation_label", tr(fmt::format("loc_country_name_{}", nation)));
    const View allianceName = At("corps_label");
    UpdateAllianceIconAndName(At("corps_anim"), &*player.alliance, &allianceName);
    const PlayerRank rank = GetPlayerRankData(player.badge);
    Picture("rank_icon", rank.cfg->icon_name, CommanderTexPool);
    Text("rank_label", Local::GetRankName(rank.index));
    Text("zone_label", player.zoneId);
    Text("towns_label", player.townsNum);
  }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "zhenrong", .label = "name_label", .look = {TabFrame::Push}}};
};

}  // namespace
REGISTER_WINDOW(PlayerInfoMain, WindowPlayerInfoMain);

}  // namespace game
