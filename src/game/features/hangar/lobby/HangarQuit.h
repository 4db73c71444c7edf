#pragma once
#include "game/ui/messagebox/MessageBox.h"

class GameData;
class PushNotifications;
class ThirdPartyAdsManager;

/// Quits the game: asks for confirmation, shows an advertisement, and schedules the reminders to come back.
class HangarQuit : public engine::Component {
public:
    engine::Flow Ask();
    /// Quits if the answer is Yes; any other answer goes back one page.
    void QuitGame(Novaru::MessageBox::MessageBoxAnswer answer);

private:
    void ShowAdsAndQuit();
    engine::Flow QuitAfterAds();
    void Quit();

    engine::Inject<GameData> _gameData;
    engine::Inject<ThirdPartyAdsManager> _adsManager;
    engine::Inject<PushNotifications> _pushNotifications;
    ui::Color _quitGameQuestionTextColor, _quitGameQuestionGameColor;
};
