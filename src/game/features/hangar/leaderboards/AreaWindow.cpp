#include "game/features/hangar/leaderboards/AreaWindow.h"

#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/ui/sizing/ForeignNames.h"

COMPONENT(AreaWindow, _areaLabel, _regionLabel, _layoutToBeResized);

void AreaWindow::OnInjected() {
    if (!_layoutToBeResized) return;
    _defaultSize = _layoutToBeResized->Size();
    _defaultPosition = _layoutToBeResized->Position();
}

std::string AreaWindow::Capitalized(std::string_view areaKey) {
    return areaKey.empty() ? "" : engine::ToUpperAscii(areaKey.substr(0, 1)).append(areaKey.substr(1));
}

void AreaWindow::ShowArea(std::string_view areaKey, std::string_view areaName) {
    const std::string key = engine::ToLowerAscii(areaKey);
    const bool hasName = key != "world" && key != "clans";
    Resize(hasName ? 0 : HEADER_ROW_HEIGHT);

    const Localizer& texts = *Localizer::Instance;
    std::string title =
        key == "friends" ? texts.GetText("lblStatsFriends")
                         : texts.GetText("lblWeeklyAwardArea", texts.GetText("WeeklyAwardArea" + Capitalized(areaKey)));
    const std::string name = hasName ? ForeignNames::ForMessage(areaName) : "";
    if (_regionLabel) _regionLabel->SetText(name);
    else if (!name.empty()) title += "\n" + name;
    _areaLabel->SetText(std::move(title));
}

/// The lower edge stays where it is.
void AreaWindow::Resize(float cut) {
    if (!_layoutToBeResized) return;
    _layoutToBeResized->SetSize(_defaultSize - glm::vec2(0, cut));
    _layoutToBeResized->SetPosition({_defaultPosition - glm::vec2(0, cut / 2), 0});
}
