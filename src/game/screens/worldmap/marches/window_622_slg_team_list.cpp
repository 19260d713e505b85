/*
 * Shows the player's troops and sends one of them to the target given in the parameters. Choosing
 * a troop leads on by its readiness: an empty one to its creation, a badly wounded one to healing,
 * and one able to march to a dry-run request whose duration appears in a tip. The tip's go button
 * calls back into Go, which sends the real order. Readiness is worked out anew from the records at
 * each step, so a troop that changes in between is judged by its latest state.
 */
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "core/enums.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/anim_node.h"
#include "host/scroll_slider.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/window_622_tips.h"
#include "screens/worldmap/marches/window_626_slg_healing.h"
#include "shared/worldmap/slg_troop_card.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "ui/lists/list_scroll.h"
#include "ui/lists/mixed_list.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* listPath = "right_center/slider";

// The troops

enum class Readiness { Empty, Idle, LightlyWounded, BadlyWounded, Busy };

// The troop must be formed before its state is read, and `treating` is dereferenced only in the
// treating state. Any state besides idling and treating counts as busy.
Readiness GetReadiness(int64_t troopId) {
  const SLGTroopRecord* troop = FindFormedSLGTroop(troopId);
  if (!troop) return Readiness::Empty;
  const std::string state = GetSLGTroopState(*troop);
  if (state == SLGTroopState::idling) return Readiness::Idle;
  if (state != SLGTroopState::treating) return Readiness::Busy;
  return troop->treating->badly ? Readiness::BadlyWounded : Readiness::LightlyWounded;
}

// Light wounds do not keep a troop at home; bad ones do, and Choose leads those to healing.
bool CanMarch(Readiness troop) { return troop == Readiness::Idle || troop == Readiness::LightlyWounded; }

const char* GetCardSkin(Readiness troop) {
  switch (troop) {
    case Readiness::Empty: return "unlocked";
    case Readiness::Idle: return "card";
    case Readiness::LightlyWounded: return "card_state";
    default: return "card_unlocked";
  }
}

/// Here, unlike in the HUD, a troop in a rally is marked as on its way.
std::string_view GetMark(std::string_view state) {
  return state == SLGTroopState::assembling || state == "joining" ? "move" : GetTroopStateMark(state);
}

// The order

bool AttacksMonster(const SLGTeamListParams& march) {
  // Cities and fronts are attacked without a number of attacks. Any other attacked unit must carry
  // a `monster`, since GetTarget dereferences it.
  return march.attackType == SLGAtkType::attack && march.unit.type != SLGObjectType::city &&
         march.unit.type != SLGObjectType::front;
}

/// Null unless it is a rally against a monster or a boss.
const ct_slg_monster_assemble* FindRallyMonster(const SLGTeamListParams& march) {
  if (march.attackType != SLGAtkType::rally) return nullptr;
  const SLGUnitRecord& unit = march.unit;
  // The type decides which of the unit's two records holds the id, so it is tested before either
  // is dereferenced.
  if (unit.type == SLGObjectType::assembleMonster) return GetAssembleMonsterById(unit.assembleMonster->cfgId);
  return unit.type == SLGObjectType::placementBoss ? GetAssembleMonsterById(unit.placementBoss->cfgId) : nullptr;
}

SLGMarchTarget GetTarget(const SLGTeamListParams& march) {
  if (AttacksMonster(march)) {
    const ct_slg_monster& monster = RowOrBlank<ct_slg_monster>(march.unit.monster->cfgId);
    return {.energy = monster.energy, .power = monster.power, .allowsSeveralAttacks = true};
  }
  const ct_slg_monster_assemble* monster = FindRallyMonster(march);
  // A join, or an attack or rally against a city, ends here with the default target.
  return monster ? SLGMarchTarget{.energy = monster->energy, .power = monster->power} : SLGMarchTarget{};
}

