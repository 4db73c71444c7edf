#pragma once
#include "engine/Engine.h"

namespace platform {

NAMED_ENUM(AdKind, int, Interstitial, Rewarded)

/// An event of one ad unit.
struct AdEvent {
    NAMED_ENUM_MEMBER(What, int, Loaded, LoadFailed, Displayed, DisplayFailed, RewardReceived, Hidden)

    AdKind kind;
    What what;
    std::string adUnit;
};

/// The SDK of the ad mediation. Results come as events on the main thread, never inside the call, and sometimes they do
/// not come at all.
class AdMediation {
public:
    /// The key is a secret: never logged.
    virtual void Initialize(std::string sdkKey) = 0;
    virtual bool IsInitialized() const = 0;
    /// Raised when `Initialize` has succeeded.
    engine::Event<> onInitialized;

    virtual void Load(AdKind kind, std::string adUnit) = 0;
    virtual bool IsReady(AdKind kind, const std::string& adUnit) const = 0;
    virtual void Show(AdKind kind, std::string adUnit) = 0;
    engine::Event<const AdEvent&> onAdEvent;

    /// Whether the law of the player's country requires his consent.
    virtual bool IsInConsentRegion() const = 0;
    /// None until it has been decided.
    virtual std::optional<bool> HasUserConsent() const = 0;
    virtual void SetHasUserConsent(bool hasConsent) = 0;
    virtual void ShowConsentPrompt(engine::Callback<> onClosed) = 0;

protected:
    ~AdMediation() = default;
};

}  // namespace platform
