/// The tips about one piece, whose buttons do something with it.
#include "core/events.h"
#include "core/toast.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/equipment/data_equip.h"
#include "shared/equipment/equip_panel.h"
#include "shared/equipment/equip_tips.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_gear_addition.h"

namespace game {
namespace {

/// One piece in a tip; a comparison has two.
struct Panel {
  // Held by value, so the buttons act on the piece as it was when the tip was drawn.
  Equip piece;
  std::optional<Equip> compared;  // the piece that it would replace
  // The operation, hero and slots in here steer what the second button does.
  EquipTips tips;
  const char* skin;  // decides which buttons the layout shows
};

// Putting on and taking off share one layout, as do the two upgrade operations. DrawButtons then
// tells the two of a pair apart by colour and label.
const char* SkinFor(EquipOperator operation) {
  switch (operation) {
    case EquipOperator::On:
    case EquipOperator::Off: return "equip";
    case EquipOperator::UpgradeOn:
    case EquipOperator::UpgradeOff: return "btn1";
    case EquipOperator::None: break;
  }
  return "chat";
}

// Drawing

template <class Value> std::string MarkOf(const Panel& panel, Value Equip::* value) {
  // The member pointer reads the same field from both pieces. Quality 5 against 4 gives the arrow
  // up, and without a comparison the text stays empty.
  if (!panel.compared) return "";
  return GetEquipCompareMark(static_cast<double>(panel.piece.*value), static_cast<double>(*panel.compared.*value));
}

// Kept apart from the heading because OfferLock calls it again after the tip has been drawn.
void DrawLock(const View& view, const Equip& piece) { view.Skin("lock_anim", piece.lock ? "lock" : "open"); }

void DrawHeading(const View& view, const Panel& panel) {
  const Equip& piece = panel.piece;
  ShowSmallEquipIcon(view.At("equip_icon"), {.equipModelId = piece.cfgId,
                                             .quality = piece.quality,
                                             .level = piece.lvl,
                                             .isForge = piece.forge,
                                             .showType = true});
  view.Text("equip_type_name", GetEquipNameQualityRichColor(piece.quality) + GetEquipName(piece));
  view.Text("equip_type_unit", GetEquipTypeText(piece));
  view.Text("equip_type_level", GetEquipScoreText(piece) + "  " + MarkOf(panel, &Equip::quality));
  DrawLock(view, piece);
  // The lock is offered only where a piece is put on or taken off. Upgrade tips and the worn side
  // of a comparison hide it.
  view.Show("lock_anim", panel.tips.operatorType == EquipOperator::On || panel.tips.operatorType == EquipOperator::Off);
  // A hero id above 0 means that someone wears the piece.
  view.Show("equip_tick", piece.heroId > 0);
}

// The spaces at the end separate the text from the compare mark that DrawAttributes appends.
std::string DescribeAttribute(double value, double raise, const ct_hero_equipment_gear_addition& gear) {
  return DescribeEquipAttrWithRaise(value, raise, gear.quality, "  {C=#ababab}",
                                    GetEquipGearQualityBigIconPath(gear.quality)) +
         "  ";
}

void DrawAttributes(const View& view, const Panel& panel) {
  // The numbers shown come from this calculation, while the marks compare the curHp and curAtk
  // fields of the two extended pieces.
  const EquipAttr values = GetEquipBaseAttrValue(panel.piece);
  view.Text("attribute_label", tr("loc_hero_equipment_attribute"));
  ShowEquipAttrs(
      view, {DescribeAttribute(values.curHp, values.hpRaise, *values.curHpGearCfg) + MarkOf(panel, &Equip::curHp),
             DescribeAttribute(values.curAtk, values.atkRaise, *values.curAtkGearCfg) + MarkOf(panel, &Equip::curAtk)});
}

void DrawAdditions(const View& view, const Equip& piece) {
  view.Text("add_label", tr("loc_hero_equipment_addition"));
  // A lambda is needed because ShowEquipAddition has a default count, which a plain function
  // pointer would lose.
  ShowEquipAdditionLines(view, "add_label", piece,
                         [](const View& line, const auto& addition) { ShowEquipAddition(line, addition); });
}

void DrawButtons(const View& view, EquipOperator operation) {
  const auto drawAction = [&](const char* skin, const char* key) {
    view.Skin("btn_anim2", skin);
    view.Text("btn_anim2/btn_label", tr(key));
  };
  // The first button has the same label for every operation, as it leads to the upgrade window in
  // each case.
  view.Text("btn_anim1/btn_label", tr("loc_hero_equipment_upgrade"));
  switch (operation) {
    case EquipOperator::On: return drawAction("green0", "loc_hero_equipment_wear");
    case EquipOperator::Off: return drawAction("red0", "loc_hero_equipment_take_off");
    case EquipOperator::UpgradeOn: return drawAction("green0", "loc_hero_equipment_levelup");
    case EquipOperator::UpgradeOff: return drawAction("red0", "loc_pop_button_clean");
    // The second button is left as the layout has it, and Operate does nothing for this operation
    // either.
    case EquipOperator::None: return;
  }
}

// Acting

void StartUpgrade(int64_t equipId) {
  // A piece that already sits in an unlocked slot is refused before a free slot is looked for, so
  // it cannot be queued twice from here. A slot that holds it but is locked does not count.
  for (int64_t slot = 1; slot <= equipUpgradeSlots; ++slot) {
    if (GetEquipIdInUpgradeSlot(slot) == equipId && GetEquipUpgradeSlotIsUnlock(slot).isUnlock) {
      return Warn("loc_hero_equipment_upgrading_tips");
    }
  }
  const int64_t freeSlot = GetFirstEmptyUpgradeSlotIdx();
  // Slots count from 1, so 0 says that none is free.
  if (freeSlot == 0) return Warn("loc_hero_equipment_queue_full_tips");
  RequestEquipUpgrade(equipId, freeSlot);
}

void Operate(const Panel& panel) {
  const EquipTips& tips = panel.tips;
  // An id of 0 stands for "no piece" in the wear request, so nothing to compare with means that
  // nothing is replaced.
  const int64_t equipId = panel.piece.id, wornId = panel.compared ? panel.compared->id : 0;
  switch (tips.operatorType) {
    case EquipOperator::On:
      // Putting piece 7 in the place of piece 5 sends prevId 5 and equipId 7. Taking 7 off sends
      // prevId 7 and equipId 0.
      return RequestEquipWear(tips.heroId, {{tips.heroSlot, {.prevId = wornId, .equipId = equipId}}});
    case EquipOperator::Off: return RequestEquipWear(tips.heroId, {{tips.heroSlot, {.prevId = equipId, .equipId = 0}}});
    case EquipOperator::UpgradeOn: return StartUpgrade(equipId);
    case EquipOperator::UpgradeOff:
      // The slot is read again at the tap, since it may have been emptied while the tip was open.
      // Nothing is sent then.
      if (GetEquipIdInUpgradeSlot(tips.upgradeSlot) > 0) RequestEquipStopUpgrade(tips.upgradeSlot);
      return;
    case EquipOperator::None: return;
  }
}

// Both handlers copy what they need, because the panel is a temporary of the caller and is gone by
// the time of a tap.
void OfferActions(const Row& row, const Panel& panel) {
  constexpr int64_t developButton = 1;
  row.OnButton("btn", {.count = 2, .node = "btn_anim"}, [panel](const Button& button) {
    // The tip is told to close before the action starts, so a window or a warning that follows
    // does not compete with it.
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
    if (button.id == developButton) return RequestOpenEquipUpgradeUI();
    Operate(panel);
  });
  const ButtonIds lines{.count = maxEquipAdditions, .node = "add_label"};
  row.OnButton("add", lines, [view = View(row), piece = panel.piece](const Button& button) {
    // The line that says "none" can be tapped too. It has no addition, so the tap does nothing.
    if (const ct_hero_equipment_addition* addition = GetEquipAdditionAt(piece, button.id)) {
      ShowEquipAdditionAttrTips(view.At("add_label", button.id), addition->id, {-12, 10});
    }
  });
}

/// The tip stays open, so this one button goes by the store and not by what was drawn first.
void OfferLock(const Tip& tip, const Row& row, int64_t equipId) {
  // The piece is looked up again by id and the argument is ignored, so the lock shows what the
  // store holds now. If the piece is gone, the drawing stays as it was.
  const OnEquip redraw = tip.WhileThere([view = View(row), equipId](const Equip*) {
    if (const Equip* piece = GetEquipDataById(equipId)) DrawLock(view, *piece);
  });
  row.OnButton("lock", [equipId, redraw] {
    // The request asks for the opposite of the state stored at the tap, so a second tap after the
    // first has taken effect turns the lock back.
    if (const Equip* piece = GetEquipDataById(equipId)) RequestEquipLock(equipId, !piece->lock, redraw);
  });
}

// An empty path means the tip itself, as for a single piece, while a comparison names one node for
// each panel. The skin is set first because it decides which buttons there are to fill.
void AddPanel(const Tip& tip, std::string_view path, const Panel& panel) {
  const Row row = tip.At(path);
  row.Skin("", panel.skin);
  DrawHeading(row, panel);
  DrawAttributes(row, panel);
  DrawAdditions(row, panel.piece);
  DrawButtons(row, panel.tips.operatorType);
  OfferActions(row, panel);
  OfferLock(tip, row, panel.piece.id);
}

// Entry 1 goes to the world chat and the other one to the alliance. Each has its own condition,
// and failing it gives a warning and sends nothing: level 14 is refused for the world, level 15
// passes.
void Share(int64_t equipId, int64_t entry) {
  constexpr int64_t worldEntry = 1, worldChatLevel = 15;
  if (entry == worldEntry) {
    if (host::DataPlayer::GetPlayerLevel() < worldChatLevel) return Warn("loc_chat_level_limited_tips");
    RequestEquipShare(equipId, EquipShareChannel::World);
  } else {
    if (!IsHasCorps()) return Warn("loc_slg_unlock_union");
    RequestEquipShare(equipId, EquipShareChannel::Alliance);
  }
}

}  // namespace

void ShowEquipTips(const View& parent, const EquipRecord& equip, const EquipTips& tips) {
  if (!IsEquipInTables(equip)) return;
  const Tip tip("tips_commander_equip_info.ani");
  AddPanel(tip, "", {ExtendEquipData(equip), std::nullopt, tips, SkinFor(tips.operatorType)});
  // Anchored before the board is measured below, since the anchor affects where its edges fall.
  if (tips.anchorPoint) tip.Anchor("board", *tips.anchorPoint);
  // A given worldPos is taken as it is. Only a point derived from the parent is shifted to keep
  // the board on the screen.
  tip.ShowAt(tips.worldPos.value_or(KeepBoardOnScreen(parent.OnScreen("", tips.offsetPos), tip.At("board"))),
             {.tipsBg = "board", .isTouchEndClose = tips.isTouchEndClose});
}

void ShowEquipCompareTips(const View& parent, const EquipRecord& equip, const EquipRecord& compared,
                          const EquipTips& tips) {
  if (!IsEquipInTables(equip) || !IsEquipInTables(compared)) return;
  const Equip worn = ExtendEquipData(compared);
  const Tip tip("tips_commander_equip_info_contrast.ani");
  // Only the new piece gets something to compare with, so the arrows stand on its side. The worn
  // one is drawn with no operation, which leaves its second button without effect.
  AddPanel(tip, "info_anim1", {ExtendEquipData(equip), worn, tips, SkinFor(tips.operatorType)});
  AddPanel(tip, "info_anim2", {worn, std::nullopt, tips, SkinFor(EquipOperator::None)});
  if (tips.anchorPoint) tip.Anchor("node", *tips.anchorPoint);
  // Unlike in ShowEquipTips, a given worldPos is shifted onto the screen as well, because the
  // correction is applied to whichever point was chosen.
  tip.ShowAt(KeepBoardOnScreen(tips.worldPos.value_or(parent.OnScreen("", tips.offsetPos)), tip.At("node")),
             {.tipsBg = "node"});
}

void ShowEquipShareTips(const View& parent, int64_t equipId, Offset offsetPos) {
  const Tip tip("tips_equip_package_share.ani");
  tip.Text("jump_label1", tr("loc_hero_equipment_share_to_chat"));
  tip.Text("jump_label2", tr("loc_hero_equipment_share_to_corp_chat"));
  tip.OnButton("jump", {.count = 2, .node = "jump_label"}, [equipId](const Button& button) {
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
    Share(equipId, button.id);
  });
  Offset point = parent.OnScreen("", offsetPos);
  // Limits x so that the board fits at the right edge: on a screen 1000 wide, a board of 200
  // starts at 800 at the latest.
  point.x = std::min(point.x, GetScreenSize().width - tip.SizeOf("board_node").width);
  tip.ShowAt(point, {.tipsBg = "board_node", .levels = 1});
}

}  // namespace game
