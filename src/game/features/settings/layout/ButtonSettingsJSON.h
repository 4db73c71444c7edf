#pragma once
#include "engine/Engine.h"

/// Where the battle's buttons lie and how large they are, as the preferences keep it.
struct ButtonSettingsJSON {
    static constexpr auto BTN_SETTINGS = "ButtonSettingsNewScale2340";
    static constexpr auto DEF_BTN_SETTINGS = "DefaultButtonSettingsNewScale2340";
    /// The buttons in their stored order. Each has the members NAME_pos and NAME_s.
    static constexpr std::array BUTTONS{"fire", "zoom", "reload", "joystick", "bonus1", "bonus2", "bonus3", "punch"};

    /// None for a text that is not a whole layout.
    static std::optional<ButtonSettingsJSON> Parse(std::string_view text);
    /// The player's layout, and the designed one; none if it is absent or damaged.
    static std::optional<ButtonSettingsJSON> FromJson();
    static std::optional<ButtonSettingsJSON> DefaultSettings();
    /// Stores it as the designed layout, or as the player's.
    void ToJSON(bool isDefault) const;

    std::array<glm::vec3, BUTTONS.size()> positions{}, scales{};
};
