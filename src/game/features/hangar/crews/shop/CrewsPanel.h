#pragma once
#include "engine/interface/Ui.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/ui/documents/VisualElementEx.h"

namespace Novaru::SubCore::UI::Shops::Crews {

class CrewsShop;

/// A part of the crews' page. It builds its template into the page's document at every opening, and redraws itself from
/// the view model's events. A panel that does not apply to the current crew is hidden.
class CrewsPanel : public engine::Component {
public:
    using CrewFlags = Core::Crews::Views::CrewFlags;
    using CrewState = Core::Crews::Views::CrewState;
    using CrewsVM = Core::Crews::Views::CrewsVM;

    void Attach(CrewsShop& crewsShop, CrewsVM& crewsVM);
    /// The page is being shown: builds the panel, still hidden, and listens to the view model.
    void Enable();
    /// One frame after Enable.
    virtual void Open() {}
    void Disable();

protected:
    using ClassIf = Core::UI::Elements::VisualElementEx::ClassIf;

    virtual void EnableInternal() = 0;
    virtual void DisableInternal() {}
    virtual void UpdateState(CrewFlags flags, const CrewState& state) = 0;
    /// The flags are those whose countdown is running.
    virtual void TickHandler(CrewFlags, const CrewState&) {}

    /// The scene's template, or else the one of this name in "Hangar/Crews".
    engine::Template Markup(std::string_view defaultName) const;
    /// Clones the markup into the document's "cs-panels", or into its root if it has no such element.
    void Build(std::string_view defaultName, const char* rootName);
    /// Calls the handler when the panel's first button is clicked.
    void ConnectButton(const engine::Callback<ui::TouchItem::Sender>& handler);
    /// Says what the panel's button does now, so that a press that was meant for its last task does not begin the new
    /// one.
    void SetTask(std::string task);
    /// Shows or hides the panel and replaces its classes. Returns whether it is shown.
    bool ResetRoot(bool isEnabled, std::initializer_list<ClassIf> classes = {});

    engine::SceneObject& Element(std::string_view name) const;
    void SetText(std::string_view label, std::string text);
    void SetLocalizedText(std::string_view label, std::string_view key);
    /// Without a price the label is empty and the icon gone.
    void ShowPrice(std::string_view label, std::string_view icon, const CrewState::OptionalPrice& price,
                   bool isStruck = false);

    engine::Ref<CrewsShop> _crewsShop;
    engine::Ref<CrewsVM> _crewsVM;
    engine::Ref<engine::SceneObject> _root;

private:
    void UpdateStateHandler(CrewFlags flags, const CrewState& state);
    engine::Routine UpdateStateHandlerAsync(CrewFlags flags, CrewState state);

    bool _isDelayedUpdateStateHandler = false;  // an update is applied in the next frame
    engine::Template _visualTreeAsset;
    const char* _rootName = "";
    std::string _task;
    engine::Subscriptions _crewChanges;
};

}  // namespace Novaru::SubCore::UI::Shops::Crews
