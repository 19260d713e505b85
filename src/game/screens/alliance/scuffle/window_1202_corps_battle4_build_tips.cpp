/*
 * Shows a point of the scuffle, its holder and the orders that can be given there, beside the spot
 * that was tapped. The constructor wires the buttons of all four kinds, since the point is known
 * only once the window has its params. UpdateUI then works out the kind and state of the point and
 * plays the animation named after both. An order is a plain function that takes the point's id,
 * and CloseAndGive closes the board before it calls one.
 */
#include "screens/alliance/scuffle/window_1202_corps_battle4_build_tips.h"
#include <span>
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/point_position.h"
#include "screens/alliance/scuffle/scuffle_point.h"
#include "screens/alliance/scuffle/window_1206_corps_battle4_flag.h"
#include "shared/players/player_icons.h"
#include "ui/board.h"
#include "ui/window.h"

namespace game {
namespace {

using enum ScufflePointType;

/// At the other kinds of points only the computer defends.
bool HousesPlayer(ScufflePointType kind) { return kind == Camp || kind == Headquarters; }

void AttackOccupier(int64_t pointId) {
  // Looks the holder up at the tap, as he may have changed since the board was drawn. A point that
  // nobody holds is attacked with the player id 0.
  const ScuffleOccupier* occupier = FindScuffleOccupier(pointId);
  AttackScufflePoint(pointId, occupier ? occupier->player->playerId : 0);
}
void AttackComputer(int64_t pointId) { AttackScufflePoint(pointId); }

// `give` is a plain function pointer, so an order can capture nothing and gets all it needs from
// the point's id.
struct Order {
  const char* label;
  void (*give)(int64_t pointId);
};
// By the ids of their buttons
constexpr Order campOrders[] = {
    {"占领", RequestOccupyPoint}, {"侦察", RequestInspectCorps4Battle}, {"攻击", AttackOccupier}};
// These points have no order to occupy them, so button 1 inspects and button 2 attacks, where at a
// camp those are buttons 2 and 3.
constexpr Order worksOrders[] = {{"侦察", RequestInspectCorps4Battle}, {"攻击", AttackComputer}};

/// A board beside the point. A touch anywhere closes it. Its animation says which buttons it has.
class WindowCorpsBattle4BuildTips final : public Window<CorpsBattle4BuildTipsParams> {
 public:
  WindowCorpsBattle4BuildTips() : Window("tips_build_symbol_corps_scuffle.ani") {
    SetZOrderLayer(2);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("people_label", "驻守人员");
    for (const ScufflePointType kind : {Camp, Resource, Factory, Headquarters}) SetUpOrders(kind);
    // The lambda captures nothing and so converts to the function pointer that CloseAndGive takes.
    OnButton("biaoji", [this] { CloseAndGive([](int64_t pointId) { OpenWindow(CorpsBattle4FlagParams{pointId}); }); });
    ClosesOn(EVENT_TYPE::e_event_type_close_floating_window);
  }

 private:
  void SetUpOrders(ScufflePointType kind) {
    // Both arrays last as long as the program, so the button's handler can keep the span by value.
    const auto orders = HousesPlayer(kind) ? std::span<const Order>(campOrders) : std::span<const Order>(worksOrders);
    const std::string node = fmt::format("{}_btn_anim", GetScuffleKindName(kind));
    // Ids of buttons begin at 1 and the orders at 0. For the headquarters this labels nodes 1 to 3
    // of "hq_btn_anim".
    for (int64_t id = 1; id <= std::ssize(orders); ++id) At(node, id).Text("btn_label", orders[id - 1].label);
    OnButton(GetScuffleKindName(kind), {.count = std::ssize(orders), .node = node},
             [this, orders](const Button& button) { CloseAndGive(orders[button.id - 1].give); });
  }

  void CloseAndGive(void (*give)(int64_t pointId)) {
    // The id is copied before the window goes back, as `params` belongs to the window. The order
    // comes last, so that a window it opens is not the one that GoBack closes.
    const int64_t pointId = params.pointId;
    GoBack();
    give(pointId);
  }

  /// The board opens towards the middle of the screen.
  void OnOpen() override {
    const Offset at = params.position;
    const Size screen = GetScreenSize();
    MoveToScreenPoint(*this, at);
    // The anchor is the corner of the board that lies on the point. On a screen 1136 wide, a point
    // at x = 900 is past the middle at 568 and gets 1.0, so the board extends to the left; a point
    // exactly in the middle gets 0.0.
    Anchor("board_node", {.x = at.x > screen.width / 2 ? 1.0 : 0.0, .y = at.y > screen.height / 2 ? 1.0 : 0.0});
  }

  void UpdateUI() override {
    // The point must be in the table, since nothing here provides for an unknown id.
    const ct_activity_corps_scrum_map& cfg = Table<ct_activity_corps_scrum_map>().at(params.pointId);
    const ScufflePointType kind = GetScuffleKind(cfg);
    Skin("stronghold_icon", "red");
    Skin("stronghold_icon/build", GetScuffleKindName(kind));
    Text("build_name", tr(cfg.point_name));
    const auto [x, y] = SplitPosition(cfg.show_pos);
    Text("coordinate_label", tr("loc_slg_map_coordinate", x, y));
    Text("integral_label", cfg.score_output);
    Text("fighting_label", HousesPlayer(kind) ? "" : "111111");

    const AllianceSummary* alliance = GetCorpsBattle4PointAlliance(cfg.id);
    const View allianceName = At("corps_name");
    UpdateAllianceIconAndName(At("badge_corps"), alliance, &allianceName);

    constexpr int64_t isFree = 1, isOwn = 2, isForeign = 3;
    // At a resource or factory no holder is looked up, so these show as free whatever alliance
    // they belong to; the alliance's name and badge are drawn above regardless.
    const ScuffleOccupier* occupier = HousesPlayer(kind) ? FindScuffleOccupier(cfg.id) : nullptr;
    const int64_t state = !occupier ? isFree : occupier->alliId == gCorpsData.corpsId ? isOwn : isForeign;
    // The kind and the state make up the name: a camp held by the player's own alliance plays
    // "camp2", a foreign headquarters "hq3", and a factory "factory1".
    Play("", fmt::format("{}{}", GetScuffleKindName(kind), state));
    if (occupier) DrawOccupier(*occupier->player, alliance);
  }

  void DrawOccupier(const PlayerSummary& player, const AllianceSummary* alliance) const {
    UpdatePlayerHeadAndFrame(At("player_head_anim"), player, "world_chat");
    UpdateAllianceIconAndName(At("player_head_anim/badge_anim"), alliance);
    Text("player_head_anim/lv_label", tr("loc_hero_level", player.level));
    Text("player_name", player.name);
    Text("player_fighting", player.power);
  }
};

}  // namespace
REGISTER_WINDOW(CorpsBattle4BuildTips, WindowCorpsBattle4BuildTips);

}  // namespace game
