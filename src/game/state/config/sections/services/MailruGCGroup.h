#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// The game's account with Mail.ru, and the retries of a failed profile save there.
class MailruGCGroup : public TableSection<MailruGCGroup> {
public:
    MailruGCGroup() : TableSection("MailruGC") {}

    std::string AppId;
    std::string Server;
    std::string LinkToInstaller;
    int CountOfCycles = 3;
    int CountOfTryInCycle = 6;
    float WaitingTimeInCycle = 6;  // seconds before each try of the first cycle
    float MultipleRatio = 1.5f;    // by which each cycle waits longer

    static auto Table() {
        return std::tuple{Option{"appId", &MailruGCGroup::AppId},
                          Option{"server", &MailruGCGroup::Server},
                          Option{"linkToInstaller", &MailruGCGroup::LinkToInstaller},
                          KeptOption{"countOfCycles", &MailruGCGroup::CountOfCycles},
                          KeptOption{"countOfTryInCycle", &MailruGCGroup::CountOfTryInCycle},
                          KeptOption{"waitingTimeInCycle", &MailruGCGroup::WaitingTimeInCycle},
                          KeptOption{"multipleRatio", &MailruGCGroup::MultipleRatio}};
    }
};

}  // namespace Novaru::Core::Engine
