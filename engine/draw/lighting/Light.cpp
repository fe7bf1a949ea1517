#include "engine/draw/lighting/Light.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Light) {
    FIELDS(type, color, intensity, range, shadows, shadowStrength);
}

static std::vector<Light*>& Lights() {
    static std::vector<Light*> lights;
    return lights;
}

Light::Light() {
    Lights().push_back(this);
}
Light::~Light() {
    std::erase(Lights(), this);
}
const std::vector<Light*>& Light::All() {
    return Lights();
}

Light* Light::Sun() {
    Light* sun = nullptr;
    for (Light* light : Lights())
        if (light->IsLive() && light->type == LightType::Directional && (!sun || light->intensity > sun->intensity))
            sun = light;
    return sun;
}

}  // namespace engine
