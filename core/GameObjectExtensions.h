#pragma once
// Questions to an object of the scene.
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
