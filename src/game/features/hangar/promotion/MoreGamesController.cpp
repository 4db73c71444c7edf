#include "game/features/hangar/promotion/MoreGamesController.h"

#include <string>
#include <utility>

#include "engine/storage/Resources.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/presentation/StateActiveChangeNotifier.h"
#include "game/features/hangar/promotion/GamePromoButton.h"
#include "game/features/sliding/SmoothTransformPosition.h"
#include "game/state/project/GameIdentity.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Build.h"

using Novaru::Global::Messages::PlaySoundMessage;
using Novaru::Hangar::Messages::RightPanelButtonsMessage;

COMPONENT(MoreGamesController, _gamePromoPrefab, _container, _wrapper, _frameCountsBeforeOpen, _rowSize,
          _horizontalSpaceBetweenItems, _verticalSpaceBetweenItems, _activateOnEnable, _deltaStartpos, _delayBefore,
          OnMoreGamesClick);

static constexpr float DELAY_PER_BUTTON = 0.1f;

void MoreGamesController::OnWake() {
    if (!_gamePromoPrefab || !_container) return engine::LogError("MoreGamesController: missing required fields!");
    ReadPromos();
    _messageBrokerHangar->Receive<RightPanelButtonsMessage>().Subscribe(
        engine::On<&MoreGamesController::OnRightPanelButton>(this));
    _wrapper->OnActiveStateChanged.Add(engine::On<&MoreGamesController::OnWrapperStateChanged>(this));
}

void MoreGamesController::ReadPromos() {
    const engine::Json list = engine::Resources::Current().ReadJson("promos.json");
    const bool isMac = platform::Build().target == platform::Target::MacOS;
    for (const engine::Json& entry : list["promos"].Items()) {
        GamePromo promo = GamePromo::fromDictionary(entry);
        if (promo.id == GameIdentity::ClearGameFlags(GameIdentity::CurrentGame()) || (isMac && promo.macId.empty()))
            continue;
        _gamesPromos.push_back(std::move(promo));
    }
}

void MoreGamesController::OnRightPanelButton(const RightPanelButtonsMessage& message) {
    if (message.Button == RightPanelButtonsMessage::ButtonType::btnMoreGames) OnMoreGamesClick();
}

engine::Flow MoreGamesController::OnMoreGamesClick() {
    DestroyButtons();
    for (std::size_t index = 0; index < _gamesPromos.size(); ++index) AddButton(_gamesPromos[index], int(index));
    co_await engine::Frames(_frameCountsBeforeOpen);
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    GUIPager::SetActivePage("MoreGames");
}

void MoreGamesController::AddButton(const GamePromo& promo, int index) {
    const std::string game(engine::NameOf(promo.id));
    engine::SceneObject& tile = _gamePromoPrefab.CopyTo(*_container);
    tile.SetName("btnGame_" + game);
    const int column = _rowSize > 0 ? index % _rowSize : index, row = _rowSize > 0 ? index / _rowSize : 0;
    const glm::vec2 step = tile.Size() + glm::vec2(_horizontalSpaceBetweenItems, _verticalSpaceBetweenItems);
    tile.SetPosition({float(column) * step.x, -float(row) * step.y, 0});
    auto* button = tile.Get<GamePromoButton>();
    button->SetPromo(promo);
    button->SetTexture(game + "Promo");
    tile.Add<SmoothTransformPosition>([&](SmoothTransformPosition& slide) {
        slide.deltaStartpos = _deltaStartpos;
        slide.activateOnEnable = _activateOnEnable;
        slide.delayBefore = _delayBefore + DELAY_PER_BUTTON * float(index);
    });
    _instantiatedGamePromoButtons.emplace_back(&tile);
}

void MoreGamesController::OnWrapperStateChanged(bool isActive) {
    if (!isActive) DestroyButtons();
}

void MoreGamesController::DestroyButtons() {
    for (const auto& tile : std::exchange(_instantiatedGamePromoButtons, {}))
        if (tile) tile->Destroy();
}
