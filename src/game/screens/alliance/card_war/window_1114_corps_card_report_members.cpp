/*
 * Lists the members of the card war with their attacks and scores, and below an unfolded member
 * the battles he fought. The members are fetched when the page is made, the battles of a member
 * each time he is unfolded. Both replies are stored first and drawn by UpdateUI, which builds one
 * mixed list of member rows and battle rows from members_ and unfolded_.
 */
#include <algorithm>
#include <tuple>
#include <utility>
#include "core/text/localization.h"
#include "records/alliance/data_corps_card.h"
#include "records/battle/data_battle_report.h"
#include "screens/alliance/card_war/window_1114_corps_card_report.h"
#include "screens/alliance/war_report.h"
#include "shared/players/player_icons.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawAlliance(const View& row, int64_t number, const BattleReportSide& side) {
  const View name = row.At("unionlabel", number);
  UpdateAllianceIconAndName(row.At("icon_union", number), &*side.alliance, &name);
}

void DrawReport(const CardWarReport& report, int64_t memberId, const Row& row) {
  row.Text("name_label",
           tr("loc_corps_table_position", report.pointId) + "{C=#83FF31}" + FormatWarBattleTime(report.createdAt));
  // The member is passed along because the same battle is shown from the point of view of the one
  // under whom it is listed.
  ShowWarBattle(row, ToWarBattle(report), memberId);
  DrawAlliance(row, 1, *report.attacker);
  DrawAlliance(row, 2, *report.defender);
  row.Text("percentage_label", tr("loc_corps_war_des_para", report.destroy));
  row.Text("play_anim/btn_label", tr("loc_replay"));
  row.OnButton("huifang", [id = report.reportId] { RequestBattleReplayByID(id); });
}

/// The members, the busiest first. Each can be unfolded into his battles.
class MemberPage final : public Screen {
 public:
  explicit MemberPage(WindowBase& window) : Screen(window) {
    Text("member_name", tr("loc_corps_table_battle_member"));
    Text("member_attack", tr("loc_corps_table_attack_times"));
    Text("member_score", tr("loc_corps_table_get_score"));
    Fetch();
  }

 private:
  void Fetch() override {
    RequestCorpsCardMembers(WhileOpen([this](const std::vector<CardWarMemberStat>& members) { TakeMembers(members); }));
  }

  // Taken by value, since the list is sorted here and the reply is const.
  void TakeMembers(std::vector<CardWarMemberStat> members) {
    // Compares attacks first, then score, then power, each from high to low: 3 attacks with 200
    // points come before 2 attacks with 900. Members equal in all three keep the order of the
    // reply.
    std::ranges::stable_sort(members, std::greater(), [](const CardWarMemberStat& member) {
      return std::tuple(member.attackNum, member.plunderScore, member.playerInfo->power);
    });
    members_ = std::move(members);
    unfolded_.clear();  // what they showed is older, or was lost with the connection
    Redraw();
  }

  void UpdateUI() override {
    Skin("", "report");
    Show("no_apply_label", members_ && members_->empty());
    if (!members_) return;
    std::vector<MixedRow> rows;
    for (const CardWarMemberStat& member : *members_) {
      const int64_t id = member.playerInfo->playerId;
      // The callbacks hold copies of the member and of each report, so the rows do not point into
      // members_ or unfolded_, which may change while the list is shown.
      rows.push_back({"corps_rockover_battle_report_popup_member.ani", 34,
                      [this, member](const Row& row) { DrawMember(member, row); }});
      if (!unfolded_.contains(id)) continue;
      // Runs zero times while the battles are still on their way, so the member looks unfolded
      // with nothing below him.
      for (const CardWarReport& report : unfolded_.at(id)) {
        rows.push_back({"munition_sfactory_popup_battle_log_army_res.ani", 104,
                        [report, id](const Row& row) { DrawReport(report, id, row); }});
      }
    }
    list_.Show(std::move(rows));
  }

  void DrawMember(const CardWarMemberStat& member, const Row& row) {
    const int64_t id = member.playerInfo->playerId;
    row.Skin("", unfolded_.contains(id) ? "off" : "open");
    row.Text("name_label", member.playerInfo->name);
    row.Text("attack_label", member.attackNum);
    row.Text("score_label", member.plunderScore);
    row.OnButton("jiantou", [this, id] { Toggle(id); });
  }

  void Toggle(int64_t memberId) {
    Redraw();
    // A count above 0 means that he was unfolded; he is folded now and nothing needs to be
    // fetched.
    if (unfolded_.erase(memberId) > 0) return;
    // The empty entry marks him as unfolded at once and gives the reply a place to go.
    unfolded_[memberId] = {};
    RequestCorpsCardReports(memberId, WhileOpen([this, memberId](const std::vector<CardWarReport>& reports) {
                              // He may have been folded again before the reply came. It is then
                              // dropped, as writing with [] would unfold him once more.
                              if (auto* shown = FindOrNull(unfolded_, memberId)) *shown = reports;
                              Redraw();
                            }));
  }

  MixedList list_{*this, "slider_report"};
  std::optional<std::vector<CardWarMemberStat>> members_;   // once they are fetched
  // Being in the map is what makes a member unfolded, even with an empty list.
  std::map<int64_t, std::vector<CardWarReport>> unfolded_;  // by member
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsCardMemberPage(WindowBase& window) { return std::make_shared<MemberPage>(window); }

}  // namespace game
