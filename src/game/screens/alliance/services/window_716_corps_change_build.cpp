/*
 * Lets the player give the alliance building another shape and pay for it with contribution. Every
 * fetch asks for the technologies first and the member list second, and only then is the list
 * filled, because the locks depend on the former and the affordable costs on the latter. A press
 * on a cell's button checks the cost again before the request goes out, and success leads to a
 * redraw.
 */
#include "core/scenes.h"
#include "core/tables.h"
#include "host/data_army.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/pb.h"
#include "host/scene_game.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_building.h"
#include "records/alliance/data_corps_tech.h"
#include "records/city/data_building.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_trans.h"
#include "ui/lists/list.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

constexpr ListLayout cellLayout{.row = "popup_building_deform_corps_item_btn.ani", .isSideways = true};
constexpr std::string_view contributionIcon = "{T=rich/btn_consume_12_contribution.png}";

struct Shape {
  int64_t type;
  int64_t techId;  // that unlocks it
  bool isCurrent;
};

std::shared_ptr<host::CityObject> FindBuilding() {
  const auto city = GetSceneGame();
  return city ? city->GetArmyGroupBuilding() : nullptr;
}

std::vector<Shape> ListShapes() {
  const auto building = FindBuilding();
  const auto data = building ? building->GetObjectData() : std::nullopt;
  // Without a city, a building or its data this stays empty. No type equals an empty optional, so
  // the shapes are still listed but none is marked as current.
  const auto current = data ? FindArmyGroupShape(host::pb::decode<ZULBuilding>(*data)) : std::nullopt;
  std::vector<Shape> shapes;
  // The technology's id is one below tech_level, just as the rows of a technology's levels begin
  // one above its id: a tech_level of 101 gives techId 100.
  for (const ct_trans* row : GetCorpsBuildAllCfg())
    shapes.push_back({.type = row->type, .techId = row->tech_level - 1, .isCurrent = row->type == current});
  return shapes;
}

// Zero when the player's own member record is not found, so that any positive cost then counts as
// too high.
int64_t GetContribution() {
  const AllianceMember* self = GetSelfCorpsMember();
  return self ? self->contributionNum : 0;
}

// The price depends on the building's present level as well as on the shape. An empty result
// leaves the cell's price blank and makes Change do nothing.
std::optional<int64_t> GetCost(int64_t shape) {
  return GetCorpsBuildCost(shape, host::DataBuilding::getArmyGroupBuildingLevel());
}

std::string GetCostText(int64_t cost) {
  // A cost equal to the contribution is affordable, as in Change: with 500 held, 500 is written in
  // white and 501 in the other colour.
  return fmt::format("{}{} {}", cost <= GetContribution() ? "{C=#FFFFFF}" : "{C=#F54E2D}", cost, contributionIcon);
}

std::string GetTip(const Shape& shape, bool isUnlocked) {
  if (!isUnlocked) return tr("loc_guild_tech_unlock_tips", tr(Table<ct_corps_tech>().at(shape.techId).name));
  return shape.isCurrent ? tr("loc_transform_selected") : "";
}

void DrawBuilding(const View& building, int64_t shape, bool isUnlocked) {
  building.Load("", host::DataArmyGroup::GetShapeAnimName(shape, host::DataPlayer::GetNationType()));
  building.Play("", isUnlocked ? "ui_build_ui" : "ui_build_hui1");
  for (const char* part : {"body/jiqiangta", "body/yinying"}) {
    // These two parts are switched on for shape 0 alone, and only if its animation has them.
    if (shape == 0 && building.Has(part)) building.Show(part, true);
  }
  building.Skin("", "F8");
}

void ShowInfo(int64_t shape) {
  if (const auto building = FindBuilding())
    host::DataBuilding::showBuildingInfoOrUpgradeUI(building->GetObjGID(), /*upgrade=*/false, shape);
}

/// The shapes of the alliance building, which the player's contribution pays for. The host opens it.
class WindowCorpsChangeBuild final : public RefreshingPopup<WindowBase> {
 public:
  WindowCorpsChangeBuild() : RefreshingPopup("popup_building_deform_corps.ani") { Title("loc_guild_transform_title"); }

 private:
  void OnOpen() override {
    // Keeps the list and the contribution blank at each opening until both answers have come,
    // instead of showing what an earlier opening had fetched.
    isFetched_ = false;
    Fetch();
  }

  void Fetch() override {
    const auto show = WhileOpen([this] {
      isFetched_ = true;
      Redraw();
    });
    // The second request starts from the first one's answer, so isFetched_ cannot turn true with
    // only the technologies at hand.
    RequestCorpsTech(WhileOpen([show] { RequestCorpsMemberList(show); }));
  }

  void UpdateUI() override {
    Text("number_label", isFetched_ ? fmt::format("{}{}", contributionIcon, GetContribution()) : "");
    list_.Show(isFetched_ ? ListShapes() : std::vector<Shape>());
  }

  void DrawShape(const Shape& shape, const Row& cell) {
    // A technology that is not found counts as locked, like one at level 0.
    const AllianceTechState* tech = GetTechById(shape.techId);
    const bool isUnlocked = tech && tech->level > 0;
    const std::optional<int64_t> cost = GetCost(shape.type);
    cell.Text("name_label", host::DataArmyGroup::GetShapeName(shape.type));
    cell.Text("desc_label", host::DataArmyGroup::GetShapeDesc(shape.type));
    cell.Text("level_label", tr("loc_hero_level", host::DataBuilding::getArmyGroupBuildingLevel()));
    // Despite its name, the skin "unlocked" belongs to shapes that are still locked. The lock is
    // tested before isCurrent, here as in GetTip.
    cell.Skin("", !isUnlocked ? "unlocked" : shape.isCurrent ? "activation" : "upgrade");
    cell.Text("up_level_tip", GetTip(shape, isUnlocked));
    cell.Text("consume_btn/btn_label", cost ? GetCostText(*cost) : "");
    DrawBuilding(cell.At("building_anim"), shape.type, isUnlocked);
    // The handlers outlive this call, so they copy the type instead of keeping the reference to
    // shape.
    cell.OnButton("info", [type = shape.type] { ShowInfo(type); });
    cell.OnButton("queren", [this, type = shape.type] { Change(type); });  // the skin decides whether it shows
  }

  void Change(int64_t shape) {
    // Read anew at the press, since the building's level and the contribution may have changed
    // after the cell was drawn.
    const std::optional<int64_t> cost = GetCost(shape);
    if (!cost) return;
    if (GetContribution() < *cost) return Warn("loc_server_guild_manage_msg_20020");
    RequestCorpsChangeBuild(shape, [redraw = ThenRedraw()] {
      Warn("loc_transform_succ");
      redraw();
    });
  }

  List<Shape> list_{*this, "slider", cellLayout, &WindowCorpsChangeBuild::DrawShape};
  bool isFetched_ = false;  // the technologies and the members, since this opening
};

}  // namespace

REGISTER_WINDOW(CorpsChangeBuild, WindowCorpsChangeBuild);

}  // namespace game
