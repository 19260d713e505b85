/// What the host draws above every window, how it writes numbers, and which texts it refuses.
#pragma once
#include <string>
#include <string_view>
#include "host/types.h"

namespace host {
class NEAnimNode;

namespace GlobleFunc {
/// The toast of a refusal. `isVariant` is true for one toast, of a text that is too long; it may look the same.
void ShowWarningMessageOnMessageLayer(std::string_view text, bool isVariant = false);
void ShowNormalMessageOnMessageLayer(std::string_view text);
/// Raises the blocking indicator; as many RemoveWindowLoding() lower it. One call too many does nothing.
void AddWindowLoding();
void RemoveWindowLoding();
/// Shows a row of ct_tips at the node. The last argument is always 0.
void AddGameTip(int64_t tipId, NEAnimNode& node, int64_t unused = 0);
/// Where the flying icons of a resourceFlyItemType land. The node stays its window's, and may go before they do.
void RegisterResouceInfo(int64_t flyType, NEAnimNode& node);

/// "-1,234,567"
std::string FormatThousand(int64_t value);
/// The same for a number that is written already; what follows its digits stays as it is.
std::string FormatThousand(std::string_view value);
/// "-1,234.5": two decimals at most.
std::string FormatThousandDecimal(double value);
}  // namespace GlobleFunc

namespace StringFunc {
/// A duration, in a form of the host's choice.
std::string formateRestTime(int64_t seconds);
}  // namespace StringFunc

/// Each answers true for a text that must be refused.
namespace WordFilter {
/// A word of the publisher's list. The replacement is always empty.
bool IsHaveInvalidWord(std::string_view text, std::string_view replacement = "");
/// A character that no name may hold.
bool IsHaveUnaviliableWord(std::string_view text);
bool IsHaveEmoji(std::string_view text);
}  // namespace WordFilter

namespace CameraBase {
double GetDistance(const Vector& one, const Vector& other);
}  // namespace CameraBase

}  // namespace host
