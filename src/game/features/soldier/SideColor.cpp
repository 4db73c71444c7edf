/*
 * Dyes a soldier's renderers, inactive ones included, by setting the "side" colour of their
 * material instances; renderers without a material are skipped.
 */
#include "game/features/soldier/SideColor.h"

#include "engine/graphics/MeshRenderer.h"

using namespace engine;

COMPONENT(SideColor, _friendColor, _enemyColor);

void SideColor::Show(bool isFriend) {
    for (MeshRenderer* renderer : Owner().GetAllBelow<MeshRenderer>(Inactive::Too))
        if (const MaterialPointer& material = renderer->MaterialInstance())
            material->SetColor("side", isFriend ? _friendColor : _enemyColor);
}
