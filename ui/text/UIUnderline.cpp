#include "ui/text/UIUnderline.h"

#include "engine/scene/Type.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(UIUnderline) {
    FIELDS(tfText);
}

void UIUnderline::OnFrame() {
    if (tfText->GetText() == str_) return;
    str_ = tfText->GetText();
    engine::RectTransform::Of(Owner())->SetWidth(std::min(tfText->PreferredSize().x, tfText->OwnRect().Width()));
}
