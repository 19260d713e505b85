/*
 * Computes health, attack, damage per second and power of a hero from the tables and from what the
 * player owns. A HeroState says which model stands at which level, star and stage; Formulas looks
 * up its rows, skills and equipment once and yields unrounded values split by source. The public
 * functions then add what all heroes get and round, each at its own point, so the order of these
 * steps shows in the results. A state without heroData stands for a model that nobody owns: its
 * friendships and awakening count in full, its equipment not at all.
 */
#include "records/heroes/data_hero_attributes.h"
#include "core/rounding.h"
#include "core/row_or_blank.h"
#include "host/enums.h"
#include "records/equipment/data_equip.h"
#include "records/events/data_activity_welfare.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_attribute_buff.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_skill_level.h"
#include "tables/ct_hero_stage.h"

namespace game {
namespace {

using HeroAttribute::Attack;
using HeroAttribute::Hp;

// Equipment

/// Calls `visit` with each piece that the hero wears and the player owns.
template <class Visit> void ForEachWornPiece(const HeroRecord& hero, const Visit& visit) {
  for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) {
    const int64_t equipId = GetHeroEquip(hero, slot);
    // An empty slot holds 0 and is not looked up. An id without a known piece is passed over.
    if (const Equip* piece = equipId > 0 ? GetEquipDataById(equipId) : nullptr) visit(*piece);
  }
}

/// What the worn pieces give, gathered once for health, attack and power.
class WornEquipment {
 public:
  explicit WornEquipment(const HeroRecord* hero) {
    if (hero) ForEachWornPiece(*hero, [this](const Equip& piece) { Add(piece); });
    // Resonance takes all six pieces. A full count also proves that hero is not null here. Only
    // the address of a bonus is kept, so the bonus must outlive this object.
    if (pieceCount_ == heroEquipSlots) bonuses_[bonusCount_++] = &GetEquipResonanceBonus(GetHeroEquipResonance(*hero));
  }

  /// In percent of the model's own value.
  double Of(int64_t attributeId) const {
    // The pieces' own values exist for health and attack only; another attribute gets just what
    // the bonuses give.
    double percent = attributeId == Hp ? hp_ : attributeId == Attack ? attack_ : 0;
    for (const HeroBonus* bonus : Bonuses()) percent += bonus->Of(attributeId);
    return percent;
  }

  double Power() const {
    double power = 0;
    for (const HeroBonus* bonus : Bonuses()) power += bonus->power;
    return power;
  }

 private:
  void Add(const Equip& piece) {
    hp_ += piece.curHp;
    attack_ += piece.curAtk;
    ++pieceCount_;
    for (const int64_t additionId : piece.Additions()) bonuses_[bonusCount_++] = &GetEquipAdditionBonus(additionId);
  }
  // Covers the filled part only, since the entries behind bonusCount_ are null.
  std::span<const HeroBonus* const> Bonuses() const { return {bonuses_.data(), bonusCount_}; }

