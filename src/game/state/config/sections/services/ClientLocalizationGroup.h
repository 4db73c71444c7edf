#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// Which edition of the texts is the current one.
class ClientLocalizationGroup : public GameDataItemOf<ClientLocalizationGroup> {
public:
    ClientLocalizationGroup() : GameDataItemOf("ClientLocalization") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::string LocalizationStamp;
};

}  // namespace Novaru::Core::Engine
