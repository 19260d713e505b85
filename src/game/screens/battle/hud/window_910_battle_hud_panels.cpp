// The panels of window 910: whom the player fights, and what is at stake.
#include "host/data_army.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "records/alliance/data_corps.h"
#include "records/battle/config_battle_levels.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_expedition.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_resource.h"
#include "screens/battle/hud/window_910_battle_hud.h"
#include "shared/icons/battle_icons.h"
#include "shared/icons/icons.h"
#include "shared/players/player_icons.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_worldmap_area.h"
#include "tables/ct_worldmap_point.h"
#include "ui/controls/progress_bar.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

// The number of views the panels have for each kind of entry. CleanReward hides this many, and
// DrawGains draws no more resources or items than there are places, dropping the rest.
constexpr int64_t resourcePlaces = 6, itemPlaces = 6, storePlaces = 4;

// Corps war, ore and corps card battles have no case and share the plain PvP skin.
const char* GetPvpSkin(int64_t pvpType) {
  switch (pvpType) {
    case BattlePvpType::BeatSelf: return "subscribe";
    case BattlePvpType::Expedition_Soldier: return "expedition2";
    case BattlePvpType::Expedition_Defend: return "defend";
    case BattlePvpType::Corps4Battle: return "expedition";
    default: return "pvp";
  }
}

/// Null for a battle that is not fought on the world map.
const std::string* FindLevelHead(int64_t pveType) {
  // Depends on the level selected on the world map at the time of the call. An area is looked up
  // by its area id, other world map battles by the owner id, and a missing row gives null as well.
  if (!IsWorldMapBattle(pveType)) return nullptr;
  const host::WorldMapLevel level = host::DataWorldMap::getSelectLevel();
  const auto headOf = [](const auto* row) { return row ? &row->level_head : nullptr; };
  return pveType == BattlePveType::WorldMapArea ? headOf(Table<ct_worldmap_area>().row(level.areaId))
                                                : headOf(Table<ct_worldmap_point>().row(level.ownerId));
}

// There are two bars, one for a store with room and one for a full store, and only the fitting one
// is shown and filled. Full includes exactly full and beyond: 1000 of 1000 already shows the
// yellow one.
void DrawStore(const View& entry, int64_t resource) {
  constexpr double fullWidth = 75;
  const int64_t amount = GetPlayerResource(resource), capacity = GetPlayerMaxResource(resource);
  const bool isFull = amount >= capacity;
  DrawBattleResource(entry, "num_label", {resource, amount});
  entry.Show("respipe", !isFull);
  entry.Show("respipe_yellow", isFull);
  DrawProgressBar(entry.At(isFull ? "respipe_yellow" : "respipe"), fullWidth, amount, capacity);
}

// Draws from the records on each UpdateUI: first the entries are hidden, then the kind of battle
// decides the skin, the head and the stakes. Later changes of the player's data refresh only the
// medals.
class BattlePanels final : public BattleHudPart {
 public:
  BattlePanels(BattleHud& hud, GameBattle& battle, const BattleKind& kind) : BattleHudPart(hud, battle), kind_(kind) {
    OnEvent(host::EVENT_TYPE::e_event_player_data_modify, [this] {
      // The medals are drawn only in PvP, so other battles ignore the event.
      if (kind_.battleMode == BattleMode::PVP) UpdateBadgeInfo();
    });
  }

 private:
  void UpdateUI() override {
    // Must come first: the drawing below fills only the entries it needs and would leave the
    // others from the last battle visible.
    CleanReward(*this);
    if (kind_.battleMode == BattleMode::PVP) {
      Skin("", GetPvpSkin(kind_.battleType));
      UpdatePvpHeadInfo(gBattleData.battleData);
      UpdateBadgeInfo();
      UpdatePvpWinReward(gBattleData.battleData);
    } else if (kind_.IsAgainstBoss()) {
      Skin("", "subscribe");
      DrawPlayer(GetOwnSummary(), ToAllianceSummary(gCorpsData.corpsInfo));
      Text("countdow/desc_label", "");
      HideStakes();
    } else if (kind_.battleType == BattlePveType::corps4Battle) {
      Skin("", "expedition2");
      HideStakes();
    } else {
      // May be empty if the level is unknown. The head is then left as it is, and
      // UpdatePveWinReward sets its titles but draws no entries.
      const std::optional<PveLevel> level = GetPVELevelData(kind_.battleType, battle.initConfig.levelName);
      Skin("", "pve");
      if (level) DrawLevel(level->title, FindLevelHead(kind_.battleType), level->power);
      UpdatePveWinReward(level);
    }
    Show("speed_anim", IsFuncOpen(FUNC_UNLOCK_TYPE::welfare));  // after the skin, which would show it
  }

