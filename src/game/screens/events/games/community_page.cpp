/*
 * Offers a reward for visiting each of the publisher's channel pages, in two taps. Press decides
 * what a tap does from two maps in the activity's record: channelDetails, which ReportVisit fills
 * once a visit is acknowledged, and awardDetails, which ClaimForVisit sets once the reward is
 * paid. UpdateUI reads the same maps for the look of each button, so both reply handlers change
 * the record first and redraw afterwards.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/platform.h"
#include "records/player/data_account.h"
#include "records/player/data_award.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "tables/ct_activity_community.h"
#include "ui/web_page.h"

namespace game {
namespace {

/// Only overseas builds have any.
std::vector<ct_activity_community> GetChannels() {
  std::vector<ct_activity_community> channels;
  if (!host::ClientVersion::getIsOverSeas()) return channels;
  const std::string publisher = host::ClientVersion::getPublisherName();
  for (const auto* channel : Table<ct_activity_community>().rows(&ct_activity_community::publisher, publisher))
    channels.push_back(*channel);
  return channels;
}

void ReportVisit(int64_t activityId, int64_t channelId, Action onDone) {
  RequestShareSocialReward(SocialShare::Opened, channelId, [=](const Award&) {
    // Device time comes in milliseconds and is kept in whole seconds, so 1999 becomes 1. This page
    // tests only whether the channel has an entry, not the time in it.
    const auto now = std::chrono::floor<seconds>(milliseconds(host::platform::deviceTime()));
    if (auto* community = EditActivity(activityId, &Activity::community))
      community->channelDetails[channelId] = now.count();
    SetActivityShowRed(activityId);
    onDone();
  });
}

void ClaimForVisit(int64_t activityId, int64_t channelId, Action onDone) {
  RequestShareSocialReward(SocialShare::ClaimReward, channelId, [=](const Award& award) {
    if (auto* community = EditActivity(activityId, &Activity::community)) community->awardDetails[channelId] = true;
    SetActivityShowRed(activityId);
    onDone();
    // Comes after the redraw, so the button already counts as claimed when the award appears.
    ShowAward(award);
  });
}

/// The publisher's pages on social services. The first tap on one opens it, and the next claims a reward for that.
class PageCommunity final : public ActivityPage {
 public:
  explicit PageCommunity(const ActivityPageContext& page) : ActivityPage(page) {
    Text("name_label", tr("loc_activity_community_title"));
    Text("desc_label", tr("loc_activity_community_tips"));
    OnButton("xinxi", ShowsRules("loc_activity_community_intro"));
    if (channels_.empty()) return;
    OnButton("community", {.count = std::ssize(channels_)},
             [this](const Button& place) { Press(channels_[place.id - 1]); });
  }

 private:
  void UpdateUI() override {
    const auto& community = GetActivity().community;
    if (!community) return;
    for (const ct_activity_community& channel : channels_) {
      const View button = At("btn_anim", channel.id);
      const bool isClaimed = community->awardDetails.get(channel.id);
      button.Skin("", channel.button_skin);
      button.Text("name_label", tr(channel.name));
      button.Show("reward_anim", !isClaimed);
      // The effect marks the state between the taps: visited, but not yet claimed.
      button.Skin("reward_anim", !isClaimed && community->channelDetails.contains(channel.id) ? "effect" : "ordinary");
    }
  }

  void Press(const ct_activity_community& channel) {
    const auto& community = GetActivity().community;
    if (!community) return;
    const bool isClaimed = community->awardDetails.get(channel.id);
    // A visited, unclaimed channel is claimed without opening its page again. An unvisited one is
    // opened and reported, and a claimed one is only opened.
    if (!isClaimed && community->channelDetails.contains(channel.id))
      return ClaimForVisit(activityId, channel.id, ThenRedraw());
    OpenWebPage(channel.link);
    if (!isClaimed) ReportVisit(activityId, channel.id, ThenRedraw());
  }

  const std::vector<ct_activity_community> channels_ = GetChannels();
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageCommunity>(
    {.hub = WindowId::WelfareMain, .key = "community", .layout = "follow_the_community_activity_ui.ani"});

}  // namespace
}  // namespace game
