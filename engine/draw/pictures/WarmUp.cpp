#include "engine/draw/pictures/WarmUp.h"

#include <algorithm>
#include <utility>

#include "engine/base/Heap.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/pictures/LoadAhead.h"
#include "engine/draw/pictures/PictureFile.h"
#include "engine/draw/Sprite.h"

namespace engine {

WarmUp::WarmUp(int megabytes, const std::vector<std::string>& folders) {
    if (!GraphicsDevice::IsOpen() || !GraphicsDevice::IsScreenWatched()) return;
    Heap::Reserve(static_cast<size_t>(megabytes) << 20);
    for (const std::string& folder : folders)
        for (const std::string& name : Sprite::NamesIn(folder)) {
            const auto file = std::dynamic_pointer_cast<PictureFile>(Sprite::Find(name)->texture);
            if (!file || std::ranges::count(textures_, file)) continue;
            file->Keep();
            LoadAhead(file);
            textures_.push_back(file);
        }
}

void WarmUp::Finish() {
    for (const auto& texture : std::exchange(textures_, {})) texture->Use();
}

}  // namespace engine
