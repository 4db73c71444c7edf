#pragma once

#include "game/state/catalogue/bonuses/BonusType.h"

/// The notices of kills and bonuses over the battle.
class Notifier {
public:
    using BonusType = Novaru::Core::Enums::BonusType;

    /// Null in a battle without notices.
    static inline engine::Ref<Notifier> Instance;

    virtual void ShowBonus(BonusType type, int amount) = 0;
    /// A streak of kills.
    virtual void ShowBonus_Extrakill(BonusType type) = 0;
    virtual void ShowBonus_OnMySideAtk(const std::string& victimName) = 0;
    virtual void ShowBonus_OnMySideAssistAtk(const std::string& victimName) = 0;

protected:
    ~Notifier() = default;
};
