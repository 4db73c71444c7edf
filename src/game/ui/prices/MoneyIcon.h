#pragma once
#include "engine/Engine.h"

/// Shows either a gold coin or a silver one.
class MoneyIcon : public engine::Component {
public:
    bool IsGold() const { return _isGold; }
    void SetIsGold(bool isGold);

protected:
    void OnStart() override { ShowIcon(); }

private:
    void ShowIcon();

    engine::OptionalRef<engine::SceneObject> _goGoldIcon, _goSilverIcon;
    bool _isGold = false;
};
