#include "game/features/hangar/prompts/DownloadNewerVersion.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/hangar/prompts/GameNameText.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IHangar.h"
#include "platform/apps/UrlOpener.h"

using namespace Novaru::Global::Messages;
using Sound = PlaySoundMessage::ButtonSounds;

COMPONENT(DownloadNewerVersion, _btnBack, _btnQuitGame, _lblDescription, _lblDescriptionColor,
          _lblDescription_GameNameColor, RedirectToPlayMarket, ClosePopUpWindow, QuitGame);

void DownloadNewerVersion::OnWake() {
    const auto show = engine::On<&DownloadNewerVersion::ShowUpdateGameWindow>(this);
    _messageBrokerGlobal->Receive<GameUpdateRequiredMessage>().Subscribe(show);
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(show);
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&DownloadNewerVersion::BeforeActivation>(this));
}

bool DownloadNewerVersion::IsNeededToShowUpdateGameWindow() const {
    return !SocialSettings::IsWebPlatform() && (_profileInfo->ImportantUpdate() || !_profileInfo->Version().empty());
}

void DownloadNewerVersion::ShowUpdateGameWindow() {
    if (!IsNeededToShowUpdateGameWindow()) return;
    BeforeActivation();
    GUIPager::SetActivePage("UpdateGame", {.ShowBlackAlphaLayer = true});
}

void DownloadNewerVersion::BeforeActivation() {
    _lblDescription->SetText(GameNameText("lblNewVersionUpdate", _lblDescriptionColor, _lblDescription_GameNameColor));
    _btnBack->SetActive(!_profileInfo->ImportantUpdate());
    _btnQuitGame->SetActive(_profileInfo->ImportantUpdate());
}

void DownloadNewerVersion::RedirectToPlayMarket() {
    _urlOpener->Open(_profileInfo->MarketURL());
    QuitGame();
}

void DownloadNewerVersion::ClosePopUpWindow() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Back});
    GUIPager::ToMainMenu();
}

void DownloadNewerVersion::QuitGame() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Common});
    IHangar::Current->QuitWithoutAsking();
}
