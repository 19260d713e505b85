/// What the screens of the commanders draw alike: heads, abilities, skills and their tips.
#pragma once
#include "records/player/data_commander.h"
#include "tables/ct_new_commander.h"
#include "ui/tip.h"

namespace game {

/// Picture, frame and type, which every commander has.
void DrawCommanderHead(const View& head, const ct_new_commander& model);
/// The same with the level, stage and stars of one that the player owns.
void DrawRecruitedHead(const View& head, const CommanderRecord& commander);

// Abilities, 1 and 2, which rise with the level

struct CommanderAbility {
  int64_t attributeId;  // 0 for none, which hides its line
  double percent;
};
CommanderAbility GetCommanderAbility(int64_t commanderId, int64_t level, int64_t number);
/// The ability's name alone.
void DrawAbility(const View& line, const CommanderAbility& ability);
/// The name with the percentage, in that skin of the line.
void DrawAbilityValue(const View& line, const CommanderAbility& ability, std::string_view skin);
/// The percentage at this level and at the next.
void DrawAbilityRaise(const View& line, int64_t commanderId, int64_t level, int64_t number);

// Skills, 1 to 4, which come with the stages

inline constexpr int64_t commanderSkills = 4;
struct CommanderSkill {
  int64_t skillId;  // 0 for none, which hides its icon
  bool isActive;
};
CommanderSkill GetCommanderSkill(int64_t commanderId, int64_t stage, int64_t number);
/// The one that the stage has brought: its last that is unlocked, or else its first. It counts as active.
CommanderSkill GetNewestCommanderSkill(int64_t commanderId, int64_t stage);
/// The quality of the first stage that unlocks it; 0 when none does.
int64_t GetSkillUnlockQuality(int64_t commanderId, int64_t number);
/// The skill that is active while all of the commander's friends are stationed.
CommanderSkill GetFriendshipSkill(int64_t commanderId);

void DrawCommanderSkill(const View& icon, const CommanderSkill& skill);
/// A mark with the skins "activated" and "not_activated", and its label.
void DrawFriendshipState(const View& mark, bool isActive);
/// A tip with the icon, name and description of the skill. Its mark, "activate_anim", is left to the caller.
Tip MakeSkillTip(const CommanderSkill& skill);

/// The skills of a card or a row of the garrison: their icons are the nodes of that name followed by 1 to 4, and a tap
/// on "skill" or on the friendship's button shows a tip.
void ShowGarrisonSkills(const Row& row, std::string_view icons, const CommanderRecord& commander,
                        std::string_view friendshipButton);

}  // namespace game
