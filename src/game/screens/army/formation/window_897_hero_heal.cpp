/*
 * Shows wounded heroes and elite troops and heals all of them in one request, for diamonds or for
 * medkits. The patients are gathered once, at the opening; after that they are only taken away, as
 * their time runs out or their wound's record disappears. Prices, the tip, the cards and the
 * request are all worked out from those who remain. The window goes back when the last patient is
 * dropped or the healing is answered.
 */
#include "screens/army/formation/window_897_hero_heal.h"
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "records/army/data_army.h"
#include "records/army/data_elite_army.h"
#include "records/army/data_embattle.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg_server.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_item.h"
#include "ui/controls/countdown.h"
#include "ui/placed.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* heroCard = "popup_consume_material_hero_card_item.ani";
constexpr const char* eliteCard = "elite_army_big_card_item.ani";

// Keeps the end of the wound rather than a pointer to its record, as the record can be dropped
// while the window is open.
struct Patient {
  bool isHero;
  int64_t id;
  milliseconds wellAt;
};

// Heroes and elite troops have separate records, so an id means nothing without its kind. The
// result is null for one who has no wound.
const WoundedHeroRecord* FindWound(bool isHero, int64_t id) {
  return isHero ? GetWoundHeroData(id) : GetEliteArmyWoundedDataById(id);
}

// A battle type takes precedence over single ids: with it, all its wounded attackers are listed,
// otherwise just the one hero or elite troop.
std::vector<Patient> ListPatients(const HeroHealParams& who) {
  std::vector<Patient> patients;
  const auto add = [&](bool isHero, int64_t id) {
    const WoundedHeroRecord* wound = FindWound(isHero, id);
    // Skips empty camps, whose id is not above 0, and those who are well.
    if (id > 0 && wound) patients.push_back({isHero, id, wound->startAt + wound->duration});
  };
  if (const auto type = who.emBattleType) {
    // Types other than these two take their heroes from the city's camps. The elite troop is the
    // same for each type.
    const bool hasOwnWounded = type == EmBattleType::CorpsBattle || type == EmBattleType::Ore;
    for (const auto& camp : GetCampFormation(hasOwnWounded ? *type : EmBattleType::Camp, FormationSide::Attack))
      add(/*isHero=*/true, camp.second);
    add(/*isHero=*/false, gEliteArmyData.eliteGarrison.atkEliteId);
  } else {
    who.heroId > 0 ? add(/*isHero=*/true, who.heroId) : add(/*isHero=*/false, who.eliteId);
  }
  return patients;
}

void DrawEliteCard(const View& card, int64_t eliteId) {
  const ArmyLook look = GetArmyLook(eliteId);
  card.Hold("", "Push", 0);
  card.Skin("", "healing");
  card.Picture("elite_card_icon", look.treatment_icon + ".png", CommanderTexPool);
  card.Text("lv_label", tr("loc_hero_level", GetEliteArmyDataById(eliteId).level));
  card.Text("name_label", look.name);
  card.Text("healing_label1", tr("loc_troops_setting_hero_recovering"));
}

