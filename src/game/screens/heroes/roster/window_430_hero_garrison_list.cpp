/*
 * Lets the player assign a hero to each ready camp, for attack or for defence. The shown camp, the
 * selected tab and `params` together decide which formation is read and written. `ShowCampAt` is
 * the way to change camp or tab: it fixes the camp, lists its candidates and redraws, while a
 * plain `Redraw` keeps the list and its order. A tap goes through `PlaceHero`, and `OnCampSaved`
 * draws the result when the garrison update arrives.
 */
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include <set>
#include "core/among.h"
#include "host/data_army.h"
#include "host/enums.h"
#include "host/event_classes.h"
#include "records/alliance/data_corps_card.h"
#include "records/events/data_activity_festival.h"
#include "records/heroes/data_hero_formation.h"
#include "records/player/data_hero_camp.h"
#include "screens/heroes/hero_card.h"
#include "shared/heroes/hero_grid.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_text.h"
#include "shared/heroes/hero_tips.h"
#include "ui/buttons.h"
#include "ui/controls/countdown.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

// Also the places of the tabs, counted from 1. When only the defence is shown, its single tab
// takes the first place, so `attackTab` is then selected although the formation is the defending
// one.
constexpr int64_t attackTab = 1, defenceTab = 2;

/// Those that are neither being built nor upgraded.
std::vector<CampData> GetReadyCamps() {
  std::vector<CampData> camps = GetCamps();
  std::erase_if(camps, [](const CampData& camp) { return camp.state != host::BUILDING_STATE::kBuildingState_Normal; });
  return camps;
}

// Fills the skill places of the placed hero. The skin has two places only if the model has both
// skills; a place whose skill id is 0 gets an empty name and does not answer a tap.
void DrawSkills(const Row& panel, const Hero& hero) {
  const HeroState state = ToHeroState(hero);
  panel.Skin("", state.heroConfig->skill1_id != 0 && state.heroConfig->skill2_id != 0 ? "skill2" : "skill1");
  for (int64_t skillIdx = 1; skillIdx <= heroSkillCount; ++skillIdx) {
    const HeroSkillState skill = GetHeroSkillState(state, skillIdx);
    const Row place = panel.Cell("skill", skillIdx);
    const std::string name = Local::GetCommanderSkillName(skill.skillId);
    place.Text("name_label", skill.skillId != 0 ? tr("loc_hero_skill_lvl_name", skill.skillLevel, name) : "");
    UpdateSkillIcon(place.At("skill_anim"), {skill.skillId, skill.skillLevel, skill.isUnlock});
    // Keeps the hero's id rather than the reference, and looks the hero up again at the tap, since
    // the record may have changed or gone by then.
    place.OnButton("skill", [icon = View(place.At("skill_anim")), heroId = hero.heroId, skillIdx, skill] {
      const Hero* owned = GetHeroDataByHeroId(heroId);
      if (owned && skill.skillId != 0) ShowHeroSkillTips(icon, ToHeroState(*owned), skillIdx);
    });
  }
}

// The order of the pairs is the order on screen, from "attribute" 1 to 5. Health and damage come
// from the hero's state; cooldown, range and speed come from the model's row and are alike for all
// heroes of that model.
void DrawStats(const View& panel, const HeroState& hero) {
  const ct_hero& model = *hero.heroConfig;
  const std::pair<const char*, std::string> stats[] = {
      {heroHp.key, TextOf(GetHeroTotalHpValue(hero))},
      {heroDps.key, TextOf(GetHeroTotalSecondAtk(hero))},
      {"loc_hero_atk_cd", TextOf(model.true_cd)},
      {"loc_hero_range", host::DataArmy::GetGunRangeStr(model.range_max)},
      {"loc_hero_speed", host::DataArmy::GetSpeedStr(model.speed)},
  };
  int64_t number = 0;
  for (const auto& [key, value] : stats) {
    const View line = panel.At("attribute", ++number);
    line.Text("name_label", tr(key));
    line.Text("number_label", value);
  }
}

