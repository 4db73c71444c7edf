#pragma once
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/Services.h"

/// Keeps its object's label on one line by scaling it down to its wrapping width.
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
