#include "engine/draw/pictures/CutPicture.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Mipmaps.h"

namespace engine {

CutPicture::CutPicture(std::string_view name, std::shared_ptr<const Texture> atlas, const Rect& uv)
    : Texture(name, RoundToInt(uv.width * atlas->Width()), RoundToInt(uv.height * atlas->Height()),
              {.mipmaps = kAllSizes}),
      atlas_(std::move(atlas)) {
    cutX_ = RoundToInt(uv.x * atlas_->Width());
    cutY_ = atlas_->Height() - height_ - RoundToInt(uv.y * atlas_->Height());
}

Image CutPicture::Read() const {
    return image_.IsEmpty() ? atlas_->Read().Cut(cutX_, cutY_, width_, height_) : image_;
}

unsigned CutPicture::Use() const {
    if (image_.IsEmpty() && GraphicsDevice::IsOpen() && (!id_ || leftOut_ != atlas_->LeftOut())) CopyFromAtlas();
    return Texture::Use();
}

void CutPicture::CopyFromAtlas() const {
    const GLuint atlas = atlas_->Use();
    GLuint source = 0;
    glGenFramebuffers(1, &source);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, atlas, 0);
    if (!id_) glGenTextures(1, &id_);
    glActiveTexture(GL_TEXTURE15);
    glBindTexture(GL_TEXTURE_2D, id_);
    ApplyOptions();  // first, or each mipmap would take one pixel of four instead of their average
    leftOut_ = atlas_->LeftOut();
    const int part = 1 << leftOut_, width = std::max(width_ / part, 1), height = std::max(height_ / part, 1);
    glCopyTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, cutX_ / part, (atlas_->Height() - height_ - cutY_) / part, width,
                     height, 0);
    for (int level = 1; std::max(width, height) >> level; ++level)
        glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, std::max(width >> level, 1), std::max(height >> level, 1), 0,
                     GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    MakeMipmaps(id_, width, height, kAllSizes);
    glDeleteFramebuffers(1, &source);
    changed_ = false;
}

}  // namespace engine
