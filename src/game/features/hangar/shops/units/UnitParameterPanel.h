#pragma once

/// The unit shop's use of the bars.
namespace UnitParameterPanel {

/// Compares the base values of the unit in view with those of the installed one, then shows the unit's box.
/// If something that it needs is missing, it logs that, changes nothing and returns false.
bool FillParameters();

}  // namespace UnitParameterPanel
