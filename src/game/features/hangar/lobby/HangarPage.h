#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

class GameData;
class ProfileInfo;
class StateActiveChangeNotifier;
namespace Novaru::ProjectLayer {
class ProjectData;
}

/// The base of the pages that wait for the hangar's start. What is seen of a page lies below its "wrapper".
class HangarPage : public ButtonOwner {
public:
    bool IsVisible() const;

protected:
    virtual void Create() {}          // when it wakes
    virtual void Destroy() {}         // when it is destroyed
    virtual void Init() {}            // once, when the hangar has started
    virtual void Show() {}            // from then on, whenever the wrapper is switched on
    virtual void Hide() {}            // and off
    virtual void ProfileChanged() {}  // after Init, and before a Show if the profile came anew while it was hidden
    virtual void AfterHangarInitMessageHandler() { InitOnce(); }
    virtual void ProfileInfoLoadedFromServerMessageHandler();

    void OnWake() override;
    void OnStart() override;
    void OnDestroyed() override;

    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Ref<StateActiveChangeNotifier> _wrapper;

private:
    void FindWrapper();
    void InitOnce();
    void WrapperActiveStateChanged(bool isActive);

    engine::OptionalRef<engine::SceneObject> _content;  // a wrapper of another name
    bool _isHangarInitiated = false, _isInitiated = false, _callProfileChanged = false;
};
