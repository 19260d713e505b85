/*
 * Runs the main battle HUD from the preparation to the result. MakeParts creates one BattleCourse,
 * which BattleFlow and the cards share, so that they see the same end, stars and destruction.
 * BattleFlow draws the countdown, score and stars from the world's events, and takes the taps on
 * speed and retreat. A fight ends through ConcludeBattle, which sets hasEnded, pauses the world
 * and calls FinishBattle; Leave is the other way out, before the fight. A battle that is only
 * watched gets the events but no buttons.
 */
#include "screens/battle/hud/window_910_battle_hud.h"
#include <cmath>
#include <utility>
#include "core/rounding.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "records/battle/data_battle_finish.h"
#include "records/player/data_attribute_buff.h"
#include "screens/battle/hud/weapon_cards.h"
#include "ui/placed.h"

namespace game {
namespace {

using host::BattleVariables;

constexpr int64_t destroyMainGoal = 2, destroyPercentGoal = 3;  // kinds of an expedition's star goals

// Rounded down, so a share of 0.499 counts as 49 and does not reach a goal of 50 percent.
int64_t ToPercent(double share) { return ToWhole(RoundDown(100 * share)); }

BattleKind GetKind(const BattleInitConfig& config) {
  // A config without a type falls back to Match here and to WorldMapPoint below.
  if (config.isPvP) return {BattleMode::PVP, config.pvpType.value_or(BattlePvpType::Match)};
  return {BattleMode::PVE, config.pveType.value_or(BattlePveType::WorldMapPoint)};
}

/// From the preparation to the end: the time, the speed, the stars and the retreat.
class BattleFlow final : public BattleHudPart {
 public:
  BattleFlow(BattleHud& hud, GameBattle& battle, std::shared_ptr<BattleCourse> course)
      : BattleHudPart(hud, battle), course_(std::move(course)) {
    world.attachListenerBattle(Listener([this](auto event, const auto& values) { OnBattleEvent(event, values); }));
    battle.buildEventListener = Listener([this](const auto&, std::string_view event, const auto& variables) {
      if (event == "on_damaged") AddDamage(variables.getVarFloat("damage"));
    });
    // A watched battle needs only the two listeners above.
    if (!isFought_) return;

    OnButton("queren", [this] {
      if (AcceptTap(OwnWindow(), world, *course_)) Retreat();
    });
    OnButton("jiasu", [this] {
      if (AcceptTap(OwnWindow(), world, *course_)) ChangeSpeed();
    });
    ForwardInputs();
    DrawPreparation();
  }

 private:
  // Time

  void DrawPreparation() {
    const BattleInitConfig& config = battle.initConfig;
    Play("countdow", "time");
    Text("countdow/countdown_label", tr("loc_beforeTheBattleStart"));
    DrawRetreatButton("loc_endbattle", "red0");
    SetDestruction(0);
    CleanStar(*this);
    UpdateBattleSpeed();
    ShowRecordLabel(
        *this, fmt::format("{}\n战斗版本:V{}\n关卡文件：{}", config.recordId, GetBattleVersion(), config.levelName));
  }

  void BeginFight() {
    countdown_.BeginFight();
    Text("countdow/countdown_label", tr("loc_resttime"));
    Text("btn_anim/btn_label1", tr("loc_retreat"));
    if (course_->kind.IsAgainstBoss()) {
      Play("countdow", "integral");
      scoreLabel_.Text("", 0);
    } else if (course_->kind.IsExpedition()) {
      Play("countdow", "star_decide");
      // Also fills starCondition_; while that is empty, GetExpeditionStarNum counts 0 stars.
      UpdateExpeditionStarInfo();
    } else {
      Play("countdow", "star");
    }
  }

  void OnUpdate(double) override {
    constexpr seconds syncPeriod{10};
    if (!isFought_ || course_->hasEnded || !countdown_.IsRunning()) return;
    if (const auto time = countdown_.Poll()) {
      Text("countdow/time_label", course_->kind.IsAgainstBoss() ? tr("loc_badarmy_time_left", *time) : *time);
    }
    // As lastSyncTime_ starts at 0 and not at the current time, the first sync need not wait ten
    // seconds; the later ones are at least that far apart.
    if (const milliseconds now = timeutils::ServerTime(); now - lastSyncTime_ >= syncPeriod) {
      lastSyncTime_ = now;
      FreshBattleSyncToServer(GetBattleRecord(battle, *course_));
    }
  }

