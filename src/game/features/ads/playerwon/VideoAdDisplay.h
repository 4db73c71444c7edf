#pragma once
#include "platform/ModalSheet.h"

namespace engine {
class RenderTexture;
}

/// Shows the provider's video over all of the game. It exists only while a video plays.
class VideoAdDisplay : public platform::ModalSheet {
public:
    /// `onClose` is called when the player wants to close the video.
    static VideoAdDisplay& Show(const engine::Callback<>& onClose);
    engine::RenderTexture& RenderTexture() const { return *_renderTexture; }

private:
    void OnBack() override { _onClose(); }

    engine::Ref<engine::RenderTexture> _renderTexture;
    engine::Callback<> _onClose;
};
