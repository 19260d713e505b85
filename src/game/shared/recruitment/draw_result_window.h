#pragma once
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "host/enums.h"
#include "host/sound.h"
#include "protocol/common.h"
#include "shared/heroes/star_row.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_item.h"
#include "ui/window.h"

namespace game {

/// Reveals the items of a draw one by one. Once they are all there, any touch closes it. Its parameters have a
/// `rewardList`, which is an Award.
template <class Params> class DrawResultWindow : public Window<Params> {
 public:
  void GoBack() override {
    if (this->IsOpening()) return;
    Window<Params>::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_lua_view_goback);
  }

 protected:
  static constexpr int64_t mostItems = 10;

  /// The node `places` has "reward1" to "reward10", and each of those its `icon`.
  DrawResultWindow(const char* layout, const char* places, const char* icon)
      : Window<Params>(layout), places_(places), icon_(icon) {
    this->SetNeedMask(true);
    this->SetCloseableMask(true);
    this->SetClickBoundBoxEmpty();
    this->OnAnimationCue(places, [this](std::string_view place) { SoundStarCue(place, CountItems()); });
  }

  int64_t CountItems() const { return std::ssize(this->params.rewardList.items); }

  /// At each opening. The layout arranges and brings in only certain numbers of items.
  virtual void BringInItems() = 0;
  /// The window stays until its end.
  void PlayIntro(int64_t arrangement) {
    this->Play(places_, TextOf(arrangement));
    this->PlayOpening("into" + TextOf(arrangement));
  }
  void SkipIntro(int64_t arrangement) const {
    this->Hold(places_, TextOf(arrangement));
    this->Hold("", "into" + TextOf(arrangement));
  }

  void UpdateUI() override {
    const Row places(this->At(places_), *this);
    for (int64_t number = 1; number <= std::min(CountItems(), mostItems); ++number)
      DrawItem(places.Cell("reward", number), this->params.rewardList.items[number - 1]);
  }

 private:
  void OnOpen() final {
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_CARD_BUY);
    // Only here: from now on the animation shows each of them in its turn.
    for (int64_t number = 1; number <= mostItems; ++number)
      this->At(places_).At("reward", number).Show("", number <= CountItems());
    BringInItems();
  }

  void DrawItem(const Row& place, const ItemRecord& item) const {
    const ct_item* row = Table<ct_item>().row(item.itemId);
    place.Text("name_label", ShowRewardIcon(place, {item.itemId, item.count}, {.icon = icon_}));
    place.Color("name_label", GetItemQualityColor(row ? row->item_quality : 0));
  }

  const char* const places_;
  const char* const icon_;
};

}  // namespace game