  double hp_ = 0, attack_ = 0;
  int64_t pieceCount_ = 0;
  // Sized for six full pieces plus one resonance. Add does not check the index, so a piece must
  // not bring more than maxEquipAdditions.
  std::array<const HeroBonus*, heroEquipSlots * maxEquipAdditions + 1> bonuses_{};  // the additions and the resonance
  size_t bonusCount_ = 0;
};

// Awakening

const HeroBonus& GetRoadBonus(const HeroState& hero, int64_t road) {
  const ct_hero& model = *hero.heroConfig;
  // Without a record each road counts at its top, which is 1 for the skill. With one, the star of
  // the record decides, not that of the state: if a model awakens at star 6, a preview that raises
  // a 5-star hero to 6 still gets level 0. The level comes from the player's roster by hero id.
  const auto level = [&]() -> int64_t {
    if (model.is_awake != 1) return 0;
    if (!hero.heroData) return road == AwakeRoad::Skill ? 1 : AwakeRoad::MaxLevel;
    return hero.heroData->star >= model.awake_star ? GetHeroAwakeLevelByType(hero.heroData->heroId, road) : 0;
  };
  return GetAwakeBonus(model.hero_id, road, level());
}

// Level, star and stage

HeroSkillState GetSkillState(const ct_hero& model, const ct_hero_level& level, int64_t skillIdx) {
  // Any index but 1 is read as the second skill. The unlock level itself is enough: a skill that
  // unlocks at 30 is open at 30.
  const bool isFirst = skillIdx == 1;
  const int64_t unlockLevel = isFirst ? model.skill1_unlock_level : model.skill2_unlock_level;
  return {.skillId = isFirst ? model.skill1_id : model.skill2_id,
          .skillLevel = isFirst ? level.skill1_level : level.skill2_level,
          .unlockLevel = unlockLevel,
          .isUnlock = unlockLevel <= level.level};
}

/// In percent; 0 without a row.
template <class Row> double AdditionOf(const Row* row, int64_t attributeId) {
  if (!row) return 0;
  // Every attribute other than health is taken for attack.
  return attributeId == Hp ? row->hp_addition : row->atk_addition;
}

/// The formulas for one hero, with what they share looked up once.
class Formulas {
 public:
  explicit Formulas(const HeroState& hero)
      : hero_(hero),
        model_(*hero.heroConfig),
        level_(&RowOrBlank<ct_hero_level>(model_.quality, hero.level)),
        star_(&RowOrBlank<ct_hero_star>(model_.quality, hero.star)),
        stage_(Table<ct_hero_stage>().row(model_.quality, hero.stage)),
        equipment_(hero.heroData) {
    // Locked and absent skills stay empty here, so the sums below need not ask about the unlock
    // again.
    for (int64_t skillIdx = 1; skillIdx <= heroSkillCount; ++skillIdx) {
      const HeroSkillState skill = GetSkillState(model_, *level_, skillIdx);
      if (skill.skillId > 0 && skill.isUnlock) skills_[skillIdx - 1] = skill;
    }
  }

  /// Health or attack, with nothing rounded.
  HeroValue Value(int64_t attributeId) const {
    // Each percentage applies to the model's base, never to an already raised value. With base
    // 1000, 50 percent from level, 10 from skills and 20 from star, the level part is 1600 and the
    // star part 200, together 1800. The base is counted once, in the level part. Friendship,
    // awakening and skin come as plain numbers and are added as they are.
    const double base = attributeId == Hp ? model_.hp : model_.atk;
    HeroValue value{
        .level = base + PercentOf(base, AdditionOf(level_, attributeId) + SkillAddition(attributeId)),
        .star = PercentOf(base, AdditionOf(star_, attributeId)),
        .stage = PercentOf(base, AdditionOf(stage_, attributeId)),
        .friendship = GetHeroFriendshipAddAttr(hero_, attributeId),
        .awake = GetHeroAwakeAddAttr(hero_, attributeId),
        .skin = GetHeroSkinTotalAttr(model_.hero_id, attributeId),
        .equip = PercentOf(base, equipment_.Of(attributeId)),
    };
    value.total = value.level + value.star + value.stage + value.equip + value.friendship + value.awake + value.skin;
    return value;
  }

  /// What has power by itself, not through health and attack.
  double OwnPower() const { return SkillPower() + GetHeroAwakeAddFight(hero_) + equipment_.Power(); }

 private:
  // Takes only the row of the present skill level, whereas SkillPower adds up the rows of all
  // levels reached.
  double SkillAddition(int64_t attributeId) const {
    double percent = 0;
    for (const std::optional<HeroSkillState>& skill : skills_) {
      if (skill)
        percent += AdditionOf(Table<ct_hero_skill_level>().row(skill->skillId, skill->skillLevel), attributeId);
    }
    return percent;
  }

  double SkillPower() const {
    double power = 0;
    for (const std::optional<HeroSkillState>& skill : skills_) {
      if (!skill) continue;
      for (const ct_hero_skill_level* row :
           Table<ct_hero_skill_level>().rows(&ct_hero_skill_level::id, skill->skillId)) {
        // Power accumulates: with 10, 15 and 20 for levels 1 to 3, a skill at level 2 gives 25.
        if (row->level >= 1 && row->level <= skill->skillLevel) power += row->power;
      }
    }
    return power;
  }