Protocol6004 MakeOrder(const SLGTeamListParams& march, int64_t troopId, int64_t attacks) {
  Protocol6004 order{.targetId = march.unit.id, .point = march.unit.point, .troopId = troopId};
  order.action = march.attackType;
  // At most one of the three optional parts is set, as the kinds of march exclude each other; an
  // attack on a city or front sets none.
  if (AttacksMonster(march)) order.monster = SLGOrderMonster{.count = attacks};
  if (march.attackType == SLGAtkType::join) order.joinRally = SLGOrderJoinRally{.marchId = march.unit.id};
  if (march.attackType == SLGAtkType::rally) {
    const ct_slg_monster_assemble* monster = FindRallyMonster(march);
    // A rally against something other than a monster or boss still gets this part, with power 0
    // and `openPower` false.
    order.assemble = SLGOrderAssemble{.duration = gSLGData.assembleTime,
                                      .power = monster ? GetAssemblePower(monster->type) : 0,
                                      .openPower = monster && GetAssemblePowerIsOpen(monster->type),
                                      .rallyCount = march.rallyCount};
  }
  return order;
}

/// The player's troops, of which he sends one to the target. Row 0 is the heading, so a troop's row has its number.
class WindowSLGTeamList final : public Window<SLGTeamListParams> {
 public:
  WindowSLGTeamList() : Window("slg_army_state_ui.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    CoverScreen(At("mask"));
    PlaceAtEdges(*this, {"left_top", "right_center"});
    ClosesOn("back");
    RedrawOn({EVENT_TYPE::e_event_type_slg_team_update, EVENT_TYPE::e_event_type_slg_team_healing_success,
              EVENT_TYPE::e_event_type_slg_update_hud_team_state});
    OnEvent(EVENT_TYPE::e_event_type_close_tip_window, [this] { hasTipJustClosed_ = true; });
    OnEvent(EVENT_TYPE::e_event_type_slg_create_team_success, [this] {
      Redraw();
      ShowDefaultTip();
    });
  }

