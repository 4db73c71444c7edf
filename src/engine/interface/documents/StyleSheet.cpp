#include "engine/interface/documents/StyleSheet.h"

#include "engine/interface/Batch.h"

RECORD(ui::StyleSheet::Rule, when, shows, hides, colors, color, highlights);
COMPONENT(ui::StyleSheet, _rules);

namespace ui {

void StyleSheet::SetClass(std::string_view name, bool isSet) {
    if (HasClass(name) == isSet) return;
    if (isSet) _classes.emplace(name);
    else _classes.erase(_classes.find(name));
    Apply();
}

void StyleSheet::SetClasses(std::set<std::string, std::less<>> classes) {
    if (classes == _classes) return;
    _classes = std::move(classes);
    Apply();
}

void StyleSheet::Apply() {
    ApplyVisibility();
    for (const bool isSet : {false, true})
        for (const Rule& rule : _rules) {
            if (HasClass(rule.when) != isSet) continue;
            for (const auto& element : rule.colors)
                element->OverrideColor(isSet ? std::optional(rule.color) : std::nullopt);
            for (const auto& button : rule.highlights) button->SetKind(isSet ? "action" : "raised");
        }
}

void StyleSheet::ApplyVisibility() {
    engine::OrderedMap<engine::SceneObject*, bool> isShown;
    for (const Rule& rule : _rules)
        for (const auto& object : rule.shows) isShown[object.Get()] |= HasClass(rule.when);
    for (const Rule& rule : _rules)
        for (const auto& object : rule.hides)
            if (HasClass(rule.when) || !isShown.contains(object.Get())) isShown[object.Get()] = !HasClass(rule.when);

    const Batch batch;
    for (const auto& [object, isActive] : isShown) object->SetActive(isActive);
}

}  // namespace ui
