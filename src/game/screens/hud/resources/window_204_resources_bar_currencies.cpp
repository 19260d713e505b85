/*
 * Fills and connects the counters that belong to particular looks of the resource bar.
 * SetUpCurrencies binds the buttons when the bar is built, and DrawCurrencies later writes the
 * numbers for whichever skin is current. Plain item counts come from a table that pairs a skin
 * with a node and an item, while mobility, attacks, tokens and dice have their own lines because
 * their numbers come from elsewhere or need another form. Taps pass through OnBarButton, which the
 * bar uses for its own counters too.
 */
#include "screens/hud/resources/window_204_resources_bar_currencies.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle_field.h"
#include "records/alliance/data_corps_card.h"
#include "records/arena/data_hero_arena.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/events/activity_openers.h"
#include "shared/tips/tips.h"
#include "tables/ct_corps_war_stage.h"

namespace game {
namespace {

constexpr int64_t sssScoreItem = 180140004, remakeItem = 140750001, meritItem = 140740001;

/// A counter that shows how many of an item the player owns.
struct ItemCounter {
  std::string_view skin;
  const char* node;
  int64_t itemId;
  bool isHiddenAtZero = false;
};

// A skin may have several rows, as "sss_unbox" and "recruit" do, and a node may serve several
// skins, as "merit_anim" does. A new item counter needs a row here, and a line in SetUpCurrencies
// if it can be tapped.
constexpr ItemCounter itemCounters[] = {
    {"arena", "ticket_anim", Hero_Arena_ItemId},
    {"ss_unbox", "ss_key_anim", SS_Recruit_ItemId},
    {"sss_unbox", "sss_key_anim", SSS_Recruit_ItemId},
    {"sss_unbox", "sss_score_anim", sssScoreItem},
    {"recruit", "common_ticket_anim", ITEM_TYPES::item_commander_recruit_common, /*isHiddenAtZero=*/true},
    {"recruit", "rare_ticket_anim", ITEM_TYPES::item_commander_recruit_rare},
    {"rice_noodles", "rice_noodles_anim", Rice_Noddle_ItemId},
    {"warmerit_reset", "remake_anim", remakeItem},
    {"warmerit_unpack1", "merit_anim", meritItem},
    {"warmerit_unpack2", "merit_anim", meritItem},
};

// The key is translated at the tap, not when the button is connected.
void Explain(const View& counter, const char* key) {
  ShowDescTips(counter.At("icon"), {.desc = tr(key), .bgWidth = 208, .bgAnchorPoint = Offset{0.5, 1}});
}

void ExplainMobility(const View& counter) {
  constexpr int64_t mobilityTip = 11007;  // row of ct_tips
  showGameTips(counter.At("icon"), mobilityTip, RecoverTimeType::corps_battle_march);
}

void OfferRareTickets() { OpenWindow(WindowId::HeroesRecruitDiamond); }

void DrawMobility(const View& counter) {
  // A negative value is shown as zero: -2 with a maximum of 10 reads "0/10".
  const int64_t mobility = std::max<int64_t>(gCorpsBattleData.player.actValue, 0);
  const int64_t most = GetCorpsConstValue(CORPS_CONST_KEY::corps_battle_mobility_max);
  counter.Text("numLabel", fmt::format("{}/{}", mobility, most));
  // SetUpCurrencies turns this mark on at first; from then on each draw decides by whether attacks
  // in the current stage cost mobility.
  counter.Show("diamond_increase", Table<ct_corps_war_stage>().at(gCorpsBattleData.stage).cost_act > 0);
}

}  // namespace

// The event goes out before `run`, so the camera has its order to stop before a window opens. An
// empty action is allowed and leaves just that event.
void OnBarButton(const Row& counter, std::string_view type, Action run) {
  counter.OnButton(type, [run = std::move(run)] {
    PushEvent(EVENT_TYPE::e_event_corps_battle_map_cancel_camera_move);
    if (run) run();
  });
}

void OfferDiamonds() {
  if (host::DataPlayer::IsInGuideStatus()) return;
  OpenPayShopView({.activityType = host::DataLibrary::GetIsAuditVersion() ? ActivityType::diamondShop : 0});
}

void SetUpCurrencies(const Row& strip) {
  // Shows the mark for buying and binds "goumai" to the offer. It holds `strip` by reference,
  // which is fine as it is used within this call alone.
  const auto sell = [&](const char* counter, Action offer) {
    strip.At(counter).Show("diamond_increase", true);
    OnBarButton(strip.At(counter), "goumai", std::move(offer));
  };
  sell("ticket_anim", OpenBuyChallengeWindow);
  sell("mobility_anim", OpenBuyMarchWindow);
  sell("ss_key_anim", OfferDiamonds);
  sell("sss_key_anim", OfferDiamonds);
  sell("rare_ticket_anim", OfferRareTickets);
  sell("rice_noodles_anim", OpenRiceNoddlesExchangeView);

  // These rows are local, so the handlers below take a View of their own to have an anchor for the
  // tip when the tap comes.
  const Row tickets = strip.At("ticket_anim"), attacks = strip.At("attacks_anim"), mobility = strip.At("mobility_anim");
  OnBarButton(tickets, "tiaozhan", [view = View(tickets)] { Explain(view, "loc_commander_battle_ticket"); });
  OnBarButton(attacks, "rockover", [view = View(attacks)] { Explain(view, "loc_corps_table_today_attack_times"); });
  OnBarButton(mobility, "march", [view = View(mobility)] { ExplainMobility(view); });
  OnBarButton(strip.At("rare_ticket_anim"), "gaochou", OfferRareTickets);
  OnBarButton(strip.At("rice_noodles_anim"), "mifen", OpenRiceNoddlesExchangeView);
  // Has no action of its own; the tap still stops the camera.
  OnBarButton(strip.At("merit_anim"), "fenjie", {});
}

void DrawCurrencies(const View& strip, std::string_view skin, int64_t diceId) {
  // The loop does not stop at the first match, since a skin can have two counters. A skin without
  // rows passes through and writes nothing here.
  for (const ItemCounter& counter : itemCounters) {
    if (counter.skin != skin) continue;
    const int64_t owned = GetItemNum(counter.itemId);
    strip.At(counter.node).Text("numLabel", owned);
    // With 0 common tickets the node vanishes, with 3 it returns. Counters without the flag keep
    // their visibility and show a plain 0.
    if (counter.isHiddenAtZero) strip.Show(counter.node, owned > 0);
  }
  if (skin == "millionaire_dice") strip.Text("millionaire_dice_anim/numLabel", GetItemNum(diceId));
  if (skin == "rockover") strip.Text("attacks_anim/numLabel", gCorpsCard.atkCount);
  if (skin == "mall") strip.Text("token_anim/numLabel", host::GlobleFunc::FormatThousand(gResourceData.tokenCoin));
  if (skin == "corps") DrawMobility(strip.At("mobility_anim"));
}

// PlaceCounters asks this after it has given out the places, so the diamonds' slot stays free for
// the other counter.
bool HidesDiamonds(std::string_view skin) { return skin == "rice_noodles" || skin == "warmerit_unpack1"; }

}  // namespace game
