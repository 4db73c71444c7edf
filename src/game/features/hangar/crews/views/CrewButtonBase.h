#pragma once
#include "engine/interface/Ui.h"
#include "game/features/hangar/crews/CrewsVM.h"

namespace Novaru::SubCore::Crews {

/// The base of the two kinds of crew button in the main menu. Their object has a `ui::Document`.
class CrewButtonBase : public engine::Component {
protected:
    using CrewFlags = Core::Crews::Views::CrewFlags;
    using CrewState = Core::Crews::Views::CrewState;

    /// Finds the root and hides it. False if there is nothing to show: no pager yet, or no root.
    bool TakeDocument();
    /// Makes the button open the crews' page, and follows the view model while this is enabled.
    void Connect(ui::Button& button);
    void ShowHeader(std::string key);
    /// Sets the classes, and shows the level and the service time, or else the header and the best discount.
    void ShowState(CrewFlags flags, const CrewState& state);

    virtual void UpdateStateHandler(CrewFlags flags, const CrewState& state) = 0;
    /// Shows the countdowns among the flags.
    virtual void TickHandler(CrewFlags flags, const CrewState& state);

    engine::InjectIfBound<Core::Crews::Views::CrewsVM> _crewsVM;
    engine::Ref<engine::SceneObject> _root;

private:
    void OpenShop();
    void ShowDiscount();

    bool _isInstalled = false;
};

}  // namespace Novaru::SubCore::Crews
