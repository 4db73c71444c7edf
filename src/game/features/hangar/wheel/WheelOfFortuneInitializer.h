#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

/// Makes sure that there is a WheelOfFortuneData once the options and the profile are loaded. It outlives its scene.
class WheelOfFortuneInitializer : public engine::Component {
public:
    static inline engine::Ref<WheelOfFortuneInitializer> Instance;

    bool IsInitialized() const { return _isInitialized; }
    bool IsInitializing() const { return _isInitializing; }
    bool IsWheelOfFortuneDataReady() const;
    /// False if it is not ready within five seconds, or the token is cancelled.
    engine::Task<bool> WaitForWheelOfFortuneDataReady(std::optional<engine::CancelToken> token = {});

    /// One run of the start-up. Its failures are logged, not thrown.
    engine::Flow InitializeWheelOfFortuneData();
    /// Starts another run after one that has failed.
    void ForceInitialize();

protected:
    void OnWake() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    std::vector<std::string_view> MissingComponents() const;
    engine::Task<> WaitForCriticalComponents();
    engine::Task<> InitializeWheelOfFortuneDataInternal();
    engine::Task<bool> TryToCreateData(int attempt);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<engine::Context> _instantiator;
    float _retryDelay = 1;
    bool _isInitialized = false, _isInitializing = false;
};
