/*
 * Lists the pieces that may be forged, previews what forging makes of the selected one, and sends
 * the request. The selection is a position in equipIds_, kept in the window's choice so that it
 * outlasts the page; a position at the end of the list means that none is selected, and SelectedId
 * then answers 0. The list can still name a piece that is gone or already forged, which is why
 * drawing and acting look it up again. A successful reply goes to onForged_, and the window does
 * the rest.
 */
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/player/data_resource.h"
#include "screens/equipment/workshop/window_352_equip_develop.h"
#include "shared/equipment/equip_filter.h"
#include "shared/equipment/equip_panel.h"
#include "shared/equipment/equip_tips.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout listLayout{.row = "ui_package_prop_equip_btn.ani", .rowHeight = 52, .isSideways = true};
constexpr int64_t leastGearRow = 1, leastLevelRow = 2, materialRow = 3;  // of ct_hero_equipment_config
constexpr int64_t additionPlaces = 2;
// Button 1 explains the values at level 1, button 2 those at the highest level and button 3 the
// additions.
constexpr int64_t firstLevelTip = 1, additionsTip = 3;

const std::string& Config(int64_t row) { return Table<ct_hero_equipment_config>().at(row).para; }
Amount GetMaterial() { return ToAmount(Config(materialRow)); }
int64_t GetMaxLevel() { return GetEquipUpgradeExpSpeedAndMaxLevel().maxLevel; }

std::vector<int64_t> SortForgeEquipData(int64_t sortIdx) {
  const int64_t leastGear = ToNumber(Config(leastGearRow)), leastLevel = ToNumber(Config(leastLevelRow));
  std::vector<const Equip*> pieces = GetListedEquips(sortIdx);
  // Reaching a limit is enough: with a least level of 20, a piece of level 20 stays and one of
  // level 19 goes.
  std::erase_if(pieces, [&](const Equip* piece) {
    return piece->forge || piece->totalGear < leastGear || piece->lvl < leastLevel;
  });
  return SortedEquipIds(std::move(pieces), BestScoreFirst);
}

