/*
 * Announces a new player level with one of two layouts that share the window: a plain one, or one
 * with a list when functions belong to that level. Both are prepared and started on opening, and
 * UpdateUI then shows the one that fits and fills it.
 */
#include "screens/player/progress/window_906_player_level_up.h"
#include "core/config_data_model.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "screens/player/progress/function_entry.h"
#include "tables/ct_function_unlock.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowPlayerLevelUp final : public Window<PlayerLevelUpParams> {
 public:
  // The two layouts are members and so exist before this body runs, which lets it set their
  // titles.
  WindowPlayerLevelUp() : Window("") {
    SetNeedMask(true);
    SetCloseableMask(true);
    for (const View& layout : {plain_, withFunctions_}) layout.Text("title_label", tr("loc_player_levelup"));
    withFunctions_.Text("close_label", tr("loc_commander_recruit_show_close"));
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_GRADE_UP);
    // Both start here because the choice between them is made only in UpdateUI.
    plain_.Play("", "chuxian");
    withFunctions_.Play("", "Push");
  }

  void UpdateUI() override {
    const std::vector<const ct_function_unlock*> functions = GetFuncUnlockCfgNum(params.newLevel);
    plain_.Show("", functions.empty());
    withFunctions_.Show("", !functions.empty());
    (functions.empty() ? plain_ : withFunctions_).Text("lv_label", params.newLevel);
    if (functions.empty()) return;

    // The entries count from 1, so the number is raised before use. After the loop it holds how
    // many there are: three functions fill "list/res1" to "list/res3" and play "res3".
    int64_t number = 0;
    for (const ct_function_unlock* function : functions) DrawEntry(withFunctions_.At("list/res", ++number), *function);
    withFunctions_.Play("list", fmt::format("res{}", number));
  }

  void DrawEntry(const View& entry, const ct_function_unlock& function) const {
    // At level 10 a function that needs 10 counts as open, while one that needs 12 shows the level
    // it waits for.
    const bool isOpen = function.unlock_para <= params.newLevel;
    DrawFunctionEntry(entry, function);
    entry.Skin("", isOpen ? "open" : "unlock");
    entry.Text("state_label",
               isOpen ? tr("loc_base_status_unlocked") : tr("loc_function_unlock_player_level", function.unlock_para));
  }

  const View plain_ = Add("", "popup_906.ani", 0, "plain");
  const View withFunctions_ = Add("", "popup_906_unlock.ani", 0, "unlock");
};

}  // namespace
REGISTER_WINDOW(PlayerLevelUp, WindowPlayerLevelUp);

}  // namespace game
