#pragma once
#include "engine/render/gl/program.h"
#include "engine/render/gl/shaders.h"
#include "engine/render/post_processing.h"

namespace engine {

/// The way of the scene's picture to the window: blur, glow, then all that looks at single pixels. Blur and glow take
/// passes of their own, and only while they are on.
class EffectPasses {
public:
    EffectPasses();
    ~EffectPasses();

    struct Picture {
        GLuint texture = 0, frame = 0;
        Vec2 size;
        GLuint lamps = 0;  ///< The picture that is still to brighten this one; 0 for none.
    };
    /// `cameraMove` is in parts of the picture, as is `bright`, the area that holds all that exceeds white.
    void Run(const Picture& from, const PostProcessing&, Vec2 cameraMove, Rect bright, const Picture& into);

private:
    /// A picture between two passes.
    struct Buffer : Picture {
        Buffer() = default;
        Buffer(const Buffer&) = delete;
        ~Buffer();
        void Fit(Vec2 wanted, GLenum pixels = GL_RGBA16F);
    };
    static void Pass(const Program&, const Picture& from, const Picture& into);
    const Program& Smaller(bool isLit = false, float threshold = 0, float strength = 1);
    const Picture& Blur(const Picture& from, float radius);
    void Grade(const ColourCurves&);
    Vec2 Glow(const Picture& from, const Bloom&, Rect bright);
    void Finish(const Picture& from, const PostProcessing&, Vec2 cameraMove, bool glows, const Picture& into);

    static constexpr int glowSizes = 3;  // each a quarter of the one before
    GLuint plain = 0;                    // a sampler that takes each pixel alone, without its neighbours
    Buffer halves[2], blurred[2], glow[glowSizes], curves, grades;
    Program larger{shader::wholeVertex, shader::largerFragment}, blur{shader::wholeVertex, shader::blurFragment},
        grade{shader::wholeVertex, shader::gradeFragment};
    Variants smaller{shader::wholeVertex, shader::smallerFragment},
        finishes{shader::finishVertex, shader::finishFragment};
};

}  // namespace engine
