#pragma once
#include "engine/Engine.h"
#include "engine/text/Culture.h"
#include "game/common/prices/Price.h"
#include "game/common/scene/LiteralKeys.h"

class GameData;
class ProfileInfo;
namespace ui {
class TextMesh;
}

/// Two whole numbers.
struct IntPair {
    int x = 0;
    int y = 0;
};

/// Small tools that know the game: who the player is, its layers, its money.
namespace MiscTools {

/// Those that are missing are skipped.
using Objects = std::vector<engine::Ref<engine::SceneObject>>;
using LayerKey = Novaru::LiteralKeys::Layer::Key;

/// "1,234,567".
std::string GetCultureSpecificFormatOfNumber(int number, const engine::Culture& cultureInfo);

void SetObjectsActivity(const Objects& objects, bool active);
inline void SetObjectsActivity(bool active, const Objects& objects) { SetObjectsActivity(objects, active); }
/// Whether the player is so new that they come back to life for free.
bool CheckNewbieSandBox(const GameData& gameData, const ProfileInfo& profileInfo);
void CheckNewbieSandBoxState(const Objects& objectsActivatedIfNewbieSandBoxState,
                             const Objects& objectsDisactivatedIfNewbieSandBoxState, const GameData& gameData,
                             const ProfileInfo& profileInfo);
void CheckBtnVipState(const Objects& objectsActivatedIfVip, const Objects& objectsDisactivatedIfVip, bool isVip);

/// Throws for a number that is no layer.
void ChangeLayersRecursively(engine::SceneObject& tree, int layerId);
bool CheckIfLayerInMask(int mask, LayerKey layerKey);
int GetLayerMask(const std::vector<LayerKey>& layerKeys);
int ExcludeLayersFromMask(int layerMask, const std::vector<LayerKey>& layersToExclude);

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
