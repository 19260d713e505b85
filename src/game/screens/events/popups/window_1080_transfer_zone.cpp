/*
 * Shows three lists of servers, draws each row by the state of its server, and sends the move or
 * the application that this state allows. The lists and the cooldown live in records outside the
 * window: Fetch() requests them, and UpdateUI() reads them after the redraw. LookOf() and ActOn()
 * switch on the same state, so a change to what a button says usually needs one to what it does.
 * The window also sells a card for money, with its product and item taken from the battle
 * configuration.
 */
#include "core/config_data_model.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/alliance/data_corps.h"
#include "records/events/config_activity_model.h"
#include "records/events/payment.h"
#include "records/player/data_item.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_transfer_zone.h"
#include "records/social/window_322_chat.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/icons/cost_text.h"
#include "shared/players/player_icons.h"
#include "tables/ct_transfer_server.h"
#include "ui/controls/countdown.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

/// The first two are also the rows of ct_transfer_server.
constexpr int64_t directTab = 1, auditTab = 2, rejectTab = 3;
constexpr int64_t cardProductRow = 258, cardItemRow = 259;  // of ct_battle_config

// Both BuyCard() and DrawCard() read the product here, so the price on the button belongs to what
// is bought.
int64_t GetCardProduct() { return ToNumber(GetBattleCfgValue(cardProductRow)); }

// Takes the direct or the audit tab, whose numbers are rows of the table. It is called only for
// zones in the ForItems state.
Amount GetTransferPrice(int64_t tab) { return ToAmount(Table<ct_transfer_server>().at(tab).consume); }

std::vector<TransferZone> GetZones(int64_t tab) {
  const TransferZoneLists lists = GetTransferZoneList();
  // A tab that is neither direct nor audit gets the rejected zones.
  return tab == directTab ? lists.direct : tab == auditTab ? lists.audit : lists.reject;
}

// What a row shows for its zone. Texts that a state doesn't set stay empty.
struct ZoneLook {
  const char* skin;
  std::string status = {};
  std::string action = {};
};

ZoneLook LookOf(const TransferZone& zone, int64_t tab) {
  // The tab matters as well as the state: a free zone is "self_green" with the audited ones and
  // "corps_green" elsewhere. A zone that costs items says that it has passed only on the audit
  // tab.
  const bool isAudited = tab == auditTab;
  const std::string passed = tr("loc_trans_application_passed");
  switch (GetTransferZoneState(zone)) {
    case TransferZoneState::Free:
      return {isAudited ? "self_green" : "corps_green", passed, tr("loc_trans_server_button_free")};
    case TransferZoneState::ForItems:
      return {isAudited ? "self_yellow" : "corps_yellow", isAudited ? passed : "",
              tr("loc_trans_server_button_cost",
                 GetPriceText(GetTransferPrice(tab), {.icon = "", .red = AmountColor::Red, .marksResources = false}))};
    case TransferZoneState::Applied:
      // Three votes in favour with a voteMax of ten read "3/10".
      return {"self_chat", tr("loc_chat_trans_application_pass_state",
                              fmt::format("{}/{}", zone.audit->acceptCount, zone.audit->voteMax))};
    case TransferZoneState::CanApply: return {"corps_blue", "", tr("loc_trans_server_button_apply")};
    case TransferZoneState::Refused: break;
  }
  // A refused zone ends up here, with neither status nor action. ActOn() does nothing for it
  // either.
  return {"corps_empty"};
}

/// On a server without one, the player would lead.
PlayerWithAlliance GetLeader(const TransferZone& zone) {
  if (zone.top1) return *zone.top1;
  PlayerWithAlliance self{.player = GetOwnSummary()};
  // Without an alliance the field stays empty, and DrawLeader() then passes null for it.
  if (IsHasCorps()) self.alliance = ToAllianceSummary(gCorpsData.corpsInfo);
  return self;
}

void DrawLeader(const View& row, const PlayerWithAlliance& leader) {
  const View allianceName = row.At("corps_name_label");
  UpdatePlayerHead(row.At("player_head_anim"), *leader.player);
  row.Text("name_label", leader.player->name);
  UpdateAllianceIconAndName(row.At("badge_design_corps"), leader.alliance ? &*leader.alliance : nullptr, &allianceName);
}

void BuyCard() {
  // No event or goods id goes with this purchase, as both are 0. The product number alone says
  // what is paid for.
  RequestMoneyPay({.activityId = 0, .rechargeType = RECHARGE_TYPE::RECHARGE_MIGRATION, .goodsId = 0}, GetCardProduct());
}

void OpenVoteChat(const TransferZone& zone) {
  // A zone without an audit has no vote to talk about, so the button does nothing there.
  if (!zone.audit) return;
  // The room is put together before the windows close, so the chat needs nothing more from the
  // zone whose row was pressed.
  const ChatRoom vote{CHAT_TYPE::migration, zone.audit->chatId.value_or(0)};
  for (const WindowId window : {WindowId::TransferZone, WindowId::PlayerInfoMain, WindowId::ActivityMain})
    CloseWindow(window);
  OpenWindow(ChatParams{.room = vote});
}

