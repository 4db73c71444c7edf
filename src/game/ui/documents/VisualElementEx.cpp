/*
 * Finds elements by name, edits their style classes and sets relative widths. The class functions
 * go through SheetOf, which throws when the element has no style sheet.
 */
#include "game/ui/documents/VisualElementEx.h"

#include "engine/interface/documents/StyleSheet.h"

namespace Novaru::Core::UI::Elements::VisualElementEx {

using engine::SceneObject;

namespace {

ui::StyleSheet& SheetOf(const SceneObject& element) {
    auto* sheet = element.Get<ui::StyleSheet>();
    if (!sheet) engine::ThrowMissing("StyleSheet of " + element.Name());
    return *sheet;
}

}  // namespace

SceneObject& Query(SceneObject& root, std::string_view name) {
    SceneObject* found = root.Name() == name ? &root : root.Below(name);
    if (!found) engine::ThrowMissing(name);
    return *found;
}

void SetStyleClass(SceneObject& element, std::string_view name, bool isSet) { SheetOf(element).SetClass(name, isSet); }

void AddToClassListIf(SceneObject& element, std::string_view name, bool isAdded) {
    // A false condition leaves a class that is already there, whereas SetStyleClass would remove
    // it.
    if (isAdded) SetStyleClass(element, name, true);
}

void ResetClassList(SceneObject& element, const char* first, std::initializer_list<ClassIf> others) {
    // The set drops duplicates, so a name may appear both as the first class and among the others.
    std::set<std::string, std::less<>> classes{first};
    for (const auto& [name, isSet] : others)
        if (isSet) classes.emplace(name);
    SheetOf(element).SetClasses(std::move(classes));
}

void ExSetPercentToWidth(SceneObject& element, float percent) {
    engine::Placement place = element.Place();
    // The stretch alone gives the width, 50 percent becoming .5, so the fixed width is cleared
    // below. The vertical placement is kept.
    place.stretch.x = percent / 100;
    place.size.x = 0;
    element.SetPlace(place);
}

}  // namespace Novaru::Core::UI::Elements::VisualElementEx
