#include "game/features/battle/camera/HumanCamera.h"

#include "game/features/battle/camera/marrowgate/HumanCameraMRG.h"
#include "game/features/battle/camera/vantorra/HumanCameraVTA.h"
#include "game/state/project/GameIdentity.h"

RECORD(HumanCamera::LayerCulling, layer, distance);
COMPONENT(HumanCamera, cullingProperties, treesCullDistance, turretIndicationZoomSqrDist, defaultCamFOV, zoomedCamFOV,
          zoomSensitivityQualifier, sensForStickyAim, obstaclesAvoidanceSmoothTime, cameraZoomInOutSmoothTime,
          listCount, camRotateOffsetX, crane, lookPoint, camUITransform, pointWithoutObstacles, cameraCollider);

void HumanCamera::OnWake() {
    engine::Ref<BattleCamera> used = Owner().Get<HumanCameraMRG>(), unused = Owner().Get<HumanCameraVTA>();
    if (GameIdentity::IsGame(Novaru::Identity::Game::Vantorra)) std::swap(used, unused);
    if (unused) unused->SetEnabled(false);
    used->LaunchAwakeSequence(*this);
}
