/*
 * Shows the skins of a model in a sideways list, with the picture, bonuses, progress and action of
 * the selected one. A tap on a cell stores the skin's id in the window's choice and redraws, and
 * everything else is drawn from Selected. Raise serves both activating a skin and taking it to a
 * higher level, while WearOrActivate chooses between Raise and wearing by the skin's level. What
 * follows a reply works without the page, since that may have been replaced by then.
 */
#include "core/jump_func.h"
#include "host/event_classes.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "shared/heroes/hero_text.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

constexpr ListLayout listLayout{.row = "popup_411_skin_row.ani", .isSideways = true};

/// What the skin's next level takes, the first one included.
struct Shards {
  int64_t owned;
  int64_t needed;

  bool AreEnough() const { return owned >= needed; }
  std::string Text() const {
    return fmt::format("{}{}/{}", AreEnough() ? "{C=#83f735}" : "{C=#ff6d5a}", owned, needed);
  }
};

Shards GetShards(const HeroSkin& skin) {
  const RowList<ct_hero_skin_level> levels = GetSkinLevelCfg(skin.cfg->id);
  // The current level is also the index of the row for the next one: level 0 reads levels[0], the
  // price of activation. Past the last row nothing is needed, so AreEnough answers true there.
  const bool hasNext = skin.level >= 0 && skin.level < std::ssize(levels);
  return {.owned = GetItemNum(skin.cfg->shard_id), .needed = hasNext ? levels[skin.level]->shard_num : 0};
}

void DrawName(const View& plate, const ct_hero_skin& skin) {
  // Qualities start at 1 and grades at 0, so quality 1 gives "initial" and quality 2 "green".
  plate.Skin("", GetGradeSkin(skin.quality - 1));
  plate.Text("name_label", tr(skin.name));
}

/// The first two count for having the skin. The third, or the last of even more, counts for wearing it.
void DrawBonuses(const View& panel, int64_t skinId, int64_t level) {
  constexpr size_t places = 3;
  const std::vector<HeroSkinAttr> now = GetHeroCurSkinAttr(skinId, level), next = GetHeroCurSkinAttr(skinId, level + 1);
  for (size_t place = 0; place < places; ++place) {
    const View line = panel.At("attribute", static_cast<int64_t>(place) + 1);
    line.Show("", place < now.size());
    if (place >= now.size()) continue;
    // With five bonuses the places show numbers 1, 2 and 5; with three, each shows its own. With
    // two, the third line is hidden above.
    const size_t index = place + 1 == places ? now.size() - 1 : place;
    const std::string& value = now[index].valueStr;
    line.Text("name_label", now[index].title);
    // A bonus that the next level does not list shows its present value alone, without a raise.
    line.Text("number_label", index < next.size() ? GetRaiseText("{C=#ffefda}" + value, next[index].valueStr) : value);
  }
  for (const char* label : {"none_label1", "none_label2"}) {
    // Clearing the text matters as much as setting it, because the labels keep what an earlier
    // selection wrote.
    panel.Text(label, now.empty() ? tr("loc_recommend_label3_7") : "");
  }
}

/// The city shows who attacks from a camp.
void TellCityOfNewLook(int64_t heroId) {
  for (const CampHeroEntry& camp : GetAttackHeroList()) {
    if (camp.hero.heroId != heroId) continue;
    // Ends at the first camp that has the hero. A hero in no camp sends no event.
    return PushEvent(host::event_change_hero{.buildId = camp.buildId, .m_heroData = camp.hero});
  }
}

/// The skins of the hero's model, with what the selected one gives and what can be done with it.
class SkinPage final : public Screen {
 public:
  SkinPage(WindowBase& window, HeroDetailChoice& choice) : Screen(window), choice_(choice) {
    Panel().Text("activate_label", tr("loc_hero_skin_activate_addition"));
    Panel().Text("wear_label", tr("loc_hero_skin_wear_addition"));
    OnButton("jihuo", [this] { WearOrActivate(); });
    OnButton("skin", [this] {
      // A skin at level 0 is activated by the other button, so this one leaves it alone.
      if (Selected().level > 0) Raise();
    });
  }

 private:
  View Panel() const { return At(HeroDetailNode::Skin); }

  HeroSkin Selected() const {
    const ct_hero_skin* chosen = GetHeroSkinCfgById(choice_.skinSelectId);
    // Without a valid choice the model's first skin is taken, so the model must have at least one.
    return ToHeroSkin(chosen ? *chosen : *GetHeroSkinCfgsById(choice_.modelId).at(0));
  }

  bool IsWorn(const HeroSkin& skin) const {
    const Hero* hero = choice_.Owned();
    return hero && GetHeroCurSkinId(*hero) == skin.cfg->id;
  }

