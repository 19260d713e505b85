/*
 * Provides the city that these screen tests start from, with short names for the host's city,
 * player and commands. A test gives models and buildings first, then enters a scene or opens a
 * window, and drives it with taps and presses. GivenModel keeps the models in one map and writes
 * both tables from it, so they agree however many models a test adds.
 */
#pragma once
#include "core/scenes.h"
#include "host/scene_game.h"
#include "host/small/commands.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_buildings.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"

namespace game {

using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;
using host::small::city;
using host::small::commands;
using host::small::player;

/// A city whose headquarters, building 1, has level 4. No other model is known at first.
struct CityGame : HeroGame {
  static constexpr int64_t tower = 2001, highestLevel = 12;

  CityGame() {
    std::map<int64_t, std::string> handbookBonuses;  // which every stat of a building asks for
    for (int64_t row = 17; row <= 22; ++row) handbookBonuses[row] = "1001,0";
    GivenSettings(handbookBonuses);
    GivenModel(BUILDING_MODEL_ID_Base, {.sequence = -1});
    city.buildings = {{.id = 1, .modelId = BUILDING_MODEL_ID_Base, .level = 4}};
  }

  /// All its levels are alike. It is named "name" and its number.
  void GivenModel(int64_t modelId, ct_new_buildings level = {}, int64_t garrisonLevel = 0) {
    models_[modelId] = {level, garrisonLevel};
    std::vector<ct_country_model> groups;
    std::vector<ct_new_buildings> rows;
    // The loop works on copies, so the name set below doesn't reach the stored model. Giving a
    // model again replaces its earlier entry.
    for (auto [id, model] : models_) {
      groups.push_back({.id = id, .type = 2});
      groups.back().usa_data_id = id * 100 + 1;
      groups.back().garrison_on = model.second;
      model.first.namekey = fmt::format("name{}", id);
      // Row ids are the model times 100 plus the level: tower 2001 has 200101 to 200112. Levels
      // must stay below 100 or models would overlap.
      for (int64_t number = 1; number <= highestLevel; ++number) rows.emplace_back(model.first).id = id * 100 + number;
    }
    GivenRows<ct_country_model>(groups);
    GivenRows<ct_new_buildings>(rows);
  }

  static void EnterScene(host::SCENE_TYPE scene) {
    UseRealWindows({WindowId::BuildingMenu, WindowId::CityLayoutEdit, WindowId::SelectNation});
    host::small::RunTurn("entering", [&] { host::small::EnterScene(scene); });
  }
  static void Tap(std::optional<int64_t> buildingId) {
    host::small::RunTurn("a tap", [&] { host::small::Select(buildingId); });
  }
  static void Confirm() { Seen(WindowId::ConfirmDialog).Press("confirm"); }

  static std::shared_ptr<host::GuideLayer> Guide() {
    // The cast isn't checked, so whatever is registered under this id must be a GuideLayer.
    return std::static_pointer_cast<host::GuideLayer>(
        host::WindowManager::GetCurrentWindowManager().GetWindowByID(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
  }

 private:
  std::map<int64_t, std::pair<ct_new_buildings, int64_t>> models_;
};

}  // namespace game
