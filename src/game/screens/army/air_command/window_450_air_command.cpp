/*
 * Runs the current air command chapter, in which the player pays items to build five parts in
 * order and claims a reward for each. Drawing reads the parts afresh through GetAirPart, so a
 * server reply just has to update gAirCommandData and redraw. Building and claiming are separate
 * requests, and after a claim the chapter is fetched again, since it may have moved on. Replies
 * that can end the last chapter go through ThenFollow, which redraws or hands over to the final
 * window.
 */
#include "core/network.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/event_classes.h"
#include "host/sound.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "screens/army/air_command/air_part.h"
#include "screens/army/air_command/window_453_support_weapon_unlock.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/tips/tips.h"
#include "tables/ct_air_command.h"
#include "ui/buttons.h"
#include "ui/motion.h"
#include "ui/window.h"

namespace game {
namespace {

using host::SoundManager::PlayEffect;

constexpr const char* weaponIcon = "unlock/super_weapon_icon/icon";

/// The first whose reward is not claimed.
std::optional<AirPart> FindOpenPart() {
  // A part that is built but not yet claimed still counts as open, so this can return one that
  // needs no more building.
  for (int64_t number = 1; number <= airPartsInChapter; ++number) {
    if (AirPart part = GetAirPart(number); part.task.state != AirPartState::Claimed) return part;
  }
  return std::nullopt;
}

bool CanBuildAtOnce() {
  // Needs an open part that the player can pay for. A part that gives a weapon is left to be built
  // and claimed by hand, and a finished air command has nothing to build.
  const std::optional<AirPart> part = FindOpenPart();
  return part && !part->givesWeapon && part->IsAffordable() && !gAirCommandData.isPass;
}

/// Experience alone is not worth a popup.
void ShowGoods(const Award& award) {
  if (!award.items.empty() || !award.resources.empty() || !award.heroes.empty()) ShowAward(award);
}

void DrawPart(const View& side, int64_t number) {
  constexpr uint32_t green = 0x62FF24FF, white = 0xFFFFFFFF;
  const AirPart part = GetAirPart(number);
  const View need = side.At("part", number);
  need.Skin("", part.IsBuilt() ? "use" : "ordinary");
  need.Picture("icon", part.IsFuel() ? "airport_command_ui/airplane_spare_part6.png" : part.icon);
  // The count of owned against needed items matters just until the part is built; after that its
  // label is left alone.
  if (!part.IsBuilt()) {
    need.Text("number_label", fmt::format("{}/{}", GetItemNum(part.cost.id), part.cost.count));
    need.Color("number_label", part.IsAffordable() ? green : white);
  }
  side.At("line", number).Hold("", "idle", part.IsBuilt() ? -1 : 0);
  DrawAirReward(side.At("prop", number), part);

  const View button = side.At("use_anim", number);
  button.Text("btn_label", tr(part.IsFuel() ? "loc_air_command_oil" : "loc_air_command_fix"));
  // Parts are built in order, so one button shows at most: with parts 1 and 2 built it is that of
  // part 3. Part 1 has no predecessor, and the test for it keeps part 0 from being looked up.
  button.Show("", !part.IsBuilt() && (number == 1 || GetAirPart(number - 1).IsBuilt()));
}

void DrawOneKey(const View& button) {
  constexpr int64_t firstChapterWithIt = 2;
  // When all rewards are claimed there is no open part, and the last one decides between the fuel
  // and the repair look.
  const bool isFuel = FindOpenPart().value_or(GetAirPart(airPartsInChapter)).IsFuel();
  // The digit tells whether the button works: \"repair1\" can be pressed to effect, \"repair2\"
  // can't.
  button.Skin("", fmt::format("{}{}", isFuel ? "cruise" : "repair", CanBuildAtOnce() ? 1 : 2));
  button.Text("name_label", tr(isFuel ? "loc_aircommand_quick_patrol" : "loc_aircommand_quick_fix"));
  button.Show("", gAirCommandData.chapterId >= firstChapterWithIt);
}

/// The current chapter: its aircraft in the middle, and its five parts with their rewards on the right.
class WindowAirCommand final : public WindowBase {
 public:
  WindowAirCommand() : WindowBase("popup_450.ani") {
    using enum host::EVENT_TYPE;
    Place("left", {-GetSafeAreaSize().width / 2, 0});
    Place("right", {GetSafeAreaSize().width / 2, 0});
    Text("back_anim/btn_label", tr("loc_air_command"));
    Text("tips_label", tr("loc_air_command_tips"));
    Text("right_anim/part_label", tr("loc_air_command_required"));
    Text("right_anim/award_label", tr("loc_air_command_rewards"));

    ClosesOn("back");
    OnButton("tishi", ShowsRules("loc_intro_air_command"));
    OnButton("lingjian", {airPartsInChapter, "right_anim/part"}, [this](const Button& part) { ExplainCost(part.id); });
    OnButton("daoju", {airPartsInChapter, "right_anim/prop"}, [this](const Button& prop) { TapReward(prop.id); });
    OnButton("shiyong", {airPartsInChapter, "right_anim/use_anim"}, [this](const Button& use) { Build(use.id); });
    Row(At("unlock"), *this).OnButton("wuqi", [this] { ExplainNextWeapon(); });
    OnButtonShownBy(*this, "right_anim/onekey_anim", "yijian", [this] { BuildAtOnce(); });
    // Announced after the opening animation, when the layout has come to rest.
    OnAnimationEnd("Push", [] { PushEvent(e_event_trigger_event_enter_air_command_ui); });
    OnEvent(e_event_trigger_action_focus_air_command_fix_button, [this] {
      // The tutorial's focus goes to the button of part 1, whatever the progress.
      const auto button = Node("right_anim/use_anim1").shared_from_this();
      PushEvent(host::event_trigger_layer_focus_button{.m_pButtonNode = button});
    });
  }

