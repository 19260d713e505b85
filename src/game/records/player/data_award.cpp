/*
 * Credits an award to the player's records and presents it in a window. HandleRewardData does the
 * crediting: items and heroes change quietly, and one event for each of the two kinds follows once
 * everything is in. ShowAward and convertRewardData only read the award. ApplyAndShowAward credits
 * before it shows, so the window opens over records that already hold the new counts.
 */
#include "records/player/data_award.h"
#include "core/events.h"
#include "core/windows.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/player/window_203_custom_reward.h"

namespace game {
namespace {

bool IsBaseOrDiamond(int64_t resource) { return IsBaseResource(resource) || resource == ResourceType::Diamond; }

/// An award names others, too, but their counts come from elsewhere.
bool IsGivenByAwards(int64_t resource) { return IsBaseOrDiamond(resource) || resource == ResourceType::Token; }

}  // namespace

void HandleRewardData(const Award& award) {
  for (const ItemRecord& item : award.items) {
    if (item.count > 0) ModifyItemNum(item.itemId, item.count, /*isQuiet=*/true);
  }
  for (const HeroRecord& hero : award.heroes) UpdateOneHeroData(hero, /*isQuiet=*/true);
  for (const AwardResource& given : award.resources) {
    const std::optional<int64_t> resource = FromServerType(given.type);
    // A type that FromServerType does not know is skipped, and so is a known one that
    // IsGivenByAwards rejects.
    if (resource && IsGivenByAwards(*resource)) AddPlayerResource(*resource, given.count);
  }
  if (!award.items.empty()) PushEvent(EVENT_TYPE::e_event_type_items_updated);
  if (!award.heroes.empty()) PushEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade);
}

bool IsEmpty(const Award& award) {
  // An award of experience alone is not empty, although convertRewardData makes no entry for it.
  return award.items.empty() && award.heroes.empty() && award.resources.empty() && award.exp <= 0 && award.actExp <= 0;
}

std::vector<RewardEntry> convertRewardData(const Award& award) {
  std::vector<RewardEntry> entries;
  for (const ItemRecord& item : award.items) {
    if (item.count > 0) entries.push_back({.rewardId = item.itemId, .rewardCount = item.count});
  }
  for (const AwardResource& given : award.resources) {
    const std::optional<int64_t> resource = FromServerType(given.type);
    // Tokens get no entry here, though HandleRewardData credits them.
    if (resource && IsBaseOrDiamond(*resource)) {
      entries.push_back({.rewardId = ToIconId(*resource), .rewardCount = given.count});
    }
  }
  return entries;
}

// The callback runs at once when there is nothing to show, so a caller can hang its next step on
// it in both cases.
void ShowAward(const Award& award, Action onClosed, REWARD_UI_TYPES title) {
  if (!IsEmpty(award))
    OpenWindow(CustomRewardParams{.rewardData = award, .callback = std::move(onClosed), .rewardUiType = title});
  else if (onClosed)
    onClosed();
}

void ApplyAndShowAward(const Award& award, Action onClosed, REWARD_UI_TYPES title) {
  HandleRewardData(award);
  ShowAward(award, std::move(onClosed), title);
}

}  // namespace game
