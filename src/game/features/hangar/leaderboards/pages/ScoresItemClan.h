#pragma once
#include "game/common/identity/Clan.h"
#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/social/ClanStateVisualizer.h"

class IWebPageManager;
class ScoresMenuBehaviourClan;

/// A clan's row. Its object is named after the clan's id, such as "Clan_2".
class ScoresItemClan : public ICanHazScore {
public:
    ScoresItemClan& Init(const NV::Models::Clan& clan, int place, ScoresMenuBehaviourClan* menu);
    /// Shows the mark of the own clan, and the emblem of this record.
    void UpdateData(const NV::Models::Clan& clan);
    void SetPlace(int place) override;
    bool IsHighlightedItem() const override;
    ClanVisualState GetClanState() const { return IsHighlightedItem() ? ClanVisualState::Self : ClanVisualState::None; }

private:
    void OnClick();

    engine::Ref<ui::Sprite> _sprClanImage;
    engine::Ref<ClanStateVisualizer> _clanStateVisualizer;

    engine::Ref<ScoresMenuBehaviourClan> _scoresMenuBehaviourClan;
    NV::Models::Clan _clan;
};

/// The row below the clans that leads to the web page where one is founded.
class ScoresItemCreateClan : public ScoresItem {
private:
    void OnClick();

    engine::Inject<IWebPageManager> _webPageManager;
};
