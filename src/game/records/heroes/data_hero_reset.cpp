/// GetResetHeroReward of data_hero_growth.h: what a hero's growth has cost, as it is paid back.
#include <utility>
#include "core/row_or_blank.h"
#include "core/text/stringutils.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_resource.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_stage.h"
#include "tables/ct_item.h"

namespace game {
namespace {

/// The highest star at which heroes are got. Material of that star may come back as shards of its own kind.
constexpr int64_t topInitStar = 5;
constexpr int64_t qualityA = 3;

class Refund {
 public:
  explicit Refund(const Hero& hero) : hero_(hero), model_(RowOrBlank<ct_hero>(hero.modelId)) {
    AddLevels();
    if (hero.star > hero.initStar) AddStars();
    if (hero.stage > 0) AddStages();
    if (model_.is_awake == 1 && hero.star >= model_.awake_star) AddTalents();
    for (const Amount& resource : std::exchange(resources_, {})) {
      AddAmount(resources_, {resource.id, PayInItems(resource.count, GetResourceItems(resource.id))});
    }
  }

  std::vector<Amount> Goods() const {
    std::vector<Amount> goods = items_;
    goods.insert(goods.end(), resources_.begin(), resources_.end());
    return goods;
  }

 private:
  /// Up to the first one that the tables lack.
  template <class Row, class Visit> void ForEachRaise(int64_t first, int64_t last, const Visit& visit) const {
    for (int64_t reached = first; reached <= last; ++reached) {
      const Row* row = Table<Row>().row(model_.quality, reached);
      if (!row) return;
      visit(*row);
    }
  }

  void AddLevels() {
    int64_t exp = hero_.exp;
    ForEachRaise<ct_hero_level>(2, hero_.level, [&](const ct_hero_level& level) { exp += level.exp; });
    PayInItems(exp, heroExpItems);
  }

  void AddStars() {
    ForEachRaise<ct_hero_star>(hero_.initStar + 1, hero_.star, [this](const ct_hero_star& star) {
      if (star.self_star > 0) AddShards(star.self_star, star.self_num);
      Add(resources_, star.res);
    });

    // A row's items cover all stars up to it. A hero of quality A that came with five has not paid for those.
    std::vector<Amount> items = SplitItemRewards(RowOrBlank<ct_hero_star>(model_.quality, hero_.star).reset_item);
    if (model_.quality == qualityA && hero_.initStar == topInitStar) {
      for (const Amount& unpaid : SplitItemRewards(Table<ct_hero_star>().at(qualityA, topInitStar).reset_item)) {
        if (const auto item = std::ranges::find(items, unpaid.id, &Amount::id); item != items.end()) {
          item->count -= unpaid.count;
        }
      }
    }
    for (const Amount& item : items) AddAmount(items_, item);
  }

  void AddStages() {
    ForEachRaise<ct_hero_stage>(1, hero_.stage,
                                [this](const ct_hero_stage& stage) { Add(resources_, stage.cost_res); });
    Add(items_, RowOrBlank<ct_hero_stage>(model_.quality, hero_.stage).reset_item);
  }

  void AddTalents() {
    for (int64_t road = 1; road <= AwakeRoad::Skill; ++road) {
      for (int64_t level = 1; level <= std::min(hero_.awakes.get(road), AwakeRoad::MaxLevel); ++level) {
        const ct_hero_awake* talent = GetHeroAwakeCfg(hero_.modelId, road, level);
        if (!talent) continue;
        if (talent->self_star == topInitStar) AddShards(talent->self_star, talent->self_num);
        Add(items_, talent->reset_item);
        Add(resources_, talent->res);
      }
    }
  }

  /// For consumed heroes of the same model.
  void AddShards(int64_t star, int64_t heroCount) {
    const bool hasOwnKind = star == topInitStar && model_.shard_exchange_2 > 0;
    const ct_item* shard = Table<ct_item>().row(hasOwnKind ? model_.shard_exchange_2 : model_.shard_exchange_1);
    if (shard) AddAmount(items_, {shard->ID, static_cast<int64_t>(shard->item_para2) * heroCount});
  }

  /// From the last item, which is the largest, to the first. Answers what none of them covers.
  int64_t PayInItems(int64_t amount, std::span<const int64_t> itemIds) {
    for (auto itemId = itemIds.rbegin(); itemId != itemIds.rend() && amount > 0; ++itemId) {
      const ct_item* item = Table<ct_item>().row(*itemId);
      if (!item || item->item_para1 <= 0) continue;
      const int64_t count = FloorDiv(amount, item->item_para1);
      AddAmount(items_, {item->ID, count});
      amount -= count * item->item_para1;
    }
    return amount;
  }

  static void Add(std::vector<Amount>& totals, std::string_view amounts) {
    for (const Amount& amount : SplitItemRewards(amounts)) AddAmount(totals, amount);
  }

  const Hero& hero_;
  const ct_hero& model_;
  std::vector<Amount> items_, resources_;
};

}  // namespace

std::vector<Amount> GetResetHeroReward(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  return hero ? Refund(*hero).Goods() : std::vector<Amount>();
}

}  // namespace game
