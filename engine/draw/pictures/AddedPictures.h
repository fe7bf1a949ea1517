#pragma once
#include <memory>
#include <string>

namespace engine {

class Sprite;

// Makes a picture that isn't built in known to content, by its whole path only.
void AddPicture(const std::string& path, std::shared_ptr<const Sprite> sprite);

}  // namespace engine
