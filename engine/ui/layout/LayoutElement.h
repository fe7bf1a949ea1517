#pragma once
// Sets how large its object should be in a group, instead of the sizes that the object's pictures and texts prefer.
#include "engine/scene/Component.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

class LayoutElement : public Component, public LayoutSource {
public:
    // Below 0: not set.
    Vector2 LeastSize() const { return least_; }
    void SetLeastSize(Vector2 size) { Set(least_, size); }
    Vector2 PreferredSize() const { return preferred_; }
    void SetPreferredSize(Vector2 size) { Set(preferred_, size); }
    void SetPreferredWidth(float width) { Set(preferred_, {width, preferred_.y}); }
    void SetPreferredHeight(float height) { Set(preferred_, {preferred_.x, height}); }
    // Its part of the room that its group has left over, relative to the shares of the other children.
    Vector2 Share() const { return share_; }
    void SetShare(Vector2 share) { Set(share_, share); }

    bool IsIgnored() const { return ignored_; }  // its group leaves the object where it is
    void SetIgnored(bool ignored) { Set(ignored_, ignored); }

    LayoutWish Wish(Axis axis) override { return {Along(least_, axis), Along(preferred_, axis), Along(share_, axis)}; }
    int WishPriority() const override { return 1; }
    void OnEnable() override { Layout::MarkDirty(Owner()); }
    void OnDisable() override { Layout::MarkDirty(Owner()); }

private:
    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Layout::MarkDirty(Owner());
    }
    Vector2 least_{-1, -1}, preferred_{-1, -1}, share_{-1, -1};
    bool ignored_ = false;
};

}  // namespace engine
