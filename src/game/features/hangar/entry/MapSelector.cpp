#include "game/features/hangar/entry/MapSelector.h"

#include "engine/interface/look/Pictures.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/entry/MapSelectionScrollbar.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;

COMPONENT(MapSelector, _uiItem, _mapName, _mapPreview, _select, _sprIsOn, _locker, _fuelRequiredWrapper,
          _playersCountWrapper, _waitingIndicator, _lblMapAvailabilityLevel, _lblFuelRequired, _lblPlayersCount,
          OnClick);

void MapSelector::OnInjected() {
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(engine::On<&MapSelector::SetLocker>(this));
}

void MapSelector::OnEnabled() { ShowPicture(); }

void MapSelector::OnFrame() {
    constexpr double DEGREES_PER_SECOND = -180;
    if (_waitingIndicator->IsActiveInScene())
        _waitingIndicator->SetAngles({0, 0, std::fmod(engine::Time().unscaled * DEGREES_PER_SECOND, 360)});
}

void MapSelector::Init(const MapEntry& map) {
    _map = map;
    Owner().SetName(engine::ToText(map.id));
    _mapName->SetKey(Name());
    ShowPicture();
    SetLocker();
}

/// The pictures are large, so none is loaded before the page of maps opens. A map without a picture, such as the random
/// one, shows the icon that lies beneath.
engine::Flow MapSelector::ShowPicture() {
    const std::string path = "Maps/Map_Selection_" + Name();
    if (!Owner().IsActiveInScene() || path == _picturePath) co_return;
    _picturePath = path;
    _mapPreview->Owner().SetActive(false);
    ui::ImagePointer picture = co_await ui::LoadPictureAsync(path);
    if (!picture || path != _picturePath) co_return;  // the frame may show another map by now
    _mapPreview->Owner().SetActive(true);
    _mapPreview->SetImage(std::move(picture));
}

bool MapSelector::IsMapAvailableForPlay() const { return _map.IsOpenAt(_profileInfo->Level()); }

void MapSelector::SetLocker() {
    const bool isOpen = IsMapAvailableForPlay();
    _uiItem->SetEnabled(isOpen);
    _locker->SetActive(!isOpen);
    _select->SetActive(isOpen && !_sprIsOn->IsActive());
    _fuelRequiredWrapper->SetActive(isOpen);
    _lblFuelRequired->SetText(std::to_string(_map.fuelRequired));
    if (isOpen) return;
    const Localizer& texts = *Localizer::Instance;
    _lblMapAvailabilityLevel->SetText(_map.isEnabled ? texts.GetText("lblMapAvailabilityLevel", _map.level)
                                                     : texts.GetText("lblMapSoon"));
}

void MapSelector::SetPlayersCount(int count, bool showWaitingIndicator) {
    const bool isKnownRoom = IsMapAvailableForPlay() && _map.id != ::MapId::random_map;
    _playersCountWrapper->SetActive(isKnownRoom && (showWaitingIndicator || count > 0));
    _lblPlayersCount->SetText(showWaitingIndicator ? "" : Localizer::Instance->GetText("lblMapPlayers", count));
    _waitingIndicator->SetActive(showWaitingIndicator);
}

void MapSelector::SetSelected(bool isSelected) {
    if (isSelected == _sprIsOn->IsActive()) return;
    _sprIsOn->SetActive(isSelected);
    SetLocker();
}

void MapSelector::OnClick() {
    using enum PlaySoundMessage::ButtonSounds;
    const bool isChosen = Owner().GetAbove<MapSelectionScrollbar>()->SelectedItemToCenter(*this);
    _messageBrokerGlobal->Publish(PlaySoundMessage{isChosen ? MapSelect : ToConsumable});
}
