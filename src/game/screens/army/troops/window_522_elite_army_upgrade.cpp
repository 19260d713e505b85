/*
 * Shows the stats and skill of an elite troop with the cost of its next level, and raises it.
 * Whether a config row exists for NextLevel decides between the skins "upgrade" and "max". Upgrade
 * has the cost checked first and sends the request from the callback; the success event then
 * redraws the window, which reads the new level from the record.
 */
#include "screens/army/troops/window_522_elite_army_upgrade.h"
#include <cmath>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/army/data_elite_army.h"
#include "records/player/data_resource.h"
#include "screens/army/troops/troop_popup.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_new_elite_army.h"

namespace game {
namespace {

constexpr const char* skillLayout = "army_specifics_popup_word.ani";

void DrawCost(const View& panel, const std::vector<Amount>& cost) {
  constexpr uint32_t brown = 0x603F28FF, red = 0xFF6D5AFF;
  panel.Show("", !cost.empty());
  // The skin is named after the number of parts: a cost of two resources takes "2", and its places
  // are numbered 1 and 2.
  if (!cost.empty()) panel.Skin("", TextOf(cost.size()));
  for (int64_t number = 1; const Amount& part : cost) {
    const View place = panel.At("res_anim", number++);
    place.Skin("", GetResourcesSkinName(part.id));
    place.Text("number_label", part.count);
    place.Color("number_label", HasEnough(part) ? brown : red);
  }
}

class WindowEliteArmyUpgrade final : public TroopPopup<Window<EliteArmyUpgradeParams>> {
 public:
  WindowEliteArmyUpgrade() : TroopPopup("popup_522.ani") {
    // The ruler is there to be measured, not seen.
    ruler_.Show("", false);
    Text("consume_label", tr("loc_elite_levelup_required"));
    Text("upgrade_btn/btn_label", tr("loc_hero_level_up"));
    Text("max_label", tr("loc_level_up_to_roof"));
    LeadsBackTo({WindowId::EliteArmyList});
    OnButton("shengji", [this] { Upgrade(); });
    RedrawOn({EVENT_TYPE::e_event_type_elite_army_upgrade_success, EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  int64_t NextLevel() const { return GetEliteArmyDataById(params.eliteId).level + 1; }

  void UpdateUI() override {
    const ct_new_elite_army* next = GetEliteArmyCfg(params.eliteId, NextLevel());
    Skin("", next ? "upgrade" : "max");
    TitleText(next ? tr("loc_diamond_upgrade_title", GetArmyLook(params.eliteId).name, NextLevel())
                   : tr("loc_level_up_to_roof"));
    InfoItems stats = DrawElitePortrait(*this, params.eliteId);
    stats.isUpgrade = true;
    ShowInfoList(Row(*this).At("slider_info"), stats);
    DrawSkill(GetEliteSkillText(params.eliteId));
    if (next) DrawCost(At("res_anim"), SplitItemRewards(next->cost_res));
  }

  /// Shows the text as the one row of a list, which is as high as it needs.
  void DrawSkill(const std::string& text) {
    // The text has to be in the ruler before its height is read below. The ruler has the same
    // layout as the row, so the measured height fits the row.
    ruler_.Text("specifics_label", text);
    const ListLayout layout{
        .row = skillLayout, .rowHeight = std::floor(ruler_.TextSize("specifics_label").height), .keepsPlace = true};
    Row(*this).ShowList("slider_specifics", layout, std::vector{text},
                        [](const auto& skill, const Row& row) { row.Text("specifics_label", skill); });
  }

  void Upgrade() {
    // Kept from the moment of the tap. If he taps at level 4, this is 5; should an earlier reply
    // raise him to 5 meanwhile, NextLevel gives 6 and the callback sends nothing, so he does not
    // pay for a level whose cost he was not shown.
    const int64_t level = NextLevel();
    const ct_new_elite_army* next = GetEliteArmyCfg(params.eliteId, level);
    if (!next) return;
    CheckResourceEnough(SplitItemRewards(next->cost_res), WhileOpen([this, level](int64_t diamonds) {
                          // The reply to an earlier upgrade may have come while he was asked to pay for this level.
                          if (level == NextLevel()) RequestEliteArmyUpgrade(params.eliteId, diamonds);
                        }));
  }

  const View ruler_ = Add("", skillLayout);  // measures the text
};

}  // namespace

REGISTER_WINDOW(EliteArmyUpgrade, WindowEliteArmyUpgrade);

}  // namespace game
