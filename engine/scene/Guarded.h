#pragma once
#include <exception>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Component.h"

namespace engine {

// Calls a hook; a failure is logged, and the frame goes on.
template <class Call>
void Guarded(const Component& component, const char* hook, const Call& call) {
    try {
        call();
    } catch (const std::exception& e) {
        Log::Error(Str(component.Description(), ", ", hook, ": ", e.what()));
    }
}

}  // namespace engine
