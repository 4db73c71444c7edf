#include "engine/Engine.h"

/// What a kind of scene has in every game of the studio: nothing but the installers that the scene lists below it.
class SceneCommonInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container&) override {}
};
class LoadingCommonInstallers : public SceneCommonInstallers {};
class HangarCommonInstallers : public SceneCommonInstallers {};
class BattleCommonInstallers : public SceneCommonInstallers {};

COMPONENT(SceneCommonInstallers);
COMPONENT(LoadingCommonInstallers);
COMPONENT(HangarCommonInstallers);
COMPONENT(BattleCommonInstallers);
