#pragma once

#include <string_view>

#include "engine/Engine.h"
#include "game/features/hangar/promotion/GamePromo.h"

namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace platform {
class UrlOpener;
}

/// A game on the page "MoreGames". A click starts it if it is installed, and else opens its store page.
class GamePromoButton : public engine::Component {
public:
    void SetPromo(const GamePromo& promo);
    void SetTexture(std::string_view spriteName);
    void OnClick();

private:
    engine::Inject<platform::UrlOpener> _urlOpener;
    engine::Ref<ui::TextMesh> _lblGameName;
    engine::Ref<ui::Sprite> _spr;
    GamePromo _promo;
};
