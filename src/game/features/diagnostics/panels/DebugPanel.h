#pragma once
#include "engine/Engine.h"

namespace ui {
class TextMesh;
}

/// Shows the lines of DT on the screen, for a player whom support has asked to read them out.
class DebugPanel : public engine::Component {
public:
    static inline engine::Ref<DebugPanel> Instance;

    static void Log(std::string_view line);
    void Clear();
    void Toggle() { _wrapper->SetActive(!_wrapper->IsActive()); }

protected:
    void OnWake() override;
    void OnLateFrame() override;

private:
    engine::Ref<engine::SceneObject> _wrapper;
    engine::Ref<ui::TextMesh> _lines;
    std::vector<std::string> _listLog;
    bool _hasNews = false;
};
