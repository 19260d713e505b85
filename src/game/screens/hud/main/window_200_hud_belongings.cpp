/*
 * Runs the buttons for the bag, the heroes and their recruitment. Events redraw the bag's number
 * together with the dots, and the dots are also refreshed each second. The tutorial can block
 * recruitment through an event that sets a flag, which the press checks and each opening of the
 * window sets back.
 */
#include "core/text/localization.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/player/data_item.h"
#include "records/player/data_recruit.h"
#include "screens/hud/main/window_200_hud.h"
#include "shared/hud/window_204_resources_bar.h"

namespace game {
namespace {

// Counts entries whose status is anything but Seen, not how many pieces the player owns of them.
int64_t CountMarkedItems() {
  return std::ranges::count_if(gItemData.items,
                               [](const auto& item) { return item.second.status != ItemStatus::Seen; });
}

class Belongings final : public HudPart {
 public:
  explicit Belongings(WindowBase& hud) : HudPart(hud) {
    At(HudButton::Recruit).Text("name_label", tr("loc_hud_recruit_button"));
    At(HudButton::Bag).Text("name_label", tr("loc_bag"));
    At(HudButton::Heroes).Text("name_label", tr("loc_commander"));
    OnHudButton(HudButton::Bag, "cangku", [] { OpenWithResourcesBar(WindowId::PlayerBag); });
    OnHudButton(HudButton::Heroes, "zhihuiguan", [] { OpenWithResourcesBar(WindowId::HeroList); });
    OnHudButton(HudButton::Recruit, "kapai", [this] { Recruit(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated, EVENT_TYPE::e_event_type_commander_data_update,
              EVENT_TYPE::e_event_type_hero_redpoint_upgrade, EVENT_TYPE::e_event_type_player_garrison_update,
              EVENT_TYPE::e_event_type_update_hero_collection_data,
              host::EVENT_TYPE::e_event_trigger_event_hero_recruit_success});
    OnEvent<host::event_trigger_action_set_hero_recruit_button_enable>(
        [this](const auto& order) { enableHeroRecruitButton_ = order.m_heroRecruitButtonEnable; });
  }

 private:
  // Lifts a block that the tutorial may have left behind; an order that comes after the opening
  // blocks the button again.
  void OnOpen() override { enableHeroRecruitButton_ = true; }

  void UpdateUI() override {
    DrawHudCount(At(HudButton::Bag), CountMarkedItems());
    DrawDots();
  }

  /// A free recruitment comes with time, and what the heroes cost is earned and spent everywhere.
  void OnSecond() override { DrawDots(); }
  void DrawDots() {
    At(HudButton::Recruit).Show("reddot", IsShowHeroRecruitRedPoint());
    At(HudButton::Heroes).Show("reddot", IsShowHudHeroRedPoint());
  }

  void Recruit() {
    // A blocked press must end here, before the guide focus is released, or the tutorial would
    // lose its place.
    if (!enableHeroRecruitButton_) return;
    OwnWindow().ReleaseGuideFocus(/*locksScreen=*/true);
    OpenWindow(WindowId::HeroesRecruit);
  }

  bool enableHeroRecruitButton_ = true;  // by the tutorial
};

}  // namespace

std::shared_ptr<HudPart> MakeHudBelongings(WindowBase& hud) { return std::make_shared<Belongings>(hud); }

}  // namespace game
