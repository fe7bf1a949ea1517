#pragma once
// Helpers that fill a screen with optional parts. A part that the scene lacks is nullptr, and is skipped.
#include <string_view>

namespace engine {
class Component;
class SceneObject;
class Text;
}  // namespace engine

void Show(engine::SceneObject* object, bool shown);
void Show(engine::Component* component, bool shown);  // shows or hides its object
void ShowAnew(engine::SceneObject* object);           // its clips and particles start again
void ShowText(engine::Text* label, std::string_view text);
void ShowNumber(engine::Text* label, long long number);  // 12,500
