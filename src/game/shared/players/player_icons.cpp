/*
 * Draws player heads with their frames, and alliance emblems, onto nodes that the caller provides.
 * The variants for a player's head reduce him to a HeadAndFrame and meet in DrawHeadAndFrame,
 * which sets the skin before the pictures; UpdatePlayerHeadIcon draws the face alone. Ids that the
 * head and frame tables lack get stock pictures.
 */
#include "shared/players/player_icons.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "tables/ct_corps.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"

namespace game {
namespace {

void DrawFace(const View& head, int64_t headId) {
  const ct_player_head* row = Table<ct_player_head>().row(headId);
  head.Picture("player_head", row ? row->icon : "player_head_icons/head_empty.png");
}

void DrawFrame(const View& head, int64_t frameId) {
  const ct_player_frame* frame = Table<ct_player_frame>().row(frameId);
  head.Picture("frame_below", frame ? frame->icon : "player_head_frame/frame_10000.png");
  // The stock picture is only for an unknown frame; a known one without a hanging picture passes
  // its empty name on.
  head.Picture("frame_upper", frame ? frame->hanging : "player_head_frame/hanging_10000.png");
}

HeadAndFrame LookOf(const PlayerSummary& player, std::string_view skin) {
  // Both records must be present, as they are read untested. The skin is only a view, so the
  // result must be used while the caller's string lives.
  return {.headId = player.headIcon->cfgId, .frameId = player.headFrame->cfgId, .skin = skin};
}

void DrawHeadAndFrame(const View& head, const HeadAndFrame& look) {
  head.Skin("", look.skin);  // first, because it may bring the dot back
  if (head.Has("reddot")) head.Show("reddot", false);
  DrawFace(head, look.headId);
  DrawFrame(head, look.frameId);
}

void WriteAllianceName(const View& label, std::string_view name) {
  constexpr int64_t usualFont = 11, smallFont = 9;
  constexpr double widestInUsualFont = 120;
  // The label may still have the small font from a longer name, which would falsify the
  // measurement. A width of 120 keeps font 11; anything wider gets 9.
  label.Node().setFontSize(usualFont);
  label.Text("", name);
  if (label.TextSize("").width > widestInUsualFont) label.Node().setFontSize(smallFont);
}

}  // namespace

void UpdatePlayerHead(const View& head, const PlayerSummary& player, std::string_view skin) {
  UpdatePlayerPortrait(head, player, skin);
  head.Text("lv_label", tr("loc_hero_level", player.level));
}

void UpdatePlayerPortrait(const View& head, const PlayerSummary& player, std::string_view skin) {
  DrawHeadAndFrame(head, LookOf(player, skin));
}

void UpdatePlayerHeadAndFrame(const View& head, const PlayerSummary& player, std::string_view skin) {
  UpdatePlayerHeadAndFrame(head, LookOf(player, skin));
}

void UpdatePlayerHeadAndFrame(const View& head, const HeadAndFrame& look) {
  // Head id 0 overrides the skin asked for with "empty". UpdatePlayerPortrait skips this step and
  // keeps the caller's skin.
  DrawHeadAndFrame(head, {look.headId, look.frameId, look.headId ? look.skin : "empty"});
}

void ShowVacantHead(const View& head) { DrawHeadAndFrame(head, {.skin = "join"}); }

void UpdatePlayerHeadIcon(const View& head, int64_t headId, std::string_view skin) {
  head.Skin("", skin);
  DrawFace(head, headId);
}

void UpdateAllianceIconAndName(const View& emblem, const AllianceSummary* alliance, const View* label) {
  // An id of 0 with a name still counts as an alliance. Null does not, and the tests below rely on
  // that before they read from the pointer.
  const bool hasAlliance = alliance && (alliance->alliId != 0 || !alliance->name.empty());
  if (label) WriteAllianceName(*label, hasAlliance ? TextOf(alliance->name) : tr("loc_guild_none"));
  emblem.Show("", true);
  emblem.Show("emblem_front", hasAlliance);
  if (!hasAlliance) return emblem.Picture("emblem_mid", "ui_personrank/ui_paihangbang_wugonghui.png");
  emblem.Picture("emblem_mid", RowOrBlank<ct_corps>(alliance->flagBack).SWF);
  emblem.Picture("emblem_front", RowOrBlank<ct_corps>(alliance->flagFront).SWF);
}

}  // namespace game
