/*
 * Shows how a battle of the hero arena ended: outcome, points, items, and either the player's
 * heroes or the ways to become stronger. Outcome and award are read from gHeroArenaData and the
 * heroes from the attack line-up. OnOpen clears what the window itself keeps, the message and the
 * choice between the two views, and each redraw follows from these and the records. Both ways out
 * go through Leave, which quits the battle and tells whether the player goes on challenging.
 */
#include "host/anim_node.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/battle/data_battle_finish.h"
#include "shared/battles/result_window.h"
#include "shared/battles/stronger.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "ui/buttons.h"

namespace game {
namespace {

void Leave(bool fightsOn) { QuitBattle({BattleMode::PVP, BattlePvpType::Arena}, {.isContinueChallenge = fightsOn}); }

/// The end of a battle of the hero arena. It has no stars, and its finish has given the award already.
class WindowHeroArenaBattleResult final : public WindowBase {
 public:
  WindowHeroArenaBattleResult() : WindowBase("ui_battle_settle_accounts_arena.ani") {
    // The player is to leave by the two buttons, since they quit the battle as well.
    SetAcceptBackKey(false);
    Text("award_label", tr("loc_commander_battle_settlement_reward"));
    Text("btn_anim1/btn_label", tr("loc_commander_battle_end"));
    Text("btn_anim2/btn_label", tr("loc_commander_battle_again"));
    Text("btn_anim3/btn_label", tr("loc_massage"));
    parts.push_back(StrongJump(*this, "stronger_slider"));
    OnButton("fanhui", [] { Leave(/*fightsOn=*/false); });
    OnButton("jixu", [] { Leave(/*fightsOn=*/true); });
    OnButtonShownBy(*this, "btn_anim3", "liuyan",
                    [this] { message_.Write(*this, BattlePvpType::Arena, gHeroArenaData.battleId); });
    OnButton("qiehuan", [this] {
      showsStronger_ = !showsStronger_;
      Redraw();
    });
  }

 private:
  void OnOpen() override {
    // Message and view belong to one battle and must not carry over to the next.
    message_ = {};
    showsStronger_ = false;
    Play("", gHeroArenaData.battleResult ? "win" : "fail");
    PlayOutcomeMusic(gHeroArenaData.battleResult);
  }

  void UpdateUI() override {
    const bool isWin = gHeroArenaData.battleResult;
    const Award& award = gHeroArenaData.battleAward;
    // A message can be left only after a win, and only while messages are allowed.
    Skin("", isWin && ReportMessage::IsAllowed() ? "message" : "ordinary");
    // The label of the other outcome is emptied, so that no text of an earlier result remains.
    Text("win_label", isWin ? tr("loc_commander_battle_atk_win") : "");
    Text("fail_label", isWin ? "" : tr("loc_commander_battle_atk_lose"));
    // The points of the arena arrive in the award's exp. A gain of 5 reads "+5", while a loss has
    // its minus already.
    Text("integral_label", fmt::format("{}{}", award.exp > 0 ? "+" : "", award.exp));
    // The skin is named by the number of items, 2 giving "prop2", and the cap keeps to the skins
    // for resultItemPlaces and fewer.
    Skin("prop_anim", fmt::format("prop{}", std::min<int64_t>(std::ssize(award.items), resultItemPlaces)));
    ShowResultItems(*this, award.items, /*tipHasCount=*/true);

    DrawHeroes();
    Text("hero_label", tr(showsStronger_ ? "loc_stronger_title" : "loc_battle_jjc"));
    Show("hero_anim", !showsStronger_);
    Show("stronger_slider", showsStronger_);
  }

  void DrawHeroes() {
    const Row cards(At("hero_anim"), *this);
    int64_t shown = 0;
    for (const auto& [slot, heroId] : gEmbattleData.attackList) {
      // Slots outside the line-up and heroes without a record are skipped. As shown counts just
      // those drawn, heroes in slots 1 and 3 take cards 1 and 2.
      const Hero* hero = slot >= 1 && slot <= lineupSlots ? GetHeroDataByHeroId(heroId) : nullptr;
      if (!hero) continue;
      const Row card = cards.At("card_anim", ++shown);
      card.Node().setTag(shown);
      ShowHeroHeadIcon(card, {.heroModelId = hero->modelId, .level = hero->level, .star = hero->star});
      // Model and star are copied, so the handler does not depend on the hero's record staying
      // where it is.
      card.OnButton("xuanze", [card = View(card), model = hero->modelId, star = hero->star] {
        ShowHeroTips(card, model, {.star = star});
      });
    }
    // Comes after the loop, because the skin is named by the final count: two heroes give "card2".
    cards.Skin("", fmt::format("card{}", shown));
  }

  ReportMessage message_;
  bool showsStronger_ = false;  // the ways to become stronger, in place of the heroes
};

}  // namespace
REGISTER_WINDOW(HeroArenaBattleResult, WindowHeroArenaBattleResult);

}  // namespace game
