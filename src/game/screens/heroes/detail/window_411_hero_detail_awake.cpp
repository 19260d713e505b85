/*
 * Lets the player look through a hero's awakening talents, pay for the next one and finally wake
 * the skill. A press on the map goes through Select, which stores the node that the panel, the
 * cost and the button all depend on. The press on the main button runs through AwakeHeroTalent,
 * the dialogs of the material slots and Send, which ends in the request. The selection can change
 * on the way, so it is checked again before sending. The same page also serves models that are not
 * owned, which count as fully learned.
 */
#include "core/network.h"
#include "core/text/stringutils.h"
#include "screens/heroes/detail/window_411_hero_detail_awake_map.h"
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include "screens/heroes/growth/hero_material_slots.h"
#include "screens/heroes/growth/hero_talent.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_text.h"
#include "ui/lists/scroll_page.h"

namespace game {
namespace {

// The skill is treated as a road of its own with a single level, so that it shares selection,
// progress and cost with the talents.
constexpr AwakeNode awakeSkill{AwakeRoad::Skill, 1};

enum class Progress {
  Learned,
  Next,     // has its button, which for the skill refuses until all roads are complete
  Later,    // a talent before it is missing
  NotOpen,  // the game has no awakening skill for this model yet
};

Progress GetProgress(const HeroState& hero, const AwakeNode& node) {
  const int64_t learned = GetLearnedLevel(hero, node.road);
  // With 3 talents learned on a road, level 3 is Learned, 4 is Next and 5 is Later.
  if (node.level <= learned) return Progress::Learned;
  // Tested after the learned level, so a model that counts as awakened stays Learned even without
  // a skill in its row.
  if (node.IsSkill() && hero.heroConfig->awake_skill == 0) return Progress::NotOpen;
  return node.level == learned + 1 ? Progress::Next : Progress::Later;
}

// Equality is enough, since the count runs over the roads from 1 to LastTalents and cannot exceed
// their number.
bool AreRoadsComplete(const HeroState& hero) { return CountCompleteRoads(hero) == AwakeRoad::LastTalents; }

void DrawAttribute(const TalentAttribute& attribute, const Row& line) {
  line.Text("name_label", tr(attribute.attrDesc));
  line.Text("number_label", attribute.SignedValue());
}

void DrawRoad(const View& line, const HeroState& hero, int64_t road) {
  constexpr int64_t last = AwakeRoad::MaxLevel;
  const int64_t learned = GetLearnedLevel(hero, road);
  // The icon is that of the road's last talent and is drawn as learned whatever the progress; the
  // arrow, the number and the bar tell how far the hero is.
  DrawTalentIcon(line.At("icon_anim"), hero, {road, last},
                 GetHeroAwakeTalentIconSkin({road, last, /*isLearned=*/true}));
  line.Skin("arrow", learned >= last ? GetHeroAwakeTalentColor(road) : "white");
  line.Text("number_label", fmt::format("{}/{}", learned, last));
  ShowBar(line.At("bar/progress"), learned, last);
}

/// The first skill as it was, and what the awakening adds.
void DrawSkillDescription(const View& area, const HeroState& hero) {
  constexpr double margin = 6, gap = 12;
  ScrollPage text(area);
  // Both texts go through the same description for skill 1, so that they are filled in from the
  // same hero. The lambda refers to locals and must not outlive this function.
  const auto add = [&](const std::string& script) {
    text.AddText("popup_411_awake_word.ani", "desc_label", DescribeHeroSkill(script, hero, 1));
  };
  text.AddSpace(margin);
  add(Local::GetHeroSkillDesc(hero.heroConfig->skill1_id));
  // Without a row for the awakening only the first skill is described.
  if (const ct_hero_awake* awakening = GetHeroAwakeCfg(hero.heroConfig->hero_id, awakeSkill.road, awakeSkill.level)) {
    text.AddSpace(gap);
    add(tr(awakening->desc));
  }
  text.AddSpace(margin);
}

/// The map of talents, and beside it the one that is selected.
class AwakePage final : public Screen {
 public:
  AwakePage(WindowBase& window, const HeroDetailChoice& choice) : Screen(window), choice_(choice) {
    for (int64_t road = 1; road <= AwakeRoad::LastTalents; ++road) {
      // The road is captured by value, as the loop changes it; the button's id gives the level.
      OnButton(GetHeroAwakeTalentColor(road), {AwakeRoad::MaxLevel},
               [this, road](const Button& talent) { Select({road, talent.id}); });
    }
    OnButton("skill", [this] { Select(awakeSkill); });
    OnButton("qianwang", [this] { AwakeHeroTalent(); });
    OnButton("tianjia", {HeroMaterialSlots::count, fmt::format("{}/cost/material", HeroDetailNode::Awake)},
             [this](const Button& slot) {
               if (const std::optional<HeroGrowthStep> step = GetStep()) slots_.Pick(*step, slot.id);
             });
    OnButton("awaken", [this](const Button& button) {
      // The tip serves only until the skill is learned, when DrawSkill puts the full description
      // on the panel instead.
      const HeroState hero = choice_.State();
      if (GetProgress(hero, awakeSkill) != Progress::Learned) ShowSkillTipsIfAny(button.view, hero, 1);
    });
    OnDrag({.onBegin = [this](const Drag& drag) { BeginDrag(drag); },
            .onMove =
                [this](const Drag& drag) {
                  if (isDraggingMap_) map_.FollowDrag(drag);
                }});
  }

