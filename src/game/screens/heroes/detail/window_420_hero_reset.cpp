/*
 * Offers to reset a hero: it shows the hero's card in its first state with the goods that come
 * back, and asks the price. Confirm checks that the player can pay, asks once more when the hero
 * garrisons a building, and leaves the request to Send. The reply brings the award, after which
 * the window closes.
 */
#include "screens/heroes/detail/window_420_hero_reset.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_player.h"
#include "records/city/data_building.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"
#include "screens/heroes/hero_card.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout listLayout{.row = "popup_420_row.ani", .cells = 4, .cell = "prop_anim"};

// The price follows the star the hero has now, not the one it returns to.
Amount GetPrice(const Hero& hero) { return {ResourceType::Diamond, GetHeroResetPrice(hero.star)}; }

std::string GetCaption(const Amount& price) {
  // A price of 0 or less reads as free, so whether the player can pay is not asked for it.
  if (price.count <= 0) return tr("loc_hero_reset_free");
  return tr(HasEnough(price) ? "loc_hero_reset_cost" : "loc_hero_reset_cost_not_enough", price.count);
}

std::string GetGarrisonWarning(const ZULBuilding& building) {
  // The name hangs on the player's nation as well as on the building's model, so the data id is
  // looked up from both.
  const int64_t dataId = GetEntityDataModelId(building.modelId, host::DataPlayer::GetNationType());
  return tr("loc_building_garrison_cost_tips", building.level, GetBuildingName(GetBuildingEntityDataModel(dataId)));
}

void DrawGood(const Amount& good, const Row& cell) { ShowRewardIcon(cell, {ToIconId(good.id), good.count}); }

/// Shows the hero as it came, and what the player gets back for that.
class WindowHeroReset final : public Window<HeroResetParams> {
 public:
  WindowHeroReset() : Window("popup_420.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Title("loc_hero_reset_title");
    Text("tips_label", tr("loc_hero_reset_tips"));
    Text("preview_label", tr("loc_hero_reset_preview"));
    ClosesOn("guanbi");
    OnButton("queren", [this] { Confirm(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
  }

 private:
  /// A reset whose reply was lost is not offered again.
  void Fetch() override {
    if (!GetHeroIsNurturance(params.heroId)) GoBack();
  }

  void UpdateUI() override {
    goods_.Show(GetResetHeroReward(params.heroId));
    // The hero may be gone from the records; the card and the price then stay as they were.
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero) return;
    ShowPlainHeroCard(At("hero_card"), {.heroModelId = hero->modelId, .level = 1, .stage = 0, .star = hero->initStar});
    Text("confirm_btn/btn_label", GetCaption(GetPrice(*hero)));
  }

  void Confirm() {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    if (!hero || !CheckResourceEnough({GetPrice(*hero)})) return;
    // A bid of 0 or less means that there is no building to look up. A hero whose building is not
    // found is also reset without the question.
    const std::optional<ZULBuilding> garrisoned = hero->bid > 0 ? GetBuildingDataByBuildingId(hero->bid) : std::nullopt;
    if (!garrisoned) return Send();
    OpenWindow(ConfirmDialogParams{.content = GetGarrisonWarning(*garrisoned), .onOK = WhileOpen([this] { Send(); })});
  }

  void Send() {
    RequestHeroReset(params.heroId, [close = WhileOpen([this] { GoBack(); })](const Protocol3404Reply& reply) {
      // The award is shown whether or not the window is still open, while closing is bound to it.
      ShowAward(*reply.award, {}, REWARD_UI_TYPES::reward_ui_reset_return);
      close();
    });
  }

  List<Amount> goods_{*this, "slider", listLayout, DrawGood};
};

}  // namespace
REGISTER_WINDOW(HeroReset, WindowHeroReset);

}  // namespace game
