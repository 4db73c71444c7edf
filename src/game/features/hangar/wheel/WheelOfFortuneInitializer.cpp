#include "game/features/hangar/wheel/WheelOfFortuneInitializer.h"

#include <fmt/ranges.h>

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/features/hangar/wheel/WheelOfFortuneData.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

using engine::LogError;
using engine::LogInfo;
using engine::LogWarning;

COMPONENT(WheelOfFortuneInitializer, _retryDelay);

namespace {
constexpr double CHECK_INTERVAL = 0.1;
constexpr int COMPONENT_CHECKS = 100, CHECKS_PER_WARNING = 10, CREATION_ATTEMPTS = 10, READINESS_CHECKS = 50;
}  // namespace

void WheelOfFortuneInitializer::OnWake() {
    if (Instance) return Owner().Destroy();
    Instance = this;
    Owner().SetParent(engine::Scenes::Current().Survivors());
}

void WheelOfFortuneInitializer::OnStart() {
    if (Instance.Get() == this) InitializeWheelOfFortuneData();
}

void WheelOfFortuneInitializer::OnDestroyed() {
    if (_isInitializing) LogWarning("[WheelOfFortuneInitializer] Initialization cancelled");
}

void WheelOfFortuneInitializer::ForceInitialize() {
    if (_isInitialized || _isInitializing) return;
    LogWarning("[WheelOfFortuneInitializer] Force initializing WheelOfFortuneData");
    InitializeWheelOfFortuneData();
}

engine::Flow WheelOfFortuneInitializer::InitializeWheelOfFortuneData() {
    if (_isInitialized || _isInitializing)
        co_return LogInfo("[WheelOfFortuneInitializer] Already initialized or initializing");
    _isInitializing = true;
    LogInfo("[WheelOfFortuneInitializer] Starting WheelOfFortuneData initialization");
    try {
        co_await WaitForCriticalComponents();
        co_await InitializeWheelOfFortuneDataInternal();
        _isInitialized = true;
        LogInfo("[WheelOfFortuneInitializer] WheelOfFortuneData initialized successfully");
        if (_messageBrokerGlobal) _messageBrokerGlobal->Publish(WheelOfFortuneInitializedMessage{});
    } catch (const std::exception& failure) {
        LogError("[WheelOfFortuneInitializer] Initialization failed: {}", failure.what());
    }
    _isInitializing = false;
}

std::vector<std::string_view> WheelOfFortuneInitializer::MissingComponents() const {
    std::vector<std::string_view> missing;
    if (!_instantiator) missing.emplace_back("IInstantiator");
    if (!GameData::Instance || GameData::Instance->roulettItems.IsNull()) missing.emplace_back("GameData.roulettItems");
    if (!ProfileInfo::Instance) missing.emplace_back("ProfileInfo.Instance");
    return missing;
}

engine::Task<> WheelOfFortuneInitializer::WaitForCriticalComponents() {
    for (int check = 0; check < COMPONENT_CHECKS; ++check) {
        const auto missing = MissingComponents();
        if (missing.empty()) co_return LogInfo("[WheelOfFortuneInitializer] All critical components ready");
        if (check % CHECKS_PER_WARNING == 0)
            LogWarning("[WheelOfFortuneInitializer] Waiting for components: {}",
                       fmt::to_string(fmt::join(missing, ", ")));
        co_await engine::Seconds(CHECK_INTERVAL);
    }
    throw std::runtime_error("Critical components initialization timeout");
}

engine::Task<> WheelOfFortuneInitializer::InitializeWheelOfFortuneDataInternal() {
    for (int attempt = 1; attempt <= CREATION_ATTEMPTS; ++attempt) {
        if (attempt > 1) co_await engine::Seconds(_retryDelay);
        if (WheelOfFortuneData::Instance)
            co_return LogInfo("[WheelOfFortuneInitializer] WheelOfFortuneData.Instance already exists");
        if (co_await TryToCreateData(attempt))
            co_return LogInfo("[WheelOfFortuneInitializer] WheelOfFortuneData.Instance created successfully");
    }
    throw std::runtime_error("Failed to initialize WheelOfFortuneData after multiple attempts");
}

engine::Task<bool> WheelOfFortuneInitializer::TryToCreateData(int attempt) {
    try {
        WheelOfFortuneData::Init(*_instantiator, UntilDestroyed());
        co_await engine::Seconds(CHECK_INTERVAL);
        if (WheelOfFortuneData::Instance) co_return true;
        LogWarning("[WheelOfFortuneInitializer] Attempt {0} failed, retrying...", attempt);
    } catch (const std::exception& failure) {
        LogError("[WheelOfFortuneInitializer] Attempt {0} failed with error: {1}", attempt, failure.what());
    }
    co_return false;
}

bool WheelOfFortuneInitializer::IsWheelOfFortuneDataReady() const {
    return WheelOfFortuneData::Instance && _isInitialized;
}

engine::Task<bool> WheelOfFortuneInitializer::WaitForWheelOfFortuneDataReady(std::optional<engine::CancelToken> token) {
    for (int check = 0; check < READINESS_CHECKS && !(token && token->IsCancelled()); ++check) {
        if (IsWheelOfFortuneDataReady()) co_return true;
        co_await engine::Seconds(CHECK_INTERVAL);
    }
    co_return false;
}
