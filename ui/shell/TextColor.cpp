#include "ui/shell/TextColor.h"

#include "engine/scene/Type.h"
#include "ui/RtlTextEx.h"

static const auto type = engine::Describe<TextColor>("TextColor").Field("textColor", &TextColor::textColor);

void TextColor::OnStart() {
    text_ = Get<RtlTextEx>();
}
void TextColor::OnFrame() {
    text_->SetColor(textColor);
}
