#pragma once
// Searches that start at a scene object.
#include "engine/scene/SceneObject.h"

namespace Vosk::Core {

class GameObjectExtensions {
public:
    template <class T>
    static T* GetComponentInParents(const engine::SceneObject& object) {  // of the object itself, or the nearest above
        return object.GetAbove<T>();
    }
};

}  // namespace Vosk::Core
