#pragma once
#include "game/common/localization/Localizer.h"
#include "game/ui/messagebox/MessageBox.h"

namespace Novaru::MessageBox {

/// Shows the localized text of this key in the message box, filled with the parameters.
void Inform(std::string_view key, const auto&... parameters) {
    MessageBox::Show(MessageBoxType::Info, Localizer::Instance->GetText(key, parameters...));
}

}  // namespace Novaru::MessageBox