  void ChangeSpeed() {
    constexpr int64_t highestSpeed = 3;
    if (!IsVipFuncOpen(ENUM_BUFFER_TYPE::BUFFER_TYPE_BATTLE_SPEED, /*showTip=*/true)) return;
    // Goes 1, 2, 3 and back to 1, as 3 % 3 + 1 is 1.
    battleSpeed_ = battleSpeed_ % highestSpeed + 1;
    UpdateBattleSpeed();
  }

  void UpdateBattleSpeed() {
    Skin("speed_anim", battleSpeed_ > 1 ? "effect" : "ordinary");
    Text("speed_anim/desc_label", fmt::format("X{}", battleSpeed_));
    battle.PlaySpeed(battleSpeed_);
  }

  // What the battle reports

  void OnBattleEvent(std::string_view event, const BattleVariables& variables) {
    // Comes before the check of hasEnded, because Retreat has concluded the battle by the time the
    // world reports this.
    if (event == "on_retreat_done") return ReportBattleInput(world, "retreat done");
    if (course_->hasEnded) return;
    if (event == "on_battle_start") return BeginFight();
    if (event == "on_supply_add") return FlySupply(*this, world, variables);
    if (event == "on_battle_win") return OnOutcome(true, variables);
    if (event == "on_lose_battle") return OnOutcome(false, variables);
    if (event == "on_update_team_status_done") return OnDestruction(variables.getVarFloat("destroy_rate"));
    if (event == "on_add_star_destroy_half_done") return OnStar(/*hasHqFallen=*/false, variables);
    // Destroying everything includes the HQ, so both events count as its fall.
    if (event == "on_add_star_destroy_all_done" || event == "on_add_star_destroy_hq_done") OnStar(true, variables);
  }

  void OnDestruction(double rate) {
    SetDestruction(rate);
    // Reads the percentage that SetDestruction has just stored. Other kinds of battle get their
    // stars from the star events alone.
    if (course_->kind.IsExpedition()) UpdateBattleStar(GetExpeditionStarNum(course_->DestroyedPercent()));
  }

  void SetDestruction(double rate) {
    course_->buildDestroyRate = rate;
    Text("countdow/odds_label", fmt::format("{}%", course_->DestroyedPercent()));
  }

  void AddDamage(double damage) {
    totalDamaged_ += damage;
    // The score is the root of all damage, rounded down: 120 gives 10 and 121 gives 11. The label
    // is written only when it changes.
    const int64_t score = ToWhole(std::floor(std::sqrt(totalDamaged_)));
    if (std::exchange(course_->totalScore, score) != score) scoreLabel_.Text("", score);
  }

  // Stars

  void OnStar(bool hasHqFallen, const BattleVariables& variables) {
    if (!course_->kind.IsExpedition()) return UpdateBattleStar(variables.getVarInt("stars"));
    // In an expedition the goals decide, and OnDestruction already checks the percentages; only
    // the fall of the HQ adds something new.
    if (!hasHqFallen) return;
    // Set first, as GetExpeditionStarNum reads it.
    hqIsDead_ = true;
    UpdateBattleStar(GetExpeditionStarNum(ToPercent(variables.getVarFloat("destroy_rate"))));
  }

  void UpdateBattleStar(int64_t reported) {
    const int64_t stars = std::min(reported, mostBattleStars);
    if (stars <= 0 || stars == course_->starNum) return;
    // From 1 star to 3 this lights stars 2 and 3; the first is lit already.
    for (int64_t star = course_->starNum + 1; star <= stars; ++star) LightStar(*this, star);
    course_->starNum = stars;
    if (isFought_) RequestSyncBattleStarToServer(stars);
  }

  void UpdateExpeditionStarInfo() {
    const auto goals = GetExpeditionStarGoals();
    if (!goals) return;
    starCondition_ = *goals;
    for (int64_t star = 1; star <= mostBattleStars; ++star) {
      const View label = At(fmt::format("countdow/star{}_label", star));
      label.Show("", star <= std::ssize(*goals));
      if (star <= std::ssize(*goals))
        label.Text("", tr("loc_expedition_star_goal", star) + Describe((*goals)[star - 1]));
    }
  }

  static std::string Describe(const Amount& goal) {
    if (goal.id == destroyMainGoal) return tr("loc_expedition_star_destroy_main");
    return tr("loc_expedition_star_destroy_per", fmt::format("{}%", goal.count));
  }

  // Counts the goals that are met, in whatever order. With goals of 50 percent, the main building
  // and 100 percent, 60 percent with the HQ fallen gives 2, and the HQ alone at 30 percent gives
  // 1.
  int64_t GetExpeditionStarNum(int64_t percent) const {
    return std::ranges::count_if(starCondition_, [&](const Amount& goal) {
      if (goal.id == destroyMainGoal) return goal.count == 1 && hqIsDead_;
      return goal.id == destroyPercentGoal && goal.count <= percent;
    });
  }

