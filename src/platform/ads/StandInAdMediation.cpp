#include "platform/ads/StandInAdMediation.h"

#include "platform/ads/AdCard.h"
#include "platform/ads/AdConsentSheet.h"

namespace platform {

using enum AdEvent::What;

namespace {
constexpr double ANSWER_SECONDS = 0.5;
constexpr auto CONSENT_KEY = "HasAdConsent";
constexpr int BABBLE = 3;  // so often each event is told
}  // namespace

std::string StandInAdMediation::FaultOf(std::string_view operation) const {
    return (*_settings)["ads"]["faults"][operation].StringOr("");
}

void StandInAdMediation::Initialize(std::string) {
    if (!std::exchange(_isStarting, true)) FinishStart();
}

engine::Flow StandInAdMediation::FinishStart() {
    co_await engine::Seconds(ANSWER_SECONDS);
    if (!FaultOf("Initialize").empty()) co_return;
    _isInitialized = true;
    onInitialized.Raise();
}

// ---- the advertisements

void StandInAdMediation::Load(AdKind kind, std::string adUnit) { FinishLoad(kind, std::move(adUnit)); }

engine::Flow StandInAdMediation::FinishLoad(AdKind kind, std::string adUnit) {
    const std::string fault = FaultOf("Load");
    if (fault == "hang") co_return;
    co_await engine::Seconds(ANSWER_SECONDS);
    if (fault == "fail") co_return Tell(kind, LoadFailed, adUnit);
    _ready.emplace(kind, adUnit);
    Tell(kind, Loaded, adUnit);
}

void StandInAdMediation::Show(AdKind kind, std::string adUnit) { ShowCard(kind, std::move(adUnit)); }

engine::Flow StandInAdMediation::ShowCard(AdKind kind, std::string adUnit) {
    const std::string fault = FaultOf("Show");
    const bool wasReady = _ready.erase({kind, adUnit}) > 0;
    if (fault == "hang") co_return;
    co_await engine::NextFrame();
    if (fault == "fail" || !wasReady || AdCard::Instance) co_return Tell(kind, DisplayFailed, adUnit);

    engine::Completion<bool> outcome;
    AdCard::Show(kind == AdKind::Rewarded, engine::On(this, [outcome](bool isFull) mutable { outcome.Set(isFull); }));
    Tell(kind, Displayed, adUnit);
    const bool isRewarded = co_await outcome && kind == AdKind::Rewarded;
    if (isRewarded && fault != "rewardLast") Tell(kind, RewardReceived, adUnit);
    Tell(kind, Hidden, adUnit);
    if (isRewarded && fault == "rewardLast") Tell(kind, RewardReceived, adUnit);
}

void StandInAdMediation::Tell(AdKind kind, AdEvent::What what, const std::string& adUnit) {
    if (FaultOf("events") != "babble") return onAdEvent.Raise({kind, what, adUnit});
    for (int time = 0; time < BABBLE; ++time) {
        for (const AdEvent::What other : engine::ValuesOf<AdEvent::What>()) onAdEvent.Raise({kind, other, "unknown"});
        onAdEvent.Raise({kind, what, adUnit});
    }
}

// ---- the player's consent

bool StandInAdMediation::IsInConsentRegion() const { return (*_settings)["ads"]["isInConsentRegion"].BoolOr(false); }

std::optional<bool> StandInAdMediation::HasUserConsent() const {
    return _preferences->HasKey(CONSENT_KEY) ? std::optional(_preferences->GetInt(CONSENT_KEY) != 0) : std::nullopt;
}

void StandInAdMediation::SetHasUserConsent(bool hasConsent) { _preferences->SetInt(CONSENT_KEY, hasConsent ? 1 : 0); }

void StandInAdMediation::ShowConsentPrompt(engine::Callback<> onClosed) {
    AdConsentSheet::Show(engine::On(this, [this, onClosed](bool hasConsent) {
        SetHasUserConsent(hasConsent);
        onClosed();
    }));
}

}  // namespace platform
