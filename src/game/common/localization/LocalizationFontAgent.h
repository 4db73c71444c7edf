#pragma once
#include "engine/Engine.h"
#include "engine/interface/TextMesh.h"

/// Gives the label on its object the letters of the player's language, in the style that it has.
class LocalizationFontAgent : public engine::Component {
public:
    /// None leaves the label alone.
    void SetFontData(std::optional<ui::Script> font);

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    engine::Flow RegisterWhenThere();

    engine::Ref<ui::TextMesh> _textMesh;
};
