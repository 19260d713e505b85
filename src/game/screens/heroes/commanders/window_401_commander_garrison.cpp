/*
 * Shows a band of cards for the garrison places of one group and lets the player station a
 * commander, look at one or go where a locked place is opened. Choosing a tab goes through
 * ShowGroup, which stores the group and asks for a redraw. UpdateUI then reads that group's places
 * from the table and hands them to the list, which draws each through DrawCard. Whether a place is
 * unlocked and who stands there is looked up while its card is drawn, so a redraw is enough to
 * take in new commander data.
 */
#include "screens/heroes/commanders/window_401_commander_garrison.h"
#include <array>
#include "core/among.h"
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "screens/heroes/commanders/commander_view.h"
#include "screens/heroes/commanders/window_400_hero_growth.h"
#include "screens/heroes/commanders/window_403_commander_garrison_select.h"
#include "shared/guide/guide_focus.h"
#include "tables/ct_commander_garrison.h"
#include "ui/bottom_strip.h"
#include "ui/controls/tabs.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

// Ties a group to its tab and to the skins of its cards. The button takes the taps, while the tab
// is the node that plays the animations and carries the skin and the text.
struct GroupLook {
  GarrisonGroup group;
  const char* button;
  const char* tab;
  const char* tabSkin;
  const char* name;
  const char* freeSkin;
  const char* occupiedSkin;
};
// The order matters: DrawCard finds the entry by the type of a place less one, so a place of type
// 2 takes the entry at index 1, defense. A group inserted in between would shift the skins of
// those after it.
constexpr std::array<GroupLook, 3> groupLooks{{
    {GarrisonGroup::Attack, "1", "attackAnim", "attack", "loc_commander_garrison_tab_atk", "unlocking_skill",
     "unlocked_skill"},
    {GarrisonGroup::Defense, "2", "fangyuAnim", "defense", "loc_commander_garrison_tab_def", "unlocking_defense",
     "unlocked_defense"},
    {GarrisonGroup::Production, "3", "zhichiAnim", "develop", "loc_commander_garrison_tab_dev", "unlocking_develop",
     "unlocked_develop"},
}};

// Nations without a skin of their own share one, so 3 gives "other".
const char* GetNationSkin(int64_t nation) {
  switch (nation) {
    case 1: return "usa";
    case 2: return "deu";
    case 5: return "sov";
    case 6: return "chn";
    default: return "other";
  }
}

// A skill id of 0 stands for no friendship skill and hides the whole mark. The skin and text are
// set even then, which does not show.
void DrawFriendshipMark(const View& mark, const CommanderSkill& friendship) {
  mark.Show("", friendship.skillId != 0);
  mark.Skin("", friendship.isActive ? "activation" : "notactive");
  mark.Text("infoLabel", tr(friendship.isActive ? "loc_commander_garrison_friendship_enable"
                                                : "loc_commander_garrison_friendship_disable"));
}

// Expects a commander whose model is in the table, which FindStationed has checked before DrawCard
// passes him on.
void DrawCommander(const Row& card, const CommanderRecord& commander) {
  constexpr std::array<const char*, 4> qualitySkins{"green", "blue", "pink", "yellow"};
  const int64_t id = commander.heroId;
  const ct_new_commander& model = Table<ct_new_commander>().at(id);
  card.Skin("card_bg", GetNationSkin(model.nation));
  card.Picture("commander_anim/commander_portrait", model.portrait, CommanderTexPool);
  card.Skin("stars_lv", fmt::format("stars{}", model.star));
  // Quality runs from 1 to 4, so 4 takes index 3, "yellow". Any other value makes at() throw, so a
  // new quality needs a skin here first.
  card.Skin("label_box", qualitySkins.at(model.quality - 1));
  // The stage follows the name after a plus sign: a commander at stage 3 ends in "+3".
  card.Text("nameLabel", fmt::format("{} {}+{}", tr("loc_commander_level", commander.level),
                                     Local::GetCommanderName(id), commander.stage));
  DrawAbilityValue(card.At("life_laberAnim"), GetCommanderAbility(id, commander.level, 1), "garrison");
  DrawAbilityValue(card.At("skill_laberAnim"), GetCommanderAbility(id, commander.level, 2), "garrison");
  ShowGarrisonSkills(card, "skillAnim", commander, "fetters");
  DrawFriendshipMark(card.At("fettersAnim"), GetFriendshipSkill(id));
  card.Text("buttonAnim/buttonLabel", tr("loc_commander_garrison_button_change_garrison"));
  card.Text("button_fetters/buttonLabel", tr("loc_commander_garrison_button_friendship_info"));
}

