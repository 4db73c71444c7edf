/*
 * Gives the shop's crew panels their life cycle and drawing helpers. Attach must come first,
 * because Enable subscribes to the view model that it stores. Enable has the subclass build its
 * root, then hides it until an update arrives. Updates reach the subclass's UpdateState at once or
 * a frame later, while ticks go straight to TickHandler. Disable ends both paths.
 */
#include "game/features/hangar/crews/shop/CrewsPanel.h"

#include "game/common/localization/Localizer.h"
#include "game/features/hangar/crews/shop/CrewsShop.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::CrewsPanel, _isDelayedUpdateStateHandler, _visualTreeAsset);

namespace Novaru::SubCore::UI::Shops::Crews {

using namespace Core::UI::Elements::VisualElementEx;
using engine::On;

void CrewsPanel::Attach(CrewsShop& crewsShop, CrewsVM& crewsVM) {
    _crewsShop = &crewsShop;
    _crewsVM = &crewsVM;
}

void CrewsPanel::Enable() {
    EnableInternal();
    _crewChanges.Add(_crewsVM->UpdateStateEvent.Add(On<&CrewsPanel::UpdateStateHandler>(this)));
    _crewChanges.Add(_crewsVM->TickStateEvent.Add(On<&CrewsPanel::TickHandler>(this)));
    if (_root) _root->SetActive(false);
}

void CrewsPanel::Disable() {
    // Stopped first, so that an update still waiting for its frame does not draw a panel that has
    // been closed.
    StopAllRoutines();
    DisableInternal();
    _crewChanges.Clear();
}

void CrewsPanel::UpdateStateHandler(CrewFlags flags, const CrewState& state) {
    if (_isDelayedUpdateStateHandler) UpdateStateHandlerAsync(flags, state);
    else UpdateState(flags, state);
}

// Takes the state by value, because the caller's reference may no longer be valid after the wait.
// The panel stays hidden for that frame, and UpdateState decides whether it appears again.
engine::Routine CrewsPanel::UpdateStateHandlerAsync(CrewFlags flags, CrewState state) {
    if (_root) _root->SetActive(false);
    co_await engine::NextFrame();
    UpdateState(flags, state);
}

// ---- building

engine::Template CrewsPanel::Markup(std::string_view defaultName) const {
    return _visualTreeAsset ? _visualTreeAsset : engine::Template(fmt::format("Hangar/Crews/{}", defaultName));
}

void CrewsPanel::Build(std::string_view defaultName, const char* rootName) {
    engine::SceneObject& document = _crewsShop->Document();
    engine::SceneObject* column = document.Below("cs-panels");
    _root = &Query(Markup(defaultName).CopyTo(column ? *column : document), rootName);
    // Only the pointer is kept, and ResetRoot reads it at later updates, so the name must outlive
    // the panel. The subclasses pass string literals.
    _rootName = rootName;
}

void CrewsPanel::ConnectButton(const engine::Callback<ui::TouchItem::Sender>& handler) {
    auto* button = _root->GetBelow<ui::Button>(engine::Inactive::Too);
    // A template without a button fails here, while the panel is being built. SetTask relies on
    // this and uses the button unchecked.
    if (!button) engine::ThrowMissing("Button");
    button->onClick.Add(handler);
}

void CrewsPanel::SetTask(std::string task) {
    // The exchange stores the new task and yields the old one, so the button is guarded only when
    // the task really changes, not at every redraw.
    if (std::exchange(_task, task) != task) _root->GetBelow<ui::Button>(engine::Inactive::Too)->Guard();
}

// ---- drawing

bool CrewsPanel::ResetRoot(bool isEnabled, std::initializer_list<ClassIf> classes) {
    _root->SetActive(isEnabled);
    // A hidden panel passes no conditional classes, and the returned false lets UpdateState skip
    // the rest of its drawing.
    ResetClassList(*_root, _rootName, isEnabled ? classes : std::initializer_list<ClassIf>());
    return isEnabled;
}

engine::SceneObject& CrewsPanel::Element(std::string_view name) const { return Query(*_root, name); }

void CrewsPanel::SetText(std::string_view label, std::string text) {
    _root->Below<ui::TextMesh>(label).SetText(std::move(text));
}

void CrewsPanel::SetLocalizedText(std::string_view label, std::string_view key) {
    SetText(label, Localizer::Instance->GetText(key));
}

void CrewsPanel::ShowPrice(std::string_view label, std::string_view icon, const CrewState::OptionalPrice& price,
                           bool isStruck) {
    const std::string text = price ? price->ValueFormat_N0() : "";
    SetText(label, isStruck ? "<s>" + text + "</s>" : text);
    _root->Below<ui::Sprite>(icon).SetImage(price ? ui::Image::Named(price->SpriteName()) : nullptr);
}

}  // namespace Novaru::SubCore::UI::Shops::Crews
