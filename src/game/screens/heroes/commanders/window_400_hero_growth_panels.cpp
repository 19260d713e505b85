/*
 * Provides the three panels beside the commander list: details, level up and stage up. They share
 * CommanderPanel, which reads the id through a reference to the window's choice, so a panel draws
 * whoever is selected at the time. Buttons that change the view call back into the window, which
 * then replaces the panel. Raising and unlocking go out as requests, and their callbacks carry
 * copies of the id, as the selection or the panel may have changed by then. GetCommanderProgress
 * tells the panels and the window what can still be raised.
 */
#include "screens/heroes/commanders/window_400_hero_growth_panels.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/heroes/data_commander_growth.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "screens/heroes/commanders/commander_view.h"
#include "screens/heroes/commanders/window_401_commander_garrison.h"
#include "screens/heroes/commanders/window_406_heroes_stage_up.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_commander_level.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "ui/controls/progress_bar.h"
#include "ui/motion.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t abilities = 2;

/// What the three views share.
class CommanderPanel : public Screen {
 protected:
  // Keeps a reference, so the choice must outlive the panel.
  CommanderPanel(WindowBase& window, const CommanderChoice& choice) : Screen(window, "rightAnim"), choice(choice) {}

  int64_t Id() const { return choice.commanderId; }
  // Worked out on each call, so it follows both the selection and the latest data.
  CommanderProgress Progress() const { return GetCommanderProgress(Id()); }

  /// The choice is the window's, which outlasts the page that this call ends.
  void LeadsTo(std::string_view button, CommanderView view) {
    // The capture binds to the window's object itself, not to this panel's member, and so stays
    // valid when the panel is destroyed during the call.
    OnButton(button, [&choice = choice, view] { choice.showView(view); });
  }

  void DrawBar(const char* bar, double fullWidth, const char* label, int64_t present, int64_t needed) {
    DrawProgressBar(At(bar), fullWidth, present, needed);
    Text(label, fmt::format("{}/{}", present, needed));
  }

  // The bar compares what the player owns with what is asked, as in 30/50.
  void DrawPrice(const Amount& price, std::string_view skin) {
    UpdateItemIcon(At("shard_icon"), {.itemId = price.id, .skin = skin});
    DrawBar("number_progress", 152, "numberLabel_shard", GetItemNum(price.id), price.count);
  }

  void ShowSkillTip(int64_t number) {
    const CommanderSkill skill = GetCommanderSkill(Id(), Progress().stage, number);
    if (skill.skillId == 0) return;
    const Tip tip = MakeSkillTip(skill);
    // MakeSkillTip leaves the mark to its caller. Here it appears just for a locked skill, to name
    // the quality that unlocks it.
    tip.Show("activate_anim", !skill.isActive);
    if (!skill.isActive) {
      tip.Skin("activate_anim", "not_activated");
      tip.Text("activate_anim/activation_label",
               tr("loc_commander_garrison_skills_unlock_tips", GetSkillUnlockQuality(Id(), number)));
    }
    tip.ShowAt(At("skill_icon", number).OnScreen());
  }

  void ShowShardTip() {
    // The price of stage 0 names the shard, whichever stage the commander has reached.
    const int64_t shard = GetCommanderStagePrice(Id(), 0).id;
    ShowItemTips(At("shard_icon"), shard, GetItemNum(shard));
  }

  const CommanderChoice& choice;
};

/// Abilities and skills, and the way to the commander for a player who lacks him.
class DetailsPanel final : public CommanderPanel {
 public:
  DetailsPanel(WindowBase& window, const CommanderChoice& choice) : CommanderPanel(window, choice) {
    LeadsTo("shengji", CommanderView::LevelUp);
    LeadsTo("shengjie", CommanderView::StageUp);
    OnButton("zhaomu", [this] { Unlock(); });
    OnButton("bukezhaomu", [] { OpenWindow(WindowId::HeroesRecruit); });
    OnButton("zhushou", [this] { OpenGarrison(); });
    OnButton("skill", {commanderSkills, "skill_icon"}, [this](const Button& skill) { ShowSkillTip(skill.id); });
    OnButton("jiban", [this] { ShowFriendshipTip(); });
    OnButton("suipian", [this] { ShowShardTip(); });
  }

