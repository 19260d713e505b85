// The cards of window 910: what is selected, where a tap on the map puts it, and what becomes of it there.
#include <utility>
#include "core/config_model_group.h"
#include "host/data_building.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/node.h"
#include "screens/battle/hud/hero_cards.h"
#include "screens/battle/hud/weapon_cards.h"
#include "screens/battle/hud/window_910_battle_hud.h"
#include "shared/icons/battle_icons.h"

namespace game {
namespace {

using namespace host::GAME_INPUT_RETURN_STATUS;
using host::BattleEntity;
using host::BattleVariables;
using Look = HeroCards::Look;

// Squads past the fifth in the configuration get no card, so the player cannot deploy them from
// here. The views of the row are addressed by number from 1 to this limit, so raising it needs as
// many views in the HUD.
constexpr int64_t mostSquads = 5;

// Names one card in one of the three rows. Cards count from 1, while the vectors here and the
// simulation's slots count from 0: hero card 3 is heroSlots_.at(2) and goes to triggerHeroSlot as
// 2. Equality compares row and number, so hero 1 and squad 1 differ.
struct Slot {
  enum Kind { Hero, Squad, Weapon } kind;
  int64_t card;  // from 1
  bool operator==(const Slot&) const = default;
};

struct HeroSlot {
  bool is_deployed = false;
  // Stays false until he is deployed, because the world is asked only then.
  bool auto_skill = false;  // he casts by himself
  // Set by on_energy_full and cleared when he uses his skill. DeployHero reads it to choose the
  // look of his card.
  bool is_energy_full = false;
  bool is_cast_limit = false;  // his skill is used up
};

struct SquadSlot {
  // The key by which a report of losses finds its card, and under which the course keeps the
  // number alive.
  int64_t buildingId;
  bool is_deployed = false;
};

// A tap on a card selects a slot, and a tap on the map sends the selected slot to the simulation.
// If the simulation accepts a hero or squad, the card is marked as deployed and the next free one
// is selected. Reports then come back through listeners, which redraw the cards and write hit
// points and living units into the shared course, from which the finish record is made.
class BattleCards final : public BattleHudPart {
 public:
  BattleCards(BattleHud& hud, GameBattle& battle, std::shared_ptr<BattleCourse> course)
      : BattleHudPart(hud, battle),
        course_(std::move(course)),
        heroCards_(*this, hud, battle, HeroCards::Banners::OneForEachSide) {
    OnEvent<host::event_scene_clicked>([this](const auto& tap) { OnMapTap(tap.m_posClick); });
    OnEvent<host::event_trigger_action_focus_army_head>(
        [this](const auto& focus) { FocusArmyButton(focus.m_armyIndex + 1); });
    OnEvent<host::event_trigger_action_focus_weapon_icon>(
        [this](const auto& focus) { FocusWeaponButton(focus.m_weaponIndex + 1); });
    // The events above are connected in any case. Without the rows curSelection_ stays empty, so a
    // tap on the map still reports the pressed area but deploys nothing.
    if (!IsFoughtByPlayer(battle)) return;

    AddHeroes();
    AddSquads();
    AddWeapons();
    Show("center_bottom", true);
    if (const auto first = FindNextSelection()) SetCurrentSelection(first);
  }

 private:
  // The three rows

  void OnCard(std::string_view type, const ButtonIds& cards, void (BattleCards::*onTap)(int64_t card)) {
    // A tap reaches its handler only after AcceptTap has agreed, so the handlers themselves need
    // not ask whether the battle has ended.
    OnButton(type, cards, [this, onTap](const Button& card) {
      if (AcceptTap(OwnWindow(), world, *course_)) (this->*onTap)(card.id);
    });
  }

  void AddHeroes() {
    for (const BattleEntityConfig& hero : battle.initConfig.attacker_heroes) {
      heroCards_.Add(heroCards_.Count() + 1, *hero.vars);
    }
    // One state for each card, in the same order. This has to stand before taps and hero events
    // are connected, since both look up their slot with at(), which throws for a missing one.
    heroSlots_.resize(heroCards_.Count());
    Skin("army", fmt::format("hero{}", heroCards_.Count()));
    OnCard("hero", {heroCards_.Count(), "army/hero_card_anim"}, &BattleCards::OnHeroTap);
    // One listener hears the heroes of both sides; OnHeroEvent tells them apart.
    battle.heroEventListener = Listener(std::bind_front(&BattleCards::OnHeroEvent, this));
  }

