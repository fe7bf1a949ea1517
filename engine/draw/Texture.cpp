#include "engine/draw/Texture.h"

#include <epoxy/gl.h>

#include "engine/draw/GraphicsDevice.h"

namespace engine {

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
    if (image.Width() != width_ || image.Height() != height_) image = image.Cut(cutX_, cutY_, width_, height_);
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
    if (changed_) {
        Image image = Read();
        image.MultiplyAlpha();
        image.TurnOver();  // the device starts at the lowest row
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image.Width(), image.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     image.Pixels());
        if (options_.mipmaps) {
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, options_.mipmaps);
            glGenerateMipmap(GL_TEXTURE_2D);
        }
        changed_ = false;
    }
    ApplyOptions();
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
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, options_.mipmaps);
    if (anisotropy_ > 1 && !GraphicsDevice::IsSoftware() && epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic"))
        glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, static_cast<float>(anisotropy_));
    optionsChanged_ = false;
}

}  // namespace engine
