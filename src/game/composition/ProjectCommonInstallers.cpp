/*
 * Binds services that outlive the single scenes: the profile, the network data, the splash screen,
 * the game data, attribution and the tutorial settings. Those bound by template come with the
 * settings saved in it, while the others are given by type alone.
 */
#include "engine/Engine.h"
#include "game/features/analytics/AppsFlyerImpl.h"
#include "game/features/hangar/tutorial/TutorialSettigns.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/config/GameData.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/analytics/StandInAttributionKit.h"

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
    // Bound with the platform's interface as the second type, so that code which asks for the
    // interface does not depend on this class.
    container.Bind<platform::StandInAttributionKit, platform::AttributionKit>();
    container.BindTemplate<AppsFlyerImpl>("Common/Attribution");
    container.BindTemplate<TutorialSettigns>("Tutorials/TutorialSettigns");
}