  void UpdateUI() override {
    const HeroSkin skin = Selected();
    const int64_t maxLevel = GetHeroSkinMaxLevel(skin.cfg->id);
    // A model, or a skin not yet activated, is presented at its highest level. With a maximum of 5
    // it reads 5 of 5, and canRise is then false.
    const int64_t level = choice_.Owned() && skin.level > 0 ? skin.level : maxLevel;
    Picture(HeroDetailNode::SkinPicture, skin.cfg->res_ui, CommanderTexPool);
    DrawName(Panel().At("name_anim"), *skin.cfg);
    Panel().Text("lv_label", tr("loc_hero_level_ui", level, maxLevel));
    DrawProgress(skin, /*canRise=*/level < maxLevel);
    DrawBonuses(Panel(), skin.cfg->id, level);
    DrawAction(skin);
    skins_.Show(GetHeroSkinList(choice_.modelId));
  }

  void DrawProgress(const HeroSkin& skin, bool canRise) {
    const View panel = Panel();
    // When the skin cannot rise, the empty value stands for 0 of 0, which fills the bar. AreEnough
    // is true for it as well, but the red dot sits under the button, which is hidden.
    const Shards shards = canRise ? GetShards(skin) : Shards{};
    const std::string count = fmt::format("{{T=rich/shard_skin_rich_{}.png}}{}", skin.cfg->shard_id, shards.Text());
    panel.Text("progress_label", canRise ? count : tr("loc_hero_skin_levelup_max"));
    ShowBar(panel.At("bar/progress"), shards.owned, shards.needed);
    panel.Show("up_btn", canRise);
    panel.Show("up_btn/red_dot", shards.AreEnough());
  }

  void DrawAction(const HeroSkin& skin) {
    const View panel = Panel(), button = panel.At("action_btn");
    const bool isOwned = skin.level > 0;
    // There is nothing to do for a mere model or for the skin that is being worn. A skin not yet
    // activated keeps the button even without enough shards, since it then leads to their source.
    button.Show("", choice_.Owned() && !(isOwned && IsWorn(skin)));
    panel.Show("shards", choice_.Owned() && !isOwned);
    if (isOwned) {
      button.Skin("", "blue_kc1");
      return button.Text("btn_label", tr("loc_guild_transform_button_transform"));
    }
    const Shards shards = GetShards(skin);
    panel.Picture("shards/icon", fmt::format("ui_package/shard_skin_pack_{}.png", skin.cfg->shard_id));
    panel.Text("shards/number_label", shards.Text());
    button.Skin("", shards.AreEnough() ? "green_kc1" : "blue_kc1");
    button.Text("btn_label", tr(shards.AreEnough() ? "loc_collection_activate" : "loc_recommend_source"));
  }

  void DrawSkin(const HeroSkin& skin, const Row& cell) {
    const char* forOwner = skin.level == 0 ? "locked" : skin.isUp ? "upgrade" : "ordinary";
    cell.Skin("", choice_.Owned() ? forOwner : "ordinary");
    // Compares the addresses of the config rows, not their ids, so both must come from the same
    // table.
    cell.Show("select", skin.cfg == Selected().cfg);
    cell.Picture("icon", skin.cfg->res_ui_small, CommanderTexPool);
    DrawName(cell.At("name_anim"), *skin.cfg);
    cell.Show("using", IsWorn(skin));
    cell.Text("using/name_label", tr("loc_using"));
    cell.OnButton("res", [this, skinId = skin.cfg->id] {
      choice_.skinSelectId = skinId;
      Redraw();
    });
  }

  void WearOrActivate() {
    const HeroSkin skin = Selected();
    // Level 0 means not activated, and that costs shards, so it goes through Raise instead of the
    // request to wear.
    if (skin.level == 0) return Raise();
    if (!choice_.Owned() || IsWorn(skin)) return;
    RequestHeroSkinOpen(choice_.heroId, skin.cfg->id, [heroId = choice_.heroId] { TellCityOfNewLook(heroId); });
  }

  void Raise() {
    const HeroSkin skin = Selected();
    const int64_t skinId = skin.cfg->id, level = skin.level + 1;
    // From level 0 this asks for level 1, which is the activation. At the highest level it asks
    // for nothing.
    if (!choice_.Owned() || level > GetHeroSkinMaxLevel(skinId)) return;
    if (!GetShards(skin).AreEnough()) {
      OpenSourceJumpView(SourceKind::Item, skin.cfg->shard_id);
      return;
    }
    // The reply may find another page in place of this one, so the callback holds the ids by value
    // and redraws through the window.
    RequestHeroSkinUp(skinId, level, [skinId, level, redraw = OwnWindow().ThenRedraw()] {
      redraw();
      OpenHeroSkinActOrUpView(skinId, level);
    });
  }

  HeroDetailChoice& choice_;
  List<HeroSkin> skins_{*this, fmt::format("{}/slider", HeroDetailNode::Skin), listLayout, &SkinPage::DrawSkin};
};

}  // namespace

std::shared_ptr<Screen> MakeHeroSkinPage(WindowBase& window, HeroDetailChoice& choice) {
  return std::make_shared<SkinPage>(window, choice);
}

}  // namespace game
