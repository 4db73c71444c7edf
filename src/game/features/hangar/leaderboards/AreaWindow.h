#pragma once
#include "engine/interface/Ui.h"

/// The base of the windows that are about one area of the leaderboards: their title, and the row with the area's name.
class AreaWindow : public engine::Component {
public:
    static constexpr float HEADER_ROW_HEIGHT = 85;

protected:
    void OnInjected() override;
    /// "World" for "world": the form in which an area stands in the keys of its texts.
    static std::string Capitalized(std::string_view areaKey);
    /// Titles the window. The world and the clans have no name of their own, and their window is a row shorter.
    void ShowArea(std::string_view areaKey, std::string_view areaName);

    engine::Ref<ui::TextMesh> _areaLabel;

private:
    void Resize(float cut);

    engine::OptionalRef<ui::TextMesh> _regionLabel;  // without it the name is the title's second line
    engine::OptionalRef<engine::SceneObject> _layoutToBeResized;
    glm::vec2 _defaultSize{0}, _defaultPosition{0};
};