 private:
  View Panel() const { return At(HeroDetailNode::Awake); }

  /// A finger on the panel scrolls its lists.
  void BeginDrag(const Drag& drag) {
    // Decided once, when the finger goes down, and kept for the whole drag. With nothing selected
    // the panel is hidden, so a drag may start anywhere.
    isDraggingMap_ = !selected_ || !Panel().Contains("", drag.start);
    map_.BeginDrag();
  }

  void Select(const AwakeNode& node) {
    selected_ = node;
    // The chosen materials belong to the cost of the node selected before, and must not be spent
    // on the new one.
    slots_.Clear();
    map_.MoveTo(node);
    Redraw();
  }

  const ct_hero_awake* SelectedRow() const {
    // Null both without a selection and when the table has no row for the node, which callers must
    // handle.
    return selected_ ? GetHeroAwakeCfg(choice_.modelId, selected_->road, selected_->level) : nullptr;
  }

  /// Absent unless something is selected that is still to be had.
  std::optional<HeroGrowthStep> GetStep() const {
    const ct_hero_awake* row = SelectedRow();
    if (!row) return std::nullopt;
    const Progress progress = GetProgress(choice_.State(), *selected_);
    // Later passes too, so a talent further along the road already shows its cost, though only
    // Next has the button.
    if (progress != Progress::Next && progress != Progress::Later) return std::nullopt;
    return HeroGrowthStep{choice_.heroId, row->level, GetHeroNeededCards(*row), SplitItemRewards(row->res)};
  }

  void UpdateUI() override {
    const HeroState hero = choice_.State();
    map_.Draw(hero, selected_);
    Show("right", selected_.has_value());
    // Everything below dereferences the selection, so this return has to stay ahead of it.
    if (!selected_) return;

    const View panel = Panel();
    const Progress progress = GetProgress(hero, *selected_);
    panel.Show("talent", !selected_->IsSkill());
    panel.Show("skill", selected_->IsSkill());
    selected_->IsSkill() ? DrawSkill(panel.At("skill"), hero, progress)
                         : DrawTalent(panel.At("talent"), hero, progress);

    const std::optional<HeroGrowthStep> step = GetStep();
    panel.Show("cost", step.has_value());
    if (step) slots_.Draw(panel.At("cost"), choice_.modelId, *step);
    if (step) panel.Text("cost/cost_label", GetGrowthCostText(step->cost));
    panel.Show("action_btn", progress == Progress::Next);
    // Grey only for the skill while a road is incomplete. The button can still be pressed then,
    // and AwakeHeroTalent answers with a warning.
    panel.Skin("action_btn", !selected_->IsSkill() || AreRoadsComplete(hero) ? "blue_kc1" : "grey_kc1");
    panel.Text("action_btn/btn_label", tr("loc_collection_activate"));
  }

