#include "ui/shell/ClickDetection.h"

#include "engine/scene/Type.h"

DESCRIBE(ClickDetection) {
    FIELDS(destGo);
}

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
