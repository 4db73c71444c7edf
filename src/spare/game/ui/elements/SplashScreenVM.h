#pragma once
namespace Novaru::Core::UI {

/// The view model of the splash screen, which shows nothing that changes.
struct SplashScreenVM {};

}  // namespace Novaru::Core::UI
