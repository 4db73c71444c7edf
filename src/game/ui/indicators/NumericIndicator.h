#pragma once
#include "engine/interface/TextMesh.h"

/// A badge: shows a positive count, or "!", or hides.
class NumericIndicator : public engine::Component {
public:
    /// The value that shows "!".
    static constexpr int ATTENTION = -1;

    int Value() const { return _value; }
    void SetValue(int value);

protected:
    void OnWake() override { Show(); }
    virtual void Show();

private:
    engine::Ref<ui::TextMesh> _lblValue;
    int _value = 0;
};
