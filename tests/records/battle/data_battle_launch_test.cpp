// The ways into a battle, a replay and a scouted base, and back when they fail.
#include <zlib.h>
#include "core/downloads.h"
#include "host/codecs.h"
#include "host/event_classes.h"
#include "host/small/files.h"
#include "host/small/http.h"
#include "host/small/library.h"
#include "host/small/resource_manager.h"
#include "host/small/world/battle.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "host/small/world/world_map.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/battle/battle_load.h"
#include "records/battle/data_battle_report.h"
#include "screens/battle/modes/game_battle.h"
#include "tables/ct_h3o_levels.h"
#include "tables/ct_instance_warlord.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using enum host::SCENE_TYPE;

constexpr BattleKind match{BattleMode::PVP, BattlePvpType::Match};

// compressBound gives room for the worst case, and compress then writes the real length back into
// size. The cut at the end drops the unused zero bytes, so that what is returned is one exact zlib
// stream.
std::string Deflate(std::string_view text) {
  std::string packed(compressBound(text.size()), '\0');
  uLongf size = packed.size();
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
  return packed.substr(0, size);
}

// Walks the input as one row of bits and emits a digit for every six of them. It adds no "=" at
// the end: "plain" has 40 bits and becomes the seven digits "cGxhaW4". Replays built with it can
// therefore reach the decoder without padding.
std::string Base64(std::string_view bytes) {
  constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  std::string text;
  for (size_t bit = 0; bit < bytes.size() * 8; bit += 6) {
    const auto byteAt = [&](size_t at) { return at < bytes.size() ? static_cast<unsigned char>(bytes[at]) : 0; };
    // Two neighbouring bytes form a window of 16 bits, from which the shift picks the wanted six.
    // At bit 6 the shift is 4, which takes the last two bits of byte 0 and the first four of byte
    // 1. Past the end byteAt supplies zeros, which fill up the last digit.
    text += digits[(byteAt(bit / 8) << 8 | byteAt(bit / 8 + 1)) >> (10 - bit % 8) & 63];
  }
  return text;
}

struct Launches : Game {
  // The reply that grants a battle; cases damage single fields of it before they send it. The
  // secret object has its keys out of order and an empty object inside, which makes visible how
  // the configuration is written for the simulation.
  BattleJson granted = GivenBattle(R"({"pvpType": 1, "secret": {"of": "the simulation", "none": {}}})");

  Launches() {
    GivenRows<ct_instance_warlord>({{.name = "warlord_3", .ID = 3}});
    GivenRows<ct_h3o_levels>({{.name = "rally_3", .id = 3}});
    StandInFor(WindowId::PlayerInfoEmbattle);
  }

  // The wait lets the load run up to the point where it needs the server's reply, so a caller can
  // answer or refuse Protocol1500 directly afterwards.
  static void StartWarlord() {
    RequestPveStartBattle({.pveType = BattlePveType::WarLord, .passId = 3});
    Wait(100ms);
  }
  // Dereferences the current game battle, so it may be called only once a battle or replay scene
  // has been entered.
  static const std::string& LoadedText() { return host::BattleWorld::State::Of(*GetGameBattle()).configuration; }
  static void CheckBackIn(host::SCENE_TYPE scene) {
    CHECK(IsInScene(scene));
    CHECK(LastToast() == "loc_battle_load_failed");
    CHECK_FALSE(IsScreenBlocked());
  }
  // The list of steps is emptied first, so that the four steps counted belong to this load alone
  // and not to the one that failed before it. A match has one step fewer than a warlord battle,
  // which also fetches enemy data.
  void CheckNextBattleLoads() {
    small::sceneHistory.loadingSteps.clear();
    EnterBattle(match);
    CHECK(small::sceneHistory.loadingSteps.size() == 4);
  }

  // The outer file is always well formed and names the granted battle file. A damaged
  // configuration therefore fails when it is unpacked or read, and not earlier. Doubled braces are
  // how fmt writes a single one.
  std::string ReplayOf(std::string_view configuration) const {
    return fmt::format(R"({{"bin": {{"path": "{}", "md5": "{}"}}, "op": [{{"frame": 40}}], "json": "{}"}})",
                       granted.battleBinPath, granted.battleBinMd5, Base64(Deflate(configuration)));
  }
  static void PlayReplay(const std::string& file) {
    RequestBattleReplayByID(55);
    // GivenContent has to run before the answer, because the reply sets off the download and its
    // MD5 must match what is then served.
    const ReplayEntry entry{.id = 55, .playbackPath = "old/55.json", .playbackMd5 = GivenContent("old/55.json", file)};
    CHECK(Answer<Protocol1514>({.replayData = entry}).id == 55);
    Wait(200ms);
  }
};

