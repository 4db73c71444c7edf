#pragma once
#include "game/state/project/Project.h"
#include "game/state/project/ProjectDataBase.h"

namespace Novaru::ProjectLayer {

/// This game's project: the mode that the player wants to fight in, the hangar's scene, the server's time.
class ProjectData : public ProjectDataBase {
public:
    using GameMode = Core::Enums::GameMode;
    static inline engine::Ref<ProjectData> Instance;

    /// Deathmatch until the battle tutorial is done, whatever was set.
    GameMode Mode() const;
    /// A mode that the server does not offer is replaced by the first that it does.
    void SetMode(GameMode mode);
    bool IsMode(GameMode mode) const { return Mode() == mode; }
    bool IsTeamMode() const { return IsMode(GameMode::Team); }
    std::string GameModeLocalizationKey() const;

    static Interface CurInterface() { return Project::CurInterface(); }
    static std::string GetBundleId();
    static std::string GetBundleVersion();

    /// The server's time, 365 days behind.
    static engine::UtcTime CurrentDateTime();
    /// Unix time by the server's clock, in whole seconds.
    static UnixTimeStamp CorrectedCurrentTimeStamp();

    bool IsOwnFreeUnit() const;
    static bool IsHangarScene();
    std::string HangarSceneName() const;
    static std::string GetHangarSceneName(bool isVip) { return Project::GetHangarSceneName(isVip); }

protected:
    void Initialize() override;

private:
    GameMode _gameMode = GameMode::Unknown;
};

}  // namespace Novaru::ProjectLayer
