#pragma once
#include "engine/Engine.h"

namespace platform {

/// A window over all of the game, as another application's would be: it outlives the scene, and while it is there, the
/// keys and actions reach nothing else.
class ModalSheet : public engine::Component {
protected:
    /// Opens the template of a derived class.
    template <class Sheet> static Sheet& Open(std::string_view name) {
        return *engine::Template(name).CopyTo(engine::Runtime::Current().services.Root()).template Get<Sheet>();
    }

    void OnWake() override;
    void OnFrame() override;
    /// The player has pressed the Back key.
    virtual void OnBack() = 0;
};

}  // namespace platform
