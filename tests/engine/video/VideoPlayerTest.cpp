#include "engine/video/VideoPlayer.h"

#include "backend/http/HttpServer.h"
#include "engine/interface/look/Pixels.h"
#include "engine/network/HttpStatus.h"
#include "engine/video/RenderTexture.h"
#include "support/Fuzz.h"
#include "support/Hearing.h"

using namespace engine;

namespace {

constexpr glm::ivec2 SIZE{32, 16};

std::string Jpeg(std::uint32_t color, const glm::ivec2& size = SIZE) {
    return ui::EncodeJpeg({size.x, std::vector(std::size_t(size.x) * size.y, color)}, 100);
}

/// Ten frames a second, each a lighter grey than the last.
Film MakeFilm(int frames, std::optional<Samples> sound = {}) {
    Film film{.size = SIZE, .framesPerSecond = 10, .frames = {}, .sound = std::move(sound)};
    for (int frame = 0; frame < frames; ++frame)
        film.frames.push_back(Jpeg(0xFF000000 | std::uint32_t(frame * 10) * 0x010101));
    return film;
}

Samples Tone(double seconds) {
    Samples samples{.values = std::vector<std::int16_t>(std::size_t(seconds * Samples::RATE))};
    for (std::size_t at = 0; at < samples.values.size(); ++at)
        samples.values[at] = std::int16_t(16000 * std::sin(2 * std::numbers::pi * 440 * double(at) / Samples::RATE));
    return samples;
}

std::string Changed(std::string bytes, std::string_view behind, std::size_t offset, std::string_view with) {
    return bytes.replace(bytes.find(behind) + behind.size() + offset, with.size(), with);
}

/// A stage with a player, and a server that has one file.
struct Screening : Stage {
    Screening() {
        http.Serve([this](backend::Exchange& exchange) {
            exchange.response.status = HttpStatus::OK;
            exchange.response.body = file;
        });
        player.SetTargetTexture(&screen);
        player.onPrepared.Add(On(&player, [this] { heard.emplace_back("prepared"); }));
        player.onStarted.Add(On(&player, [this] { heard.emplace_back("started"); }));
        player.onEnded.Add(On(&player, [this] { heard.emplace_back("ended"); }));
        player.onFailed.Add(On(&player, [this](const std::string& reason) { heard.push_back(reason); }));
    }
    void Prepare(std::string bytes) {
        file = std::move(bytes);
        player.url = http.Address() + "/film.avi";
        player.Prepare();
        RunUntil([&] { return !heard.empty(); });
    }
    std::string Outcome(std::string bytes) {
        Prepare(std::move(bytes));
        return std::exchange(heard, {}).at(0);
    }
    std::uint32_t Grey() const { return player.FrameCount() > 0 ? screen.Picture()->pixels.at(0) & 0xFF : 0; }

    std::string file;
    std::vector<std::string> heard;
    SceneObject& object = Load("player: VideoPlayer\n  screen: RenderTexture");
    VideoPlayer& player = *object.Get<VideoPlayer>();
    RenderTexture& screen = *object.GetBelow<RenderTexture>();
    backend::HttpServer http{{}};
};

TEST(VideoPlayer, PlaysAFilmOnceByTheClockAndShowsItsPictures) {
    Screening screening;
    VideoPlayer& player = screening.player;
    player.Play();
    screening.RunFrames(3);
    EXPECT_TRUE(screening.heard.empty() && !player.IsPlaying()) << "there is nothing to play";

    screening.Prepare(WriteAvi(MakeFilm(20, Tone(2))));
    EXPECT_EQ(screening.heard, std::vector<std::string>{"prepared"});
    EXPECT_EQ(std::pair(player.FrameCount(), player.Size()), std::pair(20, SIZE));
    for (int round = 0; round < 2; ++round) {
        screening.heard.clear();
        player.Play();
        screening.Run(1.05);
        EXPECT_EQ(player.Frame(), 10);
        EXPECT_NEAR(screening.Grey(), 100, 12);
        EXPECT_EQ(screening.heard, std::vector<std::string>{"started"});
        screening.Run(1);
        EXPECT_EQ(screening.heard, (std::vector<std::string>{"started", "ended"}));
        EXPECT_FALSE(player.IsPlaying());
    }
    player.Play();
    screening.Run(.5);
    player.Stop();
    EXPECT_FALSE(player.IsPrepared() || player.IsPlaying());
    screening.Run(2);
    EXPECT_EQ(screening.heard.back(), "started");
}

TEST(VideoPlayer, ItsSoundHasAVolumeOfItsOwn) {
    Screening screening;
    screening.Prepare(WriteAvi(MakeFilm(20, Tone(2))));
    Hearing hearing(screening);
    screening.player.Play();
    const double whole = hearing.Sample().At(440);
    EXPECT_GT(whole, .2);
    screening.player.SetVolume(.5f);
    EXPECT_NEAR(hearing.Sample().At(440) / whole, .5, .01);
    screening.player.Stop();
    EXPECT_LT(hearing.Sample().At(440), .001);
}

TEST(VideoPlayer, RefusesWhateverElseItIsGiven) {
    Screening screening;
    const std::string good = WriteAvi(MakeFilm(3, Tone(.3)));
    Film other = MakeFilm(2);
    other.frames[0] = Jpeg(0, {8, 8});
    const std::pair<std::string, const char*> CASES[] = {
        {"", "it is no AVI file"},
        {"GIF89a", "it is no AVI file"},
        {good.substr(0, good.size() / 2), "it is cut short"},
        {Changed(good, "strf", 20, "H264"), "its pictures are no JPEGs"},
        {WriteAvi(other), "its first picture is damaged"},
        {WriteAvi(MakeFilm(0)), "it has no pictures"}};
    for (const auto& [bytes, reason] : CASES) EXPECT_THAT(screening.Outcome(bytes), testing::HasSubstr(reason));

    for (const char* address : {"", "film.avi", "file:///etc/passwd", "ftp://127.0.0.1/film.avi"}) {
        screening.player.url = address;
        screening.player.Prepare();
        EXPECT_TRUE(screening.heard.empty()) << "it never answers inside the call";
        screening.RunUntil([&] { return !screening.heard.empty(); });
        EXPECT_EQ(std::exchange(screening.heard, {}).at(0), "The video has no web address");
    }
}

}  // namespace

FUZZ(Video, ReadAvi, WriteAvi(MakeFilm(3, Tone(.05))), WriteAvi(MakeFilm(1))) {
    try {
        const Film film = ReadAvi(input);
        EXPECT_LE(film.frames.size(), Film::MOST_FRAMES);
        EXPECT_GT(film.Length(), 0);
        EXPECT_EQ(ReadAvi(WriteAvi(film)).frames, film.frames);
    } catch (const std::runtime_error& refusal) {
        EXPECT_STRNE(refusal.what(), "");
    }
}
