/*
 * Runs the window in which troops are formed: a tab for each troop, with its heroes, attributes
 * and health. The selected tab doubles as the troop id for reads and requests. Picking heroes
 * opens the selection window with a callback that sends the new list, and drawing takes the troop
 * from the shared records, not from a copy held here. Only the tab locks are cached, and Fetch
 * renews them. Health is drawn on each update as well, so it moves on between full redraws.
 */
#include "screens/worldmap/marches/window_623_slg_team_formation.h"
#include "core/enums.h"
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/heroes/data_hero.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/slg_formation.h"
#include "screens/worldmap/marches/window_623_attributes.h"
#include "screens/worldmap/marches/window_624_slg_select_hero.h"
#include "screens/worldmap/marches/window_626_slg_healing.h"
#include "shared/heroes/hero_icon.h"
#include "shared/lineups/troop_slots.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;
using HeroIds = std::vector<int64_t>;

// GetTabLocks brings its list to exactly this length, which is what makes locks_[tab - 1] valid
// for tabs 1 to 5.
constexpr int64_t troopTabs = 5;

/// For each tab, why it is locked; nothing for an open one. The open ones come first, whatever has opened them.
std::vector<std::optional<std::string>> GetTabLocks() {
  // With total 2, byLevel 1 and levels {10, 20, 30}, the first two tabs are open, the next two
  // name levels 20 and 30, and the resize gives the fifth the general text. Levels are skipped by
  // byLevel, not by total, because a troop opened in another way uses up no level.
  const SLGTeamNum unlocked = GetUnlockTeamNumSLG();
  const std::vector<int64_t> levels = GetSLGTroopUnlockLevels();
  std::vector<std::optional<std::string>> locks(unlocked.total);
  for (size_t next = unlocked.byLevel; next < levels.size(); ++next) {
    locks.emplace_back(tr("loc_slg_map_formation_tips_3", levels[next]));
  }
  locks.resize(troopTabs, tr("loc_slg_map_formation_tips_4"));
  return locks;
}

// A troop under treatment reads as free unless it is badly wounded. An unknown state gives an
// empty text, and so does the empty state that DrawHealth passes for a troop without a record.
std::string GetStateText(std::string_view state, bool isBadlyWounded) {
  using namespace SLGTroopState;
  if (state == idling) return tr("loc_slg_map_free");
  if (state == treating) return tr(isBadlyWounded ? "loc_slg_map_healing" : "loc_slg_map_free");
  if (state == battling) return tr("loc_slg_map_battle");
  if (state == garrisoning) return tr("loc_slg_map_garrison");
  if (state == marching || state == backing) return tr("loc_slg_map_march");
  return state == assembling ? tr("loc_slg_map_assemble") : "";
}

/// An open slot, with or without a hero.
void DrawSlot(const View& slot, const HeroIds& formation, int64_t number) {
  // Slots count from 1 and the list from 0. A slot beyond the end of the list and a hero id
  // without a record both end up as the empty slot.
  const Hero* hero = number <= std::ssize(formation) ? GetHeroDataByHeroId(formation[number - 1]) : nullptr;
  if (!hero) return slot.Skin("", "activation");
  ShowCampHeroFigure(slot, *hero);
  slot.Skin("", "ordinary_slg");
  UpdateHeroHpBar(slot.At("hp_hero"), *hero, "hero_slg");
  slot.Show("skill_anim", false);
}

// Sends the whole list rather than a change to it, with the main hero first and the assistants
// after. An empty list is sent when the main hero has been deselected.
void Save(int64_t troopId, HeroIds formation) { RequestSLGCreateTeam({.troopId = troopId, .heroId = formation}); }