TEST_CASE_FIXTURE(Launches, "a battle against the computer is asked for on the way, once, and then handed over") {
  // The level names two extra files, but the next line gives an asset entry to one of them only.
  // Both are requested all the same, after the level itself.
  small::library.miscLevelFiles["warlord_3"] = {"trees.png", "rocks.png"};
  small::downloads.optionalAssets["trees.png"] = {GetContentAddress("trees.png"), GivenContent("trees.png", "oak")};
  small::enemyCity.nextRequestGuideValue = 7;
  small::bridge.battleVersion = 12;

  // StartWarlord asks for the same battle a second time while this start is still under way. That
  // each asset appears once in the list below shows that the second call started no load of its
  // own.
  RequestPveStartBattle({.pveType = BattlePveType::WarLord, .passId = 3});
  StartWarlord();
  CHECK(small::downloads.requestedAssets == Texts{"warlord_3.ld", "trees.png", "rocks.png"});
  const auto request = Answer<Protocol1500>({.battleJson = granted, .newGuideValue = 30});
  // The request carries the digest of "local rules", the client's own battle file. The battle
  // itself later reads "the server's rules", which come from the path in the reply.
  CHECK(request == Protocol1500{.pveType = BattlePveType::WarLord,
                                .passId = 3,
                                .newguidevalue = 7,
                                .battleBinMd5 = host::codecs::md5("local rules"),
                                .battleClientVer = 12});
  Wait(100ms);

  REQUIRE(IsInScene(SCENE_BATTLE));
  CHECK(small::sceneHistory.loadingSteps == Texts{"5 Check Level Version", "10 Check Level Misc Files Version",
                                                  "15 Fetching Enemy Data", "20 Check Battle Config Cache",
                                                  "25 Load Battle Data"});
  // The value 7 went out with the request and is used up once the battle is granted; the reply's
  // 30 takes over as the player's guide value. After a failed start the 7 has to survive instead.
  CHECK(small::enemyCity.nextRequestGuideValue == 0);
  CHECK(small::player.guideValueForTrigger == 30);
  CHECK(gBattleData.battleData.kind == BattleKind{BattleMode::PVE, BattlePveType::WarLord});
  CHECK(LastEvent<host::event_fetch_enemy_data_done>()->m_nMode == 1);

  const BattleInitConfig& config = GetGameBattle()->initConfig;
  CHECK(config.recordId == 7001);
  CHECK(config.levelName == "warlord_3");
  CHECK(config.mapRegion->w == 100);
  CHECK(host::engine::Files::read(config.battle_bin) == "the server's rules");
  // The keys come out sorted and the empty object has turned into an empty list, so the text
  // differs from what the server sent even though nothing was lost.
  CHECK(LoadedText().find(R"("secret":{"none":[],"of":"the simulation"})") != std::string::npos);
  CHECK(host::BattleWorld::State::Of(*GetGameBattle()).multiplier == 2);

  Wait(3min);  // no deadline of a step outlives it
  CHECK(IsInScene(SCENE_BATTLE));
}

TEST_CASE_FIXTURE(Launches, "a match needs somebody who attacks, and is fought in the city of the enemy's nation") {
  int64_t asked = 0;
  RequestPvpBeginMatch(9, [&] { ++asked; });
  // The callback is what the window's start button would run. With no soldiers in the city it must
  // stop at a toast and send nothing.
  const auto troops = ParamsOf<PlayerInfoEmbattleParams>();
  troops.callback();
  CHECK(LastToast() == "loc_no_army");
  CHECK(WaitingRequests().empty());

  small::city.buildings.push_back({.id = 2, .modelId = 1002, .armyModelId = 101, .armyCount = 5});
  troops.callback();
  // A second press while the request is waiting must not send another; the list below holds a
  // single 1506.
  troops.callback();
  CHECK(WaitingRequests() == Numbers{1506});
  // The plain text of the same reply says pvpType 1. The 4 that is expected further down can
  // therefore come only from the compressed text.
  granted.gzip = Deflate(R"({"pvpType": 4})");
  Protocol1506Reply reply{.battleJson = granted, .winResources = {{.type = 21, .value = 24}}};
  // Without an enemy in the reply the level name ends in 1; an enemy of nation 5 turns the ending
  // into 5. The case runs once for each of the two subcases, from the beginning.
  std::string level = "zhucheng_pvp_1";
  SUBCASE("of an unknown enemy") {}
  SUBCASE("of a known one") {
    reply.enemyPlayer = PlayerSummary{.nation = 5};
    level = "zhucheng_pvp_5";
  }
  CHECK(Answer<Protocol1506>(reply).fightBackId == 9);
  CHECK(asked == 1);
  Wait(100ms);

  REQUIRE(GetGameBattle());
  CHECK(GetGameBattle()->initConfig.levelName == level);
  CHECK(GetGameBattle()->initConfig.pvpType == 4);  // the compressed text wins
  CHECK(gBattleData.battleData.kind == match);
  CHECK(gBattleData.battleData.winResources == reply.winResources);
}

