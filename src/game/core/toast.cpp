/*
 * Passes finished texts to the host's message layer, as a warning or a normal message.
 */
#include "core/toast.h"
#include "host/globle_func.h"

namespace game {

void WarnText(std::string_view text) { host::GlobleFunc::ShowWarningMessageOnMessageLayer(text); }
void InformText(std::string_view text) { host::GlobleFunc::ShowNormalMessageOnMessageLayer(text); }

}  // namespace game
