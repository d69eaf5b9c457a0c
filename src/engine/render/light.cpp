/*
 * Gathers the enabled lights into what a camera needs to light its picture. Lights enter and leave
 * one shared list as they are enabled and disabled. DrawLights first sums the global ones, then
 * paints the point ones as added discs and rings into a small texture, in proportion to that sum.
 * LitAreas works out separately, without drawing, where those lamps reach, and skips the same
 * lamps as Paint does.
 */
#include "engine/render/light.h"

#include "engine/names/register.h"
#include "engine/render/camera.h"
#include "engine/render/sprite.h"
#include "engine/reset.h"

namespace engine {

// Borrowed pointers: a light must leave through OnDisable before it is destroyed, or the loops
// below would follow a dangling one.
static std::vector<Light*> lights;
void Light::OnEnable() { lights.push_back(this); }
void Light::OnDisable() { std::erase(lights, this); }

/// From full light on the left to none on the right.
static std::shared_ptr<Sprite> MakeFading() {
    Picture fading{256, 1, {}};
    for (int x = 0; x < fading.width; x++) {
        float left = 1 - (float(x) + 0.5f) / float(fading.width);
        fading.rgba.insert(fading.rgba.end(), 4, std::uint8_t(left * left * 255 + 0.5f));
    }
    return Sprite::FromPicture("fading light", fading);
}

static std::shared_ptr<Sprite> fading;
static std::unique_ptr<Texture> lamplight;  // small: light has no sharp edges
static const bool UNNAMED = AtReset([] {
    fading.reset();
    lamplight.reset();
});

static Colour Strength(const Light& light) {
    auto [r, g, b, a] = light.colour;
    return {r * light.intensity, g * light.intensity, b * light.intensity};
}

/// A disc of full light and a fading ring around it, in slices. As bright as it seems beside the light from everywhere.
static void Paint(const Light& light, const Colour& everywhere, DrawList& list) {
    if (light.intensity == 0) return;
    constexpr int slices = 48;
    if (!fading) fading = MakeFading();
    auto& uv = fading->Uv();
    // The inner max keeps the upper bound of clamp from falling below the lower one when outer is
    // negative, which would be undefined.
    float outer = light.outerRadius, inner = std::clamp(light.innerRadius, 0.0f, std::max(outer, 0.0f));
    if (outer <= 0) return;
    Look shine;
    auto [r, g, b, a] = Strength(light);
    // No division by zero, as DrawLights lifts each channel to at least 1/256 first. Red 2 where
    // everywhere has 0.5 becomes 4.
    shine.emission = {r / everywhere.r, g / everywhere.g, b / everywhere.b};
    auto centre = light.object().Position().xy();
    auto edge = [](int slice) {
        float angle = float(slice) * 2 * pi / slices;
        return Vec2{std::cos(angle), std::sin(angle)};
    };
    Vec2 full{uv.x, uv.Centre().y}, none{uv.x + uv.width, full.y};
    for (int slice = 0; slice < slices; slice++) {
        auto from = edge(slice), to = edge(slice + 1);
        Vec2 a = centre + from * inner, b = centre + to * inner;
        if (inner > 0)
            list.Add(fading->Page(), {{centre, a, b, centre}, {full, full, full, full}, {0, 0, 0, 255}}, shine,
                     Blend::Add);
        list.Add(fading->Page(),
                 {{a, centre + from * outer, centre + to * outer, b}, {full, none, none, full}, {0, 0, 0, 255}}, shine,
                 Blend::Add);
    }
}

static Colour Everywhere() {
    Colour sum{0, 0, 0, 1};
    bool isDay = true;
    for (auto* light : lights) {
        if (light->kind != LightKind::Global) continue;
        isDay = false;
        auto more = Strength(*light);
        sum = {sum.r + more.r, sum.g + more.g, sum.b + more.b};
    }
    // A global light of intensity 0 still ends the day: the sum is then black, not the default
    // colour.
    return isDay ? Colour{} : sum;
}

Lighting DrawLights(const Camera& camera) {
    Lighting all{Everywhere()};
    for (auto* part : {&all.everywhere.r, &all.everywhere.g, &all.everywhere.b})
        *part = std::max(*part, 1 / 256.0f);  // lamps are measured by it
    static DrawList list;
    list.Clear();
    for (auto* light : lights)
        if (light->kind == LightKind::Point) Paint(*light, all.everywhere, list);
    if (list.batches.empty()) return all;
    // Half floats hold the ratios from Paint, which can go far above 1 in the dark. One texture
    // serves all cameras, so the next call with lamps overwrites what this one returned.
    if (!lamplight) lamplight = std::make_unique<Texture>(320, 180, Gpu::Pixels::HalfFloat);
    static const Colour unchanged;
    gpu->Begin(lamplight->id, lamplight->width, lamplight->height, &unchanged);
    gpu->Draw(list, camera.GetView());
    all.lamps = lamplight->id;
    return all;
}

/// In upright strips, each as high as all lamps that reach into it.
std::vector<Rect> LitAreas(const Camera& camera) {
    auto view = camera.GetView();
    std::vector<Rect> lamps;
    std::set<float> edges;
    for (auto* light : lights) {
        if (light->kind != LightKind::Point || light->intensity == 0 || light->outerRadius <= 0) continue;
        auto centre = view.Apply(light->object().Position().xy());
        // Half the width and height of the circle's box after the view has turned and scaled it:
        // radius 3 with scales 0.1 and 0.2, unturned, reaches 0.3 and 0.6.
        auto reach = Vec2{std::hypot(view.x.x, view.y.x), std::hypot(view.x.y, view.y.y)} * light->outerRadius;
        reach = reach + Vec2{0.01f, 0.01f};  // the buffer is small
        auto inside = [](Vec2 p) { return Vec2{std::clamp(p.x, -1.0f, 1.0f), std::clamp(p.y, -1.0f, 1.0f)}; };
        lamps.push_back(Rect::Between(inside(centre - reach), inside(centre + reach)));
        edges.insert({lamps.back().x, lamps.back().High().x});
    }
    std::vector<Rect> strips;
    for (auto edge = edges.begin(); edge != edges.end() && std::next(edge) != edges.end(); ++edge) {
        // Starts inside out, so that a strip without lamps fails the test below. Lamps from -0.5
        // to 0.1 and from -0.1 to 0.4 make three strips, the middle one as high as both together.
        float left = *edge, right = *std::next(edge), foot = 1, top = -1;
        for (auto& lamp : lamps)
            if (lamp.x <= left && lamp.High().x >= right)
                foot = std::min(foot, lamp.y), top = std::max(top, lamp.High().y);
        if (foot < top) strips.push_back(Rect::Between({left, foot}, {right, top}));
    }
    return strips;
}

REGISTER(engine::Light)

}  // namespace engine
