// Into every kind of battle, replay and visit, and out again by its own buttons: where the player then is. Each way is
// a test of its own, written in the commands of ./run.
#include <sstream>
#include "core/text/stringutils.h"
#include "demo/app/screen.h"
#include "demo/app/world_copy.h"
#include "host/small/world/scenes.h"
#include "tests/support/game.h"
#include "tests/support/started_console.h"

namespace demo {
namespace {

// One round trip as data. Walk plays `there`, makes sure that the scene is another one, plays
// `back` and compares Whereabouts() with `arrival` character by character. So the colon after the
// scene, the single blanks and the order of the window numbers all count.
struct Way {
  std::string name;
  std::string there, back;  // commands, with "; " between them
  std::string arrival;      // the scene, and the windows over its own from the lowest up
  // May be left out of a row, and Walk then skips this last check. Otherwise it becomes the
  // argument of an `expect` command, so it must not contain a ";", at which Walk splits.
  std::string shows = {};   // tells that they were opened for the right thing
};

// The same way there is used with different ways back, since the ending decides which windows are
// opened again. The stake, for example, must lead to "city: 912 914" once the battle is finished,
// but to "city:" with no window when it is left unfought.
std::vector<Way> WaysFromBattles() {
  const std::string win = "finish 3; press fanhui", unfought = "press queren";
  const std::string level = "press ditu; tap level 11; press zhandou; press chuzhan";
  const std::string boss = "page boss_challenge; press tiaozhan; press chuzhan";
  const std::string match = "open PvpSeason; press sousuo; press confirm; press chuzhan";
  const std::string mine =
      "open OreMain; press qianwang at land3; press double; press jianzhu at build3_anim1; press qiang; press chuzhan";
  return {
      {"a level", level, win, "map of computer opponents: 211"},
      {"an outpost", "press ditu; tap level 5; press zhandou; press chuzhan", win, "map of computer opponents: 211"},
      {"a level, unfought", level, unfought, "map of computer opponents: 211"},
      {"a warlord", "fight warlord 3", win, "city: 913", "Attempts: 2/5"},
      {"a warlord, unfought", "fight warlord 3", unfought, "city: 913"},
      {"the stake", "fight stake", win, "city: 912 914"},
      {"the stake, unfought", "fight stake", unfought, "city:"},
      {"an event's boss", boss, win, "city: 990", "Attempts left"},
      {"an event's boss, unfought", boss, unfought, "city:"},
      {"a match", match, win, "city: 600"},
      {"a match, given up before the fight", match, "press queren; press fanhui", "city: 600"},
      {"the own city", "fight city; press chuzhan", win, "city: 983"},
      {"the mine", mine, win, "city: 770", "Deep shafts, level 2"},
      {"the arena", "fight arena", win, "city: 461"},
      {"the arena, to go on", "fight arena", "finish 3; press jixu", "city: 461 465"},
      {"the arena, given up", "fight arena", "press chetui; press confirm; press fanhui", "city: 461"},
      {"the land of heroes", "fight expedition 108", win, "city: 480 481", "Valley of Heroes"},
      {"the land of heroes, to go on", "fight expedition 108", "finish 3; press jixu", "city: 480 481 485", "Level 9"},
      {"the land of troops", "fight expedition 204", win, "city: 480 481", "Steel Plains"},
      {"the land of troops, to go on", "fight expedition 204", "finish 3; press jixu", "city: 480 481 485", "Level 5"},
      {"the land of defence, which is shut", "fight expedition 301", win, "city: 480", "Not available"},
      {"the expedition's own result", "open ExpeditionBattleResult", "press jixu", "city: 480 481 485", "Level 5"},
  };
}

// Here the world may change while the player is away. After "jump 1d" the rally no longer brings
// back windows 735 and 211, and the changed answer 4201 makes the war end at "city: 750" instead
// of "alliance war:".
std::vector<Way> WaysFromAllianceBattles() {
  const std::string win = "finish 3; press fanhui", unfought = "press queren";
  const std::string rally = "press kuaijierukou id 3; press jianzhu at build3; press queren; press chuzhan";
  // The two literals are joined into one, so the first has to end with "; " to keep its last
  // command apart from the next one.
  const std::string war =
      "open CorpsBattleMap; press build at build14; press operation id 1 in CorpsBattleMap; "
      "press queren; frames slow; wait 20; press gongji row 0; press chuzhan";
  const std::string cardWar =
      "page rockover_battle; press zhandou; press build at build_state_red1; press gongji; press chuzhan";
  // Ends with "; " because it is only the beginning of a way: `camp` and `outpost` add their own
  // commands directly behind it.
  const std::string scuffle = "page corps_scuffle; press zhandou; ";
  const std::string camp = scuffle + "press build nth 2; press camp id 3; press chuzhan";
  const std::string outpost = scuffle + "press build nth 13; press hq id 3; press chuzhan";
  return {
      {"a rally", rally, win, "city: 735 211"},
      {"a rally, unfought", rally, unfought, "city: 735 211"},
      {"a rally that has ended meanwhile", rally, "finish 3; jump 1d; press fanhui", "city:"},
      {"the war", war, win, "alliance war:"},
      {"a war that has ended meanwhile", war, R"(answer 4201 {"reply": {"stage": 7}}; )" + win, "city: 750"},
      {"the card war", cardWar, win, "card war:"},
      {"a player in the scuffle", camp, win, "scuffle:"},
      {"the computer in the scuffle", outpost, win, "scuffle:"},
      {"the computer in the scuffle, unfought", outpost, unfought, "city:"},
  };
}

// Nothing is fought to an end here, so each way back is a single press. The ways there must still
// lead into another scene than that of their arrival, or Walk stops before the press.
std::vector<Way> WaysFromReplaysAndVisits() {
  const std::string arena = "press jingjichang; press qianwang row 2; ";
  const std::string cardWar = "page rockover_battle; press zhandou; ";
  return {
      {"a replay of the season", "open PvpSeason; press rizhi; press queren at play_btn", "press fanhui",
       "city: 600 603"},
      {"a replay of the arena", arena + "press anniu id 2; press huifang row 0", "press fanhui", "city: 461 466"},
      {"a replay of the mine", "open OreMain; press zhanbao; press xiangqing row 0; press huifang", "press fanhui",
       "city: 770 774"},
      {"a replay of the expedition", "open ExpeditionRecord; press bofang row 0", "press fanhui", "city:"},
      {"a replay of the card war", cardWar + "press zhanbao; press jiantou row 1; press huifang row 2", "press fanhui",
       "card war:"},
      {"a visit from a profile", "open PlayerInfoMain other; press canguan", "press zhucheng", "city:"},
      {"a visit from the arena", arena + "press paiming id 1; press queren nth 3", "press zhucheng", "city: 461"},
      {"a visit from the card war", cardWar + "press build at build_state_blue1; press zhencha", "press zhucheng",
       "card war:"},
      {"a look at a camp of the scuffle", "page corps_scuffle; press zhandou; press build nth 2; press camp id 2",
       "press queren", "scuffle:"},
  };
}

// Writes the scene, a colon and the numbers of the windows which the scene does not open by
// itself, in the order of AllOpenWindows(). With 480 and 481 open over the city's own windows this
// gives "city: 480 481", and with none of them "city:".
std::string Whereabouts() {
  using enum game::WindowId;
  // Asked anew at each call, because the windows to leave out depend on the scene in which the
  // player is now.
  std::vector<int64_t> own = host::small::DefaultWindows(host::SceneManager::GetCurScene()->GetSceneType());
  for (const auto strip : {ResourcesBar, ChatPreview}) own.push_back(static_cast<int64_t>(strip));  // a map opens them
  std::string place = NameOfScene() + ':';
  for (const auto& window : host::small::AllOpenWindows()) {
    if (std::ranges::count(own, window->GetWindowID()) == 0) place += fmt::format(" {}", window->GetWindowID());
  }
  // No arrival in the tables has this ending, so a screen that is still blocked fails the
  // comparison even if scene and windows are right.
  return game::IsScreenBlocked() ? place + ", blocked" : place;
}

/// Answers what has gone wrong.
std::optional<std::string> Walk(Console& console, const Way& way) {
  // The console reads one command from each line, so "finish 3; press fanhui" is turned into two
  // lines. No command in a Way can therefore have a ";" of its own. An empty result means that
  // nothing has failed.
  const auto play = [&](const std::string& commands) {
    std::istringstream lines(fmt::to_string(fmt::join(game::split(commands, ";"), "\n")));
    return console.Play(lines);
  };
  // A failure on the way there ends the walk at once, as the commands of the way back only make
  // sense in the scene that should have been reached.
  if (auto failure = play(way.there)) return failure;
  // Compares the scene alone, as the beginning of `arrival`: if that is "city: 913" and the scene
  // is still "city", the battle or visit has not begun. Without this a way that never left could
  // be taken for one that came back.
  if (way.arrival.starts_with(NameOfScene())) return "he has not left: " + Whereabouts();
  if (auto failure = play(way.back)) return failure;
  if (Whereabouts() != way.arrival) return fmt::format("he is at \"{}\", not at \"{}\"", Whereabouts(), way.arrival);
  // Comes last, when the right windows are known to be open, and tells whether they show the right
  // thing: window 480 alone could belong to several lands.
  return way.shows.empty() ? std::nullopt : play("expect " + way.shows);
}

// The walk happens in a copy, which can hand back only text: no failure becomes an empty word, and
// that is what passes. The message repeats both halves of the way so that it can be played by hand
// in ./run.
void Check(const Way& way) {
  Console& console = StartedConsole();
  const Ending ending = RunInCopy([&](const Tell& tell) { tell(Walk(console, way).value_or("")); });
  const std::string failure = ending.LastWord();
  CHECK_MESSAGE(failure.empty(), failure, "\n", ending.details, "./run, then: ", way.there, "; ", way.back);
}

// Being a constant of the namespace, it is initialised at the start of the program, which lists
// the tests without a call from elsewhere. Each test captures its Way by value, because the three
// vectors live no longer than the loop.
[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  for (const auto& ways : {WaysFromBattles(), WaysFromAllianceBattles(), WaysFromReplaysAndVisits()}) {
    for (const Way& way : ways) add(__FILE__, "the way back from " + way.name, [way] { Check(way); });
  }
});

}  // namespace
}  // namespace demo
