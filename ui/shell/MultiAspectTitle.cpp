#include "ui/shell/MultiAspectTitle.h"

#include "engine/scene/Type.h"
#include "ui/RtlTextEx.h"

static const auto type = engine::Describe<MultiAspectTitle>("MultiAspectTitle")
                             .Field("background", &MultiAspectTitle::background)
                             .Field("sizeSmall", &MultiAspectTitle::sizeSmall)
                             .Field("sizeBig", &MultiAspectTitle::sizeBig)
                             .Field("titleText", &MultiAspectTitle::titleText)
                             .Field("textScaleSmall", &MultiAspectTitle::textScaleSmall)
                             .Field("textScaleBig", &MultiAspectTitle::textScaleBig)
                             .Method("SetAspect", &MultiAspectTitle::SetAspect);

void MultiAspectTitle::SetAspect(bool bigAspect) {
    background->SetActive(bigAspect);
    engine::RectTransform::Of(Owner())->SetHeight(bigAspect ? sizeBig : sizeSmall);
    float scale = bigAspect ? textScaleBig : textScaleSmall;
    titleText->Owner().SetLocalScale({scale, scale, 1});
}

void MultiAspectTitle::SetText(std::string_view content) {
    titleText->SetText(content);
}
