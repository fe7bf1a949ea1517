#include "engine/draw/Texture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <future>
#include <vector>

#include "engine/base/Workers.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/pictures/LoadAhead.h"
#include "engine/draw/pictures/PictureFile.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

using Sizes = std::vector<Image>;  // a picture as it is uploaded, then its mipmaps

Image Halved(const Image& image) {
    constexpr uint32_t kEverySecond = 0x00FF00FF;  // two channels are summed at a time
    Image half(std::max(image.Width() / 2, 1), std::max(image.Height() / 2, 1));
    const int right = image.Width() > 1, below = image.Height() > 1;
    for (int y = 0; y < half.Height(); ++y) {
        const uint32_t *upper = image.Row(2 * y), *lower = image.Row(2 * y + below);
        for (int x = 0; x < half.Width(); ++x) {
            uint32_t even = 0x00020002, odd = 0x00020002;
            for (uint32_t pixel : {upper[2 * x], upper[2 * x + right], lower[2 * x], lower[2 * x + right]})
                even += pixel & kEverySecond, odd += pixel >> 8 & kEverySecond;
            half.Row(y)[x] = (even >> 2 & kEverySecond) | (odd >> 2 & kEverySecond) << 8;
        }
    }
    return half;
}

// Makes the mipmaps on the processor: a software renderer would first compile a shader for each kind of size.
Sizes ForDevice(const Texture& texture) {
    Sizes sizes;
    sizes.push_back(texture.Read());
    sizes[0].MultiplyAlpha();
    sizes[0].TurnOver();  // the device starts at the lowest row
    while (texture.HasMipmaps() && std::max(sizes.back().Width(), sizes.back().Height()) > 1)
        sizes.push_back(Halved(sizes.back()));
    return sizes;
}

struct Coming {
    std::shared_ptr<Texture> texture;
    std::future<Sizes> sizes;
};
std::vector<Coming> coming;

// Returns what LoadAhead has read for the texture, if anything; waits for the worker.
Sizes TakeComing(const Texture* texture) {
    auto found = std::ranges::find(coming, texture, [](const Coming& one) { return one.texture.get(); });
    if (found == coming.end()) return {};
    Sizes sizes = found->sizes.get();
    coming.erase(found);
    return sizes;
}

const AtPhase uploadOne(Phase::End, 0, [] {
    auto ready = std::ranges::find_if(coming, [](const Coming& one) { return Workers::HasEnded(one.sizes); });
    if (ready == coming.end()) return;
    const std::shared_ptr<Texture> texture = ready->texture;
    texture->Use();
    TakeComing(texture.get());  // removes it if Use() didn't need it
});

}  // namespace

void LoadAhead(const std::shared_ptr<Texture>& texture) {
    if (!GraphicsDevice::IsOpen() || !GraphicsDevice::IsScreenWatched()) return;
    const auto* file = dynamic_cast<const PictureFile*>(texture.get());
    if (!file || file->IsOnDevice() || std::ranges::count(coming, texture, &Coming::texture)) return;
    coming.push_back({texture, Workers::Start([picture = texture.get()] { return ForDevice(*picture); })});
}

Texture::Texture(std::string_view name, int width, int height, const Options& options)
    : name_(name), width_(width), height_(height), options_(options) {}

Texture::Texture(std::string_view name, Image image, const Options& options)
    : Texture(name, image.Width(), image.Height(), options) {
    image_ = std::move(image);
}

Texture::Texture(std::string_view name, std::string path, int width, int height, const Options& options)
    : Texture(name, width, height, options) {
    path_ = std::move(path);
}

Texture::~Texture() {
    if (id_ && GraphicsDevice::IsOpen()) glDeleteTextures(1, &id_);
}

const std::shared_ptr<Texture>& Texture::White() {
    static const auto white = std::make_shared<Texture>("white", Image(4, 4, 0xFFFFFFFF), Options{});
    return white;
}

const std::shared_ptr<Texture>& Texture::Black() {
    static const auto black = std::make_shared<Texture>("black", Image(4, 4, 0xFF000000), Options{});
    return black;
}

void Texture::SetWrap(Wrap wrap) {
    options_.wrap = wrap;
    optionsChanged_ = true;
}

void Texture::SetFilter(Filter filter, int anisotropy) {
    options_.filter = filter;
    anisotropy_ = anisotropy;
    optionsChanged_ = true;
}

Image Texture::Read() const {
    if (path_.empty()) return image_;
    Image image = Image::Load(path_);
    if (image.Width() != width_ || image.Height() != height_) image = image.Cut(0, 0, width_, height_);
    return image;
}

void Texture::Write(Image image) {
    width_ = image.Width();
    height_ = image.Height();
    image_ = std::move(image);
    path_.clear();
    changed_ = true;
}

unsigned Texture::Use() const {
    if (!GraphicsDevice::IsOpen()) return 0;
    if (!changed_ && !optionsChanged_) return id_;
    if (!id_) glGenTextures(1, &id_);
    glActiveTexture(GL_TEXTURE15);
    glBindTexture(GL_TEXTURE_2D, id_);
    ApplyOptions();  // first, so that the device knows how many mipmaps will come
    if (changed_) {
        Sizes sizes = TakeComing(this);
        if (sizes.empty()) sizes = ForDevice(*this);
        sizes.erase(sizes.begin(), sizes.begin() + LeftOut());
        for (int level = 0; const Image& image : sizes)
            glTexImage2D(GL_TEXTURE_2D, level++, GL_RGBA8, image.Width(), image.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                         image.Pixels());
        changed_ = false;
    }
    return id_;
}

void Texture::ApplyOptions() const {
    const GLint wraps[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wraps[static_cast<int>(options_.wrap)]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wraps[static_cast<int>(options_.wrap)]);
    const GLint plain[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR};
    const GLint mipmapped[] = {GL_NEAREST_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_NEAREST,
                               GraphicsDevice::IsSoftware() ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR};
    int filter = static_cast<int>(options_.filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, options_.mipmaps ? mipmapped[filter] : plain[filter]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, plain[filter]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, options_.mipmaps - LeftOut());
    if (anisotropy_ > 1 && !GraphicsDevice::IsSoftware() && epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic"))
        glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, static_cast<float>(anisotropy_));
    optionsChanged_ = false;
}

}  // namespace engine
