#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::BotData::Common {

/// What the bots of one behaviour may carry. A list is there only when its switch is on.
struct BotTypeSettings {
    /// An item, and how likely a bot has it.
    struct Chances {
        explicit Chances(const engine::Json& element);
        int id, chance;
    };
    /// A crew, how likely a bot has it, and the levels that it may have.
    struct CrewChances : Chances {
        explicit CrewChances(const engine::Json& element);
        int minLevel, maxLevel;
    };
    /// How far a bot's modules are upgraded.
    struct Upgrades {
        int minPercent, maxPercent;
    };

    /// From a reader inside "BotSettings". Throws for a list's element that is no object.
    BotTypeSettings(std::string_view behaviour, const JsonPrefs& botSettings);

    template <class Element = Chances> static std::vector<Element> GetChancesArray(const engine::Json& list) {
        return std::vector<Element>(list.Items().begin(), list.Items().end());
    }

    bool UseCamouflages, UseDecals, UseConsumables, UseCrews, UseDecorations;
    std::optional<std::vector<Chances>> Camouflages, Decals, Consumables, Decorations;
    std::optional<std::vector<CrewChances>> Crews;
    int RespawnDelay;
    int MaxTurretRotation;
    int PeriodOfUse;
    Upgrades upgrades;
};

}  // namespace Novaru::Core::BotData::Common
