#include "engine/Engine.h"

/// The place for what a kind of scene binds in every game of the studio. It binds nothing itself; the scene lists
/// further installers below it.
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
