/// The loading queue: after a login it fetches what the features need before the player sees the city.
#pragma once

namespace game {

/// Builds the tables' indexes and runs the tasks that this player needs, one after the other. A task that fails in any
/// way is logged and the next one follows, so `loadingQueueFinished` always comes, once. A queue that is still running
/// is given up: this one takes its place.
void OnGameLoading();
/// For the beginning of a login: gives up a queue that is still running and all requests of before, whose replies were
/// lost with their connection.
void EndLostConnection();

}  // namespace game
