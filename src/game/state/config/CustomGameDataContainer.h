#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

/// The colours in which amounts of money are shown.
class CustomGameDataContainer : public engine::Component {
public:
    ui::Color silverMoneyColor{1, 1, 1};
    ui::Color goldMoneyColor{1, 235 / 255.f, 4 / 255.f};
    std::string TestString = "Non empty string";
};
