/*
 * Builds the points of the scuffle from the config table once, in the constructor, and afterwards
 * redraws who holds them from gCorpsBattle4Data. A point is its building plus overlays laid on the
 * map at the same place, and mapUnit_ keeps the nodes that later drawing needs. Opening the window
 * and a refetch redraw all points. A tap opens the board of a point, or casts the chosen skill on
 * it while skill mode is on; an event turns that mode on, and a click on the scene turns it off.
 */
#include <array>
#include <utility>
#include "core/config_data_model.h"
#include "core/guard.h"
#include "core/tables.h"
#include "host/anim_node.h"
#include "records/alliance/data_corps_battle4.h"
#include "screens/alliance/point_position.h"
#include "screens/alliance/scuffle/window_1202_corps_battle4_build_tips.h"
#include "shared/players/player_icons.h"
#include "tables/ct_activity_corps_scrum_map.h"
#include "tables/ct_activity_corps_scrum_skill.h"
#include "ui/motion.h"
#include "ui/placed.h"
#include "ui/window.h"

namespace game {
namespace {

/// What is written about a point lies on the map itself, so that no neighbour's building covers it.
namespace ZOrder {
constexpr int64_t Point = 1000, SkillCount = 2000, Badge = 3000, Number = 4000, Name = 5000;
}

struct MapUnit {
  Kept point, badge, name;
};

void DrawHolder(const MapUnit& unit, int64_t pointId) {
  const View name = unit.name.At("name_label");
  UpdateAllianceIconAndName(unit.badge.At("badge_corps_anim"), GetCorpsBattle4PointAlliance(pointId), &name);
  // The symbol needs a holder as well as an attacker. The holder is asked for first, so `at` is
  // not reached for a point that nobody holds.
  unit.point.Show("war_symbol", FindScuffleOccupier(pointId) && gCorpsBattle4Data.point.at(pointId).attackingBy != 0);
}

/// A point keeps one lasting effect of each skill. The server hears nothing of it.
void CastSkill(const View& point, int64_t skillId) {
  constexpr std::array<int64_t, scuffleSkillCount> zOrders = {4, 2, 1, 3};
  const ct_activity_corps_scrum_skill* skill = GetBCorpsBattle4SkillById(skillId);
  // The range is checked besides the table, because the id minus 1 indexes `zOrders`. Skill 3, for
  // example, takes zOrders[2] = 1 and lies beneath the other three.
  if (!skill || skillId < 1 || skillId > scuffleSkillCount) return;
  const View effects = point.At("skill_eff_anim");
  const int64_t zOrder = zOrders[skillId - 1];
  PlayAndRemove(effects.Add("", skill->skill_cast, zOrder), "chuxian", [=, layout = skill->skill_during] {
    const std::string name = fmt::format("skillEff_{}", skillId);
    // Looks for the lasting effect when the cast has finished, not when it starts, so two quick
    // casts of one skill still leave a single effect. The name carries the skill's id for this.
    if (!effects.FindAdded(name)) effects.Add("", layout, zOrder, name).Play("", "xunhuan");
  });
}

/// The points of the scuffle with who holds them. A message redraws only those that it names.
class WindowCorpsBattle4Map final : public WindowBase, public FillsScene {
 public:
  WindowCorpsBattle4Map() : WindowBase("map_corps_scuffle_ui.ani") {
    for (const ct_activity_corps_scrum_map& cfg : Table<ct_activity_corps_scrum_map>())
      RunGuarded("a point of the scuffle", [&] { AddPoint(cfg); });
    OnEvent(EVENT_TYPE::e_event_type_corps_battle4_update_map, [this] {
      // Takes the ids out and leaves the set empty before drawing, so the next message starts
      // afresh and no point is drawn again for an old one.
      for (const int64_t pointId : std::exchange(gCorpsBattle4Data.changedPoints, {})) DrawPoint(pointId);
    });
    OnEvent(scuffleRefetched, [this] { DrawAll(); });
    OnEvent(EVENT_TYPE::e_event_type_corps_battle4_skill_using, [this] { SetSkillMode(true); });
    OnEvent(host::EVENT_TYPE::e_event_scene_clicked, [this] {
      if (isSkill_) SetSkillMode(false);
    });
  }

