/*
 * Gives the parts of the HUD their common behaviour: taps that are checked against the tutorial, a
 * guarded opening, and drawing helpers for counts and animations. It also moves panels when the
 * tutorial orders it and hides them in a recorder build.
 */
#include "shared/hud/hud_part.h"
#include "core/guard.h"
#include "host/data_player.h"
#include "host/platform.h"
#include "ui/buttons.h"
#include "ui/lists/list.h"
#include "ui/motion.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

/// While the tutorial points at a button, the base lets no tap through but that one.
bool GuideAllowsTap(const WindowBase& hud) { return hud.IsGuideFocused() || !host::DataPlayer::IsInGuideStatus(); }

}  // namespace

void HudPart::OnHudButton(std::string_view path, std::string_view type, Action run) {
  // The tutorial is asked about inside the callback, at the moment of the tap, since it may begin
  // or end long after the button was registered.
  OnButtonShownBy(*this, path, type, [this, run = std::move(run)] {
    if (GuideAllowsTap(OwnWindow())) run();
  });
}

// Differs from the overload above in that the action receives the tapped button, so one action can
// serve all the ids.
void HudPart::OnHudButton(std::string_view type, const ButtonIds& ids, OnTap run) {
  OnButton(type, ids, [this, run = std::move(run)](const Button& button) {
    if (GuideAllowsTap(OwnWindow())) run(button);
  });
}

void OpenHudParts(const std::vector<std::shared_ptr<Screen>>& parts) {
  for (const auto& screen : parts) {
    // A screen that is no HudPart has no OnOpen and is passed over. Each part has a guarded call
    // of its own, so a failure in one does not end the loop.
    if (auto* part = dynamic_cast<HudPart*>(screen.get())) RunGuarded("a part of the HUD", [part] { part->OnOpen(); });
  }
}

void DrawHudCount(const View& button, int64_t count) {
  button.Show("reddot", count > 0);
  button.Show("amount", count > 0);
  button.Text("amount", count);
}

void PlayHudAnimation(const View& window, std::string_view animation) {
  if (animation == "enter" || animation == "out")
    window.Play("", animation);
  else if (!animation.empty())
    window.Hold("", animation, 0);
}

void FollowGuideOrder(Screen& screen, const SlidingPanel& panel,
                      const host::event_trigger_action_hide_show_main_city_ui_by_part& order) {
  constexpr double unitsPerSecond = 300;
  // An order names one panel, so a screen can pass on every order and those for other panels do
  // nothing.
  if (order.m_iUIPartId != panel.partId) return;
  // The target is worked out from the edge each time and not from where the panel stands, so a
  // repeated order to hide does not lift it twice. With the edge at y 700 and a lift of 120,
  // hiding leads to 820 and showing leads back to 700.
  Offset target = GetSafeAreaEdge(panel.side);
  if (order.m_bHide) target.y += panel.lift;
  const Motion motion(screen, screen.At(panel.path));
  if (order.m_bWithAnim) return motion.SlideTo(target, unitsPerSecond);
  // A slide from an earlier order might still be running and would carry the panel away from the
  // place set next.
  motion.Stop();
  screen.Place(panel.path, target);
}

void FollowRecorderMode(const View& panel) {
  if (host::GameConfig::IsForRecorder()) panel.Show("", host::GameConfig::IsShowRecorderUI());
}

}  // namespace game
