#pragma once

#include <string_view>

#include "engine/Engine.h"
#include "game/features/hangar/lobby/ButtonOwner.h"

namespace ui {
class TextInput;
class TextMesh;
class TouchItem;
}  // namespace ui
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The page "FeedbackForm": sends a message and an e-mail address to the game server.
class FeedbackForm : public ButtonOwner {
public:
    static constexpr std::size_t MAX_EMAIL_LENGTH = 320, MAX_MESSAGE_LENGTH = 300;  // in characters
    /// The current instance; null outside the hangar.
    static inline engine::Ref<FeedbackForm> Instance;

    void Show();

protected:
    void OnWake() override { Instance = this; }
    void OnStart() override;
    void AddButtons() override;

private:
    void OnTextChanged();
    void Close();
    engine::Flow Report();
    void ShowStatus(std::string_view textKey, std::string_view color);

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Ref<ui::TextInput> _emailTextInput, _messageTextInput;
    engine::Ref<ui::TextMesh> _lblWholeMessage, _lblStatus;
    engine::OptionalRef<ui::TouchItem> _btnFeedback;  // of the settings page
    bool _isSending = false;
};
