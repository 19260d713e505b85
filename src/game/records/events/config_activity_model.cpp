/*
 * Reads the tables of the events and offers and hands out single rows, ordered lists and a few
 * derived values such as price texts. The lists start from GetActivityRows or AllRows, and some
 * are then filtered or sorted again. Nothing is stored here. Some answers also depend on the
 * player's zone day or headquarters level, on the month or on the publisher, so the same call can
 * give another result later.
 */
#include "records/events/config_activity_model.h"
#include <cmath>
#include "core/among.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "host/data_library.h"
#include "host/platform.h"
#include "records/player/data_player.h"
#include "tables/ct_activity_config.h"

namespace game {
namespace {

template <class Row, class Order> std::vector<const Row*> AllRows(Order Row::* order) {
  // The vector holds pointers to rows, not copies of them.
  const RowList<Row> rows = Table<Row>().sortedBy(order);
  return {rows.begin(), rows.end()};
}

/// Absent for a kind of condition that the game does not know.
std::optional<bool> MeetsUnlock(int64_t kind, int64_t value) {
  // The callers treat an unknown kind differently: IsOptionalGoodsUnlocked takes it as met,
  // GetDailyPayRewardSelect as not met.
  constexpr int64_t byHeadquartersLevel = 1, byZoneDay = 2;
  if (kind == byHeadquartersLevel) return host::DataBuilding::GetPlayerHQLevel() >= value;
  if (kind == byZoneDay) return gPlayerData.zoneDay >= value;
  return std::nullopt;
}

bool PaysInRoubles() {
  const std::string publisher = host::ClientVersion::getPublisherName();
  // The publisher is tested first, so for the others the country is never asked for.
  if (publisher != "morvak" && publisher != "morvak_overseas") return false;
  const std::string country = host::DataLibrary::GetIpCountry();
  // The publisher alone is not enough: the publish version has to be above 0 and the country one
  // of these two.
  return host::ClientVersion::getPublishVersion() > 0 && (country == "ru" || country == "by");
}

/// 4.99 and 5.0
std::string WithFraction(double amount) {
  const std::string text = TextOf(amount);
  // A text of nothing but digits and a minus is a whole number and gets its ".0". Any other
  // character, such as the point in 4.99, leaves it as it is.
  return text.find_first_not_of("-0123456789") == std::string::npos ? text + ".0" : text;
}

}  // namespace

std::vector<const ct_activity*> GetActivityAllCfg() { return AllRows(&ct_activity::order); }

// Rewards and prices

std::vector<RewardEntry> GetRewardListByCfg(std::string_view resReward, std::string_view itemReward) {
  std::vector<RewardEntry> rewards = ParseRewardList(itemReward);
  const Amount resource = ToAmount(resReward);
  // The resource goes in front of the items. With a count of 0 or less it is left out, so the list
  // may be empty.
  if (resource.count > 0) rewards.insert(rewards.begin(), {.rewardId = resource.id, .rewardCount = resource.count});
  return rewards;
}

std::string GetRechargeCfgPriceTxt(int64_t rechargeId) {
  const ct_recharge_goods* product = GetRechargeCfg(rechargeId);
  // An unknown product has an empty price text, not a price of 0.
  if (!product) return "";
  // Roubles are tested before the overseas case, as a player may meet both conditions and would
  // then see dollars.
  if (PaysInRoubles()) return "RUB " + WithFraction(product->price_ru);
  if (host::ClientVersion::getIsOverSeas()) return "$ " + WithFraction(product->price);
  // Only this price loses its fraction, and it is cut, not rounded: 6.99 shows as 6.
  return "￥ " + TextOf(std::floor(product->price));
}

// Single rows

const ct_activity* GetActivityCfgById(int64_t activityId) { return Table<ct_activity>().row(activityId); }

const ct_activity_module* GetActivityModuleCfg(int64_t moduleId) { return Table<ct_activity_module>().row(moduleId); }

const ct_activity_battle_pass_level* GetBattlePassLevelCfg(int64_t activityId, int64_t level) {
  // A level is found by event and level together, as each event may have its own levels.
  return Table<ct_activity_battle_pass_level>().row(activityId, level);
}

const ct_activity_battle_pass_task* GetBattlePassTaskCfg(int64_t taskId) {
  return Table<ct_activity_battle_pass_task>().row(taskId);
}

const ct_activity_login* GetSevenDayLoginCfg(int64_t rewardId) { return Table<ct_activity_login>().row(rewardId); }

const ct_vip* GetVipByLevel(int64_t vipLevel) { return Table<ct_vip>().row(vipLevel); }

const ct_recharge_goods* GetRechargeCfg(int64_t rechargeId) { return Table<ct_recharge_goods>().row(rechargeId); }

const ct_recharge_mall* GetDiamondShopCfg(int64_t goodsId) { return Table<ct_recharge_mall>().row(goodsId); }

const ct_recharge_daily_first* GetAccumulateDailyCfgByTab(int64_t activityId, int64_t tab) {
  const auto rows = KeepRows(GetAccumulateDailyCfg(activityId), &ct_recharge_daily_first::tab_order, tab);
  // If several rows share the tab, the first one is taken; if none has it, the result is null.
  return rows.empty() ? nullptr : rows.front();
}

const ct_recharge_super* GetValuePackCfgById(int64_t packId) { return Table<ct_recharge_super>().row(packId); }

const ct_recharge_super_score* GetValuePackCfgScoreById(int64_t rewardId) {
  return Table<ct_recharge_super_score>().row(rewardId);
}

const ct_recharge_optional_group* GetOptionalGiftGoods(int64_t goodsId) {
  return Table<ct_recharge_optional_group>().row(goodsId);
}

std::vector<std::string> GetActivityConfig(int64_t configId) {
  const ct_activity_config* setting = Table<ct_activity_config>().row(configId);
  // A missing row gives an empty list, which GetActivitySetting turns into 0. The values remain
  // texts, cut at the commas.
  return setting ? split(setting->para, ",") : std::vector<std::string>();
}

// Sign-in, tasks and levels

std::vector<const ct_activity_login*> GetSevenDayLoginCfgAll(int64_t activityId, int64_t stage) {
  // The rows of the event are ordered by day before those of the one stage are picked.
  return KeepRows(GetActivityRows(activityId, &ct_activity_login::days), &ct_activity_login::stage, stage);
}

std::vector<const ct_activity_register_days*> GetDailySignAccRewardCfg() {
  return AllRows(&ct_activity_register_days::day);
}

std::map<int64_t, std::map<int64_t, std::vector<const ct_activity_seven_days*>>> GetSevenTaskCfg(int64_t activityId) {
  std::map<int64_t, std::map<int64_t, std::vector<const ct_activity_seven_days*>>> days;
  // The outer key is the day on which a task begins, the inner one its tab. As the rows arrive by
  // `task_order`, each list is filled in that order. Days and tabs without tasks have no entry.
  for (const auto* task : GetActivityRows(activityId, &ct_activity_seven_days::task_order))
    days[task->begin_day][task->tab_order].push_back(task);
  return days;
}

std::vector<const ct_activity_seven_days_score*> GetSevenTaskProgressCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_seven_days_score::id);
}

