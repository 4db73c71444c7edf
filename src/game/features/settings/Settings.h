#pragma once
#include "game/features/hangar/lobby/HangarPage.h"
#include "game/state/network/Services.h"
#include "game/state/project/SettingsValues.h"

class NicknameSection;
class NotificationSection;
class SettingsSection;
class SettingsTabs;
class SoundSection;
namespace realtime {
class Client;
}
namespace ui {
class TextMesh;
}

/// The settings page. Its sections hold the controls; submitting stores them all, and going back reloads them.
class Settings : public HangarPage, public SettingsValues {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<Settings> Instance;

    /// Swaps the materials of the scene's map for the player's quality level, then applies that level.
    static engine::Routine SetQuality(engine::Component& host);

    static void SetFirstSettingsTab();
    /// Discards the changes that were not submitted.
    void ResetSettings() { Init(); }
    /// Stores and saves every setting except the nickname.
    void SubmitForAdvancedInput();
    /// Asks the server to rename the player, and shows its reason if it refuses.
    engine::Task<bool> SetNickName(std::string name);
    /// Refreshes the displayed price of renaming.
    void UpdateChangeNickPrice();
    const NotificationSection& Notifications() const;

protected:
    void Create() override;
    void Destroy() override;
    void AddButtons() override;
    void Init() override;
    void ProfileChanged() override;

private:
    std::vector<SettingsSection*> Sections() const;
    void SetPlayerIdLbl();

    void OnSettingsClick();
    void OnRemapKeys();
    void OnAdvancedInput();
    void OnBattleInterface();
    void OnGoingBack(const std::string& page);

    engine::Flow Submit();
    void Calibrate();
    void SaveParams();
    void ApplySettings();
    engine::Flow SaveProfile();
    void OnSettingsSubmited();
    void ReturnToHangar();
    void ReturnToBattle();
    void CheckIfGyroControl();

    void OnChooseServerClicked();
    void OnBtnAccountManagement();
    void OnBtnSocials();

    static inline engine::PerRun<bool> _isSettingQuality;
    static inline engine::PerRun<engine::Routine> _changingObjectMaterialRoutine;

    engine::Inject<Novaru::Core::Network::ServersList> _serversList;
    engine::Inject<Novaru::Core::Network::ServerSelectionService> _serverSelectionService;
    engine::Inject<realtime::Client> _client;
    engine::Ref<SettingsTabs> _tabs;
    engine::Ref<NicknameSection> _nickname;
    engine::Ref<SoundSection> _sound;
    engine::Ref<NotificationSection> _notifications;
    engine::Ref<ui::TextMesh> _lblPlayerId;
    engine::Ref<engine::SceneObject> _btnChooseServer, _btnAccountManagement;
};
