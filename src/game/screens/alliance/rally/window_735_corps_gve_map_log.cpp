/*
 * Lists the attacks on a rally's buildings, newest first, in a panel that slides in while the HUD
 * slides out. A tap on a row opens a tip with the troops of that attack, placed at its building on
 * the map. UpdateUI rebuilds the list from gGVEData.rallyMapData and the window's target, and
 * OnSecond moves just the clock on. An event for a new record redraws the part, and sliding the
 * panel either way clears the count of new records behind the red dot.
 */
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "screens/alliance/rally/rally_view.h"
#include "screens/alliance/rally/window_735_corps_gve_map.h"
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "screens/hud/player/window_900_player_info_hud.h"
#include "screens/social/chat/window_321_chat_preview.h"
#include "shared/battles/report_units.h"
#include "tables/ct_corps_h3o.h"
#include "tables/ct_h3o_levels.h"
#include "ui/lists/list_scroll.h"
#include "ui/tip.h"

namespace game {
namespace {

constexpr const char* panelNode = "fight_log_anim";
constexpr const char* listNode = "fight_log_anim/slider";
// Serves both the list and the check of the scroll offset, so the two stay in step when the height
// of a row changes.
constexpr double rowHeight = 52;

/// The picture of the building, and who has done what to it.
void DrawDeed(const View& view, const RallyAttackRecord& attack, const ct_h3o_levels& building) {
  // Exactly 3 stars give the words for a destroyed building; any other number gives those for a
  // plain attack.
  constexpr int64_t starsOfDestruction = 3;
  view.Skin("building_anim", building.skin);
  view.Text("desc_label", tr(attack.star == starsOfDestruction ? "loc_gve_destroy" : "loc_gve_attack", attack.who->name,
                             tr(building.loc_name)));
}

/// How long ago that was in hours and minutes, without the days, and at least a minute.
std::string FormatAge(seconds time) {
  // A record may be stamped slightly ahead of this clock; the negative age then counts as 0.
  const timeutils::Period age = timeutils::SplitPeriod(std::max(timeutils::Now() - time, 0s));
  // An age of 45 seconds gives 0 hours and 0 minutes and shows as 1 minute, and 70 minutes show as
  // 1 hour 10 minutes. Past the hour the minutes may be 0.
  if (age.hour == 0) return fmt::format("{}{}", std::max<int64_t>(age.min, 1), tr("loc_minute_long"));
  return fmt::format("{}{}{}{}", age.hour, tr("loc_hour_long"), age.min, tr("loc_minute_long"));
}

/// Shows the attack in a tip, at the building that was attacked.
void ShowAttackTip(const View& window, const RallyAttackRecord& attack) {
  const ct_h3o_levels* building = Table<ct_h3o_levels>().row(attack.attackWhat);
  const std::optional<size_t> index = FindRallyBuilding(attack.attackWhat);
  // The tip needs both the building's row for its text and its place in the map's order for its
  // position. Without either, none is opened.
  if (!building || !index) return;

  const Tip tip("popup_dispatch_army_building_gve.ani");
  tip.Play("", "Push");
  DrawDeed(tip, attack, *building);
  tip.Text("lv_label", building->level);
  tip.Text("army_label", tr("loc_report_eventTips_text_troopRes"));
  UpdateArmyList(tip, "slider_hero", {.heroes = attack.hero},
                 {.card = largeUnitCard, .cardWidth = 62, .heroTip = ReportHeroTip::None});
  UpdateArmyList(tip, "slider_army", {.elite = *attack.elite, .armies = attack.armies, .nation = attack.who->nation},
                 {.card = largeUnitCard, .cardWidth = 53});
  tip.Text("btn_anim/btn_label", tr("loc_report_common_btn_review"));
  tip.OnButton("chakan", [] { Warn("loc_unavailable"); });

  const Size board = tip.SizeOf("board_node");
  // The point is first moved to leave the board's height below it. The next line then keeps its
  // width and half of the unsafe margins free on the right: with a screen of 1136, margins of 88
  // and a board of 300, x is at most 1136 - 44 - 300 = 792.
  Offset point = KeepOnScreen(GetRallyBuildingSlot(window, *index).OnScreen(), {.below = board.height});
  point.x = std::min(point.x, GetScreenSize().width - GetUnsafeMargins().width / 2 - board.width);
  tip.ShowAt(point, {.tipsBg = "board_node", .levels = 1});
}

class RallyAttackLog final : public HudPart {
 public:
  RallyAttackLog(WindowBase& window, const std::optional<RallyTarget>& target) : HudPart(window), target_(target) {
    Text("fight_log_anim/title_label", tr("loc_gve_attack_log"));
    OnButton("rizhi", [this] { Slide(/*opens=*/true); });
    OnButton("guanbi", [this] { Slide(/*opens=*/false); });
    OnEvent(EVENT_TYPE::e_event_type_gve_rally_add_new_record, [this] {
      constexpr double stillInSight = 10;  // of the first row: with more, the player follows the newest
      // Below an offset of 52 - 10 = 42 the list jumps to the top for the new row; from 42 on the
      // player is reading older rows and keeps his place.
      if (GetScrollOffset(At(listNode)) < rowHeight - stillInSight) list_.ScrollToTop();
      Redraw();
    });
  }

