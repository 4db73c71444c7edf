#pragma once
#include "engine/Engine.h"
#include "game/state/profile/IProfileCrews.h"

namespace Novaru::Core::Crews {

/// Owns the crews for the whole run.
class CrewsManager : public engine::Service, public IProfileCrews {
public:
    static inline engine::Ref<CrewsManager> Instance;

protected:
    void OnInjected() override {
        Instance = this;
        IProfileCrews::Current = this;
    }
};

}  // namespace Novaru::Core::Crews
