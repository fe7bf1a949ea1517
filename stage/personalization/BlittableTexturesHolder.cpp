#include "stage/personalization/BlittableTexturesHolder.h"

#include <algorithm>

#include "customization/figure/painting/TextureBlitter.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/render/RenderTextureGenerator.h"

using engine::RenderTexture;
using engine::Texture;
using Data = BlittableTexturesHolder::BlittableTextureData;

DESCRIBE_RECORD(Data) {
    FIELDS(blitGroupTag, source, mask, destinationMaterial, destinationTextureName, blitMaterial, materialInstances);
}

DESCRIBE(BlittableTexturesHolder) {
    FIELDS(allBlittableTextures);
}

void BlittableTexturesHolder::OnEnable() {
    if (StadiumPersonalization* looks = StadiumPersonalization::Get()) looks->Subscribe(this);
}

void BlittableTexturesHolder::OnDisable() {
    if (StadiumPersonalization* looks = StadiumPersonalization::Get()) looks->Unsubscribe(this);
}

void BlittableTexturesHolder::SetUpBlitMaterial(engine::Material& material, const std::shared_ptr<Texture>& source,
                                                const std::shared_ptr<Texture>& mask, const TintGroup& tints) {
    material.Set("_Texture", source);
    material.Set("_ChannelMask", mask);
    material.Set("_Tint1", tints.tint1);
    material.Set("_Tint2", tints.tint2);
    material.Set("_Tint3", tints.tint3);
}

static std::shared_ptr<RenderTexture> AsTheDeviceAffords(const Texture& source) {
    const RenderTextureGenerator* generator = RenderTextureGenerator::Get();
    return generator ? generator->GenerateRenderTexture(source.Width(), "EnvironmentRT", -1, -1)
                     : RenderTextureGenerator::GenerateRenderTexture(source.Width());
}

static std::shared_ptr<RenderTexture> AsLarge(const Texture& source) {
    return std::make_shared<RenderTexture>(source.Width(), source.Height(), false,
                                           Texture::Options{.mipmaps = Texture::kAllSizes});
}

// Recolours into the render texture of the destination material. If that has none yet, `make` creates one.
static std::shared_ptr<RenderTexture> Paint(const Data& data, const BlittableTexturesHolder::TintGroup& tints,
                                            std::shared_ptr<RenderTexture> (*make)(const Texture& source)) {
    if (!data.source || !data.blitMaterial || !data.destinationMaterial) return nullptr;
    BlittableTexturesHolder::SetUpBlitMaterial(*data.blitMaterial, data.source, data.mask, tints);
    auto target =
        std::dynamic_pointer_cast<RenderTexture>(data.destinationMaterial->GetTexture(data.destinationTextureName));
    if (!target) {
        target = make(*data.source);
        target->SetWrap(data.source->WrapMode());
        data.destinationMaterial->Set(data.destinationTextureName, target);
    }
    TextureBlitter::Blit(target.get(), data.source, data.blitMaterial.get(), true);
    return target;
}

void BlittableTexturesHolder::BlitAll(const std::vector<TintGroup>& tintGroups) {
    for (const Data& data : allBlittableTextures) {
        auto tints = data.blitGroupTag.empty() ? tintGroups.begin()
                                               : std::ranges::find(tintGroups, data.blitGroupTag, &TintGroup::groupTag);
        if (tints == tintGroups.end()) continue;
        const std::shared_ptr<RenderTexture> painted = Paint(data, *tints, AsTheDeviceAffords);
        for (const auto& renderer : data.materialInstances)
            if (painted && renderer && renderer->SharedMaterial())
                renderer->OwnMaterial()->Set(data.destinationTextureName, painted);
    }
}

void BlittableTexturesHolder::BlitWithColors(engine::Color tint1, engine::Color tint2, engine::Color tint3) {
    for (const Data& data : allBlittableTextures) Paint(data, {"", tint1, tint2, tint3}, AsLarge);
}
