#pragma once
#include <epoxy/gl.h>

#include <stdexcept>
#include <string>

namespace engine {

inline GLuint Compile(GLenum kind, const char* text) {
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char why[1000];
        glGetShaderInfoLog(shader, sizeof why, nullptr, why);
        throw std::runtime_error(std::string("a shader does not compile: ") + why);
    }
    return shader;
}

class Program {
public:
    Program(const char* vertex, const char* fragment) : id(glCreateProgram()) {
        for (auto shader : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
            glAttachShader(id, shader);
            glDeleteShader(shader);
        }
        glLinkProgram(id);
    }
    ~Program() { glDeleteProgram(id); }
    Program(const Program&) = delete;
    GLint operator[](const char* uniform) const { return glGetUniformLocation(id, uniform); }
    const GLuint id;
};

}  // namespace engine
