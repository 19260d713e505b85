/*
 * Shows the player's own troop on the HUD: his head and frame, the bar of its defence, and whether
 * it walks, waits or defends. A full draw chooses among the three from GetOwnMarch() and
 * stayPointId, and the chosen method writes the skin and the labels. Every second the tick
 * rewrites only the time left of a march under way. The button for calling the troop back stands
 * in the window outside this panel, so it is reached through OwnWindow() and has to be hidden and
 * placed separately.
 */
#include <algorithm>
#include "core/enums.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle_field.h"
#include "records/player/data_cosmetic.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_752_corps_battle_map_route.h"
#include "screens/alliance/war/window_753_corps_battle_hud.h"
#include "shared/players/player_icons.h"
#include "tables/ct_corps_war_addition.h"
#include "ui/controls/progress_bar.h"

namespace game {
namespace {

using enum ZULAvaMarchState;

constexpr const char* stateLabel = "player_head_anim/lv_label";

std::string NameAndPlaceOf(int64_t pointId) { return GetCorpsPointName(pointId) + GetCorpsPointCoordinates(pointId); }

/// What the bar stands for: the bonus is the part that is left empty.
int64_t GetFullDefence(int64_t defence) {
  constexpr int64_t topLevel = 3;
  const int64_t level = GetBenefitsLevel();
  // Without a bonus the bar is measured against the defence itself and so is full.
  if (level == 0) return defence;
  const auto& bonuses = Table<ct_corps_war_addition>();
  const int64_t base = GetCorpsConstValue(CORPS_CONST_KEY::corps_battle_init_defense_value);
  // The cap is the starting defence with the top bonus. With a base of 100 and additions of 20 at
  // level 1 and 60 at level 3, a defence of 100 at level 1 is measured against 120, while 150
  // would give 170 and is held to 160.
  return std::min(defence + bonuses.at(level).addition, base + bonuses.at(topLevel).addition);
}

class TroopPanel final : public CorpsBattlePanel {
 public:
  explicit TroopPanel(WindowBase& hud) : CorpsBattlePanel(hud, "player_head_anim") {
    using enum EVENT_TYPE;
    RedrawOn({e_event_type_corps_battle_march_refresh, e_event_type_corps_battle_march_delete,
              e_event_type_corps_battle_player_refresh});
  }

 private:
  void DrawPanel() override {
    const CorpsBattleStore& war = gCorpsBattleData;
    UpdatePlayerHeadAndFrame(
        At("player_head_anim"),
        {.headId = gCosmeticData.useHead.cfgId, .frameId = gCosmeticData.useFrame.cfgId, .skin = "world_chat"});
    DrawDefence();

    const AvaMarch* march = GetOwnMarch();
    // Hidden before the state is chosen, so that a button from an earlier draw does not outlive
    // its state; DrawWaiting and DrawWalking show it again where it applies.
    RecallButton().Show("", false);
    // A staying march counts as waiting only away from the own headquarters. No march, a stay at
    // the headquarters and the other march states all end in DrawDefending.
    if (march && march->state == march_walking)
      DrawWalking(*march);
    else if (march && march->state == march_staying && war.stayPointId != war.selfHQId)
      DrawWaiting();
    else
      DrawDefending();
    // Comes last because the button is placed after desc_label, whose text has only just been
    // written by the chosen method.
    OwnWindow().PlaceAfter("march_state", "player_head_anim/desc_label", 20);
  }

  View RecallButton() const { return OwnWindow().At("march_state"); }

  void DrawDefending() {
    Skin("", "defense");
    Text(stateLabel, tr("loc_corps_war_troops_in_defend"));
    Text("name_label", GetCorpsPointName(gCorpsBattleData.stayPointId));
    Text("desc_label", GetCorpsPointCoordinates(gCorpsBattleData.stayPointId));
  }

  void DrawWaiting() {
    Skin("", "standby");
    Text(stateLabel, tr("loc_corps_war_troops_waiting"));
    Text("name_label", NameAndPlaceOf(gCorpsBattleData.stayPointId));
    Text("desc_label", tr("loc_corps_war_troops_waiting_tips"));
    RecallButton().Show("", true);
    RecallButton().Text("name_label", tr("loc_corps_war_button_1"));
  }

  void DrawWalking(const AvaMarch& march) {
    Skin("", "march");
    Text(stateLabel, tr("loc_corps_war_troops_moving"));
    DrawMarchTime(march);
    RecallButton().Text("name_label", tr("loc_corps_war_button_2"));

    const int64_t target = gCorpsBattleData.moveTargetPointId;
    // With no way, or one that starts at the target, there are no two ends to name. Only the point
    // of stayPointId is written then, and the button stays hidden.
    if (march.point.empty() || march.point.front().id == target)
      return Text("name_label", GetCorpsPointName(gCorpsBattleData.stayPointId));
    const std::string from = NameAndPlaceOf(march.point.front().id), to = NameAndPlaceOf(target);
    // An end-anchored march has its two names and the arrow swapped. It also leaves before the
    // last line, so its button stays hidden.
    if (IsEndAnchored(march)) return Text("name_label", to + "{T=rich/arrow_right_green_10.png}" + from);
    Text("name_label", from + "{T=rich/arrow_left_green_10.png}" + to);
    RecallButton().Show("", true);
  }

  static seconds TimeLeftOf(const AvaMarch& march) {
    // Dereferences the timing, so a walking march must carry one; both ways here look at walking
    // marches only.
    return timeutils::GetTimeLeftRoundedUp(timeutils::GetExactEnd(*march.timing));
  }

  void DrawMarchTime(const AvaMarch& march) {
    Text("desc_label", tr("loc_corps_war_troops_moving_tips", timeutils::FormatDaysAndTime(TimeLeftOf(march))));
  }

  void DrawDefence() {
    constexpr double barWidth = 120;
    const int64_t defence = gCorpsBattleData.player.defendValue, full = GetFullDefence(defence);
    Text("exp_label", tr("loc_corps_war_troops_in_defend_tips", defence));
    // A full value of 0 gives nothing to measure against, so the bar is set to no width instead.
    full > 0 ? DrawProgressBar(At("exp_progress"), barWidth, defence, full) : Width("exp_progress", 0);
  }

  void OnTick() override {
    const AvaMarch* march = GetOwnMarch();
    // When the time has run out the label keeps its last text, until a redraw shows the troop's
    // next state.
    if (march && march->state == march_walking && TimeLeftOf(*march) > 0s) DrawMarchTime(*march);
  }
};

}  // namespace

std::shared_ptr<HudPart> MakeCorpsBattleTroopPanel(WindowBase& hud) { return std::make_shared<TroopPanel>(hud); }

}  // namespace game
