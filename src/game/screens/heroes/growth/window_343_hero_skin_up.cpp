/*
 * Compares a skin's attributes at the level before `params.skinLevel` with those at that level,
 * which is the new one. UpdateUI derives it all from the parameters and tables, so it can run
 * again whenever items are updated.
 */
#include "core/row_or_blank.h"
#include "records/heroes/data_hero_skin.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

/// Shows what a skin has given before its new level, and what it gives now.
class WindowHeroSkinUp final : public Window<HeroSkinUpParams> {
 public:
  WindowHeroSkinUp() : Window("battlefield_skin_upgrade_eff_hero.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("name_label", tr("loc_hero_skin_levelup_succ"));
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void OnOpen() override { Play("", "Animation"); }

  void UpdateUI() override {
    Picture("battlefield_image_skin", RowOrBlank<ct_hero_skin>(params.skinId).res_ui, CommanderTexPool);
    // For a `skinLevel` of 4 the labels show 3 and 4.
    Text("lv_label1", tr("loc_hero_level", params.skinLevel - 1));
    Text("lv_label2", tr("loc_hero_level", params.skinLevel));

    const std::vector<HeroSkinAttr> before = GetHeroCurSkinAttr(params.skinId, params.skinLevel - 1);
    const std::vector<HeroSkinAttr> after = GetHeroCurSkinAttr(params.skinId, params.skinLevel);
    // The layout has a skin for each number of rows, so two attributes select "attribute2".
    Skin("", fmt::format("attribute{}", before.size()));
    // The rows follow the old level's list, and the new values are matched to it by position, not
    // by title. Nodes count from 1, so index 0 fills "attribute_label" 1.
    for (int64_t index = 0; index < std::ssize(before); ++index) {
      At("attribute_label", index + 1).Text("", before[index].title + before[index].valueStr);
      // A row without a new counterpart gets an empty text, which replaces what the node held.
      At("attribute_number_label", index + 1).Text("", index < std::ssize(after) ? after[index].valueStr : "");
    }
  }
};

}  // namespace
REGISTER_WINDOW(HeroSkinUp, WindowHeroSkinUp);

}  // namespace game
