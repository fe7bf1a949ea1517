// A screen takes no touches while it leaves, so it must be gone soon. Logs an error if that takes more than 3 seconds.
#include <map>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "ui/UIManager.h"
#include "ui/UIMenuPage.h"
#include "ui/UIWindow.h"

namespace {

bool IsLeaving(const engine::SceneObject& screen) {
    const auto* page = screen.Get<UIMenuPage>();
    const auto* window = screen.Get<UIWindow>();
    return screen.IsActive() && ((page && page->IsLeaving()) || (window && window->exiting));
}

void CheckLeaving() {
    constexpr int kFrames = 180;
    static std::map<std::string, int> frames;  // for which a screen has been leaving, by its name
    const UIManager* manager = UIManager::Get();
    if (!manager || !manager->pagesRoot) return frames.clear();
    for (const engine::SceneObject* screen : manager->pagesRoot->Children()) {
        if (!IsLeaving(*screen))
            frames.erase(screen->Name());
        else if (++frames[screen->Name()] == kFrames)
            engine::Log::Error(screen->Name() + " doesn't get away");
    }
}
const engine::AtPhase watchLeaving(engine::Phase::End, 0, &CheckLeaving);

}  // namespace
