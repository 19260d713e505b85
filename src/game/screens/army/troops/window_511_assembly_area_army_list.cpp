/*
 * Lists the troops open to one barracks and lets the player pick one, either to train it or to
 * send it on the expedition. params.isForExpedition decides between the two throughout: which
 * obstacles count, what the price is compared with and what a tap does. Rows are drawn from the
 * building's present record, and a tap reads it again before acting. The tutorial can take the
 * focus on one row; until that is released GoBack does nothing, so the exits that must work even
 * then release it first.
 */
#include "core/among.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "records/city/data_building.h"
#include "records/modes/data_expedition_troops.h"
#include "records/player/data_resource.h"
#include "screens/army/troops/troop_popup.h"
#include "screens/army/troops/window_510_assembly_area_change_army.h"
#include "screens/army/troops/window_512_assembly_area_army_info.h"

namespace game {
namespace {

// An equal level is enough: a troop that unlocks at 5 is open to headquarters of level 5.
bool IsUnlocked(int64_t armyId) { return GetArmyUnlockLevel(armyId) <= host::DataBuilding::GetPlayerHQLevel(); }

/// Why a troop cannot be chosen.
struct Obstacle {
  std::string text;
  const char* skin = "huise";
};

/// The troops that a barracks can train, or stand for in the expedition.
class WindowAssemblyAreaArmyList final : public TroopPopup<Window<AssemblyAreaChangeArmyParams>> {
 public:
  WindowAssemblyAreaArmyList() : TroopPopup("popup_assembly_area_ordinary.ani") {
    LeadsBackTo({WindowId::AssemblyAreaChangeArmy});
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
    // What was missing for a training is paid in another window, or the player goes to fetch it: that is a way out also
    // while the tutorial points at a troop.
    OnEvent(host::EVENT_TYPE::e_event_soldier_message_back, [this] { Leave(); });
    OnEvent(EVENT_TYPE::e_event_type_resource_not_enough_close, [this] {
      // Has to come before GoBack, which does nothing while the tutorial holds the focus.
      ReleaseGuideFocus(/*locksScreen=*/false);
      GoBack();
    });
    OnEvent<host::event_trigger_action_focus_soldier_in_soldier_list>(
        [this](const auto& focus) { PointAt(focus.m_soldierIndex); });
    OnAnimationEnd("Animation", [this] {
      // A list that the tutorial holds on a troop must not be freed to scroll.
      if (!IsGuideFocused()) list_.SetCanScroll(true);
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_soldier_train_list);
    });
  }

  /// While the tutorial points at a troop, the player cannot leave but by training one.
  void GoBack() override {
    // When this refuses, the opening lives on, and so the "guanbi" of LeadsBackTo leaves the
    // window behind open too.
    if (!IsGuideFocused()) WindowBase::GoBack();
  }

 private:
  void OnOpen() override {
    LoadNationPictures();
    list_.ScrollToTop();
    Play("", "Animation");
  }

  ZULBuilding Barracks() const { return GetBuildingDataByBuildingId(params.buildId).value_or(ZULBuilding{}); }
  bool IsBanned(int64_t armyId) const { return IsAmong(armyId, params.armyLimitList); }

  void UpdateUI() override {
    const ZULBuilding barracks = Barracks();
    TitleText(host::DataBuilding::GetBuildingName(barracks.modelId));
    Skin("title", barracks.armyModelId > 0 ? "big_res_btn" : "big_res");
    list_.Show(GetTrainableArmyIds());
  }

  // The first match wins, so the order settles the text: a troop both banned and locked is shown
  // as banned. Capacity and the present troop count only for a training. An empty result means
  // that the troop can be picked.
  std::optional<Obstacle> FindObstacle(const ZULBuilding& barracks, int64_t armyId) const {
    if (params.isForExpedition && IsBanned(armyId)) return Obstacle{tr("loc_expedition_limt_ban_battle")};
    if (!IsUnlocked(armyId)) return Obstacle{tr("loc_plevel_need_01", GetArmyUnlockLevel(armyId))};
    if (params.isForExpedition) return std::nullopt;
    if (GetBarracksCapacity(barracks, armyId) == 0) return Obstacle{tr("loc_population_not_enough"), "upgrade"};
    if (armyId != barracks.armyModelId) return std::nullopt;
    return Obstacle{tr(barracks.trainingArmyCount > 0 ? "loc_troops_training" : "loc_currenttroops")};
  }

