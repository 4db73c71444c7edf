#pragma once

#include "engine/Engine.h"
#include "game/state/project/sound/IVolumeControls.h"

struct EventInfo_B;

/// The window of settings that is shown over a running battle, with the way out to the hangar.
class BattleSettings : public engine::Component, public IVolumeControls {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<BattleSettings> Instance;

    static bool OnScreen() { return Instance && Instance->_wrapper && Instance->_wrapper->IsActive(); }
    static void SetActive(bool isShown);

    float SoundVolume() const override;
    float MusicVolume() const override;

    // ---- buttons
    void OpenBattleSettings() { SetActive(!OnScreen()); }
    /// The exit button.
    void OnClickReceiver();

protected:
    void OnInjected() override;
    void OnWake() override;

private:
    void OnOtherWindow(const EventInfo_B& isShown);

    engine::Inject<engine::Preferences> _preferences;
    engine::Ref<engine::SceneObject> _wrapper;
    bool _wantToQuit = false;
};
