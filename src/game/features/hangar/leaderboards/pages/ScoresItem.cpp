#include "game/features/hangar/leaderboards/pages/ScoresItem.h"

#include "engine/text/Format.h"
#include "game/common/math/HelpTools.h"
#include "game/features/hangar/leaderboards/pages/ScoresItemCollision.h"
#include "game/state/config/GameData.h"
#include "game/ui/sizing/ForeignNames.h"

COMPONENT(ScoresItem, _collisionHandler, _deltaParent, _lblDelta);
COMPONENT(ICanHazScore, _nameLabel, _scoreLabel, _colorNamePlace, _colorName, _nameWidth);

engine::SceneObject& ScoresItem::Copy(engine::SceneObject& page, const ScoresItem& model) {
    return model.Owner().CopyTo(page, [](engine::SceneObject& row) {
        row.SetPosition({});
        row.SetScale(glm::vec3(1));
        row.SetActive(true);
    });
}

ScoresItemCollision* ScoresItem::CollisionHandler() const { return _collisionHandler.Get(); }

void ICanHazScore::SetScore(std::optional<int> score) {
    _score = score;
    if (score) _scoreLabel->SetText(engine::ToText(*score, "N0"));
}

void ICanHazScore::ShowName(std::string_view afterPlace, std::string_view beforeName, std::string_view name) {
    const std::string prefix = fmt::format("{}{}{}{}{}", HelpTools::ToColorCodeString(_colorNamePlace),
                                           engine::ToText(Place(), "N0", _gameData->cultureInfo), afterPlace,
                                           HelpTools::ToColorCodeString(_colorName), beforeName);
    ForeignNames::Show(*_nameLabel, name, _nameWidth, prefix);
}
