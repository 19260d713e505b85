/*
 * Shows the slots in which pieces gain experience beside a list of pieces, and keeps the progress
 * moving. UpdateUI draws the list and the state of the slots, then DrawProgressOfAll fills in bars
 * and times, which live_ repeats between redraws. Putting in and taking out goes through tips or a
 * request by slot number, and the change event brings the redraw. Slots are numbered from 1, and a
 * piece id of 0 means an empty slot.
 */
#include <tuple>
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/heroes/data_hero.h"
#include "screens/equipment/workshop/window_352_equip_develop.h"
#include "screens/equipment/workshop/window_353_equip_upgrade_speed.h"
#include "shared/equipment/equip_filter.h"
#include "shared/equipment/equip_panel.h"
#include "shared/equipment/equip_tips.h"
#include "shared/heroes/hero_icon.h"
#include "ui/buttons.h"
#include "ui/timer.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout listLayout{
    .row = "ui_package_prop_equip_4line_left.ani", .rowHeight = 52, .cells = 4, .cell = "prop_equip_anim"};
// The width of the progress bar at a share of 1.
constexpr double fullBar = 133;

std::vector<int64_t> SortUpgradeEquipData(int64_t sortIdx) {
  return SortedEquipIds(GetListedEquips(sortIdx), [](const Equip& piece) {
    // Smaller tuples come first. As false sorts before true, worn pieces lead, and the minus signs
    // put high levels and scores first. A worn piece of level 3 thus precedes an unworn one of
    // level 9.
    return std::tuple(piece.heroId <= 0, -piece.lvl, -piece.score, piece.cfgId);
  });
}

bool IsInAnySlot(int64_t equipId) {
  return std::ranges::any_of(gEquipData.equipsUpgradeMap,
                             [equipId](const auto& slot) { return slot.second.equipId == equipId; });
}

// A slot

void DrawQueuedPiece(const View& queue, const Equip& piece) {
  const View icon = queue.At("prop_equip_anim");
  const Hero* wearer = GetHeroDataByHeroId(piece.heroId);
  ShowEquipPicture(icon.At("res_icon"), ToEquipIcon(piece));
  icon.Text("lv_lable", tr("loc_hero_level", piece.lvl));
  icon.Show("hero_corner", wearer != nullptr);
  if (wearer) ShowHeroSimpleHeadIcon(icon.At("hero_corner"), ToHeroIcon(*wearer, "card"));
  ShowEquipNameWithLevel(queue.At("equip_name"), piece);
}

void DrawQueue(const View& queue, int64_t slot) {
  if (const Unlock unlock = GetEquipUpgradeSlotIsUnlock(slot); !unlock.isUnlock) {
    queue.Skin("", "unlocked");  // the name of the locked look
    return queue.Text("unlocked_label", unlock.condition);
  }
  const int64_t equipId = GetEquipIdInUpgradeSlot(slot);
  if (equipId == 0) return queue.Skin("", "empty");
  queue.Skin("", "ordinary");
  queue.Text("upgrade_name", tr("loc_hero_equipment_levelup_time"));
  // Clears what an earlier piece left behind, since DrawProgressOfAll passes over a slot without
  // progress.
  queue.Width("exp_progress", 0);
  for (const char* label : {"time_label", "exp_label"}) queue.Text(label, "");
  // One that the tables lack has no record, but the player can still take it out.
  const Equip* piece = GetEquipDataById(equipId);
  DrawQueuedPiece(queue, piece ? *piece : Equip{});
  // DrawQueuedPiece has by now written a name and a level even for the empty Equip, so blanking
  // them has to come after it.
  if (piece) return;
  for (const char* label : {"equip_name", "prop_equip_anim/lv_lable"}) queue.Text(label, "");
}

/// The bar shows the time that is left, as a share of what a whole level takes.
double ShareOfBar(const EquipUpgradeProgress& progress, int64_t expPerMinute) {
  if (progress.isMaxLevel) return 0;
  // An unknown time or a missing speed gives a full bar, and the division below never gets a
  // divisor of 0.
  if (!progress.left || expPerMinute <= 0) return 1;
  // A level of 600 experience at 20 a minute takes 600 * 60 / 20 = 1800 seconds, so 450 seconds
  // left give a share of 0.25 and a bar of 33.25.
  const seconds wholeLevel(FloorDiv(progress.levelExp * seconds(1min).count(), expPerMinute));
  // Rounding down can make the whole level shorter than the time left, so the share is capped at
  // 1.
  return *progress.left >= wholeLevel ? 1 : std::chrono::duration<double>(*progress.left) / wholeLevel;
}

