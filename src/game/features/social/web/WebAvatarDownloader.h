#pragma once
#include "engine/Engine.h"

/// Downloads players' pictures through the web page that hosts the game.
class WebAvatarDownloader : public engine::Component {
public:
    static inline engine::Ref<WebAvatarDownloader> Instance;

    /// The picture as a data address: its type, a comma and Base64. Empty after a failure, and outside a page.
    engine::Task<std::string> Download(std::string link);

protected:
    void OnWake() override;
};