  void AddSquads() {
    for (const BattleEntityConfig& squad : battle.initConfig.attacker_squads) {
      if (std::ssize(squadSlots_) == mostSquads) break;
      squadSlots_.push_back({.buildingId = squad.vars->build_id});
      DrawSquad(std::ssize(squadSlots_), *squad.vars);
    }
    // Goes over the empty places too, so that they are hidden: with three squads, cards 1 to 3 are
    // shown and 4 and 5 are not.
    for (int64_t card = 1; card <= mostSquads; ++card) SquadCard(card).Show("", card <= std::ssize(squadSlots_));
    OnCard("budui", {std::ssize(squadSlots_), "army_card/army_card_anim"}, &BattleCards::OnSquadTap);
    battle.squadEventListener = Listener([this](const auto& squad, std::string_view event, const auto& variables) {
      if (event == "on_alive_units_changed") OnSquadShrunk(squad, variables);
    });
  }

  void AddWeapons() {
    // Has to come first: the number of buttons is read from it, and the listeners below use it
    // without asking whether it is there.
    weaponCards_.emplace(*this, battle);
    OnCard("chaojiwuqi", {weaponCards_->Count(), "super_weapon/super_weapon_anim"}, &BattleCards::OnWeaponTap);
    OnEvent<host::event_fly_resource_item_move_end>([this](const auto& icon) {
      if (icon.m_resourceType == host::resourceFlyItemType::kResourceFlyItemType_energy) {
        weaponCards_->OnSupplyLanded(icon.m_fValue);
      }
    });
    world.attachListenerBattle(Listener([this](std::string_view event, const BattleVariables& variables) {
      if (event == "on_supply_add") weaponCards_->OnSupplyAdded(variables.getVarFloat("supply"));
      if (event == "on_supply_reduce") weaponCards_->OnSupplyReduced(variables.getVarFloat("supply"));
    }));
  }

  View SquadCard(int64_t card) const { return At("army_card/army_card_anim", card); }

  // Shows the number the squad starts with. OnSquadShrunk overwrites the label once a loss is
  // reported.
  void DrawSquad(int64_t card, const BattleEntityVars& squad) {
    const View view = SquadCard(card);
    view.Show("elite", squad.is_elite == 1);
    view.Skin("emblem_anim", GetNationName(squad.nation));
    DrawTroopBattleIcon(view.At("card_icon"), squad.model_id, squad.nation);
    view.Text("number_label", fmt::format("x{}", squad.num));
    view.Color("number_label", host::engine::white);
    ChangeSlotStatus({Slot::Squad, card}, Look::Normal);
  }

  void ChangeSlotStatus(const Slot& slot, Look look) {
    if (slot.kind == Slot::Hero) return heroCards_.SetLook(slot.card, look);
    // The weapon row keeps its own selection, so a look other than Selected means card 0, which is
    // none.
    if (slot.kind == Slot::Weapon) return weaponCards_->Select(look == Look::Selected ? slot.card : 0);
    RestCard(SquadCard(slot.card), look);
  }

  // Selection

  bool CheckSlotSelectable(const Slot& slot) const {
    // A hero or squad goes out once, and his card is no longer selectable afterwards. Weapons
    // carry no such mark and can be selected again.
    if (slot.kind == Slot::Hero) return !heroSlots_.at(slot.card - 1).is_deployed;
    return slot.kind == Slot::Weapon || !squadSlots_.at(slot.card - 1).is_deployed;
  }

  // Heroes come before squads, each row from the left. With both heroes and squad 1 deployed, the
  // result is squad 2. A weapon is never chosen this way; it takes a tap.
  std::optional<Slot> FindNextSelection() const {
    for (const auto& [kind, count] :
         {std::pair(Slot::Hero, std::ssize(heroSlots_)), std::pair(Slot::Squad, std::ssize(squadSlots_))}) {
      for (Slot slot{kind, 1}; slot.card <= count; ++slot.card) {
        if (CheckSlotSelectable(slot)) return slot;
      }
    }
    return std::nullopt;
  }

  /// One that cannot be selected leaves nothing selected.
  void SetCurrentSelection(std::optional<Slot> slot) {
    using namespace host::ENUM_GRID_TYPE;
    // Selecting the same card again changes nothing and sends no event. An empty slot passes on
    // purpose, so that the grid returns to the army's when nobody is left to deploy.
    if (slot && slot == curSelection_) return;
    // The old card goes back to Normal while curSelection_ still names it. DeploySlot therefore
    // empties the selection first, or the look of a deployed card would be lost here.
    if (curSelection_) ChangeSlotStatus(*curSelection_, Look::Normal);
    curSelection_ = slot && CheckSlotSelectable(*slot) ? slot : std::nullopt;
    if (curSelection_) ChangeSlotStatus(*curSelection_, Look::Selected);
    const bool isWeapon = slot && slot->kind == Slot::Weapon;
    PushEvent(host::event_show_area_grid{.m_nGridType = isWeapon ? GRID_TYPE_WEAPON_DEPLOY : GRID_TYPE_ARMY_DEPLOY});
  }

