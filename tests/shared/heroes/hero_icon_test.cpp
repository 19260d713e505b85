/*
 * Checks the drawing of hero cards, heads, stars, skills, figures and bars. The fixture builds one
 * node; a case draws on it through view and reads the result back through seen. Because several
 * drawings land on the same node, the cases also show what a later one must clear and what it
 * leaves alone. The last two cases need no node, as they map stars, qualities and talents straight
 * to names and colours.
 */
#include "shared/heroes/hero_icon.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/small/screen/display.h"
#include "records/heroes/hero_quality.h"
#include "tables/ct_hero_skill.h"
#include "tables/ct_hero_skin.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"

namespace game {
namespace {

struct Icons : HeroGame {
  Icons() {
    GivenRows<ct_hero>({{.hero_id = 10, .type = 2, .quality = 4, .up_star = 1, .icon = "card/10.png"}});
    // The two rows differ in awake alone, so the skin shown tells whether the awakening was taken
    // into account.
    GivenTable("ct_hero_color", "quality,star,awake,skin\n4,6,0,red\n4,6,1,red_awake");
  }

  /// A filled place is "*", a grey one "g", an empty one "o"; a hidden one is left out.
  static std::string Stars(const Seen& row) {
    // at() throws for an animation that is not listed, so a place with an unexpected look fails
    // the case.
    const std::map<std::string, char> signs{{"star", '*'}, {"star_grey", 'g'}, {"star_di", 'o'}};
    std::string stars = row.Skin("star_anim1") + " ";
    for (const char* place : {"star_anim1", "star_anim2", "star_anim3", "star_anim4", "star_anim5"}) {
      if (row.Shows(place)) stars += signs.at(row.Animation(place));
    }
    return stars;
  }

