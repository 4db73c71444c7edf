#pragma once
#include "platform/analytics/AttributionKit.h"
#include "platform/analytics/CallRecord.h"

namespace platform {

/// Keeps each call in `attribution.jsonl`, and sends nothing anywhere. In every run it reports an organic installation:
/// the player has found the game without an advertisement.
class StandInAttributionKit : public engine::Service, public AttributionKit {
public:
    void Initialize(const std::string& developerKey, const std::string& appId,
                    engine::Ref<IAttributionListener> listener) override;
    void Start() override;
    void SendEvent(std::string_view name, const std::map<std::string, std::string>& values) override;
    void Log(std::string_view name, std::string_view text) override;

protected:
    void Dispose() override { _calls.Finish(); }

private:
    void TellInstall() const;

    CallRecord _calls{"attribution.jsonl"};
    engine::Ref<IAttributionListener> _listener;
};

}  // namespace platform
