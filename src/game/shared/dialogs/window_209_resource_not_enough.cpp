/*
 * Works out what a price lacks and offers ways to make up for it. OnOpen fixes the short parts,
 * Recount derives shortage_ from them, and UpdateUI draws lacks, buttons and one of two lists from
 * that. Using items leads back to Recount and, once all is covered, to onCovered; paying leads to
 * onDiamonds. From builds the params out of a host event, and Resume answers the host with the
 * event it asked for.
 */
#include "shared/dialogs/window_209_resource_not_enough.h"
#include "core/among.h"
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "shared/dialogs/shortage.h"
#include "shared/dialogs/shortage_rows.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_item.h"
#include "ui/window.h"

namespace game {
namespace {

/// Where the resources can be had, as the first item of each says.
std::vector<JumpSource> GetSources(const std::vector<Amount>& resources) {
  std::vector<JumpSource> sources;
  for (const Amount& resource : resources) {
    // Items are found by the resource they yield; a resource without such an item adds no source.
    const RowList<ct_item> items = Table<ct_item>().rows(&ct_item::item_effect, resource.id);
    if (items.empty()) continue;
    for (const JumpSource& source : GetJumpRebuildByType(SourceKind::Item, items.front()->ID)) {
      // Two resources may lead to the same place, so a target already listed is skipped and the
      // first one keeps its position.
      if (!IsAmong(source.gotoType, sources, &JumpSource::gotoType)) sources.push_back(source);
    }
  }
  return sources;
}

/// Says what is missing of a price, and offers items, diamonds, or the places where it can be had.
class WindowResourceNotEnough final : public Window<ResourceNotEnoughParams> {
 public:
  WindowResourceNotEnough() : Window("confirm_window_insufficient_resource.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Title("loc_clean_diamond_title");
    Text("name_label", tr("loc_res_required"));
    Text("use_anim/btn_label", tr("loc_res_supply"));
    OnButton("guanbi", [this] { CloseAfter(params.onQuit); });
    OnButton("zuanshi", [this] { PayWithDiamonds(); });
    OnButton("shiyong", [this] { UseChosenItems(); });
  }

 private:
  void OnOpen() override {
    // The parts are taken once per opening and not in Recount, or a covered part would drop out
    // and the rest would move up.
    shortParts_ = GetShortParts(params.cost);
    Recount();
  }

  /// The buttons act on what the player sees, so it is kept until an item changes it.
  void Recount() {
    shortage_ = GetShortage(shortParts_);
    items_.ScrollToTop();
    sources_.ScrollToTop();
    Redraw();
  }

  void Fetch() override { Recount(); }

  void UpdateUI() override {
    DrawLacks();
    Text("diamond_anim/btn_label", GetDiamondButtonText(shortage_.diamonds));
    // The button turns grey when no item is chosen, and UseChosenItems then does nothing.
    Skin("use_anim", shortage_.ChosenItems().empty() ? "grey_xc1" : "blue_xc1");
    // With any item to offer the window shows items, otherwise places to go. The two lists follow
    // the same test, so the one not in use is emptied.
    Skin("", shortage_.items.empty() ? "jump" : "prop");
    items_.Show(shortage_.items);
    sources_.Show(shortage_.items.empty() ? GetSources(shortParts_) : std::vector<JumpSource>());
  }

  void DrawLacks() {
    Show("res_anim", !shortage_.lacks.empty());
    // The skin is picked by the number of lacks: two of them give "res2", whose views are then
    // filled as 1 and 2.
    Skin("res_anim", fmt::format("res{}", shortage_.lacks.size()));
    int64_t number = 0;
    for (const Amount& lack : shortage_.lacks) {
      const View view = At("res_anim/res", ++number);
      view.Skin("", GetResourcesSkinName(lack.id));
      view.Text("number_label", lack.count);
    }
  }

  void DrawItem(const ResourceItem& item, const Row& cell) {
    DrawOfferedItem(cell, {item.itemId, item.owned}, item.useCount);
    // The item is copied into the handler, as Recount replaces shortage_ and with it the list this
    // reference points into.
    cell.OnButton("item", [this, item] { UseOneItem(item); });
  }

  void DrawSource(const JumpSource& source, const Row& row) { DrawShortageSource(row, source, *this); }

  void UseOneItem(const ResourceItem& item) {
    // The request may be sent later, from the confirm dialog, and its answer comes later still.
    // Both steps touch this window, so each is wrapped in WhileOpen.
    const Action use = WhileOpen([this, itemId = item.itemId] {
      RequestUseItem({.itemId = itemId, .blocksScreen = true}, WhileOpen([this] { OnItemsUsed(); }));
    });
    // What would not fit in the store: 950 owned + 100 given - 1000 maximum = 50 lost, so the
    // player is asked first. At 0 or below the item is used at once.
    const int64_t overflow = GetPlayerResource(item.resource) + item.gives - GetPlayerMaxResource(item.resource);
    if (overflow <= 0) return use();
    OpenWindow(ConfirmDialogParams{.content = tr("loc_res_limited", overflow), .onOK = use});
  }

