#pragma once
#include "engine/Engine.h"
#include "engine/text/Rows.h"

/// How each weapon model is held: `assets/resources/WeaponSettings.txt`.
class WeaponHoldSettings {
public:
    struct SettingsItem {
        int weaponId = 0;
        /// The offsets of each hand from its target on the weapon, in that target's space. Angles are in degrees.
        glm::vec3 LeftPositionDelta{0}, LeftAngleDelta{0}, RightPositionDelta{0}, RightAngleDelta{0};
        glm::vec3 WeaponScale{1};
        /// The weapon's place in its holder, if Usefixtype is set.
        glm::vec3 WeapoTypePos{0}, WeapoTypeAngle{0};
        bool useCustomScale = false, UseWeaponType = false, Usefixtype = false;

        /// Compares the id and the vectors, and not the switches.
        bool operator==(const SettingsItem& other) const;
    };

    /// Loaded on first use. None, with an error in the log, while the file is missing.
    static std::shared_ptr<WeaponHoldSettings> Instance();
    /// Throws with the line of what it cannot read.
    explicit WeaponHoldSettings(std::string_view text);

    const glm::vec3& GlobalWeaponScale() const { return _globalWeaponScale; }
    /// The first item of that weapon; none if there is none.
    const SettingsItem* GetSettingItem(int weaponId) const;
    /// The working item, for trying values out.
    SettingsItem& GetSettingsItem() { return _settingsItem; }
    const glm::vec3& ScaleOf(const SettingsItem& item) const {
        return item.useCustomScale ? item.WeaponScale : _globalWeaponScale;
    }
    /// An editing aid: the weapon's item takes the two points' local places as its deltas. Throws without an item.
    void ApplyPositionAndAngle(int weaponId, const engine::SceneObject& left, const engine::SceneObject& right);

private:
    static SettingsItem ReadItem(const engine::Words& words);

    SettingsItem _settingsItem;
    glm::vec3 _globalWeaponScale{1};
    std::vector<SettingsItem> _items;
};
