#include "game/state/network/requests/NetworkProcessorEx.h"

#include "engine/network/HttpRequest.h"
#include "game/common/logging/Secrets.h"
#include "game/state/config/GameData.h"
#include "game/state/network/NetworkLog.h"
#include "platform/Device.h"

namespace Novaru::Core::Network::ServerSystem::NetworkProcessorEx {

using namespace engine;
using Analysis::Log;

namespace {

constexpr float OPTIONS_TIMEOUT = 30;
constexpr int LATER_OPTIONS_TRIES = 5;

void LogDebug(std::string_view line, Log::Where where = Log::Where::current()) {
    Log::Debug(typeid(INetworkProcessor), line, NETWORK, where);
}

}  // namespace

NetworkRequest CreateRequest(const INetworkProcessor& processor, std::string endpoint) {
    LogDebug("'" + endpoint + "'");
    return {std::move(endpoint), processor.DefaultRetryCount(), processor.DefaultTimeout()};
}

NetworkRequest CreateRequestByUrl(const INetworkProcessor& processor, std::string url) {
    LogDebug("'" + ExcerptWithoutSecrets(url) + "'");
    return {"", processor.DefaultRetryCount(), processor.DefaultTimeout(), std::move(url)};
}

NetworkRequestWithContent CreateRequestWithContent(const INetworkProcessor& processor, std::string endpoint) {
    LogDebug("'" + endpoint + "'");
    return {std::move(endpoint), processor.DefaultRetryCount(), processor.DefaultTimeout(),
            processor.CreateContentForRequest()};
}

OptionsLoadRequest CreateRequestOptionsLoad(const INetworkProcessor& processor, std::string_view gameName,
                                            bool isFirstTry) {
    const int tries = isFirstTry ? 1 : LATER_OPTIONS_TRIES;
    const float commonTimeout = float(tries) * OPTIONS_TIMEOUT;
    NetworkRequestWithContentAndHeaders request("/options/load", tries, OPTIONS_TIMEOUT,
                                                processor.CreateContentForRequest());
    request.AddJsonField("SystemInfo", CollectSystemInfo());
    request.AddHeader("Connection", "keep-alive")
        .AddHeader("Accept-Encoding", "gzip, deflate")
        .AddHeader("User-Agent", fmt::format("{}/{} {}", gameName, GameData::GetBundleVersion(), ENGINE_PRODUCT));
    LogDebug(fmt::format("'{}' retryCount: {}; commonTimeout: {}; ", request.Endpoint(), tries, commonTimeout));
    return {std::move(request), commonTimeout};
}

Json CollectSystemInfo() {
    const platform::DeviceFacts& device = platform::Device();
    return Json::Object({{"deviceType", engine::NameOf(device.type)},
                         {"deviceName", device.name},
                         {"deviceModel", device.model},
                         {"systemMemorySize", device.memoryMB},
                         {"processorType", device.processorType},
                         {"processorCount", device.processorCount},
                         {"processorFrequency", device.processorFrequency},
                         {"graphicsDeviceType", device.graphicsDeviceType},
                         {"graphicsDeviceName", device.graphicsDeviceName},
                         {"graphicsMemorySize", device.graphicsMemoryMB},
                         {"graphicsShaderLevel", device.graphicsShaderLevel},
                         {"operatingSystem", device.operatingSystem}});
}

PlayerLogFields DescribeFailure(const std::exception& failure, std::source_location caughtAt) {
    return {{"Message", failure.what()},
            {"Source", engine::NameOf(typeid(failure))},
            {"StackTrace", fmt::format("{}:{}", caughtAt.function_name(), caughtAt.line())}};
}

WebForm PlayerLogForm(std::string location, std::string action, const PlayerLogFields& extra,
                      void (*onMissingValue)(const std::string& name)) {
    WebForm form{{"location", std::move(location)},
                 {"action", std::move(action)},
                 {"timestamp", std::to_string(std::int64_t(GameData::CurrentTimeStamp().seconds))}};
    for (const auto& [name, value] : extra) {
        if (!value) onMissingValue(name);
        else if (!name.empty()) form.AddField(name, *value);
    }
    return form;
}

/// With a form, all tries have the same request number, for which the server repeats its first answer.
void EnqueueRequestFuelForInvite(INetworkProcessor& processor, Callback<bool> onResult, CancelToken token) {
    processor.EnqueueRequest(CreateRequestWithContent(processor, "/shop/fuelForInvite"), onResult, token);
}

void EnqueueRequestPlayerLog(INetworkProcessor& processor, std::string location, std::string action,
                             const PlayerLogFields& extra) {
    LogDebug("'/player/log' location: " + location + "; ");
    const WebForm form = PlayerLogForm(std::move(location), std::move(action), extra, [](const std::string& name) {
        Log::Error(typeid(INetworkProcessor), "Value is null (key: " + name + ")!", NETWORK);
    });
    auto request = CreateRequestWithContent(processor, "/player/log");
    for (const auto& [name, value] : form.Fields()) request.AddField(name, value);
    processor.EnqueueRequest(request);
}

void EnqueueRequestException(INetworkProcessor& processor, std::string action, const std::exception& failure,
                             std::source_location caughtAt) {
    EnqueueRequestPlayerLog(processor, "Exception", std::move(action), DescribeFailure(failure, caughtAt));
}

}  // namespace Novaru::Core::Network::ServerSystem::NetworkProcessorEx