  void UseChosenItems() {
    const auto chosen = shortage_.ChosenItems();
    // An item tapped singly asks about overflow; the chosen ones are sent together without that
    // question.
    if (!chosen.empty()) RequestUseItems(chosen, WhileOpen([this] { OnItemsUsed(); }));
  }

  void OnItemsUsed() {
    Recount();
    // The test needs the fresh shortage, so Recount comes first. If something is still missing, or
    // the caller gave no onCovered, the window stays open with the new numbers.
    if (shortage_.IsCovered() && params.onCovered) CloseAfter(params.onCovered);
  }

  void PayWithDiamonds() {
    // Something else was paid meanwhile, and the server would take more than the button says.
    if (GetShortage(GetShortParts(params.cost)).diamonds > shortage_.diamonds) return OnOpen();
    // The price may ask for diamonds itself: a shortage worth 30 and a price of 100 need 130 in
    // hand, or the purchase would leave too few for the price.
    const int64_t withPrice = shortage_.diamonds + GetTotalCost(params.cost, ResourceIcon::Diamond);
    if (!IsEnoughByResType(ResourceIcon::Diamond, withPrice)) return host::DataPlayer::askPlayerWhetherBuyDiamond();
    // The callback gets the diamonds for the shortage alone, without those of the price.
    CloseAfter([onDiamonds = params.onDiamonds, diamonds = shortage_.diamonds] {
      if (onDiamonds) onDiamonds(diamonds);
    });
  }

  std::vector<Amount> shortParts_;  // at the opening: each keeps its place when it is covered
  Shortage shortage_;
  List<ResourceItem> items_{*this, "slider_prop", offeredItemLayout, &WindowResourceNotEnough::DrawItem};
  List<JumpSource> sources_{*this, "slider_jump", sourceRowLayout, &WindowResourceNotEnough::DrawSource};
};

/// Lets the host go on with its order. Those of its buildings and soldiers come back in an event of their own kind.
void Resume(const host::event_message_box_resource_not_enough& order, int64_t eventId) {
  using enum host::EVENT_TYPE;
  // An id of 0 means that the order wants no answer.
  if (eventId == 0) return;
  switch (static_cast<host::EVENT_TYPE>(eventId)) {
    case e_event_building_message_use_item_back_to_upgrade:
    case e_event_building_message_use_item_back_to_build:
    case e_event_building_message_back_use_diamond_to_upgrade:
    case e_event_building_message_back_use_diamond_to_build:
      return PushEvent(host::event_building_message_back{.operationId = eventId, .buildingId = order.buildingId});
    case e_event_technology_message_use_item_back_to_upgrade:
    case e_event_army_upgrade_message_back_use_diamond_buy_resource_to_upgrade:
      return PushEvent(host::event_army_technology_message_back{.operationID = eventId, .soldierID = order.soldierID});
    case e_event_soldier_message_use_item_back_to_train:
    case e_event_soldier_message_back_use_diamond_to_train:
      return PushEvent(host::event_soldier_message_back{
          .operationId = eventId, .buildingId = order.buildingId, .soldierModelId = order.soldierID});
    // Other ids go out as a bare event that carries nothing but its number.
    default: return PushEvent(EventId(static_cast<int32_t>(eventId)));
  }
}

}  // namespace
REGISTER_WINDOW(ResourceNotEnough, WindowResourceNotEnough);

ResourceNotEnoughParams ResourceNotEnoughParams::From(const host::Event& event) {
  const auto& order = event.As<host::event_message_box_resource_not_enough>();
  ResourceNotEnoughParams params{.cost = {{ResourceIcon::Gold, order.costGold},
                                          {ResourceIcon::Wood, order.costWood},
                                          {ResourceIcon::Oil, order.costOil},
                                          {ResourceIcon::Iron, order.costIron}},
                                 .onDiamonds = [order](int64_t) { Resume(order, order.eventId); }};
  // Without an event for used items onCovered stays empty, and OnItemsUsed then leaves the window
  // open even when all is covered.
  if (order.useItemEventId != 0) params.onCovered = [order] { Resume(order, order.useItemEventId); };
  // Quitting is reported for this one cancel event; with another id onQuit stays unset.
  if (order.cancelEventId == EventId(host::event_cancel_create_building::event).number) {
    params.onQuit = [order] { PushEvent(host::event_cancel_create_building{.m_lBuildingId = order.buildingId}); };
  }
  return params;
}

}  // namespace game
