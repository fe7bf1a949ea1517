#include "ui/shell/UIBackgroundController.h"

#include <algorithm>

#include "engine/scene/Type.h"
#include "ui/UIManager.h"

static const auto type = engine::Describe<UIBackgroundController>("UIBackgroundController")
                             .Field("background", &UIBackgroundController::background)
                             .Field("pagesWithout", &UIBackgroundController::pagesWithout);

void UIBackgroundController::OnStart() {
    auto isBehind = [this](const std::string& page) {
        return !page.empty() && std::find(pagesWithout.begin(), pagesWithout.end(), page) == pagesWithout.end();
    };
    UIManager* manager = UIManager::Get();
    background->SetActive(isBehind(manager->ActivePageName()));
    manager->OnChangingPage.Add(
        [self = engine::Ref<UIBackgroundController>(this), isBehind](UIManager*, const auto& args) {
            if (self) self->background->SetActive(isBehind(args.newPageName));
        });
}
