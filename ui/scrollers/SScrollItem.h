#pragma once
// A row of an SScrollerController. The screen fills it in its handler of the controller's OnItemSetup.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace UI::SmartScroller {

class SScrollItem : public engine::Component {
public:
    using ItemListener = engine::Event<SScrollItem*, int>;  // the row and its index

    ItemListener onItemSetup, onItemClick;
    int id = 0;  // the index that it shows

    void Init(const ItemListener& setup, const ItemListener& click) {
        onItemSetup = setup;
        onItemClick = click;
    }
    virtual void OnItemIndexChanged(int idx) {
        id = idx;
        onItemSetup.Invoke(this, idx);
    }
    // Seconds to wait before (true) and after (false) the row moves to another place.
    virtual float OnItemMoving(bool /*moving*/) { return 0; }

protected:
    SScrollItem() = default;
    void DispatchClickEvent(int index) { onItemClick.Invoke(this, index); }
};

}  // namespace UI::SmartScroller
