/*
 * Rebuilds a set of marker cubes each time the main tank appears. The markers hang below this
 * object, which is moved among the scene's survivors, so one instance serves map after map. Each
 * listed container is expected to hold its teams' points in children named 0 and 1.
 */
#include "engine/graphics/MeshRenderer.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

/// A development aid that lives for the run: marks every spawn point with a cube, red for team 0 and blue for team 1.
class VisibleSpawnPointsPM : public Component {
protected:
    void OnStart() override {
        // A later copy removes itself before it subscribes, otherwise the points would be marked
        // twice.
        if (_instance) return Owner().Destroy();
        _instance = this;
        Owner().SetParent(Scenes::Current().Survivors());
        Dispatcher::Subscribe(EventId::MainTankAppeared, On<&VisibleSpawnPointsPM::ShowAllPoints>(this));
    }

private:
    void ShowAllPoints() {
        // Clears the markers of the last call. The list is copied first, so that destroying a
        // child can't upset the loop.
        for (SceneObject* marker : std::vector(Owner().Children())) marker->Destroy();
        for (const std::string& name : _containerNames) {
            const SceneObject* container = Scenes::Current().Find(name);
            // The names may cover several maps, so those not found in the current scene are passed
            // over.
            if (!container) continue;
            MarkPoints(container->Child("0"), _materialRed);
            MarkPoints(container->Child("1"), _materialBlue);
        }
    }

    void MarkPoints(const SceneObject* team, const MaterialPointer& material) {
        if (!team) return;
        for (const SceneObject* point : team->Children()) {
            SceneObject& marker = Owner().Load("marker: MeshRenderer model=props/marker");
            // Set in world space, because the marker's parent is this object and not the spawn
            // point.
            marker.SetWorldPosition(point->WorldPosition());
            marker.SetScale(_scale);
            marker.Get<MeshRenderer>()->SetMaterial(material);
        }
    }

    static inline Ref<VisibleSpawnPointsPM> _instance;
    MaterialPointer _materialRed, _materialBlue;
    std::vector<std::string> _containerNames;
    glm::vec3 _scale{1};
};

COMPONENT(VisibleSpawnPointsPM, _materialRed, _materialBlue, _containerNames, _scale);
