#include "engine/draw/gpu/SmoothEdges.h"

#include "engine/draw/gpu/Blit.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTexture.h"

namespace engine {

void DrawWithSmoothEdges(RenderTexture& picture, bool fills, const std::function<void()>& draw) {
    static const auto samples = RenderTexture::ForSamples();
    static const auto plain = std::make_shared<RenderTexture>(1, 1, true);
    static const Material blur("SmoothEdges"), blurOver("SmoothEdgesOver"), over("Decal");
    samples->Resize(picture.Width(), picture.Height());
    plain->Resize(picture.Width(), picture.Height());

    // Several samples in each pixel look best. But they double the work of a software renderer, and some devices refuse
    // them: in both cases the edges are blurred afterwards instead.
    const bool sampled = !GraphicsDevice::IsSoftware() && samples->IsUsable();
    RenderTexture& draft = sampled ? *samples : *plain;
    if (!fills) draft.Clear();
    {
        RenderTexture::Target here(draft);
        draw();
    }
    if (!sampled) return Blit(picture, plain, fills ? &blur : &blurOver);
    samples->ResolveInto(fills ? picture : *plain);
    if (!fills) Blit(picture, plain, &over);
}

}  // namespace engine