TEST_CASE_FIXTURE(Launches, "a match that the server has begun is fought, however late, by who is still in the city") {
  small::city.buildings.push_back({.id = 2, .modelId = 1002, .armyModelId = 101, .armyCount = 5});
  StandInFor(WindowId::Mail);
  RequestPvpBeginMatch(0);
  ParamsOf<PlayerInfoEmbattleParams>().callback();
  // The request's deadline passes before the reply arrives. Unlike a late grant of a battle
  // against the computer, this one still counts, provided that the player has not left the city
  // scene.
  Wait(requestTimeout);
  host::SCENE_TYPE scene = SCENE_BATTLE;
  SUBCASE("and reads his mail") { OpenWindow(WindowId::Mail); }
  // The assignment sets the expected scene and enters it in one go: a player on the world map has
  // to stay there. A window opened over the city, as in the subcase before, does not hold the
  // battle back.
  SUBCASE("or not") { small::EnterScene(scene = SCENE_WORLD_MAP); }
  Answer<Protocol1506>({.battleJson = granted});
  Wait(100ms);
  CHECK(IsInScene(scene));
}

TEST_CASE_FIXTURE(Launches, "wounds do not count in a trial against the own city") {
  small::city.buildings.push_back({.id = 2, .modelId = 1002, .armyModelId = 101, .armyCount = 5});
  RequestPidBattleStartFight();
  // The choice about wounds travels in the window's parameters, so it is checked before the button
  // is pressed.
  const auto troops = ParamsOf<PlayerInfoEmbattleParams>();
  CHECK(troops.wounds == Wounds::Ignored);
  troops.callback();
  Answer<Protocol1511>({.battleJson = granted});
  CHECK(gBattleData.battleData.kind == BattleKind{BattleMode::PVP, BattlePvpType::BeatSelf});
}

TEST_CASE_FIXTURE(Launches, "a start that the server does not grant leads back to the map that was left") {
  // The start below names neither a type nor a pass. Its level is found through the one selected
  // on the world map: cloud id 1 leads to "outpost", hence "outpost.ld".
  small::worldMap.levels = {{.ctCloudId = 1, .levelName = "outpost"}};
  small::worldMap.selectedLevel = 1;
  small::enemyCity.nextRequestGuideValue = 7;
  // Leftovers like this building have to be gone as soon as the load begins, or the new enemy's
  // city would be mixed with the visited one.
  small::enemyCity.buildings = {{.id = 1}};  // of a visit
  small::EnterScene(SCENE_WORLD_MAP);
  RequestPveStartBattle({});
  Wait(100ms);
  CHECK(small::downloads.requestedAssets == Texts{"outpost.ld"});
  CHECK(small::enemyCity.buildings.empty());
  CHECK(IsInScene(SCENE_LOADING));

  SUBCASE("refused") { Refuse<Protocol1500>(); }
  SUBCASE("unreadable") {
    // A reply that cannot be decoded is logged as one error and then treated like a refusal.
    small::DeliverReply(TakeRequest(1500), "\xff");
    CHECK(TakeErrors().size() == 1);
  }
  SUBCASE("too late") {
    // The load has given up by now. The grant that follows must not raise the event of a started
    // battle, nor pull the player out of the map again.
    Wait(requestTimeout + 1s);
    Answer<Protocol1500>({.battleJson = granted});
    CHECK(CountEvents(pveBattleStarted) == 0);
  }
  Wait(100ms);
  CheckBackIn(SCENE_WORLD_MAP);
  CHECK(small::enemyCity.nextRequestGuideValue == 7);  // the next attempt tells it again
  CheckNextBattleLoads();
}

