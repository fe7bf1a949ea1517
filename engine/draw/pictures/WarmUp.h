#pragma once
// What would hold up a frame later is done behind the loading screen. Nothing is where nobody watches the screen.
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Texture;

class WarmUp {
public:
    // Workers get memory ready, and read the textures of the pictures in those folders.
    WarmUp(int megabytes, const std::vector<std::string>& folders);
    void Finish();  // hands the textures to the device

private:
    std::vector<std::shared_ptr<Texture>> textures_;
};

}  // namespace engine
