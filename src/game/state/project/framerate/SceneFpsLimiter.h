#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

namespace engine {
class Screen;
}

namespace Novaru::ProjectLayer::FpsLimiter {

class FPSLimiterDataContainer;
class FpsLimiterProject;

/// Limits a scene's frame rate by the preset of the build's platform.
class SceneFpsLimiter : public engine::Service {
public:
    void SetUpPresets();

protected:
    /// How many vertical blanks to wait for, and the frame rate to aim at.
    struct Preset {
        int verticalSyncCount;
        int targetFrameRate;
    };

    void Initialize() override { SetUpPresets(); }
    virtual Preset MobilePreset() const = 0;
    virtual Preset StandalonePreset() const = 0;
    /// A browser decides on vertical sync by itself; this limit holds where it has none.
    virtual int WebLimit() const = 0;
    const FPSLimiterDataContainer& Limits() const;

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<FpsLimiterProject> _fpsLimiterProject;
    engine::Inject<engine::Screen> _screen;

private:
    Preset PresetOfBuild() const;
};

/// Keeps the hangar at a low rate, which spares the battery.
class FpsLimiterHangar final : public SceneFpsLimiter {
public:
    /// Calls back on every message after which the hangar's rate is set anew.
    static void SubscribeToTriggers(Exchange::IMessageBrokerGlobal& broker, engine::Object& owner,
                                    const std::function<void()>& apply);

protected:
    void OnInjected() override;
    Preset MobilePreset() const override;
    Preset StandalonePreset() const override;
    int WebLimit() const override;
};

/// Lets a battle run as fast as the screen can show it, unless the device is weak.
class FpsLimiterBattle final : public SceneFpsLimiter {
protected:
    void OnInjected() override;
    Preset MobilePreset() const override;
    Preset StandalonePreset() const override;
    int WebLimit() const override;

private:
    int MaxRefreshRate() const;
};

}  // namespace Novaru::ProjectLayer::FpsLimiter
