#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// How large a clan may be, and from which levels a player founds or joins one.
class ClanSettingsGroup : public TableSection<ClanSettingsGroup> {
public:
    ClanSettingsGroup() : TableSection("ClanSettings") {}

    int MaxClanMembers = 10;
    int MinLevelCreator = 1;
    int MinLevelRequest = 1;

    static auto Table() {
        return std::tuple{KeptOption{"maxMembers", &ClanSettingsGroup::MaxClanMembers},
                          KeptOption{"minLevelCreator", &ClanSettingsGroup::MinLevelCreator},
                          KeptOption{"minLevelRequest", &ClanSettingsGroup::MinLevelRequest}};
    }

private:
    bool OnMissing() override { return ReportMissing(false); }
};

}  // namespace Novaru::Core::Engine
