#pragma once
// The speech balloon over the head of one side's footballer. It follows him, and stays on the screen.
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Canvas;
class RectTransform;
class Text;
class UIImage;
}  // namespace engine
class CharacterCustomizationHandler;

class UIChat : public engine::Component {
public:
    // Set by the scene. Both balloons play their clip when they show; `Emoticons` may be missing.
    engine::Ref<CharacterCustomizationHandler> character;
    engine::Ref<engine::Camera> myCamera;  // the one that shows him
    engine::Ref<engine::SceneObject> Chats, Emoticons;
    engine::Ref<engine::Text> ChatText;
    engine::Ref<engine::UIImage> EmoticonsIcon;
    float lean = 0;  // moves the balloons sideways by this share of half their width; the tips stay

    engine::RectTransform& MyRectTransform() const;
    engine::Canvas& MyCanvas() const;

    void Clear();
    void SetPositionBaloons();
    void Chat(int chatId);  // does nothing for an unknown id

    void OnLateFrame() override;

private:
    void KeepOnScreen(engine::SceneObject* balloon) const;
};
