/// The kinds of scenery that breaks.
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "game/common/random/RandomTools.h"
#include "game/features/battle/maps/crashable/CrashableObjectBase.h"

using namespace engine;

/// Vanishes, as a fence does.
class CrashableObjectDisappear : public CrashableObjectBase {
protected:
    void CrashItself() override {
        CrashableObjectBase::CrashItself();
        Owner().SetActive(false);
        PlaySound();
    }
};
COMPONENT(CrashableObjectDisappear);

/// Gives way to a broken model.
class CrashableObjectReplace : public CrashableObjectBase {
protected:
    void CrashItself() override {
        CrashableObjectBase::CrashItself();
        if (_crashObject) _crashObject->SetParent(*Owner().Parent());
        Owner().SetActive(false);
        if (_crashObject) _crashObject->SetActive(true);
        PlaySound();
    }

    SceneObject* CrashObject() const { return _crashObject.Get(); }
    void SetCrashObject(SceneObject* object) { _crashObject = object; }

private:
    OptionalRef<SceneObject> _crashObject;
};
COMPONENT(CrashableObjectReplace, _crashObject);

/// Gives way to one of several broken models, turned at random.
class CrashableObjectReplaceRandom : public CrashableObjectReplace {
protected:
    void CrashItself() override {
        if (!_crashObjects.empty())
            SetCrashObject(_crashObjects[std::size_t(MiscToolsCommon::random.Next(int(_crashObjects.size())))].Get());
        CrashableObjectReplace::CrashItself();
        if (CrashObject()) CrashObject()->SetAngles({0, Random::Current().Range(0.f, _maxRandomRotationAngle), 0});
    }

private:
    std::vector<Ref<SceneObject>> _crashObjects;
    float _maxRandomRotationAngle = 0;
};
COMPONENT(CrashableObjectReplaceRandom, _crashObjects, _maxRandomRotationAngle);

/// Falls and leaves its stump; the trunk is hidden a little later.
class CrashableObjectTree : public CrashableObjectBase {
protected:
    void CrashItself() override {
        if (_stump) {
            _stump->SetParent(*Owner().Parent());
            _stump->SetActive(true);
        }
        RemoveTrunk();
        Topple(nullptr, 0).mass = _bodyMass;
        PlaySound();
    }

private:
    static constexpr double TRUNK_HIDING_DURATION = 3;
    static constexpr int FRAMES_ON_ITS_LAYER = 5;

    Routine RemoveTrunk() {
        co_await Seconds(FRAMES_ON_ITS_LAYER * Time().delta);
        for (Collider* collider : Owner().GetAllBelow<Collider>()) collider->Owner().SetLayer(Layers::Named("Trees"));
        co_await Seconds(TRUNK_HIDING_DURATION);
        Owner().SetActive(false);
    }

    OptionalRef<SceneObject> _stump;
    float _bodyMass = 1;
};
COMPONENT(CrashableObjectTree, _stump, _bodyMass);

/// Tumbles away, and is destroyed a little later.
class CrashableObjectWithRigidbody : public CrashableObjectBase {
protected:
    void CrashItself() override {
        CrashableObjectBase::CrashItself();
        RemoveObject();
        _rigidbody = &Topple(_rigidbody.Get(), HOP_SPEED);
        PlaySound();
    }

private:
    static constexpr double OBJECT_HIDING_DURATION = 3;
    static constexpr float HOP_SPEED = 3;

    Routine RemoveObject() {
        co_await Seconds(OBJECT_HIDING_DURATION);
        Owner().Destroy();
    }

    OptionalRef<RigidBody> _rigidbody;
};
COMPONENT(CrashableObjectWithRigidbody, _rigidbody);
