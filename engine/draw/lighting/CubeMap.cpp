#include "engine/draw/lighting/CubeMap.h"

#include <epoxy/gl.h>

#include <unordered_map>

#include "engine/base/Text.h"
#include "engine/draw/gpu/GraphicsDevice.h"

namespace engine {

CubeMap::CubeMap(std::string_view name, std::array<Image, 6> faces)
    : Texture(name, faces[0].Width(), faces[0].Width(), {Wrap::Clamp, Filter::Smooth, kAllSizes}),
      faces_(std::move(faces)) {}

bool CubeMap::Exists(std::string_view name) {
    return Texture::Exists(Str(name, "_right"));
}

std::shared_ptr<CubeMap> CubeMap::Find(std::string_view name) {
    static std::unordered_map<std::string, std::shared_ptr<CubeMap>> all;
    std::shared_ptr<CubeMap>& map = all[std::string(name)];
    if (!map) {
        std::array<Image, 6> faces;
        int i = 0;
        for (const char* side : {"right", "left", "up", "down", "ahead", "behind"})
            faces[i++] = Texture::Find(Str(name, "_", side))->Read();
        map = std::make_shared<CubeMap>(name, std::move(faces));
    }
    return map;
}

Vector3 CubeMap::Direction(int face, float x, float y) {
    float a = x * 2 - 1, c = y * 2 - 1;
    const Vector3 directions[] = {{1, -c, -a}, {-1, -c, a}, {a, 1, c}, {a, -1, -c}, {a, -c, 1}, {-a, -c, -1}};
    return directions[face];
}

void CubeMap::AddMipmap(std::array<Image, 6> faces) {
    mipmaps_.push_back(std::move(faces));
    changed_ = true;
}

static void UploadCubeLevel(const std::array<Image, 6>& faces, int level, int size) {
    for (int i = 0; i < 6; ++i) {
        const Image face = faces[i].Cut(0, 0, size, size);
        glTexImage2D(GL_TEXTURE_CUBE_MAP_POSITIVE_X + i, level, GL_RGBA8, size, size, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     face.Pixels());
    }
}

unsigned CubeMap::Use() const {
    if (!GraphicsDevice::IsOpen()) return 0;
    if (!id_) glGenTextures(1, &id_);
    if (!changed_) return id_;
    changed_ = false;
    glActiveTexture(GL_TEXTURE15);
    glBindTexture(GL_TEXTURE_CUBE_MAP, id_);
    UploadCubeLevel(faces_, 0, width_);
    glGenerateMipmap(GL_TEXTURE_CUBE_MAP);
    for (int level = 1; level <= std::ssize(mipmaps_); ++level)
        UploadCubeLevel(mipmaps_[level - 1], level, width_ >> level);
    const bool blendsSizes = !mipmaps_.empty() && options_.filter == Filter::Smooth;
    glTexParameteri(GL_TEXTURE_CUBE_MAP, GL_TEXTURE_MIN_FILTER,
                    blendsSizes ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_CUBE_MAP, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    return id_;
}

}  // namespace engine
