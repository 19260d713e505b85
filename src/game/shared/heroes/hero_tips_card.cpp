/// A hero's card: head, name, type and nation, and in a battle report the pieces that it wore.
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/heroes/data_hero.h"
#include "shared/equipment/equip_tips.h"
#include "shared/equipment/worn_pieces.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"

namespace game {
namespace {

constexpr std::string_view board = "tips_head";

void DrawCard(const Tip& tip, const ct_hero& model, int64_t star, std::optional<Offset> anchor) {
  tip.Play("", "head");
  const View head = tip.Load("head_anim", "popup_consume_material_hero_small_card_item.ani");
  // ShowHeroHeadIcon writes the level into "number_label", which is hidden right after; the order
  // matters, and the level given here is not seen.
  ShowHeroHeadIcon(head, {.heroModelId = model.hero_id, .level = 1, .star = star});
  head.Show("number_label", false);
  tip.Skin("", GetHeroCardFrameSkinName(model.quality, star));
  tip.Text("name_label", Local::GetCommanderName(model.hero_id));
  tip.Skin("skill_anim", fmt::format("label{}", model.type));
  tip.Skin("country_anim", GetNationName(model.nation));
  // Must be set before KeepCardOnScreen, which reads the anchor to see where the board extends.
  if (anchor) tip.Anchor(board, *anchor);
}

// The board needs its width, plus the unsafe margin, to the left of the point. An anchor at y 0
// means that it also rises above the point, so its height is reserved there.
Offset KeepCardOnScreen(const Tip& tip, Offset point) {
  TipRoom room{.left = tip.SizeOf(board).width + GetUnsafeMargins().width};
  if (tip.AnchorOf(board).y == 0) room.above = tip.SizeOf(board).height;
  return KeepOnScreen(point, room);
}

// In a battle report

/// All that the card needs to show itself again: the report may be gone by the time of a tap.
struct ReportCard {
  // A reference, so the row must outlive the card and its button; the hero beside it is a copy.
  const ct_hero& model;
  BattleHero hero;
  bool isRight;
  std::optional<Offset> anchor;
};

// Declared ahead because the two functions call each other: a tap on the card shows a piece, which
// shows the card again.
Tip ShowReportCard(const ReportCard& card, Offset point, int levels);

/// The card and the piece's tip stand side by side in the middle of the screen.
void ShowPiece(const ReportCard& card, const EquipRecord& piece, double cardWidth, double cardY) {
  // With a card 200 wide the pair is 420 wide, from centre - 210 to centre + 210. If the card is
  // on the left, its point is at 210 - 220 = -10 from the centre, which is its right edge, and the
  // piece's tip hangs from the right end. If it is on the right, the two change places.
  constexpr Size pieceTip{220, 300};
  const Offset centre = GetScreenCenter();
  const double halfPair = (cardWidth + pieceTip.width) / 2, left = centre.x - halfPair, right = centre.x + halfPair;
  const double top = centre.y + pieceTip.height / 2;
  const Tip moved = ShowReportCard(card, {card.isRight ? right : right - pieceTip.width, cardY}, /*levels=*/1);
  if (card.isRight) return ShowEquipTips(moved, piece, {.worldPos = Offset{left, top}, .anchorPoint = Offset{0, 1}});
  ShowEquipTips(moved, piece, {.worldPos = Offset{right, top}, .anchorPoint = Offset{1, 1}});
}

Tip ShowReportCard(const ReportCard& card, Offset point, int levels) {
  Tip tip("tips_commander_equip_battle_report_popup.ani");
  ShowWornPieces(tip, card.hero);
  DrawCard(tip, card.model, card.hero.star, card.anchor);
  const Offset position = KeepCardOnScreen(tip, point);
  const double width = tip.SizeOf(board).width;
  // Captures the card by value, with the width and the corrected height, so the card shown again
  // stays at the same y. A slot without a piece does nothing.
  tip.OnButton("icon", {heroEquipSlots, "icon_anim"}, [card, width, y = position.y](const Button& button) {
    if (const EquipRecord* piece = FindWornPiece(card.hero, button.id)) ShowPiece(card, *piece, width, y);
  });
  tip.ShowAt(position, {.tipsBg = board, .levels = levels});
  return tip;
}

}  // namespace

void ShowHeroTips(const View& parent, int64_t heroModelId, const HeroTips& tips) {
  const ct_hero* model = Table<ct_hero>().row(heroModelId);
  if (!model) return;
  const Offset point = parent.OnScreen("", tips.offsetPos);
  // A report hero brings its own star, so tips.star is not read on this path.
  if (tips.reportHero) {
    ShowReportCard({*model, *tips.reportHero, tips.isRight, tips.bgAnchorPoint}, point, /*levels=*/2);
    return;
  }
  const Tip tip("tips_common_reward_popup.ani");
  tip.Text("type_label", tr(fmt::format("loc_commander_type_tips_{}", model->type)));
  DrawCard(tip, *model, tips.star.value_or(model->init_star), tips.bgAnchorPoint);
  tip.ShowAt(KeepCardOnScreen(tip, point), {.tipsBg = board});
}

}  // namespace game
