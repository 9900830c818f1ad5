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

Program::Program(const char* vertexSource, const char* fragmentSource) : name(glCreateProgram()) {
    AttachShader(name, GL_VERTEX_SHADER, vertexSource);
    AttachShader(name, GL_FRAGMENT_SHADER, fragmentSource);
    glLinkProgram(name);
    GLint good = 0;
    glGetProgramiv(name, GL_LINK_STATUS, &good);
    if (good != 0) return;
    char text[2048] = "";
    glGetProgramInfoLog(name, sizeof text, nullptr, text);
    throw std::runtime_error(std::string("Shaders do not fit together: ") + text);
}

}  // namespace engine::gl
