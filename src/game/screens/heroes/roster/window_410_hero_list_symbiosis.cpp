/*
 * Runs the page where heroes in slots borrow the level of five source heroes. Entering requests
 * the symbiosis info, and its arrival redraws the page. ListSlots merges the saved slots with the
 * table rows into a snapshot of states, from which UpdateUI fills the list. States depend on the
 * server's time and the player's level, so Tap builds a new snapshot before it chooses what to do,
 * and OnSecond redraws when a cooldown has run out.
 */
#include "core/window_201_confirm_dialog.h"
#include "host/data_player.h"
#include "records/city/window_301_item_speedup.h"
#include "records/heroes/data_hero_growth.h"
#include "screens/heroes/roster/window_410_hero_list_tab.h"
#include "screens/heroes/roster/window_425_hero_symbiosis_select_card.h"
#include "screens/heroes/roster/window_426_hero_symbiosis_remove.h"
#include "screens/heroes/roster/window_427_hero_symbiosis_success.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_hero_symbiosis.h"
#include "ui/controls/countdown.h"

namespace game {
namespace {

constexpr ListLayout listLayout{
    .row = "popup_410_symbiosis_row.ani", .cells = 3, .cell = "card_anim", .keepsPlace = true};
/// The place in the list of sources that each card shows, from 0: the third source is on the last card.
constexpr std::array<size_t, 5> sourceOfCard{0, 1, 3, 4, 2};

// A snapshot for one draw or one tap, not a place to store changes. A slot that has no record yet
// keeps 0 for the hero and the end time.
struct Slot {
  enum State { Occupied, Cooling, Ready, Purchasable, Locked };
  int64_t slotId;
  int64_t unlockLevel;
  State state;
  int64_t heroId = 0;
  milliseconds endTime = {};
};

Slot::State StateOf(const SymbiosisSlotRecord& record) {
  // Looks for the hero himself and does not trust the id alone, so a slot whose hero is gone
  // counts as cooling or ready. A hero in the slot outranks a running cooldown.
  if (GetHeroDataByHeroId(record.heroId)) return Slot::Occupied;
  // At the very end time the slot is already ready, which agrees with the test in OnSecond.
  return timeutils::ServerTime() < record.endTime ? Slot::Cooling : Slot::Ready;
}

/// Of those that the player's level has not reached, only the first is on sale.
std::vector<Slot> ListSlots() {
  std::vector<Slot> slots;
  if (!gHeroData.symbiosisInfo) return slots;
  bool isOneOnSale = false;
  for (const ct_hero_symbiosis& row : Table<ct_hero_symbiosis>()) {
    if (const SymbiosisSlotRecord* record = GetHeroSymbiosisSlotInfoById(row.id)) {
      slots.push_back({row.id, row.unlock_level, StateOf(*record), record->heroId, record->endTime});
      continue;
    }
    // Both parts are needed: the flag keeps a second slot off sale, and the level test passes over
    // slots whose level the player has reached.
    const bool isOnSale = !isOneOnSale && row.unlock_level > host::DataPlayer::GetPlayerLevel();
    isOneOnSale |= isOnSale;
    slots.push_back({row.id, row.unlock_level, isOnSale ? Slot::Purchasable : Slot::Locked});
  }
  return slots;
}

/// 0 for a card without one.
int64_t GetSourceOfCard(int64_t card) {
  const std::vector<int64_t> sources = GetHeroSymbiosisHeroIdList();
  const size_t place = sourceOfCard[card - 1];
  return place < sources.size() ? sources[place] : 0;
}

/// The five heroes whose level is lent, and the slots of those who borrow it.
class SymbiosisPage final : public HeroListTab {
 public:
  explicit SymbiosisPage(WindowBase& window) : HeroListTab(window, "symbiosis_page") {
    Text("tips_label", tr("loc_hero_symbiosis_tips"));
    OnButton("tishi", ShowsRules("loc_hero_symbiosis_info"));
    OnButton("symbiosis", {std::ssize(sourceOfCard), "source_card"}, [](const Button& card) {
      // Looked up at the tap, so the card opens the hero who is the source now; a card without one
      // does nothing.
      const Hero* hero = GetHeroDataByHeroId(GetSourceOfCard(card.id));
      if (hero) OpenWindow(HeroDetailParams{.modelId = hero->modelId, .heroId = hero->heroId});
    });
    RedrawOn({EVENT_TYPE::e_event_type_hero_request_symbiosis_info_success,
              EVENT_TYPE::e_event_type_hero_symbiosis_slot_speed_success});
  }
  // Requested on each entry, even when info is already held; until the reply the page draws what
  // it has.
  void OnEnter() override { RequestHeroSymbiosisInfo(); }

 private:
  // Nothing else changes a card's state when its cooldown ends. The items keep the state they were
  // drawn with, so an expired one is found here, and after the redraw it is listed as ready and no
  // longer matches.
  void OnSecond() override {
    const auto hasCooled = [](const Slot& slot) {
      return slot.state == Slot::Cooling && slot.endTime <= timeutils::ServerTime();
    };
    if (std::ranges::any_of(slots_.Items(), hasCooled)) Redraw();
  }

