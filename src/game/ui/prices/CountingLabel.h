#pragma once
#include "engine/Engine.h"

/// Animates a money label by counting up to a greater amount. The first amount, or a smaller one, is shown at once.
class CountingLabel : public engine::Component {
public:
    void SetValue(int value);

protected:
    void OnDisabled() override;

private:
    engine::Routine CountUp();
    void Show(int value);

    std::optional<int> _shown;
    int _value = 0;
    engine::Routine _counting;
};
