/*
 * Lists the victories noted for an expedition level, each with its victor, its feat and a replay
 * button. The records arrive with the window's params, so UpdateUI requests nothing: it hands them
 * to the list, which draws each row through DrawRecord.
 */
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/battle/data_battle_report.h"
#include "screens/modes/expedition/expedition_view.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

// These values are compared directly with ExpeditionLevelRecord::type, so their numbers must agree
// with the data.
enum RecordType : int64_t { FirstVictory = 0, LowestPower = 1, LatestVictory = 2 };

std::string GetRecordName(int64_t type) {
  switch (type) {
    case FirstVictory: return tr("loc_expedition_first_victory");
    case LowestPower: return tr("loc_expedition_low_power_victory");
    case LatestVictory: return tr("loc_expedition_last_victory");
    // An unknown type gets no title, and its row shows the victor's name alone.
    default: return "";
  }
}

/// What makes the victory one for the record.
std::string GetFeat(const ExpeditionLevelRecord& record) {
  // Only LowestPower shows a strength; any other type shows the day of the victory. The time is
  // cut to whole seconds before the conversion, and the date has no leading zeros, as in 2024.3.7.
  if (record.type == LowestPower) return tr("loc_expedition_power") + TextOf(record.power);
  const timeutils::Date date = timeutils::TimeStampToDate(std::chrono::floor<seconds>(record.time));
  return fmt::format("{}{}.{}.{}", tr("loc_expedition_victory_time"), date.year, date.month, date.day);
}

void DrawRecord(const ExpeditionLevelRecord& record, const Row& row) {
  const PlayerSummary& victor = *record.player->player;
  UpdatePlayerHeadAndFrame(row.At("player_head_anim"), victor);
  row.Text("name_label", GetRecordName(record.type) + TextOf(victor.name));
  row.Text("time_label", GetFeat(record));
  row.Text("play_anim/btn_label", tr("loc_replay"));
  // The id is copied, so the handler does not need the record later. With an id of 0 or below a
  // tap does nothing.
  row.OnButton("bofang", [battleId = record.battleId] {
    if (battleId > 0) RequestBattleReplayByID(battleId);
  });
}

class WindowExpeditionRecord final : public Window<ExpeditionRecordParams> {
 public:
  WindowExpeditionRecord() : Window("expedition_popup_barrier_build_record.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(expeditionPopupBox.width, expeditionPopupBox.height);
    Title("loc_expedition_record_tital");  // the texts spell it so
    Text("no_apply_label", tr("loc_expedition_record_null"));
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { Play("", "Animation"); }

  void UpdateUI() override {
    list_.Show(params.record);
    Skin("", params.record.empty() ? "empty" : "ordinary");
  }

  List<ExpeditionLevelRecord> list_{
      *this,
      "slider",
      {.row = "expedition_popup_barrier_build_record_res.ani", .rowHeight = 62, .canScroll = false},
      DrawRecord};
};

}  // namespace
REGISTER_WINDOW(ExpeditionRecord, WindowExpeditionRecord);

}  // namespace game
