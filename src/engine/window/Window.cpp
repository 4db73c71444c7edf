#include "engine/window/Window.h"

#define GL_GLEXT_PROTOTYPES
#include <GL/glcorearb.h>
#include <SDL.h>
#include <png.h>

#include "engine/interface/Interface.h"

namespace window {

namespace {
constexpr auto VERTEX_SHADER = R"(#version 330 core
uniform vec2 pixels;
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 texturePoint;
layout(location = 2) in vec4 color;
out vec2 point;
out vec4 tint;
void main() {
    gl_Position = vec4(at / pixels * 2.0 - 1.0, 0.0, 1.0);
    point = texturePoint;
    tint = color;
})";
constexpr auto FRAGMENT_SHADER = R"(#version 330 core
uniform sampler2D image;
in vec2 point;
in vec4 tint;
out vec4 color;
void main() { color = texture(image, point) * tint; })";

void Check(bool isGood, std::string_view what) {
    if (!isGood) throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError()));
}

void AddShader(GLuint program, GLenum kind, const char* text) {
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);
}

void UseField(GLuint index, GLint size, GLenum type, GLboolean isShare, std::size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, size, type, isShare, sizeof(Batches::Vertex), reinterpret_cast<const void*>(offset));
}
}  // namespace

Window::Window(ui::Interface& interface, const glm::ivec2& pixels) : _interface(interface), _pixels(pixels) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    Check(SDL_Init(SDL_INIT_VIDEO) == 0, "there is no screen");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    _window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, pixels.x, pixels.y,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    Check(_window, "there is no window");
    _context = SDL_GL_CreateContext(_window);
    Check(_context, "there is no OpenGL 3.3");
    _interface.SetPixels(pixels);

    _program = glCreateProgram();
    AddShader(_program, GL_VERTEX_SHADER, VERTEX_SHADER);
    AddShader(_program, GL_FRAGMENT_SHADER, FRAGMENT_SHADER);
    glLinkProgram(_program);
    glGenVertexArrays(1, &_fields);
    glBindVertexArray(_fields);
    glGenBuffers(1, &_buffer);
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    UseField(0, 2, GL_FLOAT, GL_FALSE, offsetof(Batches::Vertex, at));
    UseField(1, 2, GL_FLOAT, GL_FALSE, offsetof(Batches::Vertex, texture));
    UseField(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Batches::Vertex, color));
    glGenBuffers(1, &_corners);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _corners);
    _batches = std::make_unique<Batches>();
}

Window::~Window() {
    _batches.reset();
    SDL_GL_DeleteContext(_context);
    SDL_DestroyWindow(_window);
    SDL_Quit();
}

// ---- input

glm::vec2 Window::ToUnits(float x, float y) const {
    return (glm::vec2(x, 1 - y) - .5f) * _interface.Size();  // both are shares of the window
}

bool Window::TakeInput() {
    constexpr int MOUSE = -1;
    auto mouseAt = [this](int x, int y) { return ToUnits(float(x) / float(_pixels.x), float(y) / float(_pixels.y)); };
    for (SDL_Event event; SDL_PollEvent(&event);) switch (event.type) {
            case SDL_QUIT: return false;
            case SDL_WINDOWEVENT:
                if (event.window.event != SDL_WINDOWEVENT_SIZE_CHANGED) break;
                _pixels = {std::max(event.window.data1, 1), std::max(event.window.data2, 1)};
                _interface.SetPixels(_pixels);
                _drawnAt = ~0ull;
                break;
            case SDL_MOUSEBUTTONDOWN: _interface.Press(MOUSE, mouseAt(event.button.x, event.button.y)); break;
            case SDL_MOUSEBUTTONUP: _interface.Release(MOUSE); break;
            case SDL_MOUSEMOTION:
                _interface.Hover(mouseAt(event.motion.x, event.motion.y));
                _interface.Move(MOUSE, mouseAt(event.motion.x, event.motion.y));
                break;
            case SDL_FINGERDOWN:
                _interface.Press(int(event.tfinger.fingerId), ToUnits(event.tfinger.x, event.tfinger.y));
                break;
            case SDL_FINGERUP: _interface.Release(int(event.tfinger.fingerId)); break;
            case SDL_FINGERMOTION:
                _interface.Move(int(event.tfinger.fingerId), ToUnits(event.tfinger.x, event.tfinger.y));
                break;
            case SDL_TEXTINPUT: _interface.Type(event.text.text); break;
            case SDL_KEYDOWN:
                if (event.key.keysym.sym == SDLK_BACKSPACE) _interface.Erase();
                break;
        }
    return true;
}

// ---- drawing

void Window::Upload(const ui::ImagePointer& image) {
    std::erase_if(_textures, [](auto& entry) {
        if (entry.first.expired()) glDeleteTextures(1, &entry.second);
        return entry.first.expired();
    });
    auto& texture = _textures[image];
    if (texture) return;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image->width, int(image->size.y), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image->pixels.data());
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void Window::Draw(const ui::Color& background) {
    glUseProgram(_program);
    glBindVertexArray(_fields);
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (std::exchange(_drawnAt, engine::SceneObject::Changes()) != engine::SceneObject::Changes()) {
        _batches->Collect(_interface, _pixels);
        for (auto& batch : _batches->batches)
            if (batch.image) Upload(batch.image);
        auto& vertices = _batches->vertices;
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof vertices[0]), vertices.data(),
                     GL_STREAM_DRAW);
        if (vertices.size() / 4 > _capacity) {
            _capacity = vertices.size() / 2;
            std::vector<std::uint32_t> corners;
            for (std::uint32_t i = 0; i < _capacity; ++i)
                for (std::uint32_t corner : {0, 1, 2, 0, 2, 3}) corners.push_back(4 * i + corner);
            glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners.size() * 4), corners.data(), GL_STATIC_DRAW);
        }
    }
    glViewport(0, 0, _pixels.x, _pixels.y);
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glUniform2f(glGetUniformLocation(_program, "pixels"), float(_pixels.x), float(_pixels.y));
    std::size_t begin = 0;
    for (auto& batch : _batches->batches) {
        glBindTexture(GL_TEXTURE_2D, batch.image ? _textures[batch.image] : _batches->atlas.Texture());
        glDrawElements(GL_TRIANGLES, GLsizei((batch.end - begin) / 4 * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(begin / 4 * 6 * 4));
        begin = batch.end;
    }
    SDL_GL_SwapWindow(_window);
}

void Window::SavePicture(const std::string& path) {
    std::vector<std::uint8_t> pixels(std::size_t(_pixels.x) * std::size_t(_pixels.y) * 4);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadBuffer(GL_FRONT);
    glReadPixels(0, 0, _pixels.x, _pixels.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.width = unsigned(_pixels.x);
    file.height = unsigned(_pixels.y);
    file.format = PNG_FORMAT_RGBA;
    Check(png_image_write_to_file(&file, path.c_str(), 0, pixels.data(), -_pixels.x * 4, nullptr),
          "cannot write " + path);
}

}  // namespace window