  // Compares the mode too, because the types are plain numbers and a PvE type may have the same
  // value as a PvP one.
  bool IsPvp(int64_t pvpType) const { return kind_ == BattleKind{BattleMode::PVP, pvpType}; }

  // Heads

  void UpdatePvpHeadInfo(const BattleStart& start) {
    constexpr int64_t untoldPower = 10'000;
    // Without an enemy in the record the head keeps what it shows.
    if (!start.enemyPlayer) return;
    // A copy, so that the replacement for a power of 0 appears on the HUD only and the record
    // keeps its value.
    PlayerSummary enemy = *start.enemyPlayer;
    if (enemy.power == 0) enemy.power = untoldPower;
    if (!IsPvp(BattlePvpType::Expedition_Soldier))
      return DrawPlayer(enemy, start.enemyAlliance.value_or(AllianceSummary{}));
    // This expedition battle shows the level in place of a player, though with the enemy's power.
    // If the table lacks the level, nothing is drawn.
    if (const auto* level = Table<ct_expedition_information>().row(gExpeditionData.curAttackLevelId)) {
      DrawLevel(tr("loc_expedition_level", level->order), &level->level_head, enemy.power);
    }
  }

  void DrawPlayer(const PlayerSummary& player, const AllianceSummary& alliance) {
    const View head = At("player_head"), allianceName = head.At("alliance_name");
    head.Skin("", "battle");
    UpdatePlayerHeadAndFrame(head.At("player_head_anim"), player);
    head.Text("name", tr("loc_level_num", player.level) + " " + TextOf(player.name));
    UpdateAllianceIconAndName(head.At("emblem_alliance"), &alliance, &allianceName);
    head.Skin("emblem_country", host::DataNation::GetNationName(player.nation));
    head.Text("fighting_capacity/number_label", GetPowerText(player.power));
  }

  void DrawLevel(std::string_view name, const std::string* icon, int64_t power) {
    const View head = At("pve_head");
    head.Text("name", name);
    // Without an icon the picture that is already there stays.
    if (icon) head.Picture("icon", *icon);
    head.Text("fighting_capacity/number_label", GetPowerText(power));
  }

  void UpdateBadgeInfo() {
    const View badge = At("military_ranking");
    // Corps war and expeditions hide the medals, and the early return below spares them the rest
    // of the work.
    const bool isShown = !IsPvp(BattlePvpType::CorpsWar) && !kind_.IsExpedition();
    badge.Show("", isShown);
    if (!isShown) return;
    const int64_t medals = host::DataPlayer::GetBadge();
    badge.Text("number_label", medals);
    // If no rank belongs to the medals, the number is still updated and only the icon stays as it
    // was.
    if (const ct_new_rank* rank = GetPlayerRankData(medals).cfg) {
      badge.Picture("rank_icon", rank->icon_name, CommanderTexPool);
    }
  }

  // What is at stake

  /// A HUD that the host has kept would still show those of the last battle.
  void HideStakes() {
    Show("res_derive", false);
    Show("res_my", false);
  }

  void UpdatePvpWinReward(const BattleStart& start) {
    using namespace BattlePvpType;
    // Three kinds have neither gains nor losses to show. They share one tip, and both panels are
    // hidden.
    const bool hasStakes = !IsPvp(CorpsWar) && !IsPvp(BeatSelf) && !IsPvp(CorpsCard);
    const char* tips = !hasStakes   ? "loc_corps_war_hud_rewards_tips"
                       : IsPvp(Ore) ? "loc_armoury_win_tips"
                                    : "loc_pvp_hud_rewards_tips";
    Text("countdow/desc_label", kind_.IsExpedition() ? "" : tr(tips));
    Text("res_derive/reward_label", tr("loc_pvp_hud_rewards_title"));
    // Each panel needs stakes and something to list, so a battle with gains but no losses shows
    // only the first.
    Show("res_derive", hasStakes && !start.winResources.empty());
    Show("res_my", hasStakes && !start.loseResources.empty());
    if (!hasStakes) return;

    std::vector<Amount> resources;
    for (const ResourceValue& won : start.winResources) resources.push_back({won.type, won.value});
    DrawGains(resources, {});
    if (start.loseResources.empty()) return;
    Play("res_my", "cup");
    Text("res_my/cup_label", tr("loc_pvp_lose_title"));
    Skin("res_my/cup", "cup");
    // Only the first loss is shown, with its sign turned: a value of 12 gives {C=#ee4d4d}-12,
    // where the doubled braces make the literal ones of the colour code.
    Text("res_my/cup/number_label", fmt::format("{{C=#ee4d4d}}{}", -start.loseResources.front().value));
  }

