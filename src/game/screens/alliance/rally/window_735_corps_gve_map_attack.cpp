// How the player attacks a building of a rally, mops it up, and buys the attacks for that.
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "records/alliance/data_corps_rally.h"
#include "records/battle/data_battle_launch.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_resource.h"
#include "screens/alliance/rally/window_735_corps_gve_map.h"
#include "ui/tip.h"

namespace game {
namespace {

// `profile` is dereferenced without a check, so this may be asked only once the rally's profile is
// there.
bool HasAttackLeft() { return gGVEData.rallyMapData.profile->attackRemain > 0; }

/// The offer waits a moment, for the window that has led here to close.
void BuyAttackThen(Screen& window, const Action& goOn) {
  // Without a price no further attack is on sale: the player gets a warning and `goOn` is dropped.
  if (!GetRallyAttackPrice()) return Warn("loc_gve_tips_buy_limited");
  window.RunLater(10ms, [&window, goOn] { AskToBuyRallyAttack(window, goOn); });
}

// Sends the request for the battle and closes the floating layer. A level that the map lacks ends
// it at once, before the troop counts are recorded.
void StartBattle(int64_t level) {
  if (!FindRallyBuilding(level)) return;
  // The counts must be recorded before the battle is requested, or they would no longer show the
  // state before it.
  host::DataBuilding::recordArmyTrainCountBeforeBattle();
  RequestPveStartBattle({.pveType = BattlePveType::GVE, .passId = level, .rallyId = gGVEData.rallyMapData.rallyId});
  CloseWindow(WindowId::FloatingLayer);
}

void Attack(Screen& window, int64_t level) {
  // The attacks are counted after the troops are set, not before. With 0 left the purchase comes
  // next, and its continuation calls Attack again, so the troops are set and the attacks counted
  // once more before StartBattle.
  SetTroopsThen(EmBattleType::Camp, window.WhileOpen([&window, level] {
    HasAttackLeft() ? StartBattle(level) : BuyAttackThen(window, [&window, level] { Attack(window, level); });
  }));
}

void MopUp(Screen& window, int64_t level) {
  // The layer closes and the window redraws in the callback, not when the request is sent.
  RequestRallyMop(level, window.WhileOpen([&window] {
    CloseWindow(WindowId::FloatingLayer);
    window.Redraw();
  }));
}

void DrawBubbleButton(const View& button, const char* key, const char* keyWithPrice) {
  const std::optional<int64_t> price = GetRallyAttackPrice();
  // With 2 attacks left the plain label stands; with 0 left and a price of 50 the label names the
  // 50; with 0 left and no price the plain label returns, on a grey button that still answers a
  // tap with the warning of BuyAttackThen.
  button.Text("btn_label", !HasAttackLeft() && price ? tr(keyWithPrice, *price) : tr(key));
  if (!HasAttackLeft() && !price) button.Skin("", "grey_kc1");
}

}  // namespace

void ShowRallyAttackBubble(Screen& window, const View& picture, int64_t level) {
  const Tip bubble("popup_bubble_building_attack_gve.ani");
  bubble.Skin("", IsVipFuncOpen(ENUM_BUFFER_TYPE::BUFFER_TYPE_ASSEMBLE_QUICK) ? "btn2" : "btn1");
  DrawBubbleButton(bubble.At("btn_anim1"), "loc_attack", "loc_gve_attack_buy_button");
  DrawBubbleButton(bubble.At("btn_anim2"), "loc_swap", "loc_gve_swap_buy_button");
  // Bound to the window and not to the bubble, so the attack can go on after the event pushed here
  // has closed the floating windows.
  bubble.OnButton("queren", [attack = window.WhileOpen([&window, level] { Attack(window, level); })] {
    attack();
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
  });
  // The bubble goes when the player turns away from the building: an attack that is bought later mops up nothing.
  const Action mopUp = bubble.WhileThere([&window, level] { MopUp(window, level); });
  bubble.OnButton("saodang",
                  window.WhileOpen([&window, mopUp] { HasAttackLeft() ? mopUp() : BuyAttackThen(window, mopUp); }));

  const Offset above = picture.OnScreen("", {0, 25});
  // Room means three board heights upwards from the point. On a screen 640 high with a board of
  // 150, a point at 190 still fits (190 + 450 = 640), while one at 191 sends the bubble below the
  // building.
  const bool hasRoom = above.y + 3 * bubble.SizeOf("board").height <= GetScreenSize().height;
  bubble.Play("", hasRoom ? "upper" : "down");
  bubble.ShowAt(hasRoom ? above : picture.OnScreen("", {0, -10}), {.levels = 1});
}

void AskToBuyRallyAttack(Screen& window, Action onBought) {
  const std::optional<int64_t> price = GetRallyAttackPrice();
  if (!price) return Warn("loc_gve_tips_buy_limited");
  const bool canPay = *price <= GetPlayerResource(ResourceType::Diamond);
  // The redraw comes first, so the new number of attacks shows even when EndIfTooLate stops what
  // should follow. `onBought` may be empty.
  const Action goOn = window.WhileOpen([&window, onBought] {
    window.Redraw();
    EndIfTooLate("go on with the attack that was bought");
    if (onBought) onBought();
  });
  // Copies the price and `canPay` as they were when the dialog opened. A price that has vanished
  // since also differs from the copy, so nothing is bought then either.
  const Action buy = [=] {
    if (GetRallyAttackPrice() != price) return;  // the late reply to an earlier purchase has raised it
    canPay ? RequestBuyRallyAttackTimes(goOn) : host::DataPlayer::askPlayerWhetherBuyDiamond();
  };
  // Doubled braces come out of fmt as single ones, and the colour goes in as an argument to keep
  // its own. A price of 50 that the player can pay gives "{T=rich/diamond_12.png}{C=#FFFFFF}50".
  const std::string label =
      fmt::format("{{T=rich/diamond_12.png}}{}{}", canPay ? "{C=#FFFFFF}" : "{C=#FF6D5A}", *price);
  OpenWindow(ConfirmDialogParams{.content = tr("loc_gve_attack_buy_content", *price),
                                 .onOK = window.WhileOpen(buy),
                                 .title = tr("loc_gve_attack_buy_title"),
                                 .buttons = {label}});
}

}  // namespace game
