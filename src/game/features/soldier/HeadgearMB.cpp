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

/// The hat is a copy and no clone, because the showcase's checks destroy whatever is named "(Clone)".
void HeadgearMB::OnWake() {
    if (_gameData && _gameData->discounts.isNewYear && _gameData->NewYearHat) _gameData->NewYearHat.CopyTo(Owner());
}
