#pragma once

#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/common/exchange/Services.h"
#include "game/ui/pages/GUIPager.h"

class ProfileInfo;
namespace ui {
class TextMesh;
}
namespace platform {
class UrlOpener;
}

/// The page "UpdateGame": announces a newer version. If the update is mandatory, both of its buttons quit the game.
class DownloadNewerVersion : public engine::Component, public IQueueablePage {
public:
    bool IsNeededToShowUpdateGameWindow() const;
    void ShowUpdateGameWindow();
    void BeforeActivation() override;
    void Activated() override {}

protected:
    void OnWake() override;

private:
    void RedirectToPlayMarket();
    void ClosePopUpWindow();
    void QuitGame();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<platform::UrlOpener> _urlOpener;
    engine::Ref<engine::SceneObject> _btnBack, _btnQuitGame;
    engine::Ref<ui::TextMesh> _lblDescription;
    ui::Color _lblDescriptionColor, _lblDescription_GameNameColor;
};
