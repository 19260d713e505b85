/*
 * Runs one form for two tasks, chosen by params.isCreate: founding an alliance, or changing the
 * settings of the player's own. OnOpen fills the fields from defaults or from gCorpsData, the
 * controls change them and redraw, and UpdateUI shows them with a mark beside each text. Submit
 * repeats the checks behind these marks. Founding then goes through a price check and a
 * confirmation before the request, whereas settings are sent straight away. The badge is composed
 * in another window, which hands its two ids back through a callback.
 */
#include "screens/alliance/members/window_701_corps_create.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_manage.h"
#include "screens/alliance/corps_drawing.h"
#include "screens/alliance/members/corps_badge.h"
#include "screens/alliance/members/corps_profile.h"
#include "screens/alliance/members/window_702_corps_select_badge.h"
#include "screens/alliance/members/window_711_corps_confirm.h"
#include "shared/icons/cost_text.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// What is wrong with a text, as the mark beside its box says it and as a toast does.
struct Fault {
  const char* mark;
  // A fault given one text uses it for both, and a second text replaces the toast alone.
  const char* toast = mark;
};

// Returns the first fault found, so the order decides what the player reads. The server's answer
// about a taken name comes last, after everything that can be told from the text itself.
std::optional<Fault> CheckName(const TextInput& box, bool isTaken) {
  const std::string name = box.Text();
  if (GetStringCharCount(name) == 0) return Fault{"loc_guild_create_tip_no_name"};
  if (box.IsTooLong()) return Fault{"loc_guild_create_tip_name_too_long"};
  if (host::WordFilter::IsHaveInvalidWord(name))
    return Fault{"loc_guild_create_tip_name_illegal", "loc_guild_create_tip_name_illegal_tips"};
  if (host::WordFilter::IsHaveUnaviliableWord(name) || host::WordFilter::IsHaveEmoji(name))
    return Fault{"loc_guild_create_tip_name_special", "loc_guild_create_tip_name_special_tips"};
  if (isTaken) return Fault{"loc_guild_create_tip_name_repeat"};
  return std::nullopt;
}

// Unlike a name, a notice may be empty, and it is not checked for emoji or special characters.
std::optional<Fault> CheckNotice(const TextInput& box) {
  if (box.IsTooLong()) return Fault{"loc_guild_create_tip_desc_too_long"};
  if (host::WordFilter::IsHaveInvalidWord(box.Text()))
    return Fault{"loc_guild_create_tip_desc_illegal", "loc_guild_create_tip_desc_illegal_tips"};
  return std::nullopt;
}

void DrawMark(const View& mark, const std::optional<Fault>& fault) {
  mark.Skin("", fault ? "error" : "right");
  if (fault) mark.Text("error_label", tr(fault->mark));
}

// The button's text and the check before founding both take the price from here, so that they
// agree.
Amount GetFoundingPrice() { return GetCorpsDiamondPrice(CORPS_CONST_KEY::create_cost_diamond); }

