/*
 * Draws through OpenGL: turns lists of triangles into draw calls, keeps textures with their
 * smaller copies, and sends a finished picture through the effect passes. Begin notes the target's
 * frame buffer and size, which Draw, Copy and Process then read, so it comes first. Draw uploads a
 * whole list at once and walks its batches in order, choosing shader variant, picture, blending
 * and clip for each. On the way it widens `bright`, which Process hands to the passes. Textures to
 * draw with must come from MakeTexture, as Draw looks them up in `pictures`.
 */
#include <unordered_map>

#include "engine/render/gl/copies.h"
#include "engine/render/gl/effect_passes.h"
#include "engine/render/gl/program.h"
#include "engine/render/gl/shaders.h"
#include "engine/render/gpu.h"
#include "engine/render/light.h"
#include "engine/render/screen_size.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

namespace {

class GlGpu : public Gpu {
public:
    GlGpu() {
        // In a window that takes colours for linear ones, this version of OpenGL would brighten them all.
        if (epoxy_has_gl_extension("GL_EXT_sRGB_write_control")) glDisable(GL_FRAMEBUFFER_SRGB_EXT);
        glGenVertexArrays(1, &layout);
        glBindVertexArray(layout);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
        // The vertex array remembers which buffer each attribute reads, and also the index buffer.
        // So both are bound before the attributes are described, and Upload may later refill them
        // without describing them again.
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        auto attribute = [](GLuint place, GLint count, GLenum type, std::size_t offset) {
            glEnableVertexAttribArray(place);
            // Only bytes are normalised: 255 in a colour arrives as 1.0, while floats pass as they
            // are.
            glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                                  reinterpret_cast<void*>(offset));
        };
        attribute(0, 2, GL_FLOAT, offsetof(Vertex, at));
        attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
        attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));

        // Takes the place of a missing picture or lamp buffer, since multiplying by it changes
        // nothing.
        white = MakeTexture(1, 1, Pixels::Picture, false);
        const std::uint8_t pixel[] = {255, 255, 255, 255};
        Write(white, 0, 0, 1, 1, pixel);
    }
    // The shader programs go after this body, with the members that own them, so the context must
    // still be current then.
    ~GlGpu() override {
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
        glDeleteVertexArrays(1, &layout);
        Free(white);
    }

    TextureId MakeTexture(int width, int height, Pixels pixels, bool repeats) override {
        GLuint id = 0;
        glGenTextures(1, &id);
        glBindTexture(GL_TEXTURE_2D, id);
        int count = pixels == Pixels::Picture ? Copies::CountFor(width, height) : 1;
        // This storage is fixed in size and number of copies; afterwards only its contents can
        // change, which is why Write uses glTexSubImage2D.
        glTexStorage2D(GL_TEXTURE_2D, count, pixels == Pixels::HalfFloat ? GL_RGBA16F : GL_RGBA8, width, height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        for (auto side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, side, repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        pictures.try_emplace(id, width, height, count);
        return id;
    }

    // Fills the part in the full picture, then in each smaller copy, halving place and size
    // together: 64 by 64 pixels at x = 128 become 32 by 32 at x = 64. Places must divide evenly,
    // or the part would shift in the copies.
    void Write(TextureId id, int x, int y, int width, int height, const std::uint8_t* rgba) override {
        glBindTexture(GL_TEXTURE_2D, id);
        std::vector<std::uint8_t> half;
        for (int size = 0, sizes = Copies::CountFor(width, height);; size++) {
            glTexSubImage2D(GL_TEXTURE_2D, size, x >> size, y >> size, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
            if (size == sizes - 1) break;
            // `rgba` may still point into the old `half`. Halved builds a new vector before the
            // old one is replaced, and the pointer moves on at once.
            half = Halved(width, height, rgba);
            rgba = half.data(), width /= 2, height /= 2;
        }
    }

    // OpenGL may give a freed number to a new texture. An entry left in either map would then lend
    // it the old frame buffer, or the old size and number of copies.
    void Free(TextureId id) override {
        if (auto found = frames.find(id); found != frames.end()) {
            glDeleteFramebuffers(1, &found->second);
            frames.erase(found);
        }
        pictures.erase(id);
        glDeleteTextures(1, &id);
    }

    void Begin(TextureId target, int width, int height, const Colour* clear) override {
        frame = target ? FrameOf(target) : 0;
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glViewport(0, 0, width, height);
        size = {float(width), float(height)};
        // Without a clear colour the target keeps its contents, and `bright` survives. So the
        // scene's bright area is still known when the next target is begun for Process; a clear in
        // between would lose it.
        if (!clear) return;
        bright.reset();
        // Colours in a target are multiplied by their opacity, as the blending expects.
        glClearColor(clear->r * clear->a, clear->g * clear->a, clear->b * clear->a, clear->a);
        glClear(GL_COLOR_BUFFER_BIT);
    }

    void Copy(TextureId from) override {
        bright.reset();
        glBindFramebuffer(GL_READ_FRAMEBUFFER, FrameOf(from));
        int width = int(size.x), height = int(size.y);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        // glReadPixels takes from the read frame buffer, so a later Read needs the present target
        // there again.
        glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    }

    void Draw(const DrawList& list, const View& view, const Lighting& light) override {
        if (list.batches.empty()) return;
        glBindVertexArray(layout);
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, light.lamps ? light.lamps : white);
        glActiveTexture(GL_TEXTURE0);
        Upload(GL_ARRAY_BUFFER, vertices, list.vertices);
        Upload(GL_ELEMENT_ARRAY_BUFFER, indices, list.indices);
        glEnable(GL_BLEND);
        // Light above 1 in even one channel can lift anything beyond white, so the whole target
        // counts.
        if (std::max({light.everywhere.r, light.everywhere.g, light.everywhere.b}) > 1) bright = Rect{0, 0, 1, 1};
        const Program* program = nullptr;
        for (auto& batch : list.batches) {
            bool hasLook = batch.look != Look{};
            bool isSmall = size.y < screenSize.y / 2 && batch.blend == Blend::Normal;  // what shines has no fine lines
            // Process multiplies the picture by the lamps, so the shader divides what they should
            // not change by them first. Where they double the light, an emission of 0.8 is drawn
            // as 0.4 and ends at 0.8 again.
            bool defiesLamps = light.lamps && (batch.look.lit < 1 || Shines(batch));
            auto& wanted = sprites.With({{"LOOK", hasLook},
                                         {"DISSOLVED", batch.look.fade < 1},
                                         {"LIT", defiesLamps},
                                         {"SMALL", isSmall},
                                         {"THROWN", batch.thrown}});
            // Variants live in a map that never moves them, so equal addresses mean the same
            // program, and its uniforms for this list are already set.
            if (std::exchange(program, &wanted) != &wanted) {
                Use(wanted, view, light.everywhere);
                // The light must count once. With a look, the fragment shader applies it after
                // greying, so the corners leave it out. As LOOK is one of the switches, this can't
                // differ between batches that share a program.
                SetColour(wanted["onCorners"], hasLook ? Colour{} : light.everywhere);
            }
            auto texture = batch.texture ? batch.texture : white;
            auto& copies = pictures.at(texture);
            if (hasLook) SetLook(wanted, batch.look, copies.size);
            if (batch.thrown) SetThrown(wanted, *batch.thrown, light.everywhere);
            glBindTexture(GL_TEXTURE_2D, texture);
            SetBlend(batch.blend);
            SetClip(batch.clip, view);
            if (Shines(batch)) Brighten(list, batch, view);
            DrawTriangles(list, batch, view, copies);
        }
        // A clip left on would also cut the next Begin's clear and Copy's transfer.
        glDisable(GL_SCISSOR_TEST);
    }

    void Process(TextureId from, int width, int height, TextureId lamps, const PostProcessing& effects,
                 Vec2 cameraMove) override {
        glBindVertexArray(layout);
        passes.Run({from, 0, {float(width), float(height)}, lamps}, effects, cameraMove, bright.value_or(Rect{}),
                   {0, frame, size});
        calls++;
    }

    std::vector<std::uint8_t> Read(int width, int height) override {
        std::vector<std::uint8_t> upsideDown(std::size_t(width) * height * 4), pixels(upsideDown.size());
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
        auto row = std::size_t(width) * 4;
        // OpenGL gives the lowest row first. Of three rows, the last one read becomes row 0.
        for (int y = 0; y < height; y++) std::copy_n(&upsideDown[row * (height - 1 - y)], row, &pixels[row * y]);
        return pixels;
    }

private:
    // Each new pixel is the mean of two by two, channel by channel. The 2 rounds to nearest: 0, 0,
    // 0 and 255 give 257 / 4 = 64. As colours are already multiplied by opacity, clear pixels
    // don't tint their neighbours. An odd last row or column is dropped.
    static std::vector<std::uint8_t> Halved(int width, int height, const std::uint8_t* rgba) {
        std::vector<std::uint8_t> half;
        half.reserve(std::size_t(width / 2) * (height / 2) * 4);
        auto row = std::size_t(width) * 4;
        for (int y = 0; y < height / 2; y++)
            for (auto *at = rgba + row * 2 * y, *end = at + std::size_t(width / 2) * 8; at < end; at += 8)
                for (auto* part = at; part < at + 4; part++)
                    half.push_back(std::uint8_t((part[0] + part[4] + part[row] + part[row + 4] + 2) / 4));
        return half;
    }

    // Gives the buffer new storage each time, so the driver need not wait for earlier draws that
    // still read the old data. For indices, `layout` must be bound, as that binding belongs to it.
    template<class T>
    static void Upload(GLenum kind, GLuint buffer, const std::vector<T>& data) {
        glBindBuffer(kind, buffer);
        glBufferData(kind, GLsizeiptr(data.size() * sizeof(T)), data.data(), GL_STREAM_DRAW);
    }
    // Uniforms stay with their program, which may have last served another view or light. Those
    // that a variant lacks have the place -1, which OpenGL ignores. The sampler `picture` needs no
    // line, as samplers start at unit 0.
    void Use(const Program& program, const View& view, const Colour& everywhere) const {
        glUseProgram(program.id);
        glUniform4f(program["axes"], view.x.x, view.x.y, view.y.x, view.y.y);
        glUniform2f(program["offset"], view.offset.x, view.offset.y);
        glUniform1i(program["lamps"], 1);
        SetColour(program["everywhere"], everywhere);
    }
    static void SetColour(GLint place, const Colour& colour) { glUniform3f(place, colour.r, colour.g, colour.b); }
    static void SetLook(const Program& program, const Look& look, Vec2 whole) {
        glUniform2f(program["whole"], whole.x, whole.y);
        glUniform1f(program["grey"], look.grey);
        // With a fade of 0.4 this is 0.6: grain below 0.56 vanishes, above 0.66 it stays, and
        // between them it is partly clear.
        glUniform1f(program["dissolved"], 1 - look.fade);
        glUniform1f(program["lit"], look.lit);
        SetColour(program["emission"], look.emission);
    }
    void SetThrown(const Program& program, const Thrown& thrown, const Colour& light) {
        auto [r, g, b, a] = thrown.tint;
        // Of the batch's own picture, the THROWN shader keeps only the opacity, so light on the
        // corners would be lost. It goes into this tint instead.
        glUniform4f(program["thrownTint"], r * a * light.r, g * a * light.g, b * a * light.b, a);
        glUniform4f(program["thrownAxes"], thrown.x.x, thrown.x.y, thrown.y.x, thrown.y.y);
        glUniform2f(program["thrownOffset"], thrown.offset.x, thrown.offset.y);
        glUniform1i(program["thrown"], 2);
        glActiveTexture(GL_TEXTURE2);
        glBindTexture(GL_TEXTURE_2D, thrown.picture);
        pictures.at(thrown.picture).Use(Copies::chosenByCard);
        // Back to unit 0, or the batch's own picture would be bound to unit 2.
        glActiveTexture(GL_TEXTURE0);
    }
    /// Neighbours that take the same copy of the picture go out in one call; mostly, that is all of them.
    void DrawTriangles(const DrawList& list, const DrawList::Batch& batch, const View& view, Copies& copies) {
        constexpr float large = 2000;  // pixels, of the quad that it halves
        auto x = view.x * size * 0.5f, y = view.y * size * 0.5f;
        // Pixels that one square unit of the list covers. In a target of 1000 by 500 with the
        // plain view, that is 500 * 250 = 125000, so a quad of 0.1 by 0.1 has 1250 and is small,
        // while 0.2 by 0.1 has 2500 and is not.
        float pixels = std::abs(x.x * y.y - x.y * y.x);
        auto corner = [&](std::uint32_t i) -> auto& { return list.vertices[list.indices[i]]; };
        auto isSmall = [&](std::uint32_t i) {
            auto one = corner(i + 1).at - corner(i).at, two = corner(i + 2).at - corner(i).at;
            // The cross product is twice the triangle's area, which is the area of the quad.
            return std::abs(one.x * two.y - one.y * two.x) * pixels < large;
        };
        auto copyFor = [&](std::uint32_t i) { return copies.For(corner(i), corner(i + 1), corner(i + 2), x, y); };
        auto end = batch.first + batch.count;
        for (auto from = batch.first, to = from; from < end; from = to) {
            int copy = isSmall(from) ? Copies::chosenByCard : copyFor(from);
            // Takes at least one triangle, so the loop always advances, and relies on a count that
            // is a multiple of 3. Only neighbours are joined, so the order that blending depends
            // on stays.
            do to += 3;
            while (to < end && (copy == Copies::chosenByCard ? isSmall(to) : copyFor(to) == copy));
            copies.Use(copy);
            glDrawElements(GL_TRIANGLES, GLsizei(to - from), GL_UNSIGNED_INT,
                           reinterpret_cast<void*>(std::size_t(from) * sizeof(std::uint32_t)));
            calls++;
        }
    }
    // Widens `bright` to hold every corner of the batch, turned from -1 to 1 into 0 to 1. The
    // first corner starts the area by itself, so the origin isn't drawn in. Clips are not
    // considered, so it may reach beyond what is visible.
    void Brighten(const DrawList& list, const DrawList::Batch& batch, const View& view) {
        for (auto i = batch.first; i < batch.first + batch.count; i++) {
            auto at = (view.Apply(list.vertices[list.indices[i]].at) + Vec2{1, 1}) * 0.5f;
            auto low = bright ? bright->Low() : at, high = bright ? bright->High() : at;
            bright = Rect::Between({std::min(low.x, at.x), std::min(low.y, at.y)},
                                   {std::max(high.x, at.x), std::max(high.y, at.y)});
        }
    }
    static void SetBlend(Blend blend) {
        if (blend == Blend::Normal) glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        if (blend == Blend::Add) glBlendFunc(GL_ONE, GL_ONE);
        // Multiplies the colours but leaves the target's opacity alone.
        if (blend == Blend::Multiply) glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
    }
    void SetClip(const std::optional<Rect>& clip, const View& view) const {
        // The clip of the batch before would otherwise still hold.
        if (!clip) return glDisable(GL_SCISSOR_TEST);
        auto low = (view.Apply(clip->Low()) + Vec2{1, 1}) * size * 0.5f,
             high = (view.Apply(clip->High()) + Vec2{1, 1}) * size * 0.5f;
        glEnable(GL_SCISSOR_TEST);
        // From -0.5 to 0.5 across 800 pixels gives a start of 200 and a width of 400. glScissor
        // refuses negative sizes and would keep the former clip, hence the limit at 0.
        glScissor(int(std::lround(low.x)), int(std::lround(low.y)), std::max(0, int(std::lround(high.x - low.x))),
                  std::max(0, int(std::lround(high.y - low.y))));
    }
    GLuint FrameOf(TextureId texture) {
        // A new entry starts as 0, which OpenGL never hands out as a name, so 0 means that none
        // was made yet.
        auto& frame = frames[texture];
        if (frame) return frame;
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
        return frame;
    }

    Variants sprites{shader::spriteVertex, shader::spriteFragment};
    // Its programs compile before the constructor's body runs, while `sprites` compiles each
    // variant when Draw first asks for it.
    EffectPasses passes;
    GLuint layout = 0, vertices = 0, indices = 0, frame = 0;
    TextureId white = 0;
    // Of the present target, in pixels.
    Vec2 size;
    std::optional<Rect> bright;  // since the target was cleared: all that may exceed white, in parts of it
    std::unordered_map<TextureId, Copies> pictures;
    std::unordered_map<TextureId, GLuint> frames;  // one frame buffer a target texture
};

}  // namespace

/// Drivers borrow megabytes for each frame. If they went back to the system every time, getting them again would take
/// longer than drawing.
static void KeepMemory() {
#ifdef __GLIBC__
    // Blocks below 32 MiB come from the heap, not from mappings that go back as soon as they are
    // freed. The heap's free end is returned only beyond 64 MiB.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
#endif
}

std::unique_ptr<Gpu> MakeGlGpu() {
    // Holds for the whole process, and comes first so that it also covers what the constructor's
    // shaders and buffers borrow.
    KeepMemory();
    return std::make_unique<GlGpu>();
}

}  // namespace engine
