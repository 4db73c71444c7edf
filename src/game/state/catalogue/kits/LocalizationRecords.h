#pragma once
#include "engine/data/Json.h"

namespace Novaru::Core::BankKits::Common {

/// The texts of a base kit in one language.
struct LocalizationRecords {
    /// The word "default" stands for no text.
    explicit LocalizationRecords(const engine::Json& record);

    std::string Title;
    std::string Body;
    std::string Url;
};

}  // namespace Novaru::Core::BankKits::Common
