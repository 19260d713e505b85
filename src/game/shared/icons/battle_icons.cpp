/*
 * Draws the resources, troop pictures and power text that battle screens share. The skin for a
 * resource is chosen here for munition and medals and otherwise left to GetResourcesSkinName,
 * whose "" passes through for a resource it does not know.
 */
#include "shared/icons/battle_icons.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "host/data_army.h"
#include "host/data_library.h"
#include "host/globle_func.h"
#include "shared/icons/cost_text.h"
#include "ui/texture_pool.h"

namespace game {

using host::GlobleFunc::FormatThousand;

std::string_view GetBattleResourceSkin(int64_t resource) {
  if (resource == ResourceType::Munition) return "munition";
  return resource == ResourceType::Medal ? "cup" : GetResourcesSkinName(resource);
}

void DrawBattleResource(const View& entry, std::string_view label, const Amount& resource) {
  entry.Show("", true);
  entry.Skin("", GetBattleResourceSkin(resource.id));
  entry.Text(label, FormatThousand(resource.count));
}

void DrawTroopBattleIcon(const View& icon, int64_t modelId, int64_t nation) {
  const auto troop = host::DataArmy::GetArmyCountryData(modelId, nation);
  // The icon is shown or hidden on every call, so a node that is used again for a troop without
  // data does not keep the last picture.
  icon.Show("", troop.has_value());
  if (!troop) return;
  const std::string picture = troop->strValue("battle_icon");
  // The picture is loaded into the pool first, as the next line gives the node a skin of that same
  // name.
  CommanderTexPool.LoadTextureFromFrame(picture);
  host::DataLibrary::changeModelSkin(icon.Node(), picture);
}

std::string GetPowerText(int64_t power) { return tr("loc_player_ce", FormatThousand(power)); }

}  // namespace game
