/// The steps that the loading scene runs on the way to a battle, a replay or a scouted base. Features don't queue them
/// by themselves: see data_battle_launch.h.
#pragma once
#include "core/scenes.h"

namespace game {

/// The way to one battle, replay or base. When a step fails, raises an error or takes too long, a toast says so and the
/// player is back on the map that he came from, or else in the city. The queued steps own the load, so it ends with
/// them, whoever cuts them short.
class BattleLoad : public std::enable_shared_from_this<BattleLoad> {
 public:
  /// Null while another load is on its way. Ends the continuation of a reply that comes too late.
  static std::shared_ptr<BattleLoad> Begin();

  using Step = std::function<void(BattleLoad& load)>;
  /// `offer` names the files that are needed, if any; the step is done when they are there.
  void QueueDownload(int64_t step, std::string label, Step offer);
  /// Two steps: the level's file, then those that it needs besides. The name is asked for when the first begins.
  void QueueLevelDownload(int64_t levelStep, int64_t miscStep, std::function<std::string()> levelName);
  /// For a step that ends with an event of its own.
  void QueueStep(int64_t step, std::string label, EventId doneAt, Step start);
  /// Queues the last step, which fills the scene, and asks for the switch.
  void SwitchTo(host::SCENE_TYPE scene, std::string label, Action fillScene);

  // For the steps

  /// Names a battle file or a replay that the step needs. Answers the path where it will lie.
  std::string OfferFile(const std::string& address, std::string_view md5);
  void Fail(std::string_view reason);
  bool IsOver() const { return isOver_; }

  EventId onWayBack;  // opens the window he came from when the load has failed, where the scene alone does not show it

 private:
  void OfferAsset(std::string_view file);
  Action ThenRun(Step step);
  void Run(const Step& step);
  /// For what may come after the load is gone.
  Action FailLater(std::string reason);

  bool needsDownload_ = false;  // in the step that runs
  bool isOver_ = false;
};

/// The address of a path on the content server.
std::string GetContentAddress(std::string_view path);

}  // namespace game
