#pragma once
#include "engine/graphics/pictures/PictureJob.h"
#include "engine/graphics/views/JoinedScenery.h"

namespace engine {

class EffectRenderer;
class Light;
class MeshRenderer;
class OctagonShadow;
class Quality;
class ViewBuilder;

/// The cameras, renderers and lights that work now, in whichever scene, and what the cameras see of them.
class World : public Service, public Single<World> {
public:
    /// By rising depth.
    const std::vector<Ref<Camera>>& Cameras() const { return _cameras; }
    /// One for each camera, at the quality in force.
    std::vector<View> Views();
    /// Keeps a job until a window takes it, or its image is no longer used.
    void Order(PictureJob job);
    std::vector<PictureJob> TakePictureJobs() { return std::exchange(_pictureJobs, {}); }

    void Add(Camera& camera);
    void Remove(Camera& camera);
    void Add(Daylight& daylight);
    void Remove(Daylight& daylight);
    void Add(MeshRenderer& renderer);
    void Remove(MeshRenderer& renderer);
    void Add(EffectRenderer& effect);
    void Remove(EffectRenderer& effect);
    void Add(Light& light);
    void Remove(Light& light);
    void Add(OctagonShadow& octagon);
    void Remove(OctagonShadow& octagon);
    void NoteChange(const MeshRenderer& renderer);

private:
    std::vector<Piece> Pieces(bool areStill) const;
    View ViewOf(const Camera& camera, const std::vector<Piece>& moving);
    void AddShadows(ViewBuilder& builder, const std::vector<Piece>& moving);

    Inject<Quality> _quality;
    std::vector<Ref<Camera>> _cameras;
    std::vector<Ref<Daylight>> _daylights;
    std::vector<Ref<MeshRenderer>> _renderers;
    std::vector<Ref<EffectRenderer>> _effects;
    std::vector<Ref<Light>> _lights;
    std::vector<Ref<OctagonShadow>> _octagons;
    std::optional<JoinedScenery> _scenery;  // none after a change, until it is drawn again
    std::vector<PictureJob> _pictureJobs;
};

}  // namespace engine
