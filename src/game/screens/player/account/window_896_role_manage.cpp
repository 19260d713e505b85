/*
 * Shows the account's roles in a grid and switches to the one that is pressed. A cell without a
 * role stands for creating one and leads to the server list. UpdateUI builds the cells from
 * gRoleData, and DrawRole tells the two kinds apart by whether the optional is filled.
 */
#include "core/own_player.h"
#include "core/text/localization.h"
#include "records/player/data_role.h"
#include "shared/players/player_icons.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

/// A role or, without one, the cell that creates another.
using RoleCell = std::optional<PlayerSummary>;

void DrawNewRole(const Row& cell) {
  cell.Text("create_label", tr("loc_create_role"));
  // At the limit of roles the press gives a warning and the server list stays closed.
  cell.OnButton("juese", [] { HasMostRoles() ? Warn("loc_role_max_tips") : OpenWindow(WindowId::ServerList); });
}

void DrawRole(const RoleCell& role, const Row& cell) {
  cell.Skin("", role ? "exist" : "found");
  if (!role) return DrawNewRole(cell);
  const bool isInUse = IsOwnPlayer(role->playerId);
  cell.Text("name_label", role->name);
  cell.Text("server_label", tr("loc_player_server") + std::to_string(role->serverId));
  cell.Text("power_label", tr("loc_player_ce", role->power));
  cell.Text("lv_label", fmt::format("Lv:{}", role->level));
  cell.Show("current_mark", isInUse);
  UpdatePlayerHeadAndFrame(cell.At("head_anim"), *role);
  // Pressing the role in use only warns, as there is nothing to switch to.
  cell.OnButton("juese", [isInUse, id = role->playerId] { isInUse ? Warn("loc_use_now_tips") : SwitchToRole(id); });
}

/// The account's roles, as they were fetched before it opened.
class WindowRoleManage final : public WindowBase {
 public:
  WindowRoleManage() : WindowBase("popup_896.ani") {
    SetCloseableMask(true);
    Title("loc_role_manage");
    Text("tips_label", tr("loc_create_role_tips"));
    Show("switch_btn", false);
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    std::vector<RoleCell> cells(gRoleData.roleList.begin(), gRoleData.roleList.end());
    // Growing by one adds an empty cell, the one for a new role. With 3 roles and a limit of 5 the
    // size is held to 4; with a limit of 3 it stays at 3 and no such cell appears.
    cells.resize(std::clamp<int64_t>(gRoleData.maxRoles, 0, std::ssize(cells) + 1));
    grid_.Show(std::move(cells));
  }

  List<RoleCell> grid_{*this, "slider", {.row = "popup_896_row.ani", .cells = 2, .cell = "role_anim"}, DrawRole};
};

}  // namespace
REGISTER_WINDOW(RoleManage, WindowRoleManage);

}  // namespace game