  // A reference, so the HeroState must live as long as the formulas do.
  const HeroState& hero_;
  const ct_hero& model_;
  const ct_hero_level* level_;
  const ct_hero_star* star_;
  const ct_hero_stage* stage_;                                        // may be null
  std::array<std::optional<HeroSkillState>, heroSkillCount> skills_;  // those that it can use
  WornEquipment equipment_;
};

// What every hero of the player gets

double ExtraHp(double hp) {
  // The two percentages are added first, so 5 and 3 give 8 percent of hp. The VIP part is reckoned
  // from the same hp, not from the raised one.
  return PercentOf(hp, gHeroData.booksAddHpPro + GetCitySkinAddHpPro()) +
         GetVipBuffValue(hp, host::ENUM_BUFFER_TYPE::BUFFER_TYPE_MAX_Hp_Up, GetVipLevel());
}

double ExtraAttack(double attack) {
  // Built like ExtraHp, but with the hero skins' percentage where health takes the city skin's.
  return PercentOf(attack, gHeroData.booksAddAtkPro + GetHeroSkinAddAtkPro()) +
         GetVipBuffValue(attack, host::ENUM_BUFFER_TYPE::BUFFER_TYPE_Attack_Up, GetVipLevel());
}

}  // namespace

HeroState ToHeroState(const HeroRecord& hero) {
  // A model without a row gets a blank one, so heroConfig is not null. The state points to the
  // record, which must outlive it.
  return {&RowOrBlank<ct_hero>(hero.modelId), &hero, hero.level, hero.star, hero.stage};
}

HeroState ToHeroState(const ct_hero& model) {
  // A model whose stars cannot be raised stays at its initial star. The row for the chosen star
  // then sets the highest level and stage.
  const int64_t star = model.up_star == 1 ? GetHeroMaxStar() : model.init_star;
  const ct_hero_star& row = RowOrBlank<ct_hero_star>(model.quality, star);
  return {.heroConfig = &model, .level = row.max_level, .star = star, .stage = row.max_stage};
}

int64_t GetHeroFightValue(const HeroState& hero) {
  const Formulas formulas(hero);
  const double hp = formulas.Value(Hp).total;
  const double attack = formulas.Value(Attack).total;
  // Works on unrounded totals and rounds once, at the end. With health 1000 plus 100 extra at
  // weight 1, attack 200 plus 20 at weight 2 and own power 9.5, the sum is 1549.5 and the result
  // 1550.
  const double power = (hp + ExtraHp(hp)) * hero.heroConfig->hp_para +
                       (attack + ExtraAttack(attack)) * hero.heroConfig->atk_para + formulas.OwnPower();
  return static_cast<int64_t>(RoundUp(power));
}

int64_t GetHeroFightValue(const HeroRecord& hero) { return GetHeroFightValue(ToHeroState(hero)); }

// Health

HeroValue GetHeroHpValue(const HeroState& hero) {
  HeroValue hp = Formulas(hero).Value(Hp);
  // Each part is rounded by itself, so the parts can add up to less than the total: 100.6 and 50.6
  // show as 100 and 50, their total 151.2 as 151. Friendship, awakening and skin keep their
  // fractions.
  for (double* part : {&hp.total, &hp.level, &hp.star, &hp.stage, &hp.equip}) *part = RoundDown(*part);
  return hp;
}

int64_t GetHeroExtraHpValue(const HeroState& hero) {
  return static_cast<int64_t>(RoundDown(ExtraHp(GetHeroHpValue(hero).total)));
}

int64_t GetHeroTotalHpValue(const HeroState& hero) {
  const double hp = GetHeroHpValue(hero).total;
  // The extra is taken from the rounded total and rounded again, so the result equals the total of
  // GetHeroHpValue plus GetHeroExtraHpValue.
  return static_cast<int64_t>(hp + RoundDown(ExtraHp(hp)));
}

// Attack

HeroValue GetHeroBaseAttack(const HeroState& hero) {
  HeroValue attack = Formulas(hero).Value(Attack);
  // Only this part is rounded. The total was summed before and still holds the fraction: an
  // equipment part of 20.7 becomes 20 while a total of 120.7 stays.
  attack.equip = RoundDown(attack.equip);
  return attack;
}

double GetHeroTotalAttackValue(const HeroState& hero) {
  const double attack = GetHeroBaseAttack(hero).total;
  return attack + ExtraAttack(attack);
}

int64_t AtkChangeToSecondAtk(const ct_hero& model, double attack) {
  // The check for 0 prevents a division by zero. The product comes first and is fractional, so no
  // precision is lost: 100 with one hit and a true_cd of 3 gives 33.3, hence 33.
  return model.true_cd == 0 ? 0 : static_cast<int64_t>(RoundDown(attack * model.atk_count / model.true_cd));
}