std::vector<const ct_activity_accumulated_login*> GetAccLoginCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_accumulated_login::days);
}

std::vector<const ct_activity_main_city_level*> GetCityUpCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_main_city_level::id);
}

std::vector<const ct_activity_recruit_deadline*> GetRecruitCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_recruit_deadline::id);
}

std::vector<const ct_activity_collect_item*> GetActivityCollect(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_collect_item::order);
}

PowerChallengeCfg GetPowerChallenge(int64_t activityId) {
  using Row = ct_activity_power_challenge;
  constexpr int64_t milestoneType = 1, excessType = 2;
  const auto rows = GetActivityRows(activityId, &Row::order);
  // Both lists are picked from the same ordered rows. A row of any other type appears in neither.
  return {.milestones = KeepRows(rows, &Row::type, milestoneType), .excess = KeepRows(rows, &Row::type, excessType)};
}

// Games and map events

std::vector<const ct_activity_wishing_pool*> GetActivityWishing(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_wishing_pool::order);
}

std::vector<const ct_activity_wishing_pool_odds*> GetActivityWishingOdds(int64_t activityId) {
  // No column is named to order these rows by, so callers should not rely on a certain order.
  return GetActivityRows<ct_activity_wishing_pool_odds>(activityId);
}

std::vector<const ct_activity_rich*> GetActivityItemById(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_rich::slot_id);
}

std::vector<const ct_slg_monster_assemble*> GetActivityNorthCfg() {
  constexpr int64_t upgradeBoss = 4;
  // The table holds other types too; only rows of this one are handed out, from all events alike.
  return KeepRows(AllRows(&ct_slg_monster_assemble::level), &ct_slg_monster_assemble::type, upgradeBoss);
}

// Paid offers

std::vector<const ct_activity_battle_pass_level*> GetBattlePassLevelCfgList(int64_t activityId) {
  return GetActivityRows<ct_activity_battle_pass_level>(activityId);
}

std::vector<const ct_activity_battle_pass_shop*> GetBattlePassGoodsCfgList(int64_t activityId) {
  return GetActivityRows<ct_activity_battle_pass_shop>(activityId);
}

std::vector<const ct_vip_level*> GetVipBuffByLevel(int64_t vipLevel) {
  // These rows belong to a VIP level, not to an event, so they are picked by `vip`.
  const auto rows = Table<ct_vip_level>().rows(&ct_vip_level::vip, vipLevel, &ct_vip_level::order);
  return {rows.begin(), rows.end()};
}

std::vector<const ct_recharge_growth*> GetGrowthCfg() { return AllRows(&ct_recharge_growth::id); }

std::vector<const ct_recharge_first*> GetRechargeFirstCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_recharge_first::tab_order);
}

