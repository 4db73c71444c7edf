#pragma once
#include "game/common/localization/Localizer.h"
#include "game/ui/messagebox/MessageBox.h"

/// Tells the player that a request for a reward has failed.
inline void ShowRewardFailure() {
    using Novaru::MessageBox::MessageBoxType;
    Novaru::MessageBox::MessageBox::Show(MessageBoxType::Info, Localizer::Instance->GetText("lblRewardNotCollected"));
}