TEST_CASE_FIXTURE(Launches, "an attack that is refused leads back to the window that it was begun in") {
  // Both types run in the same game, so the second round also shows that the first failure left no
  // load behind.
  for (const auto& [pveType, window] :
       {std::pair{BattlePveType::GVE, EVENT_TYPE::e_event_type_gve_rally_battle_end_open_rally_map},
        {BattlePveType::WarLord, EVENT_TYPE::e_event_type_show_warlord_detail_window}}) {
    RequestPveStartBattle({.pveType = pveType, .passId = 3});
    Wait(100ms);
    Refuse<Protocol1500>();
    Wait(100ms);
    CheckBackIn(SCENE_MAIN_CITY);
    CHECK(CountEvents(window) == 1);
  }
}

TEST_CASE_FIXTURE(Launches, "a battle that cannot be fetched or built leads back to the city") {
  // A download that fails or does not match its digest is an ordinary mishap and is not logged as
  // an error. A path, a configuration or compressed data that make no sense are logged once.
  bool isLoggedAsError = true;
  SUBCASE("a file that is not there") {
    granted.battleBinPath = "gone.bd";
    isLoggedAsError = false;
  }
  SUBCASE("another MD5") {
    granted.battleBinMd5 = host::codecs::md5("other rules");
    isLoggedAsError = false;
  }
  SUBCASE("a path that leads out of the cache") { granted.battleBinPath = "battles/.."; }
  SUBCASE("a configuration that is no JSON") { granted.text = "{\"vars\":"; }
  SUBCASE("one that does not inflate") { granted.gzip = "plain"; }

  LaunchBattle({.kind = match, .levelName = "field", .battleJson = granted});
  Wait(100ms);
  CHECK(TakeErrors().size() == (isLoggedAsError ? 1 : 0));
  CHECK(CountEvents(host::EVENT_TYPE::e_event_game_init) == 1);  // of the city: no empty battle was entered
  CheckBackIn(SCENE_MAIN_CITY);
  CheckNextBattleLoads();
}

TEST_CASE_FIXTURE(Launches, "a slow connection leads into the battle all the same") {
  // After three minutes the file is still on its way and after five it has come. The download has
  // no deadline of that length, unlike the request to the server.
  small::http.answers[GetContentAddress(granted.battleBinPath)].delay = 4min;
  LaunchBattle({.kind = match, .levelName = "field", .battleJson = granted});
  Wait(3min);
  CHECK(IsInScene(SCENE_LOADING));
  Wait(2min);
  CHECK(IsInScene(SCENE_BATTLE));
}

TEST_CASE_FIXTURE(Launches, "a load that the host cuts short does not hold up the next one") {
  StartWarlord();
  // Changing the scene from outside ends the warlord load, but its request stays unanswered. The
  // refusal that arrives later must not throw the player out of the match that has begun
  // meanwhile.
  small::EnterScene(SCENE_MAIN_CITY);
  CheckNextBattleLoads();
  Refuse<Protocol1500>();
  Wait(100ms);
  CHECK(IsInScene(SCENE_BATTLE));
}

TEST_CASE_FIXTURE(Launches, "only a plain name is kept in the cache") {
  using namespace std::string_view_literals;
  // The suffix sv keeps the length of each literal; as a plain C string the last one would end at
  // its zero byte and look like the harmless "a/b". Also refused are an empty name, dots alone,
  // dots followed by a space, and a colon.
  for (const auto address : {""sv, "a/"sv, "a/."sv, "a/.."sv, "a\\.."sv, "a/.. "sv, "a/C:b"sv, "a/b\0.bd"sv}) {
    CAPTURE(address);
    CHECK_FALSE(GetCachedFilePath("replays/", address));
  }
  // The directories of the address are dropped and only its last part is kept. Two dots inside a
  // name do no harm.
  CHECK(GetCachedFilePath("replays/", "../../b..bd") == host::ResourceManager::getDownloadPath("replays/") + "b..bd");
}

TEST_CASE_FIXTURE(Launches, "a scouted base is filled once its level is there") {
  Texts stepsBefore;
  // The callback copies the list at the moment it runs. Four steps in the copy prove that it was
  // called after the level had gone through its checks.
  LaunchLevelVisit(match, "camp", [&] { stepsBefore = small::sceneHistory.loadingSteps; });
  Wait(100ms);
  CHECK(stepsBefore.size() == 4);
  CHECK(IsInScene(SCENE_VISIT_CITY));
  CHECK(gBattleData.battleData.levelName == "camp");
}

