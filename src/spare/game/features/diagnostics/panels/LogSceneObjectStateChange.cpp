#include "engine/Engine.h"
#include "game/common/logging/Log.h"
#include "game/common/scene/MiscToolsCommon.h"

/// Tells the log when its object is switched on or off.
class LogSceneObjectStateChange : public engine::Component {
protected:
    void OnEnabled() override { Tell("enabled"); }
    void OnDisabled() override { Tell("disabled"); }

private:
    void Tell(std::string_view change) const {
        Novaru::Core::Analysis::Log::Error(fmt::format("{} {}", MiscToolsCommon::GetSceneObjectPath(Owner()), change));
    }
};

COMPONENT(LogSceneObjectStateChange);
