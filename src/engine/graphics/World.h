#pragma once
#include "engine/graphics/View.h"

namespace engine {

class EffectRenderer;
class MeshRenderer;
class Quality;

/// The cameras, renderers and daylight that work now, in whichever scene, and what the cameras see of them.
class World : public Service, public Single<World> {
public:
    /// By rising depth.
    const std::vector<Ref<Camera>>& Cameras() const { return _cameras; }
    /// One for each camera, at the quality in force.
    std::vector<View> Views();

    void Add(Camera& camera);
    void Remove(Camera& camera);
    void Add(Daylight& daylight);
    void Remove(Daylight& daylight);
    void Add(MeshRenderer& renderer);
    void Remove(MeshRenderer& renderer);
    void Add(EffectRenderer& effect);
    void Remove(EffectRenderer& effect);
    void NoteChange(const MeshRenderer& renderer);

private:
    std::vector<Piece> Pieces();
    void JoinScenery();
    View ViewOf(const Camera& camera, std::vector<Piece> pieces) const;
    void AddShadows(View& view, const std::vector<Piece>& pieces) const;

    Inject<Quality> _quality;
    std::vector<Ref<Camera>> _cameras;
    std::vector<Ref<Daylight>> _daylights;
    std::vector<Ref<MeshRenderer>> _renderers;
    std::vector<Ref<EffectRenderer>> _effects;
    std::vector<Piece> _scenery;
    bool _isSceneryJoined = false;
};

}  // namespace engine
