/*
 * Shows the details of a world map level and offers the attack on it. The window reads the
 * selected level from the host when it opens and hands it to one of two pages: one for an area
 * that is not occupied yet, the other for the rest. Their common base fills in name, power,
 * rewards and defending heroes from the level's map entity and returns the defenders, which each
 * page lays out itself. The attack button of either page ends in the same battle request, which
 * passes on the start of the battle and closes the window.
 */
#include "screens/battle/instances/window_921_world_map_box.h"
#include <array>
#include <utility>
#include "host/anim_node.h"
#include "host/data_building.h"
#include "host/data_world_map.h"
#include "host/event_classes.h"
#include "records/battle/config_battle_levels.h"
#include "records/battle/data_battle_launch.h"
#include "screens/battle/instances/level_rewards.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/battle_icons.h"
#include "tables/ct_map_entity.h"
#include "tables/ct_worldmap_area.h"
#include "tables/ct_worldmap_point.h"
#include "ui/buttons.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

using enum host::EVENT_TYPE;

// Two lookups: the point's row gives the id of its map entity, and that id gives the entity.
const ct_map_entity& EntityOfPoint(int64_t pointId) {
  return Table<ct_map_entity>().at(Table<ct_worldmap_point>().at(pointId).map_entity_id);
}

/// What has to be won before the area's battle.
const ct_map_entity& GetPredecessor(const ct_worldmap_area& area) {
  constexpr int64_t firstPoint = 4;
  // Areas are chained by their order: for an area of order 5 this finds the row of order 4. The
  // first area, or one with a gap before it, falls back to the entity of point 4.
  const auto before = Table<ct_worldmap_area>().rows(&ct_worldmap_area::order, area.order - 1);
  if (area.order <= 1 || before.empty()) return EntityOfPoint(firstPoint);
  return Table<ct_map_entity>().at(before.front()->map_entity_id);
}

void DrawDefender(const CampHeroDisplay& hero, const View& card, const Row& cell) {
  ShowHeroHeadIcon(card, {.heroModelId = hero.heroDataId, .level = hero.heroLv, .star = hero.heroStar});
  // The handler keeps copies of the card and the model id, because the hero is only a reference
  // and may be gone by the time of the tap.
  cell.OnButton("hero", [card, model = hero.heroDataId] { ShowHeroTips(card, model); });
}

/// What the two looks of the window have in common. Each is a page with a layout of its own.
class LevelBox : public Screen {
 protected:
  LevelBox(WindowBase& window, const char* layout, host::WorldMapLevel selected)
      : Screen(window, "", layout), level(std::move(selected)) {}

  // The button is looked up when the event comes, not at registration. Only the pointer to its
  // name is captured, so pass a string literal or something else that outlives the page.
  void PointAtOn(EventId event, const char* button) {
    OnEvent(event, [this, button] {
      PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = Node(button).shared_from_this()});
    });
  }

  /// Answers the defenders, whom each look draws in its own way.
  std::vector<CampHeroDisplay> DrawEntity(const ct_map_entity& entity) {
    constexpr double rewardsApart = 38;
    Text("name_label", tr(entity.level_name));
    Text("fighting_capacity_label", GetPowerText(entity.power));
    Text("reward_label", tr(level.isOccupied ? "loc_pve_output" : "loc_pve_rewards"));
    // Only the resource rewards go through WithRaidBonus. The item rewards are appended
    // afterwards, unchanged, so the strip lists resources first.
    std::vector<Amount> rewards = WithRaidBonus(ReadLevelRewards(entity.res_reward));
    std::ranges::copy(ReadLevelRewards(entity.item_reward), std::back_inserter(rewards));
    ShowSmallRewardStrip(*this, "slider_prop", ToRewardEntries(rewards), rewardsApart);

    const std::vector<CampHeroDisplay> defenders = GetHeroList(entity);
    Text("hero_label", tr("loc_pve_def_hero"));
    Show("hero_line", !defenders.empty());
    // The label for a level without heroes is optional in a layout, so it is touched only where it
    // exists; then exactly one of it and hero_line is shown.
    if (Has("hero_desc_label")) {
      Text("hero_desc_label", tr("loc_pve_no_hero"));
      Show("hero_desc_label", defenders.empty());
    }
    return defenders;
  }

  /// The host starts the battle of the level that is selected.
  void RequestEnterBattle() {
    // The function captures nothing of the page, so it can still run after the window has closed.
    // The train count has to be recorded before enterBattle, as it is the state before the battle
    // that is wanted.
    const auto start = [] {
      host::DataBuilding::recordArmyTrainCountBeforeBattle();
      host::DataWorldMap::enterBattle(1);
    };
    SetTroopsThen(EmBattleType::Camp, start, Wounds::Ignored);
    OwnWindow().GoBack();
  }

  // Fixed for the life of the page; another selection needs a new page, which OnOpen makes.
  const host::WorldMapLevel level;

 private:
  std::vector<CampHeroDisplay> GetHeroList(const ct_map_entity& entity) const {
    // A level that the player holds is defended by the player's own garrison, so the heroes of the
    // level's table row count only until it is occupied.
    if (!level.isOccupied) return ReadLevelHeroes(entity.level_hero);
    std::vector<CampHeroDisplay> own;
    for (const CampHeroEntry& camp : GetGarrisonDefenseList()) own.push_back(camp.hero);
    return own;
  }
};

