/*
 * Turns the separate lists and numbers of an award into one list of entries, and draws an entry
 * with the layout, picture and tip of its kind. ListAward builds and orders the entries;
 * ShowAwardIcon then draws one of them on a place and ties its button to the tip. DrawIcon and
 * ShowTipOf both switch over the kind, so a new kind needs a case in each.
 */
#include "shared/icons/award_entry.h"
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

std::string DrawIcon(const View& icon, const AwardEntry& entry) {
  // The layout comes first because the calls below write to nodes that belong to it. Heroes have a
  // card of their own; the four other kinds share the layout of the bag.
  icon.Load("",
            entry.kind == AwardEntry::Hero ? "popup_consume_material_hero_small_card_item.ani" : "ui_package_prop.ani");
  switch (entry.kind) {
    case AwardEntry::Item: return UpdateItemIcon(icon, {.itemId = entry.id, .count = entry.count, .skin = "reward"});
    case AwardEntry::Resource: return UpdateResourcesIcon(icon, {entry.id, entry.count});
    case AwardEntry::Exp: return UpdateExpIcon(icon, entry.count);
    case AwardEntry::BattlePassExp: return UpdateBattlePassExpIcon(icon, entry.count);
    // Leaves the switch for the lines below, since a hero takes several steps while the other
    // kinds return the name straight from their update function.
    case AwardEntry::Hero: break;
  }
  ShowHeroHeadIcon(icon, {.heroModelId = entry.id, .level = 1, .star = entry.star});
  icon.Show("number_label", false);
  return Local::GetCommanderName(entry.id);
}

void ShowTipOf(const View& icon, const AwardEntry& entry) {
  switch (entry.kind) {
    case AwardEntry::Hero: return ShowHeroTips(icon, entry.id, {.star = entry.star});
    case AwardEntry::Item: return ShowItemTips(icon, entry.id, entry.count);
    case AwardEntry::Resource: return ShowResourceTips(icon, {entry.id, entry.count});
    case AwardEntry::Exp: return ShowExpTips(icon, entry.count);
    case AwardEntry::BattlePassExp: return ShowBattlePassExpTips(icon, entry.count);
  }
}

}  // namespace

std::vector<AwardEntry> ListAward(const Award& award, std::initializer_list<AwardEntry::Kind> kinds) {
  std::vector<AwardEntry> all;
  for (const HeroRecord& hero : award.heroes) all.push_back({AwardEntry::Hero, hero.modelId, /*count=*/1, hero.star});
  for (const ItemRecord& item : award.items) all.push_back({AwardEntry::Item, item.itemId, item.count});
  for (const AwardResource& given : award.resources) {
    // The server numbers resources in its own way, so the type is converted here to the id that
    // the icons and tips understand.
    if (given.count > 0) all.push_back({AwardEntry::Resource, ChangeServerResEnumToPropId(given.type), given.count});
  }
  // Experience has no id; the kind alone tells the icon and the tip what to show.
  if (award.exp > 0) all.push_back({.kind = AwardEntry::Exp, .count = award.exp});
  if (award.actExp > 0) all.push_back({.kind = AwardEntry::BattlePassExp, .count = award.actExp});

  std::vector<AwardEntry> listed;
  // The order of `kinds` is the order of the result: {Item, Hero} lists the items before the
  // heroes, though `all` has them the other way round. Within a kind the award's own order stays,
  // and a kind that is not named is dropped.
  for (const AwardEntry::Kind kind : kinds) {
    std::ranges::copy_if(all, std::back_inserter(listed), [kind](const auto& entry) { return entry.kind == kind; });
  }
  return listed;
}

std::string ShowAwardIcon(const Row& place, const AwardEntry& entry, const AwardIconLook& look) {
  const View icon = place.At(look.icon);
  // Icon and entry are captured by value, because the tap comes after this call has returned and
  // the caller's entry may be gone.
  place.OnButton(look.button, [icon, entry] { ShowTipOf(icon, entry); });
  return DrawIcon(icon, entry);
}

}  // namespace game
