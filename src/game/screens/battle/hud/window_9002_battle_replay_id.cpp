#include <charconv>
#include "records/battle/data_battle_report.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// 0, which does not travel, for a text that is no whole number.
int64_t ReadBattleId(std::string_view text) {
  int64_t id = 0;
  const char* end = text.data() + text.size();
  return std::from_chars(text.data(), end, id).ptr == end ? id : 0;
}

/// For testers: plays the replay of any battle by its id.
class WindowBattleReplayID final : public WindowBase {
 public:
  WindowBattleReplayID() : WindowBase("debug_confirm_window_enter_account.ani") {
    SetCloseableMask(true);
    TitleText("查看指定战斗回放");
    Text("disband_specifics_label", "请输入战斗ID：");
    Text("disband_label", "000000");
    Text("confirm_btn/btn_label", "查看回放");
    ClosesOn("guanbi");
    OnButton("confirm", [this] { RequestBattleReplayByID(ReadBattleId(id_.Text())); });
  }

 private:
  TextInput id_{*this, {.area = "input_bg", .font = "disband_label", .maxLength = 20}};
};

}  // namespace
REGISTER_WINDOW(BattleReplayID, WindowBattleReplayID);

}  // namespace game
