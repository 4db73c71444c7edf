/*
 * Opens the modal sheet for a video and stores the callback that OnBack runs.
 */
#include "game/features/ads/playerwon/VideoAdDisplay.h"

#include "engine/video/RenderTexture.h"

COMPONENT(VideoAdDisplay, _renderTexture, OnBack);

VideoAdDisplay& VideoAdDisplay::Show(const engine::Callback<>& onClose) {
    auto& display = Open<VideoAdDisplay>("Common/VideoAdDisplay");
    display._onClose = onClose;
    return display;
}
