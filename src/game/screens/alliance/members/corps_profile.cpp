/*
 * Turns an alliance's record into texts and puts them on views that the caller hands in. Nothing
 * is kept between calls: the text helpers serve both the full profile here and the rows of other
 * lists, so a change of wording reaches them all. Translation is asked for by alliance id, and its
 * text goes back to the caller's function.
 */
#include "screens/alliance/members/corps_profile.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/alliance/data_corps.h"
#include "records/social/translation.h"
#include "shared/alliance/corps_flag.h"
#include "shared/icons/translate_button.h"

namespace game {

std::string GetCorpsPowerText(int64_t power, PowerFormat format) {
  return tr("loc_player_ce", format == PowerFormat::Plain ? TextOf(power) : host::GlobleFunc::FormatThousand(power));
}

// Approval picks entry 2 of CORPS_JOIN_COND, free entry picks 1.
std::string GetJoinConditionText(bool needsApproval) { return tr(CORPS_JOIN_COND[needsApproval ? 2 : 1]); }

void DrawCorpsProfile(const View& profile, const AllianceInfo& alliance, PowerFormat format) {
  profile.Text("name_label", alliance.name);
  profile.Text("leader_label", tr("loc_guild_leader") + TextOf(alliance.ownerName));
  profile.Text("fight_label", GetCorpsPowerText(alliance.totalPower, format));
  profile.Text("member_label", fmt::format("{}{}/{}", tr("loc_guild_member_num"), alliance.curNum, alliance.maxNum));
  profile.Text("score_label", tr("loc_guild_score") + TextOf(alliance.score));
  profile.Text("condition_label", tr("loc_guild_kind") + GetJoinConditionText(alliance.examine));
  // The record holds an index into the list of medal limits, not a number of medals, so it has to
  // be looked up before it is shown.
  profile.Text("cup_label", tr("loc_guild_cup_needed") + TextOf(GetMedalsToJoin(alliance.medalLimitIndex)));
  profile.Text("notice_title_label", tr("loc_guild_recommended_guild_desc"));
  UpdateCorpsFlag(profile.At("badge_anim"), &alliance);
}

void DrawJoinButton(const View& button, const AllianceInfo& alliance) {
  button.Skin("", alliance.examine ? "blue0" : "green0");
  button.Text("btn_label", tr(alliance.examine ? "loc_guild_join_application_button" : "loc_guild_join_button"));
}

void TranslateCorpsProfileNotice(const View& button, int64_t allianceId,
                                 std::function<void(const PlayerText&)> onReply) {
  // The lambda keeps its own copy of onReply, because the parameter is gone once this function
  // returns.
  OverSeasTranslateStr(button, {.alliNotice = TranslateAllianceNotice{.alliId = allianceId}},
                       [onReply](const Translation& translation) { onReply(translation.text); });
}

}  // namespace game
