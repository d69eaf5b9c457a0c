#include "engine/render/drawable.h"

#include <bit>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/object/world.h"

namespace engine {

// ---- sorting layers -------------------------------------------------------------------------------------------------

struct LayerNames {
    std::vector<std::string> names{"Default", "Sky", "Drag"};  // by number
    std::vector<int> places{1, 0, 1000};                       // by number; those added later come after "Default"
};
static LayerNames& Layers() {
    static LayerNames layers;
    return layers;
}

SortingLayer::SortingLayer(std::string_view name) {
    auto& [names, places] = Layers();
    number = int(std::ranges::find(names, name) - names.begin());
    if (number < int(names.size())) return;
    names.emplace_back(name);
    places.push_back(number - 1);
}
const std::string& SortingLayer::Name() const { return Layers().names[number]; }
int SortingLayer::Place() const { return Layers().places[number]; }

void SortingLayer::Walk(Archive& archive) {
    auto name = Name();
    archive.Value(name);
    *this = SortingLayer(name);
}

// ---- who is drawn ---------------------------------------------------------------------------------------------------

static std::vector<Drawable*> drawables;
void Drawable::OnEnable() { drawables.push_back(this); }
void Drawable::OnDisable() { std::erase(drawables, this); }

// ---- how it looks ---------------------------------------------------------------------------------------------------

float Drawable::Value(std::string_view name, float neutral) const {
    return values.GetFloat(name, material.Get().GetFloat(name, neutral));
}

Look Drawable::GetLook() const {
    Look look{Value("_GrayScale", 0), Value("_Fade", 1), Value("_Lit", 1)};
    look.emission = values.GetColour("_EmissionColor", material.Get().GetColour("_EmissionColor", {0, 0, 0, 0}));
    return look;
}

// ---- in which order -------------------------------------------------------------------------------------------------

namespace {

/// Compared as two numbers: layer and order, then distance and place in the scene.
struct Key {
    std::uint64_t major, minor;
    auto operator<=>(const Key&) const = default;
};

struct Item {
    Key key;
    const SortingGroup* group;  // if there is one, the item stands for all in it
    std::uint32_t number;       // in `all`; what came first stays first
    bool operator<(const Item& other) const { return key != other.key ? key < other.key : number < other.number; }
    bool operator==(const Item&) const = default;
};

/// Keeps its memory from frame to frame.
class Sorter {
public:
    void Begin(Vec3 e, Vec3 f) {
        eye = e;
        forward = f;
        all.clear();
        top.clear();
        inGroups.clear();
    }

    void Add(const Drawable& drawable, const DrawList::Part& picture) {
        auto* group = drawable.ignoresGroup ? nullptr : drawable.group.Of(drawable.object());
        auto key = KeyOf(drawable.sortingLayer, drawable.sortingOrder, drawable.object());
        ListFor(group).push_back({key, nullptr, std::uint32_t(all.size())});
        all.push_back({&drawable, picture});
    }
    std::vector<Painted>& Sorted() {
        sorted.clear();
        if (top != before) {
            before = inOrder = top;
            std::sort(inOrder.begin(), inOrder.end());
        }
        Flatten(inOrder);
        return sorted;
    }

private:
    Key KeyOf(SortingLayer layer, int order, const Object& object) const {
        auto distance = std::bit_cast<std::uint32_t>(Dot(object.Position() - eye, forward) + 0.0f);
        if (distance >> 31 == 0) distance = 0x7FFFFFFF - distance;  // far first
        return {std::uint64_t(layer.Place()) << 32 | (std::uint32_t(order) ^ 0x80000000u),
                std::uint64_t(distance) << 32 | object.SceneOrder()};
    }

    /// A group takes its own place among its neighbours when the first of its members comes.
    std::vector<Item>& ListFor(const SortingGroup* group) {
        if (!group) return top;
        auto [members, isNew] = inGroups.try_emplace(group);
        if (isNew) {
            ListFor(group->Outer())
                .push_back({KeyOf(group->sortingLayer, group->sortingOrder, group->object()), group,
                            std::uint32_t(all.size())});
        }
        return inGroups[group];
    }
    void Flatten(std::vector<Item>& items) {
        if (!std::is_sorted(items.begin(), items.end())) std::sort(items.begin(), items.end());
        for (auto& item : items)
            if (item.group)
                Flatten(inGroups[item.group]);
            else
                sorted.push_back(all[item.number]);
    }

    Vec3 eye, forward;
    std::vector<Painted> all, sorted;
    std::vector<Item> top;
    std::vector<Item> before, inOrder;  // the last frame's: mostly, nobody has changed places
    std::unordered_map<const SortingGroup*, std::vector<Item>> inGroups;
};

}  // namespace

static DrawList::Part Drawn(Drawable& drawable, DrawList& pictures) {
    auto part = pictures.Record([&] { Guard([&] { drawable.Paint(pictures); }, &drawable); });
    float alpha = 1;
    for (auto* group = drawable.alphaGroup.Of(drawable.object()); group; group = group->Outer()) alpha *= group->alpha;
    if (alpha == 1) return part;
    for (auto i = part.vertex; i < part.vertexEnd; i++) {
        auto& own = pictures.vertices[i].colour[3];
        own = std::uint8_t(std::clamp(alpha, 0.0f, 1.0f) * float(own) + 0.5f);
    }
    return part;
}

/// Everything is painted in the order in which it lies in memory, and only its picture moves to its place: with
/// thousands of things, that takes half the time.
std::vector<Painted>& PaintSorted(LayerMask mask, Vec3 eye, Vec3 forward, DrawList& pictures) {
    static Sorter sorter;
    sorter.Begin(eye, forward);
    for (auto* drawable : drawables)
        if (mask.Contains(drawable->object().layer)) sorter.Add(*drawable, Drawn(*drawable, pictures));
    return sorter.Sorted();
}

REGISTER(engine::SortingGroup)
REGISTER(engine::AlphaGroup)

}  // namespace engine