void DrawProgress(const View& queue, const EquipUpgradeProgress& progress) {
  const int64_t speed = progress.isMaxLevel ? 0 : GetEquipUpgradeExpSpeedAndMaxLevel().expPerMinute;
  const std::string time = progress.left ? timeutils::FormatDaysAndTime(*progress.left) : "";
  queue.Width("exp_progress", fullBar * ShareOfBar(progress, speed));
  queue.Text("time_label", progress.isMaxLevel ? tr("loc_hero_skin_levelup_max") : time);
  queue.Text("exp_label", tr("loc_hero_equipment_levelup_speed", progress.exp, progress.levelExp, speed));
}

void StopEquipUpgrade(int64_t slot) {
  if (GetEquipIdInUpgradeSlot(slot) != 0) RequestEquipStopUpgrade(slot);
}

void ShowQueuedPieceTips(int64_t slot, const View& icon) {
  const Equip* piece = GetEquipDataById(GetEquipIdInUpgradeSlot(slot));
  if (piece) ShowEquipTips(icon, *piece, {.operatorType = EquipOperator::UpgradeOff, .upgradeSlot = slot});
}

void EquipUpgradeSpeed(int64_t slot) {
  const std::optional<EquipUpgradeProgress> progress = GetEquipUpgradeProgress(slot);
  // A slot without progress ignores the tap. A piece at the highest level has nothing left to
  // speed up and gets a warning instead of the window.
  if (!progress) return;
  if (progress->isMaxLevel) return Warn("loc_hero_equipment_max_level_tips");
  OpenWindow(EquipUpgradeSpeedParams{.slot = slot});
}

/// The three slots in which pieces gather experience, beside all pieces. Their tips put them in.
class EquipUpgradePage final : public Screen {
 public:
  EquipUpgradePage(WindowBase& window, int64_t sortIdx)
      : Screen(window), sortIdx_(sortIdx), equipIds_(SortUpgradeEquipData(sortIdx)) {
    // The layout gives these buttons no ids, so each is known by the slot in which it lies.
    for (int64_t slot = 1; slot <= equipUpgradeSlots; ++slot) {
      const Row queue(Queue(slot), *this);
      OnButtonShownBy(queue, "delete_btn", "shanchu", [slot] { StopEquipUpgrade(slot); });
      OnButtonShownBy(queue, "speed_up_btn", "jiasu", [slot] { EquipUpgradeSpeed(slot); });
      OnButtonShownBy(queue, "prop_equip_btn", "equip",
                      [slot, icon = queue.At("prop_equip_btn")] { ShowQueuedPieceTips(slot, icon); });
    }
    RedrawOn({EVENT_TYPE::e_event_type_equip_upgrade_change});
    live_.Repeat(equipProgressPeriod, [this] { DrawProgressOfAll(); });
  }

 private:
  void Fetch() override { equipIds_ = SortUpgradeEquipData(sortIdx_); }

  View Queue(int64_t slot) const { return At("queue_anim", slot); }

  void UpdateUI() override {
    Skin("", "upgrade");
    list_.Show(equipIds_);
    for (int64_t slot = 1; slot <= equipUpgradeSlots; ++slot) DrawQueue(Queue(slot), slot);
    // Must follow DrawQueue, which empties the bar and labels of an occupied slot.
    DrawProgressOfAll();
  }

  void DrawProgressOfAll() const {
    for (int64_t slot = 1; slot <= equipUpgradeSlots; ++slot) {
      if (const auto progress = GetEquipUpgradeProgress(slot)) DrawProgress(Queue(slot), *progress);
    }
  }

  void DrawPiece(int64_t equipId, const Row& cell) {
    const Equip* piece = GetEquipDataById(equipId);
    if (!piece) return cell.Show("", false);
    ShowEquipIcon(cell, ToEquipIcon(*piece, IsInAnySlot(equipId)));
    cell.OnButton("equip", [this, equipId] {
      // Looked up again because the record may have gone since the cell was drawn; the lambda
      // keeps the id, not the pointer.
      const Equip* tapped = GetEquipDataById(equipId);
      if (tapped) ShowEquipTips(At("dropdown_btn"), *tapped, {.operatorType = EquipOperator::UpgradeOn});
    });
  }

  const int64_t sortIdx_;
  std::vector<int64_t> equipIds_;  // as they stood when they were read: a new level moves nothing
  List<int64_t> list_{*this, "upgrade_equip", listLayout, &EquipUpgradePage::DrawPiece};
  Timer live_{*this};
};

}  // namespace

// The page gets a copy of the filter, so another filter needs a new page.
std::shared_ptr<Screen> MakeEquipUpgradePage(WindowBase& window, const EquipDevelopChoice& choice) {
  return std::make_shared<EquipUpgradePage>(window, choice.sortIdx);
}

}  // namespace game
