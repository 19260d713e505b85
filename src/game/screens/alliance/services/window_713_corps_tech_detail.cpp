/*
 * Shows one technology in detail and sends votes and the order to research it. UpdateUI builds a
 * fresh CorpsTech from params.techId, and its state picks the layout: the conditions of a locked
 * one, the buttons of one that can be researched, or a plain message. The touch handlers also
 * start from the id, so they act on the data of the moment. The redraw events cover technologies,
 * donations and ranks, since these affect what the buttons show.
 */
#include "screens/alliance/services/window_713_corps_tech_detail.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/timeutils.h"
#include "host/globle_func.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_tech.h"
#include "screens/alliance/services/corps_tech_look.h"
#include "screens/alliance/services/window_714_corps_tech_effect.h"
#include "ui/buttons.h"
#include "ui/window.h"

namespace game {
namespace {

bool MayResearch() { return GetAuthorityByType(CORPS_AUTHORITY_TYPE::upgrade); }

std::string GetTechName(int64_t techId) { return tr(Table<ct_corps_tech>().at(techId).name); }

/// Each technology has a text of its own, which takes the name and the level of every prerequisite.
std::string GetUnlockText(int64_t techId) {
  std::vector<std::string> arguments;
  for (const ct_corps_tech* needed : GetCorpsTechPrerequisites(techId)) {
    // Name and level go in as pairs, in the order of the prerequisites, and the text's
    // placeholders must follow it: two prerequisites give name, level, name, level.
    arguments.push_back(tr(needed->name));
    arguments.push_back(TextOf(needed->level));
  }
  // The text's key ends in the technology's id; without prerequisites there is no text to look up.
  return arguments.empty() ? "" : tr("loc_guild_tech_unlock_" + TextOf(techId), arguments);
}

std::string GetEffectText(const CorpsTech& tech) {
  const std::string now = FormatCorpsTechEffect(tech.row->number, *tech.row);
  // Both numbers are formatted by the current row, so they share one form. At the last level the
  // present number stands alone.
  return tech.next ? tr("loc_guild_tech_num_up", now, "+" + FormatCorpsTechEffect(tech.next->number, *tech.row)) : now;
}

void Vote(int64_t techId) {
  VoteTech(techId, [techId] {
    // The same call gives a vote or takes it back, so the state after the reply decides which
    // notice fits.
    Inform(GetIsHasVoteByTechId(techId) ? "loc_guild_tech_suggest_tips" : "loc_guild_tech_cancel_suggest_tips",
           GetTechName(techId));
  });
}

void Research(const CorpsTech& tech) {
  // The order decides which warning is seen: the right to research, then a research already
  // running, then the material. The last level returns in silence, before the cost is looked at.
  if (!MayResearch()) return Warn("loc_guild_tech_cant_update");
  if (GetIsHasTechUpgrading()) return Warn("loc_guild_tech_update_only_one");
  if (!tech.next) return;
  if (!tech.IsAffordable()) return Warn("loc_server_guild_manage_msg_20022");
  // Keeps the id, as tech refers to a temporary that is gone when the reply comes.
  UpgradeTech(tech.id, [id = tech.id] { Inform("loc_guild_tech_update_tips", GetOwnName(), GetTechName(id)); });
}

/// One technology of the alliance, to vote for and to research.
class WindowCorpsTechDetail final : public Window<CorpsTechDetailParams> {
 public:
  WindowCorpsTechDetail() : Window("popup_technology_specifics_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(458, 266);
    ClosesOn("guanbi");
    OnButtonShownBy(*this, "info_btn", "jiacheng", [this] { OpenWindow(CorpsTechEffectParams{params.techId}); });
    OnButtonShownBy(*this, "poll_btn", "toupiao", [this] { Vote(params.techId); });
    OnButtonShownBy(*this, "upgrade_btn", "shengji", [this] { Research(CorpsTech(params.techId)); });
    RedrawOn({EVENT_TYPE::e_event_type_corps_update_tech_list, EVENT_TYPE::e_event_type_corps_receive_donate_push,
              EVENT_TYPE::e_event_type_corps_title_up_push, EVENT_TYPE::e_event_type_corps_title_down_push,
              EVENT_TYPE::e_event_type_corps_replace_leader_success});
  }

 private:
  void Fetch() override { RequestCorpsTech(ThenRedraw()); }

  void UpdateUI() override {
    const CorpsTech tech(params.techId);
    const std::string name = tr(tech.row->name);
    TitleText(tech.state == CorpsTech::Maxed ? name : tr("loc_guild_tech_update_title", name, tech.level + 1));
    DrawState(tech);
    Skin("technology_icon_anim", tech.state == CorpsTech::Locked ? "dim" : "light");
    Picture("technology_icon_anim/technology_icon", tech.row->icon + ".png");
    Text("icon_label", name);
    Text("describe_label", tr(tech.row->desc));
    Text("name_describe_label", tr(tech.row->content));
    DrawCorpsTechProgress(*this, *this, "number_label", tech);
    Text("lv_label", tech.next ? tr("loc_guild_tech_level_up", tech.level, tech.level + 1)
                               : tr("loc_guild_tech_level_up_max", tech.level));
    Show("info_btn", !IsSpecialCorpsTech(*tech.row));
    Show("raise_label", !IsSpecialCorpsTech(*tech.row));
    Text("raise_label", GetEffectText(tech));
    DrawCost(tech);
  }

  void DrawState(const CorpsTech& tech) const {
    // DrawButtons reads tech.next, so a state without a next level must not get there.
    if (tech.state == CorpsTech::Researchable) return DrawButtons(tech);
    if (tech.state == CorpsTech::Locked) {
      Skin("", "unlocked");
      Text("unlock_prompt_label", GetUnlockText(tech.id));
    } else {
      Skin("", "upgrading_maxed");
      Text("upgrade_label",
           tr(tech.state == CorpsTech::Maxed ? "loc_guild_tech_level_max" : "loc_guild_tech_updating"));
    }
  }

  void DrawButtons(const CorpsTech& tech) const {
    const bool hasVoted = GetIsHasVoteByTechId(tech.id);
    Skin("", "upgrade");
    Skin("poll_btn", hasVoted ? "grey_kc1" : "blue_kc1");
    Text("poll_btn/btn_label", tr(hasVoted ? "loc_guild_tech_voted" : "loc_guild_tech_vote"));
    // Grey just shows the missing right; Research still answers the touch with a warning.
    Skin("upgrade_btn", MayResearch() ? "green_kc1" : "grey_kc1");
    // Red means that material is short, and is kept for those who may research; others see white
    // on grey.
    const std::string color = MayResearch() && !tech.IsAffordable() ? "{C=#ff0000}" : "{C=#ffffff}";
    Text("upgrade_btn/btn_label", color + tr("loc_guild_tech_update") + "{N}{T=rich/btn_consume_11_time.png}" +
                                      timeutils::FormatDaysAndTime(seconds(tech.next->time)));
  }

  void DrawCost(const CorpsTech& tech) const {
    constexpr uint32_t brown = 0x603F28FF, red = 0xFF0000FF;
    Text("corps_number_label", tech.next ? host::GlobleFunc::FormatThousand(tech.next->cost_goods) : "");
    // Without a next level the label is empty and needs no colour.
    if (tech.next) Color("corps_number_label", tech.IsAffordable() ? brown : red);
  }
};

}  // namespace

REGISTER_WINDOW(CorpsTechDetail, WindowCorpsTechDetail);

}  // namespace game
