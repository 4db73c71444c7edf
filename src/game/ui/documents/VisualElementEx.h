#pragma once
#include <initializer_list>

#include "engine/Engine.h"

/// Operations on the elements of a document. Operations on style classes need a `ui::StyleSheet` on the element.
namespace Novaru::Core::UI::Elements::VisualElementEx {

/// A style class, and whether an element has it.
using ClassIf = std::pair<const char*, bool>;

/// Finds the element of this name: the root itself or a descendant. Throws if there is none.
engine::SceneObject& Query(engine::SceneObject& root, std::string_view name);
/// Adds the class or removes it.
void SetStyleClass(engine::SceneObject& element, std::string_view name, bool isSet);
void AddToClassListIf(engine::SceneObject& element, std::string_view name, bool isAdded);
/// Replaces the element's classes by `first` and those of `others` whose condition is true.
void ResetClassList(engine::SceneObject& element, const char* first, std::initializer_list<ClassIf> others = {});
/// Sets the element's width to a percentage of its parent's.
void ExSetPercentToWidth(engine::SceneObject& element, float percent);

}  // namespace Novaru::Core::UI::Elements::VisualElementEx
