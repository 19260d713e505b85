/// The fixture of the card war's windows.
#pragma once
#include "records/alliance/data_corps_card.h"
#include "tables/ct_corps.h"
#include "tables/ct_corps_table_stage.h"
#include "tables/ct_corps_table_task.h"
#include "tests/records/alliance/war_game.h"
#include "tests/records/events/event_game.h"

namespace game {

struct CardWarScreensGame : WarGame {
  CardWarScreensGame() {
    GivenRows<ct_corps>({{"Middle", "flag.png", 0}});
    UseRealWindows({WindowId::CorpsCardMap, WindowId::CorpsCardHud});
    StandInFor(WindowId::ChatPreview);
    StandInFor(WindowId::ResourcesBar);
    GivenTable("ct_country_model", "id\n1001\n");
    GivenRows<ct_corps_table_stage>({{.score = 5000, .id = 3}});
    GivenRows<ct_corps_table_task>({{.id = 1, .para2 = "3"}, {.id = 2, .para2 = "4,5"}, {.id = 3, .para2 = "1"}});
  }

  // Any id but corpsId gets the name "Foxes", so a text check tells the two sides apart.
  static CardWarSide Side(int64_t allianceId, int64_t score = 0, int64_t defeated = 0) {
    return {AllianceSummary{.alliId = allianceId, .name = allianceId == corpsId ? "Iron" : "Foxes"}, score, defeated};
  }
  // The owner decides the side: ingrid's cities are the enemy's, everybody else's belong to
  // corpsId. The full score is 100, and a score of 0 makes a city that has fallen.
  static CardWarCity City(int64_t ownerId, int64_t pointId, int64_t score = 100) {
    const PlayerSummary owner{.playerId = ownerId, .nation = 1, .alliId = ownerId == ingrid ? enemyId : corpsId};
    return {.player = owner, .pointId = pointId, .currScore = score, .maxScore = 100};
  }
  static void Tell(const Message24601& change) { ServerSends(24601, change); }
  // The cities are pushed before the scene is opened, as the reply to 4605 carries none here. That
  // reply can be given only after OpenCorpsCardScene has asked for it, and the scene is checked
  // last.
  static void Enter(const std::vector<CardWarCity>& cities = {}, const std::vector<ServerTask>& tasks = {}) {
    Tell({.player = cities});
    OpenCorpsCardScene();
    Answer<Protocol4605>({.player = CardWarPlayer{1}, .mine = Side(corpsId), .other = Side(enemyId), .tasks = tasks});
    CheckArrivesIn(host::SCENE_TYPE::SCENE_CORPS_CARD);
  }

  // The name is the side's colour and the point: "red50" looks up build_state_red50.
  static Seen Slot(std::string_view name) {
    return Seen(WindowId::CorpsCardMap).At(fmt::format("build_state_{}", name));
  }
  static Seen Hud() { return Seen(WindowId::CorpsCardHud); }
};

}  // namespace game
