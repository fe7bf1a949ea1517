#include "core/native/BackButtonManager.h"

#include "core/native/AlertViewBindings.h"
#include "core/native/NativeDispatcher.h"
#include "core/native/PluginsUtils.h"
#include "engine/input/Input.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(BackButtonManager) {}

BackButtonManager* BackButtonManager::Instance() {
    return *engine::instanceOf<BackButtonManager>;
}

void BackButtonManager::BeforeCreate() {
    *engine::instanceOf<BackButtonManager> = this;
    engine::World::Keep(Owner());
    hasFocus_ = PluginsUtils::AndroidHasFocus();
}

void BackButtonManager::OnFrame() {
    if (!ShouldSkipUpdate()) return;
    HandleFocus();
    if (ShouldManageBackKeyEvents() && !InputAreDisabled()) HandleBackKeyPressed();
}

bool BackButtonManager::ShouldManageBackKeyEvents() const {
    return engine::Input::WentDown(engine::Key::Back);
}

void BackButtonManager::HandleFocus() {
    bool hasFocus = PluginsUtils::AndroidHasFocus();
    if (hasFocus != hasFocus_) {
        hasFocus_ = hasFocus;
        SetInputDisabled(!hasFocus_);
    }
    if (!hasFocus_) SetInputDisabled(true);  // again in each frame: other code may enable the input
}

void BackButtonManager::QuitGame() {
    AlertViewBindings::OpenAndroidDialog("", GetQuitConfirmText(), GetQuitNoText(), {GetQuitYesText()}, false);
    NativeDispatcher::Instance()->RegisterEvent(
        "alertButtonClicked", [self = engine::Ref<BackButtonManager>(this)](const std::optional<std::string>& button) {
            if (self) self->onExitPopupClicked(button.value_or(""));
        });
}

void BackButtonManager::onExitPopupClicked(const std::string& clickedButton) {
    NativeDispatcher::Instance()->RemoveEvent("alertButtonClicked");
    if (clickedButton != GetQuitYesText()) return;
    OnQuitChosen();
    engine::World::Quit();
}
