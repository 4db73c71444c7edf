#pragma once
#include "engine/Engine.h"
#include "engine/interface/TextMesh.h"

/// Gives the label on its object the font for the player's language, keeping the label's style.
class LocalizationFontAgent : public engine::Component {
public:
    /// Applies the font of a script; without one the label is not changed.
    void SetFontData(std::optional<ui::Script> font);

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    engine::Flow RegisterWhenThere();

    engine::Ref<ui::TextMesh> _textMesh;
};