 private:
  void OnOpen() override {
    Play("", "Push");
    // The fetch of the login, or the one that follows the last claim of a chapter, was refused or lost.
    const bool isUnknown = gAirCommandData.tasks.empty() || !FindOpenPart();
    // Without tasks, or with each part claimed, the shown state can't be relied on, so it is
    // fetched. A finished air command is left out, as no further chapter would come.
    if (isUnknown && !gAirCommandData.isPass) RequestAirCommandInfo(ThenFollow());
  }

  void UpdateUI() override {
    const int64_t chapterId = gAirCommandData.chapterId;
    const ct_air_command& chapter = Table<ct_air_command>().at(chapterId, 1);
    // The aircraft's level, 0 to 5, picks its looping animation, so a newly built part shows in
    // the middle after a redraw.
    Load("airplane", chapter.aircraft_shape + ".ani").KeepPlaying("", fmt::format("lv{}", GetAircraftLevel()));
    Load("takeoff_airplane", chapter.fly_anim + ".ani");
    DrawNextWeapon();

    const View side = At("right_anim");
    // The first part stands for the chapter in choosing between the fuel and the repair title.
    side.Text("desc_label", tr(GetAirPart(1).IsFuel() ? "loc_air_command_oil_title" : "loc_air_command_repair_title") +
                                tr(fmt::format("loc_air_commander_{}", chapterId)));
    for (int64_t number = 1; number <= airPartsInChapter; ++number) DrawPart(side, number);
    DrawOneKey(side.At("onekey_anim"));
  }

  void DrawNextWeapon() const {
    const std::optional<NextAirWeapon> next = GetNextAirWeapon();
    Show("unlock", next.has_value());
    if (!next) return;
    Picture(weaponIcon, fmt::format("battlefield_card_super_weapon/super_weapon_{}.png", next->weaponId));
    Text("unlock/unlock_label", tr("loc_air_command_weapon_unlock", next->partsLeft,
                                   tr(fmt::format("loc_air_command_plane_{}", next->weaponId))));
  }

