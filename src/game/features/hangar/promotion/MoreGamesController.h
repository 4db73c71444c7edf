#pragma once

#include <vector>

#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/promotion/GamePromo.h"

class StateActiveChangeNotifier;
namespace Novaru::Hangar::Messages {
struct RightPanelButtonsMessage;
}

/// The page "MoreGames": a grid of the maker's other games, from `assets/promos.json`, built anew for each opening.
class MoreGamesController : public engine::Component {
public:
    engine::Flow OnMoreGamesClick();

protected:
    void OnWake() override;

private:
    void ReadPromos();
    void OnRightPanelButton(const Novaru::Hangar::Messages::RightPanelButtonsMessage& message);
    void OnWrapperStateChanged(bool isActive);
    void AddButton(const GamePromo& promo, int index);
    void DestroyButtons();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Template _gamePromoPrefab;
    engine::OptionalRef<engine::SceneObject> _container;
    engine::Ref<StateActiveChangeNotifier> _wrapper;
    int _frameCountsBeforeOpen = 3, _rowSize = 4;
    float _horizontalSpaceBetweenItems = 10, _verticalSpaceBetweenItems = 10;
    bool _activateOnEnable = true;
    glm::vec3 _deltaStartpos{-2000, 0, 0};
    float _delayBefore = 0.5f;
    std::vector<GamePromo> _gamesPromos;
    std::vector<engine::Ref<engine::SceneObject>> _instantiatedGamePromoButtons;
};
