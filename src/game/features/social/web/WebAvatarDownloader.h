#pragma once
#include "engine/Engine.h"
#include "game/features/social/web/Callback.h"

/// A web host's way to the players' pictures, through the page around the game.
class WebAvatarDownloader : public engine::Component {
public:
    static inline engine::Ref<WebAvatarDownloader> Instance;

    /// This build has no page around it, so nothing is fetched and the action is never called.
    void Download(const std::string& /*link*/, const ::Callback::Action& /*onDone*/) {}

protected:
    void OnWake() override;
};
