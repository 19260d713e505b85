/*
 * Checks when the red dots of a hero, the handbook, skins and composing light up, and how they add
 * up to the dot on the HUD. The Dots fixture sets up one hero that has exactly enough for four
 * kinds of growth, so taking away a single thing must switch off the dots that depend on it. The
 * cases change the shared game state directly and ask the dot functions again without any refresh
 * in between. Read marks, camps and the handbook have cases of their own, the last with a plain
 * roster.
 */
#include "records/heroes/data_hero_red_points.h"
#include "host/small/world/city.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_hero_camp.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_item.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using host::small::player;
constexpr int64_t stageItem = 140410001, fourStarItem = 140340401, skinShard = 900;

void SetHeadquarters(int64_t level) {
  host::small::city.buildings = {
      {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base, .level = level}};
}

// Edits a copy and stores it again, since the change reaches the roster only through Put.
void Change(int64_t heroId, const std::function<void(Hero&)>& change) {
  Hero hero = HeroGame::Owned(heroId);
  change(hero);
  gHeroData.heroes.Put(hero);
}

// Writes the same camp on every call, so a later call replaces the heroes of the earlier one; 0
// leaves a place empty.
void PutInCamp(int64_t attacker, int64_t defender = 0) {
  UpdateCampRecords({{.bid = 50, .attackHeroId = attacker, .defenseHeroId = defender}});
}

// Model 10 can gain stars and has a friendship, and has stages on request; model 20 serves as
// material and as the friend.
void GivenModels(bool haveStages) {
  ct_hero raised{.hero_id = 10, .quality = 4, .friendship2_id = 7};
  raised.up_star = 1;
  raised.up_stage = haveStages;
  GivenRows<ct_hero>({raised, {.hero_id = 20, .quality = 4}});
}

/// Hero 1 stands in a camp and has just enough for a level, a stage, a star and a friendship.
struct Dots : HeroGame {
  Dots() {
    GivenModels(/*haveStages=*/true);
    // The headquarters level from which the stage dot may show: at 6 it does, at 5 it does not.
    GivenRows<ct_battle_config>({{.id = 235, .value = "6"}});
    // Level 10 needs 150 experience and hero 1 has 30. The missing 120 is exactly two items of 10
    // and one of 100. Level 11 has a cheap row, so at level 10 it is max_level in the star table
    // that holds the hero back.
    GivenTable("ct_hero_level", "quality,level,exp\n4,1,0\n4,9,0\n4,10,150\n4,11,10");
    // Stage 1 takes all the gold and wood the fixture gives. Stage 2 has no cost, so a hero at
    // stage 1 is stopped by max_stage and not by its price.
    GivenTable("ct_hero_stage", "quality,stage,cost_res\n4,1,\"1,100|2,200\"\n4,2,");
    // Going from star 5 to 6 needs headquarters 8, one copy of three stars (hero 2), three cards
    // of four stars (heroes 3 and 4 and the item) and 300 oil. The row for star 7 asks for
    // nothing, yet a hero at star 6 must show no dot.
    GivenTable("ct_hero_star",
               R"(quality,star,max_level,max_stage,base_level,self_star,self_num,other_star,other_num,res
4,3,10,1,0,0,0,0,0,
4,4,10,1,0,0,0,0,0,
4,5,10,1,0,0,0,0,0,
4,6,10,1,8,3,1,4,3,"3,300"
4,7,10,1,0,0,0,0,0,)");
    // Asks for 400 iron, five stars of the hero itself and a hero of model 20 with at least four.
    GivenTable("ct_hero_friendship", "id,level,res,star,other1_star\n7,1,\"4,400\",5,\"20,4\"");
    GivenRows<ct_item>({{.ID = heroExpItems[0], .item_para1 = 10},
                        {.ID = heroExpItems[2], .item_para1 = 100},
                        {.ID = stageItem, .item_para3 = 9}});

    GivenHeroes({{.heroId = 1, .modelId = 10, .level = 9, .exp = 30, .star = 5},
                 {.heroId = 2, .modelId = 10, .level = 1, .star = 3},
                 {.heroId = 3, .modelId = 20, .level = 1, .star = 4},
                 {.heroId = 4, .modelId = 20, .level = 1, .star = 4}});
    GivenItems({{heroExpItems[0], 2}, {heroExpItems[2], 1}, {fourStarItem, 1}});
    player.gold = 100, player.wood = 200, player.oil = 300, player.iron = 400;
    SetHeadquarters(8);
    PutInCamp(1);
  }