/// Null also for one whom the player does not own or the tables lack: his place looks free, and can be given to
/// another.
const CommanderRecord* FindStationed(int64_t placeId) {
  // The table is asked before the commander's record, so that whoever is returned has the row that
  // DrawCommander reads.
  const int64_t commanderId = GetStationedCommander(placeId);
  return Table<ct_new_commander>().row(commanderId) ? GetCommander(commanderId) : nullptr;
}

/// Points at where the player can meet the condition of a place.
void ShowWayTo(PlaceCondition condition) {
  // Medals have no spot to point at. UnlockGoToFunction stops at a place that still lacks them, so
  // that case comes here just when the place has been unlocked since its card was drawn.
  switch (condition) {
    case PlaceCondition::PlayerLevel:
    case PlaceCondition::Chapter: return PushEvent(EVENT_TYPE::e_event_type_garrison_guide_task);
    case PlaceCondition::Headquarters: return FocusOneBuilding(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base);
    case PlaceCondition::MapLevel: return PushEvent(EVENT_TYPE::e_event_type_task_focus_world_map_button);
    case PlaceCondition::Medals: return;
  }
}

/// A band along the bottom of the screen, with a card for each place of one group.
class WindowCommanderGarrison final : public BottomStrip<Window<CommanderGarrisonParams>> {
 public:
  WindowCommanderGarrison() : BottomStrip("ui_garrison_commander.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    // Has to run before the list is made on the slider. That is why cards_ is an optional filled
    // here and not built beside its declaration, which would happen before this body starts.
    FitToScreen();
    cards_.emplace(*this, "slider",
                   ListLayout{.row = "ui_garrison_item_commander.ani", .rowHeight = 160, .isSideways = true},
                   &WindowCommanderGarrison::DrawCard);
    ClosesOn("fanhui");
    for (const GroupLook& look : groupLooks) AddTab(look);
    RedrawOn({EVENT_TYPE::e_event_type_commander_garrison_success, EVENT_TYPE::e_event_type_commander_data_update});
  }

 private:
  void FitToScreen() {
    constexpr double bandHeight = 294, cardsHeight = 256;
    StandAtBottom(bandHeight);
    // The board reaches across the whole screen, but the cards keep to the safe area, where no
    // notch covers them.
    Width("blueBoard", GetScreenSize().width);
    Width("slider", GetSafeAreaSize().width);
    Height("slider", cardsHeight);
  }

  // The handlers keep a reference to the look. This holds because the entries of groupLooks live
  // as long as the program; a look built on the stack would be gone by the first tap.
  void AddTab(const GroupLook& look) {
    Skin(look.tab, look.tabSkin);
    At(look.tab).Text("wenzi", tr(look.name));
    OnButton(look.button, Gesture::Press, [this, &look] {
      if (look.group != group_) Play(look.tab, "push");
    });
    OnButton(look.button, [this, &look] {
      if (look.group == group_) return;
      ShowGroup(look.group);
      // Started after ShowGroup, which has just played "chuxian1" on the same tab, so that the
      // release is the last animation asked of it.
      Play(look.tab, "release");
    });
  }

  void OnOpen() override {
    // The group may come from a jump target as a bare number cast to the enum. One that has no
    // tab, such as 7, opens the attack group instead.
    const bool isKnown = IsAmong(params.garrisonType, groupLooks, &GroupLook::group);
    Play("", "kaishi");
    ShowGroup(isKnown ? params.garrisonType : GarrisonGroup::Attack);
  }

