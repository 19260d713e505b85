/*
 * Lets the defenders of a point be chosen from a list of members. Opening the window copies those
 * already stationed there into ticked_, and from then on that set decides who is ticked. A press
 * on a row changes the set and repaints that row, while a redraw takes members from the params and
 * ticks from the set, so choices survive it. Confirming sends the set together with the point.
 */
#include "screens/alliance/war/window_757_corps_battle_garrison.h"
#include <set>
#include "core/text/localization.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

// Writes all three parts for both cases, so that nothing of the opposite state is left on the row.
void DrawTick(const View& row, bool isTicked) {
  row.Skin("", isTicked ? "current" : "not_defend");
  row.Skin("tick_anim", isTicked ? "activation" : "not_activation");
  row.Text("info_label", tr(isTicked ? "loc_corps_war_member_def_here" : "loc_corps_war_member_def_none"));
}

/// The leader ticks the members who are to defend a point. Nothing is sent before he confirms.
class WindowCorpsBattleGarrison final : public Window<CorpsBattleGarrisonParams> {
 public:
  WindowCorpsBattleGarrison() : Window("popup_defend_corps_battle.ani") {
    SetCloseableMask(true);
    Title("loc_corps_war_set_defender");
    Text("name_label", tr("loc_corps_war_member_list"));
    Text("desc_label", tr("loc_corps_war_member_state"));
    Text("btn_anim/btn_label", tr("loc_button_confirm"));
    ClosesOn("guanbi");
    OnButton("queren", [this] {
      // The whole set is sent, those ticked from the start as well as the new ones; it is empty
      // when every tick has been taken away.
      CloseAfter([this] { RequestGarrisonPoint(params.curPointId, {ticked_.begin(), ticked_.end()}); });
    });
  }

 private:
  void OnOpen() override {
    // Without this, ticks from an earlier opening would be sent for the point of this one.
    ticked_.clear();
    for (const AvaPlayer& member : params.members.player) {
      if (member.pointId == params.curPointId) ticked_.insert(member.playerId);
    }
    list_.ScrollToTop();
  }

  void UpdateUI() override {
    const AvaPoint* point = GetPointData(params.curPointId);
    ShowCorpsPoint(*this, params.curPointId);
    Text("number_label", tr("loc_corps_war_point_defender_num", point ? point->memberCount : 0));
    list_.Show(params.members.player);
  }

  void DrawMember(const AvaPlayer& member, const Row& row) {
    const PlayerSummary* summary = params.members.playerSimple.find(member.playerId);
    // The plain state comes first and the branches below write over it; a member who is neither
    // ticked nor posted elsewhere keeps it.
    DrawTick(row, false);
    // The id and the view are copied, as the handler runs after this drawing and must not hold its
    // references.
    row.OnButton("xuanze", [this, playerId = member.playerId, line = View(row)] { Toggle(playerId, line); });
    // The row may have shown somebody else.
    row.Show("player_anim", summary);
    row.Text("player_name", summary ? TextOf(summary->name) : "");
    row.Text("fighting_label", summary ? tr("loc_player_ce", summary->power) : "");
    if (!summary) return;

    UpdatePlayerHeadAndFrame(row.At("player_anim"), *summary);
    // The tick is looked at before the post. With the window on point 3, a member of point 5 is
    // marked as defending elsewhere until he is ticked, and then a redraw shows him as defending
    // here.
    if (ticked_.contains(member.playerId)) {
      DrawTick(row, true);
      row.Hold("tick_anim", "Push");
    } else if (DefendsElsewhere(member)) {
      row.Skin("", "defend");
      row.Text("info_label", tr("loc_corps_war_member_def_other", GetCorpsPointName(member.pointId)));
    }
  }

  bool DefendsElsewhere(const AvaPlayer& member) const {
    // A pointId of 0 is no post, and a stay at the headquarters does not count as defending. With
    // headquarters 1 and the window on point 3, the ids 0, 1 and 3 give false and 5 gives true.
    return member.pointId > 0 && member.pointId != gCorpsBattleData.selfHQId && member.pointId != params.curPointId;
  }

  /// It writes the row itself, as a drawing of the list would cut the tick's animation short.
  void Toggle(int64_t playerId, const View& row) {
    // The erase tells how many it removed: 1 means the member was ticked and the press unticks
    // him, 0 means he is to be added.
    if (ticked_.erase(playerId) > 0) return DrawTick(row, false);
    ticked_.insert(playerId);
    DrawTick(row, true);
    row.Play("tick_anim", "Push");
  }

  List<AvaPlayer> list_{*this,
                        "slider",
                        {.row = "popup_defend_res_corps_battle.ani", .rowHeight = 38},
                        &WindowCorpsBattleGarrison::DrawMember};
  std::set<int64_t> ticked_;  // players
};

}  // namespace
REGISTER_WINDOW(CorpsBattleGarrison, WindowCorpsBattleGarrison);

}  // namespace game
