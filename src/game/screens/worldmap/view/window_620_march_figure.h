/// One march as the map shows it: its heroes or its cart, the name that goes with them, and its line.
#pragma once
#include "screens/worldmap/view/slg_march_route.h"
#include "screens/worldmap/view/window_620_slg_union_map.h"

namespace game {

/// The nodes of the map below which the figures stand.
struct SLGMarchLayers {
  explicit SLGMarchLayers(const View& map);
  const View map;
  const Placed lines, marches;
};

class SLGMarchFigure {
 public:
  /// It is empty until it is dressed.
  SLGMarchFigure(const SLGMarchLayers& layers, const SLGMarchRecord& march);

  /// Makes it anew, in the form that the view level asks for, or hides it.
  void Dress(const SLGMarchRecord& march, std::string_view viewParam);
  std::string_view ViewParam() const { return viewParam_; }
  bool IsShown() const { return viewParam_ != SLGViewParam::hidden; }
  /// Lets an icon keep its size on the screen.
  void ScaleBack(double cameraScale) const;
  void ShowName(bool isShown) const { name_.Show("", isShown); }
  /// Draws the march's line, unless it has one.
  void CreateMarchLine(const SLGMarchRecord& march, const SLGMarchRoute& route);
  void ClearMarchLine() { line_.clear(); }

  /// Sets it going, or stands it before its target. One that was on its way goes on from where it is, without a jump.
  void Follow(const SLGMarchRecord& march, SLGMarchRoute route, milliseconds now);
  void Advance(milliseconds now);

  const View& Model() const { return model_; }
  /// The heroes of its full form.
  const std::vector<Kept>& Bodies() const { return bodies_; }

 private:
  void AddBodies(const SLGMarchRecord& march);
  void AddHero(int64_t slot, const SLGMarchHero& hero);
  void AddBody(int64_t slot, const std::shared_ptr<host::NEAnimNode>& body);
  void StandAt(Offset place) const;
  void Face(const Leg& leg) const;

  std::optional<Walk> walk_;
  const Placed model_, name_;
  const View lineLayer_;
  std::vector<Placed> line_;
  std::vector<Kept> bodies_;
  std::string_view viewParam_ = SLGViewParam::hidden;  // a text of the table
  bool isCart_ = false;
  bool isSimplified_ = false;  // by easy mode
  bool hasPlace_ = false;
};

}  // namespace game
