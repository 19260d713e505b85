/*
 * Builds the card for targets that take a rally: map monsters and bosses placed in an event, whose
 * rows come from the same table. The number of rallies left in a series is read once at the start
 * and decides the layout, the label of the main button and what it does. A press ends a running
 * series, calls a single rally, or, for a player far below his best level, asks whether to call
 * several. Only bosses show an owner and a time left, renewed each second.
 */
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/window_201_confirm_dialog.h"
#include "records/events/data_activity.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/rallies/window_634_slg_assemble_set_fight.h"
#include "screens/worldmap/slg_unit_clocks.h"
#include "screens/worldmap/targets/window_621_page.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_slg_monster_assemble.h"

namespace game {
namespace {

// Rows of ct_slg_config: the most rallies in a row, and how far below the player's best level they end.
constexpr int64_t mostRalliesRow = 408, levelGapRow = 409;

/// The event of that kind, without any details while none is open.
const Activity& ReadEventOf(int64_t kind) {
  const Activity* event = GetActivityByModuleId(kind);
  return ReadOpenActivity(event ? event->activityId : 0);
}

const Activity& UpgradeEvent() { return ReadEventOf(ActivityType::northBattlefield); }

const char* HelpKeyOf(int64_t type) {
  switch (type) {
    case SLGBossType::World: return "loc_activity_slg_boss_help_1";
    case SLGBossType::Alliance: return "loc_activity_slg_boss_help_2";
    case SLGBossType::Upgrade: return "loc_activity_slg_upgrade_monster_help_2";
    default: return "loc_slg_monster_assemble_help";
  }
}

/// What only a rally can attack: a rally monster, or a boss that somebody has placed in an event.
class RallyTargetPage final : public TargetPage {
 public:
  explicit RallyTargetPage(const TargetCard& card)
      : TargetPage(card),
        isBoss_(unit.type == SLGObjectType::placementBoss),
        target_(RowOrBlank<ct_slg_monster_assemble>(isBoss_ ? unit.placementBoss->cfgId : unit.assembleMonster->cfgId)),
        owner_(GetTargetState(GetSLGPlayerById(unit.placementBoss->pid))),
        ralliesLeft_(IsBoss(SLGBossType::Upgrade) && owner_ == SLGTargetState::Self
                         ? UpgradeEvent().mapBoss2->autoRally->remainCount
                         : 0) {
    // Stays blank while the card unfolds; LabelRallyButton fills it when the animation has ended.
    Text("muster_btn_anim/btn_label", "");
    // Tests the same count as the label, so a button that reads as cancel also ends the series.
    OnButton("jijie", [this] { ralliesLeft_ > 0 ? EndRallies() : AssembleClickBtn(); });
    OnButton("shezhi", [this] { OpenWindow(SLGAssembleSetFightParams{.cfgId = target_.id}); });
    OffersRallyTime();
    OffersHelp([this] {
      return Help{ralliesLeft_ > 0 ? "muster_info3" : "muster_info", "npc_info", tr(HelpKeyOf(target_.type))};
    });
  }

  void Unfold() override {
    // Replaces the base method instead of calling it, because the label and the tutorial event
    // have to wait for the end of the animation. Bosses push no event.
    PlayCard(Animation(), [this] {
      LabelRallyButton();
      if (!isBoss_) PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_slg_assemble_monster_ui);
    });
  }

 private:
  bool IsBoss(int64_t type) const { return isBoss_ && target_.type == type; }

  std::string Animation() const override {
    // An alliance boss has two layouts of its own, and the player's own and an ally's share one.
    // World and upgrade bosses that are not his get "muster2". The rest, map monsters included,
    // depend only on whether a series is running.
    if (IsBoss(SLGBossType::Alliance)) return owner_ == SLGTargetState::Other ? "boss_corps2" : "boss_corps1";
    const bool isOnePlayers = IsBoss(SLGBossType::World) || IsBoss(SLGBossType::Upgrade);
    if (isOnePlayers && owner_ != SLGTargetState::Self) return "muster2";
    return ralliesLeft_ > 0 ? "muster3" : "muster";
  }

  /// The help may have cut the unfolding short.
  void LeaveHelp() override {
    TargetPage::LeaveHelp();
    LabelRallyButton();
  }

  void LabelRallyButton() const {
    Text("muster_btn_anim/btn_label", tr(ralliesLeft_ > 0 ? "loc_cancel" : "loc_guild_gather"));
  }

