/*
 * Shows the one alliance given in the params, with its notice, a way to its members and, where
 * allowed, a way to join. Params without an alliance are accepted too: the profile is then hidden
 * and the buttons for members, joining and translation do nothing. A translation is kept in the
 * window until the next opening.
 */
#include "shared/players/window_707_corps_info.h"
#include "core/text/player_lines.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_player.h"
#include "records/social/translation.h"
#include "screens/alliance/members/corps_profile.h"
#include "screens/alliance/members/window_705_corps_member.h"
#include "shared/icons/translate_button.h"
#include "ui/buttons.h"
#include "ui/window.h"

namespace game {
namespace {

/// Shows any alliance, and lets a player without one join it if it is of his server.
class WindowCorpsInfo final : public Window<CorpsInfoParams> {
 public:
  WindowCorpsInfo() : Window(corpsProfileLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 320);
    Title("loc_guild_check_guild_title");
    Text("member_btn/btn_label", tr("loc_guild_member"));
    ClosesOn("guanbi");
    OnButton("chengyuan", [this] { ShowMembers(); });
    OnButton("jiaru", [this] {
      if (HasAlliance()) JoinCorps(params.otherCorpsInfo);
    });
    OnButtonShownBy(*this, "profile/translate_anim", "fanyi", [this] { Translate(); });
    RedrawOn({EVENT_TYPE::e_event_type_is_has_corps_change});  // an application may be granted at any time
  }

 private:
  // An id of 0 marks params that name no alliance.
  bool HasAlliance() const { return params.otherCorpsInfo.id != 0; }

  // A translation belongs to the alliance it was asked for; left in place, it would appear as the
  // notice of the next one shown.
  void OnOpen() override { translation_.reset(); }

  void UpdateUI() override {
    const AllianceInfo& alliance = params.otherCorpsInfo;
    // All three must hold. A player of zone 12 without an alliance gets the join look for an
    // alliance of zone 12, but for one of zone 15 the look for seeing only.
    const bool canJoin = HasAlliance() && !IsHasCorps() && alliance.zoneId == gPlayerData.zoneId;
    Skin("", canJoin ? "join_specifics" : "see_specifics");
    // Set both ways, because an earlier opening without an alliance may have hidden the profile.
    profile_.Show("", HasAlliance());
    if (!HasAlliance()) return;
    profile_.Show("setting_btn", false);
    DrawJoinButton(At("join_btn"), alliance);
    DrawTranslateButton(profile_.At("translate_anim"), translation_.has_value());
    profile_.Text("notice_label", BreakMarksByLine(translation_.value_or(alliance.notice)));
    DrawCorpsProfile(profile_, alliance, PowerFormat::Plain);
  }

  void ShowMembers() {
    if (!HasAlliance()) return;
    RequestOtherCorpsMembers(params.otherCorpsInfo.id, WhileOpen([this](const std::vector<AllianceMember>& members) {
                               // The member window gets its own copy of the alliance and the list,
                               // and so does not depend on this one.
                               OpenWindow(CorpsMemberParams{.alliance = params.otherCorpsInfo, .memberList = members});
                             }));
  }

  void Translate() {
    if (!HasAlliance()) return;
    const auto show = WhileOpen([this](const PlayerText& text) {
      translation_ = text;
      Redraw();
    });
    TranslateCorpsProfileNotice(profile_.At("translate_anim"), params.otherCorpsInfo.id, show);
  }

  const View profile_ = At("profile");
  std::optional<PlayerText> translation_;  // of the notice
};

}  // namespace

REGISTER_WINDOW(CorpsInfo, WindowCorpsInfo);

}  // namespace game
