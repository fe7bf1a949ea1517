#include "ui/shell/UIUnderline.h"

#include "engine/scene/Type.h"
#include "ui/RtlTextEx.h"

static const auto type = engine::Describe<UIUnderline>("UIUnderline").Field("tfText", &UIUnderline::tfText);

void UIUnderline::OnFrame() {
    if (tfText->GetText() == str_) return;
    str_ = tfText->GetText();
    engine::RectTransform::Of(Owner())->SetWidth(std::min(tfText->PreferredSize().x, tfText->OwnRect().Width()));
}
