#pragma once
// Does slow work behind the loading screen instead of later in a frame; nothing while the screen isn't watched.
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Texture;

class WarmUp {
public:
    // Workers prepare this much heap memory, and read the textures of the pictures in those folders.
    WarmUp(int megabytes, const std::vector<std::string>& folders);
    void Finish();  // hands the textures to the device

private:
    std::vector<std::shared_ptr<Texture>> textures_;
};

}  // namespace engine