HeroValue GetHeroSecondAtkValue(const HeroState& hero) {
  HeroValue value = GetHeroBaseAttack(hero);
  // Total and parts are converted and rounded one by one, so the parts may fall short of the
  // total.
  for (double* part : {&value.total, &value.level, &value.star, &value.stage, &value.friendship, &value.awake,
                       &value.skin, &value.equip}) {
    *part = static_cast<double>(AtkChangeToSecondAtk(*hero.heroConfig, *part));
  }
  return value;
}

HeroExtraAttack GetHeroExtraSecondAtkValue(const HeroState& hero) {
  const ct_hero& model = *hero.heroConfig;
  const double attack = GetHeroBaseAttack(hero).total;
  // The total includes the VIP share, which has no field of its own, so it can exceed collection
  // and skin together.
  return {.total = AtkChangeToSecondAtk(model, ExtraAttack(attack)),
          .collection = AtkChangeToSecondAtk(model, PercentOf(attack, gHeroData.booksAddAtkPro)),
          .skin = AtkChangeToSecondAtk(model, PercentOf(attack, GetHeroSkinAddAtkPro()))};
}

int64_t GetHeroTotalSecondAtk(const HeroState& hero) {
  const ct_hero& model = *hero.heroConfig;
  const double attack = GetHeroBaseAttack(hero).total;
  // Two separate roundings, so that the result matches the base and extra totals given by the
  // functions above: 10.6 and 5.6 make 15, not 16.
  return AtkChangeToSecondAtk(model, attack) + AtkChangeToSecondAtk(model, ExtraAttack(attack));
}

// The sources, one by one

HeroSkillState GetHeroSkillState(const HeroState& hero, int64_t skillIdx) {
  const ct_hero& model = *hero.heroConfig;
  // Uses the same helper as Formulas, so the answer agrees with what counts in the values. A
  // locked skill is returned too, with isUnlock false.
  return GetSkillState(model, RowOrBlank<ct_hero_level>(model.quality, hero.level), skillIdx);
}

std::array<int64_t, 3> GetHeroFriendshipIds(const ct_hero& model) {
  return {model.friendship1_id, model.friendship2_id, model.friendship3_id};
}

double GetHeroFriendshipAddAttr(const HeroState& hero, int64_t attributeId) {
  double sum = 0;
  for (const int64_t friendshipId : GetHeroFriendshipIds(*hero.heroConfig)) {
    if (friendshipId <= 0) continue;
    const int64_t level =
        hero.heroData ? hero.heroData->friendships.get(friendshipId) : GetFriendshipMaxLevel(friendshipId);
    // A level without an entry adds nothing.
    if (const FriendshipLevel* reached = GetFriendshipLevel(friendshipId, level)) sum += reached->bonus.Of(attributeId);
  }
  return sum;
}

const ct_hero_awake* GetHeroAwakeCfg(int64_t modelId, int64_t road, int64_t level) {
  return Table<ct_hero_awake>().row(modelId, road, level);
}

double GetHeroAwakeAddAttr(const HeroState& hero, int64_t attributeId) {
  double sum = 0;
  // Stops before the skill road, whose bonus counts in GetHeroAwakeAddFight but not in health or
  // attack.
  for (int64_t road = 1; road <= AwakeRoad::LastTalents; ++road) sum += GetRoadBonus(hero, road).Of(attributeId);
  return sum;
}

double GetHeroAwakeAddFight(const HeroState& hero) {
  double power = 0;
  for (int64_t road = 1; road <= AwakeRoad::Skill; ++road) power += GetRoadBonus(hero, road).power;
  return power;
}

double GetHeroEquipAddAttr(const HeroRecord& hero, int64_t attributeId) { return WornEquipment(&hero).Of(attributeId); }
double GetHeroEquipAddPower(const HeroRecord& hero) { return WornEquipment(&hero).Power(); }

std::map<int64_t, int64_t> GetHeroEquipAdditions(const HeroRecord& hero) {
  std::map<int64_t, int64_t> counts;
  ForEachWornPiece(hero, [&](const Equip& piece) {
    for (const int64_t additionId : piece.Additions()) {
      // An addition without a table row is left out, so each key of the result has one. Two pieces
      // with the same addition give a count of 2.
      if (Table<ct_hero_equipment_addition>().row(additionId)) ++counts[additionId];
    }
  });
  return counts;
}

}  // namespace game
