/// One city, monster, resource, boss or front as the map shows it.
#pragma once
#include "screens/worldmap/view/window_620_slg_union_map.h"

namespace game {

struct ct_slg_hv_setting;

enum class SLGUnitKind { City, ShadowCity, Monster, RallyMonster, Boss, Resource, Front };

/// How the tables want a unit drawn. Its texts are theirs.
struct SLGUnitLook {
  SLGUnitKind kind;
  std::string_view viewParam;
  std::string_view model;  // of the full form
  int64_t cfgId = 0;
  int64_t level = 0;
  int64_t ownerId = 0;  // the player whose name it bears, or who gathers on it

  bool IsFull() const { return viewParam == SLGViewParam::full; }
  bool IsCity() const { return kind == SLGUnitKind::City || kind == SLGUnitKind::ShadowCity; }
  bool operator==(const SLGUnitLook&) const = default;
};
/// Nothing for one that the view level hides, or whose kind or row is not known.
std::optional<SLGUnitLook> FindUnitLook(const SLGUnitRecord& unit, const ct_slg_hv_setting& level);

/// Its model or its icon. The model has a name board, and a resource on which somebody gathers has a bubble.
class SLGUnitFigure {
 public:
  /// It is empty until its first Update. `clock` runs the times on its board.
  SLGUnitFigure(const SLGMapTiles& tiles, Screen& clock);

  /// Dresses it anew only when it would look different.
  void Update(const SLGUnitRecord& unit, const SLGUnitLook& look);
  /// Whether it was dressed for the player as he is now.
  bool ShowsOwner(const PlayerSummary* player) const {
    return player && owner_ ? *player == *owner_ : !player && !owner_;
  }
  /// Lets an icon keep its size on the screen.
  void ScaleBack(double cameraScale) const;
  /// Hides the name while a bar stands in its place.
  void HideName(bool isHidden);

  const View& Model() const { return *model_; }
  /// The soldiers of a monster in its full form.
  const std::vector<Placed>& Bodies() const { return bodies_; }

 private:
  void Dress(const SLGUnitRecord& unit);
  void DressModel(const SLGUnitRecord& unit);
  void DressIcon() const;
  void AddBodies();
  void PlayLanding() const;
  /// Makes the name board anew, or takes it away where the unit has none.
  void AddOneObjectText(const SLGUnitRecord& unit);
  void WriteCityBoard() const;
  void WriteBossBoard(const SLGUnitPlacementBoss& boss) const;
  void UpdateFrontBoard(const SLGUnitRecord& unit);
  void WriteFrontBoard(const SLGUnitRecord& unit, const AllianceSummary& holder) const;
  /// Shows the bubble of whoever gathers on a resource, or takes it away.
  void UpdateUnitResourceState(const SLGUnitRecord& unit);
  void StandOn(const MapTile& tile);
  const PlayerSummary* Owner() const { return owner_.get(); }

  const SLGMapTiles& tiles_;
  Screen& clock_;
  SLGUnitLook look_{};
  std::unique_ptr<const PlayerSummary> owner_;  // as he is shown
  std::optional<Placed> model_, board_, bubble_;
  std::vector<Placed> bodies_;
  std::optional<MapTile> standsOn_;  // nothing while one of the three is new and has not been put there
  bool isNameHidden_ = false;
};

}  // namespace game
