/*
 * Keeps the known marches in step with the server's updates and gives those on the road a figure.
 * An update, a new view level and a switch of easy mode all lead to Draw, which has SetOut plan
 * the route and start the figure, and then tells the battles and the selection. Between updates
 * OnUpdate moves the figures by server time. Record and figure share one entry, so a march can
 * stay known after its figure has gone.
 */
#include "screens/worldmap/view/window_620_marches.h"
#include <cmath>
#include "core/timeutils.h"
#include "screens/worldmap/view/window_620_battles.h"
#include "screens/worldmap/view/window_620_camera.h"
#include "screens/worldmap/view/window_620_selection.h"

namespace game {
namespace {

bool IsHidden(const SLGMarchRecord& march) { return march.display == "none"; }

bool HasFigure(const SLGMarchRecord& march) {
  using namespace SLGTroopState;
  return !IsHidden(march) && (march.state == marching || march.state == battling || march.state == backing);
}

// The table row has separate columns for carts and for troops, each split by the sender's relation
// to the player.
std::string_view ViewParamOf(const SLGMarchRecord& march, const ct_slg_hv_setting& level) {
  const SLGTargetState state = GetTargetState(GetSLGPlayerById(march.senderId));
  return march.tramcar
             ? ByTargetState<std::string_view>(state, level.gather_self, level.gather_corps, level.gather_other)
             : ByTargetState<std::string_view>(state, level.troop_self, level.troop_corps, level.troop_other);
}

}  // namespace

SLGMapMarches::SLGMapMarches(SLGMapView& view) : Screen(view.window), view_(view), layers_(view.tiles.map) {
  OnEvent(EVENT_TYPE::e_event_type_slg_update_march, [this] { TakeUpdate(); });
  // Marches that have ended and those merely out of sight are dropped alike, entry and all.
  OnEvent<SlgMarchesGone>([this](const auto& gone) {
    for (const int64_t marchId : gone.ended) Remove(marchId);
    for (const int64_t marchId : gone.outOfSight) Remove(marchId);
  });
  OnEvent(EVENT_TYPE::e_event_type_slg_update_easyMode, [this] { UpdateEasyMode(); });
}

const SLGMarchRecord* SLGMapMarches::FindMarch(int64_t marchId) const {
  const Known* march = FindOrNull(marches_, marchId);
  return march ? &march->record : nullptr;
}

const SLGMarchFigure* SLGMapMarches::FindFigure(int64_t marchId) const {
  const Known* march = FindOrNull(marches_, marchId);
  return march ? march->figure.get() : nullptr;
}

std::vector<SLGMarchRecord> SLGMapMarches::FindMarchesNear(Offset place, double distance) const {
  std::vector<SLGMarchRecord> near;
  for (const auto& [marchId, march] : marches_) {
    if (!march.figure || !march.figure->IsShown()) continue;
    const Offset at = march.figure->Model().PositionOf();
    // This is a square, not a circle: with a distance of 2, a figure 2 away on both axes still
    // counts.
    if (std::abs(at.x - place.x) <= distance && std::abs(at.y - place.y) <= distance) near.push_back(march.record);
  }
  return near;
}

void SLGMapMarches::OnUpdate(double) {
  // Read once, so that all figures move to the same moment.
  const milliseconds now = timeutils::ServerTime();
  for (const auto& [marchId, march] : marches_) {
    if (march.figure) march.figure->Advance(now);
  }
}

// Drawing

void SLGMapMarches::TakeUpdate() {
  for (const auto& [marchId, record] : gSLGData.updateMarchMap) {
    // At the opening, the last update may be that of an earlier visit, with marches that have ended since.
    if (!GetSLGMarchById(marchId)) continue;
    // A hidden march passes only if it is already known, because its figure then has to be taken
    // away.
    if (IsHidden(record) && !marches_.contains(marchId)) continue;
    // A march seen for the first time gets an entry with an empty record, which the comparison
    // below then finds changed.
    Known& march = marches_[marchId];
    const bool isChanged = march.record != record;
    if (isChanged) {
      // Compared before the record is overwritten. The old line must be cleared, since
      // CreateMarchLine keeps one that exists.
      const bool hasNewWay = record.state == SLGTroopState::backing || record.line != march.record.line;
      if (march.figure && hasNewWay) march.figure->ClearMarchLine();
      march.record = record;
    }
    if (HasFigure(record))
      Draw(march, isChanged);
    else
      RemoveFigure(march);
  }
}

void SLGMapMarches::FollowViewLevel() {
  layers_.lines.Show("", view_.camera->ViewLevel().troop_line == 1);
  for (auto& [marchId, march] : marches_) {
    // Nothing in the record has changed; the differing level id is what makes Draw set the figure
    // out again.
    if (HasFigure(march.record)) Draw(march, /*isChanged=*/false);
  }
}

void SLGMapMarches::UpdateEasyMode() {
  for (auto& [marchId, march] : marches_) {
    if (!march.figure) continue;
    // Dressed here by hand, because SetOut skips Dress when the view param stays the same.
    march.figure->Dress(march.record, march.figure->ViewParam());
    march.figure->ScaleBack(view_.camera->CameraScale());
    // Passing a change forces SetOut, whose Follow turns the new bodies to face their way.
    Draw(march, /*isChanged=*/true);
  }
}

void SLGMapMarches::Draw(Known& march, bool isChanged) {
  const SLGMarchRecord& record = march.record;
  const bool isStale = isChanged || !march.figure || march.levelId != view_.camera->ViewLevel().ID;
  if (isStale) SetOut(march);
  if (isStale && record.state == SLGTroopState::backing) view_.battles->ShowReturn(record);
  if (record.state == SLGTroopState::battling) view_.battles->ShowFight(record);
  // Comes after ShowFight, because the name gives way to a head that the battle may just have put
  // up.
  if (isStale || record.state == SLGTroopState::battling) UpdateName(record.id);
  if (isChanged) view_.selection->UpdatePanelOf(record.id);
}

void SLGMapMarches::SetOut(Known& march) {
  const SLGMarchRecord& record = march.record;
  const ct_slg_hv_setting& level = view_.camera->ViewLevel();
  const std::string_view viewParam = ViewParamOf(record, level);
  const milliseconds now = timeutils::ServerTime();
  std::optional<SLGMarchRoute> route = PlanMarchRoute(record, view_.tiles.grid, now);
  if (!route) return;  // a figure stays as it is, until the server says more
  // No figure is built for a march that this level hides, but an existing one goes on and is
  // dressed as hidden.
  if (!march.figure && viewParam == SLGViewParam::hidden) return;

  if (!march.figure) march.figure = std::make_unique<SLGMarchFigure>(layers_, record);
  SLGMarchFigure& figure = *march.figure;
  // An unchanged view param keeps the bodies and their running animation through ordinary updates.
  if (figure.ViewParam() != viewParam) figure.Dress(record, viewParam);
  // Reached only with a route. Without one the old id remains, so after a level change the next
  // Draw tries again.
  march.levelId = level.ID;

  // Has to follow Dress, which sets the scale back to 1.
  figure.ScaleBack(view_.camera->CameraScale());
  figure.IsShown() ? figure.CreateMarchLine(record, *route) : figure.ClearMarchLine();
  // The route is given away here, so the line has to be drawn from it first.
  figure.Follow(record, std::move(*route), now);
}

/// The panel of a selected march and the bar of a fighting one take the place of the name.
void SLGMapMarches::UpdateName(int64_t marchId) const {
  const SLGMarchFigure* figure = FindFigure(marchId);
  if (!figure) return;
  figure->ShowName(view_.camera->ViewLevel().troop_line == 1 && figure->IsShown() &&
                   !view_.selection->IsSelected(marchId) && !view_.battles->HasMarchHead(marchId));
}

void SLGMapMarches::UpdateMarchScale() const {
  const double scale = view_.camera->CameraScale();
  for (const auto& [marchId, march] : marches_) {
    if (march.figure) march.figure->ScaleBack(scale);
  }
}

// Taking away

void SLGMapMarches::RemoveFigure(Known& march) {
  // The figure goes first: clearing the selection calls UpdateName, which then finds no figure and
  // does nothing.
  march.figure.reset();
  view_.battles->ClearMarchHead(march.record.id);
  if (view_.selection->IsSelected(march.record.id)) view_.selection->ClearSelectMarch();
}

void SLGMapMarches::Remove(int64_t marchId) {
  const auto march = marches_.find(marchId);
  if (march == marches_.end()) return;
  // Needs the record's id, so it must run before the entry is erased.
  RemoveFigure(march->second);
  marches_.erase(march);
}

}  // namespace game