/// Lists the servers that the player can move to, and sells the card that pays for it.
class WindowTransferZone final : public WindowBase {
 public:
  WindowTransferZone() : WindowBase("convert_server_popup.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_trans_server");
    Text("buy_tips", tr("loc_trans_server_free_tips"));
    Text("convert_server_label", tr("loc_trans_server_free_intro_title"));
    ClosesOn("guanbi");
    OnButton("goumai", BuyCard);
    OnButton("xinxi", ShowsRules("loc_trans_server_intro"));
    RedrawOn({EVENT_TYPE::e_event_type_pay_success});
    OnEvent(EVENT_TYPE::e_event_type_span_day_activity, [this] { Fetch(); });  // the free moves may have ended
  }

 private:
  void OnOpen() override {
    SelectTab(directTab);
    // The waiting time in this text comes from the row of the direct tab, whichever tab is
    // selected later.
    ShowScrollText(At("slider_word"), "popup_1080_word.ani", "infoLabel",
                   tr("loc_trans_server_free_intro_content", Table<ct_transfer_server>().at(directTab).cd));
  }

  void Fetch() override { RequestTransferServerList(ThenRedraw()); }

  void UpdateUI() override {
    const seconds cooldownEnd = gTransferZoneData.transferZoneCd;
    // A cooldown outranks the tab: while one is set, all three tabs get "cool". Otherwise the
    // rejected tab gets "immediate" and the other two "examine".
    Skin("", cooldownEnd > 0s ? "cool" : tabs_.Selected() == rejectTab ? "immediate" : "examine");
    ShowTimeLeft(*this, At("cool_label"), {.end = milliseconds(cooldownEnd), .key = "loc_trans_server_in_cd"});
    tabs_.Draw({tr("loc_trans_server_table1"), tr("loc_trans_server_table2"), tr("loc_trans_server_table3")});
    zones_.Show(GetZones(tabs_.Selected()));
    DrawCard();
  }

  void DrawCard() {
    // The amount serves twice: its id gives the name and the number owned, its count goes into the
    // text about buying.
    const Amount card = ToAmount(GetBattleCfgValue(cardItemRow));
    Text("card_name", Local::GetItemName(card.id));
    Text("number_label", tr("loc_bag_owned", GetItemNum(card.id)));
    Text("buy_label", tr("loc_trans_server_buy_tips", card.count));
    Text("buy_anim/btn_label", GetRechargeCfgPriceTxt(GetCardProduct()));
  }

  void DrawZone(const TransferZone& zone, const Row& row) {
    // The button keeps the tab under which its row was drawn, because the tab decides which price
    // ActOn() checks.
    const int64_t tab = tabs_.Selected();
    const ZoneLook look = LookOf(zone, tab);
    row.Skin("", look.skin);
    DrawLeader(row, GetLeader(zone));
    row.Text("zone_label", tr("loc_trans_server_num", zone.id));
    row.Text("pass_label", look.status);
    row.Text("confirm_anim/btn_label", look.action);
    // Only a zone with a countdown writes to this label below, so it is emptied first to leave no
    // earlier text in the row.
    row.Text("time_label", "");
    if (zone.audit->cd) {
      ShowTimeLeft(*this, row.At("time_label"),
                   {.end = EndOfVote(zone), .key = "loc_chat_trans_application_countdown"});
    }
    row.OnButton("queren", [this, zone, tab] { ActOn(zone, tab); });
    row.OnButton("liaotian", [zone] { OpenVoteChat(zone); });
  }

  void OnSecond() override {
    // This is a reference, so the reset below reaches the shared record that UpdateUI() reads.
    seconds& cooldownEnd = gTransferZoneData.transferZoneCd;
    // Zero means that no cooldown is set. One that ends at second 100 returns here at 99 and goes
    // on at 100.
    if (cooldownEnd == 0s || cooldownEnd > timeutils::Now()) return;
    // The reset comes before the redraw, which would otherwise still pick the "cool" skin. It also
    // makes the next second return early instead of fetching again, unless a new cooldown has
    // arrived.
    cooldownEnd = 0s;
    Redraw();
    Fetch();
  }

  void SelectTab(int64_t tab) {
    // The list goes back to its top, as the old scroll position belongs to another tab's zones.
    zones_.ScrollToTop();
    tabs_.Select(tab);
  }

  // A free move and a paid one send the same request and differ in the checks before it. Both need
  // an alliance, each with its own warning, while an application goes out without that check.
  void ActOn(const TransferZone& zone, int64_t tab) {
    switch (GetTransferZoneState(zone)) {
      case TransferZoneState::Free:
        if (!IsHasCorps()) return Warn("loc_trans_server_error_tips_1");
        return RequestTransferServer(zone.id);
      case TransferZoneState::ForItems:
        if (!IsHasCorps()) return Warn("loc_trans_server_error_tips_2");
        // Owning exactly the price is enough: with a price of 5, five items pass and four bring
        // the warning.
        if (const Amount price = GetTransferPrice(tab); GetItemNum(price.id) < price.count)
          return Warn("loc_commander_item_not_enough");
        return RequestTransferServer(zone.id);
      case TransferZoneState::CanApply: return RequestTransferServerApply(zone.id, ThenRedraw());
      case TransferZoneState::Applied:
      case TransferZoneState::Refused: return;
    }
  }

  Tabs tabs_{
      *this, {.node = "tag_anim", .button = "tag", .label = "name_label"}, [this](int64_t tab) { SelectTab(tab); }};
  List<TransferZone> zones_{
      *this, "slider", {.row = "convert_server_popup_res.ani", .rowHeight = 64}, &WindowTransferZone::DrawZone};
};

}  // namespace
REGISTER_WINDOW(TransferZone, WindowTransferZone);

}  // namespace game
