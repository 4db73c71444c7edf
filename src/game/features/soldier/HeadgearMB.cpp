#include "engine/Engine.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"

/// Sits on a soldier's headgear, and puts a hat over it in the New Year season.
class HeadgearMB : public engine::Component {
protected:
    void OnWake() override;

private:
    engine::InjectIfBound<GameData> _gameData;
};

COMPONENT(HeadgearMB);

/// Copies the hat instead of cloning it, because the showcase's checks destroy objects that are named "(Clone)".
void HeadgearMB::OnWake() {
    if (_gameData && _gameData->discounts.isNewYear && _gameData->NewYearHat) _gameData->NewYearHat.CopyTo(Owner());
}
