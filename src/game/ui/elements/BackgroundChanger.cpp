/*
 * Switches backgrounds by hiding the objects of the current type and showing those of the wanted
 * one. The type is remembered, so that the next call knows what to hide.
 */
#include "game/ui/elements/BackgroundChanger.h"

#include "game/common/scene/MiscTools.h"

RECORD(Novaru::BgTypePair, bgType, bgComponents);
COMPONENT(Novaru::BackgroundChanger, _bgTypeList, _currentBgType);

using Novaru::Core::Enums::BgColorType;

namespace Novaru {

void BackgroundChanger::SetBg(BgColorType type) {
    if (type == BgColorType::none) return;
    // Either may be null: without a current entry there is nothing to hide, and without a wanted
    // one the call ends with an error.
    const BgTypePair *current = Find(_currentBgType), *wanted = Find(type);
    // Asking for the current type again does not switch its objects off first.
    if (current && current != wanted) MiscTools::SetObjectsActivity(current->bgComponents, false);
    if (!wanted) {
        engine::LogError("Can't turn on bg of type {0} on item {1}", engine::NameOf(type), Owner().FullPath());
        return;
    }
    MiscTools::SetObjectsActivity(wanted->bgComponents, true);
    _currentBgType = type;
}

/// The last pair of that type that has objects.
const BgTypePair* BackgroundChanger::Find(BgColorType type) const {
    for (const BgTypePair& pair : _bgTypeList | std::views::reverse)
        if (pair.bgType == type && !pair.bgComponents.empty()) return &pair;
    return nullptr;
}

}  // namespace Novaru
