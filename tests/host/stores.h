/// The small host alone, without the game layer, with a few models in its tables.
#pragma once
#include "host/event_classes.h"
#include "host/files.h"
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "host/pb.h"
#include "host/small/commands.h"
#include "host/small/log.h"
#include "host/small/player.h"
#include "host/small/td.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "host/windows.h"

namespace host {

struct Stores {
  static constexpr int64_t base = ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base;
  static constexpr int64_t barracks = ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_AttackArmy;
  static constexpr int64_t armory = ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter;
  static constexpr int64_t tower = 1100, rifleman = 101, tank = 102;

  Stores();
  /// Fails the test when an error was logged.
  ~Stores();

  static int64_t Count(EVENT_TYPE event);
  template <class Fields> static Fields Last() {
    const auto& events = small::events.delivered;
    const auto found = std::find_if(events.rbegin(), events.rend(), [](auto& one) { return one.Is(Fields::event); });
    REQUIRE((found != events.rend()));
    return found->template As<Fields>();
  }
  template <class Fields> static void Push(Fields fields) { EventManager::PushEvent_Immiditly(Event::Make(fields)); }
  static SceneGame& CurrentGame() { return *SceneManager::GetCurScene()->GetGame(); }

  std::map<int64_t, Event> opened;  // what each window was last opened with
};

}  // namespace host
