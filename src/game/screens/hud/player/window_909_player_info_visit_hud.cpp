/*
 * Lies over a base during a visit and leads back out of it. The skin name in gVisitData decides
 * what is drawn, and the owner's record, where there is one, fills the panel and the defenders'
 * cards. Both exits end the visit first and then change the scene. The way to the city sends a
 * VisitBackOpenWindow along, from which the main HUD opens the window where the visit began.
 */
#include "core/config_model_group.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "host/scene_game.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/arena/data_hero_arena.h"
#include "records/city/data_building.h"
#include "records/player/data_visit.h"
#include "shared/heroes/hero_icon.h"
#include "shared/players/player_icons.h"
#include "shared/players/player_look.h"
#include "ui/buttons.h"
#include "ui/lists/list.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

// Values of gVisitData.skinName, which is also the name of the window's skin. Both show defenders,
// but only the first shows an owner.
constexpr std::string_view playersPoint = "pvp_scuffle", computersPoint = "pve_scuffle";

void DrawOwner(const View& panel, const Protocol1121Reply& owner) {
  constexpr int64_t powerWhenUnknown = 10'000;
  panel.Skin("", "battle");
  UpdatePlayerHeadAndFrame(panel.At("head_anim"), {.headId = owner.headIcon->cfgId, .frameId = owner.headFrame->cfgId});
  panel.Text("name_label", tr("loc_hero_level", owner.level) + " " + TextOf(owner.name));
  panel.Skin("nation_anim", GetNationName(owner.nation));
  const View allianceName = panel.At("corps_anim/name_label");
  UpdateAllianceIconAndName(panel.At("corps_anim"), &*owner.alliance, &allianceName);
  // A reply without a power is shown as 10000, not left blank.
  panel.Text("power_label", tr("loc_player_ce", owner.militaryPower.value_or(powerWhenUnknown)));
  DrawRankBadge(panel.At("rank_anim"), owner.badge);
}

void DrawDefenders(const View& cards, const std::vector<CampHero>& defenders) {
  constexpr int64_t cardCount = 5;
  // Cards count from 1 and the list from 0, so card 3 shows defenders[2]. With three defenders
  // cards 4 and 5 are hidden; a sixth defender would not be shown.
  for (int64_t number = 1; number <= cardCount; ++number) {
    const View card = cards.At("hero_anim", number);
    card.Show("", number <= std::ssize(defenders));
    if (number > std::ssize(defenders)) continue;
    const CampHero& hero = defenders[number - 1];
    ShowHeroHeadIcon(card, {.heroModelId = hero.modelId,
                            .level = hero.level,
                            .star = hero.star,
                            .isAwake = hero.awaken,
                            .skinName = "card"});
  }
}

void ShowRuins() {
  constexpr int64_t othersObjects = 2;
  const auto game = GetSceneGame();
  // This runs a moment after the window has opened, and there may be no game scene by then.
  if (!game) return;
  for (const auto& object : game->GetObjectList(othersObjects).m_objlist) {
    // Bare objects are not looked up as buildings, and an object without a building is left as it
    // is.
    const auto building = object->IsBareObject() ? std::nullopt : getZULBuildingByObj(*object);
    if (building && IsScoutedBuildingDestroyed(building->id)) object->DoMakeDead();
  }
}

void ReturnToWhereItBegan() {
  // The window to return to is taken from what EndVisit hands back.
  const std::optional<WindowId> window = EndVisit().backWindow;
  // This one has a scene of its own, so the city is not loaded and no return event is sent.
  if (window == WindowId::CorpsCardMap) return OpenCorpsCardScene();
  // No return here: the arena's data is requested, and the city scene follows as for other
  // windows. An empty window also leads to the city, where nothing is then opened.
  if (window == WindowId::HeroArena) RequestHeroArenaData();
  ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY, VisitBackOpenWindow{window});
}

void ReturnToScuffle() {
  // The result is not needed, since this exit leads to a fixed scene and not to a window.
  EndVisit();
  ReplaceScene(host::SCENE_TYPE::SCENE_CORPS_BATTLE4);
}

/// Lies over a base that the player only looks at: another player's city, or a point of the scuffle.
class WindowPlayerInfoVisitHud final : public WindowBase {
 public:
  WindowPlayerInfoVisitHud() : WindowBase("ui_hud_909.ani") {
    LetTouchesThrough();
    PlaceAtEdges(*this, {"left_top", "right_bottom"});
    Text("right_bottom/defenders/title_label", "驻守指挥官");
    Text("right_bottom/scuffle_btn/btn_label", tr("loc_commander_battle_end"));
    OnButtonShownBy(*this, "right_bottom/city_btn", "zhucheng", ReturnToWhereItBegan);
    OnButtonShownBy(*this, "right_bottom/scuffle_btn", "queren", ReturnToScuffle);
  }

  void GoBack() override {
    Play("", "out");
    WindowBase::GoBack();
  }

 private:
  void OnOpen() override {
    Play("", "enter");
    if (gVisitData.skinName == computersPoint) RunLater(10ms, ShowRuins);  // when the scene has its buildings
  }

  void UpdateUI() override {
    const std::string& skin = gVisitData.skinName;
    const auto& base = gVisitData.owner;
    // A visit without a skin name of its own uses the look "fangwen".
    Skin("", skin.empty() ? "fangwen" : skin);
    // The owner may be missing, and then the panel is left undrawn. On a computer's point it is
    // left out even if there is a record.
    if (base && skin != computersPoint) DrawOwner(At("left_top"), *base);
    // Without an owner the list is empty, which hides all five cards. In other skins the cards are
    // not touched.
    if (skin == playersPoint || skin == computersPoint)
      DrawDefenders(At("right_bottom/defenders"), base ? base->defense : std::vector<CampHero>());
  }
};

}  // namespace
REGISTER_WINDOW(PlayerInfoVisitHud, WindowPlayerInfoVisitHud);

}  // namespace game