/// The historic battle of an area, with its story.
class HistoricBox final : public LevelBox {
 public:
  HistoricBox(WindowBase& window, host::WorldMapLevel selected)
      : LevelBox(window, "popup_historical_battle_map.ani", std::move(selected)) {
    Play("", "reward");
    ClosesOn("guanbi");
    OnButtonShownBy(*this, "btn_anim2", "zhandou", [this] { RequestEnterBattle(); });
    // Switches between story and rewards. The flag changes first, since both the animation and the
    // redraw read it.
    OnButtonShownBy(*this, "btn_anim1", "chankan", [this] {
      showsHistory_ = !showsHistory_;
      Play("", showsHistory_ ? "history" : "reward");
      Redraw();
    });
    OnAnimationEnd("reward", [] { PushEvent(e_event_trigger_event_enter_history_point_ui); });
    PointAtOn(e_event_trigger_action_focus_history_point_attack_button, "btn_anim2");
  }

 private:
  void UpdateUI() override {
    const ct_worldmap_area& area = Table<ct_worldmap_area>().at(level.areaId);
    const ct_map_entity& entity = Table<ct_map_entity>().at(area.map_entity_id);
    Text("desc_label", tr(entity.level_desc));
    Picture("pic", entity.level_pic + ".png", CommanderBGTexPool);
    // DrawEntity also fills the texts and the reward strip on its way to returning the heroes for
    // this list, so the call cannot be dropped even if the list is.
    Row(*this).ShowList(
        "hero_line", {.row = "hero_card_small_card_consume_item_btn_scaling8.ani", .rowHeight = 50, .isSideways = true},
        DrawEntity(entity),
        [](const CampHeroDisplay& hero, const Row& row) { DrawDefender(hero, row.At("card1"), row); });
    Show("slider_prop", !showsHistory_);

    // When the area cannot be attacked yet, both buttons are hidden and the tip names the level to
    // be won first.
    const bool canAttack = host::DataWorldMap::checkAreaCanAttack(level.areaId);
    Text("tips", canAttack ? "" : tr("loc_pve_tips_cant_atk", tr(GetPredecessor(area).level_name)));
    // The label names what a tap leads to, not what is on view: while the history shows, it offers
    // the rewards.
    DrawButton("btn_anim1", "blue_xc1", showsHistory_ ? "loc_pve_rewards" : "loc_hisbattle_desc", canAttack);
    DrawButton("btn_anim2", "red_xc1", "loc_attack", canAttack);
  }

  void DrawButton(std::string_view path, const char* skin, const char* label, bool isShown) {
    Skin(path, skin);
    At(path).Text("btn_label", tr(label));
    Show(path, isShown);
  }

  bool showsHistory_ = false;  // in place of the rewards
};

/// A point of the map, or whatever the player holds already, with what it yields.
class PointBox final : public LevelBox {
 public:
  PointBox(WindowBase& window, host::WorldMapLevel selected)
      : LevelBox(window, "popup_barrier_battle_map.ani", std::move(selected)) {
    Play("", "Push");
    OnButton("xinxi", [] {});  // it does not close the box
    OnButtonShownBy(*this, "btn_anim", "zhandou", [this] {
      // The host is asked again at the tap, so a battle never depends on what the last drawing
      // showed.
      if (CanAttack()) RequestEnterBattle();
    });
    OnAnimationEnd("Push", [] { PushEvent(e_event_trigger_event_enter_pve_point_ui); });
    PointAtOn(e_event_trigger_action_focus_pve_point_attack_button, "btn_anim");
  }

