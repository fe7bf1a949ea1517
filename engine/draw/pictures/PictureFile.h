#pragma once
// A texture from a file that the build has made. It is uploaded when first used. When all of them together exceed the
// budget, the textures that were used least and longest ago are removed from the GPU.
#include <cstdint>

#include "engine/draw/Texture.h"

namespace engine {

class PictureFile final : public Texture, public std::enable_shared_from_this<PictureFile> {
public:
    static constexpr size_t kDeviceBudget = 26 << 20;  // bytes, for all that are not kept

    using Texture::Texture;

    void Keep() { isKept_ = true; }  // the device never gives it up; call it before the first use
    bool IsOnDevice() const { return id_ != 0; }

    unsigned Use() const override;

    static void KeepToBudget();  // at the end of each frame

    int LeftOut() const override;

private:
    size_t DeviceBytes() const;
    int64_t Worth() const;

    bool isKept_ = false;
    mutable int leftOut_ = 0;       // LeftOut() at the last use
    mutable int64_t lastUse_ = -1;  // frame
    mutable int64_t framesUsed_ = 0;
};

}  // namespace engine
