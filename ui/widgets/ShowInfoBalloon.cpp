#include "ui/widgets/ShowInfoBalloon.h"

#include <utility>

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/InfoBalloonImage.h"
#include "ui/widgets/InfoBalloonShower.h"

DESCRIBE(ShowInfoBalloon) {
    FIELDS(anchor, parent, pivot, offset, isUpsideDown, duration, maxWidth, textId);
    METHODS(Toggle);
}

void ShowInfoBalloon::Toggle(const std::string& otherTextId) {
    if (balloon_) {
        InfoBalloonImage* shown = std::exchange(balloon_, nullptr);
        shown->onDisable.Remove(this);
        shown->Hide();
        return;
    }
    const LocalizationManager* texts = LocalizationManager::Instance();
    InfoBalloonShower* shower = InfoBalloonShower::Get();
    if (!texts || !shower) return;
    engine::RectTransform* target = anchor ? anchor.Get() : engine::RectTransform::Of(Owner());
    balloon_ = shower->ShowUiInfoBalloon(texts->GetLocaleString(otherTextId.empty() ? textId : otherTextId), target,
                                         parent, pivot, offset, isUpsideDown);
    balloon_->Owner().SetAsLastSibling();
    balloon_->SetMaxWidth(maxWidth);
    balloon_->onDisable.Add(this, &ShowInfoBalloon::OnBalloonDisable);
    if (duration >= 0) balloon_->Hide(duration);
}

void ShowInfoBalloon::OnBalloonDisable(InfoBalloonImage* balloon) {
    balloon->onDisable.Remove(this);
    balloon_ = nullptr;
}
