/*
 * Finds the longest single frame while a hundred avatar views download and show their pictures.
 * The local server is scripted to answer with one encoded JPEG, the views report back through a
 * shared counter, and the loop runs frames until all have reported or the limit is reached.
 */
#include <ctime>

#include "VeteranInMenu.h"
#include "engine/interface/look/Pixels.h"
#include "game/features/social/Avatar.h"

namespace {

// Counts this thread's processor time, so waiting and the work of other threads are left out. 2 s
// and 5,000,000 ns give 2005 ms.
double ThreadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

/// The longest frame of the hangar, in processor time and without drawing, while 100 views get their pictures.
void LongestFrameOf100Avatars(benchmark::State& state) {
    constexpr int VIEWS = 100, MOST_FRAMES = 5000, SIDE = 400;
    const std::string photo = ui::EncodeJpeg({SIDE, std::vector<std::uint32_t>(std::size_t(SIDE) * SIDE, 0xFF4080C0)});
    for (auto _ : state) {
        VeteranInMenu game;
        int shown = 0;
        for (int number = 1; number <= VIEWS; ++number) {
            // Each number has a path of its own, so a hundred separate requests are made.
            game.server.Script(fmt::format("/networks/pictures/{}", number), backend::Fault::Answer(photo));
            Avatar& view = *engine::Scenes::Current().Root().Load("view: Common/Avatar").Get<Avatar>();
            view.Init({.Social = {{Novaru::Social::SocialPlatform::Vkontakte, std::to_string(number)}}});
            view.DownloadAvatar(FRAME, engine::On([&shown] { ++shown; }));
        }
        double longest = 0;
        for (int frame = 0; shown < VIEWS && frame < MOST_FRAMES; ++frame) {
            const double start = ThreadMilliseconds();
            game.loop.RunFrameAhead(FRAME);
            longest = std::max(longest, ThreadMilliseconds() - start);
        }
        if (shown < VIEWS) state.SkipWithError("not all pictures have arrived");
        // The library expects seconds, hence the division; the aim of 16 below is in milliseconds.
        state.SetIterationTime(longest / 1e3);
    }
}
BENCHMARK(LongestFrameOf100Avatars)->UseManualTime()->Iterations(1);
const bool HAS_AIM = (Aim::Under("LongestFrameOf100Avatars", 16), true);

}  // namespace
