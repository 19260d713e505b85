/*
 * Runs the HUD of battles between heroes, with one part, HeroBattle, that exists only when the
 * player fights. It makes cards for the own heroes, sums the hit points of either side, and
 * connects the energy bars to the cards just made. Hero events then go to the cards and sums,
 * battle events to the countdown and the end. Auto play and speed are read from Settings at each
 * use, so a button writes there and lets an Update method draw the result. Retreat, win and loss
 * meet in ConcludeBattle, which lets only the first through.
 */
#include <cmath>
#include <utility>
#include "core/rounding.h"
#include "core/settings.h"
#include "core/share.h"
#include "core/tables.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_army.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/battle/data_battle_finish.h"
#include "records/modes/data_expedition.h"
#include "records/player/data_player_profile.h"
#include "screens/battle/hud/hero_cards.h"
#include "screens/battle/results/window_911_battle_result.h"
#include "shared/players/player_icons.h"
#include "tables/ct_expedition_information.h"

namespace game {
namespace {

using namespace host::GAME_ENTITY_SIDE;
using host::BattleVariables;

// The player's settings, for the arena and the expedition alike
std::string AutoKey() { return PlayerKey("Hero_Arena_Battle_Auto"); }
std::string SpeedKey() { return PlayerKey("Hero_Arena_Battle_Speed"); }
bool IsAuto() { return Settings::getBool(AutoKey(), false); }
int64_t GetSpeed() { return Settings::getInteger(SpeedKey(), 1); }

/// The hit points of one side's heroes together, on the bar below its head.
class TeamHp {
 public:
  // Full until the first change of hit points, as no hero has been added yet.
  explicit TeamHp(const View& head) : label_(head.At("exp_label")), bar_(head.At("exp_progress")) { Show(1); }

  void Add(const BattleEntityVars& hero) {
    maxHp_ += hero.hp;
    hp_[hero.build_id] = hero.hp;
  }

  void OnHpChanged(const BattleVariables& hero) {
    // Replaces the one hero's value and adds all up again: with 300 and 100 at the start, a fall
    // of the first to 100 leaves 200 of 400, drawn as 50% and a width of 69.
    hp_[hero.getVarInt("build_id")] = hero.getVarFloat("cur_hp");
    double sum = 0;
    for (const auto& [buildingId, hp] : hp_) sum += hp;
    if (maxHp_ != 0) Show(ShareOf(sum, maxHp_));
  }

 private:
  void Show(double share) const {
    constexpr double fullWidth = 138;
    label_.Text("", fmt::format("{}%", ToWhole(RoundDown(100 * share))));
    bar_.Width("", fullWidth * share);
  }

  Kept label_, bar_;
  double maxHp_ = 0;
  std::map<int64_t, double> hp_;  // by building, as two heroes may be of one model
};

/// The heroes of both sides are on the field from the start, and the world lists them all as defenders.
class HeroBattle final : public BattleHudPart {
 public:
  HeroBattle(BattleHud& hud, GameBattle& battle)
      : BattleHudPart(hud, battle), cards_(*this, hud, battle, HeroCards::Banners::OneForEachHero) {
    OnButton("chetui", [this] { AskToRetreat(); });
    OnButton("zidong", [this] {
      Settings::setBool(AutoKey(), !IsAuto());
      UpdateIsAutoBattle();
    });
    OnButton("jiasu", [this] {
      // Switches between 1 and 2; another stored value is left alone.
      if (const int64_t speed = GetSpeed(); speed == 1 || speed == 2)
        Settings::setInteger(SpeedKey(), speed == 1 ? 2 : 1);
      UpdateBattleSpeed();
    });
    world.attachListenerBattle(Listener([this](std::string_view event, const auto&) { OnBattleEvent(event); }));
    battle.heroEventListener =
        Listener([this](const auto&, std::string_view event, const auto& variables) { OnHeroEvent(event, variables); });
    ForwardInputs();

    AddHeroes();
    ConnectEnergyBars();
    // The rivals cast by themselves from the start, while the player's switch in
    // UpdateIsAutoBattle sets the attackers' strategy.
    world.setAICastStrategy(GAME_ENTITY_SIDE_DEFENDER, true);
    UpdateIsAutoBattle();
    UpdateBattleSpeed();
    UpdateTimeInfo();
    CleanStar(*this);
    ShowRecordLabel(*this, std::to_string(battle.initConfig.recordId));
  }

