#include "shared/players/player_icons.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "tables/ct_corps.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

void HideDot(const View& head) {
  if (head.Has("reddot")) head.Show("reddot", false);
}

void DrawFace(const View& head, int64_t headId) {
  head.Picture("player_head", headId ? Table<ct_player_head>().at(headId).icon : "player_head_icons/head_empty.png");
}

void DrawFrame(const View& head, int64_t frameId) {
  const ct_player_frame* frame = frameId ? &Table<ct_player_frame>().at(frameId) : nullptr;
  head.Picture("frame_below", frame ? frame->icon : "player_head_frame/frame_10000.png");
  head.Picture("frame_upper", frame ? frame->hanging : "player_head_frame/hanging_10000.png");
}

void DrawEmblemLayer(const View& emblem, std::string_view layer, int64_t flagId) {
  const std::string& picture = Table<ct_corps>().at(flagId).SWF;
  CommanderTexPool.LoadTextureFromFrame(picture);
  emblem.Picture(layer, picture);
}

void WriteAllianceName(const View& label, std::string_view name) {
  constexpr int64_t usualFont = 11, smallFont = 9;
  constexpr double widestInUsualFont = 120;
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
  head.Skin("", skin);
  HideDot(head);
  if (const int64_t headId = player.headIcon->cfgId) DrawFace(head, headId);
  if (const int64_t frameId = player.headFrame->cfgId) {
    const ct_player_frame& frame = Table<ct_player_frame>().at(frameId);
    head.Picture("frame_below", frame.icon);
    head.Picture("frame_upper", frame.hanging);  // also an empty one: a reused row still has the last player's
  }
}

void UpdatePlayerHeadAndFrame(const View& head, const PlayerSummary& player, std::string_view skin) {
  UpdatePlayerHeadAndFrame(head, {.headId = player.headIcon->cfgId, .frameId = player.headFrame->cfgId, .skin = skin});
}

void UpdatePlayerHeadAndFrame(const View& head, const HeadAndFrame& look) {
  HideDot(head);
  head.Skin("", look.headId ? look.skin : "empty");
  DrawFace(head, look.headId);
  DrawFrame(head, look.frameId);
}

void UpdatePlayerHeadIcon(const View& head, int64_t headId, std::string_view skin) {
  head.Skin("", skin);
  DrawFace(head, headId);
}

void UpdateAllianceIconAndName(const View& emblem, const AllianceSummary* alliance, const View* label) {
  const bool hasAlliance = alliance && (alliance->alliId != 0 || !alliance->name.empty());
  emblem.Show("", true);
  emblem.Show("emblem_front", hasAlliance);
  if (!hasAlliance) {
    emblem.Picture("emblem_mid", "ui_personrank/ui_paihangbang_wugonghui.png");
    if (label) label->Text("", tr("loc_guild_none"));
    return;
  }
  if (label) WriteAllianceName(*label, alliance->name);
  DrawEmblemLayer(emblem, "emblem_mid", alliance->flagBack);
  DrawEmblemLayer(emblem, "emblem_front", alliance->flagFront);
}

}  // namespace game
