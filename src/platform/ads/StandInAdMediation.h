#pragma once
#include "platform/ads/AdMediation.h"

namespace platform {

/// A mediation without advertisements: a card stands for each.
///
/// Its settings are under "ads": "isInConsentRegion", and "faults", which maps "Initialize", "Load" and "Show" to
/// "fail" or "hang", "Show" also to "rewardLast", and "events" to "babble".
class StandInAdMediation : public engine::Service, public AdMediation {
public:
    void Initialize(std::string sdkKey) override;
    bool IsInitialized() const override { return _isInitialized; }

    void Load(AdKind kind, std::string adUnit) override;
    bool IsReady(AdKind kind, const std::string& adUnit) const override { return _ready.contains({kind, adUnit}); }
    void Show(AdKind kind, std::string adUnit) override;

    bool IsInConsentRegion() const override;
    std::optional<bool> HasUserConsent() const override;
    void SetHasUserConsent(bool hasConsent) override;
    void ShowConsentPrompt(engine::Callback<> onClosed) override;

private:
    std::string FaultOf(std::string_view operation) const;
    engine::Flow FinishStart();
    engine::Flow FinishLoad(AdKind kind, std::string adUnit);
    engine::Flow ShowCard(AdKind kind, std::string adUnit);
    void Tell(AdKind kind, AdEvent::What what, const std::string& adUnit);

    engine::Inject<engine::Settings> _settings;
    engine::Inject<engine::Preferences> _preferences;
    std::set<std::pair<AdKind, std::string>> _ready;
    bool _isStarting = false, _isInitialized = false;
};

}  // namespace platform
