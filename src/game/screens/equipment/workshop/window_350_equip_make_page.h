/// What the workshop's pages for making, remaking and decomposing share.
#pragma once
#include "shared/equipment/equip_panel.h"
#include "ui/lists/selection.h"
#include "ui/window.h"

namespace game {

/// A list of icons beside the panel of the selected one. Its entries are the ids of models or of pieces. They keep
/// their order while the player works on them, so that nothing moves under his finger.
class WorkshopPage : public Screen {
 protected:
  /// `list` answers the entries that pass the filter, in their order.
  using EntriesOf = std::vector<int64_t>(int64_t sortIdx);
  WorkshopPage(WindowBase& window, EntriesOf* list, int64_t sortIdx);

  /// Absent for an entry that is gone. Unless a page says otherwise, its entries are pieces.
  virtual std::optional<EquipIcon> IconOf(int64_t id) const;
  virtual void OnSelect() {}
  virtual void DrawSelected(int64_t id) = 0;
  /// What stands in place of the panel while the list is empty.
  virtual const char* EmptyKey() const = 0;

  /// Lists the entries in a new order, from the first row. The selection keeps its entry or, when that is gone, its
  /// place.
  void ListAnew();
  /// 0 for none.
  int64_t SelectedId() const { return selectedId_; }

  /// The strip of items under the large icon. When they are a price, those that the player lacks are red.
  void DrawMaterials(const char* headingKey, const std::vector<Amount>& items, bool isPrice);
  void DrawMainButton(std::string_view label) const;
  /// The type, the name and the headings of a panel.
  static void DrawHead(const View& panel, const ct_hero_equipment& model, std::string_view name, const char* attrsKey);
  /// Lists the piece's additions, each of which a tap explains. Those that `compared` lacks are marked as new.
  void DrawAdditions(const View& panel, const Equip& piece, const Equip* compared = nullptr);
  /// The id of the set from which a new piece of the model draws its additions.
  static std::optional<int64_t> GetAdditionBag(const ct_hero_equipment& model);

 private:
  void Fetch() final;
  void UpdateUI() final;
  void DrawEntry(int64_t id, const Row& cell);
  void ShowAllAdditions(const View& button) const;

  EntriesOf* const listEntries_;
  const int64_t sortIdx_;
  std::vector<int64_t> entries_;
  Selection<int64_t> selection_;
  int64_t selectedId_ = 0;
  List<int64_t> list_;
};

}  // namespace game
