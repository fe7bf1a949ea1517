#include "engine/draw/RenderSettings.h"

#include "engine/scene/PerRun.h"

namespace engine {

RenderSettings& RenderSettings::Current() {
    static PerRun<RenderSettings> current;
    return *current;
}

Color LightProbe::Toward(const Vector3& d) const {
    const float basis[] = {0.282095f,
                           0.488603f * d.y,
                           0.488603f * d.z,
                           0.488603f * d.x,
                           1.092548f * d.x * d.y,
                           1.092548f * d.y * d.z,
                           0.315392f * (3 * d.z * d.z - 1),
                           1.092548f * d.x * d.z,
                           0.546274f * (d.x * d.x - d.y * d.y)};
    Vector3 sum;
    for (int i = 0; i < 9; ++i) sum += coefficients[i] * basis[i];
    return {sum.x, sum.y, sum.z, 1};
}

}  // namespace engine
