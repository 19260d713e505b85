/// The troops on the battlefield's map and the lines of their ways, which follow the record by themselves.
#pragma once
#include "protocol/module_42_alliancewar.h"
#include "ui/placed.h"
#include "ui/walk.h"
#include "ui/window.h"

namespace game {

class CorpsBattleTroops final : public Screen {
 public:
  /// `picture` is the node in whose coordinates the points stand.
  CorpsBattleTroops(WindowBase& map, std::string_view picture);

  /// Draws all that are known, in place of those that were there.
  void Open();
  void Close() { troops_.clear(); }
  /// Where the player's own troop is on the screen; absent while it has not been drawn.
  std::optional<Offset> FindOwnTroop() const;

 private:
  /// A player's vehicle. Once it is there it is only shown and hidden.
  struct Troop {
    Placed node;
    std::optional<Walk> walk = {};
    std::vector<Placed> line = {};
    std::optional<seconds> timeOnLabel = {};  // absent when the label is due whatever the time

    void Halt();
  };

  void UpdatePlayerMarch(const std::map<int64_t, AvaMarch>& marches);
  void PlayerMarch(int64_t playerId, const AvaMarch& march);
  void PlayerStay(int64_t playerId, const AvaMarch& march);
  void Hide(int64_t playerId);
  void DeletePlayerMarch(const std::vector<int64_t>& playerIds);
  /// Puts the player's own troop at the point where it is stationed, unless it is on a march.
  void UpdateGarrisonPoint();
  Troop& FindOrAdd(int64_t playerId, int64_t nation);

  void OnUpdate(double elapsed) override;
  static void Advance(Troop& troop, milliseconds now);
  static void Stand(Troop& troop, int64_t pointId);
  static void DrawLabel(int64_t playerId, Troop& troop);

  std::map<int64_t, Troop> troops_;  // by player
  int64_t frame_ = 0, framesBetweenLabels_ = 1;
};

}  // namespace game
