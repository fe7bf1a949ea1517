#pragma once
// Which of the publisher's servers this build uses. So far there is only the live environment.
#include "config/BuildConfigurationHandling.h"
#include "engine/base/EnumNames.h"

enum class ServiceEnvironment { Live };

template <>
struct engine::EnumNames<ServiceEnvironment> {
    static constexpr EnumName<ServiceEnvironment> names[] = {{"Live", ServiceEnvironment::Live}};
};

class ServicesEnvironments {
public:
    // The one that the build's configuration names.
    static ServiceEnvironment GetEnvironment() {
        auto environment = ServiceEnvironment::Live;
        engine::ParseEnum((*BuildConfigurationHandling::ServicesData)->GetCurrentValue(), environment);
        return environment;
    }
};