/// One camp at a time, with the heroes that may stand in it and the one who does.
class WindowHeroGarrisonList final : public Window<HeroGarrisonListParams> {
 public:
  WindowHeroGarrisonList() : Window("popup_430.ani") {
    SetNeedMask(true);
    Text("choose_label", tr("loc_hero_base_choose_one"));
    Text("none_label", tr("loc_hero_none"));
    Text("recruit_btn/btn_label", tr("loc_quick_recruit_button"));
    OnButtonShownBy(*this, "close_btn", "guanbi", [this] { Close(); });
    OnButton("shangyige", [this] { TurnCamp(-1); });
    OnButton("xiayige", [this] { TurnCamp(+1); });
    OnButton("zhaomu", [this] {
      GoBack();
      OpenWindow(WindowId::HeroesRecruit);
    });
    // `OnOpen` turns off closing by a touch outside; it is allowed again once the opening
    // animation "Push" has ended.
    OnAnimationEnd("Push", [this] {
      SetCloseableMask(true);
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_hero_garrison_ui);
    });
    OnEvent(EVENT_TYPE::e_event_type_player_garrison_update, [this] { OnCampSaved(); });
    // Fresh garrison data can change who may stand here, so the candidates are listed again for
    // the same camp. The events below only redraw.
    OnEvent(host::EVENT_TYPE::e_event_ctype_garrison_herodata_to_player, [this] { ShowCampAt(Camp().baseIndex); });
    RedrawOn({EVENT_TYPE::e_event_type_hero_wound_refresh, EVENT_TYPE::e_event_type_corps_battle_formation_refresh,
              EVENT_TYPE::e_event_type_ore_formation_refresh, EVENT_TYPE::e_event_type_corps_card_update_hero});
    OnEvent<host::event_trigger_action_focus_garrison_hero>(
        [this](const auto& focus) { PointAtCard(focus.m_heroIdx); });
    OnEvent(host::EVENT_TYPE::e_event_trigger_action_focus_garrison_close_button, [this] { PointAt(At("close_btn")); });
  }

 private:
  void OnOpen() override {
    SetCloseableMask(false);
    heroes_.SetCanScroll(true);
    // The end of a held animation is never reported, so the card war's choice stays closed to touches outside.
    if (params.isBossBattle || params.emBattleType != EmBattleType::CorpsCard)
      Play("", params.isBossBattle ? "boss_challenge" : "Push");
    else
      Hold("", "Push");
    // Selected before the camp is shown, because the candidates depend on the tab.
    tabs_.Select(params.selectTabIndex == FormationSide::Attack || params.onlyShowDefend ? attackTab : defenceTab);
    const std::vector<CampData> camps = GetReadyCamps();
    const auto wanted = std::ranges::find(camps, params.buildId, &CampData::buildId);
    // A `buildId` that matches no ready camp leads to base 1, and from there to the first ready
    // camp if base 1 is not ready either.
    ShowCampAt(wanted != camps.end() ? wanted->baseIndex : 1);
  }

  void OnSecond() override { DropHealedWounds(); }

  /// All 0 when none is ready.
  CampData Camp() const { return camp_.value_or(CampData{}); }

  HeroFormation Formation() const {
    // `onlyShowDefend` outweighs the tab, whose selected number is then that of the attack.
    const bool attacks = tabs_.Selected() == attackTab && !params.onlyShowDefend;
    return {params.emBattleType, attacks ? FormationSide::Attack : FormationSide::Defend};
  }

  /// 0 for none, and for one who is not in the list.
  int64_t PlacedHeroId() const {
    const int64_t heroId = Formation().Heroes().get(Camp().buildId);
    return IsAmong(heroId, heroIds_) ? heroId : 0;
  }

  /// The first in its place when that camp is not ready.
  void ShowCampAt(int64_t baseIndex) {
    const std::vector<CampData> camps = GetReadyCamps();
    const auto wanted = std::ranges::find(camps, baseIndex, &CampData::baseIndex);
    // The camp must be set before the candidates are listed, as `ListCandidates` reads it through
    // `Camp()`. With no ready camp both stay empty, and the window draws its "empty" skin.
    camp_ = camps.empty() ? std::nullopt : std::optional(wanted != camps.end() ? *wanted : camps.front());
    heroIds_ = camp_ ? ListCandidates() : std::vector<int64_t>();
    heroes_.ScrollToTop();
    DropHealedWounds();
    Redraw();
  }

  void TurnCamp(int64_t step) {
    const std::vector<CampData> camps = GetReadyCamps();
    if (camps.empty()) return;
    // Adding the size keeps the remainder from going negative: with four camps, one step back from
    // place 0 gives (0 - 1 + 4) % 4 = 3. If the shown camp is no longer ready, its place is 4, so
    // a step forward leads to place 1 and a step back to place 3.
    const int64_t place = std::ranges::find(camps, Camp().baseIndex, &CampData::baseIndex) - camps.begin();
    ShowCampAt(camps[(place + step + std::ssize(camps)) % std::ssize(camps)].baseIndex);
  }

  // Leaves out every hero whose model already stands in another camp of this formation, not just
  // the very hero standing there, so one model cannot hold two camps. This camp's own building is
  // skipped, which keeps its present hero from ruling itself out.
  std::vector<int64_t> ListCandidates() const {
    const HeroFormationMap formation = Formation().Heroes();
    std::set<int64_t> modelsElsewhere;
    for (const auto& [buildingId, heroId] : formation) {
      const Hero* hero = GetHeroDataByHeroId(heroId);
      if (hero && buildingId != Camp().buildId) modelsElsewhere.insert(hero->modelId);
    }
    return ListHeroes(
        [&](const Hero& hero, const ct_hero&) { return !modelsElsewhere.contains(hero.modelId) && !IsUsedUp(hero); },
        [placedId = formation.get(Camp().buildId)](const Hero& hero, const ct_hero& model) {
          // False sorts before true, so the placed hero comes first. Then more stars, higher level
          // and higher quality go ahead, and equal ones follow by ascending model id.
          return HeroSortKey{hero.heroId != placedId, -hero.star, -hero.level, -model.quality, hero.modelId};
        });
  }

  /// Against a boss and in the card war, a model that has fought cannot fight again.
  bool IsUsedUp(const Hero& hero) const {
    if (params.emBattleType == EmBattleType::EventBoss && params.isBossBattle) {
      return HasFoughtEventBoss(params.actId, hero.modelId);
    }
    // Only the attack tab is limited in the card war; a model that has fought there can still be
    // listed for defence.
    return params.emBattleType == EmBattleType::CorpsCard && tabs_.Selected() == attackTab &&
           HasFoughtInCardWar(hero.modelId);
  }

  const char* TipsKey() const {
    if (params.isBossBattle) return "loc_activity_boss_hero_tips";
    return params.emBattleType == EmBattleType::CorpsCard ? "loc_corps_table_hero_tips" : "loc_hero_base_tips";
  }

  void UpdateUI() override {
    TitleText(camp_ ? tr("loc_hero_base_title", camp_->baseIndex) : tr("loc_herobase"));
    Text("tips_label", tr(TipsKey()));
    const std::string attack = tr("loc_player_hero_in_atk"), defence = tr("loc_player_hero_in_def");
    tabs_.Draw(params.onlyShowDefend ? std::vector{defence} : std::vector{attack, defence});

    // Must be set before the list is shown, because `DrawCard` compares each hero with it to
    // choose the selected skin.
    placedId_ = PlacedHeroId();
    const Hero* placed = GetHeroDataByHeroId(placedId_);
    // Three cases: no candidates, candidates but nobody placed, and a placed hero. Only the last
    // one goes on to draw skills and attributes.
    Skin("", heroIds_.empty() ? "empty" : placed ? "ordinary" : "unselected");
    Show("none_label", heroIds_.empty());
    heroes_.Show(heroIds_);
    if (!placed) return DrawNobody(At("hero_card"));
    DrawCard(*placed, At("hero_card"));
    DrawSkills(Row(At("detail/skills"), *this), *placed);
    DrawStats(At("detail"), ToHeroState(*placed));
  }

  static void DrawNobody(const View& card) {
    card.Skin("", "unlocked");
    card.Skin("card_bottom", "grey");
    card.Skin("quality_frame_anim", "grey");
    card.Show("lock", false);
    card.Text("healing_label2", "");
  }

  // Serves both the large card and those in the list. Wounds count only on the attack tab, where a
  // wounded hero gets the "healing" skin and a countdown; with "_select" added for the placed
  // hero, the four names run from "card" to "healing_select".
  void DrawCard(const Hero& hero, const View& card) {
    const WoundedHeroRecord* wound = tabs_.Selected() == attackTab ? GetWoundHeroData(hero.heroId) : nullptr;
    const std::string skin = fmt::format("{}{}", wound ? "healing" : "card", hero.heroId == placedId_ ? "_select" : "");
    ShowPlainHeroCard(card, ToHeroIcon(hero, skin), hero.isLock);
    // Empties the label, which may still hold the time of a hero drawn on this card earlier.
    if (!wound) return card.Text("healing_label2", "");
    ShowTimeLeft(*this, card.At("healing_label2"), {.end = milliseconds(wound->startAt + wound->duration)});
  }

  void DrawHero(int64_t heroId, const Row& card) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (!hero) return card.Show("", false);
    DrawCard(*hero, card);
    card.OnButton("card", [this, heroId] { PlaceHero(heroId); });
  }

  void PlaceHero(int64_t heroId) {
    // Asks the formation itself instead of `placedId_`, which only tells what was drawn last. A
    // hero who already stands in the camp is not sent again.
    const bool isPlaced = heroId == PlacedHeroId();
    const bool isGuided = ReleaseGuideFocus(/*locksScreen=*/!isPlaced);
    // The tutorial repeats a step whose end it has not kept, and then waits for what is done already.
    if (isPlaced && isGuided) PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_garrison_success);
    if (isPlaced) return;
    Redraw();
    PlaceCampHero(Formation(), Camp().buildId, heroId);
  }

  /// Opened from the camp's own menu, the window stands before the city, which is to show the new defender.
  void OnCampSaved() {
    Redraw();
    if (!params.onlyShowDefend || !camp_) return;
    std::optional<CampHeroDisplay> defender =
        GetGarrisonHeroData(GetCampHeroes(FormationSide::Defend).get(camp_->buildId));
    if (!defender) return;
    // The display data takes its base number from the shown camp, so that the event names the same
    // camp in both of its fields.
    defender->heroBaseIndex = camp_->baseIndex;
    PushEvent(host::event_change_hero{.buildId = camp_->buildId, .m_heroData = *defender});
  }

  void Close() {
    ReleaseGuideFocus(/*locksScreen=*/true);
    GoBack();
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_garrison_close);
  }

  /// From 1.
  void PointAtCard(int64_t place) {
    // A place outside the list is ignored. The list is addressed by item from 0, the cell within
    // its row from 1: if a row held four cards, place 6 would be item 5 and cell 5 % 4 + 1 = 2.
    if (place < 1 || place > std::ssize(heroes_.Items())) return;
    PointAt(heroes_.HoldAt(place - 1).At(heroCardRows.cell, (place - 1) % heroCardRows.cells + 1));
  }

  void PointAt(const View& node) {
    // A touch outside must not close the window while the tutorial points at something in it.
    SetCloseableMask(false);
    TakeGuideFocus(node);
  }

  void ChooseTab(int64_t tab) {
    tabs_.Select(tab);
    // Attack and defence have separate formations, so the candidates are listed anew even though
    // the camp stays the same.
    ShowCampAt(Camp().baseIndex);
  }

  // A copy made when the camp was shown, empty if none was ready. Later changes to the camp are
  // not seen until `ShowCampAt` runs again.
  std::optional<CampData> camp_;
  std::vector<int64_t> heroIds_;  // as they were when the camp was shown: a tap does not move the cards
  int64_t placedId_ = 0;          // as it was drawn last
  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "name_label", .places = 2}, [this](int64_t tab) {
               ChooseTab(tab);
             }};
  List<int64_t> heroes_{*this, "slider", heroCardRows, &WindowHeroGarrisonList::DrawHero};
};

}  // namespace
REGISTER_WINDOW(HeroGarrisonList, WindowHeroGarrisonList);

}  // namespace game
