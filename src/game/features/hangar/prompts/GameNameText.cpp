#include "game/features/hangar/prompts/GameNameText.h"

#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"
#include "game/state/project/Project.h"

std::string GameNameText(std::string_view key, const ui::Color& textColor, const ui::Color& gameNameColor) {
    const std::string textCode = HelpTools::ToColorCodeString(textColor);
    return Localizer::Instance->GetText(key, textCode, HelpTools::ToColorCodeString(gameNameColor),
                                        engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()), textCode);
}