  // One button serves two purposes: before deployment it selects the hero, afterwards it orders
  // his skill. For a deployed hero who casts by himself it is disabled, and this tap clears the
  // selection, since his slot can no longer be selected.
  void OnHeroTap(int64_t card) {
    const HeroSlot& hero = heroSlots_.at(card - 1);
    heroCards_.ButtonOf(card).Enable("", !hero.auto_skill);
    if (!hero.is_deployed || hero.auto_skill)
      SetCurrentSelection(Slot{Slot::Hero, card});
    else if (heroCards_.MayOrderSkill())
      heroCards_.OrderSkill(card, /*isListedAsAttacker=*/true);
    else
      return;
    AnnounceCardPressed(card);
  }

  void OnSquadTap(int64_t card) {
    if (!squadSlots_.at(card - 1).is_deployed) SetCurrentSelection(Slot{Slot::Squad, card});
    AnnounceCardPressed(card);
  }

  void OnWeaponTap(int64_t card) {
    SetCurrentSelection(Slot{Slot::Weapon, card});
    if (host::DataPlayer::IsInGuideStatus()) host::DataCountRecord::saveGuideStepValue();
    PushEvent(host::event_trigger_event_weapon_icon_pressed{.m_weaponIconIndex = card});
  }

  // The event counts from 0 and the caller adds 1, so an index of -1 arrives as 0 and is ignored.
  void FocusArmyButton(int64_t card) {
    if (card > 0) OwnWindow().TakeGuideFocus(heroCards_.ButtonOf(card));
  }

  void FocusWeaponButton(int64_t card) {
    if (card > 0) OwnWindow().TakeGuideFocus(At("super_weapon/super_weapon_btn", card));
  }

  // The map

  void OnMapTap(host::Point onScreen) {
    constexpr int64_t guideAreaReach = 100;
    const host::Vector position = battle.WorldToLogicPosition(onScreen), offset = battle.GetLogicWorldOffset();
    // The area is reported before the checks below, so whoever listens hears of the tap even with
    // nothing selected or after the end. The lookup takes the position without the offset, which
    // only the deployment point includes.
    if (const int64_t areaId = host::GameScriptDataCenter::GetPressBattleAreaId(position, guideAreaReach); areaId > 0) {
      PushEvent(host::event_trigger_event_battle_area_pressed{.m_areaId = areaId});
    }
    if (world.isRetreating() || course_->hasEnded || !curSelection_) return;

    // A copy, because a successful deployment moves curSelection_ on to the next card, while the
    // report below must name the one just used.
    const Slot slot = *curSelection_;
    const host::Point point{position.x + offset.x, position.z + offset.z};
    if (slot.kind == Slot::Hero) DeployHero(slot.card, point);
    if (slot.kind == Slot::Squad) DeploySquad(slot.card, point);
    if (slot.kind == Slot::Weapon) weaponCards_->Fire(slot.card, point);
    ReportBattleInput(world, fmt::format("{} at {:.1f} {:.1f}", Describe(slot), point.x, point.y));
  }

  // The simulation decides whether the point is allowed. Being out of bounds warns the player,
  // other refusals pass silently, and in both cases the card stays selected for another try.
  void DeployHero(int64_t card, host::Point point) {
    const int64_t status = world.triggerHeroSlot(/*attacker=*/true, card - 1, point);
    if (status == GAME_INPUT_ERROR_HERO_OUT_OF_BOUNDARY) Warn("loc_battle_set_army_error");
    if (status != GAME_INPUT_SUCCEED) return;
    HeroSlot& hero = heroSlots_.at(card - 1);
    // Must be set before DeploySlot, whose search for the next selection would otherwise find this
    // same card again.
    hero.is_deployed = true;
    hero.auto_skill = world.isHeroAutoSkill(/*attacker=*/true, card - 1);
    DeploySlot({Slot::Hero, card}, hero.is_energy_full ? Look::EnergyFull : Look::Spent);
  }

  void DeploySquad(int64_t card, host::Point point) {
    const int64_t status = world.triggerSquadSlot(card - 1, point);
    if (status == GAME_INPUT_ERROR_SQUAD_OUT_OF_BOUNDARY) Warn("loc_battle_set_army_error");
    if (status != GAME_INPUT_SUCCEED) return;
    squadSlots_.at(card - 1).is_deployed = true;
    DeploySlot({Slot::Squad, card}, Look::Spent);
  }