  void ExplainNextWeapon() const {
    if (const auto next = GetNextAirWeapon()) ShowWeaponTips(At(weaponIcon), next->weaponId);
  }

  void ExplainCost(int64_t number) const {
    const Amount cost = GetAirPart(number).cost;
    ShowItemTips(At("right_anim/part", number), cost.id, cost.count);
  }

  void Build(int64_t number) {
    const AirPart part = GetAirPart(number);
    if (!part.IsAffordable()) return Warn("loc_hero_reborn_item_not_enough", Local::GetItemName(part.cost.id));
    if (part.IsBuilt()) return;
    // isFuel is copied now, because by the time of the reply the shared data has changed.
    // Redrawing comes before celebrating, so that the effect plays over the aircraft in its new
    // state.
    const auto celebrate = WhileOpen([this, isFuel = part.IsFuel()] { Celebrate(isFuel); });
    RequestBuildAirPart(part.task.taskId, [redraw = ThenRedraw(), celebrate] {
      redraw();
      celebrate();
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_air_command_fix_success);
    });
  }

  void Celebrate(bool isFuel) const {
    // Fuel sends the aircraft off with the window's own animation; a repair plays a passing effect
    // that is removed at its end.
    if (isFuel) {
      PlayEffect(ENUM_SOUND_INDEX::sound_air_command_add_oil_success);
      Play("", "takeoff");
      PlayEffect(ENUM_SOUND_INDEX::sound_air_command_takeoff);
    } else {
      PlayAndRemove(Add("", "eff_upgrade_airplane.ani"), "Animation");
      PlayEffect(ENUM_SOUND_INDEX::sound_air_command_fix_success);
    }
  }

  void TapReward(int64_t number) {
    const AirPart part = GetAirPart(number);
    // One tap has two meanings: a claimable reward is collected, and in other states the tap
    // explains the weapon or item.
    if (part.task.state == AirPartState::Claimable) return Claim(part, number == airPartsInChapter);
    const View icon = At("right_anim/prop", number);
    part.givesWeapon ? ShowWeaponTips(icon, part.reward.id) : ShowItemTips(icon, part.reward.id, part.reward.count);
  }

  /// Only the server knows whether the next chapter begins, so it is asked even if the window was closed meanwhile.
  void Claim(const AirPart& part, bool isLast) {
    // The reply comes after this call has returned, so the part is captured by copy. A weapon from
    // the last part gets its own window in place of the usual award popup.
    RequestDrawAirPartReward(part.task.taskId, [=, redraw = ThenRedraw(), follow = ThenFollow()](const Award& award) {
      redraw();
      if (isLast && part.givesWeapon)
        OpenWindow(SupportWeaponUnlockParams{.weaponModelId = part.reward.id});
      else
        ShowGoods(award);
      // Sent after each claim, not just the last.
      RequestAirCommandInfo(follow);
    });
  }

  void BuildAtOnce() {
    if (!CanBuildAtOnce()) return;
    // The reply can finish the chapter, so it is followed like a claim. The goods are shown after
    // that, on top of whichever window is then open.
    RequestBuildAirParts([follow = ThenFollow()](const Award& award) {
      follow();
      ShowGoods(award);
    });
  }

  /// For a reply that may have brought the next chapter, or the end of the last.
  Action ThenFollow() {
    // The life is taken when the action is made, so a late reply is measured against the window
    // that asked. If that one has closed, nothing happens here.
    return [this, life = Life()] {
      RunIfOpen(life, [this] {
        if (!gAirCommandData.isPass || IsReplyTooLate()) return Redraw();
        // This window closes first, so that leaving the final one doesn't lead back to a finished
        // chapter.
        GoBack();
        OpenWindow(WindowId::AirCommandMax);
      });
    };
  }
};

}  // namespace

REGISTER_WINDOW(AirCommand, WindowAirCommand);

}  // namespace game
