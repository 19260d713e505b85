/*
 * Builds a menu of account actions whose visible entries depend on the publisher, the channel and
 * the platform. GetAccountEntries makes one table with a name, an icon, a visibility and an action
 * for each entry, and the window reads both its drawing and its taps from it. The position in the
 * table is therefore what ties a slot of the layout to its action. The table is built once with
 * the window and does not change afterwards.
 */
#include "core/settings.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_library.h"
#include "host/platform.h"
#include "records/player/data_player.h"
#include "records/player/data_role.h"
#include "ui/controls/close_ranks.h"
#include "ui/tip.h"
#include "ui/web_page.h"
#include "ui/window.h"

namespace game {
namespace {

namespace DataLibrary = host::DataLibrary;

struct AccountEntry {
  const char* name;
  int64_t icon;
  bool isShown;
  Action act;
};

// One publisher has a community page for this; for the others a dialog with a single button shows
// the contact text.
void ContactService() {
  if (host::ClientVersion::getPublisherName() == "morvak") {
    OpenWebPageOfSetting("communityInviteUrl");
    return;
  }
  OpenWindow(ConfirmDialogParams{.content = tr("loc_service_contact_content"),
                                 .title = tr("loc_service_contact_title"),
                                 .buttons = {tr("loc_confirm")}});
}

void TellThatAccountIsBound() {
  const Tip tip("popup_bind_successful_activity_ui.ani");
  tip.Title("loc_account_bind_succ_title");
  tip.Text("bind_label1", tr("loc_account_bind_succ_content"));
  tip.Text("bind_label2", tr("loc_account_bind_succ_tips"));
  tip.OnButton("guanbi", [] { CloseWindow(WindowId::FloatingLayer); });
  tip.ShowCentred({.levels = 1});
}

// On ios the answer depends only on whether the build is for overseas; elsewhere the host library
// is asked.
bool HasUserCenter() {
  return host::platform::operatingSystem() == "ios" ? !host::ClientVersion::getIsOverSeas()
                                                    : DataLibrary::GameIsShowUserCenter();
}

/// In the order of the layout's slots.
std::vector<AccountEntry> GetAccountEntries() {
  // Hidden entries stay in the table with isShown false, because leaving one out would shift the
  // slot of each entry after it. The icon number is independent of the order: the first entry uses
  // icon 4.
  const std::string publisher = host::ClientVersion::getPublisherName();
  const std::string channel = Settings::getString("userChannelKey");
  return {
      {"loc_account_quit", 4, publisher == "dulm", DataLibrary::GameLogout},
      {"loc_account_delete", 3, publisher == "dulm" || publisher == "dulm_overseas",
       [] { OpenWindow(WindowId::Logout); }},
      {"loc_button_exit_game_new", 5, true, DataLibrary::GameExit},
      {"loc_role_manage", 6, true, [] { RequestPlayerRoleList([] { OpenWindow(WindowId::RoleManage); }); }},
      {"loc_account_switch", 1, channel != "oppo", DataLibrary::GameSwitchAccount},
      {"loc_user_center", 2, HasUserCenter(), DataLibrary::GameShowUserCenter},
      {"loc_service_contact_title", 7, channel == "vivo" || channel == "oppo" || publisher == "morvak", ContactService},
      {"loc_activity_bind", 8, false,  // no build offers it here
       [] { gPlayerData.bindAccount ? TellThatAccountIsBound() : DataLibrary::GameBindAccount(); }},
  };
}

/// What can be done with the account, as far as the publisher and the store allow it.
class WindowAccount final : public WindowBase {
 public:
  WindowAccount() : WindowBase("popup_999.ani") {
    SetCloseableMask(true);
    Title("loc_account_title");
    ClosesOn("guanbi");
    // Button ids count from 1 and the table from 0, so a tap on slot 3 runs entries_[2], which
    // leaves the game.
    OnButton("xinxi", {std::ssize(entries_), "entry_anim"},
             [this](const Button& entry) { entries_[entry.id - 1].act(); });

    std::vector<bool> isShown;
    for (const AccountEntry& entry : entries_) {
      isShown.push_back(entry.isShown);
      // The size is taken after the push, so it is already the number of the slot, starting at 1.
      const View slot = At("entry_anim", std::ssize(isShown));
      slot.Skin("icon", fmt::format("label{}", entry.icon));
      slot.Text("name_label", tr(entry.name));
    }
    CloseRanks(*this, "entry_anim", isShown);
  }

 private:
  // Members are initialised before the constructor's body runs, so the table is ready when the
  // body counts and draws it.
  const std::vector<AccountEntry> entries_ = GetAccountEntries();
};

}  // namespace
REGISTER_WINDOW(Account, WindowAccount);

}  // namespace game