 private:
  void OnOpen() override {
    troopCount_ = GetUnlockTeamNumSLG().total;
    // The tip is placed by its row's position on screen, so it waits for the enter animation.
    PlayThen("", "enter", [this] {
      ShowDefaultTip();
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_slg_troop_ui);
    });
  }

  void Fetch() override { troopCount_ = GetUnlockTeamNumSLG().total; }

  void UpdateUI() override {
    // Drawing a row adds its troop again if it is still under treatment.
    drawnAsHealing_.clear();
    // FindRow compares row numbers with troop ids, so another row above the troops would put the
    // tips beside the wrong ones.
    std::vector<MixedRow> rows = {{"slg_army_state_ui_right_word.ani", 37,
                                   [](const Row& row) { row.Text("desc_label", tr("loc_slg_map_troop_desc_1")); }}};
    for (int64_t troopId = 1; troopId <= troopCount_; ++troopId) {
      rows.push_back(
          {"hero_small_card_item_slg_army_btn.ani", 60, [this, troopId](const Row& row) { DrawTroop(troopId, row); }});
    }
    list_.Show(std::move(rows));
    list_.ScrollToTop();
  }

  void DrawTroop(int64_t troopId, const Row& row) {
    const View card = row.At("card_anim");
    card.Skin("", GetCardSkin(GetReadiness(troopId)));
    row.OnButton("card", [this, troopId] { Choose(troopId); });
    const SLGTroopRecord* troop = FindFormedSLGTroop(troopId);
    if (!troop) return card.Show("state_anim", false);
    const std::string state = GetSLGTroopState(*troop);
    DrawTroopCard(card, *troop, GetMark(state));
    if (state == SLGTroopState::treating) drawnAsHealing_.insert(troopId);
  }

  /// The touch that puts a tip away goes on to this window, and is not meant for it.
  bool OnTouchBegan(Offset /*position*/) override {
    // The flag is read at each touch, so a touch in a later frame can close the window again.
    SetCloseableMask(!hasTipJustClosed_);
    return true;
  }

  /// The server does not tell when a healing is over.
  void OnUpdate(double /*elapsed*/) override {
    hasTipJustClosed_ = false;
    const auto isHealed = [](int64_t troopId) { return GetReadiness(troopId) == Readiness::Idle; };
    // The redraw empties the set, and a healed troop is not put back, so one healing does not
    // cause a redraw on every frame.
    if (std::ranges::any_of(drawnAsHealing_, isHealed)) Redraw();
  }

  /// Nothing while it is out of sight.
  std::optional<View> FindRow(int64_t troopId) const {
    const auto& shown = ListAt(At(listPath)).getRowsOnScreen();
    const auto row = std::ranges::find(shown, troopId, &host::GUIScrollSlider::Row::number);
    return row == shown.end() ? std::nullopt : std::optional(View(*row->item));
  }

  // Prefers the first troop that can march to an empty one, whatever their order: with 1 busy, 2
  // empty and 3 idle, it chooses 3. If none can march, the first empty one is offered; if the rest
  // are all busy or badly wounded, nothing opens.
  void ShowDefaultTip() {
    std::optional<int64_t> firstEmpty;
    for (int64_t troopId = 1; troopId <= troopCount_; ++troopId) {
      const Readiness readiness = GetReadiness(troopId);
      if (CanMarch(readiness)) return Choose(troopId);
      if (readiness == Readiness::Empty && !firstEmpty) firstEmpty = troopId;
    }
    if (firstEmpty) Choose(*firstEmpty);
  }

  void Choose(int64_t troopId) {
    const std::optional<View> row = FindRow(troopId);
    // A tip needs a row to stand beside, so a troop scrolled out of sight is passed over.
    if (!row) return;
    const Readiness readiness = GetReadiness(troopId);
    if (readiness == Readiness::Empty) return ShowSLGCreateTroopTip(*row, troopId);
    if (readiness == Readiness::BadlyWounded) return OpenWindow(SLGHealingParams{.troopId = troopId});
    if (!CanMarch(readiness)) return;

    // With `calcDuration` set, the order only asks how long the way takes. 0 attacks will do, as
    // the player chooses the number later in the tip.
    Protocol6004 dryRun = MakeOrder(params, troopId, 0);
    dryRun.calcDuration = true;
    RequestSLGMarch(dryRun,
                    WhileOpen([this, troopId](const Protocol6004Reply& way) { ShowTroopTip(troopId, way.duration); }));
  }

  void ShowTroopTip(int64_t troopId, seconds duration) {
    const SLGTroopRecord* troop = FindFormedSLGTroop(troopId);
    const std::optional<View> row = FindRow(troopId);
    // The reply comes later, and by then the troop may be gone or its row scrolled away.
    if (!troop || !row) return;
    const auto go = WhileOpen([this, troopId](int64_t attacks, bool hasEnergy) { Go(troopId, attacks, hasEnergy); });
    ShowSLGTroopTip(*row, {.troop = *troop, .target = GetTarget(params), .duration = duration, .onGo = go});
  }

  /// Too little energy is no refusal: unless the player goes to fetch more, the troop sets out all the same.
  void Go(int64_t troopId, int64_t attacks, bool hasEnergy) {
    // One action serves both ways out: it runs at once with enough energy, or as the dialog's
    // cancel answer. The window goes back only in the callback of the real order.
    const Action send = WhileOpen([this, troopId, attacks] {
      RequestSLGMarch(MakeOrder(params, troopId, attacks), WhileOpen([this](const Protocol6004Reply&) { GoBack(); }));
    });
    if (hasEnergy) return send();
    // The roles are turned round here: OK opens the energy purchase and sends nothing, while
    // cancel sends the march.
    OpenWindow(ConfirmDialogParams{.content = tr("loc_slg_energy_desc_1"),
                                   .onOK = [] { OpenWindow(WindowId::SLGPowerBuy); },
                                   .onCancel = send,
                                   .title = tr("loc_slg_energy_title_1"),
                                   .buttons = {tr("loc_slg_energy_title_2"), tr("loc_slg_energy_desc_2")}});
  }

  MixedList list_{*this, listPath};
  int64_t troopCount_ = 0;
  bool hasTipJustClosed_ = false;  // within this frame
  std::set<int64_t> drawnAsHealing_;
};

}  // namespace
REGISTER_WINDOW(SLGTeamList, WindowSLGTeamList);

}  // namespace game
