#include "engine/draw/RenderTexture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Mipmaps.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/pictures/SpareTextures.h"
#include "engine/draw/Screen.h"

namespace engine {

namespace {
RenderTexture* current = nullptr;

bool SizeFrom(std::string_view name, int& width, int& height) {
    size_t dash = name.rfind('-'), cross = name.rfind('x');
    return dash != name.npos && cross != name.npos && dash < cross &&
           Parse(name.substr(dash + 1, cross - dash - 1), width) && Parse(name.substr(cross + 1), height) &&
           width > 0 && height > 0 && std::max(width, height) <= Image::kMaxSide;
}

}  // namespace

RenderTexture::RenderTexture(int width, int height, bool depth, const Options& options)
    : Texture("render texture", std::max(width, 1), std::max(height, 1), options), depth_(depth) {}

std::shared_ptr<RenderTexture> RenderTexture::ForShadows(int size) {
    auto texture = std::make_shared<RenderTexture>(size, size);
    texture->shadows_ = true;
    return texture;
}

std::shared_ptr<RenderTexture> RenderTexture::ForSamples() {
    auto texture = std::make_shared<RenderTexture>(1, 1, true);
    texture->samples_ = 4;  // every device supports 4
    return texture;
}

RenderTexture::~RenderTexture() {
    Forget();
}

bool RenderTexture::Exists(std::string_view name) {
    int width, height;
    return SizeFrom(name, width, height);
}

std::shared_ptr<RenderTexture> RenderTexture::Find(std::string_view name) {
    static std::unordered_map<std::string, std::shared_ptr<RenderTexture>> all;
    std::shared_ptr<RenderTexture>& texture = all[std::string(name)];
    if (texture) return texture;
    int width = 64, height = 64;
    if (!SizeFrom(name, width, height)) Log::Error(Str("the render texture '", name, "' has no size in its name"));
    texture = std::make_shared<RenderTexture>(width, height, true);
    texture->name_ = name;
    return texture;
}

void RenderTexture::Forget() {
    if (GraphicsDevice::IsOpen()) {
        if (frame_) glDeleteFramebuffers(1, &frame_);
        if (depthId_) glDeleteRenderbuffers(1, &depthId_);
        if (samplesId_) glDeleteRenderbuffers(1, &samplesId_);
        if (id_ && !depth_ && !shadows_)
            SpareTextures::Give({width_, height_, options_.mipmaps, true}, id_);
        else if (id_)
            glDeleteTextures(1, &id_);
    }
    frame_ = depthId_ = samplesId_ = id_ = 0;
}

void RenderTexture::Make() const {
    glGenFramebuffers(1, &frame_);
    id_ = depth_ || shadows_ ? 0 : SpareTextures::Take({width_, height_, options_.mipmaps, true});
    const bool isNew = id_ == 0;
    if (isNew) glGenTextures(1, &id_);
    glActiveTexture(GL_TEXTURE15);
    glBindTexture(GL_TEXTURE_2D, id_);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    if (shadows_) {
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, width_, height_);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, id_, 0);
    } else if (samples_) {
        glGenRenderbuffers(1, &samplesId_);
        glBindRenderbuffer(GL_RENDERBUFFER, samplesId_);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples_, GL_RGBA8, width_, height_);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, samplesId_);
    } else {
        int levels = 1;
        while (levels <= options_.mipmaps && std::max(width_, height_) >> levels) ++levels;
        if (isNew) glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width_, height_);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id_, 0);
    }
    if (depth_) {
        glGenRenderbuffers(1, &depthId_);
        glBindRenderbuffer(GL_RENDERBUFFER, depthId_);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples_, GL_DEPTH_COMPONENT24, width_, height_);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depthId_);
    }
    complete_ = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    if (!complete_) {
        if (samples_)
            Log::Warning("the graphics device refuses several samples in a pixel");
        else
            Log::Error(Str("a render texture of ", width_, " x ", height_, " cannot be drawn into"));
        glGetError();  // clears the error: it has been logged
        return;
    }
    ApplyOptions();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    drawn_ = HasMipmaps();
}

bool RenderTexture::IsUsable() const {
    if (!GraphicsDevice::IsOpen()) return false;
    if (frame_) return complete_;
    Make();
    if (current) current->Bind();
    return complete_;
}

void RenderTexture::Bind() const {
    if (!frame_) Make();
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glViewport(0, 0, width_, height_);
    drawn_ = HasMipmaps();
}

void RenderTexture::Clear(const Color& color) {
    if (!GraphicsDevice::IsOpen()) return;
    Target here(*this);
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    pipeline::ForgetState();
}

void RenderTexture::Resize(int width, int height) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width == width_ && height == height_) return;
    Forget();
    width_ = width;
    height_ = height;
}

Image RenderTexture::Read() const {
    Image image(width_, height_);
    if (!GraphicsDevice::IsOpen()) return image;
    if (!frame_) Make();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_);
    glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, image.Pixels());
    if (current) current->Bind();
    image.TurnOver();
    image.DivideAlpha();
    return image;
}

void RenderTexture::CopyToWindow(int width, int height) const {
    if (!frame_) Make();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glDisable(GL_SCISSOR_TEST);
    const int across = Screen::Width(), up = Screen::Height(), left = (width - across) / 2, bottom = (height - up) / 2;
    if (across != width || up != height) {
        constexpr GLfloat bars[] = {0.02f, 0.04f, 0.09f, 1};
        glClearBufferfv(GL_COLOR, 0, bars);
    }
    glBlitFramebuffer(0, 0, width_, height_, left, bottom, left + across, bottom + up, GL_COLOR_BUFFER_BIT,
                      across == width_ && up == height_ ? GL_NEAREST : GL_LINEAR);
}

void RenderTexture::ResolveInto(RenderTexture& other) const {
    Target here(other);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_);
    glBlitFramebuffer(0, 0, width_, height_, 0, 0, width_, height_, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    // Otherwise a phone would write all samples back to its memory.
    const GLenum spent[] = {GL_COLOR_ATTACHMENT0, GL_DEPTH_ATTACHMENT};
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, 2, spent);
}

unsigned RenderTexture::Use() const {
    if (!IsUsable()) return 0;
    if (!drawn_ && !optionsChanged_) return id_;
    glActiveTexture(GL_TEXTURE15);
    glBindTexture(GL_TEXTURE_2D, id_);
    if (drawn_) MakeMipmaps(id_, width_, height_, options_.mipmaps);
    drawn_ = false;
    ApplyOptions();
    return id_;
}

RenderTexture* RenderTexture::Current() {
    return current;
}

RenderTexture::Target::Target(RenderTexture& texture) : before_(current) {
    current = &texture;
    if (GraphicsDevice::IsOpen()) texture.Bind();
}

RenderTexture::Target::~Target() {
    current = before_;
    if (current && GraphicsDevice::IsOpen()) current->Bind();
}

}  // namespace engine