  void OnOpen() override {
    Show(panelNode, false);
    // Drops the time of an earlier rally, because OnSecond leaves the label alone as long as it
    // has no clock to show.
    Text("fight_log_anim/time_label", tr("loc_badarmy_time_left", ""));
    list_.ScrollToTop();
  }

 private:
  /// The panel takes the place of the HUD.
  void Slide(bool opens) {
    const char* hudAnimation = opens ? "out" : "enter";
    Play("", hudAnimation);
    Show(panelNode, opens);
    if (opens) {
      Play(panelNode, "Push");
      list_.ScrollToTop();
    }
    // Must come before Redraw, as UpdateUI reads this count for the red dot. Clearing it on
    // closing too marks the records that came in while the panel was open as seen.
    ClearNewRecordNumByRallyId(gGVEData.rallyMapData.rallyId);
    Redraw();
    // The HUD windows get the same animation name as this part, so they leave and return together
    // with it.
    OpenWindow(PlayerInfoHudParams{.animationName = hudAnimation});
    OpenWindow(BattleHeroArmyParams{.offsetPos = {4, 49}, .animationName = hudAnimation});
    OpenWindow(ChatPreviewParams{.offsetX = 0, .animationName = hudAnimation});
  }

  void UpdateUI() override {
    const RallyMapData& map = gGVEData.rallyMapData;
    const ct_corps_h3o* target = target_ ? Table<ct_corps_h3o>().row(target_->cfgId) : nullptr;
    std::vector<RallyAttackRecord> newestFirst;
    // The last record of the data becomes the first row. Without a target the list stays empty,
    // even if the data still holds records.
    if (target_) newestFirst.assign(map.record.rbegin(), map.record.rend());
    Show("fight_log/reddot", GetNewRecordNumByRallyId(map.rallyId) > 0);
    Text("fight_log_anim/name_label", target ? GetRallyTargetName(*target) : "");
    // The count has to be taken before the next step moves the records into the list.
    Text("fight_log_anim/number_label", tr("loc_gve_attack_times", std::ssize(newestFirst)));
    list_.Show(std::move(newestFirst));
    // Sets the clock at once instead of at the next full second.
    OnSecond();
  }

  void OnSecond() override {
    const std::optional<std::string> clock = target_ ? FormatRallyClock(target_->endAt) : std::nullopt;
    // This also covers an absent target, so `target_` can be dereferenced below.
    if (!clock) return;
    const timeutils::Period left = timeutils::SplitPeriod(timeutils::GetTimeLeft(target_->endAt));
    Text("fight_log_anim/time_label", tr("loc_badarmy_time_left", *clock, left.day, left.hour, left.min, left.sec));
  }

  void DrawAttack(const RallyAttackRecord& attack, const Row& row) {
    // A building missing from the table still gets a row, with blank data; a tap on that row then
    // opens no tip.
    DrawDeed(row, attack, RowOrBlank<ct_h3o_levels>(attack.attackWhat));
    row.Text("time_label", FormatAge(attack.time));
    // The button holds its own copy of the record, since each redraw replaces those of the list.
    row.OnButton("queren", [this, attack] { ShowAttackTip(*this, attack); });
  }

  // Refers to the window's own optional, so every redraw sees the present target. The window's
  // value must therefore outlive this part.
  const std::optional<RallyTarget>& target_;
  List<RallyAttackRecord> list_{
      *this, listNode, {.row = "fight_log_res_btn_gve_corps.ani", .rowHeight = rowHeight}, &RallyAttackLog::DrawAttack};
};

}  // namespace

std::shared_ptr<HudPart> MakeRallyAttackLog(WindowBase& window, const std::optional<RallyTarget>& target) {
  return std::make_shared<RallyAttackLog>(window, target);
}

}  // namespace game
