/*
 * Lists the pages of the hero collection in a popup, with the star and awakening that the player
 * has claimed for each model. UpdateUI writes the two totals above the list and hands it the
 * pages, and DrawPage fills a row from one of them.
 */
#include "core/text/localization.h"
#include "records/heroes/data_hero_handbook.h"
#include "shared/heroes/hero_icon.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawPage(const ct_hero_collection* const& page, const Row& row) {
  const int64_t modelId = page->hero_id, claimed = GetClaimedStar(modelId);
  // There may be no record for the model, and the test for null below then counts it as not
  // awakened.
  const HandbookRecord* book = GetOneCollectionDataByModelId(modelId);
  const bool isAwakened = book && book->awakenState == HandbookAwakenState::Awakened;
  // Before a star is claimed, the icon falls back to the page's own star while the label still
  // shows the claimed number: with 0 claimed and a page star of 3, the icon has 3 and the label 0.
  ShowHeroHeadIcon(row.At("hero"), {.heroModelId = modelId, .level = 1, .star = claimed > 0 ? claimed : page->star});
  row.Text("hero/number_label", "");
  row.Text("name_label", Local::GetCommanderName(modelId));
  row.Text("star_number_label", claimed);
  row.Text("awaken_label", tr(isAwakened ? "loc_hero_awakened" : "loc_collection_awaken_tips_2"));
}

/// What each model adds to the handbook's stars and awakenings.
class WindowHeroCollectionStar final : public WindowBase {
 public:
  WindowHeroCollectionStar() : WindowBase("popup_add_attribute_show_illustrated_handbook.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_hero_info");
    Text("hero_label", tr("loc_commander"));
    Text("star_label", tr("loc_collection_addition_star"));
    Text("awaken_label", tr("loc_hero_waken"));
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    Text("star", tr("loc_collection_addition_star_total", GetCurHeroCollectionStarNum()));
    Text("awaken", tr("loc_collection_awaken_hero_total", GetHeroCollectionAwakeCount()));
    pages_.Show(GetHeroCollectionByQuality());
  }

  // The rows hold pointers to the pages, not copies, so the pages must stay in place while the
  // list is in use.
  List<const ct_hero_collection*> pages_{
      *this, "slider", {.row = "popup_add_attribute_show_res_illustrated_handbook.ani", .rowHeight = 32}, DrawPage};
};

}  // namespace
REGISTER_WINDOW(HeroCollectionStar, WindowHeroCollectionStar);

}  // namespace game
