#pragma once
#include "engine/input/InputMap.h"
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"

/// Shows on an on-screen button the key of the same action.
class HintManager : public engine::Component {
public:
    /// Fills the hint, or hides it if its action has no key on the keyboard.
    void Initialize() override;

protected:
    void OnWake() override;

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::TextMesh> _label;
    std::string _actionId;  // the action's name
    engine::Pole _pole = engine::Pole::Positive;
};
