#include "ui/text/MultiAspectTitle.h"

#include "engine/scene/Type.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(MultiAspectTitle) {
    FIELDS(background, sizeSmall, sizeBig, titleText, textScaleSmall, textScaleBig);
    METHODS(SetAspect);
}

void MultiAspectTitle::SetAspect(bool bigAspect) {
    background->SetActive(bigAspect);
    engine::RectTransform::Of(Owner())->SetHeight(bigAspect ? sizeBig : sizeSmall);
    float scale = bigAspect ? textScaleBig : textScaleSmall;
    titleText->Owner().SetLocalScale({scale, scale, 1});
}

void MultiAspectTitle::SetText(std::string_view content) {
    titleText->SetText(content);
}
