#pragma once
// Fills the list or pager on the same object with invented players, balls and cups.
#include "engine/scene/Component.h"

class GalleryFiller : public engine::Component {
public:
    int count = 10;
    int first = 0;                           // index of the entry or page that is shown first
    engine::Ref<engine::SceneObject> entry;  // template for rows or sections, if the list has none itself

    void TurnPage();  // of a ContentPagerUI, whose page is `entry`

    void OnStart() override;
};
