/*
 * Draws equipment icons and builds the texts that go with them. The full icon and the small one
 * share DrawWithCorners, which sets selection, level and corners and leaves the picture to
 * ShowEquipPicture; the full one then adds a frame and the forge corner. The text functions return
 * rich text in which {T=...} stands for a picture. Nothing is stored here, so an icon must be
 * drawn again when its equipment changes.
 */
#include "shared/equipment/equip_icon.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

bool IsAdvanced(const ct_hero_equipment& model) { return model.advanced == 1; }

void DrawFrame(const View& frame, const ct_hero_equipment& model, int64_t quality) {
  constexpr int64_t neutralFrame = 100;
  // Advanced equipment of quality 0 has a frame picture of its own. The others take a numbered
  // texture, so quality 3 gives 100 + 3 = 103.
  if (quality == 0 && IsAdvanced(model)) return frame.Picture("", "ui_package/pack_dikuang_equip_rare.png");
  frame.Node().changeTexture(neutralFrame + quality);
}

/// What the full icon and the compact one have in common.
void DrawWithCorners(const View& icon, const ct_hero_equipment& model, const EquipIcon& equip, const char* levelLabel) {
  icon.Play("", "Push");
  // Both states are set each time, as the view may have shown a selected piece before.
  icon.Skin("", equip.isSelected ? "select" : "ordinary");
  ShowEquipPicture(icon.At("res_icon"), equip);
  // The level is optional; without one the label is emptied, so no old number stays.
  icon.Text(levelLabel, equip.level ? tr("loc_hero_level", *equip.level) : "");

  // The corner needs a caller that wants it and a type above 0; a model without a type hides it.
  const bool showsType = equip.showType && model.type > 0;
  icon.Show("icon_corner", showsType);
  if (showsType) UpdateEquipTypeSkin(icon.At("icon_corner"), model.type);

  icon.Show("hero_corner", equip.heroId > 0);
  if (const Hero* wearer = GetHeroDataByHeroId(equip.heroId)) {
    // The wearer's head is drawn only if the hero is found among the player's data.
    ShowHeroSimpleHeadIcon(icon.At("hero_corner"), ToHeroIcon(*wearer, "card"));
  }
}

}  // namespace

void ShowEquipIcon(const View& icon, const EquipIcon& equip) {
  const ct_hero_equipment& model = RowOrBlank<ct_hero_equipment>(equip.equipModelId);
  DrawWithCorners(icon, model, equip, "amount");
  DrawFrame(icon.At("base_icon"), model, equip.quality);
  icon.Show("corner_forge", equip.isCanMake);
}

void ShowEquipPicture(const View& icon, const EquipIcon& equip) {
  const ct_hero_equipment& model = RowOrBlank<ct_hero_equipment>(equip.equipModelId);
  // One skin name serves the frame and the awakening effect, so the two match for advanced and
  // ordinary models.
  const char* frameSkin = IsAdvanced(model) ? "skin2" : "skin1";
  icon.Skin("frame_icon", frameSkin);
  icon.Skin("base_icon", fmt::format("skin{}", equip.quality));
  icon.Picture("icon", model.icon);
  icon.Show("awaken_anim", equip.isForge);
  icon.Skin("awaken_anim", frameSkin);
}

void ShowSmallEquipIcon(const View& icon, const EquipIcon& equip) {
  DrawWithCorners(icon, RowOrBlank<ct_hero_equipment>(equip.equipModelId), equip, "lv_lable");
}

// Several equal additions share one line: a count of 3 appends "  X3" to the name, while 1 or less
// shows the name alone. The skin is set first, as ShowNoEquipAddition may have left the view on
// "empty".
void ShowEquipAddition(const View& word, const ct_hero_equipment_addition& addition, int64_t count) {
  word.Skin("", "ordinary");
  word.Picture("addition_icon", addition.icon, CommanderTexPool);
  word.Text("addition_name", count > 1 ? fmt::format("{}  X{}", tr(addition.name), count) : tr(addition.name));
  word.Color("addition_name", GetEquipAdditionAttrColor(addition.level));
}

void ShowNoEquipAddition(const View& word) {
  word.Skin("", "empty");
  word.Text("empty_label", tr("loc_guild_none"));
}

std::string GetEquipName(const EquipRecord& equip) {
  // The two keys are named the wrong way round in the tables of texts.
  const char* key = equip.forge ? "loc_hero_equipment_no_awake" : "loc_hero_equipment_already_awake";
  // The name is translated first and then put into the sentence of the chosen key.
  return tr(key, tr(RowOrBlank<ct_hero_equipment>(equip.cfgId).name));
}

std::string GetEquipTypeText(const EquipRecord& equip) {
  return GetEquipTypeText(RowOrBlank<ct_hero_equipment>(equip.cfgId));
}

std::string GetEquipTypeText(const ct_hero_equipment& model) {
  // The type number completes the key: type 2 reads "loc_hero_equipment_type_2", the same text as
  // in the filter's drop-down.
  return tr("loc_hero_equipment_type_show", tr(fmt::format("loc_hero_equipment_type_{}", model.type)));
}

std::string GetEquipScoreText(const Equip& equip) {
  // The triple braces print one literal brace around the inserted path, so the result ends in
  // "{T=path}".
  return fmt::format("{}{} {{T={}}}", tr("loc_hero_equipment_class"), equip.score,
                     GetEquipGearQualityBigIconPath(equip.quality));
}

std::string GetEquipCompareMark(double value, double compared) {
  // Equal values get no mark, which needs exact equality: the smallest difference already shows an
  // arrow.
  if (value == compared) return "";
  return value > compared ? "{T=rich/arrow_upper_green2_11.png}" : "{T=rich/arrow_down_red2_11.png}";
}

void UpdateEquipTypeSkin(const View& corner, int64_t type) {
  constexpr int64_t attack = 1, defense = 2;
  // Any type other than 1 and 2 falls to the third skin, so a new type would look balanced until
  // it gets a case here.
  corner.Skin("", type == attack ? "attack" : type == defense ? "defense" : "equipoise");
}

}  // namespace game
