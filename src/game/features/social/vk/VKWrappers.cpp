/*
 * Connects the game's VK login to the platform's plugin. On Android, calls go out through
 * `_nativeWrapper`, which `Init` must set first, and the plugin answers later through the
 * callbacks, which store the token and raise events. Inviting has no native window here: it is
 * handed to whoever listens to the event.
 */
#include "game/features/social/vk/VKWrappers.h"

#include "game/common/logging/Secrets.h"
#include "game/features/social/vk/VKSettings.h"
#include "platform/Build.h"

using engine::LogError;
using engine::LogInfo;

namespace NV::VK {

bool CheckInitialized(bool isInitialized) {
    if (!isInitialized) LogError("VKSDK не инициализировано");
    return isInitialized;
}

void BaseVKWrapper::ShowInviteWindow(engine::Event<>& showWindow) {
    // Without a listener the raise would do nothing visible, so this throws instead.
    if (!showWindow.HasListeners())
        throw std::logic_error("Данная платформа должна использовать свое окно для приглашений!\r\n" +
                               std::string(45, ' ') + "Метод вызова окна, должен быть в event OnInviteWindowShow");
    showWindow.Raise();
}

void UnsupportedVKWrapper::Complain() {
    LogError("[VKSDK] Platform ({0}) not supported", engine::NameOf(platform::Build().target));
}

namespace Android {

void AndroidVkWrapper::Init(int appId) {
    // A second call is refused, and the plugin keeps the first app id.
    if (_isInitialized) return LogError("VKSDK уже инициализирован!");
    _nativeWrapper = &engine::Runtime::Current().services.Get<platform::VkPlugin>();
    // The plugin gets this wrapper as its receiver, so the wrapper must outlive the callbacks.
    _nativeWrapper->Init(appId, *this);
    // Set before `OnInitialize`, so a listener can log in at once.
    _isInitialized = true;
    LogInfo("AndroidVKSDK initialized. API Version = {}", VKSettings::APIVersion());
    OnInitialize.Raise();
}

void AndroidVkWrapper::Login(const std::vector<VKScope>& scopes) {
    if (!CheckInitialized(_isInitialized)) return;
    std::vector<std::string> names;
    names.reserve(scopes.size());
    // Scopes are sent by their enum names, so renaming one changes what is requested.
    for (const VKScope scope : scopes) names.emplace_back(engine::NameOf(scope));
    _nativeWrapper->Login(std::move(names));
}

void AndroidVkWrapper::Logout() {
    if (!CheckInitialized(_isInitialized)) return;
    _nativeWrapper->Logout();
    LogInfo("User logout");
}

std::optional<VKAccessToken> AndroidVkWrapper::Token() {
    // The plugin is asked only while no token is cached; before `Init` the result is empty. Only
    // whether one was found is logged.
    if (!_token && _nativeWrapper) {
        const auto kept = _nativeWrapper->GetAccessToken();
        LogInfo("Попытка востановить токен. status {0}", kept ? "True" : "False");
        if (kept) _token.emplace(*kept);
    }
    return _token;
}

void AndroidVkWrapper::OnLoginCallback(const platform::VkPluginToken& token) {
    // Stored first, so that `OnLogin` listeners find it in `Token`.
    _token.emplace(token);
    OnLogin.Raise();
}

void AndroidVkWrapper::DebugCallback(const std::string& text) { engine::LogLine(ExcerptWithoutSecrets(text)); }

}  // namespace Android
}  // namespace NV::VK
