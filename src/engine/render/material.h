#pragma once
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/colour.h"
#include "engine/maths/vector.h"
#include "engine/names/describe.h"

namespace engine {

class Sprite;

/// Named values for a shader. Names that the shader doesn't know are kept and ignored.
/// Our sprite shader knows, each neutral by default:
///     _Horizontal    0.15 to 0.2  sway in the wind, growing from the foot up; 0 stands still
///     _UpdateSpeed   0.7 to 1.1   how fast it sways, in scaled time
///     _HorizontalSkew             a constant lean
///     _GrayScale     0 to 1       colour to grey
///     _Fade          1 to 0       whole to dissolved
///     _Lit           1 to 0       as the scene's lights make it, to as bright as it is drawn
///     _EmissionColor              added light, up to 1024
///     _MainTex                    another picture, with an offset and a scale; _Color a tint
class ShaderValues {
public:
    std::map<std::string, float, std::less<>> floats;
    std::map<std::string, Colour, std::less<>> colours;
    std::map<std::string, Vec3, std::less<>> vectors;
    std::map<std::string, std::shared_ptr<Sprite>, std::less<>> textures;

    float GetFloat(std::string_view name, float otherwise = 0) const;
    Colour GetColour(std::string_view name, Colour otherwise = {}) const;
    bool Empty() const { return floats.empty() && colours.empty() && vectors.empty() && textures.empty(); }
    DESCRIBE(ShaderValues, (), (floats, colours, vectors, textures))
};

/// How something is drawn. Assets are shared: whoever writes to one changes all that still hold it.
class Material : public ShaderValues, public std::enable_shared_from_this<Material> {
public:
    std::string name, shader = "sprite";
    Vec2 offset, scale{1, 1};  ///< Of the main picture, for scrolling and for sheets.
    std::set<std::string> keywords;

    bool IsPlain() const { return Empty() && offset == Vec2{} && scale == Vec2{1, 1}; }  ///< Shows a picture as it is.
    /// What offset and scale leave to be seen of a picture, on its page. Where they lead over its edge, it repeats.
    Rect PartOf(Sprite*) const;
    std::shared_ptr<Material> Copy() const;  ///< Remembers the asset it comes from.
    bool IsCopy() const { return origin != nullptr; }
    const Material& Asset() const { return origin ? *origin : *this; }  ///< As it was before anybody wrote to a copy.
    bool ComesFrom(const Material& asset) const { return this == &asset || origin.get() == &asset; }
    static inline int copies = 0;  ///< Made so far.

private:
    std::shared_ptr<const Material> origin;
    DESCRIBE(Material, (ShaderValues), (name, shader, offset, scale))
};

/// The material of one renderer. The first write through Own replaces a shared asset by a private copy.
class MaterialSlot {
public:
    MaterialSlot();
    MaterialSlot(const MaterialSlot&);
    MaterialSlot& operator=(const MaterialSlot&);

    const Material& Get() const { return *material; }
    const std::shared_ptr<Material>& Shared() const { return material; }
    Material& Own();
    /// Used as it is: a copy made by code may serve several renderers. None: plain.
    void Set(std::shared_ptr<Material>);
    void Walk(class Archive&);

private:
    std::shared_ptr<Material> material;
};

}  // namespace engine
