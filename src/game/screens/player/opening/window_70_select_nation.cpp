/*
 * Lets the player page through the nations and pick one, either as a new player in a separate
 * scene or later as a change. IsInitSelectNation tells the two cases apart, and much of the
 * behaviour branches on it. A choice travels from Choose to the nation box, returns as
 * event_nation_message_back to OnAgreed, which sends the request, and ends in OnChosen when the
 * nation window's closing event arrives. The index shown_ selects the page that is drawn and the
 * one that the choose button acts on.
 */
#include "screens/player/opening/window_70_select_nation.h"
#include <utility>
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/enums.h"
#include "core/network.h"
#include "core/scenes.h"
#include "core/settings.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "host/event_classes.h"
#include "host/platform.h"
#include "host/sound.h"
#include "records/city/data_nation.h"
#include "screens/city/buildings/window_125_nation_box.h"
#include "shared/heroes/hero_figure.h"
#include "tables/ct_country_gift.h"
#include "tables/ct_hero.h"
#include "ui/window.h"

namespace game {
namespace {

using namespace host::ENUM_NATION_TYPE;
using host::HighEnergyPairType::HEPairType_UISelectNation;

struct NationPage {
  int64_t nation;
  std::optional<int64_t> heroModelId;
  bool isOpen;
};
// The position is the page's index, used by shown_ and by the page buttons. An open page must have
// a hero, because DrawOffer reads heroModelId without a check; a closed page may do without.
constexpr NationPage pages[] = {{NATION_TYPE_USA, 3006, true},  {NATION_TYPE_GER, 3010, true},
                                {NATION_TYPE_SOV, 3007, true},  {NATION_TYPE_JPN, 3011, true},
                                {NATION_TYPE_CHN, 4007, false}, {NATION_TYPE_ME, std::nullopt, false}};

constexpr int64_t stepOfChoosing = 3, stepOfAgreeing = 4;  // of the tutorial

bool IsInitSelectNation() { return IsInScene(host::SCENE_TYPE::SCENE_SELECT_NATION); }
void LogAction(std::string_view action) { host::DataLibrary::GameLogAction(action, action); }

// A closed page ignores the tap silently. The check against the present nation applies only to a
// later change, since a new player has yet to choose. Nothing is sent to the server for the nation
// here: the box that opens asks for the agreement first.
void Choose(const NationPage& page) {
  if (!page.isOpen) return;
  if (!IsInitSelectNation() && page.nation == host::DataPlayer::GetNationType()) return Warn("loc_countrychange_info3");
  if (host::DataPlayer::IsLevelUpSth()) return Warn("loc_change_nation_limited");
  host::DataCountRecord::saveGuideStepValue(stepOfChoosing);
  OpenWindow(NationBoxParams{.nationId = page.nation});
}

void OnAgreed(const host::event_nation_message_back& choice) {
  constexpr int64_t nationIsChosen = 2;  // how far the server has the tutorial
  host::DataCountRecord::saveGuideStepValue(stepOfAgreeing);
  // The box's answer carries the number of the operation it was opened for. Only an answer for the
  // selection of a nation goes on to the request.
  if (choice.operationId != EventId(host::EVENT_TYPE::e_event_select_nation).number) return;
  host::DataPlayer::saveGuideValueToServer(nationIsChosen);
  RequestSelectNation(choice.nationId);
  LogAction("click_selcet_country");
}

/// The nations, page by page: for a new player in a scene of its own, and later for a change.
class WindowSelectNation final : public WindowBase {
 public:
  WindowSelectNation() : WindowBase("select_country_ui.ani") {
    SetNeedMask(true);
    Text("desc_label", tr("loc_country_choose_tips"));
    Text("wait_label", tr("loc_unavailable"));
    Text("expect_label", tr("loc_unavailable"));
    Text("icon3_label", tr("loc_elite_army"));
    ClosesOn("back");
    OnButton("normalBtn", [this] { Choose(pages[shown_]); });
    // The ids start at 0 here, so a button's id can be used directly as an index into pages.
    OnButton("nation", {.count = std::ssize(pages), .first = 0}, [this](const Button& button) { TurnTo(button.id); });
    OnAnimationEnd("into", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_change_nation_ui); });
    OnEvent<host::event_nation_message_back>(OnAgreed);
    OnEvent(EVENT_TYPE::e_event_nation_window_close, [this] { OnChosen(); });
  }

  /// Behind the first choice there is nothing to go back to.
  void GoBack() override {
    if (!IsInitSelectNation()) WindowBase::GoBack();
  }