 private:
  // Heads and goals

  void UpdateUI() override {
    Skin("", isExpedition_ ? "expedition" : "arena");
    if (isExpedition_) UpdateExpeditionStarInfo();
    const PlayerSummary own = GetOwnSummary();
    UpdatePlayerHeadAndFrame(At("player_head1/player_head_anim"), own);
    Text("player_head1/name", tr("loc_hero_level", own.level) + " " + TextOf(own.name));
    Skin("player_head1/emblem_country", host::DataNation::GetNationName(own.nation));

    const std::optional<PlayerSummary>& enemy = gBattleData.battleData.enemyPlayer;
    // Without an enemy, or with an empty summary, the right side stays undrawn, and in the
    // expedition the level too.
    if (!enemy || *enemy == PlayerSummary{}) return;
    UpdatePlayerHeadAndFrame(At("player_head2/player_head_anim"), *enemy);
    // DrawLevel puts the level's picture over the head drawn above, so it comes second.
    isExpedition_ ? DrawLevel() : DrawRival(*enemy);
  }

  void DrawRival(const PlayerSummary& rival) {
    Text("player_head2/name", fmt::format("Lv.{} {}", rival.level, rival.name));
    Skin("player_head2/emblem_country", host::DataNation::GetNationName(rival.nation));
    DrawPowers(GetLineupFight(gEmbattleData.attackList), rival.power);
  }

  void DrawLevel() {
    const ExpeditionStore& expedition = gExpeditionData;
    const auto* level = Table<ct_expedition_information>().row(expedition.curAttackLevelId);
    if (!level) return;
    Text("player_head2/name", tr("loc_expedition_level", level->order));
    Picture("player_head2/player_head_anim/player_head", level->level_head);
    DrawPowers(expedition.ownHeroAttackFight, GetExpeditionLand(expedition.curExpeditionType).power.get(level->id));
  }

  void DrawPowers(int64_t own, int64_t enemy) {
    Text("player_head1/fighting_label", tr("loc_player_ce", own));
    Text("player_head2/fighting_label", tr("loc_player_ce", enemy));
  }

  /// The goals are seconds, the shortest first: that is the one of the third star.
  void UpdateExpeditionStarInfo() {
    const auto goals = GetExpeditionStarGoals();
    for (int64_t star = 1; goals && star <= mostBattleStars; ++star) {
      const View label = At(fmt::format("countdow/star{}_label", star));
      // With three stars, star 3 takes goal 0 and star 1 goal 2. If there are only two goals, star
      // 1 has none and its label is hidden.
      const int64_t goal = mostBattleStars - star;
      label.Show("", goal < std::ssize(*goals));
      if (goal >= std::ssize(*goals)) continue;
      label.Text("", tr("loc_expedition_star_goal_hero", star) + tr("loc_expedition_star_time", (*goals)[goal].count));
    }
  }

  // Controls

  void UpdateIsAutoBattle() {
    Skin("btn_anim2", IsAuto() ? "effect" : "ordinary");
    Text("btn_anim2/desc_label", tr(IsAuto() ? "loc_commander_battle_auto" : "loc_commander_battle_manual"));
    // The world casts for the own heroes when auto play is on; OnHeroTap then takes no orders.
    world.setAICastStrategy(GAME_ENTITY_SIDE_ATTACKER, IsAuto());
  }

  void UpdateBattleSpeed() {
    Skin("btn_anim3", GetSpeed() == 2 ? "effect" : "ordinary");
    Text("btn_anim3/desc_label", fmt::format("X{}", GetSpeed()));
    battle.PlaySpeed(GetSpeed());
  }

