#pragma once
#include "engine/Engine.h"

/// Animates a money label by counting to the new amount. The first one is shown at once.
class CountingLabel : public engine::Component {
public:
    void SetValue(int value);

protected:
    void OnDisabled() override;

private:
    engine::Routine CountFrom(int former);
    void Show(int value);

    std::optional<int> _value;
    engine::Routine _counting;
};
