#include "engine/Engine.h"
#include "game/config/GameData.h"
#include "game/network/startup/NetworkData.h"
#include "game/profile/ProfileInfo.h"
#include "game/project/loading/NovaruSplashScreen.h"

/// The services for the whole run that every game of the studio has.
class ProjectCommonInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(ProjectCommonInstallers);

void ProjectCommonInstallers::InstallBindings(engine::Container& container) {
    container.Bind<ProfileInfo>();
    container.Bind<Novaru::Core::Network::NetworkData>();
    container.BindTemplate<NovaruSplashScreen>("Common/SplashScreen");
    container.BindTemplate<GameData>("Common/GameData");
}
