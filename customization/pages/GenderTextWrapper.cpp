#include "customization/pages/GenderTextWrapper.h"

#include "app/Translate.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(GenderTextWrapper) {
    FIELDS(canvasGroup, movedItem, text, showTime, animTime);
}

void GenderTextWrapper::OnCreate() {
    stayPositionX_ = movedItem->AnchoredPosition().x;
    stayWidth_ = movedItem->Width();
}

void GenderTextWrapper::Show() {
    showTimer_ = showTime;
    const CharacterFilterFlag gender = PlayerCustomizationDataManager::Get()->GetActiveGender();
    text->SetText(Translate(gender == CharacterFilterFlag::Male     ? "gender_selected_male"
                            : gender == CharacterFilterFlag::Female ? "gender_selected_female"
                                                                    : "gender_selected_none"));
}

void GenderTextWrapper::Hide(bool force) {
    showTimer_ = 0;
    if (force) SlideTo(0);
}

void GenderTextWrapper::OnFrame() {
    const float dt = engine::Time::Delta();
    if (showTimer_ <= 0) {
        if (animTimer_ > 0) SlideTo(animTimer_ - dt);
    } else if (animTimer_ < animTime) {
        SlideTo(animTimer_ + dt);
    } else {
        showTimer_ -= dt;
    }
}

void GenderTextWrapper::SlideTo(float time) {
    animTimer_ = engine::Clamp(time, 0.0f, animTime);
    const float shown = animTime > 0 ? animTimer_ / animTime : 0;
    movedItem->SetAnchoredX(stayPositionX_ - 0.5f * stayWidth_ * (1 - shown));
    canvasGroup->SetAlpha(shown);
}
