/*
 * Lists the player's own pieces, shows what the selected one would give back, and sends the
 * request to break it up. A locked piece is refused before the confirmation is asked for. The
 * handlers pass on the piece's id and not a pointer, since records can change while a dialog or a
 * request is open. After the answer the list is sorted anew and the window redrawn before the
 * reward is shown.
 */
#include <tuple>
#include "core/enums.h"
#include "core/settings.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/sound.h"
#include "records/player/data_award.h"
#include "screens/equipment/workshop/window_350_equip_make.h"
#include "screens/equipment/workshop/window_350_equip_make_page.h"
#include "shared/dialogs/window_207_confirm_today_not_prompt.h"
#include "shared/equipment/equip_filter.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_gear_addition.h"

namespace game {
namespace {

/// What the player will miss least comes first.
std::vector<int64_t> SortDecomposeEquipData(int64_t sortIdx) {
  // Tuples compare from left to right, and false comes before true. Unlocked pieces with scores
  // 900 and 300 and a locked one with 100 come out as 300, 900, then the locked 100.
  return SortedEquipIds(GetListedEquips(sortIdx),
                        [](const Equip& piece) { return std::tuple(piece.lock, piece.score, piece.cfgId); });
}

EquipAttrTexts DescribeWithRaise(const EquipAttr& values) {
  const auto describe = [](double value, double raise, int64_t quality) {
    return DescribeEquipAttrWithRaise(value, raise, quality, "{C=#FFFFFF}  ", GetEquipGearQualityIconPath(quality));
  };
  // Each value has a gear of its own, so the two lines can differ in quality. Both gear pointers
  // must be set, as they are read without a check.
  return {describe(values.curHp, values.hpRaise, values.curHpGearCfg->quality),
          describe(values.curAtk, values.atkRaise, values.curAtkGearCfg->quality)};
}

/// Gives up a piece for materials, or locks it against that.
class EquipDecomposePage final : public WorkshopPage {
 public:
  EquipDecomposePage(WindowBase& window, int64_t sortIdx) : WorkshopPage(window, SortDecomposeEquipData, sortIdx) {
    OnButton("queren", [this] { EquipDecompose(); });
    OnButton("lock", [this] { ToggleLock(); });
    // Redraws the lock but does not sort, so a piece that has just been locked keeps its place
    // until the list is made anew.
    RedrawOn({EVENT_TYPE::e_event_type_equip_lock_change});
  }

 private:
  const char* EmptyKey() const override { return "loc_hero_equipment_none_to_dismiss"; }

  void DrawSelected(int64_t equipId) override {
    // The pointer is not null here: UpdateUI has just removed the ids without a record, and only
    // then picks the selection.
    const Equip& piece = *GetEquipDataById(equipId);
    const ct_hero_equipment& model = Table<ct_hero_equipment>().at(piece.cfgId);
    Skin("", "disintegrate");
    ShowEquipPicture(At("equip_icon"), ToEquipIcon(piece));
    // These amounts are received and not paid, so they are not shown in red when the player holds
    // fewer.
    DrawMaterials("loc_hero_equipment_dismiss_item", SplitItemRewards(model.decompose_materials), /*isPrice=*/false);
    DrawMainButton(tr("loc_hero_equipment_dismiss"));

    const View panel = At("right_anim");
    DrawHead(panel, model, GetEquipNameQualityRichColor(piece.quality) + GetEquipNameWithLevel(piece),
             "loc_hero_equipment_attribute");
    panel.Text("equip_type_level", GetEquipScoreText(piece));
    panel.Skin("lock_anim", piece.lock ? "lock" : "open");
    ShowEquipAttrs(panel, DescribeWithRaise(GetEquipBaseAttrValue(piece)));
    DrawAdditions(panel, piece);
  }

  void ToggleLock() const {
    // Sends the opposite of the present lock. No answer is handled here; the lock event set up in
    // the constructor brings the redraw.
    if (const Equip* piece = GetEquipDataById(SelectedId())) RequestEquipLock(piece->id, !piece->lock);
  }

  void EquipDecompose() {
    const Equip* piece = GetEquipDataById(SelectedId());
    if (!piece) return;
    // Returns before the dialog, so a locked piece is never offered for confirmation.
    if (piece->lock) return Warn("loc_hero_equipment_locked_tips");
    ConfirmOncePerDay({.setting = PlayerKey("Hero_Equip_Decompose_Confirm_"),
                       .content = tr("loc_hero_equipment_dismiss_content"),
                       .onOK = WhileOpen([this, id = piece->id] { Send(id); }),
                       .title = tr("loc_hero_equipment_dismiss_title")});
  }

  void Send(int64_t equipId) {
    // Belongs to this page and touches its list, so it is held by WhileOpen, unlike the redraw
    // below.
    const Action sortAnew = WhileOpen([this] { ListAnew(); });
    const Action redraw = OwnWindow().ThenRedraw();  // also a page that has taken the place of this one
    RequestEquipDecompose(equipId, [sortAnew, redraw](const Protocol3443Reply& reply) {
      // Listing comes first, so that the redraw works from entries without the piece that was
      // given up.
      sortAnew();
      redraw();
      host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_equip_decompose);
      // A reply without a reward still sorts, redraws and plays the sound.
      if (reply.reward) ShowAward(*reply.reward);
    });
  }
};

}  // namespace

std::shared_ptr<Screen> MakeEquipDecomposePage(WindowBase& window, int64_t sortIdx) {
  return std::make_shared<EquipDecomposePage>(window, sortIdx);
}

}  // namespace game
