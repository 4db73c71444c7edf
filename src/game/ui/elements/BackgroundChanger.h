#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/rewards/BgColorType.h"

namespace Novaru {

/// The objects that make up one kind of background.
struct BgTypePair {
    Core::Enums::BgColorType bgType = Core::Enums::BgColorType::none;
    std::vector<engine::Ref<engine::SceneObject>> bgComponents;
};

/// Shows one of several backgrounds.
class BackgroundChanger : public engine::Component {
public:
    /// Shows the background of this type; `none` keeps the current one.
    void SetBg(Core::Enums::BgColorType type);

private:
    const BgTypePair* Find(Core::Enums::BgColorType type) const;

    std::vector<BgTypePair> _bgTypeList;
    Core::Enums::BgColorType _currentBgType = Core::Enums::BgColorType::none;
};

}  // namespace Novaru
