/*
 * Draws the heroes' cards in a battle HUD and turns taps on them into skill orders for the battle
 * world. Add stores an entry under the card's number, which the drawing methods then look up, so a
 * card has to be added before it is drawn. An accepted order locks the card's button and sets
 * skillIsPlaying_; ShowSkill plays the animation, and EndSkill lifts both when it is over or when
 * another look replaces it. The caller asks MayOrderSkill first, as OrderSkill does not check it.
 */
#include "screens/battle/hud/hero_cards.h"
#include "core/share.h"
#include "core/tables.h"
#include "host/anim_node.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "tables/ct_hero.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

constexpr double fullHpWidth = 46, fullEnergyWidth = 77;

const char* SkinOf(HeroCards::Look look) {
  using enum HeroCards::Look;
  switch (look) {
    case Normal: break;
    case Selected: return "select";
    case Spent: return "not_have";
    case EnergyFull: return "anger";
    case Dead: return "die";
  }
  return "ordinary";
}

Placed MakeBanner(const View& hud) {
  Placed banner(hud, "skill_triggering_hero_battlefield.ani");
  // Captures the node and not `banner`, whose life ends with this function. The end of "Push" is
  // let pass; only the two names that PlaySKillEffect sets as skins hide the banner.
  banner.Node().callbackAnimEnd = [&node = banner.Node()](host::NEAnimNode&, std::string_view animation) {
    if (animation == "oneself" || animation == "enemy") node.setVisible(false);
  };
  return banner;
}

}  // namespace

HeroCards::HeroCards(Screen& part, const BattleHud& hud, GameBattle& battle, Banners banners)
    : part_(part), hud_(hud), battle_(battle), banners_(banners) {}

void HeroCards::Add(int64_t card, const BattleEntityVars& hero) {
  // A number above 5 gets no entry, so Has answers false for it and at() would throw.
  if (card > most) return;
  const View view = part_.At("army/hero_card_anim", card);
  cards_.emplace(card, Card{.view = Kept(view),
                            .hpBar = Kept(view.At("hp_progress_bar/hp_progress")),
                            .energyBar = Kept(view.At("anger_progress_bar/anger_progress")),
                            .buildingId = hero.build_id,
                            .modelId = hero.model_id});
  SetLook(card, Look::Normal);
  ButtonOf(card).Enable("", true);
  cards_.at(card).hpBar.Width("", fullHpWidth);
  ShowEnergy(card, hero.cast_limit > 0);
  view.Text("lv_label", tr("loc_hero_level", hero.level));
  view.Color("lv_label", host::engine::white);
  if (const ct_hero* model = Table<ct_hero>().row(hero.model_id)) view.Picture("card_icon", model->battle_head_icon);
}

std::optional<int64_t> HeroCards::Find(int64_t buildingId) const {
  for (const auto& [number, card] : cards_) {
    if (card.buildingId == buildingId) return number;
  }
  return std::nullopt;
}

View HeroCards::ButtonOf(int64_t card) const { return part_.At("army/hero_card_btn", card); }

void HeroCards::SetLook(int64_t card, Look look) {
  const View& view = cards_.at(card).view;
  if (cards_.at(card).isOrdered) EndSkill(card);  // the animation whose end would do that is replaced
  RestCard(view, look);
  // Starts after RestCard, which holds the card still in "Push" and would stop it.
  if (look == Look::EnergyFull) view.Play("", "Push_anger");
  // Selected, Spent and EnergyFull leave the bars as they are; Dead hides them, and of the five
  // looks Normal alone brings them back.
  if (look != Look::Normal && look != Look::Dead) return;
  view.Show("hp_progress_bar", look == Look::Normal);
  view.Show("anger_progress_bar", look == Look::Normal);
}

void HeroCards::ConnectEnergy(int64_t card, const host::BattleEntity& hero) {
  ShowEnergy(card, true);
  battle_.ConnectEnergyBar(hero, cards_.at(card).energyBar.Node(), /*mode=*/0);
}

void HeroCards::ShowEnergy(int64_t card, bool isFull) {
  cards_.at(card).energyBar.Width("", isFull ? fullEnergyWidth : 0);
}

