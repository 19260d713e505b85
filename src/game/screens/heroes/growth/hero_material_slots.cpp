/*
 * Keeps what the player picked for a growth step's places and turns it into a request. Draw
 * records the step, Pick opens the picker and stores its answer, and Spend passes CheckFilled,
 * Confirm and Gather to SpendHeroes as its stages. They share `step_` and `picks_`, and a step has
 * to be drawn before Pick's answer or Spend can take effect for it.
 */
#include "screens/heroes/growth/hero_material_slots.h"
#include <utility>
#include "core/row_or_blank.h"
#include "records/player/data_item.h"
#include "screens/heroes/growth/hero_material.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_hero.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawSlot(const View& slot, const ct_hero& model, const HeroNeededCard& card, int64_t picked) {
  constexpr uint32_t green = 0x83F735FF, red = 0xFF6D5AFF;
  // One hero picked of two needed gives "1/2" in red with the "missing" skin; two or more turn it
  // green.
  const bool isFilled = picked >= card.cardNum;
  slot.Skin("", isFilled ? "filled" : "missing");
  slot.Text("number_label", fmt::format("{}/{}", picked, card.cardNum));
  slot.Color("number_label", isFilled ? green : red);
  slot.Picture("head_card_icon", card.isSameModel ? fmt::format("hero_head_icon_square/{}.png", model.hero_id)
                                                  : "hero_head_icon_square/0001.png");
  slot.Skin("quality_frame_anim", GetHeroCardFrameSkinName(model.quality, card.cardStar));
  ShowHeroStars(slot, {.star = card.cardStar, .canRise = true});
}

}  // namespace

void HeroMaterialSlots::Draw(const View& panel, int64_t modelId, const HeroGrowthStep& step) {
  // The exchange stores the new step and returns the old one for the comparison. A change in the
  // cards or cost also counts as another step and drops the picks, while a redraw of an equal step
  // keeps them.
  if (std::exchange(step_, step) != step) Clear();
  panel.Text("consume_label", tr("loc_hero_star_up_cost"));
  for (int64_t index = 0; index < count; ++index) {
    const View slot = panel.At("material", index + 1);
    // A step with one card hides the second place, because index 1 is not below 1.
    const bool isNeeded = index < std::ssize(step.cards);
    slot.Show("", isNeeded);
    if (isNeeded) DrawSlot(slot, RowOrBlank<ct_hero>(modelId), step.cards[index], picks_[index].Count());
  }
}

void HeroMaterialSlots::Pick(const HeroGrowthStep& step, int64_t place) {
  if (place < 1 || place > std::ssize(step.cards)) return;
  // With two places, place 1 has index 0 and the other is 2 - 1 = 1; place 2 has index 1 and the
  // other is 2 - 2 = 0. The other place's heroes are excluded, so that one hero is not offered for
  // both.
  const int64_t index = place - 1, other = count - place;
  const auto keep = screen_.WhileOpen([this, step, index](const HeroPickedCards& picked) {
    if (step == step_) picks_[index] = picked;  // else the hero has taken that step meanwhile
    screen_.Redraw();
  });
  OpenWindow(HeroStarSelectCardParams{.heroId = step.heroId,
                                      .cardInfo = step.cards[index],
                                      .excludeHeroIds = picks_[other].selectCards,
                                      .picked = picks_[index],
                                      .callback = keep},
             picker_);
}

void HeroMaterialSlots::Spend(const HeroGrowthStep& step, Send send) {
  SpendHeroes(screen_, {.check = [this, step] { return CheckFilled(step); },
                        .cost = step.cost,
                        .ask = [this, step](Action onOK) { Confirm(Gather(step), std::move(onOK)); },
                        .send =
                            [this, step, send = std::move(send)](int64_t diamonds) {
                              // Gathered anew instead of reusing what Confirm saw, because the
                              // second check may have removed heroes or lowered the item count in
                              // between.
                              HeroMaterials materials = Gather(step);
                              materials.diamonds = diamonds;
                              send(materials);
                            }});
}

/// What can no longer be consumed leaves its place. False, with a toast, while one is not filled; silently once
/// the hero has taken the step while the player was asked.
bool HeroMaterialSlots::CheckFilled(const HeroGrowthStep& step) {
  // Picks belong to `step_`, so they must not be measured against the cards of another step.
  if (step != step_) return false;
  for (size_t index = 0; index < step.cards.size(); ++index) {
    const HeroNeededCard& card = step.cards[index];
    HeroPickedCards& picked = picks_[index];
    // CanConsumeHero stands first, as it is false for a hero that is no longer in the roster; the
    // star is read only after it has passed. A hero whose stars have changed no longer fits the
    // card either.
    std::erase_if(picked.selectCards, [&](int64_t heroId) {
      return !CanConsumeHero(heroId) || GetHeroDataByHeroId(heroId)->star != card.cardStar;
    });
    // Items may have been used since they were picked, so the count falls to what is owned: 3
    // picked with 2 left becomes 2.
    picked.selectItemNum = std::min(picked.selectItemNum, GetItemNum(GetStarItemFor(card)));
    if (picked.Count() >= card.cardNum) continue;
    // The redraw shows the reduced count beside the toast. Places after this one are not examined
    // until the next check.
    screen_.Redraw();
    Warn("loc_hero_material_not_enough_tips");
    return false;
  }
  return true;
}

// Sorts the picks into the request's fields by `isSameModel`, not by place. Each list is assigned,
// not appended to, so a step is expected to have at most one card of each kind. Star items come
// from the card for other models.
HeroMaterials HeroMaterialSlots::Gather(const HeroGrowthStep& step) const {
  HeroMaterials materials;
  for (size_t index = 0; index < step.cards.size(); ++index) {
    const HeroNeededCard& card = step.cards[index];
    const HeroPickedCards& picked = picks_[index];
    (card.isSameModel ? materials.consumeBaseHeroIds : materials.consumeOtherHeroIds) = picked.selectCards;
    if (!card.isSameModel) materials.consumeItem = {GetStarItemFor(card), picked.selectItemNum};
  }
  return materials;
}

void HeroMaterialSlots::Confirm(const HeroMaterials& materials, Action send) {
  // Growth is asked about for both lists, but rarity for the heroes of the other list alone. A
  // rare hero that was also raised therefore leads to two questions, and a plain one to none, in
  // which case `send` runs at once.
  const bool hasGrown = HasGrownHero(materials.consumeBaseHeroIds) || HasGrownHero(materials.consumeOtherHeroIds);
  const Action askAboutGrown = [hasGrown, send] { ConfirmIf(hasGrown, "loc_star_up_confirm", send); };
  if (!HasRareHero(materials.consumeOtherHeroIds)) return askAboutGrown();
  // The player is to see the first question go before the second one comes.
  const Action goOn = screen_.WhileOpen([this, askAboutGrown] { screen_.RunLater(10ms, askAboutGrown); });
  ConfirmIf(true, "loc_hero_rare_hero_cost", goOn);
}

std::string GetGrowthCostText(const std::vector<Amount>& cost) {
  std::string text;
  for (const Amount& part : cost) {
    const std::string icon = fmt::format("rich/consume_{}_09.png", GetResourcesSkinName(part.id));
    // The separating space is put before each part but the first, so none is left at the ends; an
    // empty cost gives an empty text.
    text += (text.empty() ? "" : " ") + GetPriceText(part, {.icon = icon, .hasSeparators = true});
  }
  return text;
}

}  // namespace game
