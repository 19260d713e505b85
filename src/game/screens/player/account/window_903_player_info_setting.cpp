/*
 * Holds the player's settings: four switches, links to other windows and, on a desktop, the screen
 * resolution. The constructor decides by publisher, build and system which parts are shown. Toggle
 * and ChooseResolution write to Settings first and then redraw, since UpdateUI reads the switches
 * back from there. A changed resolution is remembered until the window is left, and GoBack then
 * offers to quit.
 */
#include <array>
#include <utility>
#include "core/settings.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_library.h"
#include "host/platform.h"
#include "host/sound.h"
#include "records/player/data_account.h"
#include "records/worldmap/slg_warning.h"
#include "screens/player/account/tick.h"
#include "ui/buttons.h"
#include "ui/lists/list.h"
#include "ui/web_page.h"
#include "ui/window.h"

namespace game {
namespace {

namespace ClientVersion = host::ClientVersion;

/// A switch of the settings. Each player has his own, and all are on at first.
struct Switch {
  const char* label;
  // The key of the stored value, joined with the player by PlayerKey. Changing it would put the
  // switch back to on for players who had turned it off.
  const char* setting;
  void (*apply)(bool isOn);  // null for one that is read where it counts

  bool IsOn() const { return Settings::getBool(PlayerKey(setting), true); }
};

// The position, counted from 1, is also the number of the node and the button, so a new order
// moves the switches on the screen.
constexpr std::array<Switch, 4> switches{
    {{"loc_control_music", "music", host::SoundManager::OpenSound},
     {"loc_control_sound", "voice", host::SoundManager::OpenEffect},
     {"loc_control_troops_hpbar", "soldierBlood", nullptr},
     {"loc_slg_warning_switch", "isWarning", [](bool) { OpenWarningTipsView(); }}}};

struct Resolution {
  int64_t width, height;
};

// Settings store a position in this list, so inserting or reordering entries would give a stored
// number another size. Add new ones at the end.
constexpr Resolution resolutions[] = {{1600, 900}, {1920, 1080}, {1280, 720}, {2560, 1440}, {1680, 1050},
                                      {1536, 960}, {1536, 864},  {1440, 900}, {1366, 768},  {1280, 1024},
                                      {1360, 768}, {1280, 800},  {1024, 768}};
constexpr int64_t resolutionCount = std::ssize(resolutions);
constexpr std::string_view resolutionSetting = "user_resolution_idx";  // from 1

bool IsDesktop() {
  const std::string system = host::platform::operatingSystem();
  return system == "mac" || system == "win32";
}

bool IsDevelopmentBuild() { return ClientVersion::getPublishVersion() == 0; }

/// The host reads the resolution only at its start.
void OfferToQuit() {
  OpenWindow(ConfirmDialogParams{.content = tr("loc_resolution_ratio_setting_change_confirm"),
                                 .onOK = host::platform::exit,
                                 .buttons = {tr("loc_hotfix_button_kill_app")}});
}

class WindowPlayerInfoSetting final : public WindowBase {
 public:
  WindowPlayerInfoSetting() : WindowBase("popup_903.ani") {
    SetCloseableMask(true);
    Title("loc_settings");
    ClosesOn("guanbi");
    OnButton("duigou", {std::ssize(switches), "switch_anim"}, [this](const Button& tick) { Toggle(tick.id); });
    SetUpLinks();
    Show("resolution", IsDesktop());
    if (IsDesktop()) SetUpResolution();
  }

  // The window is left first and the dialog opened after it. The exchange clears the mark, so one
  // change leads to one question.
  void GoBack() override {
    WindowBase::GoBack();
    if (std::exchange(isResolutionChanged_, false)) OfferToQuit();
  }

