#pragma once
#include "game/features/hangar/lobby/HangarPage.h"
#include "game/state/network/Services.h"

class NicknameSection;
class NotificationSection;
class SettingsSection;
class SettingsTabs;
class SoundSection;
namespace ui {
class TextMesh;
}

/// The page of settings. Its sections hold the controls; a submit stores them all, backing out loads them all anew.
class Settings : public HangarPage {
public:
    /// None outside the hangar.
    static inline engine::Ref<Settings> Instance;

    // ---- for the whole game, whether or not the page exists

    /// The name or the flag has changed, and the others in a battle have still to hear of it.
    static inline engine::PerRun<bool> TransferableSettingsChanged;
    /// How the device was held when the player calibrated it.
    static inline engine::PerRun<glm::vec3> InitialAcceleration;

    /// The player's quality level, from 0 to 4.
    static int GraphicsLevel() { return *_graphicsLevel; }
    static void SetGraphicsLevel(int level) { *_graphicsLevel = level; }
    /// Dresses the scene's level for the player's quality level, then applies that.
    static engine::Routine SetQuality(engine::Component& host);
    /// Paints a unit again after its materials were swapped.
    static void RefreshBodykit(engine::SceneObject& object);
    /// From 0 to 0.5: those of this page, else those of the battle's window, else 0.
    static float SoundVolume();
    static float MusicVolume();
    /// What the others in a battle are told: "Marlow, False".
    static std::string SerializedTransferableSettings();

    // ---- the page

    static void SetFirstSettingsTab();
    /// Discards what was not submitted.
    void ResetSettings() { Init(); }
    /// Stores and saves all but the nickname.
    void SubmitForAdvancedInput();
    /// Asks the server, and shows its reason if it refuses.
    void SetNickName(const std::string& name, engine::Callback<bool> onFinished);
    /// Shows anew what another nickname costs.
    void UpdateChangeNickPrice();
    const NotificationSection& Notifications() const;

protected:
    void Create() override;
    void Destroy() override { Instance = nullptr; }
    void Init() override;
    void ProfileChanged() override;

private:
    std::vector<SettingsSection*> Sections() const;
    void SetPlayerIdLbl();

    void Submit();
    void Calibrate();
    void SaveParams();
    void ApplySettings(bool isAccepted);
    void OnSettingsSubmited();
    void ReturnToHangar();
    void CheckIfGyroControl();

    void OnChooseServerClicked();
    void OnBtnAccountManagement();
    void OnBtnSocials();

    static inline engine::PerRun<int> _graphicsLevel{4};
    static inline engine::PerRun<bool> _isSettingQuality;
    static inline engine::PerRun<engine::Routine> _changingObjectMaterialRoutine;

    engine::Inject<Novaru::Core::Network::ServersList> _serversList;
    engine::Inject<Novaru::Core::Network::ServerSelectionService> _serverSelectionService;
    engine::Ref<SettingsTabs> _tabs;
    engine::Ref<NicknameSection> _nickname;
    engine::Ref<SoundSection> _sound;
    engine::Ref<NotificationSection> _notifications;
    engine::Ref<ui::TextMesh> _lblPlayerId;
    engine::Ref<engine::SceneObject> _btnChooseServer, _btnAccountManagement;
};
