#include "game/features/hangar/socials/email/GameAccount.h"

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TextInput.h"
#include "engine/text/EmailAddress.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"
#include "game/features/hangar/socials/email/EmailRequests.h"
#include "game/features/loading/Busy.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/startup/WebService.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/tweens/TweenBase.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using engine::On;

COMPONENT(GameAccount, _lblGameAccountTitle, _gameTitleColor, _titleColor, _email, _password, _emailTween, _passTween,
          OnLoginClick, OnRegisterClick, OnResetPasswordClick);

namespace {

bool IsInvalidCharacter(char32_t character) {
    return (character >= U'А' && character <= U'я') || std::u32string_view(U" ,ёЁ").contains(character);
}

bool CheckForEmptyAndPlayTween(const ui::TextInput& field, const engine::Ref<NV::TweenBase>& tween) {
    if (!field.Text().empty()) return false;
    if (tween) tween->Play();
    return true;
}

}  // namespace

bool GameAccount::IsMailValid(std::string_view mail) {
    return engine::IsShapedLikeEmail(mail) && std::ranges::none_of(engine::ToCharacters(mail), IsInvalidCharacter);
}

void GameAccount::OnWake() {
    SetCaption();
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On<&GameAccount::OnPageChanged>(this));
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(On<&GameAccount::SetCaption>(this));
}

void GameAccount::SetCaption() {
    if (!_localizer->Loaded()) return;
    _lblGameAccountTitle->SetText(_localizer->GetText(
        "lblGameAccountTitle", HelpTools::ToColorCodeString(_gameTitleColor),
        engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()), HelpTools::ToColorCodeString(_titleColor)));
}

void GameAccount::OnPageChanged() {
    if (GUIPager::ActivePageName() != "GameAccount") UpdateFields();
}

void GameAccount::UpdateFields() {
    if (!_profileInfo->PlayerEmail().empty()) _email->SetText(_profileInfo->PlayerEmail());
    _password->SetText("");
}

std::optional<std::string> GameAccount::ValidateEmailOrShowError() const {
    std::string mail(engine::Trim(_email->Text()));
    if (IsMailValid(mail)) return mail;
    Inform("lblWrongEmail");
    return std::nullopt;
}

void GameAccount::OnLoginClick() {
    if (Busy::IsOn()) return;  // the Enter key
    const bool lacksEmail = CheckForEmptyAndPlayTween(*_email, _emailTween);
    const bool lacksPassword = CheckForEmptyAndPlayTween(*_password, _passTween);
    if (lacksEmail || lacksPassword) return;
    const auto mail = ValidateEmailOrShowError();
    if (!mail) return;
    EmailRequests::LogIn(&*_networkProcessor, *mail, _password->Text());
}

void GameAccount::OnRegisterClick() {
    if (CheckForEmptyAndPlayTween(*_email, _emailTween)) return;
    if (const auto mail = ValidateEmailOrShowError()) EmailRequests::Register(&*_networkProcessor, *mail);
}

void GameAccount::OnResetPasswordClick() { _webService->OpenURL("/public/resetPassword/"); }
