/*
 * Shows the technology tree as a sideways list of the columns from MakeCorpsTechTree. DrawColumn
 * sends a column without technologies to DrawLines and hands the technologies of the others to
 * DrawTech, where a touch opens the details. Fetch asks for the technologies and then for the
 * alliance, redrawing after both. It also runs when an upgrade starts and when the reminder finds
 * that the end of the research has come.
 */
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_tech.h"
#include "screens/alliance/services/corps_tech_look.h"
#include "screens/alliance/services/corps_tech_tree.h"
#include "screens/alliance/services/window_713_corps_tech_detail.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

const char* GetLineAnimation(const TechLine& line) {
  if (line.kind != TechLine::Vertical) return "short_transverse";
  // With the tree's heights, 68 to 102 gives 34 and the short line, 0 to 68 the middle one, and 0
  // to 102 the long one.
  return line.length <= 34 ? "short_vertical" : line.length <= 68 ? "middle_vertical" : "long_vertical";
}

void DrawLines(const std::vector<TechLine>& lines, const View& column) {
  // Indexed by TechLine::Kind, so the order must be that of the enum.
  constexpr double xOfKind[] = {-9, 7, 23}, centre = 95;
  // The list may hand over a node that was used before, with its old lines still on it.
  column.Node().removeAllChildren();
  for (const TechLine& line : lines) {
    const View node = column.Add("", "popup_decorate_line_technology_corps.ani");
    node.Play("", GetLineAnimation(line));
    node.Skin("", line.isMet ? "light" : "dim");
    node.Place("", {xOfKind[line.kind], centre + line.y});
  }
}

/// The end of the research that runs, or has run out without the server's saying so; 0 for none.
milliseconds GetResearchEnd() {
  for (const AllianceTechState& tech : gCorpsData.techList) {
    if (tech.techUpEndTime > 0s) return tech.techUpEndTime;
  }
  return {};
}

/// The tree of the alliance's technologies. Whoever opens it has fetched them.
class WindowCorpsTech final : public WindowBase {
 public:
  WindowCorpsTech() : WindowBase("popup_technology_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(520, 320);
    Title("loc_cropstech");
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_corps_update_tech_list, EVENT_TYPE::e_event_type_corps_receive_donate_push});
    OnEvent(EVENT_TYPE::e_event_type_corps_tech_upgrade_start, [this] { Fetch(); });
  }

 private:
  using Self = WindowCorpsTech;

  void UpdateUI() override {
    Text("number_label", gCorpsData.corpsInfo.materialNum);
    list_.Show(MakeCorpsTechTree());
  }

  void OnSecond() override {
    if (refetch_.ComesDue(GetResearchEnd())) Fetch();
  }

  /// Fetches the alliance, too, as a research has lowered its material.
  void Fetch() override {
    RequestCorpsTech([redraw = ThenRedraw()] {
      // Reaches this window and the details alike, as both redraw on this event.
      PushEvent(EVENT_TYPE::e_event_type_corps_update_tech_list);
      // Tested when the reply arrives, since the player may have left the alliance in the
      // meantime.
      if (IsHasCorps()) RequestCorpsInfo(gCorpsData.corpsId, [redraw](const AllianceInfo&) { redraw(); });
    });
  }

  /// The list reuses a node only for a column of its width, so one with lines never gets a tier.
  double WidthOf(const TechColumn& column) const { return column.techIds.empty() ? 54 : column.isSpecial ? 168 : 154; }

  void DrawColumn(const TechColumn& column, const Row& row) {
    if (column.techIds.empty()) return DrawLines(column.lines, row);
    row.Load("", "popup_technology_corps_res_btn.ani");
    row.KeepPlaying("", fmt::format("res{}", column.techIds.size()));
    // Half of the extra width: (168 - 154) / 2 = 7 keeps the node centred in the wider column.
    row.Place("node", {column.isSpecial ? 7.0 : 0.0, row.PositionOf("node").y});
    int64_t slot = 0;
    for (const int64_t techId : column.techIds) DrawTech(CorpsTech(techId), row.Cell("icon_anim", ++slot));
  }

  void DrawTech(const CorpsTech& tech, const Row& slot) {
    const char* skin = tech.state == CorpsTech::Locked ? "dim" : "light";
    slot.Skin("", skin);
    slot.Skin("technology_icons", skin);
    slot.Picture("technology_icon", tech.row->icon + ".png");
    slot.Show("decorate", IsSpecialCorpsTech(*tech.row));
    slot.Text("icon_name_label", tr(tech.row->name));
    DrawCorpsTechProgress(*this, slot, "tech_level_label", tech);
    slot.Show("upgrade_icon", tech.state == CorpsTech::Researchable && tech.IsAffordable());
    // Takes the id, as tech does not outlive this drawing.
    slot.OnButton("keji", [id = tech.id] { OpenWindow(CorpsTechDetailParams{id}); });
  }

  List<TechColumn> list_{*this, "slider", {.row = "", .isSideways = true}, &Self::DrawColumn, &Self::WidthOf};
  timeutils::Reminder refetch_;
};

}  // namespace

REGISTER_WINDOW(CorpsTech, WindowCorpsTech);

}  // namespace game