void HeroCards::ShowEnergyFull(int64_t card) {
  ShowEnergy(card, true);
  SetLook(card, Look::EnergyFull);
}

void HeroCards::ShowHp(int64_t card, const host::BattleVariables& hero) {
  cards_.at(card).hpBar.Width("", fullHpWidth * ShareOf(hero.getVarFloat("cur_hp"), hero.getVarFloat("max_hp")));
}

void HeroCards::ShowDeath(int64_t card) {
  constexpr uint32_t red = 0xFF5B4AFF;
  const View& view = cards_.at(card).view;
  view.Text("lv_label", tr("loc_troop_dead"));
  view.Color("lv_label", red);
  // Also ends a skill that was ordered from this card, so the other heroes can be ordered again.
  SetLook(card, Look::Dead);
}

void HeroCards::ShowSkill(int64_t card, const host::BattleVariables& hero) {
  cards_.at(card).view.Skin("", "anger");
  part_.PlayThen(fmt::format("army/hero_card_anim{}", card), "Release_anger", [this, card] {
    SetLook(card, Look::Spent);
    // SetLook has done this for a skill ordered from the card; one cast without an order, whose
    // isOrdered is false, needs it here.
    EndSkill(card);
  });
  PlaySKillEffect(hero.getVarInt("team_id") == host::GAME_ENTITY_TEAM::GAME_ENTITY_TEAM_PLAYER,
                  hero.getVarInt("model_id"));
}

void HeroCards::OrderSkill(int64_t card, bool isListedAsAttacker) {
  constexpr int64_t guideStepOfSkill = 1000;
  if (host::DataPlayer::IsInGuideStatus()) host::DataCountRecord::saveGuideStepValue(guideStepOfSkill);
  // The world counts slots from 0, so card 1 is slot 0.
  const int64_t status = battle_.GetWorld().triggerHeroSlot(isListedAsAttacker, card - 1, {});
  // A refused order leaves the flags and the button untouched, so the card can be tapped again;
  // the status is reported either way.
  if (status == host::GAME_INPUT_RETURN_STATUS::GAME_INPUT_SUCCEED) {
    skillIsPlaying_ = cards_.at(card).isOrdered = true;
    ButtonOf(card).Enable("", false);
  }
  ReportBattleInput(battle_.GetWorld(),
                    fmt::format("skill slot {} model {} status {}", card, cards_.at(card).modelId, status));
}

void HeroCards::EndSkill(int64_t card) {
  skillIsPlaying_ = cards_.at(card).isOrdered = false;
  ButtonOf(card).Enable("", true);
}

void HeroCards::PlaySKillEffect(bool isOwnSide, int64_t heroModelId) {
  constexpr double belowCenter = 50;
  const ct_hero* model = heroModelId > 0 ? Table<ct_hero>().row(heroModelId) : nullptr;
  if (!model) return;
  // With OneForEachSide, own heroes of models 7 and 9 share the key (true, 0) and so one banner;
  // with OneForEachHero they get (true, 7) and (true, 9).
  const std::pair key(isOwnSide, banners_ == Banners::OneForEachHero ? heroModelId : 0);
  if (!effectCache_.contains(key)) effectCache_.emplace(key, MakeBanner(part_));

  const View& banner = effectCache_.at(key);
  banner.Picture("hero_portrait", model->portrait, CommanderTexPool);
  banner.Text("name_label", Local::GetCommanderSkillName(model->skill1_id));
  // A reused banner was hidden when its last animation ended.
  banner.Show("", true);
  banner.Play("", "Push");
  banner.Skin("", isOwnSide ? "oneself" : "enemy");
  // On a screen 1200 wide the own banner stands at x -300 and the enemy's at 300.
  banner.Place("", {GetSafeAreaSize().width / 4 * (isOwnSide ? -1 : 1), -belowCenter});
}

void RestCard(const View& card, HeroCards::Look look) {
  card.Hold("", "Push", 0);
  card.Skin("", SkinOf(look));
}

void AnnounceCardPressed(int64_t card) {
  if (host::DataPlayer::IsInGuideStatus()) host::DataCountRecord::saveGuideStepValue();
  PushEvent(host::event_trigger_event_army_icon_pressed{.m_armyIconIndex = card});
}

}  // namespace game
