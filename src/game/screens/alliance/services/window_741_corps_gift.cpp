/*
 * Shows two foldable sections, the player's own packs and the alliance's gifts, in a single
 * scrolling list. Each redraw asks both sections for their gifts and flattens them into rows: a
 * bar per section and, unless it is folded, lines of up to four gifts. A gift's state, settled
 * when the section is listed, decides its button, its countdown and what a press does. Answers,
 * game events and folding all end in that same redraw.
 */
#include "core/tables.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/window_742_corps_gift_detail.h"
#include "records/player/data_item.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "tables/ct_item.h"
#include "ui/controls/countdown.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char *barLayout = "popup_gift_box_corps_show.ani", *lineLayout = "popup_gift_box_corps_res_line.ani";
constexpr int64_t slotsInLine = 4;

/// The first is that of the player's own packs; the alliance's gifts are listed in the order of the others.
enum class GiftState { Own, Claimable, NotSent, Done };

struct Gift {
  GiftState state;
  int64_t id;  // of an own pack, or of the gift
  int64_t itemId;
  milliseconds expireTime;
  // Stays empty for an own pack.
  PlayerText giver = {};
};

// Expired packs are left out, and so are those whose item has no table row, because DrawGift reads
// that row without checking.
std::vector<Gift> ListOwnPacks() {
  std::vector<Gift> packs;
  for (const AllianceItemRecord& pack : gItemData.corpsItems) {
    if (Table<ct_item>().row(pack.itemId) && IsCorpsGiftUnexpired(pack.expireTime))
      packs.push_back({GiftState::Own, pack.id, pack.itemId, pack.expireTime});
  }
  return packs;
}

std::vector<Gift> ListAllianceGifts() {
  using enum GiftState;
  std::vector<Gift> gifts;
  for (const AllianceGift& gift : gCorpsData.giftList) {
    if (!Table<ct_item>().row(gift.itemId)) continue;
    // Being sent is tested first: a gift that is not sent yet is NotSent, whatever shares it has,
    // and only a sent one without a share left becomes Done.
    const GiftState state = !gift.isSend ? NotSent : IsCorpsGiftShareLeft(gift) ? Claimable : Done;
    gifts.push_back({state, gift.giftId, gift.itemId, gift.expireTime, gift.providerName});
  }
  // The pair compares the state first, by its place in the enum, and then the expiry. Claimable
  // gifts expiring at 50 and 30 and a NotSent one at 20 come out as 30, 50, 20. Gifts equal in
  // both keep their order from giftList.
  std::ranges::stable_sort(gifts, {}, [](const Gift& gift) { return std::pair(gift.state, gift.expireTime); });
  return gifts;
}

void DrawGiftButton(const View& button, GiftState state) {
  // Indexed by the number of the state, so the entries must stay in the order of GiftState, and a
  // new state needs an entry at the same place.
  constexpr std::pair<const char*, const char*> looks[] = {{"blue_xd1", "loc_guild_gift_send"},
                                                           {"green_xd1", "loc_guild_gift_get"},
                                                           {"grey_xd1", "loc_guild_gift_not_send"},
                                                           {"blue_xd1", "loc_guild_gift_info"}};
  const auto& [skin, key] = looks[static_cast<size_t>(state)];
  button.Skin("", skin);
  button.Text("btn_label", tr(key));
}

// Builds a whole node just to read its height, so the window does this once per layout, when it is
// made, and not at each redraw.
double MeasureHeight(const char* layout) {
  return host::NEAnimNode::createNodeFromFile(layout)->getContentSize().height;
}

