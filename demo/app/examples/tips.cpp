// The tips that windows show beside their icons. Here they stand beside the middle of the screen.
#include "shared/tips/tips.h"
#include "demo/app/examples.h"
#include "host/anim_node.h"
#include "records/equipment/data_equip.h"
#include "records/player/data_resource.h"
#include "screens/worldmap/slg_openers.h"
#include "shared/equipment/equip_tips.h"
#include "shared/heroes/hero_tips.h"

namespace demo {
namespace {

using namespace game;

// Three items shown through the same item tip; the gift is passed without a count.
constexpr int64_t speedUp = 120120001, allianceGift = 190240001, chest = 191140001;
constexpr int64_t captainReyes = 401, mobilityTipsId = 11007, bob = 1002;

// Takes a plain function pointer, so the lambdas in the list must not capture anything. A function
// of the same signature can be passed directly, as ShowSLGDefTips is.
Example Showing(std::string name, void (*show)(const View& icon)) {
  return {WindowId::FloatingLayer, std::move(name), [show] {
            // Every run loads a new icon from the animation file, so the examples share no node.
            const auto node = host::NEAnimNode::createNodeFromFile("ui_package_prop.ani");
            const View icon(*node);
            // The icon is placed before the tip is shown, because the tip is to stand beside it
            // and needs its final position.
            icon.Place("", GetScreenCenter());
            show(icon);
          }};
}

// Returns a reference into gHeroData, so use it at once and do not keep it across a change of the
// heroes.
const Hero& FirstOwnedHero() {
  // Taking the first element of an empty container is undefined, so a missing hero is turned into
  // an exception with a clear text.
  if (gHeroData.heroes.empty()) throw std::runtime_error("the player has no hero");
  return *gHeroData.heroes.begin();
}
HeroState FirstHero() { return ToHeroState(FirstOwnedHero()); }

// Guarantees at least one piece, which makes front() and back() valid for the callers. With
// exactly one piece both give the same one, and the comparison then shows it against itself.
const std::vector<Equip>& Pieces() {
  if (gEquipData.equips.empty()) throw std::runtime_error("the player has no equipment");
  return gEquipData.equips;
}

/// Alice's first hero wears her first piece in his first slot.
EquipTips AtFirstSlot(EquipOperator operation) {
  // Needs a hero as well as the piece: FirstOwnedHero throws if there is none. The operation is
  // the only thing that varies, Off for the single tip and On for the comparison.
  return {.operatorType = operation, .heroId = FirstOwnedHero().heroId, .heroSlot = 1, .upgradeSlot = 1};
}

// Shared by both vote examples, which differ only in their skin, "down" or "up".
void Vote(bool isAgreed) { Says(isAgreed ? "agreed" : "disagreed").Show(); }

// The heroes and pieces are looked up inside the lambdas, when an example runs. Building the list
// thus reads no player data and cannot throw because a hero or a piece is missing.
const Examples examples = {
    Showing("item", [](const View& icon) { ShowItemTips(icon, speedUp, 3); }),
    Showing("gift", [](const View& icon) { ShowItemTips(icon, allianceGift); }),
    Showing("box", [](const View& icon) { ShowItemTips(icon, chest, 1); }),
    Showing("resource", [](const View& icon) { ShowResourceTips(icon, {ResourceIcon::Oil, 8000}); }),
    Showing("experience", [](const View& icon) { ShowExpTips(icon, 250); }),
    Showing("text",
            [](const View& icon) {
              // The narrow width of 100 makes this text wrap over several lines.
              ShowDescTips(icon, {.desc = "A text that takes as many lines as it needs.", .bgWidth = 100});
            }),
    Showing("arrow", [](const View& icon) { showGameTips(icon, mobilityTipsId, RecoverTimeType::corps_battle_march); }),
    Showing("hero", [](const View& icon) { ShowHeroTips(icon, captainReyes); }),
    Showing("attributes", [](const View& icon) { ShowHeroAttrDetailTips(icon, FirstHero()); }),
    Showing("skill", [](const View& icon) { ShowHeroSkillTips(icon, FirstHero(), 1); }),
    Showing("player", [](const View& icon) { ShowPlayerBubble(icon, {.player = {.playerId = bob, .name = "Bob"}}); }),
    Showing(
        "member",
        [](const View& icon) { ShowPlayerBubble(icon, {.player = {.playerId = bob, .name = "Bob", .alliId = 501}}); }),
    Showing("message", [](const View& icon) { ShowBattleLeaveMessageTips(icon, {"Thanks for the oil!", 1, 1}); }),
    Showing("vote", [](const View& icon) { ShowTransferServerAgree(icon, {.skin = "down", .callback = Vote}); }),
    Showing("vote_above", [](const View& icon) { ShowTransferServerAgree(icon, {.skin = "up", .callback = Vote}); }),
    Showing("defence", [](const View& icon) { ShowBenefitsTips(icon); }),
    Showing("morale", ShowSLGDefTips),
    Showing("equipment",
            [](const View& icon) { ShowEquipTips(icon, Pieces().front(), AtFirstSlot(EquipOperator::Off)); }),
    Showing("comparison",
            [](const View& icon) {
              // The last piece is passed before the first one, and the operation is On, as for a
              // piece about to be put on.
              ShowEquipCompareTips(icon, Pieces().back(), Pieces().front(), AtFirstSlot(EquipOperator::On));
            }),
    Showing("additions", [](const View& icon) { ShowEquipTotalAdditionAttrTips(icon, /*additionBagId=*/1); }),
    Showing("forge", [](const View& icon) { ShowEquipForgeAttrTips(icon, Pieces().back()); }),
    Showing("resonance", [](const View& icon) { ShowEquipResonanceTips(icon, FirstOwnedHero().heroId); }),
    Showing("worn", [](const View& icon) { ShowHeroEquipTotalAttrTips(icon, FirstOwnedHero().heroId); }),
    Showing("share", [](const View& icon) { ShowEquipShareTips(icon, Pieces().front().id); }),
};

}  // namespace
}  // namespace demo
