#pragma once
#include "engine/Engine.h"
#include "game/common/logging/ILogPanel.h"

namespace ui {
class TextMesh;
}

/// Shows the lines of DT on the screen, for a player whom support has asked to read them out.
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
