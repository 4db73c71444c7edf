#include "platform/analytics/StandInAttributionKit.h"

namespace platform {

using engine::Json;

namespace {
constexpr double ANSWER_SECONDS = 1;
}

void StandInAttributionKit::Initialize(const std::string& developerKey, const std::string& appId,
                                       engine::Ref<IAttributionListener> listener) {
    _listener = listener;
    _calls.Note("initialize", {{"hasKey", !developerKey.empty()}, {"appId", appId}});
}

void StandInAttributionKit::Start() {
    _calls.Note("start");
    engine::CallLater(engine::On<&StandInAttributionKit::TellInstall>(this), ANSWER_SECONDS);
}

void StandInAttributionKit::TellInstall() const {
    if (_listener) _listener->onConversionDataSuccess(R"({"install":"organic"})");
}

void StandInAttributionKit::SendEvent(std::string_view name, const std::map<std::string, std::string>& values) {
    Json object = Json::Object();
    for (const auto& [key, value] : values) object.Set(key, value);
    _calls.Note("sendEvent", {{"name", name}, {"values", object}});
}

void StandInAttributionKit::Log(std::string_view name, std::string_view text) {
    _calls.Note("log", {{"name", name}, {"text", text}});
}

}  // namespace platform
