/*
 * Wraps a text mesh so that other code can read and change a button's caption.
 */
#pragma once
#include "engine/interface/TextMesh.h"

/// The caption of a button.
class LabelButton : public engine::Component {
public:
    // Both accessors need a label, either assigned beforehand or found by OnInjected.
    const std::string& Text() const { return _textMesh->Text(); }
    void SetText(std::string text) { _textMesh->SetText(std::move(text)); }

protected:
    void OnInjected() override;

private:
    engine::OptionalRef<ui::TextMesh> _textMesh;
};
