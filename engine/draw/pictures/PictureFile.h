#pragma once
// A texture that the build has made. The device gets it when it is first drawn with; when it has too many of them, it
// gives up those that were used least and longest ago.
#include <cstdint>

#include "engine/draw/Texture.h"

namespace engine {

class PictureFile final : public Texture, public std::enable_shared_from_this<PictureFile> {
public:
    static constexpr size_t kDeviceBudget = 26 << 20;  // bytes, for all that are not kept

    using Texture::Texture;

    void Keep() { isKept_ = true; }  // on the device for good; before its first use
    bool IsOnDevice() const { return id_ != 0; }

    unsigned Use() const override;

    static void KeepToBudget();  // at the end of each frame

    int LeftOut() const override;

private:
    size_t DeviceBytes() const;
    int64_t Worth() const;

    bool isKept_ = false;
    mutable int leftOut_ = 0;       // when it was last used
    mutable int64_t lastUse_ = -1;  // frame
    mutable int64_t framesUsed_ = 0;
};

}  // namespace engine
