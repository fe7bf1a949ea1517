#include "engine/ui/RawImage.h"

#include <utility>

#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(RawImage, Graphic) {
    type.Field("texture", &Self::GetTexture, &Self::SetTexture);
    type.Field("uv", &Self::UvRect, &Self::SetUvRect);
}

void RawImage::SetTexture(std::shared_ptr<Texture> texture) {
    texture_ = std::move(texture);
    SetDirty();
}

void RawImage::SetUvRect(const Rect& uv) {
    uv_ = uv;
    SetDirty();
}

void RawImage::OnPopulateMesh(Geometry2D& mesh) {
    mesh.AddQuad(OwnRect().LocalRect(), uv_, GetColor());
}

}  // namespace engine
