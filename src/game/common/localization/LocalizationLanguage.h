#pragma once
#include "engine/core/Enum.h"

namespace Novaru::Core::Localization::Common {

/// The languages that the game speaks; each has a file of its name in assets/languages.
NAMED_ENUM(LocalizationLanguage, int, Undefined, Russian, English, German, French, Chinese, Italian, Spanish, Korean,
           Vietnamese, Japanese, Portuguese)

}  // namespace Novaru::Core::Localization::Common