  void UpdateUI() override {
    Text("name_label", tr(target_.name, target_.level));
    Picture("npc_anim/npc_icon", target_.ui_model);
    DrawPower("loc_slg_power", target_.power);
    DrawRewardCaptions();
    DrawRewards(target_.reward);
    if (ralliesLeft_ > 0) {
      Text("muster_continuous_label", tr("loc_activity_slg_upgrade_monster_auto_3"));
      Text("muster_number_label", tr("loc_activity_slg_upgrade_monster_auto_5", ralliesLeft_));
    }
    Text("muster2_name", "");
    // Called by hand so that the time left is there at once and not a second later. For a map
    // monster it writes nothing, and the label keeps the blank from the line above.
    OnSecond();
  }

  void DrawRewardCaptions() const {
    if (IsBoss(SLGBossType::Alliance)) {
      const int64_t rewardsLeft = ReadEventOf(ActivityType::eventArtillery).mapBoss1->remainAlliBossReward;
      Text("reward_label", tr("loc_activity_slg_boss_tips_1"));
      Text("reward_desc_label", tr("loc_activity_slg_boss_tips_2", rewardsLeft));
    } else {
      Text("reward_label", tr("loc_slg_monster_assemble_desc_1"));
      Text("reward_desc_label", tr("loc_slg_monster_assemble_desc_2"));
    }
  }

  void OnSecond() override {
    const SLGUnitPlacementBoss& boss = *unit.placementBoss;
    if (isBoss_) WriteBossTimeLeft(At("muster2_name"), GetSLGPlayerName(boss.pid), *boss.lifetime);
  }

  /// Calls a rally. Against the upgrade boss, a player far below his best level may catch up with several in a row.
  void AssembleClickBtn() {
    if (target_.type != SLGBossType::Upgrade) return Rally();
    const MapBoss2Detail& progress = *UpgradeEvent().mapBoss2;
    const int64_t most = ToCount(GetSLGCfgById(mostRalliesRow));
    // The series is to end a fixed gap below the best level. With a best level of 50, a gap of 10
    // and a current level of 30, the last level is 40 and 10 rallies are wanted. From level 40 on
    // there is nothing to catch up, and a single rally is called.
    const int64_t lastLevel = progress.historyLvl - ToCount(GetSLGCfgById(levelGapRow));
    if (lastLevel <= progress.lvl) return Rally();

    // The return above leaves a difference of at least 1; the table row then caps it, so 10 wanted
    // rallies with a cap of 5 become 5.
    const int64_t count = std::min(lastLevel - progress.lvl, most);
    // Cancelling is an answer here too: it calls one rally, as its button with the count 1 says.
    // The card stays open below the question because both answers call back into this page, which
    // is why they are wrapped in WhileOpen.
    const ConfirmDialogParams question{
        .content = tr("loc_activity_slg_upgrade_monster_auto_4", progress.historyLvl, lastLevel, most, lastLevel),
        .onOK = WhileOpen([this, count] { Rally(count); }),
        .onCancel = WhileOpen([this] { Rally(); }),
        .title = tr("loc_activity_slg_upgrade_monster_auto_1"),
        .buttons = {tr("loc_activity_slg_upgrade_monster_auto_2", count),
                    tr("loc_activity_slg_upgrade_monster_auto_2", 1)},
        .buttonSkins = {"blue_xc1", "red_xc1"}};
    OpenWindow(question, WindowId::ConfirmDialog2);
  }

  void EndRallies() const {
    // Without an open event the id is 0 and no request is sent, but the card closes all the same.
    if (const int64_t activityId = UpgradeEvent().activityId) RequestQuitAutoAssemble(activityId);
    Close();
  }

  // The order of these fields is needed, as members are initialised in the order of their
  // declaration: target_ reads isBoss_, and ralliesLeft_ reads isBoss_, target_ and owner_.
  const bool isBoss_;
  const ct_slg_monster_assemble& target_;
  const SLGTargetState owner_;  // of a boss
  const int64_t ralliesLeft_;   // of those in a row against the player's own upgrade boss
};

}  // namespace

std::shared_ptr<TargetPage> MakeRallyTargetPage(const TargetCard& card) {
  return std::make_shared<RallyTargetPage>(card);
}

}  // namespace game