TEST_CASE_FIXTURE(Launches, "a replay fetches its file, the battle file and the level that these name") {
  // Four MiB of trailing spaces leave the JSON valid and shrink to very little when compressed.
  // The limit on inflated size must let this through, while the 17 MiB in the case of damaged
  // replays must fail.
  const std::string asLargeAsACity(4 << 20, ' ');
  PlayReplay(ReplayOf(R"({"levelName": "old_field", "pvpType": 2})" + asLargeAsACity));

  REQUIRE(IsInScene(SCENE_REPLAY));
  // The replay's own file comes first, since it names the battle file and holds the configuration
  // that names the level. A battle checks its level first instead.
  CHECK(small::sceneHistory.loadingSteps == Texts{"5 Check Replay File Cache", "10 Check Battle Config Cache",
                                                  "15 Check Level Version", "20 Check Level Misc Files Version",
                                                  "25 Load Replay Data"});
  CHECK(small::downloads.requestedAssets == Texts{"old_field.ld"});
  const BattleInitConfig& config = GetGameBattle()->initConfig;
  CHECK(config.replay_mode);
  CHECK(config.replayId == 55);
  // The 2 stands in the replay's configuration; the granted battle has a 1.
  CHECK(config.pvpType == 2);
  CHECK(host::engine::Files::read(config.battle_bin) == "the server's rules");
  // The recorded operations become part of the configuration under replay_frames, and levelName is
  // written as level_name.
  CHECK(LoadedText().find(R"("replay_frames":[{"frame":40}])") != std::string::npos);
  CHECK(LoadedText().find(R"("level_name":"old_field")") != std::string::npos);
  CHECK_FALSE(LastEvent<host::event_fetch_enemy_data_done>());
}

TEST_CASE_FIXTURE(Launches, "a replay that comes after its time leaves the battle that the player has begun since") {
  RequestBattleReplayByID(55);
  Wait(requestTimeout);
  EnterBattle(match);
  // The entry has no content behind it. If this late reply were followed up, the load would leave
  // the battle scene within the second that is waited.
  Answer<Protocol1514>({.replayData = ReplayEntry{.id = 55, .playbackPath = "old/55.json"}});
  Wait(1s);
  CHECK(IsInScene(SCENE_BATTLE));
}

TEST_CASE_FIXTURE(Launches, "a damaged replay leads back") {
  // The damage moves inwards from file to file: no JSON, no base64, base64 of "plain" that does
  // not inflate, a list where an object is needed, a level name that is a path, and a
  // configuration too large when inflated.
  const Texts files = {"<html>",
                       R"({"json": "not base64!"})",
                       R"({"json": "cGxhaW4="})",
                       ReplayOf("[1]"),
                       ReplayOf(R"({"levelName": "../../settings"})"),
                       ReplayOf(R"({"levelName": "old_field"})" + std::string(17 << 20, ' '))};
  for (const std::string& file : files) {
    CAPTURE(file);
    // The toast of the previous round would otherwise satisfy the check in CheckBackIn.
    small::toasts.clear();
    PlayReplay(file);
    CHECK(TakeErrors().size() == 1);
    CheckBackIn(SCENE_MAIN_CITY);
  }
  // Each of the files is turned down before a level is requested, so the name "../../settings"
  // never becomes a download.
  CHECK(small::downloads.requestedAssets.empty());
}

TEST_CASE_FIXTURE(Launches, "the battle history names the content server when its reply names none") {
  std::vector<Protocol1512Reply> histories;
  const auto keep = [&](const Protocol1512Reply& history) { histories.push_back(history); };
  RequestPlayerBattleHistory(keep);
  Answer<Protocol1512>({.historyReplays = {{.id = 5}}});
  // A refusal must call back too, with an empty history, or a window waiting for it would never be
  // filled. That is why two histories are expected.
  RequestPlayerBattleHistory(keep);
  Refuse<Protocol1512>();
  REQUIRE(histories.size() == 2);
  CHECK(histories[0].playbackUrlPrefix == small::library.cdnServer);
  CHECK(histories[0].historyReplays.size() == 1);
  CHECK(histories[1].historyReplays.empty());
}

}  // namespace
}  // namespace game