  void DeploySlot(const Slot& slot, Look look) {
    Show("center_bottom", false);
    ChangeSlotStatus(slot, look);
    curSelection_.reset();
    SetCurrentSelection(FindNextSelection());
  }

  // Works because the cards were added in the order of the configuration, so card - 1 is also the
  // index there.
  std::string Describe(const Slot& slot) const {
    const auto describe = [&](std::string_view kind, const std::vector<BattleEntityConfig>& row) {
      return fmt::format("{} slot {} model {}", kind, slot.card, row.at(slot.card - 1).vars->model_id);
    };
    if (slot.kind == Slot::Hero) return describe("hero", battle.initConfig.attacker_heroes);
    if (slot.kind == Slot::Squad) return describe("squad", battle.initConfig.attacker_squads);
    return describe("weapon", battle.initConfig.support_weapons);
  }

  // What the battle reports

  void OnHeroEvent(const BattleEntity& entity, std::string_view event, const BattleVariables& variables) {
    // Hit points are kept for both sides, in separate maps because building ids of the two cities
    // may coincide. Enemies stop there; on the player's side only a hero with a card goes on to be
    // drawn.
    const int64_t buildingId = variables.getVarInt("build_id");
    const bool isEnemy = IsEnemyEntity(variables);
    std::map<int64_t, double>& hp = isEnemy ? course_->defHeroHp : course_->heroHp;
    if (event == "on_hp_changed") hp[buildingId] = variables.getVarFloat("cur_hp");
    if (event == "on_dead") hp[buildingId] = 0;
    if (isEnemy) return;
    if (const auto card = heroCards_.Find(buildingId)) OnOwnHeroEvent(*card, entity, event, variables);
  }

  // Once is_cast_limit is set, creation and full energy no longer touch the card, so the energy
  // display stays hidden.
  void OnOwnHeroEvent(int64_t card, const BattleEntity& entity, std::string_view event, const BattleVariables& values) {
    HeroSlot& hero = heroSlots_.at(card - 1);
    if (event == "on_hp_changed") {
      heroCards_.ShowHp(card, values);
    } else if (event == "on_dead") {
      heroCards_.ShowDeath(card);
    } else if (event == "on_create" && !hero.is_cast_limit) {
      heroCards_.ConnectEnergy(card, entity);
    } else if (event == "on_energy_full" && !hero.is_cast_limit) {
      hero.is_energy_full = true;
      heroCards_.ShowEnergyFull(card);
    } else if (event == "on_use_primary_skill") {
      if (values.getVarInt("cast_limit") >= values.getVarInt("cast_count")) {  // as the simulation counts
        hero.is_cast_limit = true;
        heroCards_.ShowEnergy(card, false);
      }
      hero.is_energy_full = false;
      heroCards_.ShowSkill(card, values);
    }
  }

  /// Squads that a skill has called up carry the same building, and have no card.
  void OnSquadShrunk(const BattleEntity& entity, const BattleVariables& variables) {
    // An event without a building id yields 0, which is turned away below together with other ids
    // that are not positive.
    const int64_t buildingId = variables.getVarIntDef("build_id", 0);
    const auto slot = std::ranges::find(squadSlots_, buildingId, &SquadSlot::buildingId);
    if (buildingId <= 0 || slot == squadSlots_.end() || !slot->is_deployed || !world.isEntityValid(&entity)) return;
    const int64_t card = slot - squadSlots_.begin() + 1;
    // The world numbers these squads from 1 like the cards, so card is used here without
    // subtracting 1.
    if (world.GetAttackerSquads()[card].entity != &entity) return;

    // Kept even when it is 0, because the finish record takes a squad missing from this map for
    // unharmed.
    const int64_t alive = course_->squadAliveNum[buildingId] = variables.getVarInt("alive_units");
    SquadCard(card).Text("number_label", fmt::format("x{}", alive));
    if (alive <= 0) ChangeSlotStatus({Slot::Squad, card}, Look::Dead);
  }

  const std::shared_ptr<BattleCourse> course_;
  HeroCards heroCards_;
  std::optional<WeaponCards> weaponCards_;  // absent in the tutorial, which has no cards at all
  std::vector<HeroSlot> heroSlots_;
  std::vector<SquadSlot> squadSlots_;
  // Empty when nothing is left to deploy or an unselectable card was tapped; a tap on the map then
  // does not deploy.
  std::optional<Slot> curSelection_;
};

}  // namespace

std::shared_ptr<Screen> MakeBattleCards(BattleHud& hud, GameBattle& battle, std::shared_ptr<BattleCourse> course) {
  return std::make_shared<BattleCards>(hud, battle, std::move(course));
}

}  // namespace game