  void DrawTalent(const View& view, const HeroState& hero, Progress progress) {
    constexpr size_t linesInSight = 4;
    const bool isLearned = progress == Progress::Learned;
    DrawTalentIcon(view.At("icon_anim"), hero, *selected_,
                   GetHeroAwakeTalentIconSkin({selected_->road, selected_->level, isLearned}));
    view.Text("number_label", isLearned ? "1/1" : "0/1");
    const char* stateKey = isLearned ? "loc_hero_waken_activated" : "loc_hero_waken_activate_first_tips";
    // No state is written for Next, where the button takes the place of the text.
    view.Text("state_label", progress == Progress::Next ? "" : tr(stateKey));
    view.Text("title_label", tr("loc_hero_waken_addition"));

    const ct_hero_awake* row = SelectedRow();
    const std::vector<TalentAttribute> attributes = row ? GetTalentAttributes(*row) : std::vector<TalentAttribute>();
    // The list scrolls from the fifth attribute on; up to four are all in sight.
    const ListLayout layout{.row = "popup_411_awake_row.ani", .canScroll = attributes.size() > linesInSight};
    Row(view, *this).ShowList("slider", layout, attributes, DrawAttribute);
  }

  static void DrawSkill(const View& view, const HeroState& hero, Progress progress) {
    const bool isActive = progress == Progress::Learned;
    view.Text("title_label", tr("loc_hero_waken_activate_schedule"));
    for (int64_t road = 1; road <= AwakeRoad::LastTalents; ++road) DrawRoad(view.At("road", road), hero, road);
    DrawAwakeSkillIcon(view.At("icon_anim"), hero);
    view.Text("name_label", tr("loc_hero_waken_skill"));
    const char* stateKey = isActive ? "loc_hero_awakened" : "loc_hero_waken_skill_locked";
    view.Text("state_label", progress == Progress::Next ? "" : tr(stateKey));
    view.Show("look_hint", !isActive);
    view.Show("description", isActive);
    if (isActive) DrawSkillDescription(view.At("description"), hero);
  }

  /// Asked again after the dialogs: the server learns whatever comes next on the road, not what is selected.
  bool IsSelectionNext() const { return SelectedRow() && GetProgress(choice_.State(), *selected_) == Progress::Next; }

  void AwakeHeroTalent() {
    // Also drops a second press while the first request is under way, which could otherwise ask
    // for the talent after the selected one.
    if (!IsSelectionNext() || IsOnItsWay<Protocol3422>()) return;
    if (selected_->IsSkill() && !AreRoadsComplete(choice_.State())) return Warn("loc_hero_waken_not_activate_all_tips");
    // GetStep has a value here, because IsSelectionNext has found both a row and the progress
    // Next.
    slots_.Spend(*GetStep(), [this](const HeroMaterials& materials) { Send(materials); });
  }

  /// The celebration gives the returned award, so it opens also when the player has moved on.
  void Send(const HeroMaterials& materials) {
    // Must come before the selection and its row are dereferenced below.
    if (!IsSelectionNext()) return;
    // Touches the page, so it is wrapped to run only while the page is open. The reply's handler
    // captures it and plain values, not the page itself.
    const Action clear = WhileOpen([this] {
      slots_.Clear();
      Redraw();
    });
    const auto celebrate = [clear, heroId = choice_.heroId, node = *selected_,
                            before = GetTalentAttributeValues(choice_.State(), *SelectedRow())](const auto& reply) {
      clear();
      if (node.IsSkill()) return OpenWindow(HeroAwakeSkillSuccessParams{heroId, *reply.returnAward});
      OpenWindow(HeroAwakeTalentSuccessParams{heroId, node.road, node.level, before, *reply.returnAward});
    };
    // The request names a road but no level, which is why the selected node has to be the next one
    // on its road.
    RequestHeroAwake(choice_.heroId, selected_->road, materials, celebrate);
  }

  const HeroDetailChoice& choice_;
  // Empty until the first press on the map, and replaced but not emptied afterwards.
  std::optional<AwakeNode> selected_;
  bool isDraggingMap_ = false;
  AwakeMap map_{*this, At(HeroDetailNode::AwakeArea)};
  HeroMaterialSlots slots_{*this, WindowId::HeroAwakeSelectCard};
};

}  // namespace

std::shared_ptr<Screen> MakeHeroAwakePage(WindowBase& window, const HeroDetailChoice& choice) {
  return std::make_shared<AwakePage>(window, choice);
}

}  // namespace game
