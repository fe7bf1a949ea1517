#pragma once
// The rows behind the customize page, as a whole and one by one.
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

class UICustomizeBackgroundController : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> anim;

    void StartRowsAnim();
    void HideRows() {}
    void ResetRowsAnim() {}
};

class UICustomizeBackgroundElement : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> rowsFadeAnim, rowsAnim;

    void StartRowsAnim();
};
