#pragma once
#include <epoxy/gl.h>

#include <map>
#include <stdexcept>
#include <string>
#include <utility>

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

/// A vertex and a fragment shader that work together; ["name"] is where one of their uniforms lies.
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

/// A fragment shader with switches, compiled for each combination when first needed: what is off costs nothing.
class Variants {
public:
    Variants(const char* v, const char* f) : vertex(v), fragment(f) {}
    const Program& With(std::initializer_list<std::pair<const char*, bool>> switches) {
        unsigned wanted = 0;
        for (auto& [name, on] : switches) wanted = wanted * 2 + on;
        auto found = made.find(wanted);
        return found != made.end() ? found->second : Make(wanted, switches);
    }

private:
    const Program& Make(unsigned key, std::initializer_list<std::pair<const char*, bool>> switches) {
        std::string text = "#version 300 es\n";
        for (auto& [name, on] : switches)
            if (on) text += std::string("#define ") + name + "\n";
        return made.try_emplace(key, vertex, (text + fragment).c_str()).first->second;
    }

    const char *vertex, *fragment;
    std::map<unsigned, Program> made;  // by the switches that are on, as bits
};

}  // namespace engine
