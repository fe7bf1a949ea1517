#include "engine/draw/gpu/Blit.h"

#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTexture.h"

namespace engine {

void Blit(RenderTexture& target, const std::shared_ptr<Texture>& texture, const Rect& destination, const Rect& source,
          const Material* material) {
    if (!GraphicsDevice::IsOpen()) return;
    static const Material copy("Copy");
    static const PropertyName mainTexture("_MainTex");
    PropertyTable picture;
    picture.Set(mainTexture, texture);

    RenderTexture::Target here(target);
    pipeline::View view;
    view.viewProjection = Matrix4::Orthographic(0, 1, 1, 0, -1, 1);
    pipeline::SetView(view);
    if (!pipeline::Use(material ? *material : copy, &picture, 0, {})) return;
    const uint32_t white = 0xFFFFFFFF;
    const Vertex2D corners[] = {{{destination.x, destination.Top(), 0}, {source.x, source.y}, white},
                                {{destination.x, destination.y, 0}, {source.x, source.Top()}, white},
                                {{destination.Right(), destination.y, 0}, {source.Right(), source.Top()}, white},
                                {{destination.Right(), destination.Top(), 0}, {source.Right(), source.y}, white}};
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    pipeline::DrawStream(corners, 4, indices, 6);
}

void Blit(RenderTexture& target, const std::shared_ptr<Texture>& texture, const Material* material) {
    Blit(target, texture, {0, 0, 1, 1}, {0, 0, 1, 1}, material);
}

}  // namespace engine