/// The player's packs to send, and the alliance's gifts to claim. Whoever opens it has fetched those.
class WindowCorpsGift final : public WindowBase {
 public:
  WindowCorpsGift() : WindowBase("popup_gift_box_corps.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 326);
    Title("loc_guild_gift_title");
    ClosesOn("guanbi");
    OnButton("xinxi", ShowsRules("loc_guild_gift_rules_content"));
    RedrawOn({EVENT_TYPE::e_event_type_corps_gift_send, EVENT_TYPE::e_event_type_corps_update_red_point,
              EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  // The function is called again at every redraw, so a section stores no gifts, only whether it is
  // folded.
  struct Section {
    const char *nameKey, *emptyKey;
    std::vector<Gift> (*list)();
    bool isFolded = false;
  };

  void OnOpen() override {
    Play("", "Push");
    // Folding lasts for one opening: both sections start unfolded the next time.
    for (Section& section : sections_) section.isFolded = false;
    list_.ScrollToTop();
  }

  void Fetch() override { RequestCorpsGiftData(ThenRedraw()); }

  void UpdateUI() override {
    Text("remainder_label", tr("loc_guild_gift_get_times") + TextOf(GetCorpsGiftClaimsLeft()));
    std::vector<MixedRow> rows;
    for (Section& section : sections_) {
      // The row keeps a reference to the section, which is sound because sections_ is a member and
      // does not move while the window exists. DrawBar needs the section itself, not a copy, to
      // fold it.
      rows.push_back({barLayout, barHeight_, [this, &section](const Row& row) { DrawBar(section, row); }});
      if (!section.isFolded) AddLines(section, rows);
    }
    list_.Show(std::move(rows));
  }

  void AddLines(const Section& section, std::vector<MixedRow>& rows) {
    std::vector<std::vector<Gift>> lines(1);  // a section without gifts has one that says so
    for (Gift& gift : section.list()) {
      // A new line starts only when another gift arrives for a full one. Nine gifts make lines of
      // 4, 4 and 1, while exactly four make one line with no empty one after it.
      if (std::ssize(lines.back()) == slotsInLine) lines.emplace_back();
      lines.back().push_back(std::move(gift));
    }
    // Each row gets its own copy of the line, as the local vector is gone by the time the list
    // draws.
    for (const std::vector<Gift>& line : lines)
      rows.push_back(
          {lineLayout, lineHeight_, [this, &section, line](const Row& row) { DrawLine(section, line, row); }});
  }

  void DrawBar(Section& section, const Row& row) {
    row.Text("box_label", tr(section.nameKey));
    row.Hold("btn_anim", "Push", 0);
    row.Skin("btn_anim", section.isFolded ? "triangle_pulldown_white3" : "triangle_upward_white3");
    row.OnButton("sanjiao", [this, &section] {
      // The fold takes effect through the redraw, which builds the rows again with or without this
      // section's lines.
      section.isFolded = !section.isFolded;
      Redraw();
    });
  }

  void DrawLine(const Section& section, const std::vector<Gift>& gifts, const Row& row) {
    // Only the single line of a section without gifts can be empty, so this also decides whether
    // the section's "nothing here" look appears.
    row.KeepPlaying("", gifts.empty() ? "empty" : "box");
    row.Text("empty_label", tr(section.emptyKey));
    for (int64_t place = 0; place < slotsInLine; ++place) {
      // Cells are numbered from 1 but gifts from 0. A last line with one gift fills cell 1 and
      // hides cells 2 to 4.
      const Row slot = row.Cell("res_anim", place + 1);
      slot.Show("", place < std::ssize(gifts));
      if (place < std::ssize(gifts)) DrawGift(gifts[place], slot);
    }
  }

  void DrawGift(const Gift& gift, const Row& slot) {
    // Own packs and gifts not yet sent count down to their expiry; for claimable and finished ones
    // the label is hidden.
    const bool sendsItself = gift.state == GiftState::Own || gift.state == GiftState::NotSent;
    slot.Text("number_label", GetGiftDiamondsText(Table<ct_item>().at(gift.itemId).item_para1));
    slot.Text("box_label", Local::GetItemName(gift.itemId));
    slot.Text("name_label", gift.giver);
    slot.Show("time_label", sendsItself);
    if (sendsItself) {
      ShowTimeLeft(*this, slot.At("time_label"),
                   {.end = floor<seconds>(gift.expireTime),
                    .key = "loc_guild_gift_auto_send",
                    .format = timeutils::FormatTimePeriod});
    }
    DrawGiftButton(slot.At("btn_anim"), gift.state);
    // The state is copied with the id, so a press does what the drawn button promised even if the
    // gift's record has changed since.
    slot.OnButton("queren", [this, state = gift.state, id = gift.id] { ActOn(state, id); });
  }

  void ActOn(GiftState state, int64_t id) {
    switch (state) {
      case GiftState::Own: return RequestSendCorpsGift(id, [] { Inform("loc_guild_gift_send_tips"); });
      case GiftState::Claimable:
        // The claims left are counted at the press, not at the drawing. At zero the player gets a
        // warning and no request is sent.
        return GetCorpsGiftClaimsLeft() > 0 ? RequestReceiveCorpsGift(id, ThenRedraw())
                                            : Warn("loc_guild_gift_no_times");
      // The grey button stays in place but does nothing.
      case GiftState::NotSent: return;
      case GiftState::Done: return OpenWindow(CorpsGiftDetailParams{id});
    }
  }

  Section sections_[2] = {{"loc_guild_my_gift", "loc_guild_gift_no_gift_self", ListOwnPacks},
                          {"loc_guild_others_gift", "loc_guild_gift_no_gift_other", ListAllianceGifts}};
  const double barHeight_ = MeasureHeight(barLayout), lineHeight_ = MeasureHeight(lineLayout);
  MixedList list_{*this, "slider"};
};

}  // namespace

REGISTER_WINDOW(CorpsGift, WindowCorpsGift);

}  // namespace game
