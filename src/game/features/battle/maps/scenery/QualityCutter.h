#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

namespace engine {
class Quality;
}

/// Thins a scene out by the graphics quality. What it removes does not come back when the quality rises.
class QualityCutter : public engine::Component {
public:
    /// Holds from its level up to that of the next setting.
    struct QualityCutterSetting {
        std::string name;
        int qualityLevel = 0;
        std::vector<engine::Ref<engine::SceneObject>> objectsToEnable, objectsToDisable;
    };

    const std::vector<QualityCutterSetting>& Settings() const { return _settings; }

protected:
    void OnInjected() override;
    void OnStart() override { Refresh(); }

private:
    const QualityCutterSetting* ChooseSetting() const;
    void Refresh();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<engine::Quality> _quality;
    std::vector<QualityCutterSetting> _settings;
};
