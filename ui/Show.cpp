#include "ui/Show.h"

#include "core/text/StringUtils.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

void Show(engine::SceneObject* object, bool shown) {
    if (object) object->SetActive(shown);
}

void Show(engine::Component* component, bool shown) {
    if (component) component->Owner().SetActive(shown);
}

void ShowAnew(engine::SceneObject* object) {
    Show(object, false);
    Show(object, true);
}

void ShowText(engine::Text* label, std::string_view text) {
    if (label) label->SetText(text);
}

void ShowNumber(engine::Text* label, long long number) {
    ShowText(label, Vosk::Core::StringUtils::FormatGroupSeparator(number));
}
