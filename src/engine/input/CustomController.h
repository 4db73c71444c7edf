#pragma once
#include "engine/Engine.h"

namespace engine {

class Input;

/// Buttons and axes whose values are set by code: one for each object below it, by name or numbered from 0. Its
/// object's name is its tag. Setting one that does not exist throws.
class CustomController final : public Component {
public:
    void SetButton(int id, bool isPressed) { _values.at(std::size_t(id)) = isPressed ? 1 : 0; }
    void SetButton(std::string_view name, bool isPressed) { SetAxis(name, isPressed ? 1 : 0); }
    void SetAxis(std::string_view name, float value) { _values.at(IndexOf(name)) = value; }
    /// 0 for one that is not there.
    float Value(std::string_view name) const;

protected:
    void OnWake() override;

private:
    std::size_t IndexOf(std::string_view name) const;

    Inject<Input> _input;
    std::vector<float> _values;
};

}  // namespace engine
