#include "ui/shell/ClickDetection.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<ClickDetection>("ClickDetection").Field("destGo", &ClickDetection::destGo);

void ClickDetection::OnPointerDown(engine::PointerEvent&) {
    destGo->Send("OnPointerDownDetection");
}
void ClickDetection::OnPointerUp(engine::PointerEvent&) {
    destGo->Send("OnPointerUpDetection");
}
void ClickDetection::OnPointerEnter(engine::PointerEvent&) {
    destGo->Send("OnPointerEnterDetection");
}
void ClickDetection::OnPointerExit(engine::PointerEvent&) {
    destGo->Send("OnPointerExitDetection");
}