 private:
  /// Here it takes the commander himself to be stationed, too.
  CommanderSkill Friendship() const {
    const CommanderSkill skill = GetFriendshipSkill(Id());
    // Both conditions must hold, so the panel may show the friendship as inactive where
    // GetFriendshipSkill alone calls it active.
    return {skill.skillId, skill.isActive && IsGarrisonByHeroId(Id())};
  }

  void UpdateUI() override {
    // For a commander who isn't owned, these are the level and stage of the model, which are also
    // the limits for an owned one. The abilities and skills below are then a preview of him fully
    // raised.
    const CommanderProgress progress = Progress();
    GetCommander(Id()) ? DrawOwned() : DrawNotOwned();
    Text("lv_label", tr("loc_commander_level", progress.level));
    // Both flags are false for a commander who isn't owned, which hides the two buttons.
    Show("btnAnim1", progress.canLevelUp);
    Show("btnAnim2", progress.canStageUp);
    for (int64_t number = 1; number <= abilities; ++number)
      DrawAbility(At("skill_addition", number), GetCommanderAbility(Id(), progress.level, number));
    for (int64_t number = 1; number <= commanderSkills; ++number)
      DrawCommanderSkill(At("skill_icon", number), GetCommanderSkill(Id(), progress.stage, number));
    DrawFriendship(At("jiban"), Friendship());
  }

  void DrawOwned() {
    KeepPlaying("", "details");
    Text("btnAnim1/buttonLabel", tr("loc_commander_level_up"));
    Text("btnAnim2/buttonLabel", tr("loc_commander_stage_up"));
    Text("btnAnim3/buttonLabel", tr("loc_commander_garrison"));
    Show("btnAnim3/reddot", IsShowCommanderGarrisonRedPoint(Id()));
  }

  void DrawNotOwned() {
    const Amount shards = GetCommanderStagePrice(Id(), 0);
    const bool isRecruitable = HasEnough(shards);
    KeepPlaying("", isRecruitable ? "recruitable" : "not_recruitable");
    Text("btnAnim3/buttonLabel", tr(isRecruitable ? "loc_commander_recruit" : "loc_button_get"));
    // The third button serves both states, so a dot left by an owned commander has to be removed.
    Show("btnAnim3/reddot", false);
    DrawPrice(shards, isRecruitable ? "reward" : "hui");
  }

  static void DrawFriendship(const View& view, const CommanderSkill& skill) {
    // Without a friendship skill the whole block is hidden, and its texts aren't looked up.
    view.Show("", skill.skillId != 0);
    if (skill.skillId == 0) return;
    view.Text("jiban_name", Local::GetCommanderSkillName(skill.skillId));
    view.Text("jiban_specifics", Local::GetCommanderSkillDesc(skill.skillId));
    DrawCommanderSkill(view.At("jiban_icon"), skill);
    DrawFriendshipState(view.At("activation_label_anim"), skill.isActive);
  }

  void ShowFriendshipTip() {
    const CommanderSkill skill = Friendship();
    if (skill.skillId == 0) return;
    const Tip tip = MakeSkillTip(skill);
    DrawFriendshipState(tip.At("activate_anim"), skill.isActive);
    tip.ShowAt(OnScreen("jiban/jiban_icon"));
  }

  void OpenGarrison() {
    // The commander's type is used directly as the garrison's group, so the two numberings must
    // agree.
    OpenWindow(CommanderGarrisonParams{static_cast<GarrisonGroup>(Table<ct_new_commander>().at(Id()).type)});
  }

  void Unlock() {
    // Does nothing for an owned commander or with too few shards, so no request is sent in vain.
    if (GetCommander(Id()) || !HasEnough(GetCommanderStagePrice(Id(), 0))) return;
    // The id is copied, since another commander may be selected before the callback runs.
    RequestCommanderUnlock(Id(), [id = Id()] {
      // The showcase knows only heroes. A commander shares his number, as he does his name, with the model of one.
      if (Table<ct_hero>().row(id)) OpenWindow(HeroesShowParams{.modelId = id});
    });
  }
};

