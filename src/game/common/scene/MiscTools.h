#pragma once
#include "engine/Engine.h"
#include "engine/text/Culture.h"
#include "game/common/scene/LiteralKeys.h"

/// Two whole numbers.
struct IntPair {
    int x = 0;
    int y = 0;
};

/// Small tools for switching groups of objects, for the game's layers and for writing numbers.
namespace MiscTools {

/// A list of scene objects; the functions that take one skip missing objects.
using Objects = std::vector<engine::Ref<engine::SceneObject>>;
using LayerKey = Novaru::LiteralKeys::Layer::Key;

/// Formats a number with the culture's digit grouping: "1,234,567".
std::string GetCultureSpecificFormatOfNumber(int number, const engine::Culture& cultureInfo);

void SetObjectsActivity(const Objects& objects, bool active);
inline void SetObjectsActivity(bool active, const Objects& objects) { SetObjectsActivity(objects, active); }
void CheckBtnVipState(const Objects& objectsActivatedIfVip, const Objects& objectsDisactivatedIfVip, bool isVip);

/// Throws for a number that is no layer.
void ChangeLayersRecursively(engine::SceneObject& tree, int layerId);
bool CheckIfLayerInMask(int mask, LayerKey layerKey);
int GetLayerMask(const std::vector<LayerKey>& layerKeys);
int ExcludeLayersFromMask(int layerMask, const std::vector<LayerKey>& layersToExclude);

}  // namespace MiscTools
