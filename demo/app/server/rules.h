/// What the stand-in server knows beyond its files: answers that build on what the player has, and on what he has done.
/// A rule reads the client's records, and keeps in the player's deeds what no record has. Each message is a
/// google.protobuf.Any.
#pragma once
#include <chrono>
#include <optional>
#include <string>
#include <vector>

namespace demo {

struct Deeds;

using News = std::vector<std::string>;  // server messages
struct Told {
  std::string reply;
  News news = {};  // comes after it
};

// In place of the files. Nothing for other requests, and for what only the files know.

/// The player's own alliance: donations and titles build on what came before.
std::optional<Told> AnswerAboutAlliance(Deeds& deeds, const std::string& request);
/// The levels of elite troops, of their equipment and of chips, and the air command.
std::optional<Told> AnswerAboutArmy(Deeds& deeds, const std::string& request);
/// Speed-ups with items, shortages, garrisons and the saved layouts.
std::optional<Told> AnswerAboutCity(Deeds& deeds, const std::string& request);
std::optional<Told> AnswerAboutEquipment(Deeds& deeds, const std::string& request);
/// The growth of heroes, the handbook and the commanders.
std::optional<Told> AnswerAboutHeroes(Deeds& deeds, const std::string& request);
/// Orders to marches, troops and rallies on the shared map.
std::optional<Told> AnswerAboutMarches(Deeds& deeds, const std::string& request);
/// The expedition's rewards, the player's point in the mine, and what is done in the maze.
std::optional<Told> AnswerAboutModes(Deeds& deeds, const std::string& request);
/// Claims of tasks, chapters and boxes. Those of what is not done are left to the files, which refuse them.
std::optional<Told> AnswerAboutTasks(Deeds& deeds, const std::string& request);

// What the files have answered, as it goes on from there. Nothing for other requests.

/// The members of the player's alliance with his contribution, and the applications.
std::optional<std::string> ContinueAboutAlliance(Deeds& deeds, const std::string& request, const std::string& reply);
/// Starts of battles into whose reply only the player's line-up has to be put.
std::optional<std::string> ContinueBattleStart(Deeds& deeds, const std::string& request, const std::string& reply);
/// The timed events: what was drawn, bought or chosen, and what each day brings. Other claims are in the files.
std::optional<std::string> ContinueAboutEvents(Deeds& deeds, const std::string& request, const std::string& reply);
/// New heroes, and the roster and the recruit pools as they are now.
std::optional<std::string> ContinueAboutHeroes(Deeds& deeds, const std::string& request, const std::string& reply);
/// The warlord island, the stake and the arena's tickets: what was cleared, used up or claimed stays so.
std::optional<std::string> ContinueAboutInstances(Deeds& deeds, const std::string& request, const std::string& reply);
/// The player's troops, marches, rallies and reports as they are now, and others in place of beaten raiders.
std::optional<std::string> ContinueAboutMarches(Deeds& deeds, const std::string& request, const std::string& reply);
/// The bag, the shops, the mail and the chats as the player has left them.
std::optional<std::string> ContinueAboutPlayer(Deeds& deeds, const std::string& request, const std::string& reply);
/// The season, the arena, the expedition, the mine and the maze as the player has left them.
std::optional<std::string> ContinueAboutModes(Deeds& deeds, const std::string& request, const std::string& reply);
/// The tasks as they are now.
std::optional<std::string> ContinueAboutTasks(Deeds& deeds, const std::string& request, const std::string& reply);
/// The rallies and wars of the alliance: an attack counts, and what it wins shows on the map, in the report and on the
/// event's page.
std::optional<std::string> ContinueAboutWars(Deeds& deeds, const std::string& request, const std::string& reply);
/// The same for a server message that follows such an answer.
std::optional<std::string> ContinueMessageAboutWars(Deeds& deeds, const std::string& message);

/// The message of a login, when the same player is back: what he wears, his tokens, camps, chips, elite troops and
/// works are as he left them.
std::optional<std::string> ContinueLogin(const std::string& message);

/// The progress of tasks that a granted request brings.
News CountRequest(Deeds& deeds, const std::string& request);

// What happens without a request. The times are `max()` while nothing is to come.

/// When a piece in an upgrade slot next reaches a level.
std::chrono::milliseconds NextEquipmentLevelTime();
News RaiseEquipmentLevels();
/// When a march next arrives, has fought or has gathered enough.
std::chrono::milliseconds NextMarchEventTime(const Deeds& deeds);
News AdvanceMarches(Deeds& deeds);
/// When the player's time at his point in the mine is over.
std::chrono::milliseconds NextMineEventTime(const Deeds& deeds);
News AdvanceMine(Deeds& deeds);
/// When the next training ends.
std::chrono::milliseconds NextTrainingEndTime();
/// The progress of tasks by what the city has built, trained and researched since the last call.
News CountCityWork(Deeds& deeds);

/// The server message about the construction queues after the work on this building has begun, changed or ended. When
/// it has begun, the building comes along.
std::string MakeQueueMessage(int64_t buildingId);

}  // namespace demo
