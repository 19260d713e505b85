/*
 * Shows one building or soldier with its picture, level, description, garrison and rows of
 * figures. From turns either of two host events into the same params, and FindSubject turns those
 * into one building record, so that the drawing hardly needs to tell the cases apart. Fetch keeps
 * that record in subject_, which the drawing methods read. The garrison is the exception: it is
 * looked up afresh in the city, as its hero can change while the window is open.
 */
#include "screens/city/buildings/window_310_building_info.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "host/event_classes.h"
#include "host/pb.h"
#include "records/city/config_building.h"
#include "records/city/data_building.h"
#include "records/city/data_building_garrison.h"
#include "screens/city/garrison/garrison_card.h"
#include "screens/city/garrison/window_331_building_garrison.h"
#include "shared/icons/building_icon.h"
#include "shared/icons/info_items.h"
#include "tables/ct_new_buildings.h"
#include "ui/window.h"

namespace game {
namespace {

using namespace host::ENUM_BUILDING_MODEL_ID;
using host::DataArmyTechnology::getTechnologyLevelByGroupID;
using host::DataPlayer::GetNationType;

// Zero is the mark of a soldier: From does not set m_lBuildingId for a soldier's event.
bool IsAboutSoldier(const BuildingInfoParams& params) { return params.m_lBuildingId == 0; }

/// The building or the soldier that the window is about, with the model and the level that it shows. Absent for a
/// building that is gone.
std::optional<ZULBuilding> FindSubject(const BuildingInfoParams& params) {
  std::optional<ZULBuilding> subject;
  if (IsAboutSoldier(params)) {
    // If no record is found for buildId, a bare one with the id and level from the params takes
    // its place, so a soldier is never absent.
    subject = GetBuildingDataByBuildingId(params.buildId)
                  .value_or(ZULBuilding{.id = params.buildId, .level = params.buildLevel});
    // The building's record now carries the soldier's model, and names, pictures and figures
    // looked up by modelId are the soldier's.
    subject->modelId = params.m_iSoldierID;
  } else if (!params.m_bFromResourcePointBuilding) {
    subject = GetBuildingDataByBuildingId(params.m_lBuildingId);
  } else if (const auto bytes = host::DataPlayerResourcePoint::getBuildingDataById(params.m_lBuildingId)) {
    // A building of a resource point is not looked up among the city's; the host hands it over as
    // bytes that have to be decoded.
    subject = host::pb::decode<ZULBuilding>(*bytes);
  }

  const ct_new_buildings* row = subject ? GetBuildingRow(subject->modelId) : nullptr;
  if (row && row->sub_type == host::ENUM_BUILDING_SUBTYPE::EBS_MINE) {
    // The level of a mine is that of its technology, so the one in the record is overwritten.
    subject->level = getTechnologyLevelByGroupID(subject->modelId);
  }
  return subject;
}

class WindowBuildingInfo final : public Window<BuildingInfoParams> {
 public:
  WindowBuildingInfo() : Window("ui_build_info_panel_new.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(452, 286);
    ClosesOn("quit");
    OnButton("hero", [this] {
      // Asked again at the tap, since the building may have gone since the window was drawn.
      if (FindGarrison()) OpenWindow(BuildingGarrisonParams{.buildingId = subject_.id});
    });
    RedrawOn({EVENT_TYPE::e_event_type_building_garrison_update, EVENT_TYPE::e_event_type_hero_redpoint_upgrade});
    OnEvent(host::EVENT_TYPE::e_event_building_upgrade_complete, [this] {
      // An upgrade changes the record itself, so subject_ has to be fetched before the redraw, or
      // the old level would be drawn again.
      Fetch();
      Redraw();
    });
  }

 private:
  void OnOpen() override {
    Play("", "buildingInfo");
    Fetch();
  }

  void Fetch() override {
    const std::optional<ZULBuilding> subject = FindSubject(params);
    // subject_ stays as it was when the window goes back, so it never holds an empty result.
    if (!subject) return GoBack();
    subject_ = *subject;
  }

