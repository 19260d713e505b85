/*
 * Fills the nodes that the layouts of the troop popups have in common; each popup passes itself as
 * the View. The elite version builds on the plain one and adds the level from the elite record and
 * the flag of the player's nation.
 */
#include "screens/army/troops/troop_popup.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "records/army/data_elite_army.h"

namespace game {

void LoadNationPictures() {
  // A nation has two sets, which differ in the prefix: for a skin "x" they are "ui_x" and
  // "infoui_x".
  for (const char* set : {"ui_", "infoui_"})
    host::NEAnimManager::useSpriteframesFromPath(fmt::format("{}{}", set, GetOwnNationSkin()));
}

std::string_view GetOwnNationSkin() { return GetNationName(host::DataPlayer::GetNationType()); }

void DrawTroopPortrait(const View& popup, const ArmyLook& look, std::string_view level) {
  popup.Picture("specifics_item/icon", look.picture + ".png");
  popup.Text("specifics_item/lv_label", level);
  popup.Text("info_specifics", tr("loc_hero_attribute_info"));
  popup.Text("describe_label", tr("loc_armyhiskill_title"));
}

InfoItems DrawElitePortrait(const View& popup, int64_t eliteId) {
  const int64_t level = GetEliteArmyDataById(eliteId).level;
  DrawTroopPortrait(popup, GetArmyLook(eliteId), tr("loc_hero_level", level));
  popup.Skin("specifics_item/flag", GetOwnNationSkin());
  // The stats are only described here, not drawn, so a caller can still change them, as the
  // upgrade popup does with isUpgrade.
  return {.groupId = eliteId,
          .nation = host::DataPlayer::GetNationType(),
          .level = level,
          .eliteArmyIsUnlock = GetEliteArmyIsUnlock(eliteId).isUnlock};
}

std::string GetEliteSkillText(int64_t eliteId) {
  // The note is a text key. Its text is worked out with the parameters of the present level, so it
  // has to be fetched again after an upgrade.
  return ExecuteEliteSkillDescLuaScript(tr(GetArmyLook(eliteId).note),
                                        GetEliteArmySkillDescParam(eliteId, GetEliteArmyDataById(eliteId).level));
}

void DrawTroopSkill(const View& popup, std::string_view text) {
  ShowScrollText(popup.At("slider"), "popup_army_specifics_word.ani", "specifics_label", text);
}

void ShowModelIcon(const View& icon, int64_t modelId, std::string_view picture) {
  host::DataLibrary::changeModelSkin(icon.Node(), picture, host::DataPlayer::getModelSkin(modelId));
}

}  // namespace game
