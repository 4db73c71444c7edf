#pragma once
#include "game/common/time/TimeStamps.h"
#include "game/features/hangar/lobby/ButtonOwner.h"

class BankData;
class OldPriceRenderer;
class PriceRenderer;
class ProfileInfo;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// The main menu's card for the profile's flash sale, and the notice that opens by itself for a new one.
class FlashSaleController : public ButtonOwner {
public:
    /// Does nothing once the sale has ended.
    void ShowNotificationWindow();
    void CloseNotificationWindow() { _wrapper->SetActive(false); }
    void GoToBank();

protected:
    void OnWake() override;
    void OnFrame() override;
    void AddButtons() override;

private:
    void OnOffersInitialized();
    void UpdateParameters();
    void InitFlashSale(const engine::Json& sale, bool isNewSale);
    void ShowLot();
    void UpdateTimer();
    void DropFlashSale();

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<BankData> _bankData;
    engine::Ref<engine::SceneObject> _wrapper, _buttonInRightPanel;
    std::vector<engine::Ref<ui::Sprite>> _lotSprites;
    std::vector<engine::Ref<PriceRenderer>> _lotPriceRenderers;
    std::vector<engine::Ref<OldPriceRenderer>> _lotOldPriceRenderers;
    std::vector<engine::Ref<ui::TextMesh>> _timers;

    bool _saleIsInit = false, _offerInitilized = false;
    UnixTimeStamp _endTime;
    std::string _unibillId;
    engine::Subscription _ticks;
};
