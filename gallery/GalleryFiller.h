#pragma once
// Fills the list or pager beside it with players, balls and cups that don't exist.
#include "engine/scene/Component.h"

class GalleryFiller : public engine::Component {
public:
    int count = 10;
    int first = 0;                           // where it begins
    engine::Ref<engine::SceneObject> entry;  // the template of its rows or sections, where the list has none itself

    void TurnPage();  // of a ContentPagerUI, whose page is `entry`

    void OnStart() override;
};
