/*
 * Lets the player roll a piece anew, then keep the old one or take the result. A tap goes through
 * RemakeOrStop, Remake and Send to the server; the reply reaches TakeResult, which plays the
 * effect and, in a chain, calls Remake again. The steps share chain_, which holds the two ticks
 * and whether a chain runs; assigning an empty Chain ends the chain and clears the ticks together.
 * The result is not stored here: it is read from the remake record whenever it is drawn or saved.
 */
#include "core/enums.h"
#include "core/jump_func.h"
#include "core/network.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/window_201_confirm_dialog.h"
#include "host/sound.h"
#include "records/player/data_resource.h"
#include "screens/equipment/workshop/window_350_equip_make.h"
#include "screens/equipment/workshop/window_350_equip_make_page.h"
#include "shared/equipment/equip_filter.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_config.h"

namespace game {
namespace {

constexpr int64_t remakeButton = 1, continuousTick = 1;
constexpr int64_t gearWorthKeepingRow = 7;  // of ct_hero_equipment_config: from this total gear on, a remake asks first
// A result with this total gear or more ends a chain, whatever the config row says.
constexpr int64_t gearThatEndsChain = 10;
constexpr std::string_view white = "{C=#FFFFFF}", red = "{C=#FF6D5A}";

const ct_hero_equipment& ModelOf(const Equip& piece) { return Table<ct_hero_equipment>().at(piece.cfgId); }
Amount MaterialOf(const Equip& piece) { return ToAmount(ModelOf(piece).refresh_materials); }

std::vector<int64_t> SortRemakeEquipData(int64_t sortIdx) {
  std::vector<const Equip*> pieces = GetListedEquips(sortIdx);
  // Models whose refresh is not 1 cannot be remade and stay out of the list.
  std::erase_if(pieces, [](const Equip* piece) { return ModelOf(*piece).refresh != 1; });
  return SortedEquipIds(std::move(pieces), BestScoreFirst);
}

bool IsWorthKeeping(const Equip& result) {
  return result.totalGear >= ToNumber(Table<ct_hero_equipment_config>().at(gearWorthKeepingRow).para);
}

/// A piece beside the result of its last remake, which the player may take or roll again, also in a chain.
class EquipRemakePage final : public WorkshopPage {
 public:
  EquipRemakePage(WindowBase& window, int64_t sortIdx) : WorkshopPage(window, SortRemakeEquipData, sortIdx) {
    OnButton("btn", {.count = 2, .node = "recover_btn_anim/btn_anim"}, [this](const Button& button) {
      // Until the reply, the player would decide about the old result, and lose the new one unseen.
      if (!chain_.isRunning && IsOnItsWay<Protocol3441>()) return;
      // A tap during a chain gets through even with a request under way, since the first button
      // must be able to stop it. SaveRemakeResult refuses by itself while a chain runs.
      button.id == remakeButton ? RemakeOrStop() : SaveRemakeResult();
    });
    OnButton("tick", {.count = 2, .node = "tick_anim"}, [this](const Button& tick) { SaveRemakeSelected(tick.id); });
    // The ticks stay as they are here, so the next result that finds the first one set starts the
    // chain again.
    OnEvent(loadingQueueFinished, [this] { chain_.isRunning = false; });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  struct Chain {
    bool selectContinuous = false;
    bool selectAutoBuy = false;
    bool isRunning = false;  // taking the first tick away does not end it
  };

  const char* EmptyKey() const override { return "loc_hero_equipment_none_to_reset"; }
  void OnSelect() override { chain_ = {}; }

  // Drawing

  void DrawSelected(int64_t equipId) override {
    const Equip& piece = *GetEquipDataById(equipId);
    const Equip* result = GetEquipRemakeRecord(equipId);
    Skin("", result ? "recover" : "recover_empty");
    DrawPiece(At("recover_anim"), piece);
    if (result) DrawResult(At("right_anim"), *result, piece);
    DrawButtons(At("recover_btn_anim"), MaterialOf(piece), result != nullptr);
    DrawTick(1, "loc_hero_equipment_reset_auto", chain_.selectContinuous);
    DrawTick(2, "loc_hero_equipment_reset_auto_buy", chain_.selectAutoBuy);
  }

  static void DrawHeading(const View& side, const Equip& piece) {
    DrawHead(side, ModelOf(piece), GetEquipNameQualityRichColor(piece.quality) + GetEquipName(piece),
             "loc_hero_equipment_init_attribute");
    EquipIcon icon = ToEquipIcon(piece);
    icon.heroId = 0;
    ShowEquipIcon(side.At("equip_icon"), icon);
  }

  void DrawPiece(const View& side, const Equip& piece) {
    DrawHeading(side, piece);
    side.Text("equip_type_level", GetEquipScoreText(piece));
    ShowEquipAttrs(side, DescribeEquipAttrsInRange(GetEquipBaseAttrValue(piece, 1), white));
    DrawAdditions(side, piece);
    side.Show("add_label_btn", false);
    side.Text("recover_tips_label", tr("loc_hero_equipment_reset_info_2"));
  }

  void DrawResult(const View& side, const Equip& result, const Equip& piece) {
    // The second argument is a level. The old piece is measured at level 1, here and in DrawPiece,
    // so that the levels it has gained do not count against the result.
    const EquipAttr values = GetEquipBaseAttrValue(result), before = GetEquipBaseAttrValue(piece, 1);
    const EquipAttrTexts texts = DescribeEquipAttrsInRange(values, white);
    const std::string qualityMark =
        GetEquipCompareMark(static_cast<double>(result.quality), static_cast<double>(piece.quality));
    DrawHeading(side, result);
    side.Text("equip_type_level", GetEquipScoreText(result) + qualityMark);
    ShowEquipAttrs(side, {texts.hp + "  " + GetEquipCompareMark(values.curHp, before.curHp),
                          texts.attack + "  " + GetEquipCompareMark(values.curAtk, before.curAtk)});
    DrawAdditions(side, result, &piece);
    side.Text("recover_tips_label", tr("loc_hero_equipment_reset_info", GetEquipRemakeCount(piece.id)));
  }

  void DrawButtons(const View& buttons, const Amount& material, bool hasResult) const {
    // The look with two buttons needs a result to take and no running chain. While a chain runs,
    // the first button stops it and the second gets no label.
    buttons.Skin("", hasResult && !chain_.isRunning ? "btn2" : "btn1");
    if (chain_.isRunning) return buttons.Text("btn_anim1/btn_label", tr("loc_hero_equipment_reset_stop"));
    const char* key = hasResult ? "loc_hero_equipment_continue_reset_button" : "loc_hero_equipment_reset_button";
    buttons.Text("btn_anim1/btn_label",
                 tr(key, fmt::format(" {}{}", HasEnough(material) ? white : red, material.count)));
    if (hasResult) buttons.Text("btn_anim2/btn_label", tr("loc_hero_equipment_replace_button"));
  }

  void DrawTick(int64_t tick, const char* key, bool isSet) const {
    At("tick_label", tick).Text("", tr(key));
    At("tick_anim", tick).Skin("", isSet ? "activation" : "not_activation");
  }

  // Acting

  /// Turns one of the two ticks on or off.
  void SaveRemakeSelected(int64_t tick) {
    // Any id but 1 means the second tick. isRunning is untouched: a change made during a chain
    // goes out with its next request.
    bool& isSet = tick == continuousTick ? chain_.selectContinuous : chain_.selectAutoBuy;
    isSet = !isSet;
    Redraw();
  }

  void RemakeOrStop() {
    if (!chain_.isRunning) return Remake();
    // The ticks must go with the flag. A reply still under way would otherwise find the first one
    // set and start the chain again in TakeResult.
    chain_ = {};
    Redraw();
  }

  // Serves both the button and the next round of a chain, so every round checks the piece, the
  // material and the last result anew.
  void Remake() {
    const Equip* piece = GetEquipDataById(SelectedId());
    if (!piece) return;
    const Amount material = MaterialOf(*piece);
    // With automatic buying, a shortage is left to the request, which carries that tick.
    if (!chain_.selectAutoBuy && !HasEnough(material)) return LeadToMaterial(material.id);
    const Equip* result = GetEquipRemakeRecord(piece->id);
    const Action endChain = [this] {
      if (chain_.isRunning) chain_ = {};
      Redraw();
    };
    // A new result takes the place of the recorded one, hence the question. It can also halt a
    // chain: were the config row 8, a result of 9 would ask before the next round, while one of 10
    // has already ended the chain in TakeResult. Refusing ends a running chain and clears its
    // ticks; outside a chain the ticks stay.
    ConfirmIf(
        result && IsWorthKeeping(*result), "loc_hero_equipment_reset_confirm_content",
        [this, id = piece->id] { Send(id); }, endChain);
  }

  void Send(int64_t equipId) {
    const auto take = WhileOpen([this, equipId](const Equip* result) { TakeResult(equipId, result); });
    const Action redraw = OwnWindow().ThenRedraw();  // also a page that has taken the place of this one
    // The result is taken before the redraw, so the buttons already show whether a chain runs.
    RequestEquipRemake({equipId, chain_.selectContinuous, chain_.selectAutoBuy}, [take, redraw](const Equip* result) {
      take(result);
      redraw();
    });
  }

  void LeadToMaterial(int64_t itemId) {
    if (chain_.isRunning) chain_ = {};
    Redraw();
    if (!OpenSourceJumpView(SourceKind::Item, itemId)) WarnText("回炉材料不足");
  }

  void TakeResult(int64_t equipId, const Equip* result) {
    // The ticks are for the selected piece: a late reply about another one must not start spending on it.
    if (equipId == SelectedId()) {
      // This stands before the next line because it also clears the first tick. With that tick
      // set, a result of 9 keeps the chain going, while one of 10, or none at all, ends it.
      if (!result || result->totalGear >= gearThatEndsChain) chain_ = {};
      if (chain_.selectContinuous) chain_.isRunning = true;
    }
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_equip_remake);
    // isRunning is read after the animation, not now, so a tap on stop in the meantime prevents
    // the next round.
    const auto goOn = WhileOpen([this] {
      if (chain_.isRunning) Remake();
    });
    OwnWindow().PlayThen("", "idle", [root = View(*this), goOn] {
      root.Play("", "into");
      goOn();
    });
  }

