#include "engine/render/sprite.h"

#include <atomic>
#include <thread>

#include "engine/application/application.h"
#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/reader.h"
#include "engine/data/worker.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/render/picture_page.h"
#include "engine/render/sprite_file.h"
#include "engine/reset.h"

namespace engine {

static std::atomic<float> density = 1;

/// Room on a shared page, as long as somebody holds it.
struct PageRoom {
    std::shared_ptr<PicturePage> page;
    Rect place;
    float used = 0;  // of its width
    ~PageRoom() { page->GiveBack(place); }
};

/// Packs pictures into shared pages.
class Atlas {
public:
    static constexpr int largest = 1024, frame = 4;

    void Place(Sprite& sprite, const Picture& picture) {
        sprite.opaque = picture.opaque;
        if (sprite.repeats || picture.width > largest || picture.height > largest) return PlaceAlone(sprite, picture);
        auto framed = Framed(picture);
        auto room = sprite.path.empty() ? OnStrip(framed.width, framed.height) : Take(framed.width, framed.height);
        float x = room->place.x + room->used, y = room->place.y;
        room->used += float(framed.width);
        room->page->paper.Write(int(x), int(y), framed.width, framed.height, framed.rgba.data());
        sprite.page = {room, &room->page->texture};
        constexpr float part = 1.0f / PicturePage::size;
        sprite.uv = {(x + frame) * part, (y + frame) * part, float(picture.width) * part, float(picture.height) * part};
    }
    std::shared_ptr<Sprite> Read(const std::string& path);
    void Redraw(Sprite& sprite) {
        sprite.rests = false;
        if (auto picture = Drawn(sprite.path))
            Place(sprite, *picture);
        else if (sprite.whole)
            Place(sprite, *sprite.whole);
    }
    /// All let go of their pages first, or each would search the gaps that those before it have left.
    void Redraw(std::vector<std::shared_ptr<Sprite>> sprites) {
        std::erase_if(sprites, [](auto& sprite) { return !sprite->path.ends_with(".svg"); });
        for (auto& sprite : sprites) sprite->page.reset();
        for (auto& sprite : sprites) Redraw(*sprite);
    }
    /// Lists that are about to be drawn may still name its old page.
    void Repeat(Sprite& sprite) {
        if (std::exchange(outdatedIn, now.frame) != now.frame) outdated.clear();
        outdated.push_back(sprite.page);
        sprite.repeats = true;
        Redraw(sprite);
    }
    /// What a window brings along while the game runs rests at first, and comes one by one. Only pictures that the
    /// player sees at once have to hurry.
    void DrawLater(const std::shared_ptr<Sprite>& sprite) {
        Rest(*sprite);
        toCome.push_back(sprite);
        if (toCome.size() == 1) DrawNext();
    }
    static void Rest(Sprite& sprite) {
        sprite.page.reset();
        sprite.rests = true;
    }
    void Clear() {
        toCome.clear();
        strips.clear();
        pages.clear();
        outdated.clear();
    }
    /// At its authored size; none for what a camera draws.
    static const Picture* PixelsOf(const Sprite& sprite) {
        if (!sprite.whole && !sprite.path.empty())
            if (auto picture = ReadPicture(sprite.path)) sprite.whole = std::make_shared<Picture>(std::move(*picture));
        return sprite.whole.get();
    }

private:
    void DrawNext() {
        std::erase_if(toCome, [](auto& one) { return one.expired() || !one.lock()->rests; });
        if (toCome.empty()) return;
        auto picture = std::make_shared<std::optional<Picture>>();
        OnWorker([picture, path = toCome[0].lock()->path] { *picture = ReadPicture(path, density); },
                 [this, picture, next = toCome[0]] {
                     auto sprite = next.lock();
                     if (sprite && sprite->rests && *picture) {
                         sprite->rests = false;
                         Place(*sprite, **picture);
                     }
                     if (!toCome.empty()) toCome.erase(toCome.begin());
                     DrawNext();
                 });
    }

    static std::optional<Picture> Drawn(const std::string& path) {
        auto picture = PicturesAhead::Take(path, density);
        return picture ? picture : ReadPicture(path, density);
    }

