#pragma once
#include "engine/Engine.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Moves a page's object into position, and hides it once the hangar's texts are loaded.
class ShowHideGUIPage : public engine::Component {
public:
    void MoveToDefaultPosition() { Owner().SetPosition(_defaultPagePosition); }
    void MoveToDefaultPositionAndShow();
    void Hide() { Owner().SetActive(false); }

protected:
    void OnWake() override;

private:
    void OnLocalizationLoaded();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    glm::vec3 _defaultPagePosition{0};
};
