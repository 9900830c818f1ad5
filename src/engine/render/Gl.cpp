#include "engine/render/Gl.h"

#include <stdexcept>
#include <string>

namespace engine::gl {

static void AttachShader(GLuint program, GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    char text[2048] = "";
    if (good == 0) glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    glDeleteShader(shader);  // stays alive as long as the program
    if (good == 0) throw std::runtime_error(std::string("A shader does not compile: ") + text);
}

Program::Program(const std::string& vertexSource, const std::string& fragmentSource)
    : name(glCreateProgram()) {
    AttachShader(name, GL_VERTEX_SHADER, vertexSource.c_str());
    AttachShader(name, GL_FRAGMENT_SHADER, fragmentSource.c_str());
    glLinkProgram(name);
    GLint good = 0;
    glGetProgramiv(name, GL_LINK_STATUS, &good);
    if (good != 0) return;
    char text[2048] = "";
    glGetProgramInfoLog(name, sizeof text, nullptr, text);
    throw std::runtime_error(std::string("Shaders do not fit together: ") + text);
}

std::vector<Program::Input> Program::GetInputs() const {
    GLint count = 0;
    glGetProgramiv(name, GL_ACTIVE_UNIFORMS, &count);
    std::vector<Input> inputs;
    for (GLint i = 0; i < count; ++i) {
        char text[128] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(name, static_cast<GLuint>(i), sizeof text, nullptr, &size, &type, text);
        inputs.push_back({text, type, Uniform(text)});
    }
    return inputs;
}

void Program::BindBlock(const char* blockName, GLuint index) const {
    const GLuint block = glGetUniformBlockIndex(name, blockName);
    if (block != GL_INVALID_INDEX) glUniformBlockBinding(name, block, index);
}

void SetSampling(GLint smaller, GLint larger, GLint wrap) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, larger);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

Texture MakeTexture(GLenum format, GLsizei width, GLsizei height, GLint filter) {
    Texture texture = Texture::Make();
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, format, width, height);
    SetSampling(filter, filter, GL_CLAMP_TO_EDGE);
    return texture;
}

void SetVertexField(GLuint index, GLint count, GLenum type, size_t stride, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, type, type == GL_UNSIGNED_BYTE, static_cast<GLsizei>(stride),
                          reinterpret_cast<const void*>(offset));
}

void SetEnabled(GLenum ability, bool on) { on ? glEnable(ability) : glDisable(ability); }

}  // namespace engine::gl