    static void PlaceAlone(Sprite& sprite, const Picture& picture) {
        struct Sheet {
            Texture texture;
            Paper paper{texture};
        };
        std::shared_ptr<Sheet> sheet(new Sheet{{picture.width, picture.height, Gpu::Pixels::Picture, sprite.repeats}});
        sheet->paper.Write(0, 0, picture.width, picture.height, picture.rgba.data());
        sprite.page = {sheet, &sheet->texture};
        sprite.uv = {0, 0, 1, 1};
    }

    /// With its outermost pixels repeated, so that smooth scaling finds no neighbour's colours at the edge.
    static Picture Framed(const Picture& picture) {
        auto whole = [](int size) { return (size + 2 * frame + Gpu::step - 1) / Gpu::step * Gpu::step; };
        Picture framed{whole(picture.width), whole(picture.height), {}};
        framed.rgba.resize(std::size_t(framed.width) * framed.height * 4);
        for (int y = 0; y < framed.height; y++)
            for (int x = 0; x < framed.width; x++) {
                int fromX = std::clamp(x - frame, 0, picture.width - 1),
                    fromY = std::clamp(y - frame, 0, picture.height - 1);
                std::copy_n(&picture.rgba[(std::size_t(fromY) * picture.width + fromX) * 4], 4,
                            &framed.rgba[(std::size_t(y) * framed.width + x) * 4]);
            }
        return framed;
    }

    /// On the first page that has some.
    std::shared_ptr<PageRoom> Take(int width, int height) {
        std::erase_if(pages, [](auto& page) { return page.expired(); });
        for (std::size_t i = 0;; i++) {
            auto page = i < pages.size() ? pages[i].lock() : std::make_shared<PicturePage>();
            if (i == pages.size()) pages.push_back(page);
            if (auto place = page->Take(width, height)) return std::make_shared<PageRoom>(page, *place);
        }
    }
    /// Letters come and go by the thousand, and have few heights. Side by side on strips they leave no gaps to be
    /// searched: a strip is given back as a whole.
    std::shared_ptr<PageRoom> OnStrip(int width, int height) {
        constexpr int length = 512;
        if (width > length / 4) return Take(width, height);
        auto& last = strips[height];
        auto strip = last.lock();
        if (!strip || strip->used + float(width) > length) last = strip = Take(length, height);
        return strip;
    }

