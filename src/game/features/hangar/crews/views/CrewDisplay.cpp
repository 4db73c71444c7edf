#include "game/features/hangar/crews/views/CrewDisplay.h"

#include "engine/interface/look/Pictures.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/ui/documents/VisualElementEx.h"

namespace Novaru::SubCore::Crews::CrewDisplay {

using namespace Core::UI::Elements::VisualElementEx;

ui::ImagePointer FindPreview(std::string_view name) {
    constexpr std::string_view PREFIX = "crew_preview_";
    static engine::PerRun<std::map<int, ui::ImagePointer>> previews;
    if (!name.starts_with(PREFIX)) return nullptr;
    name.remove_prefix(PREFIX.size());
    const auto number = engine::ParseInteger(name.substr(0, name.find('@')));
    if (!number) return nullptr;
    ui::ImagePointer& preview = (*previews)[*number];
    if (!preview) preview = ui::LoadPicture(fmt::format("Crews/{}{:03}", PREFIX, *number));
    return preview;
}

ui::ImagePointer PreviewOf(const CrewState& state, std::string_view spriteNameFormat) {
    return FindPreview(engine::Format(spriteNameFormat, IconNumber(state)));
}

int IconNumber(const CrewState& state) { return engine::ParseInteger(state.IconIndex).value_or(0); }

std::string NameOf(const CrewState& state) {
    std::string name = state.Name;
    Core::Ex::LocalizerEx::ExTryGetText(*Localizer::Instance, state.Name, name);
    return name;
}

std::string Countdown(std::int64_t seconds) { return Clock::GetTimerString(seconds, false, true); }

std::string DiscountText(int percent) { return engine::Format("{0}%", percent); }

float LevelProgress(CrewFlags flags, const CrewState& state) {
    return HasAny(flags, CrewFlags::WaitingNextLevel) ? 1 - state.NextLevelDeliveryProgress : 1;
}

bool IsAtTop(CrewFlags flags, const CrewState& state) {
    return HasAny(flags, CrewFlags::UpgradedMaximally) ||
           (!HasAny(flags, CrewFlags::WaitingNextLevel) && !state.NextLevelPrice);
}

void ShowRank(const engine::SceneObject& group, std::string_view activeClass, int rank) {
    for (int step = 1; auto* mark : group.Children()) SetStyleClass(*mark, activeClass, rank >= step++);
}

void ShowProgress(engine::SceneObject& bar, float share) { ExSetPercentToWidth(bar, share * 100); }

}  // namespace Novaru::SubCore::Crews::CrewDisplay
