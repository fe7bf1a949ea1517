#pragma once
// Shows all pictures of a folder with their names, for the gallery.
#include <string>

#include "engine/scene/Component.h"

class PictureList : public engine::Component {
public:
    std::string folder;
    engine::Ref<engine::SceneObject> cell;  // cloned for each picture; has an image "Picture" and a text "Name"

    void OnCreate() override;
};