    std::vector<std::weak_ptr<PicturePage>> pages;
    std::map<int, std::weak_ptr<PageRoom>> strips;   // the last one of each height
    std::vector<std::weak_ptr<Sprite>> toCome;       // the first is being drawn
    std::vector<std::shared_ptr<Texture>> outdated;  // in one frame
    std::uint64_t outdatedIn = 0;
};

static Atlas atlas;
static std::vector<std::weak_ptr<Sprite>> fromFiles;
static std::optional<std::shared_ptr<const Json>> notes;  // sprites.json, from the first picture on
static const bool UNNAMED = AtReset([] {
    atlas.Clear();
    fromFiles.clear();
    notes.reset();
});

/// "spring/grass_*" means every name that begins with "spring/grass_".
static bool Means(std::string_view pattern, std::string_view name) {
    return pattern.ends_with('*') ? name.starts_with(pattern.substr(0, pattern.size() - 1)) : name == pattern;
}

static void ReadNotes(Sprite& sprite) {
    static const std::string file = "pictures/sprites.json";
    if (!notes) notes = std::filesystem::exists(contentFolder / file) ? ReadJson(file) : nullptr;
    if (!*notes) return;
    Reader reader(file, **notes);
    for (auto& pattern : reader.Keys({})) {
        if (!Means(pattern, sprite.name)) continue;
        reader.Enter(pattern);
        reader.Fill(&sprite, TypeOf<Sprite>());
        reader.Leave();
    }
}

std::shared_ptr<Sprite> Atlas::Read(const std::string& path) {
    auto picture = PicturesAhead::Take(path, density);
    auto size = picture ? picture->authored : ReadSvgSize(path);
    if (size == Vec2{} && !(picture = ReadPicture(path))) return nullptr;
    auto sprite = std::make_shared<Sprite>();
    auto start = path.find('/') + 1;
    sprite->name = path.substr(start, path.rfind('.') - start);
    sprite->path = path;
    sprite->size = picture ? picture->authored : size;
    ReadNotes(*sprite);
    picture ? Place(*sprite, *picture) : DrawLater(sprite);
    std::erase_if(fromFiles, [](auto& one) { return one.expired(); });
    fromFiles.push_back(sprite);
    return sprite;
}

/// "pictures/spring/mirror.camera.json" is a picture that a camera draws while the game runs: {"size": [512, 256]}.
/// Loaded as a Texture, it is what the camera draws into; as a Sprite, it can stand wherever a picture can.
static constexpr std::string_view drawnEnding = ".camera.json";
static std::string NameOf(const std::string& path) {
    auto start = path.find('/') + 1;
    return path.substr(start, path.size() - start - drawnEnding.size());
}
static std::shared_ptr<Texture> ReadDrawn(const std::string& path) {
    auto root = ReadJson(path);
    if (!root) return nullptr;
    Reader reader(path, *root);
    Vec2 size{512, 512};
    if (reader.Enter("size")) Walk(reader, size);
    if (size.x >= 1 && size.y >= 1 && size.x <= 4096 && size.y <= 4096)
        return std::make_shared<Texture>(int(size.x), int(size.y), Gpu::Pixels::HalfFloat);
    reader.Error("expected a width and a height from 1 to 4096");
    return nullptr;
}
static std::shared_ptr<Sprite> ReadSprite(const std::string& path) {
    if (!path.ends_with(drawnEnding)) return atlas.Read(path);
    auto texture = Load<Texture>(NameOf(path));
    return texture ? Sprite::FromTexture(NameOf(path), texture) : nullptr;
}
static const bool UNNAMED =
    AddAssetKind(typeid(Sprite), {"pictures/", {".svg", ".png", std::string(drawnEnding)}, ReadSprite}) &&
    AddAssetKind(typeid(Texture), {"pictures/", {std::string(drawnEnding)}, ReadDrawn});

static std::vector<std::shared_ptr<Sprite>> Loaded(bool resting = false) {
    std::vector<std::shared_ptr<Sprite>> loaded;
    for (auto& one : fromFiles)
        if (auto sprite = one.lock(); sprite && sprite->Rests() == resting) loaded.push_back(sprite);
    return loaded;
}

/// How often the fields of templates refer to each asset.
static std::unordered_map<const void*, long> HeldByTemplates() {
    struct Count : Archive {
        std::unordered_map<const void*, long> held;
        std::shared_ptr<void> Asset(std::shared_ptr<void> asset, const std::type_info&) override {
            held[asset.get()]++;
            return asset;
        }
        void Look(const Object& object) {
            for (auto& part : object.Components())
                for (auto* type = &part->type(); type; type = type->base)
                    for (auto& field : type->fields) field.type->walk(*this, field.in(part.get()));
            for (auto& child : object.Children()) Look(*child);
        }
    } count;
    for (auto& top : world.Templates().roots) count.Look(*top);
    return std::move(count.held);
}

/// Calls `tell` with each picture, and whether anybody but the assets and their templates holds it.
static void ForAllLoaded(auto tell) {
    auto held = HeldByTemplates();
    for (auto& sprite : Loaded()) tell(*sprite, sprite.use_count() > 2 + held[sprite.get()]);  // the second: this list
}

std::set<std::string> PicturesInUse() {
    std::set<std::string> names;
    ForAllLoaded([&](auto& sprite, bool isUsed) {
        if (isUsed) names.insert(sprite.name);
    });
    return names;
}

void RestPictures() {
    ForAllLoaded([](auto& sprite, bool isUsed) {
        if (!isUsed) Atlas::Rest(sprite);
    });
}

/// Until the new pictures are drawn, the game goes on with the old ones.
void SetPictureDensity(float wanted) {
    float stepped = std::clamp(std::ceil(wanted * 4) / 4, 0.25f, 4.0f);  // small changes of the window change nothing
    if (density.exchange(stepped) == stepped) return;
    std::set<std::string> names;
    for (auto& sprite : Loaded()) names.insert(sprite->name);
    if (names.empty()) return;
    auto ahead = std::make_shared<std::unique_ptr<PicturesAhead>>();
    OnWorker([ahead, names] { *ahead = std::make_unique<PicturesAhead>(names); },
             [ahead, stepped] {
                 if (density != stepped) return;  // it has changed again
                 (*ahead)->Use();
                 atlas.Redraw(Loaded());
             });
}

PicturesAhead::PicturesAhead(const std::set<std::string>& sprites) : scale(density) {
    for (auto& name : sprites) pictures["pictures/" + name + ".svg"];
    std::vector<decltype(pictures)::value_type*> all;
    for (auto& one : pictures) all.push_back(&one);
    std::atomic<std::size_t> next = 0;
    auto draw = [&] {
        for (std::size_t i; (i = next++) < all.size();) all[i]->second = ReadPicture(all[i]->first, scale);
    };
    std::vector<std::jthread> hands(
        std::min<std::size_t>(all.size(), std::max(std::thread::hardware_concurrency(), 1u)));
    for (auto& hand : hands) hand = std::jthread(draw);
}

void PicturesAhead::Use() {
    inUse = this;
    for (auto& sprite : Loaded(true))
        if (pictures.contains("pictures/" + sprite->name + ".svg")) atlas.Redraw(*sprite);
}

PicturesAhead::~PicturesAhead() {
    if (inUse == this) inUse = nullptr;
}

std::optional<Picture> PicturesAhead::Take(const std::string& path, float wanted) {
    if (!inUse || inUse->scale != wanted) return {};
    auto found = inUse->pictures.find(path);
    return found == inUse->pictures.end() ? std::nullopt : std::exchange(found->second, std::nullopt);
}

std::shared_ptr<Sprite> Sprite::FromPicture(std::string name, Picture picture, bool keepsPixels) {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = std::move(name);
    sprite->size = {float(picture.width), float(picture.height)};
    atlas.Place(*sprite, picture);
    if (keepsPixels) sprite->whole = std::make_shared<Picture>(std::move(picture));
    return sprite;
}

std::shared_ptr<Sprite> Sprite::FromTexture(std::string name, std::shared_ptr<Texture> texture) {
    auto sprite = std::make_shared<Sprite>();
    sprite->name = std::move(name);
    sprite->size = {float(texture->width), float(texture->height)};
    sprite->repeats = true;
    sprite->page = std::move(texture);
    sprite->uv = {0, 1, 1, -1};  // a camera draws from the foot up, a file begins at the top
    return sprite;
}

Sprite& Sprite::Wake() {
    atlas.Redraw(*this);
    return *this;
}

void Sprite::Repeat() {
    if (!repeats) atlas.Repeat(*this);
}

Rect Sprite::Bounds() const {
    auto units = size / pixelsPerUnit;
    return {-pivot.x * units.x, -pivot.y * units.y, units.x, units.y};
}

float Sprite::AlphaAt(Vec2 pixel) const {
    if (!Rect{0, 0, size.x, size.y}.Contains(pixel)) return 0;
    auto* picture = Atlas::PixelsOf(*this);
    if (!picture) return 1;
    int x = int(pixel.x / size.x * float(picture->width)), y = int((1 - pixel.y / size.y) * float(picture->height));
    return float(picture->rgba[(std::size_t(std::min(y, picture->height - 1)) * picture->width + x) * 4 + 3]) / 255;
}

bool WritePng(const std::filesystem::path& path, const Sprite& sprite) {
    auto* picture = Atlas::PixelsOf(sprite);
    if (!picture) return false;
    auto pixels = picture->rgba;  // there, colours are not multiplied by opacity
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        if (int alpha = pixels[i + 3])
            for (auto part = i; part < i + 3; part++)
                pixels[part] = std::uint8_t(std::min(255, (pixels[part] * 255 + alpha / 2) / alpha));
    return WritePng(path, picture->width, picture->height, pixels);
}

}  // namespace engine
