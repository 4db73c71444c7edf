/*
 * Three small installers bind one frame rate limiter each: one for the whole run, one for the
 * hangar and one for a battle. Only the first takes data, which it passes on when it binds the
 * limiter.
 */
#include "engine/Engine.h"
#include "game/state/project/framerate/FpsLimiterProject.h"
#include "game/state/project/framerate/SceneFpsLimiter.h"

using namespace Novaru::ProjectLayer::FpsLimiter;

/// Binds the limits of the frame rate for the whole run.
class FpsLimiterProjectInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override {
        // The reference is dereferenced here, so the container must be assigned before the
        // installer runs.
        container.Bind<FpsLimiterProject>(*_fPSLimiterDataContainer);
    }

private:
    engine::Ref<FPSLimiterDataContainer> _fPSLimiterDataContainer;
};

/// Binds the hangar's limiter.
class FpsLimiterHangarInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override { container.Bind<FpsLimiterHangar>(); }
};

/// Binds a battle's limiter.
class FpsLimiterBattleInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override { container.Bind<FpsLimiterBattle>(); }
};

// The field is listed by name beside its component; the other two installers have none to list.
COMPONENT(FpsLimiterProjectInstaller, _fPSLimiterDataContainer);
COMPONENT(FpsLimiterHangarInstaller);
COMPONENT(FpsLimiterBattleInstaller);
