#pragma once
#include "game/ui/messagebox/MessageBox.h"

class GameData;
class PushNotifications;
class ThirdPartyAdsManager;

/// The way out of the game: a question, an advertisement, and the reminders to come back.
class HangarQuit : public engine::Component {
public:
    /// With the game's name in a colour of its own.
    static std::string Question(const ui::Color& textColor, const ui::Color& gameColor);

    void Ask();
    /// Any answer but Yes goes back one page.
    void QuitGame(Novaru::MessageBox::MessageBoxAnswer answer);

private:
    void ShowAdsAndQuit();
    void Quit();

    engine::Inject<GameData> _gameData;
    engine::InjectIfBound<ThirdPartyAdsManager> _adsManager;
    engine::InjectIfBound<PushNotifications> _pushNotifications;
    ui::Color _quitGameQuestionTextColor, _quitGameQuestionGameColor;
};
