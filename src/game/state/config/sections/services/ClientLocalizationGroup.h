/*
 * Holds the stamp of the texts and ties it to the key "current".
 */
#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// The current edition of the texts.
class ClientLocalizationGroup : public TableSection<ClientLocalizationGroup> {
public:
    ClientLocalizationGroup() : TableSection("ClientLocalization") {}

    std::string LocalizationStamp;

    // A tuple even for one option, like the tables of the larger sections.
    static auto Table() { return std::tuple{Option{"current", &ClientLocalizationGroup::LocalizationStamp}}; }
};

}  // namespace Novaru::Core::Engine
