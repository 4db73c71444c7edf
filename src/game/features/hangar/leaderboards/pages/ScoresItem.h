#pragma once
#include "engine/interface/Ui.h"

class GameData;
class ProfileInfo;
class ScoresItemCollision;

/// The base of a leaderboard's rows.
class ScoresItem : public engine::Component {
public:
    /// A copy of the model row on the page.
    template <class T> static T& Create(engine::SceneObject& page, const ScoresItem& model) {
        return *engine::Ref<T>(Copy(page, model).Get<T>());
    }

    int Place() const { return _place; }
    virtual void SetPlace(int place) { _place = place; }
    /// Whether it is the row of the player, or of the player's clan.
    virtual bool IsHighlightedItem() const { return false; }
    /// The scroll value that brings the row into the middle of its list.
    float ScrollPosition() const { return std::clamp(_scrollPosition, 0.f, 1.f); }
    void SetScrollPosition(float position) { _scrollPosition = position; }

    ui::TouchItem& UiItem() const { return *engine::Ref<ui::TouchItem>(Owner().Get<ui::TouchItem>()); }
    // Used by the replay of a climb. Each is null if the row has none.
    ScoresItemCollision* CollisionHandler() const;
    engine::SceneObject* DeltaParent() const { return _deltaParent.Get(); }
    ui::TextMesh* LblDelta() const { return _lblDelta.Get(); }

protected:
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;

private:
    static engine::SceneObject& Copy(engine::SceneObject& page, const ScoresItem& model);

    engine::OptionalRef<ScoresItemCollision> _collisionHandler;
    engine::OptionalRef<engine::SceneObject> _deltaParent;
    engine::OptionalRef<ui::TextMesh> _lblDelta;
    int _place = 0;
    float _scrollPosition = 0;
};

/// The base of the rows that show a place, a name and a score: those of players and of clans.
class ICanHazScore : public ScoresItem {
public:
    std::optional<int> Score() const { return _score; }
    /// None leaves the label as it is.
    void SetScore(std::optional<int> score);

protected:
    /// Shows "12. Name". `afterPlace` has the place's colour, and `beforeName` the name's.
    void ShowName(std::string_view afterPlace, std::string_view beforeName, std::string_view name);

    engine::Ref<ui::TextMesh> _nameLabel, _scoreLabel;
    ui::Color _colorNamePlace, _colorName;

private:
    float _nameWidth = 300;  // a longer name is cut
    std::optional<int> _score;
};
