#pragma once
/// Owners of objects in the graphics device. Each destroys its object with itself.
#include <glm/mat4x4.hpp>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/graphics/Extent.h"
#include "engine/window/Libraries.h"

namespace window {

/// The number by which OpenGL knows a texture, a buffer or the like.
template <auto& Generate, auto& Delete> class Handle {
public:
    Handle() { Generate(1, &_number); }
    Handle(const Handle&) = delete;
    ~Handle() { Delete(1, &_number); }
    operator GLuint() const { return _number; }

private:
    GLuint _number = 0;
};
using VertexArray = Handle<glGenVertexArrays, glDeleteVertexArrays>;

/// Pixels with red in the lowest byte, read smoothly.
class Texture {
public:
    /// Without pixels it is left undefined.
    explicit Texture(const glm::ivec2& size, const std::uint32_t* pixels = nullptr);
    void Write(const glm::ivec2& corner, const glm::ivec2& size, const std::uint32_t* pixels);
    void Use() const { glBindTexture(GL_TEXTURE_2D, _handle); }
    GLuint Number() const { return _handle; }
    const glm::ivec2& Size() const { return _size; }
    bool IsSmoothWhenSmall() const { return _isSmoothWhenSmall; }
    /// Smooths it also where it is shown smaller than it is, by the pixels that it was made of. That takes time, so it
    /// is done when it is first needed.
    void SmoothWhenSmall(const std::uint32_t* pixels);

private:
    glm::ivec2 _size;
    Handle<glGenTextures, glDeleteTextures> _handle;
    bool _isSmoothWhenSmall = false;
};

/// A vertex shader and a fragment shader. One that does not compile throws.
class Program {
public:
    Program(const std::string& vertexShader, const std::string& fragmentShader);
    Program(const Program&) = delete;
    ~Program() { glDeleteProgram(_number); }
    void Use() const { glUseProgram(_number); }
    /// While it is in use.
    void Set(const char* name, int value) const { glUniform1i(Find(name), value); }
    void Set(const char* name, float value) const { glUniform1f(Find(name), value); }
    void Set(const char* name, const glm::vec2& value) const { glUniform2fv(Find(name), 1, &value.x); }
    void Set(const char* name, const glm::vec3& value) const { glUniform3fv(Find(name), 1, &value.x); }
    void Set(const char* name, const glm::vec4& value) const { glUniform4fv(Find(name), 1, &value.x); }
    void Set(const char* name, const glm::mat4& value) const {
        glUniformMatrix4fv(Find(name), 1, GL_FALSE, &value[0].x);
    }

private:
    GLint Find(const char* name) const { return glGetUniformLocation(_number, name); }
    GLuint _number = glCreateProgram();
};

/// Vertices, and the triangles between them.
class Geometry {
public:
    /// Floats, or bytes that stand for 0 to 1.
    struct Field {
        GLint count;
        GLenum type;
        std::size_t offset;
    };
    Geometry(std::size_t vertexSize, std::initializer_list<Field> fields);
    void SetVertices(std::span<const std::byte> vertices, GLenum usage);
    void SetIndices(std::span<const std::uint32_t> indices, GLenum usage = GL_STATIC_DRAW);
    void Draw(std::size_t firstIndex, std::size_t count) const;

private:
    VertexArray _array;
    Handle<glGenBuffers, glDeleteBuffers> _vertices, _indices;
};

/// A framebuffer to draw into, with colours and optionally depth.
class Target {
public:
    /// Only without samples can its colours be read as a texture.
    Target(const glm::ivec2& size, bool hasDepth, int samples = 0);
    const glm::ivec2& Size() const { return _size; }
    const Texture& Colors() const { return *_texture; }
    void Use() const;
    /// Stretches its picture over a rectangle of the target that is in use.
    void CopyInto(const glm::ivec2& corner, const glm::ivec2& size) const;
    /// Stretches its picture over another target, which is in use afterwards.
    void CopyTo(const Target& other) const;
    /// Red in the lowest byte, the upper row first. If it is transparent, colours are not multiplied by their alpha.
    std::vector<std::uint32_t> ReadPixels(bool isTransparent) const;

private:
    using Storage = Handle<glGenRenderbuffers, glDeleteRenderbuffers>;
    void Attach(const Storage& storage, GLenum format, GLenum place, int samples) const;

    glm::ivec2 _size;
    Handle<glGenFramebuffers, glDeleteFramebuffers> _frame;
    std::unique_ptr<Texture> _texture;
    Storage _sampledColors, _depth;
};

/// A square of depths that is drawn into, and that shaders then compare their own with.
class DepthTarget {
public:
    explicit DepthTarget(int side);
    int Side() const { return _side; }
    void Use() const;
    /// Lets shaders read it through a texture unit other than 0.
    void ReadAt(int unit) const;

private:
    int _side;
    Handle<glGenFramebuffers, glDeleteFramebuffers> _frame;
    Handle<glGenTextures, glDeleteTextures> _texture;
};

/// While it exists, only a part of a target is drawn into: from -1 to 1 in x and y, and a few pixels around that.
class OnlyWithin {
public:
    OnlyWithin(const engine::Extent& part, const Target& target);
    OnlyWithin(const OnlyWithin&) = delete;
    ~OnlyWithin() { glDisable(GL_SCISSOR_TEST); }
};

/// The graphics device's counterparts ("twins") of shared objects, such as the texture of an image. `DropUnused`
/// destroys those whose object no longer exists.
template <class Thing, class Twin> class Twins {
public:
    /// `make` returns a unique_ptr, and is called only the first time.
    template <class Make> Twin& Of(const std::shared_ptr<const Thing>& thing, Make make) {
        std::unique_ptr<Twin>& twin = _twins[thing];
        if (!twin) twin = make(*thing);
        return *twin;
    }
    /// Returns one of the dropped twins, which may serve another thing.
    std::unique_ptr<Twin> DropUnused() {
        std::unique_ptr<Twin> dropped;
        for (auto entry = _twins.begin(); entry != _twins.end();) {
            if (!entry->first.expired()) {
                ++entry;
                continue;
            }
            dropped = std::move(entry->second);
            entry = _twins.erase(entry);
        }
        return dropped;
    }

private:
    std::map<std::weak_ptr<const Thing>, std::unique_ptr<Twin>, std::owner_less<>> _twins;
};

}  // namespace window
