#pragma once
#include "engine/interface/Element.h"
#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"
#include "game/state/project/Project.h"

/// The line above a calendar of daily rewards, with a colour for each of its four parts.
inline std::string BonusHeader(const ui::Color& title, const ui::Color& playEveryDay, const ui::Color& gameName,
                               const ui::Color& getBonus) {
    using HelpTools::ToColorCodeString;
    return Localizer::Instance->GetText(
        "lblBonusText", ToColorCodeString(title), ToColorCodeString(playEveryDay), ToColorCodeString(gameName),
        engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()), ToColorCodeString(getBonus));
}