  // Names the lit dots in a fixed order, so that one comparison covers all four. Friendship takes
  // no hideRead because it has no read mark.
  static std::string DotsOfHero(bool hideRead = true) {
    const Hero& hero = Owned(1);
    Texts dots;
    if (IsShowHeroUpgradeRedPoint(hero, hideRead)) dots.push_back("level");
    if (IsShowHeroStageRedPoint(hero, hideRead)) dots.push_back("stage");
    if (IsShowHeroStarRedPoint(hero, hideRead)) dots.push_back("star");
    if (IsShowHeroFriendshipRedPoint(hero)) dots.push_back("friendship");
    return fmt::to_string(fmt::join(dots, " "));
  }
};

void Lock(int64_t heroId) {
  Change(heroId, [](Hero& hero) { hero.isLock = true; });
}
void SetStar(int64_t heroId, int64_t star) {
  Change(heroId, [=](Hero& hero) { hero.star = star; });
}
/// No material for a stage is left: one hero is locked, one in a camp, and one has too many stars.
void BindAllMaterial() {
  ModifyItemNum(fourStarItem, -1);
  Lock(2);
  // Hero 1 keeps its place in the camp, otherwise its own level and stage dots would go out for
  // another reason. Heroes 3 and 4 still count as friends, so the friendship dot stays.
  PutInCamp(1, 3);
  SetStar(4, 6);
}

TEST_CASE_FIXTURE(Dots, "each condition of a hero's dots switches off its own dot, at once") {
  // Several changes put out more than one dot: leaving the camp hides everything but the
  // friendship, and headquarters 5 is too low for both the stage (6) and the star (8). Friends
  // lowered to three stars also fail as cards for the star. Material for a stage is easier to find
  // than for a star: any one of the stage item, the star item or a free hero of five stars will
  // do.
  const struct {
    const char* name;
    Action change;
    std::string dots;
  } cases[] = {
      {"in no camp", [] { PutInCamp(0); }, "friendship"},
      {"defending", [] { PutInCamp(0, 1); }, "level stage star friendship"},
      {"in symbiosis", [] { Change(1, [](Hero& hero) { hero.symbiosis = true; }); }, "star friendship"},

      {"one experience item short", [] { ModifyItemNum(heroExpItems[0], -1); }, "stage star friendship"},
      {"no experience missing", [] { Change(1, [](Hero& hero) { hero.exp = 150; }); }, "stage star friendship"},
      {"at the level cap", [] { Change(1, [](Hero& hero) { hero.level = 10, hero.exp = 0; }); },
       "stage star friendship"},

      {"short of the stage's second resource", [] { --player.wood; }, "level star friendship"},
      {"of a model without stages", [] { GivenModels(/*haveStages=*/false); }, "level star friendship"},
      {"at the stage cap", [] { Change(1, [](Hero& hero) { hero.stage = 1; }); }, "level star friendship"},
      {"headquarters just enough for stages", [] { SetHeadquarters(6); }, "level stage friendship"},
      {"headquarters too low for stages", [] { SetHeadquarters(5); }, "level friendship"},
      {"no material", BindAllMaterial, "level friendship"},
      {"only a stage item", [] { BindAllMaterial(), ModifyItemNum(stageItem, 1); }, "level stage friendship"},
      {"only a star item", [] { BindAllMaterial(), ModifyItemNum(fourStarItem, 1); }, "level stage friendship"},
      {"only a hero of five stars", [] { BindAllMaterial(), SetStar(4, 5); }, "level stage friendship"},

      {"short of the star's resource", [] { --player.oil; }, "level stage friendship"},
      {"at the highest star", [] { SetStar(1, 6); }, "level stage friendship"},
      {"the copy is locked", [] { Lock(2); }, "level stage friendship"},
      {"the copy has other stars", [] { SetStar(2, 4); }, "level stage friendship"},
      {"the copy is of another model", [] { Change(2, [](Hero& hero) { hero.modelId = 20; }); },
       "level stage friendship"},
      {"a card is locked", [] { Lock(3); }, "level stage friendship"},
      {"a card stands in a camp", [] { PutInCamp(1, 3); }, "level stage friendship"},
      {"a card is gone", [] { DeleteOneHero(3); }, "level stage friendship"},
      {"an item replaces it", [] { DeleteOneHero(3), ModifyItemNum(fourStarItem, 1); }, "level stage star friendship"},

      {"short of the friendship's resource", [] { --player.iron; }, "level stage star"},
      {"at its last level", [] { Change(1, [](Hero& hero) { hero.friendships[7] = 1; }); }, "level stage star"},
      {"too few stars of its own", [] { SetStar(1, 4); }, "level stage star"},
      {"the friends have too few", [] { SetStar(3, 3), SetStar(4, 3); }, "level stage"},
  };
  for (const auto& example : cases) {
    // The test framework runs the whole case again for each subcase, fixture included, so changes
    // do not pile up. It tells subcases on the same line apart by name, so every name in the table
    // must be unique.
    SUBCASE(example.name) {
      // Guards the starting point: without it, a dot that was never lit would pass as switched
      // off.
      REQUIRE(DotsOfHero() == "level stage star friendship");
      example.change();
      CHECK(DotsOfHero() == example.dots);
    }
  }
}

