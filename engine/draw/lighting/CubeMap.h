#pragma once
// Six square pictures around a point, for reflections and skies. In their order: right, left, up, down, ahead, behind.
#include <array>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

class CubeMap final : public Texture {
public:
    CubeMap(std::string_view name, std::array<Image, 6> faces);  // all of the first one's size
    // From the pictures NAME_right, NAME_left, NAME_up, NAME_down, NAME_ahead and NAME_behind.
    static std::shared_ptr<CubeMap> Find(std::string_view name);
    static bool Exists(std::string_view name);

    static Vector3 Direction(int face, float x, float y);  // to a point of the face; x, y: 0 to 1 from the top left

    const Image& Face(int face) const { return faces_[face]; }
    const std::array<Image, 6>& Faces() const { return faces_; }
    // Adds the next smaller mipmap, half as large as the last one, instead of the computed one.
    void AddMipmap(std::array<Image, 6> faces);
    unsigned Use() const override;

private:
    std::array<Image, 6> faces_;
    std::vector<std::array<Image, 6>> mipmaps_;
};

}  // namespace engine
