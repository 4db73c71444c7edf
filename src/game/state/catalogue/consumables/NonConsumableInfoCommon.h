#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Consumables::Common {

/// A battle item that is not used up. Missing values are logged and keep their defaults.
struct NonConsumableInfoCommon {
    explicit NonConsumableInfoCommon(const engine::Json& dictionary);
    explicit NonConsumableInfoCommon(const JsonPrefs& prefs) : NonConsumableInfoCommon(prefs.GetDataAsDictionary()) {}

    int Id = 0;
    float InterceptionProbability = -1;
    float FlightDistance = -1;
    float FlightSpeed = -1;
    float CaptureTime = -1;
    float ReloadTime = -1;
    float Duration = -1;
    std::string Name;
    std::string PrefabName;
};

}  // namespace Novaru::Core::Consumables::Common
