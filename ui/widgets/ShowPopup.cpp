#include "ui/widgets/ShowPopup.h"

#include "engine/scene/Type.h"
#include "ui/UIManager.h"

DESCRIBE(ShowPopup) {
    METHODS(PushPopup);
}

void ShowPopup::PushPopup(const std::string& name) {
    UIManager::Get()->PushPopup(name);
}
