#include "engine/video/Film.h"

#include <fmt/format.h>

#include <ranges>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::size_t CHUNK_HEADER = 8, NAME_SIZE = 4;
constexpr std::uint32_t PCM = 1, LOWEST_SOUND_RATE = 4000, HIGHEST_SOUND_RATE = 48000;

std::string_view Slice(std::string_view bytes, std::size_t at, std::size_t size) {
    if (at > bytes.size() || size > bytes.size() - at) throw std::runtime_error("it is cut short");
    return bytes.substr(at, size);
}

std::uint32_t Number(std::string_view bytes, std::size_t at, std::size_t size = 4) {
    std::uint32_t number = 0;
    for (const char byte : Slice(bytes, at, size) | std::views::reverse) number = number << 8 | std::uint8_t(byte);
    return number;
}

/// Hands each chunk of a list to the visitor, by its name. A list's own name is that of its kind.
template <class Visit> void ForEachChunk(std::string_view list, Visit visit) {
    for (std::size_t at = 0; at + CHUNK_HEADER <= list.size();) {
        std::string_view name = list.substr(at, NAME_SIZE);
        const std::size_t size = Number(list, at + NAME_SIZE);
        std::string_view content = Slice(list, at + CHUNK_HEADER, size);
        if (name == "LIST") {
            name = Slice(content, 0, NAME_SIZE);
            content.remove_prefix(NAME_SIZE);
        }
        visit(name, content);
        at += CHUNK_HEADER + size + size % 2;
    }
}

/// Puts a film together from the chunks of its file.
class AviReader {
public:
    Film Read(std::string_view file) {
        if (file.size() > Film::LARGEST_FILE) throw std::runtime_error("it is too large");
        if (!file.starts_with("RIFF") || Slice(file, CHUNK_HEADER, NAME_SIZE) != "AVI ")
            throw std::runtime_error("it is no AVI file");
        ForEachChunk(file.substr(CHUNK_HEADER + NAME_SIZE), [this](std::string_view name, std::string_view content) {
            if (name == "hdrl") ReadHeaders(content);
            else if (name == "movi") ReadPictures(content);
        });
        if (_film.frames.empty()) throw std::runtime_error("it has no pictures");
        if (_film.sound && _film.sound->values.empty()) _film.sound.reset();
        return std::move(_film);
    }

private:
    void ReadHeaders(std::string_view list) {
        ForEachChunk(list, [this](std::string_view name, std::string_view content) {
            if (name == "strl") ReadStream(content);
        });
    }

    /// A stream's chunks are named with its number. Of several with pictures, or with sound, the first counts.
    void ReadStream(std::string_view list) {
        std::string_view header, format;
        ForEachChunk(list, [&](std::string_view name, std::string_view content) {
            if (name == "strh") header = content;
            else if (name == "strf") format = content;
        });
        const std::string_view kind = Slice(header, 0, NAME_SIZE);
        const std::string number = fmt::format("{:02}", _streams++);
        if (kind == "vids" && _pictureChunk.empty()) {
            ReadPictureFormat(header, format);
            _pictureChunk = number + "dc";
        } else if (kind == "auds" && _soundChunk.empty()) {
            ReadSoundFormat(format);
            _soundChunk = number + "wb";
        }
    }

    void ReadPictureFormat(std::string_view header, std::string_view format) {
        if (Slice(format, 16, NAME_SIZE) != "MJPG") throw std::runtime_error("its pictures are no JPEGs");
        _film.size = {int(Number(format, 4)), int(Number(format, 8))};
        if (_film.size != glm::clamp(_film.size, 1, Film::LONGEST_SIDE))
            throw std::runtime_error(fmt::format("its size is {} by {}", _film.size.x, _film.size.y));
        const std::uint32_t scale = Number(header, 20), rate = Number(header, 24);
        _film.framesPerSecond = scale > 0 ? double(rate) / scale : 0;
        if (_film.framesPerSecond < 1 || _film.framesPerSecond > Film::HIGHEST_RATE)
            throw std::runtime_error(fmt::format("it has {} pictures a second", _film.framesPerSecond));
    }

    void ReadSoundFormat(std::string_view format) {
        const std::uint32_t channels = Number(format, 2, 2), rate = Number(format, 4);
        _bytesPerSample = Number(format, 14, 2) / 8;
        if (Number(format, 0, 2) != PCM || channels < 1 || channels > 2 || _bytesPerSample < 1 || _bytesPerSample > 2)
            throw std::runtime_error("its sound is no PCM of 8 or 16 bits");
        if (rate < LOWEST_SOUND_RATE || rate > HIGHEST_SOUND_RATE)
            throw std::runtime_error(fmt::format("its sound has the rate {}", rate));
        _film.sound = Samples{.channels = int(channels), .values = {}, .rate = int(rate)};
    }

    /// Some files group the chunks that belong together into lists.
    void ReadPictures(std::string_view list) {
        ForEachChunk(list, [this](std::string_view name, std::string_view content) {
            if (name == "rec ") ForEachChunk(content, std::bind_front(&AviReader::ReadPiece, this));
            else ReadPiece(name, content);
        });
    }

    void ReadPiece(std::string_view name, std::string_view content) {
        if (name == _pictureChunk) AddFrame(content);
        else if (name == _soundChunk) AddSound(content);
    }

    void AddFrame(std::string_view jpeg) {
        if (_film.frames.size() == Film::MOST_FRAMES) throw std::runtime_error("it has too many pictures");
        const bool isRepeated = jpeg.empty() && !_film.frames.empty();
        if (!isRepeated && !jpeg.starts_with("\xFF\xD8")) throw std::runtime_error("one of its pictures is no JPEG");
        _film.frames.emplace_back(jpeg);
    }

    /// Samples of one byte have no sign.
    void AddSound(std::string_view pcm) {
        std::vector<std::int16_t>& values = _film.sound->values;
        const std::size_t blockSize = _bytesPerSample * std::size_t(_film.sound->channels);
        pcm = pcm.substr(0, pcm.size() / blockSize * blockSize);
        for (std::size_t at = 0; at < pcm.size(); at += _bytesPerSample)
            values.push_back(_bytesPerSample == 2 ? std::int16_t(Number(pcm, at, 2))
                                                  : std::int16_t((std::uint8_t(pcm[at]) - 128) * 256));
    }

    Film _film;
    int _streams = 0;
    std::string _pictureChunk, _soundChunk;
    std::size_t _bytesPerSample = 2;
};

}  // namespace

Film ReadAvi(std::string_view bytes) { return AviReader().Read(bytes); }

}  // namespace engine
