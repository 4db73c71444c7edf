#include "engine/tweens/Tweener.h"

#include "engine/tweens/TweenTrack.h"

namespace engine {

void Tweener::Advance() {
    for (std::size_t i = 0, count = _tracks.size(); i < count; ++i) {  // those that callbacks start wait a frame
        TweenTrack& track = *_tracks[i];
        try {
            track.Advance(Time().delta);
        } catch (...) {
            LogFailure("Tween");
            track.Stop();
        }
    }
    std::erase_if(_tracks, [](const auto& track) { return !track->IsRunning(); });
}

}  // namespace engine