  void SaveRemakeResult() {
    const Equip *piece = GetEquipDataById(SelectedId()), *result = GetEquipRemakeRecord(SelectedId());
    if (chain_.isRunning || !piece || !result) return;
    // Asks when the quality would drop: 3 in place of 4 asks, 4 in place of 4 is saved at once.
    ConfirmIf(result->quality < piece->quality, "loc_hero_equipment_replace_confirm_content",
              [this, id = piece->id] { RequestSaveRemakeResult(id, OwnWindow().ThenRedraw()); });
  }

  // Runs act at once when there is nothing to ask, otherwise after the player agrees. onNo runs
  // when he declines, and does nothing by default.
  void ConfirmIf(bool mustAsk, const char* contentKey, const Action& act, const Action& onNo = [] {}) {
    if (!mustAsk) return act();
    OpenWindow(ConfirmDialogParams{.content = tr(contentKey),
                                   .onOK = WhileOpen(act),
                                   .onCancel = WhileOpen(onNo),
                                   .title = tr("loc_hero_equipment_reset_title")});
  }

  Chain chain_;
};

}  // namespace

std::shared_ptr<Screen> MakeEquipRemakePage(WindowBase& window, int64_t sortIdx) {
  return std::make_shared<EquipRemakePage>(window, sortIdx);
}

}  // namespace game