std::vector<const ct_recharge_accumulate*> GetRechargeAccumulateCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_recharge_accumulate::id);
}

std::vector<const ct_recharge_daily_first*> GetAccumulateDailyCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_recharge_daily_first::tab_order);
}

std::vector<const ct_recharge_super*> GetValuePackCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_recharge_super::order);
}

std::vector<const ct_recharge_mall*> GetRechargeTotalCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_recharge_mall::order);
}

std::vector<const ct_recharge_token_mall*> GetActivityTokenMall(int64_t activityId) {
  return GetActivityRows(activityId, &ct_recharge_token_mall::order);
}

std::vector<const ct_recharge_super_score*> GetValuePackScoreCfg() { return AllRows(&ct_recharge_super_score::id); }

std::vector<const ct_recharge_optional*> GetRechargeOptional(int64_t activityId) {
  constexpr int64_t forAlways = 1;
  // The month is taken in UTC, so the gifts change at the same moment for all players, whatever
  // their time zone.
  const int64_t month = timeutils::TimeStampToUTCDate(timeutils::Now()).month;
  auto gifts = GetActivityRows(activityId, &ct_recharge_optional::order);
  // Type 1 stays all year. Any other type stays only while `para` is the current month: with 3 it
  // is kept in month 3 and erased in the others.
  std::erase_if(gifts, [&](const auto* gift) { return gift->type != forAlways && gift->para != month; });
  return gifts;
}

bool IsOptionalGoodsUnlocked(const ct_recharge_optional_group& goods) {
  const std::vector<int64_t> kinds = ParseNumbers(goods.unlock), values = ParseNumbers(goods.unlock_para);
  // Kinds and values are paired by place, and a number without a partner is ignored. Kinds 1 and 2
  // with values 10 and 5 ask for headquarters level 10 and zone day 5. All pairs have to be met,
  // so goods without any are unlocked.
  for (size_t place = 0; place < std::min(kinds.size(), values.size()); ++place) {
    if (!MeetsUnlock(kinds[place], values[place]).value_or(true)) return false;
  }
  return true;
}

std::vector<const ct_activity_zero*> GetZeroBuy(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_zero::tab_order);
}

std::vector<const ct_activity_inifite_cheque*> GetActivityCheque(int64_t activityId) {
  auto gifts = GetActivityRows(activityId, &ct_activity_inifite_cheque::order);
  // The second sort is stable, so the gifts are grouped by `group_id` and keep their `order`
  // within a group. Sorting the other way round would tear the groups apart.
  std::ranges::stable_sort(gifts, {}, &ct_activity_inifite_cheque::group_id);
  return gifts;
}

std::vector<const ct_recharge_goods*> GetRechargeGoodsScore() {
  // Goods whose `is_show` is not 1 are left out.
  return KeepRows(AllRows(&ct_recharge_goods::score), &ct_recharge_goods::is_show, 1);
}

DailyOptionalHeroes GetDailyOptionalHero(int64_t activityId) {
  using Row = ct_activity_daily_sp_buy_unlock;
  DailyOptionalHeroes heroes;
  for (const Row* hero : GetActivityRows(activityId, &Row::unlock_order))
    (hero->unlock_day <= gPlayerData.zoneDay ? heroes.unlocked : heroes.locked).push_back(hero);
  // Only the locked heroes are sorted again; the unlocked ones stay by `unlock_order`, which also
  // decides between locked heroes with the same `lock_order`.
  std::ranges::stable_sort(heroes.locked, {}, &Row::lock_order);
  return heroes;
}

std::vector<int64_t> GetDailyPayRewardSelect(int64_t activityId) {
  using Row = ct_activity_buyout_price;
  std::vector<const Row*> firstOffers;  // one for each theme
  for (const Row* offer : GetActivityRows<Row>(activityId)) {
    // A theme that already has an offer is skipped, so each theme is listed once.
    const bool isNew = !IsAmong(offer->choose, firstOffers, &Row::choose);
    // An offer whose condition is not met does not take its theme's place, so a later offer of
    // that theme can still bring it in. A theme without any open offer is missing from the result.
    if (isNew && MeetsUnlock(offer->unlock, offer->unlock_para).value_or(false)) firstOffers.push_back(offer);
  }
  // The themes are ordered by the `order` of the offer that brought them in, not by that of their
  // other offers.
  std::ranges::stable_sort(firstOffers, {}, &Row::order);
  std::vector<int64_t> themes;
  for (const Row* offer : firstOffers) themes.push_back(offer->choose);
  return themes;
}

std::vector<const ct_activity_buyout_price*> GetDailyPay(int64_t activityId, int64_t themeRewardId) {
  using Row = ct_activity_buyout_price;
  // Gives the theme's offers by `gift_order` without testing their conditions;
  // GetDailyPayRewardSelect is what tells which themes are open.
  return KeepRows(GetActivityRows(activityId, &Row::gift_order), &Row::choose, themeRewardId);
}

}  // namespace game
