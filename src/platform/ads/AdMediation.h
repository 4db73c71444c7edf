#pragma once
#include "engine/Engine.h"

namespace platform {

NAMED_ENUM(AdKind, int, Interstitial, Rewarded)

/// What the mediation tells of one of its ad units.
struct AdEvent {
    NAMED_ENUM_MEMBER(What, int, Loaded, LoadFailed, Displayed, DisplayFailed, RewardReceived, Hidden)

    AdKind kind;
    What what;
    std::string adUnit;
};

/// The advertising mediation's kit. Everything is answered on the main thread by the events, never inside the call that
/// asks, and perhaps not at all.
class AdMediation {
public:
    /// The key is a secret: never logged.
    virtual void Initialize(std::string sdkKey) = 0;
    virtual bool IsInitialized() const = 0;
    /// A start has succeeded.
    engine::Event<> onInitialized;

    virtual void Load(AdKind kind, std::string adUnit) = 0;
    virtual bool IsReady(AdKind kind, const std::string& adUnit) const = 0;
    virtual void Show(AdKind kind, std::string adUnit) = 0;
    engine::Event<const AdEvent&> onAdEvent;

    /// Whether the law asks for the player's consent where he is.
    virtual bool IsInConsentRegion() const = 0;
    /// None until somebody has decided.
    virtual std::optional<bool> HasUserConsent() const = 0;
    virtual void SetHasUserConsent(bool hasConsent) = 0;
    virtual void ShowConsentPrompt(engine::Callback<> onClosed) = 0;

protected:
    ~AdMediation() = default;
};

}  // namespace platform
