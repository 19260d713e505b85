/*
 * Draws the members of an alliance as a sorted list of rows, with the leader in a block of his
 * own. A derived class supplies the records through Members and decides in Choose what a tap does.
 * Each redraw reads Members afresh, takes the leader out, sorts the rest and hands the list its
 * own copy. Whether the alliance is the player's own is fixed at construction, and decides the
 * marking of his row and the format of power.
 */
#include "screens/alliance/members/member_list.h"
#include <tuple>
#include "core/among.h"
#include "core/own_player.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/corps_drawing.h"

namespace game {
namespace {

constexpr ListLayout rowLayout{.row = "popup_member_information_corps_res_btn.ani", .rowHeight = 60};
constexpr uint32_t green = 0x35AF14FF, brown = 0x603F28FF;

/// By title, then the stronger, then who was there last. Those who are online have no such time, and come last.
auto OrderOf(const AllianceMember& member) { return std::tuple(member.title, -member.power, -member.lastLoginTime); }

}  // namespace

CorpsMemberList::CorpsMemberList(WindowBase& window, bool isOwnAlliance)
    : Screen(window, "members"),
      isOwnAlliance_(isOwnAlliance),
      list_(*this, "slider", rowLayout, &CorpsMemberList::DrawMember) {
  window.Skin("", "member_information");
  Text("member_label", tr("loc_guild_recommended_population"));
  Text("badge_label", tr("loc_guild_member_badge"));
  Text("contribution_label", tr("loc_guild_member_contribution"));
  Text("login_label", tr("loc_guild_member_login"));
}

const AllianceMember* CorpsMemberList::FindLeader() const {
  // The result points into what Members returns, so it holds only as long as that vector stays
  // unchanged.
  return FindAmong(static_cast<int64_t>(CORPS_JOB_TYPE::leader), Members(), &AllianceMember::title);
}

void CorpsMemberList::UpdateUI() {
  const AllianceMember* leader = FindLeader();
  std::vector<AllianceMember> others;
  for (const AllianceMember& member : Members()) {
    // Addresses are compared, not ids, so the loop must run by reference and Members must return
    // the same vector both times. Without a leader the pointer is null and everyone stays in the
    // list.
    if (&member != leader) others.push_back(member);
  }
  // Power is negated to put the strong first: 900 and 400 become -900 and -400, and -900 sorts
  // ahead. Full ties keep the order of Members.
  std::ranges::stable_sort(others, {}, OrderOf);
  list_.Show(std::move(others));

  // The block is hidden without a leader, or it would go on showing the last one drawn.
  Show("leader_anim", leader != nullptr);
  if (leader) DrawLeader(*leader, At("leader_anim"));
}

void CorpsMemberList::DrawLeader(const AllianceMember& leader, const View& block) const {
  block.Text("job_label", tr("loc_guild_job_leader"));
  block.Text("name_label", leader.memberName);
  block.Text("badge_label", tr("loc_guild_member_badge"));
  block.Text("badge_number_label", leader.medal);
  block.Text("fight_label", PowerOf(leader));
  block.Show("info_btn", false);
  DrawCorpsHead(block.At("player_anim"), leader);
}

void CorpsMemberList::DrawMember(const AllianceMember& member, const Row& row) {
  // The own row is marked in the list of the own alliance only.
  const bool isMarked = isOwnAlliance_ && IsOwnPlayer(member.memberId);
  // Both colours are set each time, so a row drawn again for another member does not keep the
  // green of the last.
  const auto write = [&](std::string_view label, const std::string& text, bool isGreen) {
    row.Text(label, text);
    row.Color(label, isGreen ? green : brown);
  };
  const timeutils::LastLogin login = timeutils::GetLastLoginStr(member.lastLoginTime);
  DrawCorpsHead(row.At("player_anim"), member);
  write("name_label", TextOf(member.memberName), isMarked);
  write("job_label", GetCorpsJobName(member.title), isMarked);
  write("badge_number_label", TextOf(member.medal), isMarked);
  write("contribution_label", TextOf(member.curContributionValue), isMarked);
  // The login text is green for whoever is online, besides the player's own row.
  write("login_label", login.text, isMarked || login.isOnline);
  row.Text("fight_label", PowerOf(member));
  // The member is captured by value, since the reference need not outlive the drawing. The
  // position is read at the tap, because scrolling moves the row.
  row.OnButton("confirm", [this, member](const Button& button) { Choose(member, button.view.OnScreen()); });
}

std::string CorpsMemberList::PowerOf(const AllianceMember& member) const {
  return GetCorpsPowerText(member.power, isOwnAlliance_ ? PowerFormat::Thousands : PowerFormat::Plain);
}

}  // namespace game
