#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Image.h"
#include "game/features/hangar/crews/CrewFlags.h"
#include "game/state/catalogue/crews/CrewState.h"

/// How the crews' page and buttons show a crew's figures.
namespace Novaru::SubCore::Crews::CrewDisplay {

using Core::Crews::Views::CrewFlags;
using Core::Crews::Views::CrewState;

inline constexpr std::string_view PAGE_NAME = "CrewsShopWindow";

/// Finds a crew's preview by its number: "crew_preview_01@1x", "crew_preview_001@2x" and "crew_preview_001" all name
/// the same picture. Null if there is no such picture.
ui::ImagePointer FindPreview(std::string_view name);
/// The crew's preview. Its name is the format, filled with the crew's icon number.
ui::ImagePointer PreviewOf(const CrewState& state, std::string_view spriteNameFormat);
int IconNumber(const CrewState& state);

/// In the player's language; a name that is no language key stays as it is.
std::string NameOf(const CrewState& state);
std::string Countdown(std::int64_t seconds);
std::string DiscountText(int percent);
/// The share of the level ring that is filled.
float LevelProgress(CrewFlags flags, const CrewState& state);
/// A level without a price cannot be bought, so a crew whose next level has none counts as fully trained.
bool IsAtTop(CrewFlags flags, const CrewState& state);

/// Sets the class on the group's first `rank` children, and removes it from the others.
void ShowRank(const engine::SceneObject& group, std::string_view activeClass, int rank);
/// Makes the bar as wide as the share, from 0 to 1.
void ShowProgress(engine::SceneObject& bar, float share);

}  // namespace Novaru::SubCore::Crews::CrewDisplay
