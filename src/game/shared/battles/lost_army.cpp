/*
 * Builds a centred row of cards for what a battle has cost: dead heroes, then the lost elites,
 * then each troop with dead. ShowDeadArmyList empties the row, and one function for each kind adds
 * a card to it and returns it. The cards are collected because Centre can place them only when
 * their number is known. If there are none, a text appears instead.
 */
#include "shared/battles/lost_army.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_player.h"
#include "records/heroes/data_hero.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/battle_icons.h"

namespace game {
namespace {

constexpr const char* cardLayout = "card_effect_hero_army_item.ani";

// The picture follows the player's own nation, so this suits only losses of the player's side. A
// count of 12 is written as "-12".
void DrawLostTroops(const View& card, int64_t modelId, int64_t count) {
  constexpr uint32_t red = 0xEE4D4DFF;
  DrawTroopBattleIcon(card.At("card_icon"), modelId, host::DataPlayer::GetNationType());
  card.Text("number_label", fmt::format("-{}", count));
  card.Color("number_label", red);
}

View AddHeroCard(const View& row, const Hero& hero) {
  const View card = row.Add("", cardLayout);
  card.Play("", "card");
  ShowHeroHeadIcon(card.At("head_card_anim"), {.heroModelId = hero.modelId, .level = hero.level, .star = hero.star});
  return card;
}

View AddEliteCard(const View& row, const FinishEliteEntry& elite) {
  const View card = row.Add("", "army_card_battlefield_ui.ani");
  card.Hold("", "Push", 0);
  card.Skin("", "ordinary");
  card.Show("elite", true);
  card.Skin("emblem_anim", GetNationName(host::DataPlayer::GetNationType()));
  DrawLostTroops(card, elite.modelId, elite.lostCount);
  return card;
}

View AddTroopCard(const View& row, const FinishTroopEntry& troop) {
  const View card = row.Add("", cardLayout);
  card.Play("", "army");
  DrawLostTroops(card.At("army_card_anim"), troop.ctId, troop.deadCount);
  return card;
}

void Centre(const std::vector<View>& cards, Size room) {
  constexpr double apart = 53;
  // Three cards in a room 300 wide stand at 150 - 53 = 97, 150 and 203. Cards are neither shrunk
  // nor wrapped, so a long row runs over both edges alike.
  double x = room.width / 2 - apart * static_cast<double>(std::ssize(cards) - 1) / 2;
  for (const View& card : cards) {
    card.Place("", {x, room.height / 2});
    x += apart;
  }
}

}  // namespace

void ShowDeadArmyList(const View& result, const BattleLosses& losses) {
  constexpr uint32_t green = 0x73D94BFF;
  const View row = result.At("slider_army");
  // The cards are added as children of this node, so those of an earlier call would stay beneath
  // the new ones.
  row.Node().removeAllChildren();
  std::vector<View> cards;
  for (const FinishHeroEntry& entry : losses.mineHeroes) {
    // Entries carry only the hero's id, while the card needs model, level and stars from the
    // records. A hero not found there is left out.
    const Hero* hero = GetHeroDataByHeroId(entry.heroId);
    if (hero && entry.currHp <= 0) cards.push_back(AddHeroCard(row, *hero));
  }
  if (losses.mineElite && losses.mineElite->modelId > 0 && losses.mineElite->lostCount > 0) {
    cards.push_back(AddEliteCard(row, *losses.mineElite));
  }
  for (const FinishTroopEntry& troop : losses.mineTroops) {
    if (troop.deadCount > 0) cards.push_back(AddTroopCard(row, troop));
  }
  Centre(cards, row.SizeOf());

  result.Text("loss_label", tr("loc_battle_injuries"));
  result.Text("loss_desc_label", tr("loc_goodgame"));
  result.Color("loss_desc_label", green);
  // Judged by the cards made, not by the entries: troops listed with 0 dead still count as nothing
  // lost.
  result.Show("loss_desc_label", cards.empty());
}

}  // namespace game