  // GVE battles have no stakes. In the others the raid bonus is applied to the resources only, and
  // the items are shown as the level lists them.
  void UpdatePveWinReward(const std::optional<PveLevel>& level) {
    const bool hasStakes = kind_.battleType != BattlePveType::GVE;
    Text("countdow/desc_label", tr("loc_pve_hud_rewards_tips"));
    Text("res_derive/reward_label", tr("loc_pve_hud_rewards_title"));
    Show("res_derive", hasStakes);
    Show("res_my", hasStakes);
    if (!hasStakes || !level) return;
    DrawGains(WithRaidBonus(level->resReward), level->itemReward);
    DrawOwnStores();
  }

  /// A line for each resource, and below them the items in rows of three.
  void DrawGains(const std::vector<Amount>& resources, const std::vector<Amount>& items) {
    constexpr double titleHeight = 24, lineHeight = 18, itemRowHeight = 34;
    constexpr int64_t itemsInRow = 3;
    const View panel = At("res_derive");
    // Places count from 1 and the vector from 0, hence line - 1 below.
    const int64_t lines = std::min<int64_t>(std::ssize(resources), resourcePlaces);
    for (int64_t line = 1; line <= lines; ++line) {
      DrawBattleResource(panel.At("res", line), "number_label", resources[line - 1]);
    }
    // The height grows from the title downwards. Two resources give 24 + 2 * 18 = 60; with four
    // items the first row makes it 94 and the second 128, which becomes the height of the board.
    double height = titleHeight + lineHeight * static_cast<double>(lines);
    for (int64_t index = 0; index < std::min<int64_t>(std::ssize(items), itemPlaces); ++index) {
      // Grows before an icon is placed, on the first item of each row, so that height already
      // includes the row in which the icon stands.
      if (index % itemsInRow == 0) height += itemRowHeight;
      const View icon = panel.At("prop", index + 1);
      icon.Show("", true);
      // Centres the icon in its row, measured downwards as negative y: at a height of 94 it stands
      // at 17 - 94 = -77, and in the next row at -111. The x of the place is kept.
      icon.Place("", {icon.PositionOf().x, itemRowHeight / 2 - height});
      UpdateItemIcon(icon, {.itemId = items[index].id, .count = items[index].count, .skin = "reward"});
    }
    panel.Height("board_node", height);
  }

  void DrawOwnStores() {
    const View panel = At("res_my");
    panel.Play("", "res");
    panel.Text("res_label", tr("loc_pve_hud_my_res"));
    int64_t shown = 0;
    for (int64_t resource = ResourceType::Gold; resource <= ResourceType::Iron; ++resource) {
      // The place advances only for an unlocked resource, so a locked one leaves no gap and the
      // next moves up. The final count then picks the skin made for that many, such as res3.
      if (IsPlayerResourceUnlocked(resource)) DrawStore(panel.At("res", ++shown), resource);
    }
    panel.Skin("", fmt::format("res{}", shown));
  }

  // A copy, since the panels are redrawn on later events and must not depend on the caller's
  // object.
  const BattleKind kind_;
};

}  // namespace

std::shared_ptr<Screen> MakeBattlePanels(BattleHud& hud, GameBattle& battle, const BattleKind& kind) {
  return std::make_shared<BattlePanels>(hud, battle, kind);
}

// Hides the single entries but not the panels around them, whose visibility is set by the drawing
// of the stakes. It works on the view alone and needs no battle.
void CleanReward(const View& hud) {
  for (int64_t place = 1; place <= resourcePlaces; ++place) hud.At("res_derive/res", place).Show("", false);
  for (int64_t place = 1; place <= itemPlaces; ++place) hud.At("res_derive/prop", place).Show("", false);
  for (int64_t place = 1; place <= storePlaces; ++place) hud.At("res_my/res", place).Show("", false);
}

}  // namespace game
