#pragma once
#include "game/features/hangar/socials/SocialItemsPanel.h"

class ProfileInfo;
namespace Novaru::Hangar::Messages {
struct HangarSettingsMessage;
}
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// The page "Socials", where the player links a network, joins its groups and logs out again.
class ProfileSettingsTab : public SocialItemsPanel {
public:
    void Initialize() override;
    void OpenPage() { Open("Socials"); }

protected:
    void OnWake() override;

private:
    void Open(std::string_view page);
    void OnBtnOpenGameAccountPageClick() { Open("GameAccount"); }
    void HangarSettingsMessageHandler(const Novaru::Hangar::Messages::HangarSettingsMessage& message);
    void ShowUser(ISocialService& service);
    void PopulateReward();
    /// Hides the instruction if this is the game's own group, and shows it for any other.
    void SocialDisableInstruction(const std::string& groupId);
    void EnableInstruction() { ActivateInstruction(true); }
    void DisableInstruction() { ActivateInstruction(false); }
    void ActivateInstruction(bool isShown);

    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::OptionalRef<engine::SceneObject> _goInstruction;
    engine::OptionalRef<ui::TextMesh> _rewardMoneyValue;
    engine::OptionalRef<ui::Sprite> _rewardMoneyIcon;
    float _spaceBetweenButtons = 200;
};