/// Celebrates the step from `level` to the next, however many levels were gained.
void AddCommanderUpgradeEffect(const View& window, int64_t commanderId, int64_t level) {
  host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_HERO_LEVELUP);
  PlayAndRemove(window.Add("", "eff_role_upgrade_commander.ani"), "eff");
  std::vector<int64_t> raised;
  for (int64_t number = 1; number <= abilities; ++number) {
    // Abilities that the old level lacks are left out, even if the next level brings them.
    if (GetCommanderAbility(commanderId, level, number).attributeId != 0) raised.push_back(number);
  }
  // The sound and the first effect have already started. Without abilities just the tip is
  // dropped.
  if (raised.empty()) return;

  const View tip = PlayAndRemove(window.Add("", "tips_skill_upgrade_commander.ani"), "upgrade");
  tip.Text("lv_label", tr("loc_commander_levelup_title"));
  // The skin follows the number of lines, skill1 or skill2.
  tip.Skin("", fmt::format("skill{}", raised.size()));
  int64_t line = 0;
  // Lines are filled without gaps: if the second ability is the only one, it goes on the first
  // line.
  for (const int64_t number : raised) DrawAbilityRaise(tip.At("skill", ++line), commanderId, level, number);
}

/// Feeds an owned commander experience.
class LevelUpPanel final : public CommanderPanel {
 public:
  LevelUpPanel(WindowBase& window, const CommanderChoice& choice) : CommanderPanel(window, choice) {
    Play("", "upgrade");
    LeadsTo("shouqi", CommanderView::Details);
    OnButton("shengji", [this] { LevelUp(/*toLastLevel=*/false); });
    OnButton("zidongshengji", [this] { LevelUp(/*toLastLevel=*/true); });
    OnButton("exp", {std::ssize(heroExpItems), "ExpAnim"}, [this](const Button& item) {
      // Buttons count from 1 and the items from 0, so button 1 stands for the first item.
      const int64_t itemId = heroExpItems.at(item.id - 1);
      ShowItemTips(At("ExpAnim", item.id), itemId, GetItemNum(itemId));
    });
  }

 private:
  void UpdateUI() override {
    const CommanderRecord* commander = GetCommander(Id());
    // The selected commander may not be owned at the time of a drawing, and there is then nothing
    // to fill in.
    if (!commander) return;
    const int64_t level = commander->level;
    Text("lv_label", tr("loc_common_attribute_upgrade", tr("loc_commander_level", level), level + 1));
    // The experience needed is that of the present level's row, not of the next one's.
    DrawBar("exp_progress", 198, "exp_label", commander->exp, RowOrBlank<ct_commander_level>(Id(), level).levelup_exp);
    int64_t place = 0;
    for (const int64_t itemId : heroExpItems) {
      const int64_t owned = GetItemNum(itemId);
      UpdateItemIcon(At("ExpAnim", ++place), {.itemId = itemId, .count = owned, .skin = owned > 0 ? "reward" : "hui"});
    }
    DrawButton(At("btnAnim4"), "loc_commander_auto_level_up");
    DrawButton(At("upgrade_btn"), "loc_commander_level_up_once");
    Show("upgrade_btn/reddot", false);
    for (int64_t number = 1; number <= abilities; ++number)
      DrawAbilityRaise(At("skill_addition", number), Id(), level, number);
  }

  static void DrawButton(const View& button, const char* caption) {
    // The grey and the blue skin use different label nodes, so the same condition must choose both
    // the skin and the label.
    button.Skin("", HasCommanderExpItems() ? "bluex2" : "greyx2");
    button.Text(HasCommanderExpItems() ? "buttonLabel" : "buttonLabel_1", tr(caption));
  }

