/// Pages in the system's browser. No address stands in the code: each comes from a setting, a table or the server.
#pragma once
#include "core/core.h"

namespace game {

/// Only an http or https address is opened, since any other could start an application or open a file. False, with a
/// warning in the log, for one that is not.
bool OpenWebPage(std::string_view address);
/// Opens the page whose address is the value of this setting, which the build's host has stored.
bool OpenWebPageOfSetting(std::string_view setting);

/// The legal documents of the service, numbered as the privacy window lists them.
enum class ServicePage { Terms = 1, Privacy, ChildrensPrivacy, OutsideServices, CollectedInformation };
/// They lie below the address in this setting.
inline constexpr std::string_view servicePageSetting = "servicePageUrl";
void OpenServicePage(ServicePage page);

}  // namespace game
