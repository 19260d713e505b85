/*
 * Picks one warning out of the known marches and shows it twice: as an event for the HUD and as a
 * coloured mask over the screen. UpdateSLGWarningTips derives it from gSLGData.slgMilitary and
 * hands it to OpenWarningTipsView, the single place that opens or closes the mask. A lost battle
 * is not derived from marches; it has to be passed in by a caller. The shared mask record keeps
 * the last warning, so that a lost battle is not painted over.
 */
#include "records/worldmap/slg_warning.h"
#include "core/events.h"
#include "core/own_player.h"
#include "core/settings.h"
#include "core/windows.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/window_633_slg_fail_mask.h"

namespace game {
namespace {

struct Mask {
  SLGWarning warning = SLGWarning::None;  // for which it was opened last
};
Mask& mask = NewRecord<Mask>();

/// An attack outweighs any reinforcement.
SLGWarning FindWarning() {
  SLGWarning warning = SLGWarning::None;
  for (const auto& [marchId, entry] : gSLGData.slgMilitary) {
    const SLGMarchRecord& march = *entry.march;
    if (!IsOwnPlayer(march.city->pid)) continue;
    // An attack ends the search, while a reinforcement is only noted, since a later march may
    // still be an attack.
    if (march.action == SLGAtkType::attack) return SLGWarning::Attack;
    if (march.action == SLGAtkType::reinforce) warning = SLGWarning::Reinforce;
  }
  return warning;
}

void TellHud(SLGWarning warning) {
  switch (warning) {
    case SLGWarning::None: return PushEvent(EVENT_TYPE::e_event_type_slg_warning_remove);
    case SLGWarning::Attack: return PushEvent(EVENT_TYPE::e_event_type_slg_warning_red);
    case SLGWarning::Reinforce: return PushEvent(EVENT_TYPE::e_event_type_slg_warning_blue);
    case SLGWarning::LostBattle: return;
  }
}

}  // namespace

void OpenWarningTipsView(SLGWarning warning) {
  const bool isWanted = Settings::getBool(PlayerKey("isWarning"), true);
  // With the setting off, attack and reinforcement become None, which also clears the HUD and
  // closes an open mask.
  if (!isWanted && warning != SLGWarning::LostBattle) warning = SLGWarning::None;
  TellHud(warning);
  // The moment of a lost battle ends by itself, and then UpdateSLGWarningTips shows what has come meanwhile.
  const bool showsLostBattle = mask.warning == SLGWarning::LostBattle && IsWindowShow(WindowId::SLGFailMask);
  // The HUD has been told by now, but mask.warning stays LostBattle, so further calls are held
  // back too.
  if (showsLostBattle && warning != SLGWarning::LostBattle) return;
  mask.warning = warning;
  if (warning == SLGWarning::None) return CloseWindow(WindowId::SLGFailMask);
  if (warning == SLGWarning::LostBattle) return OpenWindow(SLGFailMaskParams{.state = warning});
  OpenWindow(SLGFailMaskParams{.state = warning,
                               .aniStr = "slg_battle_screen_respire_mask.ani",
                               .skinStr = warning == SLGWarning::Attack ? "red" : "blue"});
}

void UpdateSLGWarningTips() { OpenWarningTipsView(FindWarning()); }

void ForgetSLGMilitary() {
  if (gSLGData.slgMilitary.empty()) return;
  // Cleared before the update, because FindWarning reads this same map and must come to None.
  gSLGData.slgMilitary.clear();
  UpdateSLGWarningTips();
  PushEvent(EVENT_TYPE::e_event_type_slg_update_military);
}

}  // namespace game
