/*
 * Pairs the workshop's windows with actions that open them in a chosen state, so that one can be
 * looked at without playing up to it. The make window is opened at its tabs, and the get window
 * with the fixed records below, passed through ExtendEquipData first. An entry without a name is
 * the window's plain example, and a named one shows another state of the same window.
 */
#include "demo/app/examples.h"
#include "screens/equipment/workshop/window_350_equip_make.h"
#include "screens/equipment/workshop/window_351_equip_get.h"
#include "screens/equipment/workshop/window_352_equip_develop.h"
#include "screens/equipment/workshop/window_353_equip_upgrade_speed.h"

namespace demo {
namespace {

using namespace game;

const EquipRecord rifle{.id = 9, .cfgId = 4, .lvl = 1, .hpGear = 9, .atkGear = 11, .addition = {4}};
const EquipRecord plain{.id = 10, .cfgId = 2, .lvl = 1, .hpGear = 6, .atkGear = 4};  // without an addition
const EquipRecord armour{.id = 2, .cfgId = 5, .lvl = 10, .hpGear = 14, .atkGear = 12, .addition = {3, 1}};

// Works on a copy, since armour itself is also shown as the state before forging. Its gears rise
// from 14 and 12 to 22 and 20, and its additions grow from {3, 1} to {3, 1, 5}.
void PresentForged() {
  EquipRecord forged = armour;
  forged.hpGear = 22;
  forged.atkGear = 20;
  forged.addition.push_back(5);
  forged.forge = true;
  OpenWindow(EquipGetParams{.equip = ExtendEquipData(forged), .oldEquipData = ExtendEquipData(armour)});
}

const Examples examples = {
    {WindowId::EquipMake, [] { OpenWindow(EquipMakeParams{}); }},
    {WindowId::EquipMake, "remake", [] { OpenWindow(EquipMakeParams{.pageIdx = WorkshopTab::Remake}); }},
    {WindowId::EquipMake, "decompose", [] { OpenWindow(EquipMakeParams{.pageIdx = WorkshopTab::Decompose}); }},
    {WindowId::EquipMake, "shop", [] { OpenWindow(EquipMakeParams{.pageIdx = WorkshopTab::Shop}); }},
    {WindowId::EquipGet, [] { OpenWindow(EquipGetParams{.equip = ExtendEquipData(rifle)}); }},
    {WindowId::EquipGet, "plain", [] { OpenWindow(EquipGetParams{.equip = ExtendEquipData(plain)}); }},
    {WindowId::EquipGet, "forged", PresentForged},
    {WindowId::EquipDevelop, RequestOpenEquipUpgradeUI},
    {WindowId::EquipDevelop, "forge", [] { OpenWindow(EquipDevelopParams{.pageIdx = EquipDevelopPage::Forge}); }},
    {WindowId::EquipUpgradeSpeed, [] { OpenWindow(EquipUpgradeSpeedParams{.slot = 1}); }},
};

}  // namespace
}  // namespace demo
