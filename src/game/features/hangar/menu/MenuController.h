#pragma once
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/lobby/ActionBoxes.h"
#include "game/features/hangar/menu/legacy/MenuSounds.h"

class ActivatedUpDownButton;
class DeltaProgressBar;
class HangarBuyingBox;
class HangarDeliverBox;
class HangarRentBox;
class HangarRentedBox;
class HangarRentingBox;
class HangarSaleBuyingBox;
class HangarSaleRentBox;
class LabelLocalizationAgent;
class ProfileInfo;
class TutorialHolder;
class UserInfoPanel;
class VehicleInfo;
namespace ui {
class ToggleGroup;
}

/// The main menu's facade for shops, offers and the profile. Its static operations work only in the hangar.
class MenuController : public MenuSounds {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<MenuController> Instance;
    /// The last box for buying or renting that was shown.
    static HangarBuyingBox* CurrentActionBox();

    /// Shows the box of this type under the showcase, and hides the others.
    static void SetActionBoxType(ActionBoxType type);
    /// Sets the title and the note above the action box. Both are keys of the language files; the note may be empty.
    static void SetActionBoxHeading(std::string titleKey, std::string noteKey = {});
    /// Chooses and fills the box for the unit in view.
    static void ShowVehiclePrice();
    /// Refreshes everything on the player's panel except the money.
    static void ShowUserInfo();
    /// Makes a part of a tutorial step from a template, below the parent or else below an anchor of the holder. It
    /// stands at the x of `position`, a point of the world, and at the local height `yPos`. A localised part shows the
    /// text whose key is its name.
    static engine::SceneObject& InstantiateTutorialPart(const TutorialHolder& holder, std::string_view path, int anchor,
                                                        const glm::vec3& position, float yPos,
                                                        const glm::vec3& eulerAngles, const std::string& partName,
                                                        bool isLocalizationNeded,
                                                        engine::SceneObject* parent = nullptr);
    void SetActiveDoubleExpText(int currentVehicleId);
    void GoToBank(Bank::Tab tab, bool addToHistory, bool voiceRequired);

    /// The bottom panel. Other panels, the shops and the showcase's touch area end above it.
    engine::Ref<engine::SceneObject> bottomGuiPanel;

    // The bars and the boxes that all shops fill.
    engine::Ref<DeltaProgressBar> armorBar, attackBar, speedBar, rofBar, reloadSpeedBar, magazineBar;
    engine::OptionalRef<DeltaProgressBar> rocketAttackBar, ircmRofBar;  // for units that fire or repel missiles
    engine::Ref<HangarBuyingBox> buyingBox;
    engine::Ref<HangarSaleBuyingBox> saleBuyingBox;
    engine::Ref<HangarRentBox> rentBox;
    engine::Ref<HangarSaleRentBox> saleRentBox;
    engine::Ref<HangarRentingBox> rentingBox;
    engine::Ref<HangarRentedBox> rentedBox;
    engine::Ref<HangarDeliverBox> deliverBox;
    engine::Ref<ActivatedUpDownButton> installBoxUpDown;
    engine::Ref<LabelLocalizationAgent> inaccessibleBoxLabel;  // its parameter is the required level

protected:
    void OnWake() override;

private:
    using PlaySoundMessage = Novaru::Global::Messages::PlaySoundMessage;

    ActionBoxType BoxFor(const VehicleInfo& unit) const;
    void OnArrowClick();
    void ShowCommonStat();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;

    engine::Ref<UserInfoPanel> _userInfo;
    engine::Ref<ActionBoxes> _actionBoxes;
    engine::Ref<engine::SceneObject> _baseKitBox;
    engine::OptionalRef<ui::ToggleGroup> _bankCurrencyToggle;

    engine::Ref<engine::SceneObject> _currentActionBox;
};
