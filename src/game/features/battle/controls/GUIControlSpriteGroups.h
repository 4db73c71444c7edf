#pragma once
#include "engine/interface/Ui.h"

class ProfileInfo;

/// Groups the sprites and labels of each on-screen control, so that a control can be shown, hidden or blinked as a
/// whole. Outside a battle every group is empty.
class GUIControlSpriteGroups : public engine::Component {
public:
    using Sprites = std::vector<engine::Ref<ui::Sprite>>;
    using Texts = std::vector<engine::Ref<ui::TextMesh>>;

    /// The eight groups of sprites in the order of their accessors, and the one group of labels.
    static inline engine::PerRun<std::vector<Sprites>> AllBlinkingSprites;
    static inline engine::PerRun<std::vector<Texts>> AllTextLines;

    static Sprites MoveJoystickSprites() { return Group(&GUIControlSpriteGroups::_moveJoystickSprites); }
    static Sprites UpDownJoystickSprites() { return Group(&GUIControlSpriteGroups::_upDownJoystickSprites); }
    static Sprites PrimaryFireBtnSprites() { return Group(&GUIControlSpriteGroups::_primaryFireBtnSprites); }
    static Sprites SecondaryFireBntSprites() { return Group(&GUIControlSpriteGroups::_secondaryFireBntSprites); }
    static Sprites ThrottleLevelSprites() { return Group(&GUIControlSpriteGroups::_throttleLevelSprites); }
    static Sprites GunSightCircleSprites() { return Group(&GUIControlSpriteGroups::_gunSightCircleSprites); }
    static Sprites ZoomSprites() { return Group(&GUIControlSpriteGroups::_zoomSprites); }
    static Sprites ConsumablesSprites() { return Group(&GUIControlSpriteGroups::_consumablesSprites); }
    static Texts ConsumablesTexts() { return Group(&GUIControlSpriteGroups::_consumablesTexts); }

    static void SetActiveSpriteGroups(const Sprites& sprites, bool isActive);
    static void SetActiveSpriteGroups(const std::vector<Sprites>& groups, bool isActive);
    static void SetActiveTextGroups(const Texts& texts, bool isActive);
    static void SetActiveTextGroups(const std::vector<Texts>& groups, bool isActive);

protected:
    void OnWake() override;
    void OnStart() override { SetActiveSpriteGroups(_gunSightCircleSprites, false); }

private:
    template <class List> static List Group(List GUIControlSpriteGroups::* group) {
        return _instance ? (*_instance).*group : List();
    }
    void OnMainTankAppeared() const;

    static inline engine::Ref<GUIControlSpriteGroups> _instance;
    engine::Inject<ProfileInfo> _profileInfo;
    Sprites _moveJoystickSprites, _upDownJoystickSprites, _primaryFireBtnSprites, _secondaryFireBntSprites;
    Sprites _throttleLevelSprites, _gunSightCircleSprites, _zoomSprites, _consumablesSprites;
    Texts _consumablesTexts;
};
