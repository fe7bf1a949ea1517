#pragma once
// The layout of the user interface. Changes only mark objects; these are arranged once a frame, or as soon as a
// position or size is read.
#include "engine/ui/RectTransform.h"

namespace engine {

// Preferred size along one axis. Below 0: none.
struct LayoutWish {
    float least = -1;
    float preferred = -1;
    float share = -1;  // of the room that is left over
};

// A component that knows how large its object should be: a text, a picture, a group, a LayoutElement.
class LayoutSource {
public:
    virtual LayoutWish Wish(Axis axis) = 0;         // heights are asked for when widths are settled
    virtual int WishPriority() const { return 0; }  // of several on one object, the higher one decides

protected:
    ~LayoutSource() = default;
};

// A component that sets the size of its own object or of its children.
class LayoutController {
public:
    virtual void Arrange(Axis axis) = 0;
    virtual bool ArrangesChildren() const { return true; }

protected:
    ~LayoutController() = default;
};

class Layout {
public:
    static void MarkDirty(const SceneObject& object);  // its preferred size or its children have changed
    static void Rebuild(SceneObject& object);          // now, with everything below it
    static void Finish() {                             // arranges all marked objects
        if (due_) FinishDue();
    }

    static float LeastSize(const SceneObject& object, Axis axis);
    static float PreferredSize(const SceneObject& object, Axis axis);  // never below the least
    static float Share(const SceneObject& object, Axis axis);
    static bool IsIgnored(const SceneObject& object);  // by its parent's group

    static unsigned Round() { return round_; }  // the number of the current arrangement; 0 outside of any

private:
    friend class RectTransform;
    friend struct LayoutStep;
    static void SizeMayChange(RectTransform& rect);
    static void FinishDue();
    static void TellSizes();
    static inline bool due_ = false;
    static inline unsigned round_ = 0;
};

}  // namespace engine
