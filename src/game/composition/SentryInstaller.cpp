/*
 * Binds the crash reports and starts them if the settings name a destination. Before a report is
 * sent, BeforeSend adds the profile, the server, the scene and the store to it, taking the first
 * three from SentryDataProxy.
 */
#include "game/common/logging/Log.h"
#include "game/features/diagnostics/SentryDataProxy.h"
#include "game/state/config/GameData.h"
#include "platform/Build.h"
#include "platform/LocalCrashReports.h"

namespace Novaru::Core::Analysis::Sentry {

/// Starts the crash reports as the settings' "crashReports" say, and has the game's state added to each.
class SentryInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;

private:
    static std::string GetStore() { return "RuStore"; }
    // Static, because the reports get its address as a plain function, without an installer
    // object.
    static void BeforeSend(platform::CrashEvent& event);
};

void SentryInstaller::InstallBindings(engine::Container& container) {
    const engine::Json& settings = engine::Settings::Current()["crashReports"];
    const std::string dsn = settings["dsn"].StringOr("");
    const engine::Path file = engine::Runtime::Current().DataFolder() / "crash-reports.jsonl";
    // Bound before the check of the dsn, so that services which ask for the crash reports find
    // them even when they are not started.
    auto& reports = container.Bind<platform::LocalCrashReports, platform::CrashReports>(file);
    if (dsn.empty()) {
        Log::Error(
            fmt::format("<color=orange>[{}]    _InstallBindings_    Sentry not initialized! Dsn is empty! </color>",
                        engine::NameOf(typeid(*this))));
        return;
    }
    // Bound before the start, since BeforeSend reads the proxy from the first report on.
    container.Bind<SentryDataProxy>();
    reports.Start({
        .dsn = dsn,
        .release = GameData::GetBundleVersion(),
        .environment = platform::Build().isDebug ? "dev" : "prod",
        .captureInEditor = settings["captureInEditor"].BoolOr(false),
        .sendDefaultPersonalData = false,
        .attachStackTrace = true,
        .reportAssemblies = false,
        .lineNumberSupport = settings["lineNumberSupport"].BoolOr(false),
        .beforeSend = &BeforeSend,
    });
}

void SentryInstaller::BeforeSend(platform::CrashEvent& event) {
    // An id of 0 or less is not a profile, so the event's user id is left as it was.
    if (const int id = SentryDataProxy::ProfileId(); id > 0) event.userId = std::to_string(id);
    event.serverName = SentryDataProxy::ServerName();
    event.tags["game.scene"] = SentryDataProxy::Scene();
    event.tags["store"] = GetStore();
}

}  // namespace Novaru::Core::Analysis::Sentry

COMPONENT(Novaru::Core::Analysis::Sentry::SentryInstaller);
