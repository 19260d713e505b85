/// The technologies of the alliance. It pays for them with its material and researches one at a time.
/// `techId` is a technology's row of level 0 in ct_corps_tech; level L is the row `techId` + L.
#pragma once
#include "records/alliance/data_corps.h"
#include "tables/ct_corps_tech.h"

namespace game {

/// How far the alliance has come with a technology. For one drawing or one tap: it refers to the table.
struct CorpsTech {
  enum State { Locked, Researchable, Researching, Maxed };
  explicit CorpsTech(int64_t techId);

  /// Whether the alliance has the material for the next level.
  bool IsAffordable() const;

  int64_t id;
  int64_t maxLevel;  // as far as its rows go without a gap
  int64_t level = 0;
  State state = Locked;
  milliseconds researchEnd{};
  const ct_corps_tech* row = nullptr;   // of its level
  const ct_corps_tech* next = nullptr;  // null at the highest
};

/// Whether the technology unlocks something, and has no number that rises.
inline bool IsSpecialCorpsTech(const ct_corps_tech& row) { return row.ability_type < 0; }
/// The rows of the levels that other technologies must have reached.
std::vector<const ct_corps_tech*> GetCorpsTechPrerequisites(int64_t techId);

/// Null while the technology is locked.
const AllianceTechState* GetTechById(int64_t techId);
/// Whether a technology is being researched. A finished one counts until it was fetched anew.
bool GetIsHasTechUpgrading();

/// Whether the player votes for the technology.
bool GetIsHasVoteByTechId(int64_t techId);
/// The technology that most members vote for; of equal ones the first.
struct CorpsTechVotes {
  int64_t techId = 0;  // 0 when nobody has voted
  int64_t count = 0;
};
CorpsTechVotes GetVoteMaxTechId();

void RequestCorpsTech(Action onDone = {});
/// Gives the technology the player's vote, or takes it back. e_event_type_corps_update_tech_list follows this and the
/// next.
void VoteTech(int64_t techId, Action onDone = {});
/// Starts the research of the next level and takes its cost off the alliance's material. Without a next level nothing
/// is sent.
void UpgradeTech(int64_t techId, Action onDone = {});

// Changes

void SetCorpsTechList(std::vector<AllianceTechState> techs);
void UpdateOneTech(const AllianceTechState& tech);
/// Takes material off the alliance, as far as there is any.
void ReduceCorpsGoods(int64_t count);

}  // namespace game