 private:
  void OnOpen() override {
    host::LWEnergyManager::beginHighUsagePair(HEPairType_UISelectNation);
    Play("", "into");
    // Set as soon as the window opens, not when a nation is taken, so a player who quits here does
    // not see the film again.
    Settings::setBool(PlayerKey(hasSeenFilmSetting), true);
    LogAction("country_select_appear");
  }

  void OnClose() override { host::LWEnergyManager::endHighUsagePair(HEPairType_UISelectNation); }

  void TurnTo(int64_t index) {
    // exchange returns the former page. If it is the same one, only the buttons are drawn again,
    // and neither the change of page is animated nor the rest redrawn.
    if (std::exchange(shown_, index) == index) return DrawPageButtons();
    Play("", "cut");
    Redraw();
  }

  void UpdateUI() override {
    const NationPage& nation = pages[shown_];
    Skin("", GetNationName(nation.nation));
    nation.isOpen ? DrawOffer(nation) : Text("name_label", tr("loc_unavailable"));
    Show("BackAnim", !IsInitSelectNation());
    Skin("pageBtnNode", IsInitSelectNation() ? "first" : "ordinary");
    DrawPageButtons();
    if (nation.heroModelId) DrawFigure(*nation.heroModelId);
  }

  void DrawOffer(const NationPage& nation) {
    Skin("choose_anim", "yellow_kc1");
    Text("choose_anim/btn_label", tr("loc_choose"));
    Text("name_label", tr(fmt::format("loc_country_name_{}", GetNationName(nation.nation))));
    Text("icon1_label", tr("loc_nation_choose_hero"));
    Text("icon1_desc_label", Local::GetCommanderName(*nation.heroModelId));

    const ct_country_gift* gift = GetCountryGiftCfg(nation.nation);
    std::vector<std::string> values = gift ? GetCountryGiftValue(gift->buff_id) : std::vector<std::string>();
    // The description takes two values, so a shorter list is filled up with empty strings, and the
    // indices 0 and 1 exist even without a gift.
    values.resize(2);
    Text("icon2_label", gift ? tr(gift->gift_name) : tr("loc_unavailable"));
    Text("icon2_desc_label", gift ? tr(gift->gift_des, values[0], values[1]) : tr("loc_nation_choose_talent"));
  }

  void DrawPageButtons() {
    for (int64_t index = 0; index < std::ssize(pages); ++index) {
      // The slots of the layout count from 1 and the pages from 0, so page 0 has the button in
      // slot 1.
      const View button = At("pageBtnNode/page0", index + 1);
      index == shown_ ? button.Play("", "Selected") : button.Hold("", "Push", 0);
    }
  }

  void DrawFigure(int64_t heroModelId) {
    constexpr int64_t behind = -1;
    const ct_hero* hero = Table<ct_hero>().row(heroModelId);
    // A hero without a table row gets a path made from its id: 3006 gives spine_3006/spine_3006. A
    // row whose spine is empty is a different case, and shows the symbol instead of a figure.
    const std::string files = hero ? hero->spine : fmt::format("spine_{0}/spine_{0}", heroModelId);
    // The old figure goes before the early return below, or it would remain beside the symbol.
    if (figure_) std::exchange(figure_, nullptr)->removeFromParent();
    Show("symbolNode", files.empty());
    if (files.empty()) return;
    figure_ = MakeSkeleton(files);
    figure_->setPosition(Node("symbolNode").getPosition());
    // The figure becomes a sibling of the symbol, not its child, so hiding symbolNode does not
    // hide the figure.
    Node("symbolNode").getParent()->addChild(figure_, behind);
    AddSpineTexture(files + ".png");
  }

  void OnChosen() {
    // The sprite frames of every nation are released, not just those of the chosen one, as the
    // player may have turned through several pages.
    for (const NationPage& nation : pages) {
      host::NEAnimManager::unuseSpriteframesFromPath(fmt::format("ui_{}", GetNationName(nation.nation)));
    }
    if (!IsInitSelectNation()) return;  // the game is loaded anew
    host::DataPlayerCity::LoadLevelData();
    host::LWEnergyManager::endHighUsagePair(HEPairType_UISelectNation);
    // However late the answer is: he cannot have left.
    RunAsAwaited([] { ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY); });
  }

  int64_t shown_ = 0;  // of the pages; it stays from one opening to the next
  std::shared_ptr<host::engine::Node> figure_;
};

}  // namespace
REGISTER_WINDOW(SelectNation, WindowSelectNation);

void OpenNationChoice() {
  OpenWindow(WindowId::SelectNation);
  host::SoundManager::PlaySoundEffect(ENUM_SOUND_INDEX::select_nation_music);
}

}  // namespace game