  void AskToRetreat() {
    if (hasEnded_) return;
    // The battle may end while the dialog is open; ConcludeBattle then ignores the late answer.
    OpenWindow(ConfirmDialogParams{.content = tr("loc_commander_battle_quit_warning2"),
                                   .onOK = WhileOpen([this] { ConcludeBattle(false); })});
  }

  // Heroes

  void AddHeroes() {
    constexpr int64_t troopCards = 5;
    int64_t position = 0;
    for (const BattleEntityConfig& hero : battle.initConfig.defender_heroes) {
      const bool isOwn = hero.vars->heroType == "Attacker";
      // Counts the heroes of both sides, so a card's number is its hero's place in the list, and
      // OnHeroTap finds him at card - 1. The buttons and the skin go by Count(), which presumes
      // that the own heroes stand first.
      ++position;
      (isOwn ? ownHp_ : rivalHp_).Add(*hero.vars);
      if (isOwn) cards_.Add(position, *hero.vars);
    }
    Skin("army", fmt::format("hero{}", cards_.Count()));
    OnButton("hero", {cards_.Count(), "army/hero_card_anim"}, [this](const Button& card) { OnHeroTap(card.id); });
    for (int64_t card = 1; card <= troopCards; ++card) At("army_card/army_card_anim", card).Show("", false);
  }

  void ConnectEnergyBars() {
    constexpr int64_t sideOfOwnHeroes = 2;  // in the configuration, though they cast as attackers
    const std::vector<BattleEntityConfig>& heroes = battle.initConfig.defender_heroes;
    for (const auto& [position, entity] : world.GetGuardHeroes()) {
      // Skips rivals, and positions beyond the configured list. Positions count from 1, the vector
      // from 0.
      if (position > std::ssize(heroes) || heroes[position - 1].side_id != sideOfOwnHeroes) continue;
      const int64_t card = cards_.Find(heroes[position - 1].vars->build_id).value_or(1);
      if (cards_.Has(card)) cards_.ConnectEnergy(card, *entity);
    }
  }

  void OnHeroTap(int64_t card) {
    constexpr int64_t castsByHimself = -1;
    // A hero with cast_limit -1 takes no orders, so a tap on him is only announced.
    if (cards_.Has(card) && battle.initConfig.defender_heroes.at(card - 1).vars->cast_limit != castsByHimself) {
      // A tap that may not order now ends here, without being announced to the guide.
      if (!cards_.MayOrderSkill() || IsAuto() || hasEnded_) return;
      cards_.OrderSkill(card, /*isListedAsAttacker=*/false);
    }
    AnnounceCardPressed(card);
  }

  void OnHeroEvent(std::string_view event, const BattleVariables& hero) {
    // Rivals have no cards; of their events only the hit points count, for the bar of their side.
    if (IsEnemyEntity(hero)) {
      if (event == "on_hp_changed") rivalHp_.OnHpChanged(hero);
      return;
    }
    const auto card = cards_.Find(hero.getVarInt("build_id"));
    if (!card) return;
    if (event == "on_hp_changed") {
      cards_.ShowHp(*card, hero);
      ownHp_.OnHpChanged(hero);
    }
    if (event == "on_energy_full") cards_.ShowEnergyFull(*card);
    if (event == "on_dead") cards_.ShowDeath(*card);
    if (event == "on_use_primary_skill") cards_.ShowSkill(*card, hero);
  }

  // Time

  void ShowTime(std::string_view time) { Text(isExpedition_ ? "countdow/time_label" : "time_label", time); }

  void UpdateTimeInfo() {
    Play("countdow", "star_decide");
    ShowTime(countdown_.Read());
  }

  void OnUpdate(double) override {
    if (const auto time = countdown_.Poll()) ShowTime(*time);
  }

  // The end

  void OnBattleEvent(std::string_view event) {
    if (hasEnded_) return;
    if (event == "on_battle_start") {
      // Switched first, so that UpdateTimeInfo reads the time of the fight.
      countdown_.BeginFight();
      UpdateTimeInfo();
    }
    if (event == "on_battle_win") ConcludeBattle(true);
    if (event == "on_lose_battle" || event == "on_retreat_done") ConcludeBattle(false);
  }