  void UpdateUI() override {
    const bool isMine = subject_.modelId == BUILDING_MODEL_ID_Landmine;
    // Asks by model and not by table row, so the label is right for a landmine even if FindSubject
    // found no row, and it follows a technology level gained since the last Fetch.
    const int64_t level = isMine ? getTechnologyLevelByGroupID(subject_.modelId) : subject_.level;
    Skin("backgroundAnim", IsAboutSoldier(params) || params.m_bNeedBack ? "F2" : "F1");
    Skin("nation_anim", GetNationName(GetNationType()));
    ChangeBuildingAnim(At("build_anim"), subject_);
    Text("level_label", tr("loc_level_num", level));
    DrawDescription();
    DrawGarrison(At("garrison_anim"));
    ShowInfoRows(At("scrollNode"), {.groupId = subject_.modelId,
                                    .nation = GetNationType(),
                                    .level = subject_.level,
                                    .shape = params.m_nShape,
                                    .buildingId = subject_.id});
  }

  void DrawDescription() {
    Skin("desc_anim", "info");
    // An army group takes its title and text from its shape, so the table row is not consulted.
    if (subject_.modelId == BUILDING_MODEL_ID_ArmyGroup) {
      Text("title_label", host::DataArmyGroup::GetShapeName(params.m_nShape));
      Text("desc_anim/desc_label", host::DataArmyGroup::GetShapeDetailDesc(params.m_nShape));
      return;
    }
    const ct_new_buildings* row = GetBuildingRow(subject_.modelId);
    const bool isShelter = subject_.modelId == BUILDING_MODEL_ID_Shelter;
    Text("title_label", GetBuildingName(row));
    // A shelter's note has a place for the protected share, which is filled in here. Without a row
    // the text is empty, and row->note is not touched.
    Text("desc_anim/desc_label", !row ? "" : isShelter ? tr(row->note, GetProtectionText()) : tr(row->note));
  }

  std::string GetProtectionText() const {
    host::Stats stats = host::DataBuilding::getBuildingInfoData(subject_.modelId, GetNationType(), subject_.level,
                                                                params.m_nShape, 0, subject_.id);
    // The figure is used as a percentage as it stands: 40 becomes "40%".
    return TextOf(stats[host::ENUM_INFOTIP_TYPE::INFOTIP_BUILD_PROTECTED]) + "%";
  }

  /// The building as it is now, for its garrison. Absent where the model takes no hero, and outside the city.
  std::optional<ZULBuilding> FindGarrison() const {
    // A garrison level of 0 means that the model takes no hero.
    if (params.m_bFromResourcePointBuilding || GetGarrisonLevel(subject_.modelId) == 0) return std::nullopt;
    return GetBuildingDataByBuildingId(subject_.id);
  }

  void DrawGarrison(const View& block) {
    const std::optional<ZULBuilding> building = FindGarrison();
    // The block is hidden as a whole when there is no garrison, and nothing below may then read
    // the building.
    block.Show("", building.has_value());
    if (!building) return;
    const bool isUnlocked = IsGarrisonUnlocked(subject_);
    // Mind the names: the skin "unlocked" is the one for a garrison that is still locked, and it
    // has the label with the level needed.
    block.Skin("", isUnlocked ? "ordinary" : "unlocked");
    if (!isUnlocked)
      return block.Text("unlock_label", tr("loc_building_garrison_unlock", GetGarrisonLevel(subject_.modelId)));

    // The bonus and the hero come from the record just looked up and not from subject_, which may
    // be older.
    const GarrisonAttrAdd add = GetGarrisonBonus(*building);
    ShowGarrisonHero(block.At("hero_card"), *building);
    block.Text("hp_label", GarrisonAttrText(add.hp));
    block.Text("damage_label", GarrisonAttrText(add.damage));
  }

  ZULBuilding subject_;  // as of the last Fetch
};

}  // namespace
REGISTER_WINDOW(BuildingInfo, WindowBuildingInfo);

BuildingInfoParams BuildingInfoParams::From(const host::Event& event) {
  // The two events have different fields, so the kind has to be known before As is used.
  if (event.Is(host::event_soldier_info::event)) {
    const auto& soldier = event.As<host::event_soldier_info>();
    return {.buildId = soldier.buildId, .m_iSoldierID = soldier.m_iSoldierID, .buildLevel = soldier.buildLevel};
  }
  const auto& building = event.As<host::event_building_info>();
  return {.m_lBuildingId = building.m_lBuildingId,
          .m_bFromResourcePointBuilding = building.m_bFromResourcePointBuilding,
          .m_nShape = building.m_nShape,
          .m_bNeedBack = building.m_bNeedBack};
}

}  // namespace game
