/*
 * Lets the player pick a hero for an event from two groups, the unlocked and the locked.
 * UpdateUI() turns each group into a title row and lines of cards. A touch on an unlocked card
 * only moves the selection held by the window, and Confirm() sends it. The request's callback then
 * stores the choice in the activity record, calls the opener back and closes the window.
 */
#include "screens/events/popups/window_1055_daily_optional_hero.h"
#include <utility>
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "records/player/data_player.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

using Choice = ct_activity_daily_sp_buy_unlock;
using Choices = std::vector<const Choice*>;

constexpr int64_t cardsInLine = 7;

// The draw callback of a row keeps a copy of this, because rows are drawn after the loop that
// builds them has moved on.
struct CardLine {
  Choices cards;
  const char* board;  // its skin
  bool isUnlocked;
};

/// The lines of a group stand on one board. A single line is its top when it is full, and its bottom otherwise.
const char* GetBoardSkin(int64_t first, int64_t total) {
  // Sixteen cards make lines that start at 0, 7 and 14: "top", then "middle" as 14 < 16, then
  // "bottom" as 21 is past the end. With fourteen cards the second line ends exactly at 14 and is
  // the "bottom".
  const int64_t end = first + cardsInLine;
  if (first == 0 && end <= total) return "top";
  return end < total ? "middle" : "bottom";
}

/// Lists the heroes that can be chosen, and those that are still to come.
class WindowDailyOptionalHero final : public Window<DailyOptionalHeroParams> {
 public:
  WindowDailyOptionalHero() : Window("popup_optional_hero_select.ani") {
    SetCloseableMask(true);
    Title("loc_choose_title");
    Text("confirm_anim/btn_label", tr("loc_playername_confirm"));
    Text("number_label", "");
    ClosesOn("guanbi");
    OnButton("queren", [this] { Confirm(); });
    // The locked cards tell how many days are left, which changes with the day.
    RedrawOn({EVENT_TYPE::e_event_type_span_day_time_stamp});
  }

 private:
  void OnOpen() override {
    // Starts from the opener's choice. Touches change only this copy until Confirm() sends it.
    heroModelId_ = params.heroModelId;
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_CARD_BUY);
  }

  void UpdateUI() override {
    const DailyOptionalHeroes heroes = GetDailyOptionalHero(params.actId);
    std::vector<MixedRow> rows;
    AddGroup(rows, "loc_daily_discount_open_hero", heroes.unlocked, /*isUnlocked=*/true);
    AddGroup(rows, "loc_daily_discount_soon_hero", heroes.locked, /*isUnlocked=*/false);
    list_.Show(std::move(rows));
  }

  void AddGroup(std::vector<MixedRow>& rows, const char* title, const Choices& choices, bool isUnlocked) {
    // The title is added before the choices are counted, so an empty group still shows its
    // heading.
    rows.push_back({"popup_optional_hero_select_res_word.ani", 22,
                    [title](const Row& row) { row.Text("name_label", tr(title)); }});
    const int64_t total = std::ssize(choices);
    for (int64_t first = 0; first < total; first += cardsInLine) {
      // The end is capped at the size of the group: of ten choices, the second line takes those
      // from 7 up to 10, three cards.
      const CardLine line{.cards = {choices.begin() + first, choices.begin() + std::min(first + cardsInLine, total)},
                          .board = GetBoardSkin(first, total),
                          .isUnlocked = isUnlocked};
      rows.push_back(
          {"popup_optional_hero_select_card_line.ani", 66, [this, line](const Row& row) { DrawLine(line, row); }});
    }
  }

  void DrawLine(const CardLine& line, const Row& row) {
    row.Skin("", line.board);
    // All seven places are visited even when the line is shorter, so that the places left over are
    // hidden. A choice whose hero has no table row is hidden too.
    for (int64_t place = 1; place <= cardsInLine; ++place) {
      const Choice* choice = place <= std::ssize(line.cards) ? line.cards[place - 1] : nullptr;
      const ct_hero* model = choice ? Table<ct_hero>().row(choice->hero_id) : nullptr;
      const Row card = row.Cell("card_anim", place);
      card.Show("", model != nullptr);
      if (model) DrawCard(card, *choice, *model, line.isUnlocked);
    }
  }

  void DrawCard(const Row& card, const Choice& choice, const ct_hero& model, bool isUnlocked) {
    const int64_t modelId = choice.hero_id;
    // Being selected outranks being locked. Despite its name, "card_unlocked" is the skin of a
    // hero that is still locked.
    const char* skin = modelId == heroModelId_ ? "ordinary_select" : isUnlocked ? "ordinary" : "card_unlocked";
    ShowHeroHeadIcon(card, {.heroModelId = modelId, .level = 1, .star = model.init_star, .skinName = skin});
    card.Text("card_unlocked_label",
              tr("loc_wait_to_unlock", choice.unlock_day - gPlayerData.zoneDay, Local::GetCommanderName(modelId)));
    card.OnButton("xuanze", [this, modelId, isUnlocked] {
      if (!isUnlocked) return;
      heroModelId_ = modelId;
      Redraw();
    });
  }

  void Confirm() {
    // The selection is a hero, but the request wants the id of the event's row, so it is looked up
    // here. Without a match nothing is sent and the window stays open.
    const Choices chosen = KeepRows(GetActivityRows<Choice>(params.actId), &Choice::hero_id, heroModelId_);
    if (chosen.empty()) return;
    const Action close = WhileOpen([this] { GoBack(); });
    // The callback holds copies of the parameters and the id, as it may run when the window is
    // gone or shows something else. Only the closing step depends on the window, and WhileOpen
    // guards it.
    RequestActivityChoice(params.actId, chosen.front()->id, [opened = params, id = chosen.front()->id, close] {
      // The record is changed before the opener is called back, so that the opener can already
      // read the new choice.
      if (auto* offer = EditActivity(opened.actId, &Activity::dailyOptionHero)) offer->selectId = id;
      if (opened.callBack) opened.callBack();
      close();
    });
  }

  MixedList list_{*this, "slider"};
  int64_t heroModelId_ = 0;  // the selected one
};

}  // namespace
REGISTER_WINDOW(DailyOptionalHero, WindowDailyOptionalHero);

}  // namespace game
