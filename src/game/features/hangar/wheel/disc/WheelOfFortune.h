#pragma once
#include "engine/interface/look/Color.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/wheel/WheelView.h"
#include "game/features/hangar/wheel/disc/WheelOfFortunePresenter.h"

class SpriteCollection;
class WheelSector;
namespace ui {
class Sprite;
}

namespace WheelOfFortune {

/// The wheel on the screen: lays out the options' sectors, and applies its presenter's rotation.
class WheelOfFortune : public WheelView {
public:
    WheelOfFortune() : WheelView("WheelOfFortune") {}

    static ui::Color ParseColor(std::string_view name);
    /// Null until the wheel has started.
    const WheelOfFortunePresenter* Presenter() const { return _presenter.Get(); }

private:
    void Prepare() override;
    void Subscribe(WheelOfFortuneData& data) override;
    void InitSectors();
    void OnLanguageChanged();
    void ParseItem(const JsonPrefs& description, WheelSector& sector) const;
    void OnRotationChanged(const glm::quat& rotation) { _wheelTransform->SetWorldRotation(rotation); }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Ref<engine::SceneObject> _wheelTransform, _sectorTemplate, _sectorsParent;
    engine::Ref<ui::Sprite> _rim;
    engine::Ref<SpriteCollection> _moneyCollection, _consumableCollection, _camouglageCollection, _decalCollection;
    engine::Owned<WheelOfFortunePresenter> _presenter;
};

}  // namespace WheelOfFortune
