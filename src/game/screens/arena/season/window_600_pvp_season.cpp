/*
 * Shows the season's home screen and starts the search for an opponent. Prepare hands the season
 * and the star count to the reward track and then redraws; UpdateUI fills the screen and ends in
 * OnSecond, which writes the countdowns, attacks and shield. The window itself keeps no copy of
 * the season's data but asks GetSeason and GetSeasonEnds each time, and a change of day leads
 * through Fetch back to Prepare. A tap on the search button goes to BeginMatchPlayer, which checks
 * season, attacks and shield in that order.
 */
#include <algorithm>
#include "core/config_model_group.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_player.h"
#include "records/battle/data_battle.h"
#include "records/heroes/hero_quality.h"
#include "screens/arena/season/season.h"
#include "screens/arena/season/season_openers.h"
#include "screens/arena/season/window_600_pvp_season_track.h"
#include "screens/arena/season/window_605_pvp_battle_shield.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/guide/guide_focus.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero.h"
#include "tables/ct_seasons_config.h"
#include "ui/full_screen.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

using std::chrono::floor;

const ct_seasons_config& Config() { return RowOrBlank<ct_seasons_config>(GetSeasonId()); }
/// The settlement, and all the time after it.
bool IsOver() { return timeutils::ServerTime() > GetSeasonEnds().season; }
/// A lower tier may allow fewer than the player has used already.
int64_t GetAttacksLeft() { return std::max<int64_t>(GetPvpAttackLimit() - GetSeason().attacked, 0); }
seconds GetShieldLeft() { return timeutils::GetTimeLeft(GetSeason().protectEndTime); }
/// The hours that an attack takes off the player's own shield.
int64_t GetShieldCost() { return floor<std::chrono::hours>(std::max(GetSeason().protectReduceTime, 0ms)).count(); }

void OpenAttackReports() { OpenPvpBattleReportUI(PvpReportTab::Attacks); }
// An id of 0 asks for a new opponent, while the report list passes the id of a record to fight
// back.
void FindOpponent() { RequestPvpBeginMatch(/*fightBackId=*/0); }

/// The home of the city-attack season: its hero, the player's tier, shield and rewards, and the search for an opponent.
class WindowPvpSeason final : public WindowBase {
 public:
  WindowPvpSeason() : WindowBase("ui_pvp_competition_season.ani") {
    TakeWholeScreen(*this);
    FitToScreen();
    Text("log_anim/btn_label", tr("loc_seasons_battle_log"));
    Text("box_anim/btn_label", tr("loc_seasons_rank_rewards"));
    Text("btn/btn_label", tr("loc_seasons_search"));
    for (const char* unused : {"explain", "log_anim/reddot", "box_anim/reddot"}) Show(unused, false);
    ClosesOn("fanhui");
    OnButton("fangda", [] { OpenWindow(HeroDetailParams{.modelId = Config().hero}); });
    OnButton("rizhi", OpenAttackReports);
    OnButton("junxian", [] { OpenWindow(WindowId::PvpMilitaryRanking); });
    OnButton("box", [] { OpenWindow(WindowId::PvpRankReward); });
    OnButton("sousuo", BeginMatchPlayer);
    OnButton("tishi", [] {
      // Without a running shield the tap does nothing.
      if (const seconds left = GetShieldLeft(); left > 0s) OpenWindow(PvpBattleShieldParams{left});
    });
    OnEvent(EVENT_TYPE::e_event_type_task_focus_pvp_match_button, [this] { FocusOneButton(At("btn")); });
    OnEvent(EVENT_TYPE::e_event_type_replay_finish_openlog, OpenAttackReports);
    OnEvent(EVENT_TYPE::e_event_type_span_day_time_stamp, [this] { Fetch(); });
    // The member's own initializer has already run when the constructor's body starts, so the
    // track exists here.
    parts = {track_};
  }

 private:
  // Positions count from the middle of the screen. A safe area of 1000 by 600 puts "top_left" at
  // (-500, 300) and "left_down" at (-500, -300), while "right" moves sideways only and keeps its
  // height.
  void FitToScreen() {
    const double right = GetSafeAreaSize().width / 2, top = GetSafeAreaSize().height / 2;
    CoverScreen(At("mask"));
    Place("top_left", {-right, top});
    Place("left_down", {-right, -top});
    Place("right", {right, PositionOf("right").y});
  }

