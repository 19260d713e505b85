/*
 * Fills a row of icons with the pieces from a battle report, looking each up by slot and guarding
 * each drawing on its own.
 */
#include "shared/equipment/worn_pieces.h"
#include "core/guard.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero.h"
#include "shared/equipment/equip_icon.h"

namespace game {
namespace {

void DrawPiece(const View& slot, const EquipRecord& piece) {
  // Worked out before the skin changes, so if this throws, the slot still looks empty.
  const int64_t quality = ExtendEquipData(piece).quality;
  slot.Skin("", "ordinary");
  ShowSmallEquipIcon(slot,
                     {.equipModelId = piece.cfgId, .quality = quality, .level = piece.lvl, .isForge = piece.forge});
}

}  // namespace

const EquipRecord* FindWornPiece(const BattleHero& hero, int64_t slot) {
  // The report may list fewer pieces than there are slots, and an id of 0 also marks an empty one.
  if (slot < 1 || slot > std::ssize(hero.equips)) return nullptr;
  return hero.equips[slot - 1].id > 0 ? &hero.equips[slot - 1] : nullptr;
}

void ShowWornPieces(const View& view, const BattleHero& hero) {
  for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) {
    const View icon = view.At("icon_anim", slot);
    icon.Skin("", "empty");
    // A piece that the tables lack costs its own slot and no more.
    if (const EquipRecord* piece = FindWornPiece(hero, slot))
      RunGuarded("a worn piece", [&] { DrawPiece(icon, *piece); });
  }
}

}  // namespace game