TEST_CASE_FIXTURE(Dots, "a friendship lights the card and the HUD only for a hero in a camp") {
  // Without items and with neither gold nor oil, the friendship is the only dot left to light the
  // card and the HUD.
  GivenItems({});
  player.gold = player.oil = 0;
  REQUIRE(DotsOfHero() == "friendship");
  CHECK(IsShowHeroRedPoint(Owned(1)));
  CHECK(IsShowHudHeroRedPoint());

  PutInCamp(0);
  // The flag makes the difference: without it the friendship dot also shows for a hero outside the
  // camps, as the table above expects.
  CHECK_FALSE(IsShowHeroFriendshipRedPoint(Owned(1), /*onlyInCamp=*/true));
  CHECK_FALSE(IsShowHeroRedPoint(Owned(1)));
  CHECK_FALSE(IsShowHudHeroRedPoint());
}

TEST_CASE_FIXTURE(Dots, "a dot that was read stays off where marks count, until the next login") {
  // Puts out the friendship dot, which cannot be marked as read and would keep the HUD lit.
  player.iron = 0;
  ForgetEvents();
  ReadHeroStageRedPointRead(1);
  ReadHeroStarRedPointRead(2);
  // Three calls raise two events, as hero id 0 is passed over. The mark of hero 2 does not touch
  // the star dot of hero 1.
  ReadHeroStarRedPointRead(0);
  CHECK(DotsOfHero() == "level star");
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_redpoint_upgrade) == 2);

  ReadHeroUpgradeRedPointRead(1);
  CHECK(DotsOfHero() == "star");
  ReadHeroStarRedPointRead(1);
  CHECK_FALSE(IsShowHudHeroRedPoint());
  CHECK(DotsOfHero(/*hideRead=*/false) == "level stage star");
  CHECK(IsShowHeroRedPoint(Owned(1), /*hideRead=*/false));

  // Forgets the marks but not the roster or the resources, so the same three dots return.
  ResetLoginRecords();
  CHECK(DotsOfHero() == "level stage star");
}