  void DrawArmy(int64_t armyId, const Row& row) {
    constexpr uint32_t white = 0xFFFFFFFF, red = 0xFF0000FF;
    const ZULBuilding barracks = Barracks();
    const ArmyLook look = GetArmyLook(armyId);
    const int64_t capacity = GetBarracksCapacity(barracks, armyId);
    row.Picture("icon", look.model_icon + ".png");
    row.Text("name", look.name);
    row.Text("population_label", fmt::format("{}X", capacity));
    // Set before the obstacle is looked for, so a blocked row still answers a tap and Train can
    // say what is missing.
    row.OnButton("item", [this, armyId] { params.isForExpedition ? ChooseForExpedition(armyId) : Train(armyId); });
    row.OnButton("info", [this, armyId] {
      if (!IsGuideFocused()) OpenWindow(AssemblyAreaArmyInfoParams{.armyId = armyId});
    });

    if (const std::optional<Obstacle> obstacle = FindObstacle(barracks, armyId)) {
      row.Skin("", obstacle->skin);
      row.Text("tips_label", obstacle->text);
      return;
    }
    // The price of a change depends on the troop being replaced, which for the expedition is the
    // one chosen there.
    const int64_t presentId = params.isForExpedition ? GetExpeditionArmyId(barracks.id) : barracks.armyModelId;
    const int64_t price = GetArmyChangePrice(barracks, armyId, presentId);
    row.Skin("", params.isForExpedition ? "expedition" : "pingshi");
    row.Text("gold", price);
    row.Color("gold", HasEnough({ResourceIcon::Gold, price}) ? white : red);
    row.Text("time", timeutils::FormatTimePeriod(GetArmyTrainTime(armyId, capacity)));
  }

  void ChooseForExpedition(int64_t armyId) {
    const auto barracks = GetBuildingDataByBuildingId(params.buildId);
    // Blocked rows can be tapped too, so banned and locked troops are turned away here, without a
    // warning.
    if (!barracks || IsBanned(armyId) || !IsUnlocked(armyId)) return;
    SetExpeditionArmyId(*barracks, armyId);
    Leave();
  }

  void Train(int64_t armyId) {
    const ZULBuilding barracks = Barracks();
    if (!IsUnlocked(armyId)) {
      if (!host::DataPlayer::IsInGuideStatus()) Warn("loc_plevel_need_04", GetArmyUnlockLevel(armyId));
      return;
    }
    if (armyId == barracks.armyModelId) return Warn("loc_plevel_need_05");
    if (GetBarracksCapacity(barracks, armyId) == 0) return Warn("loc_plevel_need_02");
    // On false the list stays open, and one of the two events handled in the constructor can still
    // close it later.
    if (host::DataBuilding::trainSoldier(barracks.id, armyId)) Leave();
  }

  void Leave() {
    // The focus goes first, or GoBack would refuse. The tutorial step is saved only when the
    // release answers true.
    if (ReleaseGuideFocus(/*locksScreen=*/false)) host::DataCountRecord::saveGuideStepValue();
    GoBack();
    CloseWindow(WindowId::AssemblyAreaChangeArmy);
  }

  /// From 1.
  void PointAt(int64_t position) {
    if (position < 1 || position > std::ssize(list_.Items())) return;
    // Position 1 is row 0. The check above has ruled out 0 and less, so the subtraction cannot
    // wrap.
    TakeGuideFocus(list_.HoldAt(static_cast<size_t>(position - 1)));
  }

  List<int64_t> list_{*this,
                      "slider",
                      {.row = "popup_assembly_area_ordinary_item_btn.ani", .rowHeight = 150, .isSideways = true},
                      &WindowAssemblyAreaArmyList::DrawArmy};
};

}  // namespace

REGISTER_WINDOW(AssemblyAreaArmyList, WindowAssemblyAreaArmyList);

// Two windows take these params, so the one to open has to be named.
void OpenTroopList(const AssemblyAreaChangeArmyParams& params) { OpenWindow(params, WindowId::AssemblyAreaArmyList); }

}  // namespace game
