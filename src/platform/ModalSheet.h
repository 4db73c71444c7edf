#pragma once
#include "engine/Engine.h"

namespace platform {

/// A modal window over the whole game, like one of another application: it stays open when the scene changes, and no
/// key or action reaches the game while it is open.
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
