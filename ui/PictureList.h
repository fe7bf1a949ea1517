#pragma once
// Shows all pictures of a folder with their names, for whoever looks for one.
#include <string>

#include "engine/scene/Component.h"

class PictureList : public engine::Component {
public:
    std::string folder;
    engine::Ref<engine::SceneObject> cell;  // a copy for each: with an image "Picture" and a text "Name"

    void OnCreate() override;
};
