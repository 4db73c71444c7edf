#pragma once
#include "game/state/catalogue/items/BodykitInEditor.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"

class GameData;
class VehicleUpgrades;

/// The catalogue of patterns or decals: the scene's definitions, filled from a list of the options.
template <class TBodykit> class BodykitPool : public ShopItemPool<TBodykit> {
public:
    using ItemList = ShopItemPool<TBodykit>::ItemList;

    /// The running pool of this kind, or null.
    static BodykitPool* Current() { return dynamic_cast<BodykitPool*>(ShopItemPool<TBodykit>::Instance.Get()); }

    /// What a shop lists for the current unit: hidden and special items only if it owns them. The items are made anew.
    ItemList GetActualItems();
    const std::vector<engine::Ref<BodykitInEditor>>& ReferencedBodykits() const { return _bodykitsInEditor; }

    // The largest gains over the catalogue; the lowest float while it is empty.
    float MaxArmorGain() const { return _maxima.armor; }
    float MaxDamageGain() const { return _maxima.damage; }
    float MaxSpeedGain() const { return _maxima.speed; }
    float MaxROFGain() const { return _maxima.rof; }
    float MaxMagazineGain() const { return _maxima.magazine; }
    float MaxReloadGain() const { return _maxima.reload; }

protected:
    ItemList GetItems() override;
    /// The key of the options' list.
    virtual std::string_view ListName() const = 0;
    virtual bool IsOwned(const VehicleUpgrades& upgrades, int id) const = 0;

private:
    struct MaxGains {
        static constexpr float NONE = std::numeric_limits<float>::lowest();
        float armor = NONE, damage = NONE, speed = NONE, rof = NONE, magazine = NONE, reload = NONE;
    };

    void TryUpdateMaxValues(const BodykitInEditor& definition);

    engine::Inject<GameData> _gameData;
    std::vector<engine::Ref<BodykitInEditor>> _bodykitsInEditor;
    MaxGains _maxima;
};

/// The catalogue of camouflage patterns.
class PatternPool : public BodykitPool<Pattern> {
    std::string_view ListName() const override { return "patterns"; }
    bool IsOwned(const VehicleUpgrades& upgrades, int id) const override;
};

/// The catalogue of decals, which for soldiers are the weapons.
class DecalPool : public BodykitPool<Decal> {
    std::string_view ListName() const override { return "decals"; }
    bool IsOwned(const VehicleUpgrades& upgrades, int id) const override;
};