/// The heroes of each troop, one troop to a tab. Every change is saved at once, so it only ever shows the record.
class WindowSLGTeamFormation final : public Window<SLGTeamFormationParams> {
 public:
  WindowSLGTeamFormation() : Window("popup_623.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(522, 324);
    Title("loc_slg_map_formation");
    Text("setting_anim/btn_label", tr("loc_slg_map_formation_button_1"));
    Text("unlocked_label", tr("loc_slg_map_formation_desc_1"));
    Text("hero_desc_label", tr("loc_slg_map_formation_desc_2"));
    Text("hp_label", tr("loc_slg_hp"));
    Text("hero_healing_anim/btn_label", tr("loc_slg_map_button_healing"));
    ClosesOn("guanbi");
    OnButton("hero", {.count = slgHeroSlots, .node = "hero"}, [this](const Button& slot) { SelectHero(slot.id); });
    OnButton("attribute", {.count = 5}, [this](const Button& button) { ShowAttributeTip(button.id); });
    OnButton("shezhi", [this] { OneKeyFormation(); });
    OnButton("zhiliao", [this] { HealingTeam(); });
    RedrawOn({EVENT_TYPE::e_event_type_slg_team_healing_success, EVENT_TYPE::e_event_type_slg_update_hud_team_state});
  }