  void UpdateUI() override {
    const auto& info = gHeroData.symbiosisInfo;
    Text("level_label", info && info->level ? tr("loc_hero_symbiosis_level", *info->level) : "");
    for (int64_t number = 1; number <= std::ssize(sourceOfCard); ++number) {
      const View card = At("source_card", number);
      const Hero* hero = GetHeroDataByHeroId(GetSourceOfCard(number));
      // Without the info the cards are hidden altogether, so an empty source card means that there
      // is no source, not that the data is still to come.
      card.Show("", info.has_value());
      if (hero) ShowHeroCardIcon(card, ToHeroIcon(*hero, "symbiosis"));
      if (GetSourceOfCard(number) == 0) card.Skin("", "symbiosis_no");
    }
    slots_.Show(ListSlots());
  }

  void DrawSlot(const Slot& slot, const Row& card) {
    card.OnButton("card", [this, slotId = slot.slotId] { Tap(slotId); });
    // Cleared first because occupied and ready slots write no text of their own, and one from an
    // earlier state would stay.
    card.Text("state_label", "");
    if (const Hero* hero = GetHeroDataByHeroId(slot.heroId)) return ShowHeroCardIcon(card, ToHeroIcon(*hero, "card"));

    card.Skin("card_bottom", "blue");
    card.Skin("quality_frame_anim", "grey");
    if (slot.state == Slot::Cooling) {
      card.Skin("", "cooling");
      ShowTimeLeft(
          *this, card.At("state_label"),
          {.end = floor<seconds>(slot.endTime), .key = "loc_hero_symbiosis_cd", .format = timeutils::FormatTimePeriod});
    } else if (slot.state == Slot::Purchasable || slot.state == Slot::Locked) {
      card.Skin("", slot.state == Slot::Purchasable ? "unlocked" : "locked_up");
      card.Text("state_label", tr("loc_hero_symbiosis_unlock", slot.unlockLevel));
    } else {
      card.Skin("", "insertion");
    }
  }

  /// Goes by the slot as it is now, not as it was drawn.
  void Tap(int64_t slotId) {
    const std::vector<Slot> slots = ListSlots();
    const auto slot = std::ranges::find(slots, slotId, &Slot::slotId);
    if (slot == slots.end()) return;
    switch (slot->state) {
      case Slot::Occupied: return TakeOut(*slot);
      case Slot::Cooling: return OpenWindow(ItemSpeedupParams{.symbiosisSlot = slotId});
      case Slot::Ready: return PutIn(slotId);
      case Slot::Purchasable: return UnlockHeroSymbiosisSlot(slotId);
      case Slot::Locked: return Warn("loc_function_unlock_player_level", slot->unlockLevel);
    }
  }

  void TakeOut(const Slot& slot) {
    // Captures the id and not the slot, which lies in a list that Tap drops on return, long before
    // the player confirms.
    const Action send = WhileOpen([this, slotId = slot.slotId] { RequestHeroSymbiosisSlotDown(slotId, ThenRedraw()); });
    OpenWindow(HeroSymbiosisRemoveParams{.heroId = slot.heroId, .callback = send});
  }

  // The slot is fixed here and the hero comes from the selection window. The success window opens
  // after the server's reply, and just if the page is still open.
  void PutIn(int64_t slotId) {
    const auto send = [this, slotId](int64_t heroId) {
      RequestHeroSymbiosisSlotUp(slotId, heroId, WhileOpen([this, heroId] {
                                   Redraw();
                                   OpenWindow(HeroSymbiosisSuccessParams{.heroId = heroId});
                                 }));
    };
    OpenWindow(HeroSymbiosisSelectCardParams{.callback = WhileOpen(send)});
  }

  void UnlockHeroSymbiosisSlot(int64_t slotId) {
    // Read once, so the dialog text, its button and the check after the confirmation all go by the
    // same price.
    const Amount price{ResourceType::Diamond, GetHeroSymbiosisSlotPrice()};
    const Action buy = WhileOpen([this, slotId, price] {
      // Tested after the confirmation, as the diamonds may have been spent while the dialog was
      // open.
      if (CheckResourceEnough({price})) RequestUnlockSymbiosisSlot(slotId, ThenRedraw());
    });
    OpenWindow(ConfirmDialogParams{.content = tr("loc_hero_symbiosis_open_pos", price.count),
                                   .onOK = buy,
                                   .buttons = {GetPriceText(price, {.icon = "rich/diamond_12.png"})}});
  }

  List<Slot> slots_{*this, "slider", listLayout, &SymbiosisPage::DrawSlot};
};

}  // namespace

std::shared_ptr<HeroListTab> MakeHeroSymbiosisPage(WindowBase& window) {
  return std::make_shared<SymbiosisPage>(window);
}

}  // namespace game
