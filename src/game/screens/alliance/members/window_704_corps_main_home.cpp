/*
 * Draws the home page of the player's own alliance: profile, notice, entries with their badges,
 * and the buttons that lead on from here. Several buttons send a request first and open their
 * window from the reply. Alliance data is read from gCorpsData at each draw, so the page itself
 * keeps just the translation of the notice, which is set and dropped through ShowNotice.
 */
#include "core/text/player_lines.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/data_corps_manage.h"
#include "records/alliance/data_corps_tech.h"
#include "records/social/translation.h"
#include "records/worldmap/data_slg.h"
#include "screens/alliance/members/corps_profile.h"
#include "screens/alliance/members/window_701_corps_create.h"
#include "screens/alliance/members/window_704_corps_main.h"
#include "screens/alliance/members/window_706_corps_list.h"
#include "screens/alliance/members/window_711_corps_confirm.h"
#include "screens/worldmap/slg_openers.h"
#include "shared/icons/translate_button.h"
#include "ui/buttons.h"
#include "ui/controls/tabs.h"
#include "ui/lists/scroll_page.h"

namespace game {
namespace {

// One right decides the name of the exit entry, what that entry does, and whether the settings
// button shows and works. It is asked anew at each use, so a changed right counts from the next
// draw or tap.
bool CanDismiss() { return GetAuthorityByType(CORPS_AUTHORITY_TYPE::dismiss); }

void OpenCorpsWar() {
  // The switch comes before membership: with the war turned off, a player without an alliance is
  // also told that it is coming soon.
  if (!IsCorpsWarEnabled()) return Inform("loc_coming_soon");
  if (!IsHasCorps()) return Warn("loc_corps_war_open_tips");
  OpenCorpsBattleMainWindow();
}

void DismissOrQuit() {
  if (!CanDismiss()) {
    return OpenWindow(CorpsConfirmParams{.confirmType = CORPS_CONFIRM_TYPE::quitCorps,
                                         .titleText = tr("loc_guild_leave_title"),
                                         .confirmText = tr("loc_guild_leave_content"),
                                         .callback = [] { RequestQuitCorps(); }});
  }
  // Whoever may dismiss cannot quit from here, and can dismiss only when nobody else is left: at
  // curNum 2 the warning appears, at 1 the question.
  if (gCorpsData.corpsInfo.curNum > 1) return Warn("loc_guild_cant_dismiss_tips");
  OpenWindow(CorpsConfirmParams{.confirmType = CORPS_CONFIRM_TYPE::dismissCorps,
                                .titleText = tr("loc_guild_dismiss"),
                                .confirmText = tr("loc_guild_dismiss_content"),
                                .callback = [] { RequestDismissCorps(); }});
}

/// The alliance's profile and notice, and the ways to all that its members do together.
class CorpsHomePage final : public Screen {
 public:
  explicit CorpsHomePage(WindowBase& window) : Screen(window) {
    Skin("", "list_entrance");
    entries_.Text("tech_anim/name_label", tr("loc_guild_tech"));
    entries_.Text("donate_anim/name_label", tr("loc_guild_donate"));
    entries_.Text("rally_anim/name_label", tr("loc_guild_gather"));
    entries_.Text("help_anim/name_label", tr("loc_guild_help"));
    entries_.Text("gift_anim/name_label", tr("loc_guild_gift"));
    entries_.Text("list_anim/name_label", tr("loc_guild_list"));

    OnButton("keji", [this] { RequestCorpsTech(ThenOpen(WindowId::CorpsTech)); });
    OnButton("juanxian", [this] { RequestCorpsDonateInfo(ThenOpen(WindowId::CorpsDonate)); });
    OnButton("jijie", [] { OpenMilitaryView(); });
    OnButton("bangzhu", [this] { RequestCorpsHelp(ThenOpen(WindowId::CorpsHelp)); });
    OnButton("liwu", [this] { RequestCorpsGiftData(ThenOpen(WindowId::CorpsGift)); });
    // The list window takes its alliances as params, so it cannot go through ThenOpen, which opens
    // a window by its id alone.
    OnButton("liebiao", [this] {
      RequestCorpsList(WhileOpen([](const std::vector<AllianceInfo>& others) { OpenWindow(CorpsListParams{others}); }));
    });
    OnButton("juntuanzhan", [] { OpenCorpsWar(); });
    OnButton("tuichu", [] { DismissOrQuit(); });
    OnButtonShownBy(*this, "profile/setting_btn", "shezhi", [] {
      // Asked again at the tap, since the right may have changed after the button was drawn.
      if (CanDismiss()) OpenWindow(CorpsCreateParams{.isCreate = false});
    });
    OnButtonShownBy(*this, "profile/translate_anim", "fanyi", [this] { Translate(); });

    for (const EVENT_TYPE event : corpsDotEvents) OnEvent(event, [this] { DrawDots(); });
    // A changed alliance may have a changed notice, so the translation of the old text is dropped
    // here and on the info update below. The alliance's own words show until the player asks for a
    // translation again.
    OnEvent(EVENT_TYPE::e_event_type_corps_modify_info_success, [this] { ShowNotice(std::nullopt); });
    OnEvent(EVENT_TYPE::e_event_type_corps_info_update, [this] { ShowNotice(std::nullopt); });
  }

