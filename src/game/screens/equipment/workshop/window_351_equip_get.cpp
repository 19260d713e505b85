/*
 * Shows one piece in a window that closes itself after a fixed time. OnOpen sets the closing time,
 * and OnSecond then either redraws the countdown or goes back. Whether oldEquipData is present
 * tells a forged piece from a new one, and with that decides the title, how the attributes are
 * read and which additions are marked.
 */
#include "screens/equipment/workshop/window_351_equip_get.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/sound.h"
#include "shared/equipment/equip_panel.h"
#include "tables/ct_hero_equipment_addition.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr seconds timeOnScreen = 15s;

/// Presents a piece that was just made or forged, offers to share it, and closes by itself.
class WindowEquipGet final : public Window<EquipGetParams> {
 public:
  WindowEquipGet() : Window("ui_equip_get_eff_hero.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(360, 220);
    Text("attribute_name", tr("loc_hero_equipment_init_attribute"));
    Text("add_name", tr("loc_hero_equipment_addition"));
    Text("share_anim_btn/btn_label", tr("loc_share_in_wechat_now"));
    ClosesOn("back");
    OnButton("fenxiang",
             [this] { RequestEquipShare(params.equip.id, EquipShareChannel::World, WhileOpen([this] { GoBack(); })); });
  }

 private:
  void OnOpen() override {
    // A point in time rather than a counter, so a late or skipped OnSecond does not lengthen the
    // stay.
    closeTime_ = timeutils::Now() + timeOnScreen;
    Play("", "Animation");
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_equip_make_or_forge_pop);
  }

  // The comparison is strict: the window goes as soon as the closing time is reached.
  void OnSecond() override { timeutils::Now() < closeTime_ ? DrawCountdown() : GoBack(); }

  bool IsForge() const { return params.oldEquipData.has_value(); }

  void UpdateUI() override {
    const Equip& piece = params.equip;
    Text("name_label", tr(IsForge() ? "loc_hero_equipment_awake_title" : "loc_hero_equipment_get_title"));
    Skin("equip_eff", GetEquipNameQualitySkin(piece.quality));
    Skin("equip_type_level", GetEquipQualitySkin(piece.quality));
    ShowEquipPicture(At("equip_icon"), ToEquipIcon(piece));
    Text("equip_name", tr("loc_hero_equipment_class") + std::to_string(piece.score));
    Text("lv_label1",
         GetEquipNameQualityRichColor(piece.quality) + tr("loc_hero_level", piece.lvl) + "  " + GetEquipName(piece));

    const EquipAttrTexts attrs = DescribeEquipAttrsInRange(GetEquipBaseAttrValue(piece, {}, IsForge()), "{C=#ffefda}");
    Text("attribute_label1", tr("loc_commander_initial_hp") + "  " + attrs.hp);
    Text("attribute_label2", tr("loc_commander_initial_atk") + "  " + attrs.attack);
    ShowEquipAdditionLines(*this, "add_anim", piece, [this](const View& line, const auto& addition) {
      // On a new piece every addition is marked; on a forged one, those that the old piece lacked.
      // IsForge is tested first because a new piece has no old data to look into.
      ShowMarkedEquipAddition(line, addition, !IsForge() || !HasEquipAddition(*params.oldEquipData, addition.id));
      line.Text("addition_describe", tr(addition.desc, addition.buff_para));
    });
    // Fills the label at once instead of leaving it until the next OnSecond.
    DrawCountdown();
  }

  void DrawCountdown() const {
    Text("close_label", tr("loc_hero_equipment_get_auto_close", timeutils::GetTimeLeft(closeTime_).count()));
  }

  seconds closeTime_{};
};

}  // namespace
REGISTER_WINDOW(EquipGet, WindowEquipGet);

}  // namespace game
