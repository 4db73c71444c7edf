#pragma once
#include "engine/Engine.h"

/// The game's ids on OK, from `assets/resources/OkSettings.json` and the settings' section "OkSettings".
class OdnoklassnikiSettings {
public:
    static const std::string& GameGroupId() { return Instance()._gameGroupId; }
    static void SetGameGroupId(std::string id) { Instance()._gameGroupId = std::move(id); }
    /// What the addresses of the pictures for level and achievement posts begin with.
    static const std::string& BaseUrlForPostImages() { return Instance()._baseUrlForPostImages; }
    static void SetBaseUrlForPostImages(std::string address) { Instance()._baseUrlForPostImages = std::move(address); }
    /// Whether a "status" of "group.getUserGroupsByIds" is that of a member.
    static bool IsMember(std::string_view status);
    /// OK's web address, without a "/" at its end.
    static std::string SiteAddress();

private:
    static OdnoklassnikiSettings& Instance();

    std::string _gameGroupId = "0", _baseUrlForPostImages = "0";
};