 private:
  void OnOpen() override {
    locks_ = GetTabLocks();
    // The caller's teamIdx is selected directly; the lock test in ChooseTab applies to presses on
    // the tabs.
    tabs_.Select(params.teamIdx);
    PlayThen("", "Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_slg_formation_ui); });
  }

  void Fetch() override { locks_ = GetTabLocks(); }

  int64_t TroopId() const { return tabs_.Selected(); }
  const SLGTroopRecord* Troop() const { return GetSLGTroopById(TroopId()); }

  void UpdateUI() override {
    DrawTabs();
    DrawHeroes(GetSLGFormation(TroopId()));
    const SLGTroopRecord* troop = Troop();
    // A tab whose troop has no record is drawn from default props; that temporary lasts until the
    // call has returned.
    DrawSLGTroopAttributes(*this, troop ? *troop->props : SLGTroopProps{});
    DrawHealth();
  }
  void OnUpdate(double /*elapsed*/) override { DrawHealth(); }

  void DrawTabs() {
    std::vector<std::string> names;
    for (int64_t tab = 1; tab <= troopTabs; ++tab) names.push_back(tr(fmt::format("loc_slg_map_formation_{}", tab)));
    tabs_.Draw(names);
    for (int64_t tab = 1; tab <= troopTabs; ++tab) {
      // Despite its name, this skin marks a locked tab. It is set after Draw so that it has the
      // last word on the tab's look.
      if (locks_[tab - 1]) tabs_.At(tab).Skin("", "unlocked");
    }
  }

  void DrawHeroes(const HeroIds& formation) {
    Skin("", formation.empty() ? "unlocked" : "ordinary");
    // The main hero's slot needs no test. The others depend on who stands in it, since the stars
    // of that hero open them.
    DrawSlot(At("hero1"), formation, 1);
    for (int64_t number = 2; number <= slgHeroSlots; ++number) {
      const View slot = At("hero", number);
      // The test for an empty list must come first, as front() on an empty vector is undefined.
      // Without a main hero all the assistant slots are therefore drawn as locked.
      if (!formation.empty() && IsSLGAssistantSlotOpen(formation.front(), number)) {
        DrawSlot(slot, formation, number);
      } else {
        slot.Skin("", "unlocked_slg");
        slot.Text("unlocked_slg", tr("loc_slg_map_formation_desc_3", GetStarsForSLGSlot(number)));
      }
    }
  }

  void DrawHealth() {
    constexpr double barWidth = 226;
    const SLGTroopRecord* troop = Troop();
    const SLGTroopHp hp = troop ? GetSLGTroopHp(*troop) : SLGTroopHp{};
    const std::string state = troop ? GetSLGTroopState(*troop) : "";
    // Half the hit points give a bar of 0.5 * 226 = 113.
    Width("hp_progress", hp.Share() * barWidth);
    Text("hp_number_label", FormatThousand(hp.current) + "/" + FormatThousand(hp.maximum));
    Show("hero_healing_anim", state == SLGTroopState::treating);
    Text("army_desc_label", GetStateText(state, troop && troop->treating->badly));
  }

  void ChooseTab(int64_t tab) {
    if (const auto& lock = locks_[tab - 1]) return WarnText(*lock);
    tabs_.Select(tab);
  }

  void ShowAttributeTip(int64_t id) {
    const SLGTroopRecord* troop = Troop();
    const std::string button = fmt::format("attribute_btn{}", id);
    // Button ids are cast straight to the enum, so button 2 asks for Attack. Reordering the enum
    // would make the buttons open the wrong tips.
    if (troop && Has(button)) ShowSLGTroopAttributeTip(At(button), static_cast<SLGTroopAttribute>(id), *troop->props);
  }

  void SelectHero(int64_t slot) {
    // A troop without a record counts as idle, so that its first heroes can be chosen. In any
    // other state but idle the formation is fixed, and a troop under treatment gets a message of
    // its own.
    const std::string state = Troop() ? GetSLGTroopState(*Troop()) : SLGTroopState::idling;
    if (state == SLGTroopState::treating) return Warn("loc_activity_slg_king_war_healing_tips");
    if (state != SLGTroopState::idling) return Warn("loc_slg_map_formation_desc_4");
    const HeroIds formation = GetSLGFormation(TroopId());
    if (slot == 1) return SelectMainHero(formation);
    // A main hero whose record cannot be found ends the press silently, before the slot test below
    // that would ask for stars.
    if (!formation.empty() && !GetHeroDataByHeroId(formation.front())) return;
    if (formation.empty() || !IsSLGAssistantSlotOpen(formation.front(), slot)) {
      return Warn("loc_slg_map_formation_tips_1", GetStarsForSLGSlot(slot));
    }
    SelectAssistants(formation);
  }

  void SelectMainHero(const HeroIds& formation) {
    // The troop id is captured when the picker opens, so the choice goes to that troop whichever
    // tab is selected when it is confirmed. Picking nobody clears the whole troop, assistants
    // included.
    const auto save = [troopId = TroopId()](const HeroIds& picked) {
      Save(troopId, picked.empty() ? HeroIds{} : WithSLGMainHero(troopId, picked.front()));
    };
    OpenWindow(SLGSelectHeroParams{.isMainHero = true,
                                   .selectHeroNum = 1,
                                   .excludeHeroModelIds = GetModelsInSLGTroops(),
                                   .selectCards = formation.empty() ? HeroIds{} : HeroIds{formation.front()},
                                   .callback = WhileOpen(save)});
  }

  void SelectAssistants(const HeroIds& formation) {
    // The picker returns assistants only, so the main hero is put back in front: main hero 7 with
    // picks {3, 9} is saved as {7, 3, 9}. The list is taken by value to allow the insertion.
    const auto save = [troopId = TroopId(), mainHeroId = formation.front()](HeroIds picked) {
      picked.insert(picked.begin(), mainHeroId);
      Save(troopId, picked);
    };
    // SelectHero has turned away an empty formation by now, which front() and begin() + 1 rely on.
    OpenWindow(SLGSelectHeroParams{.isMainHero = false,
                                   .selectHeroNum = CountSLGAssistantSlots(formation.front()),
                                   .excludeHeroModelIds = GetModelsInSLGTroops(),
                                   .selectCards = HeroIds(formation.begin() + 1, formation.end()),
                                   .callback = WhileOpen(save)});
  }

  void OneKeyFormation() {
    const std::optional<HeroIds> formation = FillSLGFormation(TroopId());
    if (!formation) return;
    // The message and the event wait for the server's answer, so neither appears for a request
    // that is merely sent.
    RequestSLGCreateTeam({.troopId = TroopId(), .heroId = *formation}, [](const SLGTroopRecord&) {
      Inform("loc_slg_map_formation_tips_5");
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_click_slg_formation_onekey_btn);
    });
  }

  void HealingTeam() {
    if (Troop() && Troop()->state == SLGTroopState::treating) OpenWindow(SLGHealingParams{.troopId = TroopId()});
  }

  Tabs tabs_{
      *this, {.node = "tag_anim", .button = "tag", .label = "log_label"}, [this](int64_t tab) { ChooseTab(tab); }};
  // Indexed by tab - 1; an entry with a value holds the text that ChooseTab shows instead of
  // switching.
  std::vector<std::optional<std::string>> locks_;
};

// The constant exists only for its initializer, which registers the jump when the program starts;
// its value is not read.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(
    WindowId::SLGTeamFormation, "teamIdx", [](int64_t troop) { OpenWindow(SLGTeamFormationParams{.teamIdx = troop}); });

}  // namespace
REGISTER_WINDOW(SLGTeamFormation, WindowSLGTeamFormation);

}  // namespace game
