/*
 * Builds the map figure of one march and moves it along its way. Dress picks a layout for the view
 * level and fills it with bodies, Follow places the figure and starts its walk, and Advance
 * carries the walk on. Dress has to come first, because the view param it stores decides how the
 * figure scales and turns and whether Follow may continue from the old place. Model and name are
 * placed together, while the line hangs below a layer of its own.
 */
#include "screens/worldmap/view/window_620_march_figure.h"
#include <array>
#include <utility>
#include "core/tables.h"
#include "host/anim_node.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player_profile.h"
#include "screens/worldmap/view/slg_directions.h"
#include "shared/worldmap/march_line.h"
#include "shared/worldmap/slg_easy_mode.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_hero.h"
#include "tables/ct_skin_march.h"
#include "tables/ct_slg_resource.h"

namespace game {
namespace {

SLGTargetState StateOfSender(const SLGMarchRecord& march) { return GetTargetState(GetSLGPlayerById(march.senderId)); }

/// Null for a sender who wears none.
const ct_skin_march* FindMarchSkin(const SLGMarchRecord& march) {
  const PlayerSummary* sender = GetSLGPlayerById(march.senderId);
  // A missing sender counts as one with the default skin, and the next line turns that id into
  // null before the table is asked.
  const int64_t skinId = sender ? GetWornSkin(*sender->curSkins, CosmeticKind::MarchSkin).cfgId : defaultSkinId;
  return skinId == defaultSkinId ? nullptr : Table<ct_skin_march>().row(skinId);
}

/// On its way home it is loaded with what it has gathered.
std::string CartLayout(const SLGMarchRecord& march) {
  // The index is the field's resource. The last two entries are swapped: resource 3 gives
  // slg_map_collect_car4.ani and resource 4 gives car 3.
  constexpr std::array<int64_t, 5> loadOfResource{0, 1, 2, 4, 3};
  const ct_slg_resource* field = GetSLGResourceCfgById(march.tramcar->cfgId);
  // A resource outside 1 to 4 falls back to car 0 instead of reading beyond the table.
  const bool isLoaded = march.state == SLGTroopState::backing && field && field->resource > 0 &&
                        field->resource < std::ssize(loadOfResource);
  return fmt::format("slg_map_collect_car{}.ani", isLoaded ? loadOfResource[field->resource] : 0);
}

std::string TroopLayout(const SLGMarchRecord& march, bool isSimplified) {
  if (!isSimplified) return "slg_march_hero_position.ani";
  return StateOfSender(march) == SLGTargetState::Other ? "slg_map_simplify_unh_2.ani" : "slg_map_simplify_unh_1.ani";
}

void TurnBodyOf(const View& figure, double angle) {
  if (figure.Has("body")) TurnFigure(figure.At("body"), angle);
}

}  // namespace

SLGMarchLayers::SLGMarchLayers(const View& map)
    : map(map), lines(map, "", {.zOrder = SLGZOrder::marchLines}), marches(map, "", {.zOrder = SLGZOrder::marches}) {}

SLGMarchFigure::SLGMarchFigure(const SLGMarchLayers& layers, const SLGMarchRecord& march)
    : model_(layers.marches, "", {.zOrder = SLGZOrder::marches}),
      name_(layers.map, SLGLabelLayout::marchText, {.zOrder = SLGZOrder::marchName}),
      lineLayer_(layers.lines) {
  // A march without a player keeps the label as its layout has it.
  if (!march.player) return;
  name_.Text("name_label", GetSLGNameWithServer(GetSLGPlayerById(march.senderId)));
  name_.Skin("", ByTargetState<std::string_view>(StateOfSender(march), "player", "ally", "enemy"));
}

// How it looks

void SLGMarchFigure::Dress(const SLGMarchRecord& march, std::string_view viewParam) {
  // Stored before anything else, since IsShown reads it just below.
  viewParam_ = viewParam;
  // The list is emptied here, so a figure that ends up hidden, simplified or as an icon holds no
  // bodies for Face to turn.
  for (const Kept& body : std::exchange(bodies_, {})) body.Remove();
  model_.Show("", IsShown());
  if (!IsShown()) return;
  isCart_ = march.tramcar.has_value();
  // A worn march skin overrides easy mode, and such a march keeps its full form.
  isSimplified_ = IsSetEasyMode(march) && !FindMarchSkin(march);
  const bool isFull = viewParam == SLGViewParam::full;
  // Below the full level the view param is itself the name of the layout.
  model_.Load("", !isFull ? std::string(viewParam) : isCart_ ? CartLayout(march) : TroopLayout(march, isSimplified_));
  // Undoes an earlier ScaleBack, so an icon must be scaled again after each Dress.
  model_.Scale("", 1);
  if (isCart_) return model_.Play("", "move");
  if (isFull && !isSimplified_) AddBodies(march);
}

void SLGMarchFigure::AddBodies(const SLGMarchRecord& march) {
  // A march skin is one body in slot 1 that replaces all the heroes.
  if (const ct_skin_march* skin = FindMarchSkin(march)) {
    model_.Play("", "position1");
    return AddBody(1, host::NEAnimNode::createNodeFromFile(skin->res));
  }
  // This asks with ownToo set, unlike Dress, so a march that was not simplified there can still be
  // cut down to its first hero.
  const bool showsLeaderAlone = IsSetEasyMode(march, /*ownToo=*/true);
  // The animation matches the number of slots: three heroes play position3 and fill hero_1 to
  // hero_3.
  model_.Play("", fmt::format("position{}", showsLeaderAlone ? 1 : march.hero.size()));
  for (int64_t slot = 0; const SLGMarchHero& hero : march.hero) {
    AddHero(++slot, hero);
    if (showsLeaderAlone) break;
  }
}

void SLGMarchFigure::AddHero(int64_t slot, const SLGMarchHero& hero) {
  // The caller has already counted the slot, so an unknown hero leaves a gap and the others keep
  // their places.
  if (!Table<ct_hero>().row(hero.modelId)) return;
  AddBody(slot, host::NEAnimNode::createNodeFromFile(GetHeroMapAni(hero.modelId, hero.skinId)));
}

void SLGMarchFigure::AddBody(int64_t slot, const std::shared_ptr<host::NEAnimNode>& body) {
  constexpr int64_t zOrder = 10;
  host::NEAnimNode* place = model_.Node().getNodeByName(fmt::format("hero_{}", slot));
  if (!place) return;
  place->removeAllChildren();
  body->setName(fmt::format("heroAnim{}", slot));
  place->addChild(body, zOrder);
  bodies_.emplace_back(View(*body)).Play("", "move");
}

void SLGMarchFigure::ScaleBack(double cameraScale) const {
  // At a camera scale of 0.5 an icon is drawn at 2. The full form is left alone and zooms with the
  // map.
  if (viewParam_ != SLGViewParam::full) model_.Scale("", 1 / cameraScale);
}

void SLGMarchFigure::CreateMarchLine(const SLGMarchRecord& march, const SLGMarchRoute& route) {
  using enum MarchLineColor;
  if (line_.empty())
    line_ = DrawMarchLine(lineLayer_, route.whole, ByTargetState(StateOfSender(march), Own, Alliance, Other));
}

// Where it is

void SLGMarchFigure::Follow(const SLGMarchRecord& march, SLGMarchRoute route, milliseconds now) {
  // Finishes the old walk up to now, so that the position read further down is the present one.
  Advance(now);
  walk_.reset();
  const bool hadPlace = std::exchange(hasPlace_, IsShown());  // one that nobody sees may jump
  if (march.state == SLGTroopState::battling) {
    StandAt(route.ahead.back().to);
    return Face(route.whole.back());
  }
  // A figure that is new or was hidden has no place to go on from, so it is put where the rest of
  // the way begins.
  if (!hadPlace) StandAt(route.ahead.front().from);
  if (!march.walking) return Face(route.ahead.front());

  ShareTime(route.ahead, GetMarchEndTime(*march.walking) - now);
  // The first leg now starts where the figure stands, which avoids a jump when the new plan
  // differs a little from the old walk.
  route.ahead.front().from = model_.PositionOf();
  walk_.emplace(now, std::move(route.ahead));
  Advance(now);
}

void SLGMarchFigure::Advance(milliseconds now) {
  if (!walk_) return;
  const Walk::Step step = walk_->Advance(now);
  StandAt(step.position);
  if (step.isNewLeg) Face(step.leg);
  if (step.hasArrived) walk_.reset();
}

void SLGMarchFigure::StandAt(Offset place) const {
  model_.Place("", place);
  name_.Place("", place);
}

void SLGMarchFigure::Face(const Leg& leg) const {
  const double angle = GetBearing(leg.from, leg.to);
  const bool isFull = viewParam_ == SLGViewParam::full;
  // A cart's icon has two skins instead of a rotation: a bearing of 90 gives F2, one of 270 gives
  // F1.
  if (isCart_) return isFull ? TurnFigure(model_, angle) : model_.Skin("", angle <= 180 ? "F2" : "F1");
  // The simplified form has its body in the model itself, the full form in the separate bodies.
  if (isFull && isSimplified_) TurnBodyOf(model_, angle);
  for (const Kept& body : bodies_) TurnBodyOf(body, angle);
}

}  // namespace game
