#include "shared/battles/stronger.h"
#include "core/config_data_model.h"
#include "core/jump_func.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/window_970_switch_scene_cloud.h"
#include "tables/ct_jump.h"
#include "tables/ct_stronger.h"
#include "ui/window.h"

namespace game {
namespace {

using host::SCENE_TYPE;

constexpr ListLayout stripLayout{
    .row = "icon_stronger_battle_settle_accounts_btn.ani", .rowHeight = 75, .isSideways = true};

/// Not so for the shared map, which the server may refuse, or for a window that opens where the player is.
bool SurelyChangesScene(const ct_jump& link) {
  const auto scene = static_cast<SCENE_TYPE>(link.scene_id);
  return (scene == SCENE_TYPE::SCENE_MAIN_CITY || scene == SCENE_TYPE::SCENE_WORLD_MAP) && !IsInScene(scene);
}

void LeaveFor(int64_t jumpId) {
  if (!CheckJumpIsOpen(jumpId)) return;
  const auto leave = [jumpId] {
    QueuePlayerDataFetch();
    JumpToManager(jumpId);
  };
  // Only a new scene clears the clouds.
  SurelyChangesScene(*GetJumpCfg(jumpId)) ? OpenWindow(SwitchSceneCloudParams{.callBack = leave}) : leave();
}

class StrongerStrip final : public Screen {
 public:
  StrongerStrip(WindowBase& window, std::string_view path) : Screen(window, path) {}

 private:
  void UpdateUI() override { ways_.Show(GetStrongerGoto()); }

  void DrawWay(const ct_stronger* way, const Row& row) {
    row.Picture("icon_anim/icon", way->icon);
    row.Text("icon_anim/icon_name", tr(way->name));
    row.OnButton("icon", [jumpId = way->jumpid] { LeaveFor(jumpId); });
  }

  List<const ct_stronger*> ways_{*this, "", stripLayout, &StrongerStrip::DrawWay};
};

}  // namespace

std::shared_ptr<Screen> StrongJump(WindowBase& window, std::string_view path) {
  return std::make_shared<StrongerStrip>(window, path);
}

}  // namespace game
