#include "ui/UIScreen.h"

#include "ui/UIManager.h"

engine::SceneObject* UIScreen::Object() const {
    const UIManager* manager = object_ ? nullptr : UIManager::Get();
    if (manager && manager->pagesRoot) object_ = manager->pagesRoot->FindChild(name_);
    return object_;
}

bool UIScreen::IsActive() const {
    return Object() && Object()->IsActive();
}
