#include "ui/widgets/ShowPopup.h"

#include "engine/scene/Type.h"
#include "ui/UIManager.h"

static const auto type = engine::Describe<ShowPopup>("ShowPopup").Method("PushPopup", &ShowPopup::PushPopup);

void ShowPopup::PushPopup(const std::string& name) {
    UIManager::Get()->PushPopup(name);
}
