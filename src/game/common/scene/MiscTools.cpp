#include "game/common/scene/MiscTools.h"

#include "game/common/logging/DT.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Core::Prices::Common::Price;
using Novaru::LiteralKeys::Layer;

namespace {

void ShowEither(const MiscTools::Objects& ifSo, const MiscTools::Objects& ifNot, bool isSo) {
    MiscTools::SetObjectsActivity(ifSo, isSo);
    MiscTools::SetObjectsActivity(ifNot, !isSo);
}

}  // namespace

std::string MiscTools::GetCultureSpecificFormatOfNumber(int number, const engine::Culture& cultureInfo) {
    return engine::ToText(number, "N0", cultureInfo);
}

void MiscTools::SetObjectsActivity(const Objects& objects, bool active) {
    for (const auto& object : objects)
        if (object && object->IsActive() != active) object->SetActive(active);
}

bool MiscTools::CheckNewbieSandBox(const GameData& gameData, const ProfileInfo& profileInfo) {
    return gameData.rules.isFreeSandboxRespawn && profileInfo.Level() <= gameData.rules.playerSandboxLevel;
}

void MiscTools::CheckNewbieSandBoxState(const Objects& objectsActivatedIfNewbieSandBoxState,
                                        const Objects& objectsDisactivatedIfNewbieSandBoxState,
                                        const GameData& gameData, const ProfileInfo& profileInfo) {
    ShowEither(objectsActivatedIfNewbieSandBoxState, objectsDisactivatedIfNewbieSandBoxState,
               CheckNewbieSandBox(gameData, profileInfo));
}

void MiscTools::CheckBtnVipState(const Objects& objectsActivatedIfVip, const Objects& objectsDisactivatedIfVip,
                                 bool isVip) {
    ShowEither(objectsActivatedIfVip, objectsDisactivatedIfVip, isVip);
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

void MiscTools::SetMoneySpecificColorForLabelIfCan(ui::TextMesh* label, const std::optional<Price>& price,
                                                   float customAlpha) {
    if (label && price) ProfileInfo::SetMoneySpecificColorIfCan(label, price, customAlpha);
    else DT::LogError("Cant SetMoneySpecificColor. lbl or price is NULL");
}
