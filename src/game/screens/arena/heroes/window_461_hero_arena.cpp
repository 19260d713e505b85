/*
 * Frames the hero arena's main window. The three columns are parts that draw themselves from the
 * arena's record, while this class handles the rules, the way back and the fetching of new data.
 */
#include "screens/arena/heroes/window_461_hero_arena.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/arena/data_hero_arena.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "ui/full_screen.h"
#include "ui/window.h"

namespace game {
namespace {

/// The hero arena in its current period, as it was fetched before the opening.
class WindowHeroArena final : public WindowBase {
 public:
  WindowHeroArena() : WindowBase("ui_arena.ani") {
    TakeWholeScreen(*this);
    Text("back_anim/btn_label", tr("loc_commander_battle"));
    PlaceAfter("back_anim/info_anim", "back_anim/btn_label", 20);
    ClosesOn("back");
    OnButton("xinxi", ShowsRules("loc_commander_battle_rules"));
    parts = {MakeArenaScoreRewards(*this), MakeArenaRanking(*this), MakeArenaOwnStanding(*this)};
    RedrawOn({heroArenaFetched});
  }

 private:
  void OnOpen() override {
    // The event goes out when the opening animation has ended, not when the window opens.
    PlayThen("", "Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_hero_arena_ui); });
  }

  void Fetch() override { RequestHeroArenaData(); }

  void OnSecond() override {
    // Checked every second against the end in the record, so that the next period is fetched while
    // the window stays open.
    if (nextPeriod_.ComesDue(gHeroArenaData.groupInfo.endAt)) Fetch();
  }

  timeutils::Reminder nextPeriod_;
};

}  // namespace
REGISTER_WINDOW(HeroArena, WindowHeroArena);

}  // namespace game