 private:
  void OnOpen() override {
    // Ends a skill mode left over from the last opening and hides the marks on the points.
    SetSkillMode(false);
    DrawAll();
    // What is already known has been drawn by now, so the map is not bare while the data is
    // fetched.
    if (!gCorpsBattle4Data.isFetched) Fetch();  // he only comes to look, or the connection was lost elsewhere
  }

  void Fetch() override { RefetchCorpsBattle4Map(); }

  void DrawAll() {
    for (const auto& [pointId, unit] : mapUnit_) DrawPoint(pointId);
  }

  void AddPoint(const ct_activity_corps_scrum_map& cfg) {
    const Row point(Add("", cfg.point_ani, ZOrder::Point), *this);
    // The point has to be placed before the overlays are added, since AddOver reads where its
    // parts are on the screen.
    point.Place("", ParsePosition(cfg.pos));
    point.Show("bubble_symbol", false);
    // Lets a touch on the building go on to what lies beneath it, so the scene gets it too.
    point.Node("build_btn").setSwallowTouches(false);
    point.OnButton("build", [this, pointId = cfg.id] { OnPointTap(pointId); });

    const View holder = point.At("corps_anim");
    AddOver(holder, "corps_scuffle_map_build_occupy_corps1.ani", ZOrder::Number).Text("number_label", cfg.id);
    const View badge = AddOver(holder, "corps_scuffle_map_build_occupy_corps3.ani", ZOrder::Badge);
    const View name = AddOver(holder, "corps_scuffle_map_build_occupy_corps2.ani", ZOrder::Name);
    for (int64_t skill = 1; skill <= scuffleSkillCount; ++skill) AddSkillCount(holder.At("skill_", skill));
    // Comes last, so a point whose setup failed is not entered, and DrawPoint passes over its id.
    mapUnit_.emplace(cfg.id, MapUnit{Kept(point), Kept(badge), Kept(name)});
  }

  /// Adds the count of a skill, which stays hidden: the server does not tell it.
  void AddSkillCount(const View& place) const {
    const View count = AddOver(place, "corps_scuffle_map_build_skill_num.ani", ZOrder::SkillCount);
    count.Text("number_label", "");
    count.Show("", false);
    place.Show("", false);
  }

  View AddOver(const View& place, std::string_view layout, int64_t zOrder) const {
    const View overlay = Add("", layout, zOrder);
    // The overlay is a child of the map, so the place's position on the screen is converted into
    // the map's own coordinates. This happens once: the overlay does not follow if the place moves
    // within the map later.
    overlay.Place("", FromScreen("", place.OnScreen()));
    return overlay;
  }

  void DrawPoint(int64_t pointId) const {
    if (const MapUnit* unit = FindOrNull(mapUnit_, pointId))
      RunGuarded("a point of the scuffle", [&] { DrawHolder(*unit, pointId); });
  }

  void SetSkillMode(bool isOn) {
    isSkill_ = isOn;
    for (const auto& [pointId, unit] : mapUnit_) unit.point.Show("skill_select", isOn);
  }

  void OnPointTap(int64_t pointId) const {
    const View& point = mapUnit_.at(pointId).point;
    // A cast opens no board and leaves skill mode on, so this function alone does not end it.
    if (isSkill_) return CastSkill(point, gCorpsBattle4Data.chosenSkillId);
    OpenWindow(CorpsBattle4BuildTipsParams{pointId, point.OnScreen()});
  }

  std::map<int64_t, MapUnit> mapUnit_;  // by point
  bool isSkill_ = false;                // a tap on a point casts the chosen skill
};

}  // namespace
REGISTER_WINDOW(CorpsBattle4Map, WindowCorpsBattle4Map);

}  // namespace game
