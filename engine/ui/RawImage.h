#pragma once
// A part of any texture: camera pictures, avatars, flags.
#include "engine/ui/Graphic.h"

namespace engine {

class RawImage : public Graphic {
public:
    const std::shared_ptr<Texture>& GetTexture() const { return texture_; }
    void SetTexture(std::shared_ptr<Texture> texture);
    const Rect& UvRect() const { return uv_; }
    void SetUvRect(const Rect& uv);

    std::shared_ptr<Texture> MainTexture() override { return texture_; }

protected:
    void OnPopulateMesh(Geometry2D& mesh) override;

private:
    std::shared_ptr<Texture> texture_;
    Rect uv_{0, 0, 1, 1};
};

}  // namespace engine
