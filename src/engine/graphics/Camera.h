#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "engine/scene/Layers.h"

namespace engine {

class Screen;
class World;

/// What a camera puts behind what it sees; with Nothing, what earlier cameras drew stays there.
NAMED_ENUM(Backdrop, int, Sky, Color, Nothing)

/// Shows the world as seen along its object's z. Cameras are drawn by rising depth, and the interface over them all.
class Camera : public Component {
public:
    /// The first working camera that is marked as main; none if there is none.
    static Camera* Main();

    /// From the lower edge of the picture to the upper one, in degrees.
    float FieldOfView() const { return _fieldOfView; }
    void SetFieldOfView(float degrees);
    /// Half the height of what it sees without perspective; 0: it has perspective.
    float OrthographicSize() const { return _orthographicSize; }
    void SetOrthographicSize(float size);
    /// A bit for each layer that it sees.
    std::int32_t Layers() const { return _layers; }
    int Depth() const { return _depth; }
    /// The distances between which it sees. The far one is kept beyond the near one.
    float Near() const { return std::max(_near, NEAREST); }
    void SetNear(float distance);
    float Far() const { return std::max(_far, Near() + NEAREST); }
    void SetFar(float distance);
    /// The distance beyond which it leaves out the objects of a layer; 0: no limit. Throws for a number that is no
    /// layer.
    float CullDistance(int layer) const { return _cullDistances.at(std::size_t(layer)); }
    void SetCullDistance(int layer, float distance);
    /// Whether it shows that layer at that distance.
    bool Reaches(int layer, float distance) const;
    engine::Backdrop Backdrop() const { return _backdrop; }
    const ui::Color& Background() const { return _background; }
    /// The picture's width by its height.
    float Aspect() const;
    /// Half the width and height of what it sees at a distance.
    glm::vec2 HalfSizeAt(float distance) const;

    /// From the world to the cube from -1 to 1 that is drawn.
    glm::mat4 ToClip() const;
    /// In the viewport x and y run right and up from 0 to 1, on the screen in pixels; z is the distance ahead.
    glm::vec3 WorldToViewport(const glm::vec3& point) const;
    glm::vec3 WorldToScreen(const glm::vec3& point) const;
    glm::vec3 ViewportToWorld(const glm::vec3& point) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static constexpr float NEAREST = .01f;

    glm::mat4 ToWorld() const;

    Inject<Screen> _screen;
    Inject<World> _world;
    bool _main = true;
    float _fieldOfView = 60, _orthographicSize = 0;
    float _near = .3f, _far = 1000;
    int _depth = 0;
    std::int32_t _layers = -1;
    engine::Backdrop _backdrop = engine::Backdrop::Sky;
    ui::Color _background{0, 0, 0};
    std::array<float, engine::Layers::COUNT> _cullDistances{};
};

}  // namespace engine
