#include "screens/match/ingame/SimpleNotificationArea.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

DESCRIBE(SimpleNotificationArea) {
    FIELDS(outPositionOffset, EnterExitAnimationDuration);
}

void SimpleNotificationArea::Initialize() {
    if (textField_) return;
    textField_ = Owner().GetBelow<engine::Text>(true);
    basePosition_ = engine::RectTransform::Of(Owner())->AnchoredPosition();
    Place(0);
}

void SimpleNotificationArea::Place(float progress) {
    progress_ = engine::Clamp01(progress);
    engine::RectTransform::Of(Owner())->SetAnchoredPosition(basePosition_ + outPositionOffset * (1 - progress_));
}

void SimpleNotificationArea::Show(const std::string& text) {
    Initialize();
    pendingText_.reset();
    if (text != textField_->GetText()) pendingText_ = text;
    visible_ = true;
    Owner().SetActive(true);
}

void SimpleNotificationArea::Hide() {
    Initialize();
    pendingText_.reset();
    visible_ = false;
}

void SimpleNotificationArea::Reset() {
    Hide();
    Place(0);
    Owner().SetActive(false);
}

void SimpleNotificationArea::OnFrame() {
    const float step = EnterExitAnimationDuration > 0 ? engine::Time::Delta() / EnterExitAnimationDuration : 1;
    if (visible_ && !pendingText_) return Place(progress_ + step);
    Place(progress_ - step);
    if (progress_ > 0) return;
    if (pendingText_) textField_->SetText(*std::exchange(pendingText_, {}));
    Owner().SetActive(visible_);
}
