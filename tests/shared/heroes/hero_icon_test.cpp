#include "shared/heroes/hero_icon.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/heroes/hero_quality.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"

namespace game {
namespace {

struct Icons : HeroGame {
  Icons() {
    GivenRows<ct_hero>({{.hero_id = 10, .type = 2, .quality = 4, .up_star = 1, .icon = "card/10.png"}});
    GivenTable("ct_hero_color", "quality,star,awake,skin\n4,6,0,red\n4,6,1,red_awake");
  }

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

  ShowHeroCardIcon(view, {.heroModelId = 10, .star = 6, .isGrey = true});
  CHECK(seen.Skin("quality_frame_anim") == "grey");
  CHECK(seen.Animation("level_label_anim") == "grey");
  CHECK(seen.Text("lv_label").empty());
  CHECK(seen.Text("name_label") == name);
}

TEST_CASE_FIXTURE(Icons, "the second kind of card has the square head and no name") {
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

  icon.isAwake = false;
  ShowHeroSimpleHeadIcon(view, icon);
  CHECK(seen.Skin() == "card");
  CHECK(seen.Skin("frame_bottom") == "red");
}

TEST_CASE_FIXTURE(Icons, "a hero whom the tables lack has his level, and no picture of another") {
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

TEST_CASE("stars give a quality, which has a look only from 1 to 6") {
  std::string names;
  for (const int64_t star : {0, 2, 3, 4, 5, 6, 10, 11, 20})
    names += GetHeroQualityName(GetHeroQualityByStar(star)) + " ";
  CHECK(names == "C C B A S SS SS SSS SSS ");
  CHECK(GetHeroQualityColor4B(6) == 0xFFE746FF);
  CHECK(GetHeroQualitySkinName(0).empty());
  CHECK(GetHeroQualityBgSkinName(7).empty());
}

TEST_CASE("the third and the last talent of a road are large, and only learned ones have its colour") {
  CHECK(GetHeroAwakeTalentIconSkin({.road = 1, .level = 2, .isLearned = true}) == "blue1");
  CHECK(GetHeroAwakeTalentIconSkin({.road = 3, .level = 3, .isLearned = true, .isSelected = true}) == "yellow2_select");
  CHECK(GetHeroAwakeTalentIconSkin({.road = 2, .level = 7}) == "grey2");
  CHECK(GetHeroAwakeTalentColor(AwakeRoad::Skill).empty());
}

}  // namespace
}  // namespace game
