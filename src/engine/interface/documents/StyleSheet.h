#pragma once
#include <set>

#include "engine/interface/controls/Button.h"

namespace ui {

/// The classes of an element, and what each of them shows, hides or colours below it:
/// `+ rules when=sale shows=sticker hides=price colors=name color=attention`.
class StyleSheet : public engine::Component {
public:
    /// What one class does. Hiding wins over showing, and a later colour over an earlier one.
    struct Rule {
        std::string when;
        std::vector<engine::Ref<engine::SceneObject>> shows, hides;  // what a rule shows is hidden without it
        std::vector<engine::Ref<Element>> colors;
        Color color;
        std::vector<engine::Ref<Button>> highlights;  // buttons that are of the kind "action" only with this class
    };

    bool HasClass(std::string_view name) const { return _classes.contains(name); }
    void SetClass(std::string_view name, bool isSet);
    /// Replaces all classes.
    void SetClasses(std::set<std::string, std::less<>> classes);

protected:
    void OnInjected() override { Apply(); }

private:
    void Apply();
    void ApplyVisibility();

    std::vector<Rule> _rules;
    std::set<std::string, std::less<>> _classes;
};

}  // namespace ui
