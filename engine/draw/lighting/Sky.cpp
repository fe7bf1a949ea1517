#include "engine/draw/lighting/Sky.h"

#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/draw/Material.h"

namespace engine {

SkyColors SkyColors::Current() {
    const RenderSettings& settings = RenderSettings::Current();
    SkyColors colors{settings.ambientSky, settings.ambientEquator, settings.ambientGround};
    if (!settings.skybox || !settings.skybox->Has("_UpColor")) return colors;
    return {settings.skybox->GetColor("_UpColor"), settings.skybox->GetColor("_HorizonColor"),
            settings.skybox->GetColor("_GroundColor")};
}

const std::shared_ptr<CubeMap>& SkyColors::Reflection() {
    const RenderSettings& settings = RenderSettings::Current();
    if (settings.reflectionMode == ReflectionMode::Custom && settings.customReflection)
        return settings.customReflection;
    // Otherwise a map made from the sky's three colours.
    static std::shared_ptr<CubeMap> map;
    static SkyColors painted;
    SkyColors sky = Current();
    if (map && painted.up == sky.up && painted.horizon == sky.horizon && painted.ground == sky.ground) return map;
    painted = sky;
    constexpr int kSide = 16;
    std::array<Image, 6> faces;
    for (int face = 0; face < 6; ++face) {
        faces[face] = Image(kSide, kSide);
        for (int y = 0; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                Vector3 way = CubeMap::Direction(face, (x + 0.5f) / kSide, (y + 0.5f) / kSide).Normalized();
                Color color = Lerp(sky.horizon, way.y > 0 ? sky.up : sky.ground, std::sqrt(std::abs(way.y)));
                faces[face].Set(x, y, color.WithAlpha(1));
            }
    }
    map = std::make_shared<CubeMap>("sky", std::move(faces));
    return map;
}

}  // namespace engine
