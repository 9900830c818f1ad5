#pragma once

#include <cstddef>
#include <string>
#include <utility>
#include <vector>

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
using Sampler = Handle<glGenSamplers, glDeleteSamplers>;
using Buffer = Handle<glGenBuffers, glDeleteBuffers>;
using VertexArray = Handle<glGenVertexArrays, glDeleteVertexArrays>;
using Framebuffer = Handle<glGenFramebuffers, glDeleteFramebuffers>;

// Of the texture that is bound.
void SetSampling(GLint smaller, GLint larger, GLint wrap);
// Left bound; its edges do not repeat.
Texture MakeTexture(GLenum format, GLsizei width, GLsizei height, GLint filter);
// One input of the vertex shader, from the bound buffer; bytes count as 0..1.
void SetVertexField(GLuint index, GLint count, GLenum type, size_t stride, size_t offset);
void SetEnabled(GLenum ability, bool on);

// Leaves the buffer bound.
template <class T> void Fill(GLenum target, GLuint buffer, const std::vector<T>& values, GLenum usage) {
    glBindBuffer(target, buffer);
    glBufferData(target, static_cast<GLsizeiptr>(values.size() * sizeof(T)), values.data(), usage);
}

// A pair of shaders. Throws std::runtime_error with the compiler's words when they do not build.
class Program {
public:
    Program(const std::string& vertexSource, const std::string& fragmentSource);

    ~Program() { glDeleteProgram(name); }

    Program(const Program&) = delete;

    void Use() const { glUseProgram(name); }

    GLint Uniform(const char* uniformName) const { return glGetUniformLocation(name, uniformName); }

    struct Input {
        std::string name;
        GLenum type;
        GLint place;
    };
    std::vector<Input> GetInputs() const;  // the uniforms that it uses

    // Which of the buffers that are bound for uniforms a block reads; nothing when the shaders do not use it.
    void BindBlock(const char* blockName, GLuint index) const;

private:
    GLuint name;
};

}  // namespace engine::gl