  // Members are built in this order: view refers to the node and seen to view, so the node has to
  // come first.
  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("hero_card.ani");
  const View view{*node};
  const Seen seen{view};
  HeroIcon icon = ToHeroIcon({.modelId = 10, .level = 30, .star = 6, .stage = 2, .awakes = {{4, 1}}}, "card");
};

TEST_CASE_FIXTURE(Icons, "a card shows the hero, and loses its level and colours when it is drawn without") {
  const std::string name = Local::GetCommanderName(10);
  ShowHeroCardIcon(view, icon);
  CHECK(seen.Skin() == "card");
  CHECK(node->getAnimation().isHeld);
  CHECK(seen.Picture("head_card_icon") == "card/10.png");
  CHECK(seen.Skin("card_bottom") == "red_awake");
  CHECK(seen.Skin("level_label_anim") == "s");
  CHECK(seen.Skin("skill_label_anim") == "label2");
  CHECK(seen.Text("lv_label") == "loc_hero_level(30)");
  CHECK(seen.Text("name_label") == name + " +2");
  CHECK_FALSE(seen.Shows("lock"));

  // Drawn over the card above with neither level nor stage, so the old level and the " +2" have to
  // go.
  ShowHeroCardIcon(view, {.heroModelId = 10, .star = 6, .isGrey = true});
  CHECK(seen.Skin("quality_frame_anim") == "grey");
  CHECK(seen.Animation("level_label_anim") == "grey");
  CHECK(seen.Text("lv_label").empty());
  CHECK(seen.Text("name_label") == name);
}

TEST_CASE_FIXTURE(Icons, "the second kind of card has the square head and no name") {
  // A text put there beforehand shows that this card leaves the label alone rather than emptying
  // it.
  view.Text("name_label", "before");
  ShowSquareHeroCard(view, icon);
  CHECK(seen.Picture("head_card_icon") == "hero_head_icon_square/10.png");
  CHECK(seen.Text("name_label") == "before");
}

TEST_CASE_FIXTURE(Icons, "a grey head takes a look of its own, and a simple head is never grey") {
  icon.isGrey = true;
  ShowHeroHeadIcon(view, icon);
  CHECK(seen.Skin() == "ordinary_unlocked");
  CHECK(seen.Skin("frame_bottom") == "grey");
  CHECK(seen.Text("number_label") == "loc_hero_level(30)");
  CHECK_FALSE(seen.Shows("reduce_anim"));

  // isGrey is still set here, yet the frame keeps a colour; without the awakening it is that of
  // the row with awake 0.
  icon.isAwake = false;
  ShowHeroSimpleHeadIcon(view, icon);
  CHECK(seen.Skin() == "card");
  CHECK(seen.Skin("frame_bottom") == "red");
}

TEST_CASE_FIXTURE(Icons, "a hero whom the tables lack has his level, and no picture of another") {
  // One list needs one type, so the four functions share a signature. Each draws a known hero
  // first, so that an empty picture afterwards proves the old one was cleared.
  for (const auto show : {ShowHeroCardIcon, ShowSquareHeroCard, ShowHeroHeadIcon, ShowHeroSimpleHeadIcon}) {
    show(view, icon);
    REQUIRE(seen.Picture("head_card_icon") != "");
    show(view, {.heroModelId = 99, .level = 7});
    CHECK(seen.Picture("head_card_icon") == "");
    CHECK(seen.Skin("quality_frame_anim") == "");
  }
  CHECK(seen.Text("lv_label") == "loc_hero_level(7)");
  CHECK(seen.Text("number_label") == "loc_hero_level(7)");
}

TEST_CASE_FIXTURE(Icons, "five places show up to twenty stars") {
  // Each five stars have a skin of their own, and the places start again: 7 is the second star of
  // gold, 11 the first of red, 16 the first of senior, and 21 stops at the full 20. The second
  // value asks for empty places, which 7 shows even without it; the third turns filled places
  // grey.
  const std::pair<HeroStars, std::string> cases[] = {
      {{0, true}, "rhomb ooooo"}, {{3, false}, "rhomb ***"},    {{3, true, true}, "rhomb gggoo"},
      {{5, true}, "rhomb *****"}, {{7, false}, "gold **ooo"},   {{10, true}, "gold *****"},
      {{11, true}, "red *oooo"},  {{16, true}, "senior *oooo"}, {{21, true}, "senior *****"}};
  for (const auto& [stars, shown] : cases) {
    ShowHeroStars(view, stars);
    CHECK(Stars(seen) == shown);
  }
}

TEST_CASE_FIXTURE(Icons, "a skill shows its level once it is unlocked, and no skill shows nothing") {
  GivenRows<ct_hero_skill>({{.id = 7, .icon = "skill.png"}});
  UpdateSkillIcon(view, {.skillId = 0, .isNew = true});
  CHECK_FALSE(seen.Shows(""));
  UpdateSkillIcon(view, {.skillId = 7, .level = 2, .isUnlock = false});
  CHECK(seen.Skin() == "skill_gray");
  CHECK_FALSE(seen.Shows("new"));
  UpdateSkillIcon(view, {.skillId = 7, .level = 2});
  CHECK(seen.Skin() == "skill");
  CHECK(seen.Says("loc_hero_level(2)"));
}

TEST_CASE_FIXTURE(Icons, "a hero's figure aims if it can, and otherwise turns its body and its turret") {
  GivenRows<ct_hero_skin>({{.id = 1, .model_name = "soldier.ani"}, {.id = 2, .model_name = "tank.ani"}});
  // The tank cannot aim and falls back to idle, where body and turret turn together; there the
  // opposite direction is F8, while an aiming body has F4 for it.
  host::small::LayoutNode("tank.ani").missingAnimations = {"aim"};
  const std::tuple<int64_t, Facing, std::string> cases[] = {{1, Facing::RightTop, "aim F0 "},
                                                            {1, Facing::LeftBottom, "aim F4 "},
                                                            {2, Facing::RightTop, "idle F0 F0"},
                                                            {2, Facing::LeftBottom, "idle F8 F8"}};
  for (const auto& [skinId, facing, pose] : cases) {
    UpdateHeroModelIcon(view, {.skinId = skinId}, facing);
    CHECK(fmt::format("{} {} {}", seen.Animation(), seen.Skin("body"), seen.Skin("turret")) == pose);
  }
}

TEST_CASE_FIXTURE(Icons, "a hero's bar has the head of its model, and empty places only if its star can rise") {
  // The two models differ in up_star, which decides whether three stars are followed by two empty
  // places.
  GivenRows<ct_hero>({{.hero_id = 301, .up_star = 1}, {.hero_id = 302}});
  GivenRows<ct_player_head>({{.id = 301, .icon = "301.png"}, {.id = 302, .icon = "302.png"}});
  GivenRows<ct_player_frame>({{.id = 10000}});
  for (const auto& [modelId, stars] : {std::pair(301, "rhomb ***oo"), {302, "rhomb ***"}}) {
    UpdateHeroHpBar(view, {.modelId = modelId, .level = 20, .star = 3, .stage = 2});
    CHECK(seen.Text("name_label") == fmt::format("loc_hero_name_{}+2", modelId));
    CHECK(seen.Picture("hero_head/player_head") == fmt::format("{}.png", modelId));
    CHECK(seen.Text("hero_head/lv_label") == "loc_hero_level(20)");
    CHECK(Stars(seen) == stars);
  }
}

TEST_CASE("stars give a quality, which has a look only from 1 to 6") {
  std::string names;
  // Both ends of the wide bands are tried: 6 and 10 give SS, 11 and 20 give SSS.
  for (const int64_t star : {0, 2, 3, 4, 5, 6, 10, 11, 20})
    names += GetHeroQualityName(GetHeroQualityByStar(star)) + " ";
  CHECK(names == "C C B A S SS SS SSS SSS ");
  CHECK(GetHeroQualityColor4B(6) == 0xFFE746FF);
  CHECK(GetHeroQualitySkinName(0).empty());
  CHECK(GetHeroQualityBgSkinName(7).empty());
}

TEST_CASE("the third and the last talent of a road are large, and only learned ones have its colour") {
  // The ending 2 marks the large talents, here levels 3 and 7, and 1 the small one; the unlearned
  // one is grey.
  CHECK(GetHeroAwakeTalentIconSkin({.road = 1, .level = 2, .isLearned = true}) == "blue1");
  CHECK(GetHeroAwakeTalentIconSkin({.road = 3, .level = 3, .isLearned = true, .isSelected = true}) == "yellow2_select");
  CHECK(GetHeroAwakeTalentIconSkin({.road = 2, .level = 7}) == "grey2");
  CHECK(GetHeroAwakeTalentColor(AwakeRoad::Skill).empty());
}

}  // namespace
}  // namespace game
