/*
 * Ties the keys of the realtime connection's section to members, and lets the group load even when
 * the section is missing.
 */
#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// How the realtime service is reached.
class PhotonSettingsGroup : public TableSection<PhotonSettingsGroup> {
public:
    PhotonSettingsGroup() : TableSection("PhotonSettings") {}

    std::string Region;
    std::string Protocol;
    bool AllowBackgroundConnection = false;
    float BackgroundTimeout = 0;  // in seconds

    // The members with an explicit default use KeptOption; region and protocol, which start out
    // empty, use Option.
    static auto Table() {
        return std::tuple{Option{"region", &PhotonSettingsGroup::Region},
                          Option{"protocol", &PhotonSettingsGroup::Protocol},
                          KeptOption{"allowBackgroundConnection", &PhotonSettingsGroup::AllowBackgroundConnection},
                          KeptOption{"backgroundTimeout", &PhotonSettingsGroup::BackgroundTimeout}};
    }

private:
    // Marks the group as set here, so that a missing section still counts as a successful load.
    bool OnMissing() override {
        SetIsSet(true);
        return true;
    }
};

}  // namespace Novaru::Core::Engine
