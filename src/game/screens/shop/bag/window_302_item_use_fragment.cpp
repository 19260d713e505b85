/*
 * Turns shards into heroes. The dialog lets the player pick how many heroes to make, checks his
 * shards and the room for heroes, and sends the request. The reply shows the award, starts the
 * showcases of the new heroes and closes the dialog. Present keeps the waiting heroes in its
 * callbacks and not in the dialog, so the chain goes on without it.
 */
#include "screens/shop/bag/window_302_item_use_fragment.h"
#include "core/guard.h"
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/platform.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "records/shop/data_shards.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "tables/ct_item.h"
#include "ui/controls/count_picker.h"
#include "ui/window.h"

namespace game {
namespace {

/// Presents one after another, each when the showcase of the last has closed. The dialog is long gone by then.
void Present(std::vector<HeroRecord> heroes) {
  // The end of the chain: each round takes one hero off the list, and the last one passes on an
  // empty list.
  if (heroes.empty()) return;
  // Copied before the erase, which would leave a reference to the front pointing at something
  // else.
  const HeroRecord first = heroes.front();
  heroes.erase(heroes.begin());
  const auto presentNext = [heroes] {
    constexpr double delay = 0.01;
    // The next showcase opens a moment later, and not from inside the callback of the one that is
    // closing.
    host::platform::delay(delay, Guarded("the next new hero", [heroes] { Present(heroes); }));
  };
  OpenWindow(HeroesShowParams{.modelId = first.modelId, .heroId = first.heroId, .callback = presentNext});
}

/// Makes a chosen number of heroes of their shards.
class WindowItemUseFragment final : public Window<ItemUseFragmentParams> {
 public:
  WindowItemUseFragment() : Window("confirm_window_selector_quantity.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Title("loc_shard_compose");
    Text("max_anim/btn_label", tr("loc_bag_max"));
    Text("use_anim/btn_label", tr("loc_bag_use"));
    ClosesOn("guanbi");
    OnButton("shiyong", [this] { Compose(); });
  }

 private:
  void OnOpen() override { heroes_.Set(1); }

  const ct_item& Shard() const { return Table<ct_item>().at(params.itemId); }
  int64_t ShardsPerHero() const { return static_cast<int64_t>(Shard().item_para2); }
  int64_t ShardsToUse() const { return heroes_.Count() * ShardsPerHero(); }

  void UpdateUI() override {
    constexpr int64_t mostHeroes = 10;
    const int64_t owned = GetItemNum(params.itemId);
    // With 80 shards per hero, 250 owned allow 3 heroes, and 2000 would allow 25 but are held to
    // 10. With 50 owned the division gives 0, which is raised to 1 to leave the picker a valid
    // range. That is why Compose has to compare the shards again.
    heroes_.Draw(std::clamp<int64_t>(FloorDiv(owned, ShardsPerHero()), 1, mostHeroes));
    UpdateItemIcon(At("popup_anim"), {.itemId = params.itemId, .count = owned, .skin = "reward"});
    Text("name_label", Local::GetItemName(params.itemId));
    Color("name_label", GetBagQualityColor(Shard().item_quality));
    Text("number_label", fmt::format("{} {}/{}", tr("loc_bag_use"), ShardsToUse(), owned));
    Text("amount", ShardsToUse());
  }

  void Compose() {
    if (GetItemNum(params.itemId) < ShardsToUse()) return Warn("loc_shard_compose_item_not_enough");
    // With a capacity of 100 and 98 heroes, two more still fit and three are refused.
    if (std::ssize(gHeroData.heroes) + heroes_.Count() > gHeroData.capacity)
      return Warn("loc_shard_compose_space_not_enough");
    // The reply can arrive after the player has closed the dialog. Only the closing depends on it,
    // so the award and the heroes are shown either way.
    const auto close = WhileOpen([this] { GoBack(); });
    // The request counts shards, not heroes: two heroes at 80 each are sent as 160.
    RequestComposeShards({params.itemId, ShardsToUse()}, [close](const ComposedHeroes& composed) {
      ShowAward(composed.award);
      Present(composed.toPresent);
      close();
    });
  }

  CountPicker heroes_{
      *this,
      {.label = "", .steps = {{"jian", -1, "reduce_anim"}, {"jia", +1, "plus_anim"}, {"zuida", toMost, "max_anim"}}}};
};

// The initialiser registers the target when the program starts. The variable exists only to run
// it, hence the attribute.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(
    WindowId::ItemUseFragment, "itemId", [](int64_t id) { OpenWindow(ItemUseFragmentParams{.itemId = id}); });

}  // namespace
REGISTER_WINDOW(ItemUseFragment, WindowItemUseFragment);

}  // namespace game
