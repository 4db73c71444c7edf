#pragma once
#include "engine/Engine.h"
#include "game/common/logging/ILogPanel.h"

namespace ui {
class TextMesh;
}

/// Shows the DT log's lines on the screen, so that a player can read them out to support.
class DebugPanel : public engine::Component, public ILogPanel {
public:
    static inline engine::Ref<DebugPanel> Instance;

    void Clear();
    void Toggle() { _wrapper->SetActive(!_wrapper->IsActive()); }

protected:
    void OnWake() override;
    void OnLateFrame() override;
    void AddLine(std::string_view line) override;

private:
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::TextMesh> _lines;
    std::vector<std::string> _listLog;
    bool _hasNews = false;
};
