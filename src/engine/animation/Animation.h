#pragma once
#include "engine/animation/Pose.h"

namespace engine {

/// Plays plain clips by name on the joints below its object, one at a time. A clip that does not loop stops at its end,
/// and the joints keep that pose. Throws for the name of a clip that was not added.
class Animation final : public Component {
public:
    /// The clip that Play() plays; none if there is no such clip.
    const ClipPointer& Clip() const { return _clip; }
    /// Replaces a clip of the same name. Throws, with file and line, if the clip names a joint or a field that the
    /// object does not have.
    void AddClip(const ClipPointer& clip);
    /// None if there is no clip of that name.
    ClipPointer GetClip(std::string_view name);

    /// Stops the other clips. A clip that is playing already continues; any other starts at its `TimeOf`.
    void Play(std::string_view name) { CrossFade(name, 0); }
    void Play();
    void CrossFade(std::string_view name, float seconds);
    /// Stopping also rewinds.
    void Stop();
    void Rewind();
    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const;

    /// Seconds since the clip's start.
    float TimeOf(std::string_view name);
    void SetTime(std::string_view name, float seconds);
    float SpeedOf(std::string_view name) { return EntryNamed(name).speed; }
    /// Below 0 the clip plays backwards, and from its end if it was rewound.
    void SetSpeed(std::string_view name, float speed);
    /// Makes clips that loop end after one round, too.
    void SetPlaysOnce(bool playsOnce) { _playsOnce = playsOnce; }

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    struct Entry {
        std::string name;
        BoundClip bound;
        double phase = 0;
        float speed = 1, weight = 0;
        bool isPlaying = false;
    };
    void Prepare();
    Entry& EntryNamed(std::string_view name);
    void Animate();
    void Advance(Entry& entry, float seconds, bool firesEvents);

    ClipPointer _clip;
    std::vector<ClipPointer> _clips;
    bool _playsAutomatically = false;

    bool _playsOnce = false;
    std::optional<Pose> _pose;
    std::vector<Entry> _entries;
    std::size_t _current = 0;
    float _fadeSeconds = 0;
    std::vector<const AnimationClip::Call*> _events;
};

}  // namespace engine
