#include "ui/text/TextColor.h"

#include "engine/scene/Type.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(TextColor) {
    FIELDS(textColor);
}

void TextColor::OnStart() {
    text_ = Get<RtlTextEx>();
}
void TextColor::OnFrame() {
    text_->SetColor(textColor);
}
