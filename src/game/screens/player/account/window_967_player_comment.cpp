/// The three popups of the rating: the question (967), the box for those who would rather complain (968), and the
/// thanks with the reward (969).
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_library.h"
#include "host/platform.h"
#include "records/player/data_prompt.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_battle_config.h"
#include "ui/controls/text_input.h"
#include "ui/web_page.h"
#include "ui/window.h"

namespace game {
namespace {

// Row 278 of ct_battle_config holds the reward as text, which ParseRewardList turns into icons. If
// the row is missing, the reward place stays hidden whatever isShown says, and no icon is drawn.
// If it exists, the icons are filled in even when isShown is false, and only the hiding of
// reward_anim, which contains them, keeps them out of sight.
void DrawRatingReward(Screen& popup, bool isShown) {
  constexpr int64_t rewardRow = 278;
  const ct_battle_config* reward = Table<ct_battle_config>().row(rewardRow);
  popup.Show("reward_anim", isShown && reward);
  if (reward) ShowRewardIcons(popup, ParseRewardList(reward->value), {.place = "reward_anim/prop_anim"});
}

// The platform decides the way: ios and win end in a call of the host, while android opens a web
// page from the settings. There both halves of a pair must match, so a known publisher with a
// different channel opens nothing. Any other platform falls through without effect.
void OpenStoreReview() {
  const std::string platform = host::PlatformHelper::getPlatform();
  if (platform == "ios") return host::PlatformHelper::ShowAppReview();
  if (platform == "win") return host::DataLibrary::GameRatingReview();
  const std::string publisher = host::ClientVersion::getPublisherName();
  const std::string channel = host::ClientVersion::getChannelName();
  if (platform != "android") return;
  if (publisher == "morvak" && channel == "plohet") OpenWebPageOfSetting("reviewUrlPlohet");
  if (publisher == "morvak_overseas" && channel == "pvktru") OpenWebPageOfSetting("reviewUrlPvktru");
}

class RatingPopup : public WindowBase {
 protected:
  explicit RatingPopup(const char* layout) : WindowBase(layout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
  }
};

class WindowPlayerComment final : public RatingPopup {
 public:
  WindowPlayerComment() : RatingPopup("popup_967.ani") {
    Text("desc_label", tr("loc_ios_score_us_content"));
    Text("confirm_btn/btn_label", tr("loc_ios_score_us_button1"));
    Text("feedback_btn/btn_label", tr("loc_ios_score_us_button2"));
    OnButton("tucao", [this] {
      GoBack();
      OpenWindow(WindowId::PlayerComment2);
    });
    // The thanks are opened before the store, so they appear whether or not OpenStoreReview finds
    // anything to open for this build. Nothing here waits to learn if a rating was really given.
    OnButton("queren", [this] {
      GoBack();
      OpenWindow(WindowId::PlayerComment3);
      OpenStoreReview();
    });
  }

 private:
  /// The stores of the phones allow no reward to be promised for a rating.
  void UpdateUI() override {
    const std::string platform = host::PlatformHelper::getPlatform();
    DrawRatingReward(*this, platform != "android" && platform != "ios");
  }

  // The report hangs on the closing itself, so neither button handler has to send it.
  void OnClose() override { RequestPlayerComment(CommentReport::PromptClosed); }
};

/// The server has no field for the text, so it stays here.
class WindowPlayerComment2 final : public RatingPopup {
 public:
  WindowPlayerComment2() : RatingPopup("popup_968.ani") {
    Title("loc_ios_score_suggestion_title");
    Text("confirm_btn/btn_label", tr("loc_confirm"));
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    ClosesOn("confirm");
    ClosesOn("quxiao");
  }

  // Leaving by GoBack leads on to the thanks, whether or not anything was typed. The base call
  // comes first, so that this popup is gone before the next one opens.
  void GoBack() override {
    WindowBase::GoBack();
    OpenWindow(WindowId::PlayerComment3);
    RequestPlayerComment(CommentReport::Loading);
  }

 private:
  // The input is a member and outlives one opening, so a text typed earlier would otherwise still
  // stand in the box.
  void OnOpen() override { feedback_.SetText(""); }

  /// The box shows the text itself, so the label is only its hint.
  void UpdateUI() override { Text("word_label", feedback_.IsEmpty() ? tr("loc_ios_score_suggestion_tips") : ""); }

  TextInput feedback_{
      *this,
      {.area = "input_bg", .font = "word_label", .maxLength = 20, .keyboard = Keyboard::Line, .keepsLabel = true}};
};

class WindowPlayerComment3 final : public RatingPopup {
 public:
  WindowPlayerComment3() : RatingPopup("popup_969.ani") {
    Text("desc_label", tr("loc_ios_score_us_over"));
    Text("confirm_btn/btn_label", tr("loc_confirm"));
    ClosesOn("queren");
  }

  // The reward is requested when the thanks are left, not when they appear. Both paths through the
  // question end here, so this is the one place that asks for it.
  void GoBack() override {
    WindowBase::GoBack();
    RequestPlayerCommentReward();
  }

 private:
  void UpdateUI() override { DrawRatingReward(*this, true); }
};

}  // namespace
REGISTER_WINDOW(PlayerComment, WindowPlayerComment);
REGISTER_WINDOW(PlayerComment2, WindowPlayerComment2);
REGISTER_WINDOW(PlayerComment3, WindowPlayerComment3);

}  // namespace game
