#pragma once
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/Services.h"

/// Keeps the label of its object on one line, and shrinks it to the width at which it would have broken.
class TextScaleFitMB : public engine::Component {
public:
    void FitText();

protected:
    void OnInjected() override;
    void OnStart() override { FitText(); }

private:
    void OnLanguageChange();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ui::TextMesh> _textMesh;
    float _idealSize = INFINITY;
};
