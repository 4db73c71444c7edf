#pragma once
#include <initializer_list>

#include "engine/Engine.h"

/// Operations on the elements of a document. Those on classes need a `ui::StyleSheet` on the element.
namespace Novaru::Core::UI::Elements::VisualElementEx {

/// A class, and whether an element has it.
using ClassIf = std::pair<const char*, bool>;

/// The element of that name: the root itself, or one below it. Throws if there is none.
engine::SceneObject& Query(engine::SceneObject& root, std::string_view name);
/// Adds the class or removes it.
void SetStyleClass(engine::SceneObject& element, std::string_view name, bool isSet);
void AddToClassListIf(engine::SceneObject& element, std::string_view name, bool isAdded);
/// Replaces the element's classes by the first one, and those of the others whose condition holds.
void ResetClassList(engine::SceneObject& element, const char* first, std::initializer_list<ClassIf> others = {});
/// Makes the element as wide as so many per cent of the one above it.
void ExSetPercentToWidth(engine::SceneObject& element, float percent);

}  // namespace Novaru::Core::UI::Elements::VisualElementEx
