#include "game/common/scene/MiscTools.h"

#include "engine/text/Format.h"

using Novaru::LiteralKeys::Layer;

std::string MiscTools::GetCultureSpecificFormatOfNumber(int number, const engine::Culture& cultureInfo) {
    return engine::ToText(number, "N0", cultureInfo);
}

void MiscTools::SetObjectsActivity(const Objects& objects, bool active) {
    for (const auto& object : objects)
        if (object && object->IsActive() != active) object->SetActive(active);
}

void MiscTools::CheckBtnVipState(const Objects& objectsActivatedIfVip, const Objects& objectsDisactivatedIfVip,
                                 bool isVip) {
    SetObjectsActivity(objectsActivatedIfVip, isVip);
    SetObjectsActivity(objectsDisactivatedIfVip, !isVip);
}

void MiscTools::ChangeLayersRecursively(engine::SceneObject& tree, int layerId) {
    tree.ForEachBelow([&](engine::SceneObject& object) { object.SetLayer(layerId); });
}

bool MiscTools::CheckIfLayerInMask(int mask, LayerKey layerKey) { return (mask & GetLayerMask({layerKey})) != 0; }

int MiscTools::GetLayerMask(const std::vector<LayerKey>& layerKeys) {
    int mask = 0;
    for (const LayerKey key : layerKeys) mask |= engine::Layers::MaskOf(engine::Layers::Named(Layer::Items().at(key)));
    return mask;
}

int MiscTools::ExcludeLayersFromMask(int layerMask, const std::vector<LayerKey>& layersToExclude) {
    return layerMask & ~GetLayerMask(layersToExclude);
}
