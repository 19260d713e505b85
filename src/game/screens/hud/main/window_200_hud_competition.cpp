/*
 * Runs the battle button, whose single dot stands for the alliance war, the hero arena, the mine,
 * the expedition and the PVP season. The first four are checked from data at hand; the season is
 * fetched only when none of them lights the dot already.
 */
#include "core/text/localization.h"
#include "records/alliance/data_corps_battle.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "records/player/data_function_unlock.h"
#include "screens/hud/main/window_200_hud.h"

namespace game {
namespace {

constexpr const char* button = "right_bottom/battle_anim";

class Competition final : public HudPart {
 public:
  explicit Competition(WindowBase& hud) : HudPart(hud) {
    using enum EVENT_TYPE;
    At(button).Text("name_label", tr("loc_battle"));
    OnHudButton(button, "jingjichang", [] { OpenWindow(WindowId::Arena); });
    // A new level may open the warlord function, so its data is requested here as on opening.
    OnEvent(e_event_type_player_level_up, [this] { OnOpen(); });
    for (const EVENT_TYPE event :
         {e_event_type_corps_battle_red_point_refresh, e_event_type_ore_red_point_refresh,
          e_event_type_expedition_wipe_success, e_event_type_hero_arena_free_challenge_times_update,
          e_event_type_hero_arena_red_point_update, e_event_type_pvp_red_point_update,
          e_event_type_span_day_activity}) {
      OnEvent(event, [this] { RefreshDot(); });
    }
  }

 private:
  void OnOpen() override {
    // Requested only while it is missing, so repeated calls do not ask again.
    if (IsFuncOpen(FUNC_UNLOCK_TYPE::warlordEasy) && !gBattleData.warLordData) RequestWarlordData();
    RefreshDot();
  }

  void Fetch() override { OnOpen(); }

  static bool IsLitWithoutSeason() {
    return IsShowCorpsBattleRedPoint() || IsShowHeroArenaRedPoint() || IsShowOreRedPoint() ||
           IsShowExpeditionRedPoint();
  }

  void RefreshDot() {
    // Remembered for OnSecond, which compares against it.
    isLitWithoutSeason_ = IsLitWithoutSeason();
    if (!isLitWithoutSeason_) FetchSeasonForDot();
    Redraw();
  }

  void UpdateUI() override { At(button).Show("reddot", IsLitWithoutSeason() || IsShowPVPRedPoint()); }

  /// The mine's dot is lit until the barracks have trained.
  void OnSecond() override {
    // Acts only on a change; otherwise an unlit dot would fetch the season every second.
    if (IsLitWithoutSeason() != isLitWithoutSeason_) RefreshDot();
  }

  bool isLitWithoutSeason_ = false;
};

}  // namespace

std::shared_ptr<HudPart> MakeHudCompetition(WindowBase& hud) { return std::make_shared<Competition>(hud); }

}  // namespace game
