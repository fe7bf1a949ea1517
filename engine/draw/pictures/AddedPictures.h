#pragma once
#include <memory>
#include <string>

namespace engine {

class Sprite;

// Registers a picture that isn't part of the build, so that content can use it. It is found by its whole path only.
void AddPicture(const std::string& path, std::shared_ptr<const Sprite> sprite);

}  // namespace engine
