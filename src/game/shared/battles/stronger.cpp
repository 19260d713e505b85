#include "shared/battles/stronger.h"
#include "core/config_data_model.h"
#include "core/jump_func.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/window_970_switch_scene_cloud.h"
#include "records/battle/data_battle_finish.h"
#include "tables/ct_jump.h"
#include "tables/ct_stronger.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout stripLayout{
    .row = "icon_stronger_battle_settle_accounts_btn.ani", .rowHeight = 75, .isSideways = true};

/// A link that needs no scene would open its window over the battle: it goes on in the city.
void FollowLink(int64_t jumpId) {
  constexpr int64_t anyScene = -1;
  if (GetJumpCfg(jumpId)->scene_id != anyScene) return JumpToManager(jumpId);
  gJumpData.jumpId = jumpId;
  ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
}

void LeaveFor(int64_t jumpId) {
  if (!CheckJumpIsOpen(jumpId)) return;  // before the clouds, as only a new scene clears them
  OpenWindow(SwitchSceneCloudParams{.callBack = [jumpId] { LeaveBattle([jumpId] { FollowLink(jumpId); }); }});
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
