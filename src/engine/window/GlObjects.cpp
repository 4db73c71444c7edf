#include "engine/window/GlObjects.h"

#include <algorithm>
#include <array>
#include <glm/packing.hpp>
#include <stdexcept>
#include <utility>

namespace window {

namespace {
/// Returns the compiler's messages.
std::string AddShader(GLuint program, GLenum kind, const std::string& text) {
    const char* pieces[] = {"#version 330 core\n", text.c_str()};
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 2, pieces, nullptr);
    glCompileShader(shader);
    std::array<char, 512> remarks{};
    glGetShaderInfoLog(shader, remarks.size(), nullptr, remarks.data());
    glAttachShader(program, shader);
    glDeleteShader(shader);
    return remarks.data();
}

/// Blending leaves colours multiplied by their alpha.
std::uint32_t Plain(std::uint32_t pixel) {
    if (pixel >> 24 == 0xFF) return pixel;
    const glm::vec4 color = glm::unpackUnorm4x8(pixel);
    return color.a == 0 ? 0 : glm::packUnorm4x8({glm::vec3(color) / color.a, color.a});
}

/// A picture of half the size, in which each pixel is the mean of four.
std::vector<std::uint32_t> Halved(const std::uint32_t* pixels, const glm::ivec2& size) {
    constexpr std::uint32_t EVERY_OTHER_BYTE = 0xFF00FF, ROUNDING = 0x020002;
    const glm::ivec2 half = glm::max(size / 2, 1);
    const int right = size.x > 1 ? 1 : 0, below = size.y > 1 ? size.x : 0;
    std::vector<std::uint32_t> halved;
    halved.reserve(std::size_t(half.x) * std::size_t(half.y));
    for (int y = 0; y < half.y; ++y)
        for (int x = 0; x < half.x; ++x) {
            const std::uint32_t* first = pixels + 2 * (std::ptrdiff_t(y) * size.x + x);
            std::uint32_t even = ROUNDING, odd = ROUNDING;
            for (const std::uint32_t pixel : {first[0], first[right], first[below], first[below + right]}) {
                even += pixel & EVERY_OTHER_BYTE;
                odd += pixel >> 8 & EVERY_OTHER_BYTE;
            }
            halved.push_back((even >> 2 & EVERY_OTHER_BYTE) | (odd >> 2 & EVERY_OTHER_BYTE) << 8);
        }
    return halved;
}
}  // namespace

Texture::Texture(const glm::ivec2& size, const std::uint32_t* pixels) : _size(size) {
    Use();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void Texture::Write(const glm::ivec2& corner, const glm::ivec2& size, const std::uint32_t* pixels) {
    Use();
    glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

/// The smaller pictures are made here: for glGenerateMipmap a driver that draws in software compiles shaders, which
/// stalls the frame.
void Texture::SmoothWhenSmall(const std::uint32_t* pixels) {
    if (std::exchange(_isSmoothWhenSmall, true)) return;
    Use();
    std::vector<std::uint32_t> smaller;
    glm::ivec2 size = _size;
    for (GLint level = 1; size != glm::ivec2(1); ++level) {
        smaller = Halved(smaller.empty() ? pixels : smaller.data(), size);
        size = glm::max(size / 2, 1);
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, smaller.data());
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

Program::Program(const std::string& vertexShader, const std::string& fragmentShader) {
    const std::string remarks =
        AddShader(_number, GL_VERTEX_SHADER, vertexShader) + AddShader(_number, GL_FRAGMENT_SHADER, fragmentShader);
    glLinkProgram(_number);
    GLint isLinked = GL_FALSE;
    glGetProgramiv(_number, GL_LINK_STATUS, &isLinked);
    if (!isLinked) throw std::runtime_error("the graphics device refuses a shader: " + remarks);
}

Geometry::Geometry(std::size_t vertexSize, std::initializer_list<Field> fields) {
    glBindVertexArray(_array);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    for (GLuint index = 0; const Field& field : fields) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index++, field.count, field.type, field.type != GL_FLOAT, GLsizei(vertexSize),
                              // NOLINTNEXTLINE(performance-no-int-to-ptr): OpenGL takes an offset as a pointer
                              reinterpret_cast<const void*>(field.offset));
    }
}

void Geometry::SetVertices(std::span<const std::byte> vertices, GLenum usage) {
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size()), vertices.data(), usage);
}