  void LevelUp(bool toLastLevel) {
    // Without experience items the player gets a warning, and no request is sent.
    if (!HasCommanderExpItems()) return Warn("loc_commander_item_not_enough");
    // The window's, as the last level ends this page.
    const auto celebrate = OwnWindow().WhileOpen([&window = OwnWindow(), id = Id(), before = Progress().level] {
      // Experience may be gained without reaching a level, and then nothing plays. From level 12
      // to 15, the effect shows the step from 12 to 13.
      if (GetCommanderProgress(id).level > before) AddCommanderUpgradeEffect(window, id, before);
    });
    // The level before was captured above, ahead of this request. Taken afterwards, it could
    // already be the new one and the comparison would fail.
    RequestCommanderLevelUp(Id(), CalcItemUsed(Id(), toLastLevel), celebrate);
  }
};

/// Sells an owned commander's next stage.
class StageUpPanel final : public CommanderPanel {
 public:
  StageUpPanel(WindowBase& window, const CommanderChoice& choice) : CommanderPanel(window, choice) {
    Play("", "advance");
    Text("btnAnim3/buttonLabel", tr("loc_commander_stage_up"));
    Show("btnAnim3/reddot", false);
    Text("pack_label", tr("loc_commander_stageup_cost"));
    LeadsTo("shouqi", CommanderView::Details);
    OnButton("jinjie", [this] { StageUp(); });
    OnButton("suipian", [this] { ShowShardTip(); });
    OnButton("skill", {1, "skill_icon"}, [this](const Button& skill) { ShowSkillTip(skill.id); });
  }

 private:
  // A stage's price is stored under the stage it leads to: at stage 3 this is the price of stage
  // 4. The window leaves this view when no further stage remains.
  Amount Price() const { return GetCommanderStagePrice(Id(), Progress().stage + 1); }

  void UpdateUI() override {
    const int64_t stage = Progress().stage;
    const std::string name = tr("loc_commander_name", Local::GetCommanderName(Id()), fmt::format("+{}", stage));
    Text("lv_label", tr("loc_common_attribute_upgrade", name, fmt::format("+{}", stage + 1)));
    // Looks one stage ahead, so the icon and texts present what the purchase brings. The skill is
    // drawn as active although it isn't owned yet.
    const CommanderSkill skill = GetNewestCommanderSkill(Id(), stage + 1);
    DrawCommanderSkill(At("skill_icon1"), skill);
    Text("resnameLabel", Local::GetCommanderSkillName(skill.skillId));
    Text("resspecificsLabel", Local::GetCommanderSkillDesc(skill.skillId));
    const Amount price = Price();
    // A price whose item is missing from the table is an error in the data and is reported with
    // its id before the price is drawn.
    if (!Table<ct_item>().row(price.id)) throw std::out_of_range(fmt::format("无法找到道具id: {}", price.id));
    DrawPrice(price, "reward");
  }

  void StageUp() {
    if (!HasEnough(Price())) return Warn("loc_commander_item_not_enough");
    RequestCommanderStageUp(Id(), [id = Id()] {
      // The record is read again here, so the window opens with the commander as he is after the
      // request.
      if (const CommanderRecord* commander = GetCommander(id)) OpenWindow(HeroesStageUpParams{*commander});
    });
  }
};

}  // namespace

// The model's level and stage serve as limits. Owned at level 20 with a model level of 50, he can
// level up. Not owned, he is given 50 himself, and 50 < 50 makes the flag false. The id must be in
// the table, or at() fails.
CommanderProgress GetCommanderProgress(int64_t commanderId) {
  const ct_new_commander& model = Table<ct_new_commander>().at(commanderId);
  const CommanderRecord* owned = GetCommander(commanderId);
  const int64_t level = owned ? owned->level : model.level, stage = owned ? owned->stage : model.stage;
  return {level, stage, level < model.level, stage < model.stage};
}

// Views other than LevelUp and StageUp get the details. The caller must keep the window and the
// choice alive as long as the panel.
std::shared_ptr<Screen> MakeCommanderPanel(WindowBase& window, CommanderView view, const CommanderChoice& choice) {
  if (view == CommanderView::LevelUp) return std::make_shared<LevelUpPanel>(window, choice);
  if (view == CommanderView::StageUp) return std::make_shared<StageUpPanel>(window, choice);
  return std::make_shared<DetailsPanel>(window, choice);
}

}  // namespace game
