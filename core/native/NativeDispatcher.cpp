#include "core/native/NativeDispatcher.h"

#include <utility>

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using engine::World;

DESCRIBE(NativeDispatcher) {
    METHODS(dispatch);
}

NativeDispatcher* NativeDispatcher::Instance() {
    if (!*engine::instanceOf<NativeDispatcher>) {
        engine::SceneObject* object = World::Create("__dispatcher");
        World::Keep(*object);
        object->AddComponent<NativeDispatcher>();
    }
    return *engine::instanceOf<NativeDispatcher>;
}

void NativeDispatcher::OnCreate() {
    *engine::instanceOf<NativeDispatcher> = this;
}

void NativeDispatcher::dispatch(const std::string& message) {
    size_t bar = message.find('|');
    auto found = events_.find(message.substr(0, bar));
    if (found == events_.end()) return;
    Callback callback = found->second;  // a copy: it may remove itself
    callback(bar == message.npos ? std::nullopt : std::optional(message.substr(bar + 1)));
}

void NativeDispatcher::OnFrame() {
    for (size_t count = posted_.size(); count > 0; --count) {  // if a callback throws, the rest stay queued
        std::string message = std::move(posted_.front());
        posted_.pop_front();
        dispatch(message);
    }
}
