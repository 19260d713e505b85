/*
 * Lets the player pick one material, an item or another hero, and try for the hero's next stage
 * with it. Fetch closes the window when no stage is left and drops a pick that no longer holds;
 * UpdateUI then draws rate, change, cost and list from the records and from picked_. A click on a
 * cell changes picked_ and redraws. Attempt passes check, cost, question and sending to
 * SpendHeroes, and Send clears the pick once the reply is in, whether the roll succeeded or not.
 */
#include "screens/heroes/growth/window_414_hero_stage.h"
#include "core/among.h"
#include "core/network.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "records/heroes/hero_quality.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "screens/heroes/growth/hero_material.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "screens/heroes/hero_card.h"
#include "shared/heroes/hero_grid.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_text.h"
#include "shared/icons/cost_text.h"
#include "shared/tips/tips.h"
#include "tables/ct_item.h"
#include "ui/controls/drop_down.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

// Because 1 stands for any star, the filter has no choice for one-star heroes alone.
constexpr int64_t anyStar = 1, mostStars = 5;  // every other choice of the filter is that many stars
constexpr int64_t certain = 100;               // percent

/// An item or a hero; neither for none.
struct Material {
  int64_t itemId = 0;
  int64_t itemStar = 0;  // of a star item; a stage item has none
  int64_t heroId = 0;

  // Compares item, item star and hero by value, so a pick is still recognised after the list has
  // been built anew.
  bool operator==(const Material&) const = default;
  // An item is judged by the number owned. The empty material has itemId 0 and is therefore judged
  // as hero 0.
  bool CanBeSpent() const { return itemId != 0 ? GetItemNum(itemId) > 0 : CanConsumeHero(heroId); }
};

// Items come first, then heroes, and the raised hero himself is left out. Heroes who cannot be
// consumed stay in the list, so that their cells can tell the reason.
std::vector<Material> ListMaterials(const Hero& raised, int64_t filter) {
  constexpr Material starItems[] = {{.itemId = 140340401, .itemStar = 4}, {.itemId = 140340501, .itemStar = 5}};
  // Filter 1 passes stars up to 5, filter 3 passes 3 alone. A hero above five stars passes
  // neither, nor any other choice that the drop-down offers.
  const auto passes = [filter](int64_t star) { return filter == anyStar ? star <= mostStars : star == filter; };

  std::vector<Material> materials;
  // Stage items depend on the hero's present stage and not on the filter, so they are listed under
  // every choice.
  for (const int64_t itemId : GetHeroStageItem(raised.stage)) materials.push_back({.itemId = itemId});
  for (const Material& item : starItems) {
    if (passes(item.itemStar)) materials.push_back(item);
  }
  // Must run before the heroes are added: it removes whatever cannot be spent, and would take the
  // locked heroes with it.
  std::erase_if(materials, std::not_fn(&Material::CanBeSpent));
  // Higher ids first, so 140340501 with five stars stands before 140340401 with four.
  std::ranges::stable_sort(materials, std::greater(), &Material::itemId);

  const std::vector<int64_t> heroIds =
      ListHeroes([&](const Hero& hero, const ct_hero&) { return hero.heroId != raised.heroId && passes(hero.star); },
                 [](const Hero& hero, const ct_hero& model) {
                   const bool isUnusable = GetHeroDisabledType(hero).has_value();
                   return HeroSortKey{isUnusable, hero.star, model.quality, hero.level, hero.stage, hero.modelId};
                 });
  for (const int64_t heroId : heroIds) materials.push_back({.heroId = heroId});
  return materials;
}

