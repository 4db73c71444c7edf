#include "game/features/sound/AudioSourceInsert.h"

/// A source with a channel, as a component that a scene can carry. The dispatcher's pool does not use it.
class AudioDispatcherEntity : public engine::Component {
public:
    using Channel = AudioSourceInsert::Channel;

    engine::AudioSource* Source() const { return Owner().Get<engine::AudioSource>(); }
    int getID() const { return _id; }
    void Play() {
        if (!Source()) return;
        Source()->Play();
        lastPlayed = engine::Time().unscaled;
    }

    Channel channel = Channel::Master;
    double lastPlayed = 0;
    bool IsAttachedToSpecificGameObject = false;

private:
    int _id = 0;
};

COMPONENT(AudioDispatcherEntity, channel, _id, IsAttachedToSpecificGameObject, Play);
