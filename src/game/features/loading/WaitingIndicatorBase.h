#pragma once
#include "engine/Engine.h"

class IndicatorLoan;

/// The game's single spinner, which moves to whichever screen is waiting for the server.
class WaitingIndicatorBase : public engine::Component {
public:
    NAMED_ENUM_MEMBER(ParentType, int, Default, MapSelection, Kits)
    /// A place where the spinner can be shown.
    struct Parent {
        ParentType type = ParentType::Default;
        engine::Ref<engine::SceneObject> transform;
    };

    /// The object of the place of this type, or null.
    engine::SceneObject* GetParent(ParentType type) const;
    engine::SceneObject* DefaultParent() const { return GetParent(ParentType::Default); }
    const engine::Ref<engine::SceneObject>& WaitingIndicatorSprite() const { return _sprite; }

    bool IsShowed() const { return _wrapper && _wrapper->IsActive(); }
    void Show(engine::Ref<engine::SceneObject> parent = {}, const glm::vec3& position = {});
    void Hide();
    void SetActive(bool isShown) { isShown ? Show() : Hide(); }

protected:
    void OnWake() override;
    void OnStart() override;
    void OnPhysicsStep() override;
    /// The spinner's rotation in this physics step, in degrees.
    virtual float Turn() { return _circleSpeed; }

private:
    void LeaveScene();
    void PutBelow(engine::SceneObject* parent);

    engine::Inject<engine::Scenes> _scenes;
    engine::Ref<engine::SceneObject> _wrapper, _sprite, _circle;
    float _circleSpeed = -1.5f;
    std::vector<Parent> _parents;
    engine::Ref<IndicatorLoan> _loan;
};