  void OnOpen() override {
    PlayThen("", "into", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_pvp_ui); });
    Prepare();
    RunLater(10ms, OpenPvpTierChangeUI);
  }

  void Fetch() override {
    // The answer runs Prepare rather than Redraw alone, because the track's cells depend on the
    // season and the star count.
    RequestPvpSeasonInfo(WhileOpen([this] { Prepare(); }));
  }

  void Prepare() {
    // The track has to be rebuilt before the redraw, since it draws from the cells made here.
    track_->Prepare(GetSeasonId(), GetSeason().active);
    Redraw();
  }

  void UpdateUI() override {
    DrawFeaturedHero();
    Text("rewards_intro_label", tr("loc_seasons_rewards_intro", Config().badge));
    Text("title_label", tr("loc_season_title", GetSeasonId()));
    Skin("military_rank", "not_ranking");
    ShowTier(At("military_rank"), GetOwnTier());
    Text("military_rank/badge_label", host::DataPlayer::GetBadge());
    // The cost is rounded down to whole hours: 90 minutes show as 1, and a negative time as 0.
    Text("time_skill", tr("loc_seasons_protect_time_deduct", GetShieldCost()));
    // Fills the timed labels together with the rest instead of leaving them blank until the next
    // tick.
    OnSecond();
  }

  void DrawFeaturedHero() {
    const ct_hero& hero = RowOrBlank<ct_hero>(Config().hero);
    Picture("bg", fmt::format("season_{}/bg.png", GetSeasonId()));
    Skin("flag_country", GetNationName(hero.nation));
    ShowHeroFigure(*this, At("commander_role"), hero.hero_id);
    Skin("name_anim", GetHeroQualityBgSkinName(hero.quality));
    ShowSeasonHeroPlate(At("name_anim"), hero.hero_id);
  }

  void OnSecond() override {
    const SeasonEnds ends = GetSeasonEnds();
    const char* prefix = IsOver() ? "loc_seasons_settlement_countdown" : "loc_seasons_countdown_no_para";
    // The target switches with the prefix: up to the season's end the label counts down to that,
    // afterwards to the settlement.
    const seconds left = timeutils::GetTimeLeft(IsOver() ? ends.settlement : ends.season);
    Text("time_label", tr(prefix) + timeutils::FormatDaysAndTime(left));
    Text("times_label", tr("loc_seasons_match_times", GetAttacksLeft()));
    // Grey changes only the look. The button still takes taps, and BeginMatchPlayer answers them
    // with the reason.
    Skin("btn", IsOver() || GetAttacksLeft() <= 0 ? "grey_kc1" : "blue_kc1");
    const seconds shield = std::max(GetShieldLeft() - 1s, 0s);  // what will be left when the label is written next
    // With 1 s left the reduced value is 0 and the shield is hidden. BeginMatchPlayer goes by the
    // full time left.
    Show("shield", shield > 0s);
    Text("time_shield", timeutils::FormatTimePeriod(shield));
  }

  // The refusals come first, so nobody is asked to give up shield time for an attack that can't be
  // made. With a shield the search starts only from the dialog's OK, without one at once.
  static void BeginMatchPlayer() {
    if (IsOver()) return Warn("loc_seasons_over");
    if (GetAttacksLeft() <= 0) return Warn("loc_pvp_no_times_tips");
    if (GetShieldLeft() <= 0s) return FindOpponent();
    OpenWindow(ConfirmDialogParams{.content = tr("loc_seasons_tips_1", GetShieldCost()),
                                   .onOK = FindOpponent,
                                   .title = tr("loc_title_tips"),
                                   .isClosedByEvent = true});
  }

  const std::shared_ptr<SeasonTrack> track_ = std::make_shared<SeasonTrack>(*this);
};

}  // namespace
REGISTER_WINDOW(PvpSeason, WindowPvpSeason);

}  // namespace game
