#pragma once
#include "engine/Engine.h"

class GameData;
class IWebPageManager;

/// Sends buyers to the payment page of the account site in place of the store, if the options demand it.
class ExternalRedirectService : public engine::Service {
public:
    enum class State { Disable = -1, Recommended = 0, Force = 1 };

    bool NeedToRedirectToPersonalAccountShop() const { return _currentState == State::Force; }
    void RedirectToAccountShop(const std::string& itemId);
    /// Keeps the last profile unless the options hold a valid "RedirectProfile".
    void ParseOptions(const engine::Json& options);

protected:
    void Initialize() override;

private:
    engine::Inject<GameData> _gameData;
    engine::Inject<IWebPageManager> _webPageManager;
    State _currentState = State::Disable;
};
