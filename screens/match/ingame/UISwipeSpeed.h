#pragma once
// How fast a shot was: a number, and a bar in the colour of its class.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UISwipeSpeed : public engine::Component {
public:
    // Set by the scene; all but the number may be missing.
    engine::Ref<engine::Text> swipeSpeed;
    engine::Ref<engine::UIImage> swipeForce;  // grows along its bar
    engine::Ref<engine::UIImage> swipeForceArrow, swipeForceIcon;
    engine::Color slowColor, mediumColor, fastColor;
    engine::Color slowColorLight, mediumColorLight, fastColorLight;  // of the number

    void Show(int speed, float force);  // km/h; 0 to 100
    void Hide();
};
