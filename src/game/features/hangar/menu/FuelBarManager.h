#pragma once
#include "engine/interface/Sprite.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;
namespace AnimUI {
class AnimUIController;
}
namespace Novaru::Global::Messages {
struct FuelUpdatedMessage;
struct MaxFuelUpdatedMessage;
}  // namespace Novaru::Global::Messages

/// Draws the player's fuel as three strips of cans: the empty tank, what is in it, and the two cans of a VIP.
class FuelBarManager : public engine::Component {
public:
    using Sprites = std::vector<engine::Ref<ui::Sprite>>;

    /// The player is warned when fewer cans than this are left.
    static constexpr int LOW_FUEL = 3;
    static inline engine::Ref<FuelBarManager> Instance;

    int TotalCanAmount() const { return _totalCanAmount; }
    void SetTotalCanAmount(int amount);
    int FilledCanAmount() const { return _filledCanAmount; }
    void SetFilledCanAmount(int amount);

    /// The sprites that show the VIP cans.
    virtual Sprites GetFuelBonusBars() const { return {_vipFuelCan}; }
    /// Redraws the cans from the profile's fuel.
    void UpdateFuelCans();

protected:
    void OnWake() override { UpdateFuelCans(); }
    virtual void DrawCans(int filled);
    bool HasExtraCans() const;

    engine::OptionalRef<ui::Sprite> _commonFuelCan, _vipFuelCan, _emptyFuelCan;
    float _fuelCanHeight = 40, _fuelCanWidth = 30;

private:
    void Init();
    void OnFuelUpdated(const Novaru::Global::Messages::FuelUpdatedMessage& message);
    void OnMaxFuelUpdated(const Novaru::Global::Messages::MaxFuelUpdatedMessage& message);
    void DrawVipCans(int filled);
    void Resize(ui::Sprite& strip, int cans) const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::OptionalRef<AnimUI::AnimUIController> _spriteFuel;  // warns of an almost empty tank
    bool _isInited = false;
    int _totalCanAmount = 0, _filledCanAmount = 0;
};
