#pragma once
#include "engine/Engine.h"
#include "game/common/data/IDictTransformable.h"
#include "game/common/prices/Price.h"

/// The object of the hangar scene that defines a pattern or a decal; its name holds the id, the options the rest.
class BodykitInEditor : public engine::Component, public HelpTools::IDictTransformable {
public:
    engine::Json ToDictionary() const override;
    void LoadFromDictionary(const engine::Json& record) override;

    int id = 0;
    bool isHidden = false;
    bool isVip = false;
    bool isSpecial = false;
    int availabilityLevel = 0;
    int position = 0;
    double lifetime = 0;  // of the rent, in hours
    float damageGain = 0;
    float rocketDamageGain = 0;
    float speedGain = 0;
    float armorGain = 0;
    float rofGain = 0;
    float ircmRofGain = 0;
    float reloadTimeGain = 0;
    float magazineGain = 0;
    std::string description;
    bool isLoadedFromServer = false;
    std::vector<Novaru::Core::Prices::Common::Price> pricesToGroups;
};