/// The form that founds an alliance, and that later changes its settings.
class WindowCorpsCreate final : public Window<CorpsCreateParams> {
 public:
  WindowCorpsCreate() : Window("popup_found_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(520, 320);
    Text("guild_label", tr("loc_guild_name"));
    Text("notice_label", tr("loc_guild_desc"));
    Text("require_label", tr("loc_guild_kind"));
    Text("cup_guild_label", tr("loc_guild_cup_needed"));
    Text("badge_label", tr("loc_guild_flag"));
    Text("revise_btn/btn_label", tr("loc_guild_edit"));
    name_.SetPlaceHolder(tr("loc_guild_create_type_in_name"));
    // The server's answer was about the old text, so it lapses as soon as the text changes.
    name_.onChange = [this] { isNameTaken_ = false; };
    // The server is asked when the player finishes the input, not at each letter.
    name_.onReturn = [this] { AskWhetherTaken(); };
    notice_.SetPlaceHolder(tr("loc_guild_initial_desc"));

    ClosesOn("guanbi");
    OnArrow("shang", -1);
    OnArrow("xia", +1);
    OnButton("xiugai", [this] { ChooseBadge(); });
    OnButton("chuangjian", [this] { Submit(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
  }

 private:
  /// Both selectors have this arrow: that of the medals with the id 2, that of the join condition with any other.
  void OnArrow(std::string_view type, int64_t step) {
    const Row form(*this, *this);
    // The handler for id 2 is set apart from the general one below, which serves the other
    // selector.
    form.OnButton(type, {.count = 1, .first = 2}, [this, step](const Button&) { StepMedals(step); });
    // The direction does not matter here: with two states, either arrow leads to the other one.
    form.OnButton(type, [this] {
      needsApproval_ = !needsApproval_;
      Redraw();
    });
  }

  void OnOpen() override {
    constexpr CorpsBadge plainBadge{101, 201};
    // A new alliance starts with a ready notice and the record's defaults, an existing one with
    // its present settings.
    const AllianceInfo start =
        params.isCreate ? AllianceInfo{.notice = PlayerText(tr("loc_guild_initial_desc"))} : gCorpsData.corpsInfo;
    name_.SetMaxLength(GetCorpsConstValue(CORPS_CONST_KEY::name_max_length));
    name_.SetText(start.name.raw);
    notice_.SetMaxLength(GetCorpsConstValue(CORPS_CONST_KEY::notice_max_length));
    notice_.SetText(start.notice.raw);
    // What an earlier opening learned about a name must not mark this one.
    isNameTaken_ = false;
    needsApproval_ = start.examine;
    medalLimitIndex_ = start.medalLimitIndex;
    // The plain badge steps in only for a layer of which the table has no rows. An existing
    // alliance keeps its own badge and is never rolled a new one.
    badge_ = params.isCreate ? dice_.Roll(plainBadge) : CorpsBadge{start.flagBack, start.flagFront};
  }

  void UpdateUI() override {
    Title(params.isCreate ? "loc_guild_creat_title" : "loc_guild_setting");
    Text("tips_label", tr(params.isCreate ? "loc_guild_tips1" : "loc_guild_setting_tips"));
    Text("guild_number_label", name_.Counter());
    // The marks are worked out from the boxes at each redraw, so they need no state of their own
    // apart from isNameTaken_.
    DrawMark(At("tips_sensitive1"), CheckName(name_, isNameTaken_));
    Text("notice_number_label", notice_.Counter());
    DrawMark(At("tips_sensitive2"), CheckNotice(notice_));
    Text("require_condition_label", GetJoinConditionText(needsApproval_));
    Text("cup_number_label", GetMedalsToJoin(medalLimitIndex_));
    Skin("found_btn", params.isCreate ? "yellow_xc1" : "blue_xc1");
    Text("found_btn/btn_label",
         params.isCreate ? tr("loc_guild_create") + GetCorpsPriceText(GetFoundingPrice()) : tr("loc_confirm"));
    DrawCorpsBadge(At("badge_anim"), badge_);
  }

  void StepMedals(int64_t step) {
    // An empty list would give -1, so the last index is kept at 0 or above.
    const int64_t last = std::max<int64_t>(std::ssize(GetCorpsConstList(CORPS_CONST_KEY::join_cup_need)) - 1, 0);
    const int64_t next = medalLimitIndex_ + step;
    // The choice runs in a circle: with a last index of 4, a step down from 0 gives 4 and a step
    // up from 4 gives 0. An index above the last, say 6, goes to 0 on a step up but to 5 on a step
    // down.
    medalLimitIndex_ = next < 0 ? last : (next > last && step > 0 ? 0 : next);
    Redraw();
  }

  void ChooseBadge() {
    // The badge window may call back later, so the change is tied to this form being open.
    const auto take = WhileOpen([this](int64_t back, int64_t front) {
      badge_ = {back, front};
      Redraw();
    });
    OpenWindow(CorpsSelectBadgeParams{
        .isCreate = params.isCreate, .curMidId = badge_.back, .curIconId = badge_.front, .callback = take});
  }

  void AskWhetherTaken() {
    const std::string name = name_.Text();
    // When settings are changed, the alliance's own name would count as taken, so it is not asked
    // about.
    const bool isOwnName = !params.isCreate && name == gCorpsData.corpsInfo.name;
    if (name.empty() || isOwnName) return;
    // The name is copied into the callback to tell whether the reply still fits the box. A late
    // reply about an earlier text is dropped.
    RequestCheckCorpsName(name, WhileOpen([this, name](bool isTaken) {
                            if (name != name_.Text()) return;  // the player has typed on
                            isNameTaken_ = isTaken;
                            Redraw();
                          }));
  }

  void Submit() {
    // The name is checked before the notice, and only the first fault is shown as a toast.
    if (const auto fault = CheckName(name_, isNameTaken_)) return Warn(fault->toast);
    if (const auto fault = CheckNotice(notice_)) return Warn(fault->toast);
    params.isCreate ? OfferToFound() : SaveSettings();
  }

  void OfferToFound() {
    // The player may have got into an alliance while the form was open.
    if (IsHasCorps()) return Warn("loc_guild_create_tip_in_guild_already");
    if (!CheckResourceEnough({GetFoundingPrice()})) return;
    // The form's values are taken now and copied into the callback, so what the player confirms is
    // what is sent, even if the fields change in between.
    const Protocol3704 corps{.name = name_.Text(),
                             .notice = notice_.Text(),
                             .examine = needsApproval_,
                             .medalLimitIndex = medalLimitIndex_,
                             .flagBack = badge_.back,
                             .flagFront = badge_.front};
    // The confirmation holds the request back: nothing is sent unless its callback runs. The form
    // closes through the function passed to the request, and stays open until then.
    OpenWindow(CorpsConfirmParams{
        .confirmType = CORPS_CONFIRM_TYPE::createCorps,
        .titleText = tr("loc_guild_create_title"),
        .confirmText = tr("loc_guild_create_for_sure", PlayerText(corps.name)),
        .callback = [corps, close = WhileOpen([this] { GoBack(); })] { RequestCreateCorps(corps, close); }});
  }

  void SaveSettings() {
    // The badge is left out, because the badge window sends a changed badge itself when an
    // alliance exists.
    const Protocol3714 settings{.allianceName = name_.Text(),
                                .notice = notice_.Text(),
                                .examine = needsApproval_,
                                .medalLimitIndex = medalLimitIndex_};
    // Only the closing is tied to the form. The message of success appears even if the player has
    // left the form before the reply.
    RequestModifyCorpsInfo(settings, [close = WhileOpen([this] { GoBack(); })] {
      Inform("loc_guild_setting_edit_suc");
      close();
    });
  }

  TextInput name_{*this, {.area = "guild_name_bg", .font = "guild_name_label", .keyboard = Keyboard::Line}};
  TextInput notice_{*this, {.area = "notice_bg", .font = "notice_desc_label"}};
  bool isNameTaken_ = false;  // as the server has said of the name that stands in the box
  // Together with the index and the badge below, this is the form's draft. It changes nothing in
  // gCorpsData, and the next opening overwrites it.
  bool needsApproval_ = false;
  int64_t medalLimitIndex_ = 0;
  CorpsBadge badge_;
  CorpsBadgeDice dice_;
};

}  // namespace

REGISTER_WINDOW(CorpsCreate, WindowCorpsCreate);

}  // namespace game
