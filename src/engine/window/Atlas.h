#pragma once
#include "engine/interface/Element.h"
#include "engine/window/GlObjects.h"

namespace window {

/// One texture for all letters, icons and plates, each drawn into it when it is first needed, at just the size needed.
class Atlas {
public:
    static constexpr int SIDE = 2048;
    struct Entry {
        glm::ivec2 corner{0}, size{0};  // in the texture
        glm::ivec2 offset{0};           // of the lower left corner from where it is drawn, in pixels
    };

    Atlas();
    /// The fraction is where between two pixels it begins, in quarters.
    const Entry& Find(const ui::Glyph& glyph, float pixels, int fraction);
    const Entry& Find(const ui::ImagePointer& image, const glm::ivec2& pixels);
    /// Changes when the atlas was full and has been emptied. Entries that were found before are then invalid.
    int Generation() const { return _generation; }
    void Use() const { glBindTexture(GL_TEXTURE_2D, _texture); }

private:
    struct Key {
        const void* source;  // a font or an image
        int a, b, c;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const {
            return ((std::size_t(key.source) * 31 + std::size_t(key.a)) * 8191 + std::size_t(key.b)) * 31 +
                   std::size_t(key.c);
        }
    };
    Entry Add(const glm::ivec2& size, const std::uint8_t* pixels, int pitch);

    Handle<glGenTextures, glDeleteTextures> _texture;
    int _generation = 0;
    glm::ivec2 _next{0};  // in the current row
    int _rowHeight = 0;
    std::unordered_map<Key, Entry, Hash> _entries;
};

}  // namespace window