 private:
  void SetUpLinks() {
    // Sets up one link: whether it is shown, its text and the button, which OnButtonShownBy ties
    // to the same node.
    const auto link = [this](const char* path, const char* type, std::string_view text, bool isShown, Action open) {
      Show(path, isShown);
      At(path).Text("btn_label", text);
      OnButtonShownBy(*this, path, type, std::move(open));
    };
    const bool isMorvak = ClientVersion::getPublisherName() == "morvak";
    // The debugging links appear in a development build, or in another build once test_mode_switch
    // is set.
    const bool hasTools = IsDevelopmentBuild() || Settings::getBool("test_mode_switch");
    link("language_btn", "yuyan", tr("loc_change_language"), IsDevelopmentBuild() || ClientVersion::getIsOverSeas(),
         [] { OpenWindow(WindowId::ChangeLanguage); });
    // The window opens only after the switches have arrived, because it takes a switch it does not
    // find for one that is on.
    link("push_btn", "tuisong", tr("loc_push_title"), !isMorvak,
         [] { RequestPushSwitches([] { OpenWindow(WindowId::PushSetting); }); });
    link("history_btn", "huifang", "战斗记录", hasTools, [] { OpenWindow(WindowId::DebugBattleHistory); });
    link("replay_btn", "id", "输入战斗ID", hasTools, [] { OpenWindow(WindowId::BattleReplayID); });

    Show("agreement1", false);
    Show("agreement2", isMorvak);
    Text("agreement2/name_label", tr("loc_set_privacy_policy"));
    OnButton("agreement", {2, "agreement"},
             [](const Button& entry) { OpenServicePage(entry.id == 1 ? ServicePage::Terms : ServicePage::Privacy); });
  }

  void SetUpResolution() {
    Text("resolution/name_label", tr("loc_resolution_ratio_setting"));
    // Wraps at the start: from 1 the step to the left goes to 13, the last entry.
    OnButtonShownBy(*this, "resolution", "resolution_left",
                    [this] { ChooseResolution(resolution_ > 1 ? resolution_ - 1 : resolutionCount); });
    // Wraps at the end: 13 % 13 + 1 gives 1, while 5 % 13 + 1 gives 6.
    OnButtonShownBy(*this, "resolution", "resolution_right",
                    [this] { ChooseResolution(resolution_ % resolutionCount + 1); });
    // A valid stored number is taken over directly. Going through ChooseResolution would mark it
    // as changed and bring up the question on leaving.
    resolution_ = Settings::getInteger(resolutionSetting, 1);
    // A number outside the list would read past its end in UpdateUI, so it is replaced by 1 and
    // stored.
    if (resolution_ < 1 || resolution_ > resolutionCount) ChooseResolution(1);
  }

  // Takes a number from 1 to resolutionCount and does not check it. The position is kept for this
  // window, beside the width and height themselves, and the three must be written together to stay
  // in step.
  void ChooseResolution(int64_t number) {
    resolution_ = number;
    isResolutionChanged_ = true;
    Settings::setInteger(resolutionSetting, number);
    Settings::setInteger("game_resolution_w", resolutions[number - 1].width);
    Settings::setInteger("game_resolution_h", resolutions[number - 1].height);
    Redraw();
  }

  void Toggle(int64_t number) {
    // Button numbers start at 1 and the array at 0; at() throws for a number outside it.
    const Switch& toggled = switches.at(number - 1);
    const bool isOn = !toggled.IsOn();
    // Stored before the redraw and before apply, so that both the tick and whatever apply sets off
    // find the new value.
    Settings::setBool(PlayerKey(toggled.setting), isOn);
    Redraw();
    if (toggled.apply) toggled.apply(isOn);
  }

  void UpdateUI() override {
    int64_t number = 0;
    for (const Switch& each : switches) {
      const View node = At("switch_anim", ++number);
      node.Text("name_label", tr(each.label));
      DrawTick(node.At("tick_anim"), each.IsOn());
    }
    Text("client_version_label", host::DataLibrary::getClientString());
    Text("server_version_label", fmt::format("Server Version: {}", Settings::getInteger("serverVersion")));
    // The resolution was set up only on a desktop, so the rest is skipped elsewhere.
    if (!IsDesktop()) return;
    const auto [width, height] = resolutions[resolution_ - 1];
    Text("resolution/size_label", tr("loc_resolution_ratio_setting_para", width, height));
  }

  // Counted from 1 like the stored number, hence the - 1 wherever it indexes the list.
  int64_t resolution_ = 1;
  bool isResolutionChanged_ = false;  // until the player was told that it takes a new start
};

}  // namespace
REGISTER_WINDOW(PlayerInfoSetting, WindowPlayerInfoSetting);

}  // namespace game
