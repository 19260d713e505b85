/*
 * Reads from the last announced function which button or bar icon its spark should fly to, and
 * plays that flight. GetUnlockTarget answers whether the target is in a given window; with the
 * node found from its answer, PlayUnlockStartEff moves the spark there, lets it fade and hides it.
 */
#include "shared/hud/unlock_effect.h"
#include "core/config_data_model.h"
#include "core/text/stringutils.h"
#include "records/player/data_player.h"
#include "tables/ct_function_unlock.h"
#include "ui/motion.h"

namespace game {

std::optional<UnlockTarget> GetUnlockTarget(WindowId window) {
  const ct_function_unlock* function = GetFuncUnlockCfg(gPlayerData.funcUnlockEff);
  if (!function) return std::nullopt;
  // The pieces are window, kind and path: "12,1,menu/shop" would mean the button at "menu/shop" in
  // window 12. Fewer than three pieces, another window or a kind other than 1 and 2 give no
  // target.
  const std::vector<std::string> target = split(function->eff_target, ",");
  if (target.size() < 3 || ToNumber(target[0]) != static_cast<int64_t>(window)) return std::nullopt;
  for (const auto kind : {UnlockTarget::Button, UnlockTarget::IconOfBar}) {
    if (ToNumber(target[1]) == kind) return UnlockTarget{.kind = kind, .path = target[2], .skin = function->skin};
  }
  return std::nullopt;
}

void PlayUnlockStartEff(Screen& screen, const View& target) {
  static constexpr std::string_view name = "funcUnlockEff";
  const std::optional<View> earlier = screen.FindAdded(name);
  // The spark's node stays on the screen after its flight and is found by name the next time. That
  // is why it is put back at the origin and shown again: the last flight left it hidden at its
  // target.
  const View effect = earlier ? *earlier : screen.Add("", "unlock_new_features_eff.ani", 0, name);
  effect.Place("", {});
  effect.Show("", true);
  effect.Play("", "particle");

  const Size size = target.SizeOf();
  // The middle is taken in the target's own coordinates, (40, 20) for a node of 80 by 40, and goes
  // by way of screen coordinates into those of the layout where the spark moves.
  const Offset middle = screen.FromScreen("", target.OnScreen("", {size.width / 2, size.height / 2}));
  Motion(screen, effect).MoveTo(middle, 600ms, [&screen] {
    screen.PlayThen(name, "disappear", [&screen] { screen.Show(name, false); });
  });
}

}  // namespace game
