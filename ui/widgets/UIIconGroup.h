#pragma once
// Several arrangements of icons, such as one, two or three stars. One of them shows, with its first icons lit.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class UIImage;
}  // namespace engine

class UIIconGroup : public engine::Component {
public:
    struct IconSet {
        std::vector<engine::Ref<engine::UIImage>> icons;
    };
    std::vector<IconSet> iconSets;
    std::shared_ptr<const engine::Sprite> activeIcon, inactiveIcon;
    engine::Color activeColor, inactiveColor;

    void Initialize();
    void Setup(int iconSetId, int activeIcons);
    void StartAnimation(int iconSetId, int index);  // plays the clip of an icon, if it shows

private:
    std::vector<engine::Ref<engine::UIImage>> allIcons_;
    bool initialized_ = false;
};
