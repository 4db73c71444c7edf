#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"

class GameData;
class ProfileInfo;
class StateActiveChangeNotifier;
namespace Novaru::ProjectLayer {
class ProjectData;
}

/// The base of the pages that initialise after the hangar has started. A page's visible content is under its "wrapper".
class HangarPage : public ButtonOwner {
public:
    bool IsVisible() const;

protected:
    virtual void Create() {}          // called when the page wakes
    virtual void Destroy() {}         // called when the page is destroyed
    virtual void Init() {}            // called once, when the hangar has started
    virtual void Show() {}            // called after Init, whenever the wrapper is shown
    virtual void Hide() {}            // called after Init, whenever the wrapper is hidden
    virtual void ProfileChanged() {}  // called after Init, and before Show if the profile changed while hidden
    virtual void AfterHangarInitMessageHandler() { InitOnce(); }
    virtual void ProfileInfoLoadedFromServerMessageHandler();

    void OnWake() override;
    void OnStart() override;
    void OnDestroyed() override { Destroy(); }

    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Ref<StateActiveChangeNotifier> _wrapper;

private:
    void FindWrapper();
    void InitOnce();
    void WrapperActiveStateChanged(bool isActive);

    engine::OptionalRef<engine::SceneObject> _content;  // used in place of the child "wrapper"
    bool _isHangarInitiated = false, _isInitiated = false, _callProfileChanged = false;
};
