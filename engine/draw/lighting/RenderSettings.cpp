#include "engine/draw/lighting/RenderSettings.h"

#include "engine/draw/SphericalHarmonics.h"
#include "engine/scene/PerRun.h"

namespace engine {

RenderSettings& RenderSettings::Current() {
    static PerRun<RenderSettings> current;
    return *current;
}

Color LightProbe::Toward(const Vector3& d) const {
    const std::array basis = HarmonicBasis(d);
    Vector3 sum;
    for (int i = 0; i < 9; ++i) sum += coefficients[i] * basis[i];
    return {sum.x, sum.y, sum.z, 1};
}

}  // namespace engine
