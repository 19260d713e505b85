/*
 * Lists the player's marching troops beside the shared world map, with an offer of the month card
 * at the end for those who have not bought it. Each redraw builds the entries anew from gSLGData;
 * a tap on a troop moves the camera to it, and a tap on the offer opens the card's page.
 */
#include "records/events/data_activity_welfare.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/events/activity_openers.h"
#include "screens/hud/main/window_200_hud.h"
#include "shared/worldmap/slg_troop_card.h"
#include "ui/lists/list.h"

namespace game {
namespace {

/// A troop that is out, or without one the offer of the month card that brings more troops.
using StripEntry = std::optional<SLGTroopRecord>;

std::vector<StripEntry> GetStripEntries() {
  constexpr int64_t mostTroops = 5, cardOfTroops = 5;
  std::vector<StripEntry> entries;
  for (const auto& [troopId, troop] : gSLGData.troop) {
    // A troop counts as out while its marchId is above 0. Troop 1 with marchId 0 is left out,
    // troop 2 with 7 is listed, and troop 6 is left out by its number.
    if (troopId >= 1 && troopId <= mostTroops && troop.marchId > 0) entries.emplace_back(troop);
  }
  // Adds the empty entry that stands for the offer, but only next to a troop: with none out the
  // strip stays empty.
  if (!entries.empty() && !IsCardIsBuy(cardOfTroops)) entries.emplace_back();
  return entries;
}

void DrawEntry(const StripEntry& troop, const Row& row) {
  const View card = row.At("card_anim");
  card.Skin("", troop ? "card_state" : "unlocked");
  if (!troop) return row.OnButton("card", [] { OpenWelfareMainView({.activityType = ActivityType::monthCard}); });

  DrawTroopCard(card, *troop, GetTroopStateMark(GetSLGTroopState(*troop)));
  // Keeps only the id, so the tap does not depend on this record, which a redraw replaces.
  row.OnButton("card", [troopId = troop->troopId] { MoveSLGCameraToTroop(troopId); });
}

class MarchStrip final : public HudPart {
 public:
  explicit MarchStrip(WindowBase& hud) : HudPart(hud) {
    RedrawOn({EVENT_TYPE::e_event_type_slg_update_hud_team_state,
              EVENT_TYPE::e_event_type_activity_red_point_update});  // the card of troops may have been bought
  }

 private:
  void UpdateUI() override {
    constexpr size_t rowsThatFit = 5;
    list_.Show(GetStripEntries());
    // Five troops fit without scrolling; five troops and the offer make six rows and need it.
    list_.SetCanScroll(list_.Items().size() > rowsThatFit);
  }

  List<StripEntry> list_{*this,
                         "right_center/march_slider",
                         {.row = "hero_small_card_item_slg_army_btn_hud.ani", .rowHeight = 36},
                         DrawEntry};
};

}  // namespace

std::shared_ptr<HudPart> MakeHudMarchStrip(WindowBase& hud) { return std::make_shared<MarchStrip>(hud); }

}  // namespace game
