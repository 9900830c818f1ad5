#pragma once

#include <utility>

#include <GLES3/gl3.h>

// Thin owners of OpenGL ES 3 objects. All of it needs the context that Window made, also to be destroyed.
namespace engine::gl {

// One object of OpenGL; empty until made.
template <auto Generate, auto Delete> class Handle {
public:
    static Handle Make() {
        Handle made;
        Generate(1, &made.name);
        return made;
    }

    Handle() = default;

    Handle(Handle&& other) noexcept : name(std::exchange(other.name, 0)) {}

    Handle& operator=(Handle&& other) noexcept {
        std::swap(name, other.name);
        return *this;
    }

    ~Handle() {
        if (name != 0) Delete(1, &name);
    }

    operator GLuint() const { return name; }

private:
    GLuint name = 0;
};

using Texture = Handle<glGenTextures, glDeleteTextures>;
using Buffer = Handle<glGenBuffers, glDeleteBuffers>;
using VertexArray = Handle<glGenVertexArrays, glDeleteVertexArrays>;
using Framebuffer = Handle<glGenFramebuffers, glDeleteFramebuffers>;
using Renderbuffer = Handle<glGenRenderbuffers, glDeleteRenderbuffers>;

// A pair of shaders. Throws std::runtime_error with the compiler's words when they do not build.
class Program {
public:
    Program(const char* vertexSource, const char* fragmentSource);

    ~Program() { glDeleteProgram(name); }

    Program(const Program&) = delete;

    void Use() const { glUseProgram(name); }

    GLint Uniform(const char* uniformName) const { return glGetUniformLocation(name, uniformName); }

private:
    GLuint name;
};

}  // namespace engine::gl
