/*
 * Keeps at most one march selected and lets a panel and a circle travel with it. Only the id is
 * stored; record and figure are looked up in the marches each time, so no pointer outlives its
 * march. OnUpdate moves the two marks and, while following, the camera, and OnSecond renews the
 * time left. The panel's buttons open the windows for recalling the march and for speeding it up.
 */
#include "screens/worldmap/view/window_620_selection.h"
#include <utility>
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "screens/worldmap/marches/window_631_slg_march_speed.h"
#include "screens/worldmap/view/window_620_camera.h"
#include "screens/worldmap/view/window_620_marches.h"
#include "shared/worldmap/slg_map_icons.h"

namespace game {
namespace {

constexpr int64_t recallButton = 1;

/// The skins of the panel of the player's own march and, where it matters, of its buttons.
struct PanelLook {
  std::string_view skin;
  // Left empty, the buttons keep the skin they had.
  std::string_view buttons = {};
  bool hasHeroLine = true;
};

// The state is looked at before the action, which counts only on the way out. A cart coming home
// gets collect2, a march on its way to gather gets collect1, and both do without the hero line.
PanelLook LookOfOwn(const SLGMarchRecord& march) {
  using namespace SLGTroopState;
  if (march.state == battling) return {"callback", "callback"};
  if (march.state == assembling) return {"muster"};
  if (march.state == backing) return march.tramcar ? PanelLook{"collect2", {}, false} : PanelLook{"common", "speed"};
  if (march.state != marching) return {"common"};
  if (march.action == SLGAtkType::rally) return {"muster"};
  return march.action == SLGAtkType::gather ? PanelLook{"collect1", {}, false} : PanelLook{"common", "btn2"};
}

}  // namespace

SLGMapSelection::SLGMapSelection(SLGMapView& view)
    : Screen(view.window),
      view_(view),
      panel_(view.tiles.map, "slg_march_name_btn.ani", {.zOrder = SLGZOrder::marchPanel}),
      circle_(view.tiles.map, "slg_march_bottom_circle.ani", {.zOrder = SLGZOrder::marchCircle}) {
  panel_.Text("btn/btn_anim1/btn_label", tr("loc_slg_recall"));
  panel_.Text("btn/btn_anim2/btn_label", tr("loc_speedup_title"));
  panel_.Text("time_label", "");
  Row(panel_, *this).OnButton("btn", {.count = 2, .node = "btn/btn_anim"}, [this](const Button& button) {
    OpenOrder(button.id);
  });
  OnEvent(host::EVENT_TYPE::e_event_scene_touch_begin, [this] { StopFollowing(); });  // or it would undo his drag
  OnEvent<SlgSelectMarch>([this](const SlgSelectMarch& chosen) {
    if (chosen.marchId > 0) SelectMarch(chosen.marchId);
  });
  // Nothing was selected before, so this only hides panel and circle and does not call on the
  // marches.
  Select(std::nullopt);
}

void SLGMapSelection::SelectMarch(int64_t marchId) {
  const SLGMarchRecord* march = view_.marches->FindMarch(marchId);
  // Checked before anything changes, so a refused march leaves the following as it was too.
  if (!march || !GetSLGPlayerById(march->senderId)) return;
  isFollow_ = true;
  // Has to come before UpdatePanelOf, which ignores a march that is not selected.
  Select(marchId);
  UpdatePanelOf(marchId);
}

void SLGMapSelection::ClearSelectMarch() { Select(std::nullopt); }

void SLGMapSelection::Select(std::optional<int64_t> marchId) {
  // The new id is stored before the names are updated, because UpdateName asks IsSelected: the old
  // march gets its name back and the new one loses it.
  const std::optional<int64_t> before = std::exchange(marchId_, marchId);
  panel_.Show("", marchId.has_value());
  circle_.Show("", marchId.has_value());
  if (before) view_.marches->UpdateName(*before);
  if (marchId) view_.marches->UpdateName(*marchId);
}

const SLGMarchRecord* SLGMapSelection::FindSelected() const {
  return marchId_ ? view_.marches->FindMarch(*marchId_) : nullptr;
}

void SLGMapSelection::OnUpdate(double) {
  if (!marchId_) return;
  const SLGMarchFigure* figure = view_.marches->FindFigure(*marchId_);
  // The figure can vanish while the march is still known, for instance when it becomes stationed.
  if (!figure) return ClearSelectMarch();
  // A view level that hides the figure hides the marks as well, but the march stays selected and
  // they return with it.
  panel_.Show("", figure->IsShown());
  circle_.Show("", figure->IsShown());
  const Offset place = figure->Model().PositionOf();
  panel_.Place("", place);
  circle_.Place("", place);
  if (!isFollow_) return;
  // Every move of the camera asks for the view again, so a march that stands where it is seen gets none.
  const Offset onScreen = view_.tiles.map.OnScreen("", place);
  // Both positions count: a march that stands still on the map but has shifted on the screen, as
  // after a zoom, is followed again.
  const Sighting now{place.x, place.y, onScreen.x, onScreen.y};
  // The exchange notes the new sighting in the same step. At first there is none to compare with,
  // so the camera always moves then.
  if (std::exchange(lastFollowed_, now) != now)
    view_.camera->MoveCameraToPos(view_.tiles.ScreenToTilePos(onScreen), 500ms);
}

void SLGMapSelection::OnSecond() {
  if (const SLGMarchRecord* march = FindSelected()) DrawTimeLeft(*march);
}

// The panel

void SLGMapSelection::UpdatePanelOf(int64_t marchId) const {
  if (!IsSelected(marchId)) return;
  // The march has to be known to the map here. SelectMarch looks it up first, and SLGMapMarches
  // calls this for an entry it holds.
  const SLGMarchRecord& march = *FindSelected();
  const SLGTargetState state = GetTargetState(GetSLGPlayerById(march.senderId));
  // A march of anyone else gets the skin for the time alone, without a hero line.
  state == SLGTargetState::Self ? DrawOwnPanel(march) : panel_.Skin("", "time");
  circle_.Skin("", ByTargetState<std::string_view>(state, "green", "blue", "red"));
  circle_.Play("", march.tramcar ? "collect" : "hero");
  DrawTimeLeft(march);
}

void SLGMapSelection::DrawOwnPanel(const SLGMarchRecord& march) const {
  const PanelLook look = LookOfOwn(march);
  panel_.Skin("", look.skin);
  if (!look.buttons.empty()) panel_.Skin("btn", look.buttons);
  if (look.hasHeroLine) DrawHeroLine(march);
}

void SLGMapSelection::DrawHeroLine(const SLGMarchRecord& march) const {
  const View line = panel_.At("hero_hpbar");
  line.Text("name_label", GetSLGPlayerName(march.senderId));
  line.Text("fighting_label", fmt::format("{} {}", slgPowerIcon, march.power));
  // The first hero stands for the whole army; without heroes the card stays as it was.
  if (!march.hero.empty()) UpdateHeroHead(line.At("army_card"), march.hero.front());
}

void SLGMapSelection::DrawTimeLeft(const SLGMarchRecord& march) const {
  // Both are needed: the walk holds the timing, and the state rules out a march that is fighting
  // or stationed.
  const bool isWalking =
      march.walking && (march.state == SLGTroopState::marching || march.state == SLGTroopState::backing);
  // Clears the time that an earlier state or another march has left in the label.
  if (!isWalking) return panel_.Text("time_label", "");
  const seconds left = timeutils::GetTimeLeft(*march.walking->timing);
  panel_.Text("time_label", "{T=rich/btn_consume_11_time.png} " + timeutils::FormatTimePeriod(left));
}

void SLGMapSelection::OpenOrder(int64_t button) const {
  const SLGMarchRecord* march = FindSelected();
  // The march may have left the map since the panel was drawn, and then the press does nothing.
  if (!march) return;
  // Button 1 recalls; the only other one, button 2, speeds up.
  if (button == recallButton) return OpenWindow(SLGMarchRetreatParams{.marchId = march->id});
  OpenWindow(SLGMarchSpeedParams{.selectMarch = *march});
}

}  // namespace game
