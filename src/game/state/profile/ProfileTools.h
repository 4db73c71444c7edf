#pragma once
#include "game/common/prices/Price.h"
#include "game/common/scene/MiscTools.h"

class GameData;
class ProfileInfo;
namespace ui {
class TextMesh;
}

/// The tools of MiscTools that depend on the player's profile.
namespace MiscTools {

/// Whether the player is so new that they come back to life for free.
bool CheckNewbieSandBox(const GameData& gameData, const ProfileInfo& profileInfo);
void CheckNewbieSandBoxState(const Objects& objectsActivatedIfNewbieSandBoxState,
                             const Objects& objectsDisactivatedIfNewbieSandBoxState, const GameData& gameData,
                             const ProfileInfo& profileInfo);

/// As ProfileInfo::SetMoneySpecificColorIfCan, but a missing label or price is logged.
void SetMoneySpecificColorForLabelIfCan(ui::TextMesh* label,
                                        const std::optional<Novaru::Core::Prices::Common::Price>& price,
                                        float customAlpha = -1);
inline void SetMoneySpecificColorIfCan(ui::TextMesh* label,
                                       const std::optional<Novaru::Core::Prices::Common::Price>& price,
                                       float customAlpha = -1) {
    SetMoneySpecificColorForLabelIfCan(label, price, customAlpha);
}

}  // namespace MiscTools