 private:
  bool CanAttack() const { return host::DataWorldMap::checkPointCanAttack(level.areaId, level.ownerId); }

  void UpdateUI() override {
    Skin("", level.isOccupied ? "capacity" : "prop");
    Show("information", false);
    Text("tips", "");
    Text("btn_anim/btn_label", tr("loc_attack"));
    Skin("btn_anim", CanAttack() ? "red_xc1" : "grey_xc1");
    DrawDefenders(DrawEntity(EntityOfPoint(level.ownerId)));
    DrawOutput();
  }

  void DrawDefenders(const std::vector<CampHeroDisplay>& defenders) {
    // The animation is chosen by the number of defenders: three of them play "card3" and fill
    // card1 to card3. The loop also ends at the first card that the layout lacks, so surplus
    // heroes are left out.
    Play("hero_line", fmt::format("card{}", defenders.size()));
    for (int64_t number = 1; number <= std::ssize(defenders) && Has(fmt::format("hero_line/card{}", number));
         ++number) {
      const Row card = Row(*this).Cell("hero_line/card", number);
      DrawDefender(defenders[number - 1], card, card);
    }
  }

  void DrawOutput() {
    constexpr std::array keys = {"loc_production_perhour1", "loc_production_perhour2", "loc_production_perhour3",
                                 "loc_production_perhour8"};  // by resource, from gold on
    // Output types count from 1 and the array from 0: type 4 reads keys[3],
    // "loc_production_perhour8". Type 0 or 5 hides the output, and the early return keeps the
    // index in range.
    const bool hasOutput = level.perOutputType >= 1 && level.perOutputType <= std::ssize(keys);
    Show("res_anim", hasOutput);
    if (!hasOutput) return;
    Skin("res_anim", GetBattleResourceSkin(level.perOutputType));
    Text("res_anim/number_label", tr(keys.at(level.perOutputType - 1), level.perOutputNum));
  }
};

/// The level that the player has tapped on the world map of computer opponents, and the way to attack it.
class WindowWorldMapBox final : public Window<WorldMapBoxParams> {
 public:
  WindowWorldMapBox() : Window("") {
    SetZOrderLayer(2);
    SetCloseableMask(true);
    ClosesOn(anyButton);  // here, so that every handler of its pages comes before it
    OnEvent<host::event_fetch_enemy_data_done>([this](const auto& fetch) {
      if (fetch.m_bFailed) GoBack();
    });
  }

 private:
  void OnOpen() override {
    const host::WorldMapLevel level = host::DataWorldMap::getSelectLevel();
    // An occupied area gets the point page too, as only an area still to be won has the historic
    // look.
    if (level.type == BattlePveType::WorldMapArea && !level.isOccupied) {
      page = std::make_shared<HistoricBox>(*this, level);
      SetClickBoundBoxSizeCenter(310, 300);
    } else {
      page = std::make_shared<PointBox>(*this, level);
      PlaceAtTap({.width = 254, .height = level.isOccupied ? 186.0 : 234.0});
    }
  }

  /// It stands on the tapped point, as far as the screen allows.
  void PlaceAtTap(Size box) {
    const Size safeArea = GetSafeAreaSize();
    const Offset center = GetScreenCenter();
    // The box may move sideways by half the room that is left: with a safe width of 1000 and a box
    // of 254, by 373 either way. The lower bound of 0 keeps the limits of std::clamp in order when
    // the box is wider than the screen.
    const double farthest = std::max(safeArea.width - box.width, 0.0) / 2;
    // The offset is measured from the screen center to the foot of the box. Its height is limited
    // so that the top stays on screen: with a safe height of 640 and a box of 234, the foot stands
    // at 86 at most.
    const Offset foot{std::clamp(params.touchPos.x - center.x, -farthest, farthest),
                      std::min(params.touchPos.y - center.y, safeArea.height / 2 - box.height)};
    page->Place("", foot);
    // The click area is given by its center, which lies half a box height above the foot. It must
    // follow the page, or taps on the box would miss it.
    SetClickBoundBoxSizeCenter(box.width, box.height, {foot.x, foot.y + box.height / 2});
  }
};

}  // namespace

// Carries the touch position over as the event gives it; PlaceAtTap makes it relative to the
// screen center.
WorldMapBoxParams WorldMapBoxParams::From(const host::Event& event) {
  const host::Point tap = event.As<host::event_world_map_box>().touchPos;
  return {{tap.x, tap.y}};
}

REGISTER_WINDOW(WorldMapBox, WindowWorldMapBox);

}  // namespace game
