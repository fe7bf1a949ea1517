#pragma once
// A reel of a slot machine. It fills its parent, the window, and repeats its first cells at the end to run seamlessly.
#include <vector>

#include "economy/wheel/UISlotItem.h"
#include "engine/scene/Component.h"

class UISlotColumn : public engine::Component {
public:
    using ItemType = SpinAndWinData::SlotItemType;
    static constexpr int ITEMS_ON_SCREEN = 3;

    engine::Ref<engine::SceneObject> itemTemplate;  // set by the scene

    void Initialize(const std::vector<ItemType>& itemTypes);
    void SetScrollAcc(float acc) { scrollAcc_ = acc; }
    void SetScrollMaxVel(float vel) { scrollMaxVel_ = vel; }
    void SetScrollDeceleration(float dec, float minVel);
    void StartSlot();
    void StopOnItemType(ItemType type);  // in the window's middle; on the first cell if there is none of that type
    bool IsScrolling() const { return scrolling_; }

    void OnFrame() override;

private:
    std::vector<ItemType> itemTypes_;
    float cellHeight_ = 0, scrollValue_ = 0, scrollValueStop_ = 0;
    float scrollVel_ = 0, scrollAcc_ = 0, scrollMaxVel_ = 0, scrollDec_ = 0, scrollMinVel_ = 0;
    bool scrolling_ = false, haveToStop_ = false;
};