/// The pieces that can be forged, and what the selected one can become.
class EquipForgePage final : public Screen {
 public:
  EquipForgePage(WindowBase& window, EquipDevelopChoice& choice, OnEquipForged onForged)
      : Screen(window), choice_(choice), onForged_(std::move(onForged)), equipIds_(SortForgeEquipData(choice.sortIdx)) {
    // The position may come from a longer list: 7 in a list of 5 becomes 4. An empty list is left
    // out because its size less 1 would wrap round to a huge number.
    if (!equipIds_.empty()) choice_.forgePosition = std::min(choice_.forgePosition, equipIds_.size() - 1);
    OnButton("forge", [this] { EquipForge(); });
    OnButton("chakan", {.count = 3, .node = "addition_info_anim"}, [this](const Button& tip) { ShowTips(tip.id); });
    OnButton("xiaohao", [this] { ShowItemTips(At("consume_prop_anim"), GetMaterial().id, GetMaterial().count); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  /// 0 for none.
  int64_t SelectedId() const { return choice_.forgePosition < equipIds_.size() ? equipIds_[choice_.forgePosition] : 0; }

  /// The selection stays with its piece. When that has gone, none is selected: another tap would forge the next one.
  void Fetch() override {
    // This and the selected id must be read before the list is replaced, since both refer to the
    // old one.
    const bool wasEmpty = equipIds_.empty();
    const int64_t selected = SelectedId();
    equipIds_ = SortForgeEquipData(choice_.sortIdx);
    // When the piece is missing, find gives the end: with 11, 12 and 13 listed and 12 gone, the
    // position becomes 2 in a list of two, so SelectedId answers 0. A list that was empty had no
    // selection to lose and starts at its first piece.
    choice_.forgePosition = wasEmpty ? 0 : std::ranges::find(equipIds_, selected) - equipIds_.begin();
  }

  // Drawing

  void UpdateUI() override {
    list_.Show(equipIds_);
    Skin("", equipIds_.empty() ? "forge_empty" : "forge");
    if (equipIds_.empty()) return DrawExplanation();
    const Equip* piece = GetEquipDataById(SelectedId());
    if (!piece || piece->forge) return;  // one that was just forged stays as it was until its effect is over
    DrawHeading(*piece);
    // The same comparison is drawn twice, at level 1 and at the highest level.
    DrawPreview(1, *piece, 1, {"loc_hero_equipment_init_attribute", "loc_hero_equipment_awake_up"});
    DrawPreview(2, *piece, GetMaxLevel(), {"loc_hero_equipment_max_level", "loc_hero_equipment_awaken"});
    DrawAdditions(*piece);
    DrawMaterial(GetMaterial());
  }

  void DrawExplanation() const {
    Text("forge_empty", tr("loc_hero_equipment_none_to_awake"));
    Text("forge_desc_label1", tr("loc_hero_equipment_awake_tips1"));
    Text("forge_desc_label2", tr("loc_hero_equipment_awake_tips2"));
    Text("forge_desc_label3", tr("loc_hero_equipment_awake_tips3"));
  }

  void DrawHeading(const Equip& piece) const {
    Skin("ribbon_name", GetEquipNameQualitySkin(piece.quality));
    Text("equip_name", tr("loc_hero_level", piece.lvl) + " " + GetEquipName(piece));
    ShowEquipPicture(At("equip_forge_anim/equip_icon"), ToEquipIcon(piece));
    Text("forge_name", tr("loc_hero_equipment_awake_preview"));
  }

  struct PreviewKeys {
    const char *level, *afterwards;
  };
  /// Block 1 or 2: three headings over two columns, now and afterwards. Their nodes are numbered through both blocks.
  void DrawPreview(int64_t block, const Equip& piece, int64_t level, PreviewKeys keys) const {
    // Headings run from 1 to 3 in block 1 and from 4 to 6 in block 2. The number is raised before
    // use, so it starts one lower.
    int64_t title = 3 * (block - 1);
    for (const char* key : {keys.level, "loc_hero_equipment_now", keys.afterwards}) {
      At("title_name", ++title).Text("", tr(key));
    }
    At("hp_name", block).Text("", tr("loc_commander_initial_hp"));
    At("attack_name", block).Text("", tr("loc_commander_initial_atk"));

    const auto drawLine = [&](const char* node, double value, int64_t quality, double least, double most) {
      // Block 1 uses nodes 1 and 2 for its columns, block 2 uses nodes 3 and 4.
      const View now = At(node, 2 * block - 1), afterwards = At(node, 2 * block);
      now.Text("", fmt::format("{:.3f}%", value));
      now.Color("", GetEquipNameQualityColor(quality));
      // What forging will give is known as a range, hence two numbers. The doubled braces come out
      // of fmt as single ones, which the picture tag needs.
      afterwards.Text("", fmt::format("{{T=rich/arrow_upper_green2_11.png}}{:.3f}%~{:.3f}%", least, most));
    };
    const EquipAttr values = GetEquipBaseAttrValue(piece, level);
    const EquipAttrRange range = GetEquipAfterForgeAttrValue(piece, level);
    drawLine("hp_number", values.curHp, values.curHpGearCfg->quality, range.minHp, range.maxHp);
    drawLine("attack_number", values.curAtk, values.curAtkGearCfg->quality, range.minAtk, range.maxAtk);
  }

  void DrawAdditions(const Equip& piece) const {
    const auto draw = [](const View& line, const ct_hero_equipment_addition& addition) {
      ShowEquipAddition(line, addition);
      line.Text("addition_describe", tr(addition.desc, addition.buff_para));
    };
    Text("addition_name", tr("loc_hero_equipment_addition"));
    ShowEquipAdditionLines(*this, "addition_icon", piece, draw, additionPlaces);
    Text("addition_name3", tr("loc_hero_equipment_awake_addition_info"));
  }

  void DrawMaterial(const Amount& material) const {
    Text("consume_name", tr("loc_hero_equipment_awake_item"));
    UpdateItemIcon(At("consume_prop_anim"), {.itemId = material.id, .count = material.count, .skin = "reward"});
    Text("consume_prop_anim/amount",
         fmt::format("{}/{}", GetHeldNum(material.id), GetPriceText(material, {.icon = ""})));
    Text("forge_anim_btn/btn_label", tr("loc_hero_equipment_awake"));
  }

  void DrawEntry(int64_t equipId, const Row& row) {
    const Equip* piece = GetEquipDataById(equipId);
    if (!piece) return row.Show("", false);
    ShowEquipIcon(row.At("prop_equip_anim"), ToEquipIcon(*piece, equipId == SelectedId()));
    row.OnButton("equip", [this, equipId] {
      // The position is looked up at the tap, as the list may have changed since the row was
      // drawn.
      choice_.forgePosition = std::ranges::find(equipIds_, equipId) - equipIds_.begin();
      Redraw();
    });
  }

  // Acting

  void ShowTips(int64_t tip) const {
    const Equip* piece = GetEquipDataById(SelectedId());
    if (!piece) return;
    const View button = At("addition_info_anim", tip);
    if (tip != additionsTip) return ShowEquipForgeAttrTips(button, *piece, tip == firstLevelTip ? 1 : GetMaxLevel());
    // Of the ids separated by commas, the first is explained: "31,32" gives 31.
    const std::string& bags = Table<ct_hero_equipment>().at(piece->cfgId).forge_addition;
    ShowEquipTotalAdditionAttrTips(button, ToNumber(split(bags, ",")[0]));
  }

  void EquipForge() const {
    const Equip* piece = GetEquipDataById(SelectedId());
    // A piece that was just forged can stay on show during its effect; this keeps a second tap
    // from sending it again.
    if (!piece || piece->forge) return;
    const Amount material = GetMaterial();
    if (!HasEnough(material)) {
      if (!OpenSourceJumpView(SourceKind::Item, material.id)) WarnText("觉醒材料不足");
      return;
    }
    // Both captures are copies. The old values must survive the update of the record, and since
    // the page itself is not captured, the result is passed on even when the page is gone.
    RequestEquipForge(piece->id, material, [onForged = onForged_, before = *piece](const Equip* forged) {
      if (forged) onForged(before, *forged);
    });
  }

  // Owned by the window, which also writes to it, so it must outlive the page.
  EquipDevelopChoice& choice_;
  const OnEquipForged onForged_;
  std::vector<int64_t> equipIds_;
  List<int64_t> list_{*this, "forge_equip", listLayout, &EquipForgePage::DrawEntry};
};

}  // namespace

std::shared_ptr<Screen> MakeEquipForgePage(WindowBase& window, EquipDevelopChoice& choice, OnEquipForged onForged) {
  return std::make_shared<EquipForgePage>(window, choice, std::move(onForged));
}

}  // namespace game
