#include "engine/draw/pictures/PictureFile.h"

#include <algorithm>
#include <limits>
#include <utility>
#include <vector>

#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/pictures/SpareTextures.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"

namespace engine {

static std::vector<std::shared_ptr<const PictureFile>> inBudget;
static int64_t endedFrames = 0;

static const AtPhase keepToBudget(Phase::End, 0, &PictureFile::KeepToBudget);

// A software renderer keeps textures in the program's own memory. On small screens half-size atlas pages are enough.
static bool HalvesPages() {
    constexpr int kSmallScreen = 620;  // pixels across
    static bool wasLarge = false;
    wasLarge |= Screen::Width() > kSmallScreen;
    return !wasLarge && GraphicsDevice::IsSoftware();
}

int PictureFile::LeftOut() const {
    const bool isPage = options_.mipmaps > 0 && options_.mipmaps < kAllSizes;
    return isPage && HalvesPages();
}

unsigned PictureFile::Use() const {
    if (const int before = std::exchange(leftOut_, LeftOut()); before != leftOut_) changed_ = optionsChanged_ = true;
    if (std::exchange(lastUse_, endedFrames) != endedFrames) ++framesUsed_;
    const bool stays = isKept_ || DeviceBytes() > kDeviceBudget / 4;  // a large one would push out all others
    if (!IsOnDevice() && !stays && GraphicsDevice::IsOpen()) {
        inBudget.push_back(shared_from_this());
        id_ = SpareTextures::Take({width_, height_, options_.mipmaps, false});
    }
    return Texture::Use();
}

size_t PictureFile::DeviceBytes() const {
    const size_t bytes = static_cast<size_t>(width_) * height_ * 4;
    return HasMipmaps() ? bytes * 4 / 3 : bytes;
}

// The texture with the lowest worth leaves first. Frequent use counts: a face often seen outlasts pictures used once.
int64_t PictureFile::Worth() const {
    constexpr int64_t kMostUses = 10, kFramesForUse = 1800;
    if (lastUse_ == endedFrames) return std::numeric_limits<int64_t>::max();
    return lastUse_ + std::min(framesUsed_, kMostUses) * kFramesForUse;
}

void PictureFile::KeepToBudget() {
    size_t bytes = 0;
    for (const auto& picture : inBudget) bytes += picture->DeviceBytes();
    while (bytes > kDeviceBudget && GraphicsDevice::IsOpen()) {
        const auto least = std::ranges::min_element(inBudget, {}, &PictureFile::Worth);
        const PictureFile& picture = **least;
        if (picture.lastUse_ == endedFrames) break;
        bytes -= picture.DeviceBytes();
        SpareTextures::Give({picture.width_, picture.height_, picture.options_.mipmaps, false},
                            std::exchange(picture.id_, 0));
        picture.changed_ = true;
        inBudget.erase(least);
    }
    ++endedFrames;
}

}  // namespace engine
