/// How an alliance presents itself: to its members in window 704, to others in window 707 and in the lists.
#pragma once
#include "protocol/module_37_alliance.h"
#include "ui/view.h"

namespace game {

/// The layout of windows 704, 705 and 707, whose skins choose what it shows.
inline constexpr const char* corpsProfileLayout = "popup_704.ani";

enum class PowerFormat { Plain, Thousands };
std::string GetCorpsPowerText(int64_t power, PowerFormat format);
std::string GetJoinConditionText(bool needsApproval);

/// Badge, name and figures, and the heading of the notice.
void DrawCorpsProfile(const View& profile, const AllianceInfo& alliance, PowerFormat format);
/// The button says that the player joins or, where the alliance approves its members, that he applies.
void DrawJoinButton(const View& button, const AllianceInfo& alliance);

/// Does nothing while the button shows that a translation runs or is there.
void TranslateCorpsProfileNotice(const View& button, int64_t allianceId,
                                 std::function<void(const PlayerText& text)> onReply);

}  // namespace game
