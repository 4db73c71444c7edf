#include "engine/sound/AudioSource.h"

/// Marks an object's own audio source, which counts as always in use.
class AudioSourceLink : public engine::Component {
public:
    engine::AudioSource* Source() const { return _source.Get(); }
    static bool IsPlayedRecently() { return true; }

protected:
    void OnWake() override {
        _source = Owner().Get<engine::AudioSource>();
        if (!_source) engine::LogError("{}.AudioSourceLink: Не установлен AudioSource!", Name());
    }

private:
    engine::Ref<engine::AudioSource> _source;
};

COMPONENT(AudioSourceLink);
