/*
 * Lists the commanders who can be stationed at one garrison place and asks for the one whom the
 * player taps. Each redraw takes the group from the place's table row, and ListCandidates filters
 * and sorts the owned commanders anew. A tap leads to Station, which sends the request; the sound
 * and the way back wait for its answer.
 */
#include "screens/heroes/commanders/window_403_commander_garrison_select.h"
#include <tuple>
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/heroes/data_commander_growth.h"
#include "screens/heroes/commanders/commander_view.h"
#include "tables/ct_commander_garrison.h"
#include "ui/window.h"

namespace game {
namespace {

/// The commanders of the group that are stationed nowhere, the best first.
std::vector<CommanderRecord> ListCandidates(int64_t group) {
  // Works on a copy, since removing and sorting must not touch the player's own records.
  std::vector<CommanderRecord> candidates = gCommanderData.heroes;
  std::erase_if(candidates, [group](const CommanderRecord& commander) {
    const ct_new_commander* model = Table<ct_new_commander>().row(commander.heroId);
    // Dropping commanders without a model comes first for a reason: the sort below reads each row
    // with at() and counts on its being there.
    return !model || model->type != group || IsGarrisonByHeroId(commander.heroId);
  });
  std::ranges::stable_sort(candidates, std::greater(), [](const CommanderRecord& commander) {
    const ct_new_commander& model = Table<ct_new_commander>().at(commander.heroId);
    // Compared from left to right with the greater first, so quality 4 with one star stands before
    // quality 3 with five. The id is negated to turn its order round: of 3 and 8, -3 is the
    // greater, so 3 comes first.
    return std::tuple(model.quality, model.star, commander.stage, commander.level, -model.commander_id);
  });
  return candidates;
}

/// What he would bring to the place.
void DrawStrengths(const Row& row, const CommanderRecord& commander) {
  const int64_t id = commander.heroId;
  const View board = row.At("res_anim");
  DrawAbilityValue(board.At("lifeAnim"), GetCommanderAbility(id, commander.level, 1), "select_commander");
  DrawAbilityValue(board.At("skillAnim"), GetCommanderAbility(id, commander.level, 2), "select_commander");
  board.Text("skilllabel", tr("loc_commander_garrison_skills"));
  ShowGarrisonSkills(row, "res_anim/skill_icon", commander, "jiban");

  const CommanderSkill friendship = GetFriendshipSkill(id);
  board.Text("fetterslabel", tr("loc_commander_garrison_friendship"));
  DrawCommanderSkill(board.At("jiban_icon"), friendship);
  // A friendship that is not active stays visible, but in grey.
  board.Skin("jiban_icon", friendship.isActive ? "fetters" : "fetters_gray");
}

/// Lists the commanders that may take a place, and stations one.
class WindowCommanderGarrisonSelect final : public Window<CommanderGarrisonSelectParams> {
 public:
  WindowCommanderGarrisonSelect() : Window("ui_select_commander.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("title_label", tr("loc_title_choose_commander"));
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    candidates_.Show(ListCandidates(Table<ct_commander_garrison>().at(params.garrisonId).type));
  }

  // The first row is 6 higher than the others, so three candidates take 90 + 84 + 84 = 258. It is
  // recognised by its hero id, as no index is passed. Reading front() needs a list that is not
  // empty, which holds while the question is about one of its items.
  double HeightOf(const CommanderRecord& commander) {
    return commander.heroId == candidates_.Items().front().heroId ? 90 : 84;
  }

  void DrawCandidate(const CommanderRecord& commander, const Row& row) {
    row.Play("res_anim/headAnim", "idle");
    DrawRecruitedHead(row.At("res_anim/headAnim"), commander);
    row.Text("res_anim/nameLabel", Local::GetCommanderName(commander.heroId));
    DrawStrengths(row, commander);
    for (const char* button : {"confirm", "shangzhen"})
      row.OnButton(button, [this, id = commander.heroId] { Station(id); });
    // The whole board is that button, whose animations bring back what was hidden on it.
    for (const Gesture gesture : {Gesture::Press, Gesture::Exit, Gesture::Enter, Gesture::Release})
      row.OnButton("confirm", gesture, [row, commander] { DrawStrengths(row, commander); });
  }

  // The answer may arrive when the window has already gone, so the step back is wrapped in
  // WhileOpen. The sound stands outside it and needs nothing of the window.
  void Station(int64_t commanderId) {
    RequestCommanderGarrison(params.garrisonId, commanderId, [close = WhileOpen([this] { GoBack(); })] {
      host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_HERO_GARRISON);
      close();
    });
  }

  List<CommanderRecord> candidates_{*this,
                                    "slider",
                                    {.row = "ui_select_commander_res_btn.ani"},
                                    &WindowCommanderGarrisonSelect::DrawCandidate,
                                    &WindowCommanderGarrisonSelect::HeightOf};
};

}  // namespace
REGISTER_WINDOW(CommanderGarrisonSelect, WindowCommanderGarrisonSelect);

}  // namespace game
