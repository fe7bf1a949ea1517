#include "ui/dialogs/UIWaitingPanel.h"

#include <cmath>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

using engine::Time;

DESCRIBE(UIWaitingPanel) {
    FIELDS(tfFeedback, loadingIcon, BGObject);
    METHODS(OnShow, OnHide);
}

void UIWaitingPanel::Setup(const std::string& str, bool showBG, float visibilityDelay) {
    message_ = str;
    visibilityDelay_ = visibilityDelay;
    if (BGObject) BGObject->SetActive(showBG);
}

void UIWaitingPanel::OnShow() {
    group_ = Get<engine::CanvasGroup>();
    if (group_) group_->SetAlpha(visibilityDelay_ <= 0 ? 1.0f : 0.0f);
    if (tfFeedback) tfFeedback->SetText(message_);
    TellActivePage("OnWaitingPanelAppeared");
}

void UIWaitingPanel::OnHide() {
    TellActivePage("OnWaitingPanelRemoved");
}

// It runs on real time: the game may be paused meanwhile.
void UIWaitingPanel::OnFrame() {
    if (visibilityDelay_ > 0) visibilityDelay_ -= Time::UnscaledDelta();
    if (group_ && visibilityDelay_ <= 0) group_->SetAlpha(group_->Alpha() + 8 * Time::UnscaledDelta());
    TurnLoadingIcon(loadingIcon);
}

void UIWaitingPanel::TurnLoadingIcon(engine::SceneObject* icon) {
    if (!icon || !icon->IsActive()) return;
    float& angle = *UIRoot::loadingRotZ;
    angle = std::fmod(angle + Time::UnscaledDelta() * 150, 360.0f);
    icon->SetLocalAngles({0, 0, -angle});
}