 private:
  // Gives a request the step to take on its reply, so that the window is opened after its data has
  // been asked for and answered, not at the tap.
  Action ThenOpen(WindowId window) {
    return WhileOpen([window] { OpenWindow(window); });
  }

  void UpdateUI() override {
    constexpr double spaceBelowNotice = 4;
    const AllianceInfo& alliance = gCorpsData.corpsInfo;
    entries_.Text("exit_anim/name_label", tr(CanDismiss() ? "loc_guild_dismiss" : "loc_guild_quit"));
    profile_.Show("setting_btn", CanDismiss());
    // The notice goes into the slider below, where a long one can scroll, so the plain label is
    // hidden.
    profile_.Show("notice_label", false);
    DrawTranslateButton(profile_.At("translate_anim"), translation_.has_value());
    // The text is laid out anew at each draw, which is how a translation replaces the original and
    // the other way round.
    ScrollPage notice(profile_.At("notice_slider"));
    notice.AddText("popup_see_list_entrance_corps_notice_word.ani", "desc_label",
                   BreakMarksByLine(translation_.value_or(alliance.notice)));
    notice.AddSpace(spaceBelowNotice);
    DrawCorpsProfile(profile_, alliance, PowerFormat::Thousands);
    DrawDots();
  }

  // Kept apart from UpdateUI so that the dot events renew the badges alone and need not lay out
  // the notice again.
  void DrawDots() const {
    for (const char* entry : {"tech_anim", "list_anim", "exit_anim"}) DrawBadge(entries_.At(entry), 0);
    DrawBadge(entries_.At("donate_anim"), GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::donate));
    DrawBadge(entries_.At("rally_anim"), GetMilitaryRedNum());
    DrawBadge(entries_.At("help_anim"), GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::help));
    DrawBadge(entries_.At("gift_anim"), GetCorpsGiftRedPointNum());
  }

  void Translate() {
    TranslateCorpsProfileNotice(profile_.At("translate_anim"), gCorpsData.corpsId,
                                WhileOpen([this](const PlayerText& text) { ShowNotice(text); }));
  }

  // Takes a translation to show, or nullopt to return to the alliance's own text. It is stored
  // rather than drawn directly, so that a redraw for some other reason keeps it.
  void ShowNotice(std::optional<PlayerText> translation) {
    translation_ = std::move(translation);
    Redraw();
  }

  // Members are initialised before the constructor's body runs, and the body already writes
  // through entries_.
  const View profile_ = At("profile"), entries_ = At("entries");
  std::optional<PlayerText> translation_;  // of the notice
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsHomePage(WindowBase& window) { return std::make_shared<CorpsHomePage>(window); }

}  // namespace game
