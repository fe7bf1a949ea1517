#pragma once
// Lets a button show what something is for, and hide it again:
//     <Button onClick=".Toggle"/><ShowInfoBalloon textId="…"/>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class InfoBalloonImage;
namespace engine {
class RectTransform;
}

class ShowInfoBalloon : public engine::Component {
public:
    engine::Ref<engine::RectTransform> anchor;  // what it points at; the button itself when there is none
    engine::Ref<engine::SceneObject> parent;    // the balloon is drawn among its children
    engine::Vector2 pivot{0.5f, 0};             // the place on the anchor, from its upper left corner
    engine::Vector2 offset;                     // units
    bool isUpsideDown = false;                  // it hangs below
    float duration = -1;                        // seconds; -1: until the next press
    float maxWidth = -1;
    std::string textId;

    void Toggle(const std::string& otherTextId);  // its own text when that is empty

private:
    void OnBalloonDisable(InfoBalloonImage* balloon);

    engine::Ref<InfoBalloonImage> balloon_;  // as long as it is visible
};
