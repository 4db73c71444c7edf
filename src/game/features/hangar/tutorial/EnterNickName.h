#pragma once
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/hangar/lobby/HangarPage.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}
namespace ui {
class Sprite;
class TextInput;
class TextMesh;
}  // namespace ui

/// The page on which a new player chooses a name, or puts that off.
class EnterNickName : public HangarPage {
public:
    static constexpr std::string_view PAGE = "EnterName";

    /// The current instance; null outside the hangar.
    static inline engine::Ref<EnterNickName> Instance;

    /// At the tutorial step for the name, postpones the choice without showing the page. The first name that the player
    /// later enters in the settings remains free.
    void PopUpNicknameWindow();

protected:
    void Create() override { Instance = this; }
    void Init() override;
    void Show() override { ShowPrice(); }
    void ProfileChanged() override;

private:
    using ChangeNick = Novaru::Global::Messages::ChangeNick;

    bool IsDue() const;
    void ShowPrice();
    void OnNickChanged();
    engine::Flow Submit();
    void EnterNickLater();
    engine::Flow Reject();
    void Finish(const ChangeNick& outcome);

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Ref<ui::TextInput> _playerName;
    engine::Ref<ui::TextMesh> _nickChangePrice;
    engine::Ref<ui::Sprite> _nickChangeCurrencySprite;
    bool _isButtonLocked = false;  // while a request with a new name is pending
};
