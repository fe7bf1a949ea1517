// One Show and one Remove for each overlay panel.
#include "engine/base/Log.h"
#include "ui/UIRoot.h"

using engine::SceneObject;
using engine::Str;
using engine::Value;
using engine::Values;

static SceneObject* Find(const UIScreen& panel) {
    SceneObject* object = panel.Object();
    if (!object) engine::Log::Info(Str("[UIRoot] ", panel.Name(), " isn't in the scene"));
    return object;
}

void UIRoot::Show(const UIScreen& panel, const Value& argument, std::string_view handler) {
    SceneObject* object = Find(panel);
    if (!object) return;
    object->SetActive(true);
    object->Call(handler, argument);
}

void UIRoot::Hide(const UIScreen& panel) {
    SceneObject* object = panel.Object();
    if (object && object->IsActiveSelf()) ForceHide(panel);
}

void UIRoot::ForceHide(const UIScreen& panel) {
    SceneObject* object = panel.Object();
    if (!object) return;
    object->Call("OnHide");
    object->SetActive(false);
}

void UIRoot::SwitchOff(const UIScreen& panel) {
    if (SceneObject* object = panel.Object()) object->SetActive(false);
}