/// In percent. A star item counts as a hero of quality A.
int64_t GetBonus(const ct_hero_stage& next, const Material& material) {
  // The column name is put together from quality and star: "a" and 4 read the column success_a4.
  const auto ofColumn = [&](std::string_view quality, int64_t star) {
    return ToCount(Table<ct_hero_stage>().text(next, fmt::format("success_{}{}", quality, star)));
  };
  // A stage item has itemStar 0 and gives the full 100. A star item of 5 reads success_a5.
  if (material.itemId != 0) return material.itemStar == 0 ? certain : ofColumn("a", material.itemStar);
  const Hero* hero = GetHeroDataByHeroId(material.heroId);
  // A hero who is not found adds nothing, which is also the way out when nothing is picked.
  return hero ? ofColumn(GetHeroQualitySkinName(GetHeroQualityById(hero->heroId)), hero->star) : 0;
}

/// Icon and amount stand together around the middle of their node.
void DrawCostPart(const View& place, const Amount& part) {
  constexpr uint32_t brown = 0x603F28FF, red = 0xFF6D5AFF;
  constexpr double gap = 4;
  place.Skin("", GetResourcesSkinName(part.id));
  place.Text("number_label", host::GlobleFunc::FormatThousand(part.count));
  place.Color("number_label", HasEnough(part) ? brown : red);

  // Measured after the number is written, since the width of the text depends on it.
  const double icon = place.SizeOf("icon").width, text = place.TextSize("number_label").width;
  // With an icon of 30 and a text of 50 the whole is 84 wide, so left is -42: the icon runs from
  // -42 to -12, and the number from -8 to 42.
  const double left = -(icon + gap + text) / 2;
  const auto startAt = [&](std::string_view node, double x, double width) {
    // A node is placed by its anchor, not by its left edge. An icon 30 wide with its anchor at 0.5
    // has to go to -27 for its edge to be at -42.
    place.Place(node, {x + width * place.AnchorOf(node).x, place.PositionOf(node).y});
  };
  startAt("icon", left, icon);
  startAt("number_label", left + icon + gap, text);
}

DropDownLayout GetFilterLayout() {
  DropDownLayout layout{.list = "btn_sort_pulldown_popup_advanced_hero.ani", .keys = {"loc_hero_order_all"}};
  // Adds stars 2 to 5 behind the entry for all, so counted from 1 the position of an entry is also
  // its filter value. The four share one text and differ by the number put into it.
  for (int64_t star = anyStar + 1; star <= mostStars; ++star) {
    layout.keys.push_back("loc_hero_star");
    layout.numbers[star] = star;
  }
  return layout;
}

