/*
 * Draws what the alliance has done in the war as a set of totals, with a list of its members
 * below. A constant table ties each total to its nodes, its text and its field in the record, so
 * one loop fills them all. The column headings are set once when the page is made, and the rest is
 * read from the record again at each redraw.
 */
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "screens/alliance/war/window_759_corps_battle_report.h"
#include "shared/alliance/corps_flag.h"
#include "shared/players/player_icons.h"
#include "ui/window.h"

namespace game {
namespace {

struct Figure {
  const char* node;  // followed by "_label" and by "_number"
  const char* key;
  // A pointer to a member, so the table can name the field without an overview at hand. Only
  // int64_t fields fit.
  int64_t AvaOverview::* value;
};
// The entry "base" puts the translated key into "base_label" and the field points into
// "base_number". A new total needs an entry here and two nodes named after it.
constexpr Figure figures[] = {{"enter_war", "loc_corps_war_info_member", &AvaOverview::memberNum},
                              {"base", "loc_corps_war_info_point", &AvaOverview::points},
                              {"attack", "loc_corps_war_info_atk", &AvaOverview::totalAttackNum},
                              {"integral", "loc_corps_war_info_score", &AvaOverview::score},
                              {"march", "loc_corps_war_info_move", &AvaOverview::totalMarchNum},
                              {"defend", "loc_corps_war_info_def", &AvaOverview::totalDefenceNum}};

// Carries the number along with the member, because DrawMember gets only the line and cannot tell
// its place in the list.
struct MemberLine {
  int64_t number;
  AvaMemberFigures member;
};

void DrawMember(const MemberLine& line, const Row& row) {
  const PlayerSummary& player = *line.member.playerInfo;
  row.Text("ranking_label", line.number);
  UpdatePlayerHead(row.At("player_head_anim"), player);
  row.Text("player_name", player.name);
  row.Text("player_fighting_label", tr("loc_player_ce", player.power));
  row.Text("player_march_number", line.member.marchNum);
  row.Text("player_attack_number", line.member.attackNum);
  row.Text("player_defend_number", line.member.defenceNum);
}

/// What the alliance has done in the war, and each of its members.
class OverviewPage final : public Screen {
 public:
  explicit OverviewPage(WindowBase& window) : Screen(window) {
    Text("member_name", tr("loc_corps_war_info_member_id"));
    Text("member_march", tr("loc_corps_war_info_member_move"));
    Text("member_attack", tr("loc_corps_war_info_member_atk"));
    Text("member_defend", tr("loc_corps_war_info_member_def"));
  }

 private:
  void UpdateUI() override {
    const AvaOverview& overview = gCorpsBattleData.view;
    Skin("", "overview");
    Text("corps_name_label", gCorpsData.corpsInfo.name);
    for (const Figure& figure : figures) {
      Text(fmt::format("{}_label", figure.node), tr(figure.key));
      Text(fmt::format("{}_number", figure.node), overview.*figure.value);
    }
    std::vector<MemberLine> lines;
    // The size is read before the line is added, so the first member gets 0 + 1 = 1 and the third
    // 2 + 1 = 3. The ranking is the order of the record, as nothing is sorted here.
    for (const AvaMemberFigures& member : overview.players) lines.push_back({std::ssize(lines) + 1, member});
    members_.Show(std::move(lines));
    UpdateCorpsFlag(At("badge_corps_anim"), &gCorpsData.corpsInfo);
  }

  List<MemberLine> members_{*this,
                            "slider_player",
                            {.row = "popup_battle_report_corps_battle_res_overview.ani", .rowHeight = 45},
                            DrawMember};
};

}  // namespace

std::shared_ptr<Screen> MakeCorpsBattleOverviewPage(WindowBase& window) {
  return std::make_shared<OverviewPage>(window);
}

}  // namespace game