  /// Gives the stars for the time that the win has taken: lights them, tells the server and answers their number.
  int64_t AwardExpeditionStars() {
    const auto goals = GetExpeditionStarGoals();
    if (!goals) return 0;
    // With 180 seconds in all and 130 left, the win has taken 50.
    const int64_t taken = (battleTotalTime_ - countdown_.Left()).count();
    int64_t stars = 0;
    // Needs a goal for each star, else the win gets 0. With goals of 60 and 90 seconds, 60 gives 3
    // stars, 75 gives 2 and 100 gives 1; the last goal is not compared, so a win then brings at
    // least one.
    if (std::ssize(*goals) == mostBattleStars)
      stars = taken <= (*goals)[0].count ? 3 : taken <= (*goals)[1].count ? 2 : 1;
    for (int64_t star = 1; star <= stars; ++star) LightStar(*this, star);
    RequestSyncBattleStarToServer(stars);
    return stars;
  }

  void ConcludeBattle(bool isWin) {
    if (std::exchange(hasEnded_, true)) return;
    // Stopped before AwardExpeditionStars reads the time that is left.
    countdown_.Stop();
    world.pause(true);
    if (!isExpedition_) return RequestHeroArenaEndFight(isWin, [] { OpenWindow(WindowId::HeroArenaBattleResult); });
    // A loss skips AwardExpeditionStars, so no star is lit and no star count synced for it.
    const BattleResultParams result{.kind = {BattleMode::PVP, BattlePvpType::Expedition_Hero},
                                    .starNum = isWin ? AwardExpeditionStars() : 0};
    // Takes a copy of the result, as the local one is gone when the answer comes.
    RequestExpeditionBattleFinish({.battleStar = result.starNum}, [result] { OpenWindow(result); });
  }

  const bool isExpedition_ = battle.initConfig.pvpType == BattlePvpType::Expedition_Hero;
  // The length of the fight, read once at construction; AwardExpeditionStars takes the remaining
  // time from it.
  const seconds battleTotalTime_ = TicksToSeconds(world.elapsed_battle_phase());
  HeroCards cards_;
  TeamHp ownHp_{At("player_head1")}, rivalHp_{At("player_head2")};
  BattleCountdown countdown_{world};
  bool hasEnded_ = false;  // only its first outcome counts
};

// Names the groups of nodes and the side each keeps to, across and down.
constexpr HudGroup groups[] = {
    {"left_top", HudGroup::Left, HudGroup::Top},       {"left_center", HudGroup::Left, HudGroup::Middle},
    {"left_bottom", HudGroup::Left, HudGroup::Bottom}, {"center_top", HudGroup::Center, HudGroup::Top},
    {"right_top", HudGroup::Right, HudGroup::Top},     {"right_bottom", HudGroup::Right, HudGroup::Bottom},
};

/// The HUD of the battles of heroes alone: in the hero arena, and in the first land of the expedition.
class WindowHeroArenaBattleHud final : public BattleHud {
 public:
  WindowHeroArenaBattleHud() : BattleHud("ui_battlefield_arena.ani", groups) {
    Text("btn_anim1/desc_label", tr("loc_commander_battle_quit"));
    Text("btn_anim3/desc_label", "X1");
    Text("btn_anim4/name_label", tr("loc_commander_battle_skip"));
    Text("countdow/odds_label", "");
    Text("countdow/desc_label", "");
  }

 private:
  Parts MakeParts(GameBattle& battle) override {
    // A battle that is only watched gets the captions above, but no HeroBattle and so none of its
    // listeners or buttons.
    if (!IsFoughtByPlayer(battle)) return {};
    return {std::make_shared<HeroBattle>(*this, battle)};
  }
};

}  // namespace
REGISTER_WINDOW(HeroArenaBattleHud, WindowHeroArenaBattleHud);

}  // namespace game
