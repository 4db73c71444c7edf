#pragma once
#include "engine/Engine.h"

namespace ui {
class TextMesh;
}

/// The label that says which build this is. Players never see it.
class DebugBuildInfo : public engine::Component {
public:
    static constexpr auto BUILD_INFO_FILE_NAME = "buildInfo";
    static constexpr auto BUILD_NAME = "BuildName: ", BUILD_VERSION = "BuildVersion: ", BUILD_DATE = "BuildDate: ",
                          BUILD_HASH = "BuildHASH: ";

protected:
    void OnWake() override { Owner().SetActive(false); }

private:
    engine::Ref<ui::TextMesh> _infoText;
};
