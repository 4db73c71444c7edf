#pragma once
#include "game/features/hangar/crews/CrewsVM.h"

namespace Novaru::SubCore::UI::Shops::Crews {

/// Shows one crew on an entry of the selector, and names the entry "btnCrew_" and the crew's id.
class CrewSelectorItem : public engine::Component {
public:
    using CrewItem = Core::Crews::Views::CrewsVM::Item;

    /// The crew must live until Release.
    void Follow(CrewItem& crew, std::string_view spriteNameFormat);
    void Release() { _crewChanges.Clear(); }
    const CrewItem& Crew() const { return *_vmItem; }

private:
    void UpdateHandler(Core::Crews::Views::CrewFlags flags, const Core::Crews::Views::CrewState& state);
    void TickHandler(Core::Crews::Views::CrewFlags flags, const Core::Crews::Views::CrewState& state);

    CrewItem* _vmItem = nullptr;
    engine::Subscriptions _crewChanges;
};

}  // namespace Novaru::SubCore::UI::Shops::Crews
