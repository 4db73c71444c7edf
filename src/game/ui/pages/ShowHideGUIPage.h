#pragma once
#include "engine/Engine.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Puts an object of a page into its place, and hides it when the hangar's texts are there.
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
