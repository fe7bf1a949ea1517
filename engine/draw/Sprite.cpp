#include "engine/draw/Sprite.h"

#include <malloc.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <sstream>
#include <unordered_map>

#include "engine/base/Installation.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/pictures/AddedPictures.h"
#include "engine/draw/pictures/CutPicture.h"
#include "engine/draw/pictures/PictureFile.h"
#include "engine/draw/pictures/UnusedPictures.h"
#include "engine/draw/RenderTexture.h"

namespace engine {

namespace {

struct Pictures {
    std::map<std::string, std::shared_ptr<const Sprite>, std::less<>> byPath;
    std::unordered_map<std::string, std::shared_ptr<const Sprite>> byName;  // nullptr if two folders have that name
    std::unordered_map<std::string, std::shared_ptr<const Sprite>> missing;
    std::unordered_map<std::string, std::shared_ptr<Texture>> cut;
};

// The table that the build writes (tools/pictures): pages, each followed by what is on it.
Pictures ReadTable() {
    Pictures all;
    std::ifstream file(Installation::MadeContent() + "/pictures/table.txt");
    if (!file) Log::Error("the table of pictures is missing: build the target 'pictures'");
    file.imbue(std::locale::classic());
    std::shared_ptr<Texture> page;
    int pageWidth = 1, pageHeight = 1;
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        words.imbue(std::locale::classic());
        std::string kind, name;
        words >> kind >> name;
        if (kind == "page") {
            std::string use;
            words >> pageWidth >> pageHeight >> use;
            Texture::Options options;
            options.wrap = use == "repeat" ? Texture::Wrap::Repeat : Texture::Wrap::Clamp;
            options.filter = use == "atlas" ? Texture::Filter::Linear : Texture::Filter::Smooth;
            options.mipmaps = use == "atlas" ? 2 : Texture::kAllSizes;
            page = std::make_shared<PictureFile>(name, Installation::MadeContent() + "/pictures/" + name + ".png",
                                                 pageWidth, pageHeight, options);
            continue;
        }
        auto sprite = std::make_shared<Sprite>(name);
        sprite->texture = page;
        float x, y, width, height;  // pixels, from the top left
        words >> x >> y >> width >> height >> sprite->size.x >> sprite->size.y >> sprite->pivot.x >> sprite->pivot.y;
        words >> sprite->border.x >> sprite->border.y >> sprite->border.z >> sprite->border.w;
        sprite->uv = {x / pageWidth, 1 - (y + height) / pageHeight, width / pageWidth, height / pageHeight};
        auto [same, isNew] = all.byName.emplace(name.substr(name.rfind('/') + 1), sprite);
        if (!isNew) same->second = nullptr;
        all.byPath[name] = std::move(sprite);
    }
    return all;
}

Pictures& All() {
    static Pictures all = ReadTable();
    return all;
}

std::shared_ptr<const Sprite> Lookup(std::string_view name) {
    Pictures& all = All();
    if (auto found = all.byPath.find(name); found != all.byPath.end()) return found->second;
    auto found = all.byName.find(std::string(name));
    return found != all.byName.end() ? found->second : nullptr;
}

std::shared_ptr<Texture> MissingTexture() {
    static const auto texture = [] {
        Image squares(8, 8, 0xFFFF00FF);
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x)
                if ((x / 4 + y / 4) % 2) squares.Row(y)[x] = 0xFF202020;
        return std::make_shared<Texture>("missing", std::move(squares),
                                         Texture::Options{.filter = Texture::Filter::Point});
    }();
    return texture;
}

}  // namespace

std::shared_ptr<const Sprite> Sprite::Find(std::string_view name) {
    if (auto found = Lookup(name)) return found;
    std::shared_ptr<const Sprite>& missing = All().missing[std::string(name)];
    if (!missing) {
        Log::Error(Str("there is no picture '", name, "'"));
        auto sprite = std::make_shared<Sprite>(name);
        sprite->texture = MissingTexture();
        sprite->size = {64, 64};
        missing = sprite;
    }
    return missing;
}

Vector4 Sprite::BorderIn(Vector2 room, float scale) const {
    float across = border.x + border.z, up = border.y + border.w;
    if (across > 0) scale = std::min(scale, std::max(room.x, 0.0f) / across);
    if (up > 0) scale = std::min(scale, std::max(room.y, 0.0f) / up);
    return border * scale;
}

bool Sprite::Exists(std::string_view name) {
    return Lookup(name) != nullptr;
}

std::vector<std::string> Sprite::NamesIn(std::string_view folder) {
    std::vector<std::string> names;
    std::string start = Str(folder, "/");
    for (auto& [path, sprite] : All().byPath)
        if (path.starts_with(start)) names.push_back(path);
    return names;
}

std::shared_ptr<const Sprite> Sprite::Whole(std::shared_ptr<Texture> texture, Vector2 pivot) {
    auto sprite = std::make_shared<Sprite>(texture->Name());
    sprite->size = {static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    sprite->pivot = pivot;
    sprite->texture = std::move(texture);
    return sprite;
}

bool Texture::Exists(std::string_view name) {
    return name == "white" || name == "black" || RenderTexture::Exists(name) || Sprite::Exists(name);
}

std::shared_ptr<Texture> Texture::Find(std::string_view name) {
    if (name == "white") return White();
    if (name == "black") return Black();
    if (RenderTexture::Exists(name) && !Sprite::Exists(name)) return RenderTexture::Find(name);
    std::shared_ptr<const Sprite> sprite = Sprite::Find(name);
    if (sprite->uv == Rect{0, 0, 1, 1}) return sprite->texture;
    // A sprite that shares its texture with others gets a copy of its part.
    std::shared_ptr<Texture>& own = All().cut[sprite->Name()];
    if (!own) own = std::make_shared<CutPicture>(sprite->Name(), sprite->texture, sprite->uv);
    return own;
}

void AddPicture(const std::string& path, std::shared_ptr<const Sprite> sprite) {
    All().byPath[path] = std::move(sprite);
}

void FreeUnusedPictures() {
    std::erase_if(All().cut, [](const auto& entry) { return entry.second.use_count() == 1; });
}

void ReturnFreeMemory() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace engine