/// One attempt at the hero's next stage. The server rolls, and the material is spent either way.
class WindowHeroStage final : public Window<HeroStageParams> {
 public:
  WindowHeroStage() : Window("popup_advanced_hero.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(522, 326);
    Title("loc_hero_stage_up_title");
    Text("consume_label", tr("loc_hero_add_material_stage"));
    Text("success_rate_label", tr("loc_stage_up_success_rate"));
    Text("attribute_label", tr("loc_stage_up_attribute"));
    Text("hp_label", heroHp.Name());
    Text("dps", heroDps.Name());
    Text("confirm_btn/btn_label", tr("loc_hero_stage_up"));
    PlaceAfter("desc_btn", "success_rate_label", 15);
    ClosesOn("guanbi");
    ClosesOn(EVENT_TYPE::e_event_type_resource_not_enough_close);
    OnButton("queren", [this] { Attempt(); });
    OnButton("xinxi", [this] {
      ShowDescTips(At("desc_btn"),
                   {.desc = tr("loc_stage_up_tips"), .bgWidth = 208, .bgAnchorPoint = Offset{}, .offsetPos = {6, 6}});
    });
    OnAnimationEnd("Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_hero_stage_ui); });
    // Rate, cost colours and list depend on hero records and item counts, so the window redraws
    // when either is reported as changed.
    RedrawOn({EVENT_TYPE::e_event_type_hero_redpoint_upgrade, EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  // Each opening starts with nothing picked and the filter at any star.
  void OnOpen() override {
    picked_ = {};
    ChooseFilter(anyStar);
    Play("", "Push");
  }

  void ChooseFilter(int64_t filter) {
    filter_.Select(filter);
    // Another filter gives another list, in which the old scroll position has no meaning.
    materials_.ScrollToTop();
  }

  // Null both when the hero is gone and when he has no further stage; the callers treat the two
  // alike.
  const ct_hero_stage* NextStage() const {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    return hero ? FindNextStage(ToHeroState(*hero)) : nullptr;
  }

  void Fetch() override {
    if (!NextStage()) return GoBack();
    // Checked against the list for any star and not the chosen filter, so that a pick hidden by
    // the filter is kept.
    const std::vector<Material> offered = ListMaterials(*GetHeroDataByHeroId(params.heroId), anyStar);
    // Both tests are needed. A hero who has become locked is still listed but cannot be spent, and
    // a stage item can still be owned though the new stage does not take it.
    if (!picked_.CanBeSpent() || !IsAmong(picked_, offered)) picked_ = {};  // a stage item is for certain stages
  }

  void UpdateUI() override {
    const ct_hero_stage* next = NextStage();
    if (!next) return;
    // Relies on the test above: a next stage is found only for a hero who exists, so the lookup is
    // not null here.
    const Hero& hero = *GetHeroDataByHeroId(params.heroId);
    ShowPlainHeroCard(At("hero_card"), ToHeroIcon(hero, "no_appoint"));
    DrawRate(hero.upStageRate, GetBonus(*next, picked_));
    DrawChange(ToHeroState(hero));
    DrawCost(SplitItemRewards(next->cost_res));
    Text("sort_label", filter_.Name());
    materials_.Show(ListMaterials(hero, filter_.Selected()));
  }

  void DrawRate(int64_t base, int64_t bonus) {
    // The bar is 247 wide at 100 percent, and the rate is capped there. Base 30 with bonus 20
    // gives 123.5 for the sum and 74.1 for the base; a bonus of 100 fills the bar whatever the
    // base.
    const auto widthOf = [](int64_t rate) { return 247 * static_cast<double>(std::min(rate, certain)) / certain; };
    Text("success_number_label",
         bonus > 0 ? tr("loc_stage_up_success_rate_num", base, bonus) : fmt::format("{}%", base));
    // The two bars start from the same rate: this one adds the bonus, the next shows the base
    // alone, and the difference between them is what the material brings.
    Width("exp_progress1", widthOf(base + bonus));
    Width("exp_progress2", widthOf(base));
  }

  void DrawChange(const HeroState& now) {
    // A copy one stage higher, with level and star unchanged, so the numbers show the gain of the
    // stage alone.
    HeroState next = now;
    ++next.stage;
    Text("advanced_label", tr("loc_stage_up_stage_change", now.stage, next.stage));
    Text("hp_addition_label", tr("loc_stage_up_attribute_change", heroHp.Separated(now), heroHp.Separated(next)));
    Text("dps_addition_label", tr("loc_stage_up_attribute_change", heroDps.Of(now), heroDps.Of(next)));
  }

  void DrawCost(const std::vector<Amount>& cost) {
    // The number of cost parts chooses the animation: two parts play res2. The nodes filled below
    // are counted from 1.
    KeepPlaying("consume_res", fmt::format("res{}", cost.size()));
    int64_t place = 0;
    for (const Amount& part : cost) DrawCostPart(At("consume_res/res", ++place), part);
  }

  void DrawMaterial(const Material& material, const Row& cell) {
    const Hero* hero = GetHeroDataByHeroId(material.heroId);
    // A cell for a hero who no longer exists is hidden; an item needs no hero.
    if (material.itemId == 0 && !hero) return cell.Show("", false);
    const auto reason = hero ? GetHeroDisabledType(*hero) : std::nullopt;
    const bool isPicked = material == picked_;
    if (hero)
      ShowHeroCardIcon(cell, ToHeroIcon(*hero, reason ? "consume_lock" : isPicked ? "card_select" : "card"));
    else
      DrawItem(material, isPicked, cell);
    ShowHeroDisabledCorner(cell, reason);
    // Material and reason are captured by value, because the click comes after this draw has
    // ended.
    cell.OnButton("card", [this, material, reason] {
      if (reason) return WarnText(GetHeroDisabledTips(*reason));
      // A click on the picked material clears the pick, and a click on another replaces it, so
      // there is at most one.
      picked_ = material == picked_ ? Material{} : material;
      Redraw();
    });
  }

  static void DrawItem(const Material& material, bool isPicked, const View& cell) {
    const ct_item& item = Table<ct_item>().at(material.itemId);
    cell.Hold("", "Push", 0);  // as the cards of the heroes beside it
    cell.Skin("", isPicked ? "prop_select" : "prop");
    // With three owned, the label reads "1/3" when picked and "3" otherwise.
    cell.Text("lv_label", fmt::format("{}{}", isPicked ? "1/" : "", GetItemNum(item.ID)));
    cell.Picture("prop_icon", item.item_icon, CommanderBGTexPool);
    cell.Skin("card_bottom", GetHeroQualityBgSkinName(item.item_quality));
    cell.Skin("quality_frame_anim", GetHeroQualityBgSkinName(item.item_quality));
    cell.Text("name_label", Local::GetItemName(item.ID));
    ShowHeroStars(cell, {.star = material.itemStar, .canRise = material.itemStar > 0});
  }

  // Without a next stage it fails silently; without a material that can be spent it fails with a
  // warning.
  bool CheckMaterial() const {
    if (!NextStage()) return false;
    if (picked_.CanBeSpent()) return true;
    Warn("loc_hero_choose_material_tips");
    return false;
  }

  void Attempt() {
    const ct_hero_stage* next = NextStage();
    // A second press is ignored while the first request is still unanswered, so one material is
    // not sent twice.
    if (!next || IsOnItsWay<Protocol3402>()) return;
    // The cost is taken now, but check, ask and send read picked_ when they are called, so they
    // see the pick as it then stands.
    SpendHeroes(*this, {.check = [this] { return CheckMaterial(); },
                        .cost = SplitItemRewards(next->cost_res),
                        .ask =
                            [this](Action onOK) {
                              // The question depends on the picked hero. With an item picked,
                              // heroId is 0.
                              ConfirmIf(GetHeroIsNurturance(picked_.heroId), "loc_stage_up_confirm", std::move(onOK));
                            },
                        .send = [this](int64_t diamonds) { Send(diamonds); }});
  }

  void Send(int64_t diamonds) {
    const HeroStageUp attempt{.heroId = params.heroId,
                              .consumeItemId = picked_.itemId,
                              .consumeHeroId = picked_.heroId,
                              .diamonds = diamonds};
    // The reply may come after the window has closed. This step touches the window's members, so
    // it is wrapped to run only while the window is open.
    const Action goOn = WhileOpen([this] {
      picked_ = {};
      // A success may have reached the last stage, and then there is nothing left to attempt and
      // the window goes back.
      NextStage() ? Redraw() : GoBack();
    });
    // The handler captures the hero's id and goOn but not the window, so the result is shown even
    // if the player has left.
    RequestHeroStageUp(attempt, [heroId = params.heroId, goOn](const Protocol3402Reply& reply) {
      if (reply.result) {
        // On success the returned goods travel with the celebration; on a failed roll they are
        // shown right here.
        OpenWindow(HeroStageSuccessParams{.heroId = heroId, .returnAward = *reply.returnAward});
      } else {
        Warn("loc_stage_up_failed");
        ShowReturnedGoods(*reply.returnAward);
      }
      goOn();
    });
  }

  Material picked_;  // stays when the filter hides it
  DropDown filter_{*this, GetFilterLayout(), [this](int64_t filter) { ChooseFilter(filter); }};
  List<Material> materials_{*this, "slider", heroCardRows, &WindowHeroStage::DrawMaterial};
};

}  // namespace
REGISTER_WINDOW(HeroStage, WindowHeroStage);

}  // namespace game