  // The group is stored before the redraw is asked for, because UpdateUI picks the places by it.
  // Scrolling back to the top keeps the position in the former group from carrying over.
  void ShowGroup(GarrisonGroup group) {
    group_ = group;
    for (const GroupLook& look : groupLooks) Play(look.tab, look.group == group ? "chuxian1" : "chuxian");
    cards_->ScrollToTop();
    Redraw();
  }

  void UpdateUI() override {
    // The badges of all three tabs are refreshed, not just that of the group on show, since the
    // others may have something waiting too.
    for (const GroupLook& look : groupLooks) DrawBadge(At(look.tab), GetGarrisonTypeRedPointNum(look.group));
    std::vector<ct_commander_garrison> places;
    for (const auto* place : Table<ct_commander_garrison>().rows(&ct_commander_garrison::type, group_))
      places.push_back(*place);
    cards_->Show(std::move(places));
  }

  // A locked place returns early, so nobody is looked up for it and its card gets other buttons
  // than an open one.
  void DrawCard(const ct_commander_garrison& place, const Row& card) {
    const Unlock unlock = GetGarrisonPlaceUnlock(place);
    if (!unlock.isUnlock) return DrawLockedCard(place, unlock.condition, card);

    const GroupLook& look = groupLooks.at(place.type - 1);
    const CommanderRecord* commander = FindStationed(place.id);
    card.Skin("", commander ? look.occupiedSkin : look.freeSkin);
    if (commander) {
      DrawCommander(card, *commander);
    } else {
      card.Skin("card_bg", "not_garrison");
      card.Text("descLabel", tr("loc_commander_garrison_available"));
    }
    // The handler takes a copy of the id and not the pointer, since the record may have moved or
    // gone by the time of the tap. For a free place the id is 0.
    card.OnButton("zhihuiguan", [id = commander ? commander->heroId : 0] { OpenWindow(HeroGrowthParams{id}); });
    // Both buttons lead to the same choice, whether the place is free or is to change its
    // commander.
    for (const char* button : {"confirm", "zhushou"})
      card.OnButton(button, [id = place.id] { OpenWindow(CommanderGarrisonSelectParams{id}); });
  }

  void DrawLockedCard(const ct_commander_garrison& place, const std::string& condition, const Row& card) {
    card.Skin("", "not_unlocked");
    card.Skin("card_bg", "not_unlocked");
    card.Text("descLabel", condition);
    card.Text("button_unlock/buttonLabel", tr("loc_commander_garrison_button_unlock_garrison"));
    // The handler holds its own copy of the place, so it does not depend on the list's items,
    // which the next redraw replaces.
    card.OnButton("jiesuo", [this, place] { UnlockGoToFunction(place); });
  }

  void UnlockGoToFunction(const ct_commander_garrison& place) {
    const auto condition = static_cast<PlaceCondition>(place.unlock);
    // Asked again at the tap, as the answer may have changed since the card was drawn. Missing
    // medals give a warning and leave the window open, while the other conditions close it and
    // lead the player to where they are met.
    const Unlock unlock = GetGarrisonPlaceUnlock(place);
    if (condition == PlaceCondition::Medals && !unlock.isUnlock) return WarnText(unlock.condition);
    CloseAfter([condition] { ShowWayTo(condition); });
    PushEvent(EVENT_TYPE::e_event_type_garrison_unlock_jump);
  }

  GarrisonGroup group_ = GarrisonGroup::Attack;
  std::optional<List<ct_commander_garrison>> cards_;  // made once its node has the width of the screen
};

// Exists for its initialiser, which registers the jump target when the program starts; nothing
// reads the value. The number is cast without a check because OnOpen deals with unknown groups.
[[maybe_unused]] const bool isJumpTarget =
    RegisterJumpTarget(WindowId::CommanderGarrison, "garrisonType",
                       [](int64_t type) { OpenWindow(CommanderGarrisonParams{static_cast<GarrisonGroup>(type)}); });

}  // namespace
REGISTER_WINDOW(CommanderGarrison, WindowCommanderGarrison);

}  // namespace game
