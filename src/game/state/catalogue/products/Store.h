#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Enums {

/// A store through which players pay.
NAMED_ENUM(Store, std::int32_t, GooglePlay, MacAppStore, AppleAppStore, WindowsStore, AmazonApps, UDPStore, MailRuStore,
           RuStore);

}  // namespace Novaru::Core::Enums
