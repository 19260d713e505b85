/// The main window of the alliance war. It takes no parameters: OpenCorpsBattleMainWindow leads there.
#pragma once
#include "ui/window.h"

namespace game {

/// The window's whole face in one stage. Each change of the war brings a new one, which `renew` asks for.
class CorpsBattleStagePage : public Screen {
 protected:
  CorpsBattleStagePage(WindowBase& window, const char* layout);

  virtual void DrawStage() = 0;
  /// Called when the page is drawn and every second after that, until the stage is over or, for an alliance that is
  /// left out, until it can enrol again. The server's message then brings the next page.
  virtual void DrawCountdown(const std::string& timeLeft) = 0;
  /// In each of those seconds, after the countdown.
  virtual void OnTick() {}

  /// When the first of these stages begins and the second ends, each as a weekday and a time of day.
  static std::vector<std::string> GetSchedule(int64_t first, int64_t last, std::string_view separator = "");

  const int64_t stage_;

 private:
  void UpdateUI() final;
  void OnSecond() final;

  const milliseconds end_;
};

/// For whoever has no battle to look at: the enrolment, and when the next one comes.
std::shared_ptr<Screen> MakeCorpsBattleNoticePage(WindowBase& window, Action renew);
/// The two alliances with their scores, for who takes part.
std::shared_ptr<Screen> MakeCorpsBattleVersusPage(WindowBase& window, Action renew);

}  // namespace game
