#pragma once
#include "engine/Engine.h"

/// Lets the label of its object count up to a greater amount of money. A smaller one, or the first, stands at once.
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
