/*
 * Builds the card for a map monster. Name, level, picture, power and rewards come from one table
 * row, found by the id in the tapped unit, and the only order opens the troop list for an attack.
 */
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "screens/worldmap/targets/window_621_page.h"
#include "tables/ct_slg_monster.h"

namespace game {
namespace {

/// A monster that one troop can beat, and what it drops.
class MonsterPage final : public TargetPage {
 public:
  explicit MonsterPage(const TargetCard& card)
      : TargetPage(card), monster_(RowOrBlank<ct_slg_monster>(unit.monster->cfgId)) {
    Text("reward_label", tr("loc_slg_map_monster_desc_1"));
    Text("npc_btn_anim1/btn_label", tr("loc_slg_map_button_attack"));
    OnButton("gongji", [this] { AttackMarch(SLGAtkType::attack); });
    OffersHelp([] { return Help{"npc_info", "npc_info", tr("loc_slg_monster_help")}; });
  }

  void Unfold() override {
    TargetPage::Unfold();
    // Goes out once the animation has been started, without waiting for its end as the page for
    // rally targets does.
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_slg_monster_ui);
  }

 private:
  std::string Animation() const override { return "npc"; }

  void UpdateUI() override {
    Text("name_label", tr(monster_.name, monster_.level));
    Picture("npc_anim/npc_icon", monster_.ui_model);
    DrawPower("loc_slg_map_power", monster_.power);
    DrawRewards(monster_.reward);
  }

  // Only a reference is kept, so the row has to outlive the page.
  const ct_slg_monster& monster_;
};

}  // namespace

std::shared_ptr<TargetPage> MakeMonsterPage(const TargetCard& card) { return std::make_shared<MonsterPage>(card); }

}  // namespace game