TEST_CASE_FIXTURE(Dots, "a skin that can rise lights every hero of its model, and the HUD while there is one") {
  // Takes hero 1 out of the camp, so that nothing but the skin can light the HUD.
  PutInCamp(0);
  GivenRows<ct_hero_skin>({{.id = 5, .hero_id = 20, .shard_id = skinShard}});
  GivenRows<ct_hero_skin_level>({{.id = 5, .level = 1}, {.id = 5, .level = 2, .shard_num = 3}});
  UpdateHeroSkinList({{5, 1}});
  CHECK_FALSE(IsShowHudHeroRedPoint());

  ModifyItemNum(skinShard, 3);
  CHECK(IsShowHeroRedPoint(Owned(4)));
  CHECK_FALSE(IsShowHeroRedPoint(Owned(2)));
  CHECK(IsShowHudHeroRedPoint());

  // Heroes 3 and 4 are the only ones of model 20; the skin can still rise, but no hero is left to
  // carry its dot.
  DeleteOneHero(3);
  DeleteOneHero(4);
  CHECK_FALSE(IsShowHudHeroRedPoint());
}

TEST_CASE_FIXTURE(HeroGame, "the handbook's dot shows a star to claim, then an awakening, or a new model") {
  using namespace HandbookStarState;
  constexpr int64_t rising = 1, fixed = 2, neverAwake = 3, withoutPage = 4, ready = HandbookAwakenState::Claimable;
  GivenTable("ct_hero", "hero_id,up_star,is_awake\n1,1,1\n2,0,1\n3,1,0\n4,1,1");
  GivenTable("ct_hero_collection", "hero_id,star\n1,5\n2,5\n3,5");
  // A claimable star counts even below a claimed one. An awakening waits for star 6 on a model
  // that can gain stars, but for one that cannot, star 5 is enough; a model without a page never
  // lights the dot.
  const std::vector<std::pair<HandbookRecord, bool>> cases{
      {{rising, {}}, false},
      {{rising, {{5, Claimable}}}, true},
      {{rising, {{4, Claimed}, {5, Claimable}}}, true},
      {{rising, {{4, Claimable}, {5, Claimed}}}, true},
      {{rising, {{5, Claimed}}, ready}, false},  // not at the highest star yet
      {{rising, {{6, Claimed}}, ready}, true},
      {{rising, {{6, Claimed}}, HandbookAwakenState::Awakened}, false},
      {{fixed, {{5, Claimed}}, ready}, true},
      {{neverAwake, {{6, Claimed}}, ready}, false},
      {{withoutPage, {{5, Claimable}}}, false},
  };
  for (size_t i = 0; i < cases.size(); ++i) {
    CAPTURE(i);
    const auto& [book, isShown] = cases[i];
    // Replaces all books, so no case inherits a star from the one before.
    gHeroData.books = {{book.modelId, book}};
    CHECK(IsShowCollectionRedPoint() == isShown);
    CHECK(IsShowHudHeroRedPoint() == isShown);
  }

  // The last book left by the loop lights nothing, so the dot comes from the new hero, whose model
  // has a page but no book yet.
  UpdateOneHeroData({.heroId = 1, .modelId = rising});
  CHECK(IsShowCollectionRedPoint());
}

TEST_CASE_FIXTURE(HeroGame, "the compose dot needs six free heroes of one quality") {
  GivenTable("ct_hero", "hero_id,quality\n1,1\n2,2");
  std::vector<HeroRecord> heroes;
  // Five heroes of quality 1 and six of quality 2. Locking one of the six leaves five of each,
  // which is too few although ten heroes are free in total.
  for (int64_t heroId = 1; heroId <= 11; ++heroId) heroes.push_back({.heroId = heroId, .modelId = heroId <= 5 ? 1 : 2});
  GivenHeroes(heroes);
  CHECK(CanComposeHero());
  CHECK(IsShowHudHeroRedPoint());

  Lock(11);
  CHECK_FALSE(CanComposeHero());
}

}  // namespace
}  // namespace game