void Geometry::SetIndices(std::span<const std::uint32_t> indices, GLenum usage) {
    glBindVertexArray(_array);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size_bytes()), indices.data(), usage);
}

void Geometry::Draw(std::size_t firstIndex, std::size_t count) const {
    glBindVertexArray(_array);
    glDrawElements(GL_TRIANGLES, GLsizei(count), GL_UNSIGNED_INT,
                   // NOLINTNEXTLINE(performance-no-int-to-ptr): OpenGL takes an offset as a pointer
                   reinterpret_cast<const void*>(firstIndex * sizeof(std::uint32_t)));
}

Target::Target(const glm::ivec2& size, bool hasDepth, int samples) : _size(size) {
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    if (samples > 0) {
        Attach(_sampledColors, GL_RGBA8, GL_COLOR_ATTACHMENT0, samples);
    } else {
        _texture = std::make_unique<Texture>(size);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture->Number(), 0);
    }
    if (hasDepth) Attach(_depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, samples);
}

void Target::Attach(const Storage& storage, GLenum format, GLenum place, int samples) const {
    glBindRenderbuffer(GL_RENDERBUFFER, storage);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, _size.x, _size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, storage);
}

void Target::Use() const {
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glViewport(0, 0, _size.x, _size.y);
}

void Target::CopyInto(const glm::ivec2& corner, const glm::ivec2& size) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame);
    glBlitFramebuffer(0, 0, _size.x, _size.y, corner.x, corner.y, corner.x + size.x, corner.y + size.y,
                      GL_COLOR_BUFFER_BIT, size == _size ? GL_NEAREST : GL_LINEAR);
}

void Target::CopyTo(const Target& other) const {
    other.Use();
    CopyInto({0, 0}, other._size);
}

std::vector<std::uint32_t> Target::ReadPixels(bool isTransparent) const {
    std::vector<std::uint32_t> pixels(std::size_t(_size.x) * std::size_t(_size.y));
    Use();
    glReadPixels(0, 0, _size.x, _size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (auto upper = pixels.begin(), lower = pixels.end() - _size.x; upper < lower; upper += _size.x, lower -= _size.x)
        std::swap_ranges(upper, upper + _size.x, lower);
    if (isTransparent) std::ranges::transform(pixels, pixels.begin(), Plain);
    return pixels;
}

DepthTarget::DepthTarget(int side) : _side(side) {
    glBindTexture(GL_TEXTURE_2D, _texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, side, side, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glBindTexture(GL_TEXTURE_2D, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _texture, 0);
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
}

void DepthTarget::Use() const {
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glViewport(0, 0, _side, _side);
}

void DepthTarget::ReadAt(int unit) const {
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    glBindTexture(GL_TEXTURE_2D, _texture);
    glActiveTexture(GL_TEXTURE0);
}

OnlyWithin::OnlyWithin(const engine::Extent& part, const Target& target) {
    constexpr int MARGIN = 4;  // as far as stretching and filtering carry a change
    const glm::vec2 half = glm::vec2(target.Size()) * .5f;
    const glm::ivec2 low = glm::ivec2((glm::vec2(part.min) + 1.f) * half) - MARGIN;
    const glm::ivec2 high = glm::ivec2((glm::vec2(part.max) + 1.f) * half) + MARGIN;
    glEnable(GL_SCISSOR_TEST);
    glScissor(low.x, low.y, high.x - low.x, high.y - low.y);
}

}  // namespace window