class WindowHeroHeal final : public Window<HeroHealParams> {
 public:
  WindowHeroHeal() : Window("confirm_window_hero_healing.ani") {
    Title("loc_troops_setting_heal_hero_all_tital");
    ClosesOn("guanbi");
    OnButton("zuanshi", [this] { HealWithDiamonds(); });
    OnButton("yiliaobao", [this] { HealWithMedkits(); });
    RedrawOn({EVENT_TYPE::e_event_type_hero_wound_refresh, EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void OnOpen() override {
    patients_ = ListPatients(params);
    list_.ScrollToTop();
    DischargeRecovered();
  }
  void OnSecond() override { DischargeRecovered(); }
  void Fetch() override { DischargeRecovered(); }

  void DischargeRecovered() {
    const auto isWell = [now = timeutils::ServerTime()](const Patient& patient) {
      // The second test catches those whose record went before their time was up, as after a paid
      // healing.
      return patient.wellAt <= now || !FindWound(patient.isHero, patient.id);
    };
    // With nobody dropped there is nothing to redraw, so the check can run every second at little
    // cost.
    if (std::erase_if(patients_, isWell) == 0) return;
    DropHealedWounds();
    patients_.empty() ? GoBack() : Redraw();
  }

  Amount Medkits() const { return {SLGItem::Medkit, std::ssize(patients_)}; }
  Amount Diamonds() const {
    // The diamonds buy one medkit for each patient: at a price of 20, three patients cost 60.
    return {ResourceIcon::Diamond, Table<ct_item>().at(SLGItem::Medkit).item_price * std::ssize(patients_)};
  }

  void UpdateUI() override {
    DrawCards();
    // Equal answers to both questions pick the common text: two heroes and one elite troop give
    // true and true. Two heroes alone give true and false, and so the text for heroes.
    const int64_t heroes = std::ranges::count_if(patients_, &Patient::isHero), elites = std::ssize(patients_) - heroes;
    Text("tips_label", tr((heroes > 0) == (elites > 0) ? "loc_troops_setting_all_hurt"
                          : heroes > 0                 ? "loc_troops_setting_hero_hurt"
                                                       : "loc_troops_setting_elite_hurt"));
    Text("btn1/btn_label", GetPriceText(Diamonds(), {.red = AmountColor::SoftRed}));
    Text("btn2/btn_label",
         GetPriceText(Medkits(), {.icon = "rich/btn_consume_11_medkit.png", .red = AmountColor::SoftRed}));
  }

  /// One or two share the area evenly; more are a list.
  void DrawCards() {
    constexpr size_t mostWithoutList = 2;
    const bool isList = patients_.size() > mostWithoutList;
    // The places depend on how many patients there are, so the old cards go before new ones are
    // made.
    cards_.clear();
    // The list and the cards share one area. An empty list leaves it to the cards.
    list_.Show(isList ? patients_ : std::vector<Patient>());
    if (isList) return;

    const Size area = SizeOf("slider");
    for (const Patient& patient : patients_) {
      // The number of cards made so far serves as the index. A single patient stands at 0.5 of the
      // width, two at 0.25 and 0.75.
      const double share = (static_cast<double>(cards_.size()) + 0.5) / static_cast<double>(patients_.size());
      cards_.emplace_back(At("slider"), "", Placement{.position = {area.width * share, area.height / 2}});
      DrawCard(patient, cards_.back());
    }
  }

  // Draws both the separate cards and the rows of the list. The list's row layout is that of a
  // hero, so the layout that fits the patient is loaded here.
  void DrawCard(const Patient& patient, const View& place) {
    const View card = place.Load("", patient.isHero ? heroCard : eliteCard);
    if (!patient.isHero)
      DrawEliteCard(card, patient.id);
    else if (const Hero* hero = GetHeroDataByHeroId(patient.id))
      ShowHeroCardIcon(card, ToHeroIcon(*hero, "healing"));
    ShowTimeLeft(*this, card.At("healing_label2"), {.end = patient.wellAt});
  }

  void HealWithDiamonds() {
    // When diamonds are short the player is asked about buying some, and no request is sent.
    if (!HasEnough(Diamonds())) return host::DataPlayer::askPlayerWhetherBuyDiamond();
    Heal(Diamonds().count);
  }

  void HealWithMedkits() {
    if (HasEnough(Medkits())) return Heal(0);
    OpenSourceJumpView(SourceKind::Item, SLGItem::Medkit);
  }

  // An amount of 0 stands for payment with medkits.
  void Heal(int64_t diamonds) {
    Protocol3421 request{.diamond = diamonds};
    for (const Patient& patient : patients_) (patient.isHero ? request.heroId : request.eliteId).push_back(patient.id);
    // The answer may come after the window has closed, for instance because the last patient
    // recovered meanwhile; then it must not go back again.
    RequestHealWoundHero(request, WhileOpen([this] { GoBack(); }));
  }

  std::vector<Patient> patients_;  // as they were at the opening, less those who have recovered since
  std::vector<Placed> cards_;
  List<Patient> list_{
      *this, "slider", {.row = heroCard, .rowHeight = 113, .isSideways = true}, &WindowHeroHeal::DrawCard};
};

}  // namespace

REGISTER_WINDOW(HeroHeal, WindowHeroHeal);

}  // namespace game
