/*
 * Lets the player type or draw a new name and sends it off, free the first time and for diamonds
 * afterwards. Rename checks the text, hands it to the host with SetLogName and then picks one of
 * the ways on: the request itself, the box that asks first, or the offer to buy diamonds. The
 * request is called without the name, so SetLogName has to come before it on each path. The window
 * closes when the host reports the end of the change.
 */
#include <random>
#include <utility>
#include "core/config_data_model.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/game_script_handler.h"
#include "host/globle_func.h"
#include "records/player/data_player.h"
#include "tables/ct_player_name.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

namespace DataPlayer = host::DataPlayer;
using host::GameNetRequest::requestForChangeName;  // the host sends it, and takes the diamonds

// This limits both the typing and the check. The check is still needed, as a drawn name does not
// come from the keyboard.
constexpr int64_t longestName = 14;

int64_t GetRenamePrice() {
  return host::DataLibrary::getBattleConfigDataIntValue(
      host::ENUM_BATTLE_CONFIG_KEY::BATTLE_CONFIG_RENAME_COST_DIAMOND);
}

/// Tells the player why not.
bool CheckNewName(const std::string& name) {
  using namespace host::WordFilter;
  const auto refuse = [](const char* key, bool flag = true) {
    host::GlobleFunc::ShowWarningMessageOnMessageLayer(tr(key), flag);
    return false;
  };
  // The first test that fails ends the check, so the player sees one message at a time. The field
  // opens with the present name, so confirming it untouched ends here.
  if (name == DataPlayer::GetPlayerName()) return refuse("loc_playername_error_same");
  if (name.empty()) return refuse("loc_playername_error_empty");
  // A name of 14 characters passes, one of 15 is refused.
  if (GetStringCharCount(name) > longestName) return refuse("loc_playername_too_long");
  if (IsHaveUnaviliableWord(name) || IsHaveEmoji(name)) return refuse("loc_illegal_words");
  if (IsHaveInvalidWord(name)) return refuse("loc_playername_error_illegal", false);
  return true;
}

/// The first change of the name is free. In the tutorial the player cannot leave without one.
class WindowPlayerInfoChangeName final : public WindowBase {
 public:
  WindowPlayerInfoChangeName() : WindowBase("confirm_window_revise_name.ani") {
    SetCloseableMask(true);
    Title("loc_control_changename_title");
    ClosesOn("guanbi");
    OnButton("xiugai", [this] { FillInRandomName(); });
    OnButton("queren", [this] { Rename(); });
    OnEvent(host::EVENT_TYPE::e_event_change_name_end, [this] { CloseAfter({}); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
  }

 private:
  // During the tutorial the call is swallowed, so the window stays open until a name has been
  // accepted.
  void GoBack() override {
    if (!DataPlayer::IsInGuideStatus()) WindowBase::GoBack();
  }

  void OnOpen() override {
    name_.SetText(DataPlayer::GetPlayerName());
    // This replaces the present name set just above, so a new player starts from a suggestion.
    if (DataPlayer::IsInGuideStatus()) FillInRandomName();
  }

  void UpdateUI() override {
    Skin("", DataPlayer::IsHasRename() ? "diamond" : "free");
    const int64_t price = GetRenamePrice();
    // The doubled braces are fmt escapes. A price of 100 becomes
    // "{T=rich/btn_consume_12_diamond.png }{C=#ffffff}100", or the same with ff0000 when the
    // diamonds do not suffice.
    const std::string priceText = fmt::format("{{T=rich/btn_consume_12_diamond.png }}{{C=#{}}}{}",
                                              DataPlayer::IsEnoughtDiamond(price) ? "ffffff" : "ff0000", price);
    Text("confirm_btn/btn_label", DataPlayer::IsHasRename() ? priceText : tr("loc_changename_first_free"));
  }

  /// A man's and a woman's in turn.
  void FillInRandomName() {
    constexpr int64_t separatorRow = 268;
    // The exchange returns the old flag and flips it, so the first name is a man's and the next a
    // woman's. With the language code "en" the columns are "male_en" and "surname_male_en", which
    // keeps both parts of the name in step.
    const std::string column = (std::exchange(isMaleName_, !isMaleName_) ? "male_" : "female_") + GetLanguageCode();
    const std::string givenName = PickFrom(column);
    name_.SetText(givenName + GetBattleCfgValue(separatorRow) + PickFrom("surname_" + column));
  }

  std::string PickFrom(const std::string& column) {
    const auto& names = Table<ct_player_name>();
    // An empty table would make the upper bound -1, below the lower one, which the distribution
    // does not allow. Both bounds are inclusive, hence the size minus one.
    if (names.empty()) return "";
    return names.text(*names.rowAt(std::uniform_int_distribution<int64_t>(0, std::ssize(names) - 1)(random_)), column);
  }

  void Rename() {
    const std::string name = name_.Text();
    if (!CheckNewName(name)) return;
    DataPlayer::SetLogName(name);
    // The free change goes through the confirmation box, except in the tutorial, where it is
    // requested at once.
    if (!DataPlayer::IsHasRename())
      return DataPlayer::IsInGuideStatus() ? requestForChangeName() : OpenWindow(WindowId::PlayerInfoConfirmBox);
    DataPlayer::IsEnoughtDiamond(GetRenamePrice()) ? requestForChangeName() : DataPlayer::askPlayerWhetherBuyDiamond();
  }

  TextInput name_{*this,
                  {.area = "name_label", .font = "name_label", .maxLength = longestName, .keyboard = Keyboard::Line}};
  // Seeded from the server's time when the window is built, so the suggestions differ between
  // openings.
  std::mt19937 random_{static_cast<uint32_t>(timeutils::ServerTime().count())};
  bool isMaleName_ = true;
};

/// Asks before the free change is spent.
class WindowPlayerInfoConfirmBox final : public WindowBase {
 public:
  // Rename has handed over the checked name before this box opens, so confirming needs nothing but
  // the request.
  WindowPlayerInfoConfirmBox() : WindowBase("confirm_window_common.ani") {
    SetCloseableMask(true);
    Skin("", "button2");
    Title("loc_control_changename_title");
    Text("replace_label", tr("loc_changename_first_free_confirm", GetRenamePrice()));
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    Text("confirm_btn/btn_label", tr("loc_confirm"));
    ClosesOn("guanbi");
    ClosesOn("quxiao");
    // The reply to an earlier tap may have spent the free change while he was asked.
    OnButton("confirm", [this] { DataPlayer::IsHasRename() ? GoBack() : CloseAfter(requestForChangeName); });
  }
};

}  // namespace
REGISTER_WINDOW(PlayerInfoChangeName, WindowPlayerInfoChangeName);
REGISTER_WINDOW(PlayerInfoConfirmBox, WindowPlayerInfoConfirmBox);

}  // namespace game
