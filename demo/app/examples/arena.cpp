// The hero arena, the season and the expedition. Each window shows what was fetched before it opens.
#include "demo/app/examples.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_expedition.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/arena/heroes/window_466_hero_arena_report.h"
#include "screens/arena/season/season_openers.h"
#include "screens/arena/season/window_605_pvp_battle_shield.h"
#include "screens/arena/window_460_arena.h"
#include "screens/modes/expedition/windows_expedition.h"

namespace demo {
namespace {

using namespace game;

// Presents the player's present group as a new one. Both groupInfo and selfInfo come with the
// reply, so the copy is made in the callback. newGroupInfo is filled just for the length of the
// OpenWindow call.
void AnnounceGroup() {
  RequestHeroArenaData([] {
    gHeroArenaData.newGroupInfo = {gHeroArenaData.groupInfo, gHeroArenaData.selfInfo.player->serverId};
    OpenWindow(WindowId::HeroArenaGoto);
    gHeroArenaData.newGroupInfo = {};  // or the HUD would announce it again when the window is closed by force
  });
}

// The arena's data is fetched first and the rivals second. Nesting the callbacks keeps that order,
// and the window opens after both replies.
void OfferRivals() {
  RequestHeroArenaData([] { RequestHeroArenaRefreshRival([] { OpenWindow(WindowId::HeroArenaSelectRival); }); });
}

// The tab is copied through both lambdas, since the reply may arrive after the action has
// returned. Attacks and defences use the same request and differ just in the tab they open.
Action OpensArenaReports(PvpReportTab tab) {
  return [tab] { RequestHeroArenaReportList([tab] { OpenWindow(HeroArenaReportParams{tab}); }); };
}

// For season windows that are opened by their id alone: the season's info has to arrive first, as
// no parameters carry it to them.
Action InSeason(WindowId window) {
  return [window] { RequestPvpSeasonInfo([window] { OpenWindow(window); }); };
}

/// The reports stand in for the message that lists the attacks at a login.
void ShowAttacks(const Protocol1509Reply& reply) {
  // Assigning replaces whatever an earlier run left in the list, so opening the example again does
  // not pile up reports.
  gBattleData.pvpAttackedList = reply.record;
  // Reports with an empty defResource are dropped: of three reports where one has none, two stay.
  std::erase_if(gBattleData.pvpAttackedList,
                [](const SeasonBattleReport& report) { return report.defResource.empty(); });
  OpenPvpAttackedListUI();
}

// The tiers travel through gBattleData, not through window parameters, so they must be written
// before the window opens. They are written when the action runs, and each run overwrites the
// values of the one before.
Action AfterTierChange(int64_t from, int64_t to, WindowId window) {
  return [=] {
    // The plain and the season fields get the same value: for a change from 2 to 3 both "from"
    // fields become 2 and both "to" fields 3.
    gBattleData.pvpFromTier = gBattleData.pvpFromSeasonTier = from;
    gBattleData.pvpToTier = gBattleData.pvpToSeasonTier = to;
    gBattleData.pvpToSeasonId = 2;
    OpenWindow(window);
  };
}

// The type of the parameters decides which window opens, so one helper serves the chapter, star
// reward, wipe and attack windows. The parameters are copied, as they must last until the reply.
template <class Params> Action InExpedition(Params params) {
  return [params] { RequestExpeditionData([params] { OpenWindow(params); }); };
}

// Passed as the callback of RequestExpeditionRecord. The records go straight from the reply into
// the window's parameters.
void ShowLevelRecords(const Protocol4510Reply& reply) { OpenWindow(ExpeditionRecordParams{reply.record}); }

// Entries that share a WindowId are told apart by their label. The tier changes cover a rise from
// 2 to 3 and a fall from 4 to 3, while the season's result and reward both use a fall from 7 to 3.
const Examples examples = {
    {WindowId::Arena, [] { OpenWindow(WindowId::Arena); }},
    {WindowId::Arena, "guided", [] { OpenWindow(ArenaParams{.jumpIndex = 6}); }},

    {WindowId::HeroArena, [] { RequestOpenHeroArenaWindow(); }},
    {WindowId::HeroArenaGoto, AnnounceGroup},
    {WindowId::HeroArenaSelectRival, OfferRivals},
    {WindowId::HeroArenaReport, OpensArenaReports(PvpReportTab::Attacks)},
    {WindowId::HeroArenaReport, "defences", OpensArenaReports(PvpReportTab::Defences)},

    {WindowId::PvpSeason, [] { OpenPvpUI(); }},
    {WindowId::PvpRankReward, InSeason(WindowId::PvpRankReward)},
    {WindowId::PvpMilitaryRanking, InSeason(WindowId::PvpMilitaryRanking)},
    {WindowId::PvpBattleReportList, [] { OpenPvpBattleReportUI(PvpReportTab::Attacks); }},
    {WindowId::PvpBattleReportList, "defences", [] { OpenPvpBattleReportUI(PvpReportTab::Defences); }},
    {WindowId::PvpAttackedList, [] { RequestPvpBattleReportList(ShowAttacks); }},
    {WindowId::PvpBattleShield, [] { OpenWindow(PvpBattleShieldParams{3h}); }},
    {WindowId::PvpTierChange, AfterTierChange(2, 3, WindowId::PvpTierChange)},
    {WindowId::PvpTierChange, "down", AfterTierChange(4, 3, WindowId::PvpTierChange)},
    {WindowId::PvpSeasonResult, AfterTierChange(7, 3, WindowId::PvpSeasonResult)},
    {WindowId::PvpNewReward, AfterTierChange(7, 3, WindowId::PvpNewReward)},

    {WindowId::ExpeditionMain, [] { RequestOpenExpedition(); }},
    {WindowId::ExpeditionChapter, InExpedition(ExpeditionChapterParams{ExpeditionType::Hero})},
    {WindowId::ExpeditionChapter, "troops", InExpedition(ExpeditionChapterParams{ExpeditionType::Soldier})},
    {WindowId::ExpeditionStarReward, InExpedition(ExpeditionStarRewardParams{ExpeditionType::Hero})},
    {WindowId::ExpeditionWipe, InExpedition(ExpeditionWipeParams{ExpeditionType::Hero})},
    {WindowId::ExpeditionRecord, [] { RequestExpeditionRecord(107, ShowLevelRecords); }},
    {WindowId::ExpeditionAttack, InExpedition(ExpeditionAttackParams{108, ExpeditionType::Hero})},
};

}  // namespace
}  // namespace demo
