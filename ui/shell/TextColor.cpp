#include "ui/shell/TextColor.h"

#include "engine/scene/Type.h"
#include "ui/RtlTextEx.h"

DESCRIBE(TextColor) {
    FIELDS(textColor);
}

void TextColor::OnStart() {
    text_ = Get<RtlTextEx>();
}
void TextColor::OnFrame() {
    text_->SetColor(textColor);
}