  // The end

  void DrawRetreatButton(const char* caption, const char* skin) {
    Text("btn_anim/btn_label1", tr(caption));
    Skin("btn_anim", skin);
  }

  /// Once the fight has begun it takes two taps.
  void Retreat() {
    // Before the fight a PVP battle is concluded as lost, while a PVE one is left as unfought.
    if (!countdown_.IsFighting()) return course_->kind.battleMode == BattleMode::PVP ? ConcludeBattle(false) : Leave();
    // The first tap only asks, by changing the button. Nothing disarms it again, so a second tap
    // at any later time retreats.
    if (!std::exchange(isRetreatArmed_, true)) return DrawRetreatButton("loc_confirm_question", "blue0");
    world.triggerRetreat();
    ReportBattleInput(world, "retreat");
    // A retreat counts as a win once there is a star.
    ConcludeBattle(course_->starNum > 0);
  }

  void Leave() {
    course_->hasEnded = true;
    QuitBattle(course_->kind, {.isUnfought = true});
  }

  void OnOutcome(bool isWin, const BattleVariables& variables) {
    // A win against a boss keeps the destruction that was last reported.
    if (!isWin || !course_->kind.IsAgainstBoss()) course_->buildDestroyRate = variables.getVarFloat("destroy_rate");
    if (!isFought_ && isWin) PushEvent(host::event_trigger_event_battle_end{.m_battleWin = true});
    // During a retreat the outcome is left to Retreat, which judges it by the stars.
    if (isFought_ && !world.isRetreating()) ConcludeBattle(isWin);
  }

  void ConcludeBattle(bool isWin) {
    // A second outcome is dropped here, so FinishBattle runs once for each battle.
    if (std::exchange(course_->hasEnded, true)) return;
    world.pause(true);
    FinishBattle(battle, *course_, isWin);
  }

  const std::shared_ptr<BattleCourse> course_;
  const bool isFought_ = IsFoughtByPlayer(battle);
  const Kept scoreLabel_{At("countdow/integral_number_label")};
  BattleCountdown countdown_{world};
  milliseconds lastSyncTime_{};
  int64_t battleSpeed_ = 1;
  double totalDamaged_ = 0;  // of the buildings
  bool isRetreatArmed_ = false;
  bool hqIsDead_ = false;
  std::vector<Amount> starCondition_;
};

constexpr HudGroup groups[] = {
    {"left_top", HudGroup::Left, HudGroup::Top},
    {"left_center", HudGroup::Left, HudGroup::Middle},
    {"left_bottom", HudGroup::Left, HudGroup::Bottom},
    {"center_top", HudGroup::Center, HudGroup::Top},
    {"center_bottom", HudGroup::Center, HudGroup::Bottom, /*lift=*/15},
    {"right_top", HudGroup::Right, HudGroup::Top},
    {"right_center", HudGroup::Right, HudGroup::Middle},
    {"right_bottom", HudGroup::Right, HudGroup::Bottom},
};

class WindowBattleHud final : public BattleHud {
 public:
  WindowBattleHud() : BattleHud("ui_battlefield.ani", groups) {
    LeaveHudAlone();
    Text("tips/tips", tr("loc_battle_hud_atk_tips"));
    Text("btn_anim/btn_label2", "");
    Text("countdow/integral_label", tr("loc_activity_boss_score"));
    // Stands there until the countdown writes its first time.
    Text("countdow/time_label", "4:59");
    CleanReward(*this);
  }

 private:
  Parts MakeParts(GameBattle& battle) override {
    const auto course = std::make_shared<BattleCourse>(BattleCourse{.kind = GetKind(battle.initConfig)});
    Parts made = {std::make_shared<BattleFlow>(*this, battle, course), MakeBattleCards(*this, battle, course)};
    // The panels get only the kind, and only when the player fights.
    if (IsFoughtByPlayer(battle)) made.push_back(MakeBattlePanels(*this, battle, course->kind));
    return made;
  }
};

}  // namespace

int64_t BattleCourse::DestroyedPercent() const { return ToPercent(buildDestroyRate); }

bool AcceptTap(WindowBase& hud, const host::BattleWorld& world, const BattleCourse& course) {
  // Comes before the answer, so even a refused tap frees the guide's focus.
  hud.ReleaseGuideFocus(/*locksScreen=*/false);
  return !world.isRetreating() && !course.hasEnded;
}

REGISTER_WINDOW(BattleHud, WindowBattleHud);

}  // namespace game
