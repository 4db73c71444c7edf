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

    /// At the name's tutorial step, puts the choice off without asking: the first name in the settings stays free.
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
    bool _isButtonLocked = false;  // a new name is on its way to the server
};
